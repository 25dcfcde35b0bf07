#include "screens/craft/alchemy/equip_alchemy_main.h"

#include "screens/craft/alchemy/alchemy_compose_view.h"
#include "screens/craft/alchemy/alchemy_disassemble_view.h"
#include "screens/craft/alchemy/alchemy_ductility_view.h"
#include "ui/pieces/list/tab_bar.h"

namespace EquipAlchemy {

COMPONENT(EquipAlchemyMain)

void EquipAlchemyMain::Refresh() {
    _Tabs->Open<TAB_NAME>({this, &EquipAlchemyMain::ShowTabUI});
}

AlchemyView* EquipAlchemyMain::ViewOf(TAB_NAME tab) const {
    AlchemyView* const views[] = {_AlchemyComposeView.get(), _AlchemyDuctilityView.get(),
                                  _AlchemyDisassembleView.get()};
    return views[static_cast<size_t>(tab)];
}

void EquipAlchemyMain::ShowTabUI(TAB_NAME tab) {
    for (const TAB_NAME each : EnumValues<TAB_NAME>())
        if (AlchemyView* view = ViewOf(each); view && each != tab) view->Owner().SetActive(false);
    if (AlchemyView* view = ViewOf(tab)) view->SetView();
}

}  // namespace EquipAlchemy

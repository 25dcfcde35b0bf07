#pragma once

#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "ui/topbar/stack_window.h"

class TabBar;

namespace EquipAlchemy {

class AlchemyComposeView;
class AlchemyDisassembleView;
class AlchemyDuctilityView;
class AlchemyView;

// Where pet equipment turns into other equipment or into materials.
class EquipAlchemyMain : public StackWindow {
public:
    enum class TAB_NAME { COMPOSE, DUCTILITY, DISASSEMBLE };

private:
    std::string Title() const override { return "장비 연금술"; }
    void Refresh() override;
    void ShowTabUI(TAB_NAME tab);
    AlchemyView* ViewOf(TAB_NAME tab) const;

    Ref<TabBar> _Tabs;
    Ref<AlchemyComposeView> _AlchemyComposeView;
    Ref<AlchemyDuctilityView> _AlchemyDuctilityView;
    Ref<AlchemyDisassembleView> _AlchemyDisassembleView;

    FIELDS(EquipAlchemyMain, _Tabs, _AlchemyComposeView, _AlchemyDuctilityView, _AlchemyDisassembleView)
};
ENUM_NAMES(EquipAlchemyMain::TAB_NAME, {COMPOSE, "합성"}, {DUCTILITY, "연성"}, {DISASSEMBLE, "분해"})

}  // namespace EquipAlchemy

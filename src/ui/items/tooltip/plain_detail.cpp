#include "ui/items/tooltip/plain_detail.h"

#include "data/looks/look.h"
#include "data/model/items/item_data.h"
#include "data/tables/recipe.h"
#include "data/tables/rows/shops.h"
#include "data/texts/data_string_converter.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/item_portrait.h"
#include "ui/items/tooltip/item_acts.h"
#include "ui/pieces/caption.h"

COMPONENT(PlainDetail)

namespace {

using Data::ITEM_TYPE;

constexpr float MARGIN = 22, GAP = 16, PICTURE = 104, BUTTON = 64;

ITEM_TYPE KindOf(int number) {
    return static_cast<ITEM_TYPE>(number / 100000);
}

bool HasButton(TooltipType type) {
    using enum TooltipType;
    return type != SIMPLE && type != SIMPLE_H && type != SIMPLE_P;
}

}  // namespace

void PlainDetail::Fill(const DetailRequest& request) {
    request_ = request;
    if (request.item)
        ShowItem(*request.item);
    else if (request.recipe) {
        const std::vector<RecipeMaterial> materials = MaterialsOf(*request.recipe);
        const auto slot = static_cast<size_t>(request.slot);
        if (slot < materials.size()) ShowThing(KindOf(materials[slot].item), materials[slot].item);
    } else {
        ShowThing(ITEM_TYPE::GUILD_SKILL_PASSIVE, request.guildSkill);
    }
    const bool hasButton = request.item && request.ok && HasButton(request.type);
    if (hasButton && _Button)
        _Button->SetText(std::string(ItemActs::Of(request.item->GetItemType()).ButtonText()));
    Arrange(hasButton);
}

void PlainDetail::ShowItem(const Data::ItemDataBase& item) {
    if (_Portrait) {
        _Portrait->SetItemInfo(request_.item);
        _Portrait->HideItemCount();
    }
    Write(item.GetName(), item.GetGrade(), item.GetDescription());
}

void PlainDetail::ShowThing(ITEM_TYPE kind, int number) {
    if (_Portrait) _Portrait->SetItemInfo(kind, number);
    const std::optional<Look> look = LookOf(kind, number);
    look ? Write(look->name, look->grade, look->explain) : Write("", 0, "");
}

void PlainDetail::Write(const std::string& name, int grade, const std::string& explain) {
    if (_Name) _Name->SetText(name);
    if (_Kind) _Kind->SetText(grade > 0 ? DataStringConverter::GetGradeString(grade) : "");
    if (_Explain) _Explain->SetText(explain);
}

void PlainDetail::Arrange(bool hasButton) {
    auto* ground = Owner().Get<Widget>();
    if (!ground) return;
    float height = MARGIN + PICTURE + MARGIN;
    if (_Explain && !_Explain->Text().empty()) height += GAP + _Explain->Height();
    if (hasButton) height += GAP + BUTTON;
    ground->SetHeight(height);
    if (_Head) _Head->SetPosition({0, height / 2, 0});
    if (!_Button) return;
    _Button->Owner().SetActive(hasButton);
    _Button->Owner().SetPosition({0, -height / 2 + MARGIN + BUTTON / 2, 0});
}

Rect PlainDetail::PopupRect() const {
    const auto* ground = Owner().Get<Widget>();
    return Rect::Around({0, 0}, ground ? ground->Size() : Vec2(0));
}

void PlainDetail::OnOk() {
    const DetailRequest request = request_;
    request.ok(request.item);
}

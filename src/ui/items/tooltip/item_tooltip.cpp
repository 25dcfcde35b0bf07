/*
 * Runs the tooltip that the screens share. Whatever shows content hides the old one, stores spot
 * and pivot and calls Open, which fills the first panel that serves the request and only then
 * measures it, because the position depends on its size. The tooltip either fills a DetailPlace in
 * a window or floats near its point, kept on the screen and, where possible, off the popup's
 * buttons. Frame hides it at a later touch. For items, everything that Show was given is kept, so
 * that the same can be shown again.
 */
#include "ui/items/tooltip/item_tooltip.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "core/at_restart.h"
#include "data/looks/look.h"
#include "data/model/user_data.h"
#include "data/tables/recipe.h"
#include "data/tables/rows/bases.h"
#include "data/texts/data_string_converter.h"
#include "engine/draw/screen.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/touch/button.h"
#include "engine/toolkit/touch/touch.h"
#include "ui/items/tooltip/item_acts.h"
#include "ui/notices/free_room.h"
#include "ui/pieces/window/popup.h"

COMPONENT(ItemTooltip)

namespace {

const AtRestart forgetTooltip(&ItemTooltip::Dispose);

// How far the panel's middle lies from the position, in its own size.
float Share(ItemTooltip::PIVOT pivot) {
    // The pivot's value is the index, so the order must match the enum. A share of 0.5 puts the
    // panel's left or lower edge at the position, -0.5 the opposite edge, and 0 its middle.
    constexpr float SHARES[] = {0.5f, -0.5f, 0};
    return SHARES[static_cast<size_t>(pivot)];
}

// The middle of a panel, moved so that all of it can be seen.
Vec3 OnScreen(const Vec3& middle, const Vec2& size) {
    constexpr float FREE_EDGE = 10;
    // How far the middle may lie from the screen's centre: 720 pixels of screen and 300 of panel
    // give (720 - 300) / 2 - 10 = 200. For a panel larger than the screen this would be negative
    // and turn the limits of clamp round; with 0 the panel is centred.
    const Vec2 room =
        glm::max((Screen::LayoutSize() - size) * 0.5f - FREE_EDGE, Vec2(0)) * Screen::UNITS_PER_PIXEL;
    return {glm::clamp(Vec2(middle), -room, room), middle.z};
}

// The same, moved up or down as little as keeps it off the buttons of the popup that holds what was touched,
// and off something else that it names.
Vec3 OffOthers(const Vec3& asked, const Vec2& size, const Rect& alsoNamed) {
    constexpr float GAP = 8;
    const Vec3 middle = OnScreen(asked, size);
    const Object* touched = Touch::Current().pressed.get();
    const Popup* popup = touched ? touched->GetAbove<Popup>() : nullptr;
    std::vector<Rect> kept;
    if (!alsoNamed.IsEmpty()) kept.push_back(alsoNamed);
    if (popup)
        for (const Button* button : popup->Owner().GetAllBelow<Button>())
            kept.push_back(Placed(Affine::Of(button->Owner().WorldMatrix()), button->TouchRect()));
    // Includes a gap on both sides. A panel 100 high takes 116, so its middle goes 58 beyond the
    // edge of a kept thing and 8 stay free.
    const Vec2 room = (size + 2 * GAP) * Screen::UNITS_PER_PIXEL;
    std::vector<float> heights = {middle.y};
    for (const Rect& each : kept)
        heights.insert(heights.end(), {each.max.y + room.y / 2, each.min.y - room.y / 2});
    // Nearest first, so that the first height that fits moves the panel least.
    std::ranges::sort(heights, {}, [&](float height) { return std::abs(height - middle.y); });
    for (const float height : heights) {
        const Vec3 moved(middle.x, height, middle.z);
        // Only half the gap is demanded here, 108 for a panel of 100. With the full one, rounding
        // could make a height collide with the very thing it was derived from.
        const Rect panel = Rect::Around(Vec2(moved), room - GAP * Screen::UNITS_PER_PIXEL);
        // OnScreen returns a middle unchanged exactly when it lies within the limits, so equality
        // means that the panel fits there.
        if (OnScreen(moved, size) == moved &&
            std::ranges::all_of(kept, [&](const Rect& each) { return each.Within(panel).IsEmpty(); }))
            return moved;
    }
    // No height is free: covering a button is accepted, leaving the screen is not.
    return middle;
}

// A sentence stands beside what was touched, where it hides least. None without a touch.
std::optional<Vec3> BesideTouched(const Object& tooltip, const Rect& panel) {
    constexpr float NEVER = 100;
    const Object* touched = Touch::Current().pressed.get();
    const auto* area = touched ? touched->Get<TouchArea>() : nullptr;
    if (!area) return std::nullopt;
    const Rect place = Placed(Affine::Of(touched->WorldMatrix()), area->TouchRect());
    // The room is worked out in the tooltip's own coordinates, so the touched area is brought into
    // them and the result goes back to the world's below.
    const Rect thing{PointOn(tooltip, place.min), PointOn(tooltip, place.max)};
    FreeRoom room(tooltip, false);
    room.KeepFree(thing, NEVER);
    return Vec3(tooltip.WorldMatrix() * Vec4(room.PlaceFor(panel, thing), 0, 1));
}

// Not any more once the screen, and with it the window, has taken another shape.
bool Fills(const DetailPlace& place, const Object& panels) {
    const DetailPanel* panel = panels.GetBelow<DetailPanel>();
    const Vec3 away = panels.WorldPosition() - place.Owner().WorldPosition();
    // Less than one unit of height and one pixel of distance count as equal, so rounding does not
    // make Frame show the item again and again. Without a panel there is nothing to fit.
    return !panel || (std::abs(panel->PopupRect().Size().y - place.Height()) < 1 &&
                      glm::length(Vec2(away)) < Screen::UNITS_PER_PIXEL);
}

}  // namespace

// An object inside a DetailPlace brings that place along, and Open then fills it instead of
// floating at the point.
ItemTooltip::Spot::Spot(const Object& middle)
    : point(middle.WorldPosition()), place(middle.GetAbove<DetailPlace>()) {}

bool DetailPanel::Serves(TooltipType type) const {
    return types.empty() || std::ranges::count(types, type) > 0;
}

const ItemTooltip::Panels& ItemTooltip::PanelsFor(Data::ITEM_TYPE type) const {
    // In the order of ItemActs::Panel, whose value is the index below; a new panel there needs its
    // entry at the same position here.
    const Panels* panels[] = {&_EquipDetailInfo, &_ConsumDetailInfo, &_GachaDetailInfo, &SkillDetailInfo,
                              &CoreDetailInfo};
    return *panels[static_cast<size_t>(ItemActs::Of(type).panel)];
}

void ItemTooltip::Show(TYPE type, std::shared_ptr<Data::ItemDataBase> item, const Spot& spot, Pivot pivot,
                       ItemCallback ok, PopupCallback hide) {
    // Dropped before hiding, so that one item replacing another does not call the earlier
    // callback. The methods for skills, recipes and words leave it in, and their Hide does call
    // it.
    hideCallback_ = nullptr;
    Hide();
    if (!item) {
        Log::Error("itemData is null");
        return;
    }
    okCallback_ = std::move(ok);
    hideCallback_ = std::move(hide);
    itemData_ = std::move(item);
    tooltipType_ = type;
    tooltipPivot_ = pivot;
    tooltipPosition_ = spot;
    Open(PanelsFor(itemData_->GetItemType()), {.type = type, .item = itemData_, .ok = okCallback_});
}

void ItemTooltip::Show(TYPE type, Data::ITEM_TYPE itemType, int itemIdx, const Spot& spot, Pivot pivot,
                       ItemCallback ok, PopupCallback hide) {
    std::shared_ptr<Data::ItemDataBase> item;
    // Only a row that the tables know becomes an item. For other things the name and explanation
    // of their look are shown as words, if they have one.
    if (DataStringConverter::GetTableData<TableDataBase>(itemType, itemIdx)) {
        ItemBase record;
        record.idx = 10'000'000;
        record.sidx = itemIdx;
        record.cnt = -100;  // it is only shown
        item = Data::ItemDataBase::CreateItemData(record);
    }
    if (item) return Show(type, std::move(item), spot, pivot, std::move(ok), std::move(hide));
    if (const auto look = LookOf(itemType, itemIdx))
        ShowWords(look->explain.empty() ? look->name : look->name + "\n" + look->explain, spot, pivot);
}

void ItemTooltip::RefreshTooltip() {
    if (!itemData_) return;
    // The item is fetched anew by its number, so that the panel shows its present state; all else
    // is what the last Show stored.
    Show(tooltipType_, Data::UserData::Instance().GetItem(itemData_->GetUIdx()), tooltipPosition_,
         tooltipPivot_, ItemCallback(okCallback_), PopupCallback(hideCallback_));
}

void ItemTooltip::ShowGuildSkillTooltip(int skillIdx, int level, const Spot& spot, Pivot pivot) {
    Hide();
    tooltipPivot_ = pivot;
    tooltipPosition_ = spot;
    Open(GuildSkillTooltip, {.type = TYPE::GUILD_SKILL, .guildSkill = skillIdx, .level = level});
}

void ItemTooltip::ShowCraftTooltip(RowRef<JsonData::CookLabData> recipe, int slot, const Spot& spot,
                                   Pivot pivot, PopupCallback hide) {
    // Of several things that would do there is nothing to tell but their names.
    const std::vector<RecipeMaterial> materials = MaterialsOf(*recipe);
    // As an unsigned number a negative slot becomes huge, so the one comparison with the size
    // keeps out both ends.
    const auto place = static_cast<size_t>(slot);
    if (place < materials.size() && materials[place].item == 0) {
        ShowWords(DisplayText(materials[place].text), spot, pivot);
    } else {
        Hide();
        tooltipPivot_ = pivot;
        tooltipPosition_ = spot;
        // No type is named, so the request carries SIMPLE, as it does for words: the panel must
        // serve that type or list none.
        Open(CookLabTooltip, {.recipe = std::move(recipe), .slot = slot});
    }
    // Stored last, because both branches run Hide, which would call it at once and forget it.
    hideCallback_ = std::move(hide);
}

void ItemTooltip::ShowPetBookSkillTooltip(std::shared_ptr<Data::ItemDataBase> item, const Spot& spot,
                                          Pivot pivot) {
    Hide();
    tooltipPivot_ = pivot;
    tooltipPosition_ = spot;
    Open(_PetBookSkillTooltip, {.type = TYPE::PET_SKILL, .item = std::move(item)});
}

void ItemTooltip::ShowWords(std::string words, const Vec3& point) {
    constexpr float AWAY = 26;  // pixels, so that what was touched stays in sight
    // A point at a height of 0.2 gets its words above it, one at 0.7 below it. The pivot turns the
    // panel's near edge towards the point, so the distance does not depend on the panel's size.
    const bool isAbove = point.y < 0.5f;
    ShowWords(std::move(words), point + Vec3(0, (isAbove ? AWAY : -AWAY) * Screen::UNITS_PER_PIXEL, 0),
              {PIVOT::CENTER, isAbove ? PIVOT::MIN : PIVOT::MAX});
}

void ItemTooltip::ShowWords(std::string words, const Widget& over) {
    constexpr float RIM = 4;  // or corners that are less round look out behind the paper
    const Mat4& matrix = over.Owner().WorldMatrix();
    const Rect place = over.LocalRect();
    // The first column's length is the world size of one widget pixel; the division turns it into
    // layout pixels. A widget 200 wide at a scale of 2 asks for 200 * 2 + 4 = 404.
    const float scale = glm::length(Vec3(matrix[0])) / Screen::UNITS_PER_PIXEL;
    ShowWords(std::move(words), Vec3(matrix * Vec4(place.Centre(), 0, 1)), {PIVOT::CENTER, PIVOT::CENTER},
              place.Size() * scale + RIM);
}

void ItemTooltip::ShowWords(std::string words, const Spot& spot, Pivot pivot, Vec2 size) {
    Hide();
    tooltipPivot_ = pivot;
    tooltipPosition_ = spot;
    Open(_Words, {.words = std::move(words), .width = size.x, .height = size.y});
}

void ItemTooltip::Open(const Panels& panels, DetailRequest request) {
    // Frame would otherwise take the touch that opened the tooltip for a new one and hide it
    // again.
    touchedAt_ = Touch::Current().start;
    // A place that is not on show counts as none, and the tooltip floats at the point instead.
    const DetailPlace* place = tooltipPosition_.place && tooltipPosition_.place->Owner().IsShown()
                                   ? tooltipPosition_.place.get()
                                   : nullptr;
    isInPlace_ = place != nullptr;
    // Takes back the farewell that Frame noted when the same touch began: something new has been
    // chosen for the place.
    leaves_ = false;
    if (place) request.height = place->Height();
    // Must come before the position is worked out, because GetTooltipPosition measures with this
    // scale.
    _Place->SetScale(Vec3(place ? place->ScaleAgainst(*_Place->Parent()) : 1));
    // The first that serves wins, so a panel without types, which serves all, belongs behind the
    // more particular ones.
    const auto panel = std::ranges::find_if(
        panels, [&](const Ref<DetailPanel>& each) { return each && each->Serves(request.type); });
    Rect rect;
    if (panel != panels.end()) {
        (*panel)->Owner().SetActive(true);
        (*panel)->Fill(request);
        rect = (*panel)->PopupRect();
    }
    if (place) return _Place->SetWorldPosition(place->Owner().WorldPosition());
    // Words with a width are meant to cover a widget and so do not move beside the touch.
    const bool isSentence = !request.words.empty() && request.width == 0;
    const auto beside = isSentence ? BesideTouched(Owner(), rect) : std::nullopt;
    const Vec3 middle = tooltipPosition_.point + GetTooltipPosition(tooltipPivot_, rect);
    _Place->SetWorldPosition(beside ? *beside : OffOthers(middle, rect.Size(), tooltipPosition_.alsoNamed));
}

Vec3 ItemTooltip::GetTooltipPosition(Pivot pivot, const Rect& panel) const {
    // The 0 as fourth component below makes this a direction: the scale of _Place applies, its
    // position does not. A panel of 300 by 100 with MIN and MAX moves 150 to the right and 50
    // down.
    const Vec2 offset = panel.Size() * Vec2(Share(pivot.widthPivot), Share(pivot.heightPivot));
    return Vec3(_Place->WorldMatrix() * Vec4(offset, 0, 0));
}

void ItemTooltip::HidePanels() {
    for (const Panels* panels :
         {&_EquipDetailInfo, &_ConsumDetailInfo, &_GachaDetailInfo, &SkillDetailInfo, &CoreDetailInfo,
          &GuildSkillTooltip, &CookLabTooltip, &_PetBookSkillTooltip, &_Words})
        for (const Ref<DetailPanel>& panel : *panels)
            if (panel) panel->Hide();
}

void ItemTooltip::Hide() {
    HidePanels();
    // The callback may show or hide a tooltip itself.
    itemData_ = nullptr;
    if (!hideCallback_) return;
    okCallback_ = nullptr;
    // Emptied before the call, so that a Hide inside it finds nothing to call again, and a
    // callback that a Show inside it stores is not wiped afterwards.
    std::exchange(hideCallback_, nullptr)();
}

bool ItemTooltip::IsShown() const {
    // Judged by the children of _Place alone: one that is left active for good would make the
    // tooltip count as shown for ever.
    for (size_t i = 0; i < _Place->ChildCount(); ++i)
        if (_Place->Child(i).ActiveSelf()) return true;
    return false;
}

void ItemTooltip::ShowLongPress() {
    _LongPressObj->SetActive(true);
    _LongPressCircle->Owner().SetActive(true);
    // Follows the finger across the screen but keeps its own depth.
    _LongPressObj->SetWorldPosition(Vec3(Touch::Current().place, _LongPressObj->WorldPosition().z));
    for (ComponentTween* tween : {static_cast<ComponentTween*>(_LongPress.get()),
                                  static_cast<ComponentTween*>(_LongPressCircle.get())}) {
        // Both tweens last as long as the press has to, so they end when it counts as a long one.
        tween->SetDuration(Touch::LongPressDelay());
        tween->SetProgress(0);
        tween->PlayForward();
    }
}

void ItemTooltip::HideLongPress() {
    _LongPressCircle->Owner().SetActive(false);
    _LongPressObj->SetActive(false);
}

void ItemTooltip::ShowPress(bool down) {
    if (ItemTooltip* tooltip = Instance()) down ? tooltip->ShowLongPress() : tooltip->HideLongPress();
}

void ItemTooltip::Frame() {
    const Touch& touch = Touch::Current();
    // By its place: a quick one comes and goes between two frames. One that is not taken has none.
    const bool isNew = touch.start != touchedAt_ && touch.start != Vec2(0);
    // Noted even while nothing is shown; an old touch would otherwise look new to a tooltip that
    // appears later.
    touchedAt_ = touch.start;
    if (!IsShown()) return;
    // Only items are fitted again. For skills, recipes and words itemData_ is null, since Hide
    // cleared it and they set none.
    if (isInPlace_ && itemData_ && tooltipPosition_.place && !Fills(*tooltipPosition_.place, *_Place))
        return Show(tooltipType_, itemData_, tooltipPosition_, tooltipPivot_, ItemCallback(okCallback_),
                    PopupCallback(hideCallback_));
    // What fills its place in a window stays until the touch is over: it may well choose the next thing
    // there.
    if (leaves_ && !touch.isDown) return Hide();
    if (!isNew) return;
    // A touch on the tooltip itself, such as on a panel's button, must not hide it.
    for (const Object* object = touch.pressed.get(); object; object = object->Parent())
        if (object == _Place.get()) return;
    if (isInPlace_)
        leaves_ = true;
    else
        Hide();
}

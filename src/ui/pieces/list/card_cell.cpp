/*
 * Fills a card piece by piece: each setter changes its own sprites or labels and leaves the others
 * as they were. A card is either a bare place or shows its face, and ShowFace switches between the
 * two. Marks stand on a separate object that is made only when the first one is turned on. Changes
 * to tier or count end in FitTier, which decides whether both can be seen.
 */
#include "ui/pieces/list/card_cell.h"

#include <algorithm>
#include <utility>

#include "engine/draw/picture/atlas.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/window/shown.h"

COMPONENT(CardCell)

namespace {

constexpr float SELECTED_SCALE = 1.05f;

void Show(const Ref<Sprite>& sprite, const std::string& name) {
    if (!sprite) return;
    sprite->Owner().SetActive(!name.empty());
    if (!name.empty()) sprite->SetSpriteName(name);
}

}  // namespace

void CardCell::Created() {
    if (_Element) _Element->SetSize(Vec2(elementSize));
    if (_Level && hasLargeLevel) _Level->SetType(Label::Type::Title);
    // A card laid out without a picture begins as a bare place.
    if (_Picture->SpriteName().empty()) Empty();
}

void CardCell::SetPicture(std::string_view atlas, const std::string& sprite) {
    SetPicture(Atlas::Named(atlas), sprite);
}

void CardCell::SetPicture(AtlasRef atlas, const std::string& sprite) {
    ShowFace(true);
    // A place that has a picture no longer waits to be filled.
    Set(Mark::ToFill, false);
    _Picture->Owner().SetActive(true);
    if (atlas) _Picture->SetAtlas(std::move(atlas));
    _Picture->SetSpriteName(sprite);
}

void CardCell::ShowFace(bool isShown) {
    _Face->SetActive(isShown);
    Sprite* place = Owner().Get<Sprite>();
    // The place's sprite has a name just while the face is hidden. If that already fits, a swap
    // would bring the wrong one back, so calling this twice changes nothing.
    if (!place || isShown == place->SpriteName().empty()) return;
    std::string other = std::exchange(place_, place->SpriteName());
    place->SetSpriteName(std::move(other));
}

void CardCell::HidePicture() {
    _Picture->Owner().SetActive(false);
}

void CardCell::SetGrade(int grade) {
    // Grades outside the range take the nearest sprite: 0 becomes 1, and 9 becomes 6.
    const std::string number = std::to_string(std::clamp(grade, 1, 6));
    _Ground->SetSpriteName(grounds + number);
    _Frame->SetSpriteName(frames + number);
}

void CardCell::SetFrame(const std::string& frame, const std::string& ground) {
    _Frame->SetSpriteName(frame);
    if (!ground.empty()) _Ground->SetSpriteName(ground);
}

void CardCell::SetCorner(const std::string& sprite) {
    corner_ = sprite;
    // Set writes the corner's sprite, so a mark that is already on is set again to take the new
    // one.
    if (Has(Mark::Worn)) Set(Mark::Worn, true);
}

Object* CardCell::ObjectOf(Mark mark) const {
    return marks_ ? marks_->Find(EnumName(mark)) : nullptr;
}

void CardCell::Set(Mark mark, bool on) {
    // Turning a mark off never makes the marks' object, so cards without marks do without it.
    if (!marks_ && (!on || !marks)) return;
    if (!marks_) marks_ = &Object::Instantiate(*marks, &Owner());
    Object* object = ObjectOf(mark);
    if (!object) return;
    object->SetActive(on);
    if (mark == Mark::Worn) object->Get<Sprite>()->SetSpriteName(corner_.empty() ? "worn" : corner_);
    if (mark != Mark::Selected) return;
    if (Object* seal = object->Find("Seal")) seal->SetActive(hasSeal);
    // The marks are not part of the face, so both are scaled alike to stay aligned; turning the
    // selection off brings them back to 1.
    for (const Ref<Object>& part : {_Face, marks_})
        if (part) part->SetScale(Vec3(on ? SELECTED_SCALE : 1));
}

bool CardCell::Has(Mark mark) const {
    const Object* object = ObjectOf(mark);
    return object && object->ActiveSelf();
}

void CardCell::SetTier(int tier) {
    SetText(_Tier, tier > 0 ? "T" + std::to_string(tier) : "");
    FitTier();
}

void CardCell::SetCount(int64_t count) {
    SetTextIfAny(_Count, Format("x{0:n0}", count));
    FitTier();
}

void CardCell::HideCount() {
    SetTextIfAny(_Count, "");
    FitTier();
}

void CardCell::StressCount(bool isStressed) {
    if (_Count) _Count->SetType(isStressed ? Label::Type::Heading : Label::Type::Small);
    FitTier();
}

void CardCell::FitTier() {
    if (!_Tier) return;
    const auto widthOf = [](const Label& label) { return label.Text().empty() ? 0 : label.Width(); };
    // The distance between the two labels must hold both texts: with 80 between them, widths of 30
    // and 50 fit, 30 and 60 do not. The tier keeps its text while hidden, so it returns once the
    // count gets shorter.
    const bool hasRoom = !_Count || widthOf(*_Tier) + widthOf(*_Count) <=
                                        _Count->Owner().Position().x - _Tier->Owner().Position().x;
    _Tier->Owner().SetActive(!_Tier->Text().empty() && hasRoom);
}

void CardCell::SetTeam(const std::string& place) {
    SetTextIfAny(_TeamText, place);
    if (_Team) _Team->SetActive(!place.empty());
}

void CardCell::SetElements(const std::string& first, const std::string& second) {
    Show(_Element, elementSize > 0 ? first : "");
    // Kept even when it is not shown, so that ShowTwoElements can bring it back later.
    second_ = second;
    ShowSecondElement();
}

void CardCell::ShowTwoElements(bool areShown) {
    hasTwoElements = areShown;
    ShowSecondElement();
}

// The creature makes room for it, or its disc would lie on a face that looks to the left.
void CardCell::ShowSecondElement() {
    constexpr float ASIDE = 6;
    if (!_SecondElement) return;
    const std::string shown = hasTwoElements ? second_ : "";
    Show(_SecondElement, shown);
    Object& picture = _Picture->Owner();
    // Set outright rather than added, so repeated calls do not push the picture further aside.
    picture.SetPosition({shown.empty() ? 0 : ASIDE, picture.Position().y, picture.Position().z});
}

void CardCell::Reuse() {
    // Takes off just the marks, and with Selected the larger scale; picture and texts stay until
    // they are written again.
    if (marks_)
        for (Mark mark : EnumValues<Mark>()) Set(mark, false);
}

void CardCell::Empty() {
    Reuse();
    ShowFace(false);
    if (_Team) _Team->SetActive(false);
    for (const Ref<Label>& label : {_Enhancement, _Tier, _Count, _Level}) SetTextIfAny(label, "");
    // The second element is emptied along with the first, which also moves the picture back to the
    // middle.
    SetElements("");
}

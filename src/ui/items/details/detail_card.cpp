/*
 * Lays out a detail card: picture and name in the head, scrolling facts in the well below, a
 * button at the foot. Created notes the sizes and places of the layout, to which Arrange later
 * returns. A request passes through Fill to the derived card's Answer; a card such as
 * CoreDetailInfo then calls Begin, sets its texts and button, and ends with Arrange, whose result
 * depends on the button and on how tall the facts are.
 */
#include "ui/items/details/detail_card.h"

#include <algorithm>

#include "data/model/items/item_data.h"
#include "ui/items/tooltip/item_acts.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/window/shown.h"

namespace {

constexpr float MARGIN = 18, HEAD = 146, PADDING = 10, BUTTON = 72;
constexpr float FOR_LARGE_PICTURE = 110;

bool HasButton(TooltipType type) {
    using enum TooltipType;
    return type != SIMPLE && type != SIMPLE_H && type != SIMPLE_P;
}

}  // namespace

void DetailCard::Created() {
    if (const auto* ground = Owner().Get<Widget>()) most_ = ground->Height();
    if (_ItemPortrait) pictureAt_ = _ItemPortrait->Owner().Position();
    if (_Lines) linesAt_ = _Lines->Owner().Position();
    if (_Name) nameWidth_ = _Name->Width();
    // A card that fits its height to the facts is arranged by its own calls; only one of given
    // height has to hear when their size changes.
    if (_Facts && !fits) _Facts->TellSizeTo(*this);
}

void DetailCard::Fill(const DetailRequest& request) {
    place_ = request.height;
    DetailRequest asked = request;
    isOnlyShown_ = !HasButton(request.type);
    // Without a callback ShowActiveBtn shows no button, so the derived card can ask for one
    // without knowing the type of the request.
    if (isOnlyShown_) asked.ok = nullptr;
    Answer(asked);
}

void DetailCard::Begin(ItemRef item, ItemCallback ok) {
    ItemData = std::move(item);
    _CallBackObj = std::move(ok);
    Owner().SetActive(true);
    HideBtn();
    if (!ItemData) return;
    if (_ItemPortrait) {
        _ItemPortrait->SetItemInfo(ItemData);
        _ItemPortrait->SetEquipMark(false);
        _ItemPortrait->HideItemCount();
    }
    if (_Name) _Name->SetText(ItemData->GetName());
    if (_Description) _Description->SetText(ItemData->GetDescription());
    SetTextIfAny(_Place, isOnlyShown_ ? ItemActs::PlaceFor(*ItemData) : "");
}

void DetailCard::HideBtn() {
    // MAX stands for no button, and Arrange then keeps no room for one.
    button_ = BTN_TYPE::MAX;
    SetShown(_Button, false);
}

void DetailCard::ShowActiveBtn(BTN_TYPE type) {
    HideBtn();
    if (!_Button || !_CallBackObj || type == BTN_TYPE::MAX) return;
    button_ = type;
    // An inactive button is still shown and can be pressed; BtnOK then answers with the reason for
    // the refusal.
    _Button->SetOff(type == BTN_TYPE::INACTIVE);
    SetShown(_Button, true);
}

void DetailCard::SetBtnLabel(const std::string& source) {
    if (_Button) _Button->SetText(source);
}

void DetailCard::SetBtnMeaning(ButtonFace::Meaning meaning) {
    if (_Button) _Button->SetMeaning(meaning);
}

void DetailCard::BtnOK() {
    if (button_ == BTN_TYPE::INACTIVE) return Refuse(Hindrance());
    // The callback may well show another item here.
    const ItemCallback callback = _CallBackObj;
    // The copy is called because Begin may replace _CallBackObj while the callback is still
    // running.
    callback(ItemData);
}

void DetailCard::Arrange() {
    auto* ground = Owner().Get<Widget>();
    if (!ground || !_Well || !_View || !_Facts) return;
    if (_Lines) _Lines->Reposition();
    _Facts->Reposition();
    const float facts = _Facts->Bounds().Size().y;
    // Head and margin take 164, and a button raises that to 254. With facts 200 high, needed is
    // 220 and needed_ 474; if the card fits itself but most_ is 400, the well gets 146 and the
    // facts scroll.
    const float others = HEAD + MARGIN + (button_ == BTN_TYPE::MAX ? 0 : BUTTON + MARGIN);
    const float needed = facts + 2 * PADDING;
    needed_ = others + needed;
    const float height = place_ > 0 ? place_ : fits ? std::min(needed_, most_) : ground->Height();
    // The picture grows only where the height left over allows it. At a place_ of 600, with a
    // button and needed at 220, 126 are left: the well keeps 220 and the head grows to 272.
    const bool isLarge =
        (place_ > 0 || isPlace) && _Lines && _ItemPortrait && height - others - needed >= FOR_LARGE_PICTURE;
    const float well = isLarge ? needed : height - others;
    const float head = height - others - well + HEAD;

    ground->SetHeight(height);
    if (_Head) _Head->SetPosition({-ground->Width() / 2, height / 2, 0});
    _Well->SetHeight(well);
    _Well->Owner().SetPosition({0, height / 2 - head - well / 2, 0});
    if (_Lines && _ItemPortrait) isLarge ? EnlargePicture(head) : PutPictureBeside();
    SetShown(_Friend, isLarge && place_ > 0);
    SetShown(_Shade, place_ == 0);
    _View->SetViewSize({_View->ViewSize().x, well - 2 * PADDING});
    _View->ResetPosition();
    if (_Button) _Button->Owner().SetPosition({0, -height / 2 + MARGIN + BUTTON / 2, 0});
}

// The window around it has changed its size, or that of the texts.
void DetailCard::Resized() {
    if (!fits) Arrange();
}

void DetailCard::PutPictureBeside() {
    _ItemPortrait->Owner().SetPosition(pictureAt_);
    _ItemPortrait->Owner().SetScale(Vec3(1));
    PutLines(linesAt_.x);
}

// The name has all the room to their right.
void DetailCard::PutLines(float left) {
    _Lines->Owner().SetPosition({left, linesAt_.y, 0});
    // What the lines gain on the left is added to the name, so its right edge stays: from 120 to
    // 22, a width of 200 becomes 298.
    if (_Name) _Name->SetWidth(nameWidth_ + linesAt_.x - left);
    _Lines->Reposition();
}

// In the middle, below the name.
void DetailCard::EnlargePicture(float head) {
    constexpr float SIZE = 104, LARGEST = 2.4f, BESIDE_FRIEND = 76, BESIDE_FRIEND_LARGEST = 1.7f;
    PutLines(MARGIN + 4);
    const float top = _Lines->Bounds().Size().y - linesAt_.y, room = head - top;
    const float scale = std::min((room - 2 * MARGIN) / SIZE, LARGEST),
                middle = Owner().Get<Widget>()->Width() / 2;
    const bool hasFriend = _Friend && place_ > 0;
    _ItemPortrait->Owner().SetPosition({hasFriend ? middle + BESIDE_FRIEND : middle, -top - room / 2, 0});
    _ItemPortrait->Owner().SetScale(Vec3(hasFriend ? std::min(scale, BESIDE_FRIEND_LARGEST) : scale));
    if (hasFriend) _Friend->SetPosition({middle - BESIDE_FRIEND - 20, -top - room / 2, 0});
}

Rect DetailCard::PopupRect() const {
    const auto* ground = Owner().Get<Widget>();
    return Rect::Around({0, 0}, ground ? ground->Size() : Vec2(0));
}

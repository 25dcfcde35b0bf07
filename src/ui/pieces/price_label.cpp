/*
 * Puts an icon and a text side by side and lays them out as one block. Each way of showing
 * something ends in ShowText, which also forgets the remembered price; ShowPrice alone sets it
 * again. So when Belongings change, ShowAgain redraws a price in its new colour and leaves other
 * texts alone.
 */
#include "ui/pieces/price_label.h"

#include "battle/around/entry.h"
#include "core/global/belongings.h"
#include "data/looks/look.h"
#include "data/model/user_data.h"
#include "data/texts/data_string_converter.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/values/stat_text.h"

COMPONENT(PriceLabel)

std::string PriceText(bool canPay, int64_t price) {
    return NeedText(Format("{0:n0}", price), !canPay, "FFFFFF");
}

std::string PriceText(Data::ITEM_TYPE moneyType, int64_t price) {
    return PriceText(Data::UserData::Instance().MoneyCheck(moneyType, price) > 0, price);
}

void PriceLabel::Created() {
    Belongings::changed.Add({this, &PriceLabel::ShowAgain});
    ShowAgain();
}

void PriceLabel::ShowAgain() {
    // Both values are passed as copies, so ShowText may empty price_ on the way.
    if (price_) ShowPrice(price_->type, price_->money);
}

void PriceLabel::ShowPrice(Data::ITEM_TYPE moneyType, int64_t price) {
    Show(moneyType, PriceText(moneyType, price));
    // Must follow Show, which ends in ShowText and would empty price_ again.
    price_ = {moneyType, price};
}

void PriceLabel::ShowAmount(Data::ITEM_TYPE moneyType, int64_t amount) {
    Show(moneyType, Format("{0:n0}", amount));
}

void PriceLabel::ShowItem(int item, int64_t count) {
    // A thing without a look keeps the icon shown before.
    if (const auto look = LookOf(ItemTypeOf(item), item)) _MoneyType->SetSprite(look->atlas, look->icon);
    ShowText(Format("{0:n0}", count));
}

void PriceLabel::ShowEntry(const EntryPrice& price) {
    if (price.tickets > 0)
        ShowItem(price.ticket, price.tickets);
    else
        ShowAmount(Data::ITEM_TYPE::ACTION_POINT, price.points);
    // The calls above are there for the icon; their plain amount is replaced by one coloured by
    // what the player owns.
    ShowText(PriceText(Owns(price), price.points + price.tickets));
}

void PriceLabel::Show(Data::ITEM_TYPE moneyType, const std::string& text) {
    _MoneyType->SetSprite("CommonAtlasN",
                          DataStringConverter::GetPayIconName(static_cast<int>(moneyType), 0));
    ShowText(text);
}

void PriceLabel::ShowText(const std::string& text) {
    price_ = std::nullopt;
    // Set before Arrange, which measures the new text.
    _Money->SetText(text);
    Arrange();
}

void PriceLabel::Arrange() {
    const float icon = _MoneyType->Width();
    const float width = icon + gap + _Money->Width();
    // An icon of 30, a gap of 6 and a text of 64 make 100: centred, the icon starts at -50 and the
    // text at -14; with Right the icon starts at -100.
    const float left = align == Pivot::Left ? 0 : align == Pivot::Right ? -width : -width / 2;
    // The positions below are left edges, which holds only with both pivots on the left.
    _MoneyType->SetPivot(Pivot::Left);
    _Money->SetPivot(Pivot::Left);
    _MoneyType->Owner().SetPosition({left, 0, 0});
    _Money->Owner().SetPosition({left + icon + gap, 0, 0});
}

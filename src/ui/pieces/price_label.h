#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "core/kinds.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/toolkit/widget/pivot.h"

class Label;
class Sprite;
struct EntryPrice;

// "1,500" in white, or in red and with an arrow down when the player cannot pay it.
std::string PriceText(Data::ITEM_TYPE moneyType, int64_t price);
std::string PriceText(bool canPay, int64_t price);

// A currency's icon and an amount beside it, kept together around their object: <Use layout="Price"/>.
class PriceLabel : public Component {
public:
    // A price, red as long as the player cannot pay it.
    void ShowPrice(Data::ITEM_TYPE moneyType, int64_t price);
    // An amount that is only told.
    void ShowAmount(Data::ITEM_TYPE moneyType, int64_t amount);
    // So many of a thing, such as tickets, by its number.
    void ShowItem(int item, int64_t count);
    // What a battle takes, red as long as the player lacks it.
    void ShowEntry(const EntryPrice& price);
    // Some other word in place of the amount.
    void ShowText(const std::string& text);

    void Created() override;

private:
    struct Price {
        Data::ITEM_TYPE type;
        int64_t money;
    };
    void ShowAgain();
    void Show(Data::ITEM_TYPE moneyType, const std::string& text);
    void Arrange();

    Ref<Sprite> _MoneyType;
    Ref<Label> _Money;
    Pivot align = Pivot::Center;  // or Left, Right
    float gap = 6;
    std::optional<Price> price_;

    FIELDS(PriceLabel, _MoneyType, _Money, align, gap)
};

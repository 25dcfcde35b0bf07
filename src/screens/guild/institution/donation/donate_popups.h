#pragma once

#include "signals/guild.h"
#include "ui/pieces/window/popup.h"
#include "ui/popup/popup_parts.h"

class PriceLabel;

namespace GuildUI {

// The points that a donation has earned.
class DonateResultPopup : public Popup {
public:
    void Open(int64_t donatePoint);

protected:
    Cue OpeningCue() const override { return Cue::Reward; }

private:
    Ref<PriceLabel> _DonatePoint;

    FIELDS_OF(DonateResultPopup, Popup, _DonatePoint)
    ACTIONS_OF(DonateResultPopup, Popup, Close)
};

// Sells contribution points for gold or crystals; each purchase of a day makes the next one dearer.
class DonatePointBuyPopup : public DonatePointWindow, public DonatePointBuyPopupSignals {
public:
    void Open(int gold, int cristal) override;
    void Close() override;

    void Frame() override;

private:
    void BtnBuyGold() { Buy(Data::ITEM_TYPE::GOLD, gold_); }
    void BtnBuyCristal() { Buy(Data::ITEM_TYPE::CRISTAL, crystal_); }
    void Buy(Data::ITEM_TYPE money, int price);

    Ref<Popup> _Popup;
    Ref<PriceLabel> _DonatePoint, _GoldLabel, _CristalLabel;
    int gold_ = 0, crystal_ = 0;

    FIELDS(DonatePointBuyPopup, _Popup, _DonatePoint, _GoldLabel, _CristalLabel)
    ACTIONS(DonatePointBuyPopup, Close, BtnBuyGold, BtnBuyCristal)
};

}  // namespace GuildUI

#pragma once

#include <string>
#include <vector>

#include "data/tables/rows/arena.h"
#include "net/commands/progress.h"
#include "ui/pieces/window/popup.h"
#include "ui/popup/popup_parts.h"

class CellGrid;
class Edges;
class ItemPortrait;
class Label;
class PriceLabel;
class Sprite;
class Table;

namespace ColosseumUI {

// A thing that a league gives.
class ColosseumRewardIcon : public Component {
public:
    void InitRewardIcon(int itemType, int itemIdx, int count);

private:
    Ref<Label> _Name, _Count;
    Ref<ItemPortrait> _Portrait;

    FIELDS(ColosseumRewardIcon, _Name, _Count, _Portrait)
};

// What the player's league has just given; the goods themselves come by mail.
class ColosseumRewardPopup : public Popup {
public:
    using Goods = std::vector<JsonData::ArenaRewardListData>;

    // By the key of a reward, or as it was granted. The title is a display text.
    void Open(const std::string& title, int reward);
    void Open(const std::string& title, const std::vector<ArenaRewardInfo>& granted);

private:
    void Open(const std::string& title, Goods goods);
    void AddRewardItem(ColosseumRewardIcon& icon, int index);
    Cue OpeningCue() const override { return Cue::Reward; }

    Goods rewardList_;
    Ref<Label> _Title;
    Ref<CellGrid> _Grid;

    FIELDS_OF(ColosseumRewardPopup, Popup, _Title, _Grid)
};

// A league in the list of all: what it gives each day and each week.
class LeagueRow : public Component {
public:
    void Show(const JsonData::ArenaLeagueGrade& league, bool isOwn);

private:
    Ref<Sprite> _GradeIcon;
    std::vector<Ref<Label>> _GradeName;  // once for each look
    Ref<CellGrid> _Daily, _Weekly;
    Ref<Object> _Own;

    FIELDS(LeagueRow, _GradeIcon, _GradeName, _Daily, _Weekly, _Own)
};

// All leagues, the highest first, in the room that the rules below them leave.
class ColosseumRankInfo : public Popup {
public:
    void Created() override;
    void Resized() override;

private:
    void Opened() override;

    Ref<CellGrid> _Leagues;
    Ref<Edges> _Room;  // theirs
    Ref<Table> _Rules;

    FIELDS_OF(ColosseumRankInfo, Popup, _Leagues, _Room, _Rules)
};

// Sells arena tickets; the popup host opens it from any place.
class ColosseumTicketBuyPopup : public ArenaTicketWindow {
public:
    void Open(int curBuy, int limitBuy, Data::ITEM_TYPE moneyType, int money) override;
    void Close();

private:
    void BtnBuyCristal();

    Data::ITEM_TYPE moneyType_{};
    int money_ = 0;
    Ref<Popup> _Popup;
    Ref<Label> _Limit;
    Ref<PriceLabel> _Tickets, _Price;

    FIELDS(ColosseumTicketBuyPopup, _Popup, _Limit, _Tickets, _Price)
    ACTIONS(ColosseumTicketBuyPopup, Close, BtnBuyCristal)
};

}  // namespace ColosseumUI

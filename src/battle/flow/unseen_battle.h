#pragma once

#include <vector>

#include "battle/ground/battle_screen.h"
#include "data/tables/find_row.h"
#include "engine/scene/component.h"

namespace JsonData {
struct CookItemData;
}

// The screen of a battle that nobody sees. It has a board and answers what a battle waits for: a banner goes
// at once, and a young monster is fed with what there is until it feels at home, then captured.
class UnseenBattle : public Component, public BattleScreen {
public:
    UnseenBattle() { current = this; }
    ~UnseenBattle() override;

    std::vector<RowRef<JsonData::CookItemData>> dishes;
    int wave = 0;  // the last banner
    // Gives the summoner's commands, as an eager player: the whole team whenever somebody can come, else the
    // skill, else mana is gathered. Otherwise nobody gives any.
    bool isByHand = false;
    // The summoner's active turns by hand, and those with a choice: more to press than to gather mana.
    int ownTurns = 0, choices = 0;
    bool isOver = false;

    BattlePlaces Places() override { return BattlePlaces::Around(Owner()); }
    void RestartBattle() override;
    void ShowWave(int number) override;
    void ChangeUIBattleEnd() override { isOver = true; }
    void ChangeCapture() override { waitsForCapture_ = true; }
    void EnableCapture(bool isEnabled) override { waitsForCapture_ = isEnabled; }
    void EnableSummon() override { waitsForTeam_ = isByHand; }
    void EnableAttackBtn(bool isEnabled) override { waitsForCommand_ = isByHand && isEnabled; }

    void Frame() override;

private:
    void TryToCapture();
    void CallTeam();
    void GiveCommand();

    bool hasBanner_ = false;
    bool waitsForCapture_ = false;
    bool waitsForTeam_ = false;
    bool waitsForCommand_ = false;
};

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
    bool isOver = false;

    BattlePlaces Places() override { return BattlePlaces::Around(Owner()); }
    void RestartBattle() override;
    void ShowWave(int number) override;
    void ChangeUIBattleEnd() override { isOver = true; }
    void ChangeCapture() override { waitsForCapture_ = true; }
    void EnableCapture(bool isEnabled) override { waitsForCapture_ = isEnabled; }

    void Frame() override;

private:
    void TryToCapture();

    bool hasBanner_ = false;
    bool waitsForCapture_ = false;
};

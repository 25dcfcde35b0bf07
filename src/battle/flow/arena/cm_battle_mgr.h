#pragma once

#include "battle/flow/battle_mgr_base.h"

namespace Colosseum {

struct ColosseumUserData;

// A battle in the arena: the player's deck against that of the opponent whom ColosseumManager holds. Both
// sides play by themselves, there is one wave, and damage grows until somebody falls. After twenty minutes
// nobody has won. Each end is reported to the server, once.
class CmBattleMgr : public BattleMgrBase {
public:
    CmBattleMgr();

    bool IsColosseum() const override { return true; }
    PlayerMgrBase* GetPlayerMgr(Data::ControlType side) override;
    // Everybody takes their places. The clock runs from BattleStart on, when the names have been shown.
    void StartBattle() override;
    void BattleStart() override;
    // An arena battle is not fought again.
    void RestartBattle() override {}

    // Somebody's summoner has fallen, or the player gives up.
    void BattleEnd(bool isWin) override;
    void BattleEndDraw();

private:
    void CheckTimeOut() override;
    void AllBattleEnd(CaptureState) override {}  // of captures; there are none
    void End(GameState result);
    void RankRefused() { isSendBattleEndMyRank = false; }
    void EndRefused();

    std::shared_ptr<const ColosseumUserData> opponent_;  // whatever the arena offers meanwhile
};

}  // namespace Colosseum

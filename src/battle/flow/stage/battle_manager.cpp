/*
 * Leads a stage battle from its set-up to the report of its result. RestartBattle clears what the
 * last battle left and Init finds the table rows and brings both sides in; StartWave then runs
 * once at the start and again through EndWave whenever the enemies have nobody left to send. After
 * the last wave BattleEnd either reports at once or opens the capture phase, which AllBattleEnd
 * closes. _GameState guards these steps, so a call that comes at the wrong time has no effect.
 * Input from the screen is passed on to the player's side and its summoner.
 */
#include "battle/flow/stage/battle_manager.h"

#include "battle/around/zone_manager.h"
#include "battle/flow/stage/enemy_manager.h"
#include "battle/flow/stage/player_manager.h"
#include "battle/flow/stage/progress.h"
#include "battle/ground/battle_screen.h"
#include "battle/units/summoner/summoner_base.h"
#include "battle/units/young_pet.h"
#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "data/tables/skill_rules.h"
#include "engine/log.h"
#include "missions/guild_quest_manager.h"
#include "net/commands/battle.h"
#include "net/http_manager.h"

using Data::ControlType, Data::GlobalData;

COMPONENT(BattleManager)

BattleManager::BattleManager()
    : BattleMgrBase(std::make_unique<PlayerManager>(), std::make_unique<EnemyManager>(*this)) {}

// The constructor hands over exactly a PlayerManager and an EnemyManager, which is what makes
// these two static casts valid.
PlayerManager& BattleManager::Player() const {
    return static_cast<PlayerManager&>(*_PlayerSide);
}
EnemyManager& BattleManager::Enemies() const {
    return static_cast<EnemyManager&>(*_EnemySide);
}
SummonerBase* BattleManager::Summoner() const {
    return _PlayerSide->_Summoner.get();
}
// The enemy side gives null, so callers have to be ready for it.
PlayerMgrBase* BattleManager::GetPlayerMgr(ControlType side) {
    return side == ControlType::Player ? &Player() : nullptr;
}

// ---- Set-up and waves ------------------------------------------------------------------------------

void BattleManager::RestartBattle() {
    BattleScreen* screen = BattleScreen::current;
    Reset();
    if (screen) screen->RestartBattle();
    isWin_ = false;
    nowWaves_ = 0;
    // MonsterKilled adds to this packet during the battle and SendWin completes it. A new one for
    // each battle keeps earlier kills and capture results out of the report.
    battleClearPacket = std::make_shared<P_GAME_BATTLE_END>();
    beatenBoss.clear();
    felledTogether = {};
    lastBlow_ = {};
    if (!Init()) return;
    if (screen) screen->MoveCameraBack();
    // Comes after Init, when the player's side has its loadout and, with a screen, its summoner.
    PlayerSetAuto(ZoneManager::Instance().IsBattleAuto());
}

bool BattleManager::Init() {
    const DataManager& tables = DataManager::Instance();
    const BattleModeRule* mode = BattleModeRule::Of(comingBattle.battleMode);
    const int battle = comingBattle.battleID;
    // Both rows are dropped first, because a simulation looks up neither and would otherwise go on
    // with those of the battle before.
    battleData_ = nullptr;
    labyStageData_ = nullptr;
    if (isSimulate) {
        if (!SetConfig(comingBattle.battleConfigId))
            Log::Error("BattleConfig data not found. - ", comingBattle.battleConfigId);
    } else {
        // The mode decides in which table the battle number is looked up. An unknown mode leaves
        // both rows null and ends in the error below.
        if (mode && mode->IsLabyrinth())
            labyStageData_ =
                FindRow(tables._AbyssLabyrinth, &JsonData::AbyssLabyrinth::LabyStageData, battle);
        else if (mode)
            battleData_ = FindRow(tables._StageTable, &JsonData::StageTable::battledata, battle);
        if (!battleData_ && !labyStageData_) {
            ReportDataError("Stage BattleID not found. - " + std::to_string(battle));
            return false;
        }
        // A stage battle takes its config from the row found, whereas a simulation brings the
        // number along.
        comingBattle.battleConfigId =
            battleData_ ? battleData_->m_nbattleconfig : labyStageData_->nBattleConfig;
        if (!SetConfig(comingBattle.battleConfigId)) {
            ReportDataError("BattleConfig data not found. - " + std::to_string(comingBattle.battleConfigId));
            return false;
        }
    }
    // The player's side enters first: while the enemies set up they may draw a young monster by
    // GetCAMtoPercent, which the player's side answers.
    Player().Enter(Loadout::OfPlayer());
    Enemies().Init(battleData_, labyStageData_, comingBattle.battleMode);
    if (!isSimulate) {
        // StartWave turns back unless IsFought() holds, so the state is set before the call.
        _GameState = GameState::Wait;
        StartWave();
    }
    return true;
}

// A labyrinth floor and a simulation have no battleData_ and count as one wave.
int BattleManager::GetMaxWaves() const {
    return battleData_ ? static_cast<int>(battleData_->m_nwaves.size()) : 1;
}

void BattleManager::StartWave() {
    if (!IsFought()) return;
    // Waves that cannot start are skipped within the same call. StartWaves counts from 0 and the
    // screen from 1: if the second of three waves fails, index 1 is refused, index 2 is tried at
    // once, and the screen shows wave 3.
    while (nowWaves_ < GetMaxWaves()) {
        _GameState = GameState::Wait;
        if (!Enemies().StartWaves(nowWaves_++)) continue;
        if (BattleScreen::current) BattleScreen::current->ShowWave(nowWaves_);
        return;
    }
    // Running out of waves is a win only if at least one monster was ever placed. A battle whose
    // tables yield nobody is reported and closed instead.
    if (Enemies().HasFought()) return BattleEnd(true);
    ReportDataError("There is no monster in battle " + std::to_string(comingBattle.battleID));
    CloseBattle();
}

void BattleManager::BattleStart() {
    if (IsFought()) _GameState = GameState::Ing;
}

// ---- The end ---------------------------------------------------------------------------------------

void BattleManager::BattleEnd(bool isWin) {
    if (!IsFought()) return;
    // Noted before the branch, since ReportEnd reads it later, possibly only after the capture
    // phase.
    isWin_ = isWin;
    if (isWin && GetYoungPet() && Summoner()) return SetCaptureMode();
    _GameState = isWin ? GameState::Win : GameState::Lose;
    ReportEnd(CaptureState::None);
}

void BattleManager::AllBattleEnd(CaptureState capture) {
    // Leaving the Capture state below makes a second call do nothing, so the win is reported once
    // however the capture ends.
    if (_GameState != GameState::Capture) return;
    _GameState = GameState::Win;
    ReportEnd(capture);
}

void BattleManager::ReportEnd(CaptureState capture) {
    Log::Info("!!!!!!!!!!! AllbattleEnd");
    BattleScreen* screen = BattleScreen::current;
    if (screen) screen->ChangeUIBattleEnd();
    if (isWin_) return SendWin(capture);
    if (screen) screen->ShowBattleEndPopup(nullptr);
    Log::Info("!!!!!!!!!!! ShowBattleEndPopup");
}

void BattleManager::SendWin(CaptureState capture) {
    P_GAME_BATTLE_END& result = *battleClearPacket;
    const YoungPet* young = GetYoungPet();
    const bool isCaught = capture == CaptureState::Succ && young;
    if (isCaught) result.capturePetSidx = young->GetCapturePetIdx();
    // A battle without a capture phase comes with None and sets neither the caught pet nor the
    // failure.
    result.isCaptureFail = capture == CaptureState::Fail;

    const ComingBattle& battle = comingBattle;
    const BattleModeRule& mode = *BattleModeRule::Of(battle.battleMode);
    result.stageIdx = battle.stageIdx;
    result.battleID = battle.battleID;
    result.battleMode = mode.type;
    // Only the boss of a floor reports a labyrinth index; other modes send 0.
    result.labyIdx = mode.isFloorBoss ? battle.stageIdx : 0;
    // The progress is noted before the server has answered. The last callback of the post takes it
    // back, and holds its own copy because this method may have returned by then.
    const NotedProgress progress = NotedProgress::Note(mode, battle.stageIdx, battle.labyGroup);
    if (Summoner()) Summoner()->PlayWinAni();

    for (const Data::sentry_slot& slot : Player().loadout.deck)
        if (const auto pet = Player().GetBattlePetData(slot.m_petIdx))
            result.battlePets.push_back({pet->uid(), pet->idx(), pet->exp()});
    GuildUI::GuildQuestManager::BattleCheck(result);
    // Has to follow BattleCheck, which reads the same packet: cleared earlier, the missions would
    // see no kills in modes that do not report them.
    if (!mode.reportsKills) result.killMonster.clear();
    result.battleKey = GlobalData::Instance()->battlekey;
    // It is promised until the server has given it.
    HttpResult caughtWolf;
    if (isCaught && young->GetYoungMonsterIdx() == EnemyManager::PROMISED_WOLF)
        caughtWolf = [](const std::string&) {
            // ChooseYoungMonster reads this flag. Until it is set, the tutorial battle keeps
            // bringing the promised wolf.
            GlobalData::Instance()->Change(&Data::AppData::isCaptureWolf, true);
        };
    HttpManager::SendPost(result, LoadingOption::Full, std::move(caughtWolf), [progress] {
        progress.TakeBack();
        if (BattleScreen::current) BattleScreen::current->LeaveBattle();
    });
}

// Finds out whether one role of one skill use hit several friends and felled at least one, and
// then keeps the range of that role. If A falls and B is hit next, the range is stored at B; if A
// survives and B falls, also at B. If A alone is hit, nothing is stored.
void BattleManager::Struck(const SkillActionData& blow, bool hasFelled) {
    const TargetBase* target = blow.target.get();
    if (blow.isMiss || target->IsSummoner() || target->GetState().controlType != ControlType::Player) return;
    // Another use or another role starts a new record, with this target as its first.
    if (blow.sidx != lastBlow_.use || blow.roleIdx != lastBlow_.role)
        lastBlow_ = {.use = blow.sidx, .role = blow.roleIdx, .first = target};
    // Kept across the targets of one blow, as the one who fell may have been hit before the
    // others.
    lastBlow_.hasFelled |= hasFelled;
    if (!lastBlow_.hasFelled || target == lastBlow_.first) return;
    const RoleRule* role = DataManager::Instance()._SkillRules->GetRole(blow.roleIdx);
    if (role) felledTogether = role->targetRange;
}

void BattleManager::MonsterKilled(const PetData& monster) {
    battleClearPacket->killMonster.push_back({monster.idx(), monster.level()});
    // A lesser boss, as some floors have, counts where no greater one has fallen.
    const bool isLesser = monster.monsterType == JsonData::Monster::LESSER_BOSS;
    // A greater boss replaces the name of a lesser one, and a lesser one falling later does not
    // replace it.
    if (monster.IsBoss() || (isLesser && beatenBoss.empty())) beatenBoss = monster.GetName();
}

// ---- The capture phase -----------------------------------------------------------------------------

YoungPet* BattleManager::GetYoungPet() {
    return Enemies().GetYoungPet();
}

// Called only from BattleEnd, which has made sure that there is both a summoner and a young
// monster.
void BattleManager::SetCaptureMode() {
    if (BattleScreen* screen = BattleScreen::current) {
        screen->MeetYoungPet(*Summoner(), *GetYoungPet());
        screen->OffBattleSpeed();
    }
    // Turns left over from the fight go first; from here on CaptureEndTurn alternates between the
    // summoner and the young monster.
    ForgetTurns();
    _GameState = GameState::Capture;
    _TurnState = TurnState::Summoner;
    hasCaptureOrder_ = false;
    Summoner()->MoveCapturePos(*GetYoungPet());
    Player().SetCaptureMode();
    if (!isTutorial) return;
    // The first catch is made by hand, even if the game has fought the battle before it.
    ZoneManager::Instance().SetBattleAuto(false);
    PlayerSetAuto(false);
    Notices::ShowToast(DisplayText("싸움은 이겼어요! 이제 친구가 되어 보세요."), &BattleField::IsPast);
}

void BattleManager::CaptureEndTurn() {
    BattleScreen* screen = BattleScreen::current;
    if (_TurnState == TurnState::Summoner) {
        if (screen) screen->EnableCapture(false);
        // Set before the young monster acts, so that a turn ending within TurnNormal would already
        // be taken as its own.
        _TurnState = TurnState::YoungMonster;
        if (GetYoungPet()) GetYoungPet()->TurnNormal();
    } else if (_TurnState == TurnState::YoungMonster) {
        _TurnState = TurnState::Summoner;
        // The next order is possible only now, which allows the summoner one order per round.
        hasCaptureOrder_ = false;
        if (screen) screen->EnableCapture(true);
    }
}

void BattleManager::YoungMonsterEscape() {
    // During the capture phase an escape still wins the battle, with the capture as failed. At
    // other times the young monster is just dropped.
    if (_GameState == GameState::Capture) {
        AllBattleEnd(CaptureState::Fail);
        if (BattleScreen::current) BattleScreen::current->EnableCapture(false);
    }
    Enemies().ForgetYoungPet();
}

bool BattleManager::TakeCaptureOrder() {
    // The flag is set last, after the other conditions hold, so a call at the wrong time does not
    // use up the order.
    return _TurnState == TurnState::Summoner && Summoner() && !std::exchange(hasCaptureOrder_, true);
}

void BattleManager::SummonerCapture() {
    if (TakeCaptureOrder()) Summoner()->Capture();
}

void BattleManager::GiveFood(RowRef<JsonData::CookItemData> food) {
    // TakeCaptureOrder stands last because it uses up the order. Asked first, missing food would
    // block the summoner until the next round.
    if (!GetYoungPet() || !food || !TakeCaptureOrder()) return;
    Summoner()->GiveFood(std::move(food), *GetYoungPet());
    if (BattleScreen::current) BattleScreen::current->EnableCapture(false);
}

// ---- What the screen passes on ---------------------------------------------------------------------

bool BattleManager::IsEnoughSummonMP(int cost) {
    return Player().IsEnoughSummonMP(cost);
}
bool BattleManager::IsEnoughMP(int cost) {
    return Player().IsEnoughMP(cost);
}
bool BattleManager::IsSummonerSilence() {
    return Summoner() && Summoner()->IsSilence();
}
void BattleManager::PlayerSetAuto(bool isAuto) {
    Player().SetAuto(isAuto);
}
void BattleManager::SummonerSummon() {
    // Placed pets can enter only while the summoner is choosing; a late touch is ignored.
    if (Summoner() && Summoner()->IsChoosing()) Player().SummonPet();
}
void BattleManager::SummonerConcentration() {
    if (Summoner()) Summoner()->Concentration();
}
void BattleManager::OnClickPetItem(int64_t uid) {
    Player().OnClickPetItem(uid);
}
void BattleManager::OnClickFootboard(BoardCell& cell) {
    Player().OnClickFootboard(cell);
}
void BattleManager::OnClickTeam() {
    Player().PlaceTeam();
}
void BattleManager::OnSelectTarget(const Data::SkillBookItemData& book) {
    // Without a summoner this also ends a selection that was going on.
    isSelectMode = Summoner() && Summoner()->OnSelectTarget(book);
}
void BattleManager::OnSelectTargetBase(TargetBase& unit) {
    if (Summoner()) Summoner()->OnSelected(unit);
}
float BattleManager::GetCAMtoPercent() const {
    return Player().GetCAMtoPercent();
}

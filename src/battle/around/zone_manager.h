#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/around/entry.h"
#include "core/assets/asset_data.h"
#include "core/singletons.h"
#include "data/battle/coming_battle.h"
#include "data/tables/find_row.h"
#include "engine/maths.h"
#include "engine/scene/ref.h"

class Object;
namespace JsonData {
struct BossStage;
struct CaptureFieldConfig;
struct LabyStage;
struct Stage;
}  // namespace JsonData

// What the player does with young monsters that are met on a field.
enum class CaptureOption {
    None,   // is asked
    True,   // feeds and captures them
    False,  // lets them go
};

// One visit to a map where the summoner walks: a field that a stage leads to, or a floor of a labyrinth. It
// outlives the battles on the way and the portals between the maps.
//
//     if (ZoneManager::Instance().Init(stage)) ...  // the team is chosen, then
//     ResMgr::LoadZone();
class ZoneManager : public TSingleton<ZoneManager> {
public:
    enum class ColliderState { None, Enter };
    enum class FieldMode { None, Field, Labyrinth };

    // Begin a visit. False when a table lacks the map: then there is none, and LoadZone leads nowhere.
    bool Init(RowRef<JsonData::Stage> stage);
    bool InitLaby(RowRef<JsonData::LabyStage> floor);

    bool isAuto = false;  // walks from battle to battle by itself
    CaptureOption captureOption = CaptureOption::None;
    bool isAskingTold = false;  // the player knows that this stops the automatic walk
    // The summoner touches a portal, a boss or a monster: one at a time.
    ColliderState colState = ColliderState::None;
    bool isNowBattle = false;             // it is fought, or the server has been asked
    std::vector<Ref<Object>> monsters{};  // that walk there now

    bool IsOpen() const { return place_.mode != FieldMode::None; }
    const RowRef<JsonData::Stage>& GetStage() const { return place_.stage; }      // of a field
    const RowRef<JsonData::LabyStage>& GetFloor() const { return place_.floor; }  // of a labyrinth
    std::string GetZoneIdxStr() const;  // names the room in which players meet
    AssetData GetScene() const;
    static AssetData SceneOf(const std::string& map);  // as tables name it
    std::string GetStageName() const;
    std::string GetBattleMapName() const;
    const std::vector<int>& GetBossStages() const;  // behind the entrance
    int bossIdx() const;                            // the boss's model; 0 for none
    std::optional<EntryPrice> BossPrice() const;    // of a fight with that boss
    bool isClear() const;                           // the boss is beaten
    bool isNext() const;
    bool isPrev() const;
    int nextPotalCount() const;  // ways on: only labyrinths have several
    int prevPotalCount() const;
    // The monsters that can be met, by model. One that several battles bring is there as often.
    std::vector<std::string> MonsterModels() const;

    // Where the summoner begins: at the start, at the far end when coming back, or where a battle began.
    bool isNew() const { return isNew_; }
    bool isPrevLoad() const { return isPrevLoad_; }
    const Vec3& summonerPos() const { return summonerPos_; }
    const Vec3& petPos() const { return petPos_; }

    // Asks for a battle; true when the server has been asked. Whatever is missing is said, and automatic
    // walking ends.
    bool CheckActionPoint(BattleMode mode, RowRef<JsonData::BossStage> boss = nullptr);
    bool CheckFieldBattle();  // against a monster that was met
    bool CheckBossBattle();
    // The server agrees: it is fought where the summoner stands.
    void StartBattle();
    void BattleEnd();
    // The summoner fights by itself, as the player has set it, or because it walks so.
    bool IsBattleAuto() const;
    // Who takes a battle over walks on by hand, too, but for those who only helped out.
    void SetBattleAuto(bool isBattleAuto);
    void SetClear(int stageIdx);

    void NextZone(int potalNum) { ChangeZone(potalNum, false); }
    void PrevZone(int potalNum) { ChangeZone(potalNum, true); }
    void OpenBossDungeon();

private:
    // All that belongs to a map, or nothing of it.
    struct Place {
        FieldMode mode = FieldMode::None;
        RowRef<JsonData::Stage> stage = nullptr;
        RowRef<JsonData::CaptureFieldConfig> config = nullptr;
        RowRef<JsonData::LabyStage> floor = nullptr;

        AssetData Scene() const;
        // Nothing, when nobody has made its scene.
        Place IfMade() const;
    };
    static Place FieldOf(RowRef<JsonData::Stage> stage);
    Place Neighbour(int potalNum, bool isBack) const;
    bool Begin(Place place);
    void ChangeZone(int potalNum, bool isBack);
    // Nothing to fight where the mode asks for somebody.
    ComingBattle BattleOf(BattleMode mode, const JsonData::BossStage* boss) const;
    std::optional<EntryPrice> PriceOf(const ComingBattle& battle) const;
    BattleMode BossMode() const { return place_.floor ? BattleMode::LabyBoss : BattleMode::CaptureBoss; }
    void StopAfterRefusal();

    Place place_;
    bool isNew_ = true;
    bool isPrevLoad_ = false;
    bool isTakenOver_ = false;  // this battle of the automatic walk
    Vec3 summonerPos_{0}, petPos_{0};
};

// Where bosses are met on a map.
enum class BossPlace { Field, Entrance };

// The map itself, as far as the rules need it. Null while there is none.
class FieldScreen {
public:
    static inline FieldScreen* current = nullptr;
    virtual ~FieldScreen() = default;

    virtual Vec3 GetSummonerPos() const { return Vec3(0); }
    virtual Vec3 GetPetPos() const { return Vec3(0); }
    virtual void StopMove() {}
    virtual void StopAuto() {}
    virtual void WalkToBoss(BossPlace /*place*/) {}
    virtual void OpenBossStagePanel(const std::string& /*title*/, const std::vector<int>& /*stages*/) {}
    // The battle takes the map's place; after it the map is back.
    virtual void StartBattle() {}
    virtual void ActiveField() = 0;
    // The other players see it.
    virtual void SendBattleState(bool /*isBattle*/) {}
};

extern template class TSingleton<ZoneManager>;

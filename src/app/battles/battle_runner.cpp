/*
 * Runs battles asked for on the command line, with or without a picture. Without one, Run picks
 * list, arena or stage, and Fight plays a BattleTrial to its result and the exit code. With one,
 * IsShown keeps the trial in `shown`, and Open later prepares it and opens the battle scene.
 * LineUp and FillBoards then rearrange the boards of a battle that already stands, so they need
 * BattleMgrBase::Instance.
 */
#include "app/battles/battle_runner.h"

#include <charconv>
#include <filesystem>
#include <iostream>
#include <numeric>
#include <optional>
#include <stdexcept>
#include <string_view>

#include "app/battles/arena_visit.h"
#include "app/battles/battle_trial.h"
#include "app/battles/known_battles.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/units/pet_base.h"
#include "core/texts/text.h"
#include "data/model/pets/pet_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/stages.h"
#include "engine/layout/template.h"
#include "engine/log.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "net/commands/battle.h"
#include "screens/devtools/open_scene.h"
#include "screens/devtools/skilltest/test_pet.h"

namespace {

// None means that the option is missing; an empty text means that it is the last argument. That is
// why a closing "--show" still counts as given.
std::optional<std::string_view> Option(int count, char** arguments, std::string_view name) {
    for (int i = 1; i < count; ++i)
        if (arguments[i] == name) return i + 1 < count ? arguments[i + 1] : std::string_view();
    return std::nullopt;
}

// `otherwise` when the option is not there; none when its value is no number.
template <class T>
std::optional<T> Number(int count, char** arguments, std::string_view name, T otherwise) {
    const auto text = Option(count, arguments, name);
    if (!text) return otherwise;
    T value{};
    const auto [end, error] = std::from_chars(text->data(), text->data() + text->size(), value);
    // Both checks are needed: from_chars reads "12x" as 12 without an error and only `end` shows
    // the rest, while an empty text or a number too large for T sets the error.
    if (error != std::errc() || end != text->data() + text->size()) return std::nullopt;
    return value;
}

void List() {
    for (const KnownBattle& each : KnownBattle::All())
        std::cout << each.battle << "\t" << each.kind << "\t" << DisplayText(each.name) << "\n";
}

int Fight(BattleTrial trial) {
    trial.tell = [](const std::string& line) { std::cout << line << "\n"; };
    const BattleTrial::Outcome outcome = trial.Fight();
    const char* result = outcome.state == GameState::Win    ? "Won"
                         : outcome.state == GameState::Lose ? "Lost"
                         : outcome.state == GameState::Draw ? "Drawn"
                         : outcome.state == GameState::None ? "There was no battle"
                                                            : "Not ended";
    std::cout << Format("{0} in {1} turns and {2:F1} seconds", result, outcome.turns, outcome.seconds);
    const BattleTrial::Team &own = outcome.team, &rivals = outcome.rivals;
    // An arena battle has no waves to count, so it tells how many of each team were called
    // instead.
    std::cout << (trial.isArena ? Format("; called: {0} of {1}, rivals: {2} of {3}", own.called, own.size,
                                         rivals.called, rivals.size)
                                : "; waves: " + std::to_string(outcome.waves))
              << "\n";
    // There may be no report; the search then runs with 0 instead of reading through a null
    // pointer.
    if (const auto young = FindRow(DataManager::Instance()._PetTable, &JsonData::PetTable::pettable,
                                   outcome.report ? outcome.report->capturePetSidx : 0))
        std::cout << "Captured: " << young->GetName() << "\n";
    // Only a battle that never came about gives 1. Lost, drawn and unfinished ones give 0, as the
    // program has done its work.
    return outcome.state == GameState::None ? 1 : 0;
}

int FightInArena(int count, char** arguments) {
    const auto server = Option(count, arguments, "--server"), account = Option(count, arguments, "--as"),
               rival = Option(count, arguments, "--against");
    const auto seed = Number<uint64_t>(count, arguments, "--seed", 1);
    // A missing option and a seed that is no number end here, before anything is sent to the
    // server.
    if (!server || !account || !rival || !seed) {
        std::cerr << "--battle arena --server ADDRESS --as ACCOUNT --against NAME [--seed N]\n";
        return 1;
    }
    ArenaVisit::Read(std::string(*server), std::string(*account), std::string(*rival));
    // Read has already put the player and the team into the model, so makePlayer is given nothing
    // to do.
    return Fight({.seed = *seed, .isArena = true, .makePlayer = [] {}});
}

std::string Bundles(char** arguments) {
    const auto home =
        std::filesystem::weakly_canonical(std::filesystem::absolute(arguments[0])).parent_path();
    return (home / "content/server/Android").string();
}

// An option left out takes its default, battle 0, seed 1 and level 0; one bad number spoils the
// whole trial.
std::optional<BattleTrial> Trial(int count, char** arguments) {
    const auto battle = Number(count, arguments, "--battle", 0);
    const auto seed = Number<uint64_t>(count, arguments, "--seed", 1);
    const auto level = Number(count, arguments, "--level", 0);
    if (!battle || !seed || !level) return std::nullopt;
    return BattleTrial{.battle = *battle, .seed = *seed, .level = *level};
}

// The one that is shown.
BattleTrial shown;

}  // namespace

bool BattleRunner::IsAsked(int count, char** arguments) {
    return Option(count, arguments, "--battle").has_value();
}

// Tells which options take the argument after them as their value; "--show" stands alone and gives
// false.
bool BattleRunner::HasValue(std::string_view option) {
    return option == "--battle" || option == "--seed" || option == "--level";
}

int BattleRunner::Run(int count, char** arguments) {
    Log::SetLowest(LogLevel::Error);
    BattleTrial::Load(Bundles(arguments));
    // "list" and "arena" are words in the place of a number, so they are sorted out before Trial,
    // which would turn them down.
    if (Option(count, arguments, "--battle") == "list") {
        List();
        return 0;
    }
    if (Option(count, arguments, "--battle") == "arena") return FightInArena(count, arguments);
    if (const auto trial = Trial(count, arguments)) return Fight(*trial);
    std::cerr << "--battle STAGE [--seed N] [--level N] [--show], --battle list or --battle arena\n";
    return 1;
}

// More than a question: on success the trial is stored for Open() to use. When it answers false,
// `shown` stays as it was.
bool BattleRunner::IsShown(int count, char** arguments) {
    if (!Option(count, arguments, "--show")) return false;
    const auto trial = Trial(count, arguments);
    if (!trial) return false;
    shown = *trial;
    return true;
}

// Replaces the pets on both boards with test pets on the given cells. Bosses and units that are no
// pets stay where they are. Each number is used directly as an index into the side's cells, so it
// has to lie on the board.
void BattleRunner::LineUp(const Lineup& lineup) {
    const auto& species = DataManager::Instance()._PetBookTable->petbook;
    // Shared by both sides: the enemies go on in the pet book where the player's pets left off,
    // and after its last entry it starts again.
    auto next = species.begin();
    for (const Data::ControlType side : {Data::ControlType::Player, Data::ControlType::Enemy}) {
        BattleSide& board = BattleMgrBase::Instance->Side(side);
        bool hasBoss = false;
        for (BoardCell& cell : board.cells) {
            TargetBase* unit = cell.unit.get();
            const auto* pet = unit ? dynamic_cast<const PetData*>(&unit->GetState()) : nullptr;
            // The whole board is searched before anything is placed, because a boss on any cell
            // decides which cells the second loop must leave free.
            hasBoss |= pet && pet->IsBoss();
            if (!pet || pet->IsBoss()) continue;
            board.PetDestroy(unit);
            cell.isOnboardPet = false;
            unit->Owner().Destroy();
        }
        for (const int number : side == Data::ControlType::Player ? lineup.own : lineup.enemies) {
            BoardCell& cell = board.cells[static_cast<size_t>(number)];
            const bool isBehind = cell.number == MapData::summonerTileNum - 1;
            // Taken cells are passed over. Beside a boss, the summoner's tile and the one numbered
            // just before it stay empty too, even when the lineup names them.
            if (cell.unit || (hasBoss && (isBehind || cell.number == MapData::summonerTileNum))) continue;
            const std::shared_ptr<PetData> pet = TestScene::MakeTestPet(next->second);
            if (++next == species.end()) next = species.begin();
            pet->controlType = side;
            PetBase* unit = BattleSide::StandUp(pet, cell);
            // When no unit comes of it, the cell stays empty; the species is used up all the same.
            if (!unit) continue;
            board.Put(cell.postion, unit);
            unit->Summon();
        }
    }
}

// Names every cell from 0 to Board::COUNT - 1 for both sides and leaves it to LineUp to skip those
// that are taken or kept for a boss.
void BattleRunner::FillBoards() {
    std::vector<int> all(Board::COUNT);
    std::iota(all.begin(), all.end(), 0);
    LineUp({all, all});
}

// Made at the first call and kept, so the reference stays good. A side may be empty, as in the
// first entry, and both may use the same numbers, as in {1, 4, 7}, since each has its own board.
const std::vector<BattleRunner::Lineup>& BattleRunner::SomeLineups() {
    static const std::vector<Lineup> some = {
        {{}, {1}},
        {{4}, {1, 8}},
        {{1}, {4}},
        {{0, 4, 5, 8}, {0, 1, 5}},
        {{1, 4, 7}, {1, 4, 7}},
        {{0, 1, 2}, {0, 1, 2}},
        {{0, 2, 9, 11}, {0, 2, 9, 11}},
        {{9, 11}, {9}},
        {{0, 1, 2, 3, 5}, {3, 5}},
        {{3, 4, 5, 6, 8}, {0, 1, 3, 4, 6}},
        {{0, 1, 2, 3, 4, 5, 6, 7}, {4}},
        {{1, 2, 4, 5, 7}, {0, 1, 2, 3, 4, 5, 6, 7, 8}},
    };
    return some;
}

void BattleRunner::Open() {
    Open(shown);
}

void BattleRunner::Open(const BattleTrial& trial) {
    // Here Run has not loaded anything, so the tables may still be missing; those already there
    // are kept.
    if (!DataManager::Instance().isInit) DataManager::Instance().InitFromBundles("KO");
    trial.Prepare();
    // Prepare leaves its result in comingBattle. An empty map name means that the number led to no
    // battle, and the exception comes before any scene is opened.
    if (comingBattle.mapName.empty())
        throw std::runtime_error("there is no battle " + std::to_string(trial.battle));
    OpenDeveloperScene("scene/battlebridge", "BattleBridge");
    // A layout that cannot be found is passed over, and the scene opens without it.
    for (const char* host : {"ColorSet", "BasicUI", "PopupPanel", "ItemTooltip"})
        if (const TemplateRef layout = Template::Find(host)) Object::Instantiate(*layout).MakePersistent();
}

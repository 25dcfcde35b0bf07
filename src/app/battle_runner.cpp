/*
 * Plays one stage battle from the command line and prints its course and result, or lists the
 * battles that can be asked for. Run loads the tables from beside the program, then reads the
 * options through Option and Number and hands a BattleTrial to Fight. The exit code is 0 for a
 * list or a battle won or lost, and 1 for one without such an end or for options that cannot be
 * read.
 */
#include "app/battle_runner.h"

#include <charconv>
#include <cstdio>
#include <filesystem>
#include <iostream>
#include <optional>
#include <string_view>

#include "app/battle_trial.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/stages.h"
#include "engine/log.h"
#include "net/commands/battle.h"

namespace {

// Tells three cases apart: none when the option is missing, an empty text when it is the last
// argument, otherwise the argument after it, whatever that is. "--battle --seed 5" thus gives
// "--seed" as the battle.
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
    // The whole text must be used up: "12x" stops at the x and gives none, and so does an empty
    // text, which from_chars rejects.
    if (error != std::errc() || end != text->data() + text->size()) return std::nullopt;
    return value;
}

void Name(int battle, const std::string& name, std::string_view kind) {
    std::cout << battle << "\t" << kind << "\t" << name << "\n";
}

void List() {
    const DataManager& tables = DataManager::Instance();
    for (const auto& [id, stage] : tables._StageTable->stage) {
        const std::string name = DisplayText(stage.m_strstagename);
        // A stage without a challenge holds no positive number here and gets no such line.
        if (stage.m_nchellengbattleidx > 0) Name(stage.m_nchellengbattleidx, name, "challenge");
        for (int battle : stage.m_ncapturebattleidx) Name(battle, name, "capture");
    }
    for (const auto& [id, stage] : tables._StageTable->bossstage)
        Name(id, DisplayText(stage.m_strchaptername), "boss");
    for (const auto& [id, floor] : tables._AbyssLabyrinth->LabyStage) {
        Name(floor.nNStageIdx, DisplayText(floor.strStageName), "labyrinth");
        Name(floor.nBStageIdx, DisplayText(floor.strStageName), "labyrinth boss");
    }
    for (const auto& [id, stage] : tables._DailyStage->DailyStage)
        Name(stage.nBattleDataIdx, DisplayText(stage.strStageName), "daily");
}

int Fight(BattleTrial trial) {
    trial.tell = [](const std::string& line) { std::cout << line << "\n"; };
    const BattleTrial::Outcome outcome = trial.Fight();
    const char* result = outcome.state == GameState::Win    ? "Won"
                         : outcome.state == GameState::Lose ? "Lost"
                         : outcome.state == GameState::None ? "There was no battle"
                                                            : "Not ended";
    std::printf("%s in %d turns and %.1f seconds; waves: %d\n", result, outcome.turns,
                static_cast<double>(outcome.seconds), outcome.waves);
    if (const auto young = FindRow(DataManager::Instance()._PetTable, &JsonData::PetTable::pettable,
                                   outcome.report->capturePetSidx))
        std::cout << "Captured: " << young->GetName() << "\n";
    return outcome.state == GameState::Win || outcome.state == GameState::Lose ? 0 : 1;
}

}  // namespace

bool BattleRunner::IsAsked(int count, char** arguments) {
    return Option(count, arguments, "--battle").has_value();
}

int BattleRunner::Run(int count, char** arguments) {
    Log::SetLowest(LogLevel::Error);
    // arguments[0] may be relative or a link; it is resolved first, so that the content is looked
    // for beside the real program and not in the current directory.
    const auto home =
        std::filesystem::weakly_canonical(std::filesystem::absolute(arguments[0])).parent_path();
    BattleTrial::Load((home / "content/server/Android").string());
    // Has to come before the numbers are read, since "list" is no number and would end in the
    // usage text.
    if (Option(count, arguments, "--battle") == "list") {
        List();
        return 0;
    }
    const auto battle = Number(count, arguments, "--battle", 0);
    // The type is spelled out because the plain 1 would make it an int and cut the range of seeds.
    const auto seed = Number<uint64_t>(count, arguments, "--seed", 1);
    const auto level = Number(count, arguments, "--level", 0);
    if (battle && seed && level) return Fight({.battle = *battle, .seed = *seed, .level = *level});
    std::cerr << "--battle STAGE [--seed N] [--level N], or --battle list\n";
    return 1;
}

/*
 * Plays simulated careers from the command line and prints how they went, or judges them. main
 * reads the options, loads the tables, which everything after it relies on, and hands one Careers
 * to the chosen report. PrintStory gathers a Stay for each stage and career as they are played,
 * and the printing functions then take their means from that one collection. PrintScores lets the
 * player go on after the story and rates it along the way. The accounts lie in a temporary folder
 * that is removed at the end, and the exit code carries the verdict.
 */
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <functional>
#include <map>
#include <random>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "data/battle/stage_kinds.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "engine/log.h"
#include "tools/career/careers.h"
#include "tools/career/curve.h"
#include "tools/career/outings.h"
#include "tools/career/scores.h"

constexpr char HELP[] =
    R"(Plays careers without a picture: newcomers who fight their way through the story on automatic. Prints,
stage by stage, the level reached, the battles lost, the hours played, how long a battle lasted, in how
many the summoner had an active turn, and when; then, area by area, what came in and went out in gold and
crystals, what is left, and how often something wanted was too dear.

--to STAGE     the last one
--seed N       other dice; the same seed gives the same careers
--careers N    how many
--habits NAME  quests, straight, careless, cunning, studious or hand; by hand it also shows on how many of the
               summoner's turns there was a choice: more to press than to gather mana
--outings      how they would fare beside the story

--curve        instead: how each boss is met, and who of a hundred players stays
--bosses       instead: whether each boss keeps its range, which is quicker
--processes N  for these two: how many play at once
--scores       instead: the power that each stage should recommend (m_nbattlescore)
)";

namespace {

// By stage, one entry for each career that came so far.
using Stays = std::map<int, std::vector<Stay>>;

void Print(const Stays& stays) {
    std::printf(
        "chapter  stage  level  pets  battles  lost: field  stage  in a row  hours  total  day  "
        "battle  own turn  choice\n");
    // Adds up the mean hours of the stages. A career that ended earlier has no entry in later
    // stages, so each mean covers only those who came that far.
    double total = 0;
    for (const auto& [stage, all] : stays) {
        auto mean = [&](auto member) {
            double sum = 0;
            for (const Stay& stay : all) sum += stay.*member;
            return sum / static_cast<double>(all.size());
        };
        total += mean(&Stay::hours);
        // Sums over all careers, so that the shares below weigh each battle alike. 10 battles in
        // 300 seconds and 30 in 300 make 600 / 40 = 15 seconds, not the 20 that the mean of both
        // means would give.
        Choices choices;
        for (const Stay& stay : all) {
            choices.fights += stay.choices.fights;
            choices.lasted += stay.choices.lasted;
            choices.asked += stay.choices.asked;
            choices.seconds += stay.choices.seconds;
            choices.turns += stay.choices.turns;
            choices.choices += stay.choices.choices;
        }
        const auto row = DataManager::Instance()._StageTable->stage.Get(stage);
        // Stages without a battle or without an active turn would divide by zero, hence the lower
        // bounds of 1.
        std::printf("%4d-%d %7d %6.1f %5.1f %8.1f %12.1f %6.1f %9d %6.1f %6.1f %4.0f %6.1fs %4.0f%% %2.0fs",
                    row->m_btdifficulttype, row->m_nchapter, stage, mean(&Stay::level), mean(&Stay::pets),
                    mean(&Stay::battles), mean(&Stay::fieldLosses), mean(&Stay::losses),
                    std::ranges::max(all, {}, &Stay::losses).losses, mean(&Stay::hours), total,
                    mean(&Stay::days), choices.lasted / std::max(choices.fights, 1.0),
                    100 * choices.asked / std::max(choices.fights, 1.0),
                    choices.seconds / std::max(choices.asked, 1.0));
        if (choices.turns > 0) std::printf(" %6.0f%%", 100 * choices.choices / choices.turns);
        // One career that did not clear the stage is enough for this mark.
        std::printf("%s\n", std::ranges::all_of(all, &Stay::IsCleared) ? "" : "  given up");
    }
}

// What the story asked for between its bosses that barred it for longest, in minutes of a career.
void PrintErrands(const Stays& stays) {
    constexpr size_t SHOWN = 8;
    std::map<int, float> minutes;
    for (const auto& [stage, all] : stays)
        for (const Stay& stay : all)
            for (const Errand& errand : stay.boss.errands) minutes[errand.quest] += errand.minutes;
    std::vector<std::pair<float, int>> longest;
    for (const auto& [quest, sum] : minutes) longest.emplace_back(sum, quest);
    // The sum stands first in each pair, so this sorts by time and only on a tie by the quest's
    // number.
    std::ranges::sort(longest, std::greater());
    // Bounded by the size, as resize would otherwise fill a short list with empty entries.
    longest.resize(std::min(longest.size(), SHOWN));
    std::printf("\nminutes for a quest:");
    // The first stage has an entry for each career, so its size serves as their number. There must
    // be at least one stay.
    for (const auto& [sum, quest] : longest)
        std::printf("  %d %.0f", quest, sum / static_cast<float>(stays.begin()->second.size()));
    std::printf("\n");
}

// Means of all careers, area by area and then by request.
void PrintMoney(const Stays& stays) {
    struct Area {
        Money money;
        double gold = 0, crystals = 0;  // at its end
    };
    std::map<std::pair<int, int>, Area> areas;  // by difficulty and chapter
    Ledger requests;
    for (const auto& [stage, all] : stays) {
        const auto row = DataManager::Instance()._StageTable->stage.Get(stage);
        Area& area = areas[{row->m_btdifficulttype, row->m_nchapter}];
        // What is left is a balance and not a flow: each stage overwrites the one before, and the
        // last stage of the area remains. Income and spending add up instead.
        area.gold = area.crystals = 0;
        for (const Stay& stay : all) {
            // Divided by the careers that reached this stage, while the flows are divided by all
            // careers when they are printed.
            area.gold += static_cast<double>(stay.gold) / static_cast<double>(all.size());
            area.crystals += static_cast<double>(stay.crystals) / static_cast<double>(all.size());
            for (const auto& [request, money] : stay.ledger) {
                area.money += money;
                requests[request] += money;
            }
        }
    }
    const auto careers = static_cast<double>(stays.begin()->second.size());
    auto print = [&](const Turnover& purse) {
        std::printf(" %9.0f %9.0f %8.1f", static_cast<double>(purse.earned) / careers,
                    static_cast<double>(purse.spent) / careers, purse.tooDear / careers);
    };
    std::printf("\n%-28s %9s %9s %8s %9s %9s %8s   left\n", "", "gold: in", "out", "too dear",
                "crystals:", "out", "too dear");
    for (const auto& [place, area] : areas) {
        std::printf("%4d-%-23d", place.first, place.second);
        print(area.money.gold);
        print(area.money.crystals);
        std::printf("   %.0f gold, %.0f crystals\n", area.gold, area.crystals);
    }
    for (const auto& [request, money] : requests) {
        const Turnover &gold = money.gold, &crystals = money.crystals;
        // Requests that moved no money and were never too dear get no line.
        if (gold.earned + gold.spent + crystals.earned + crystals.spent + gold.tooDear + crystals.tooDear ==
            0)
            continue;
        std::printf("%-28s", std::string(EnumName(request)).c_str());
        print(gold);
        print(crystals);
        std::printf("\n");
    }
}

bool PrintStory(const Careers& careers, const Habits& habits, bool isCurious) {
    Stays stays;
    Outings outings;
    // The callback runs while the career is still going on, which is why outings can borrow the
    // player as it is at that stage.
    careers.Play(habits, [&](CareerPlayer& player, const Stay& stay) {
        stays[stay.boss.stage].push_back(stay);
        // Only after a cleared stage; somebody who gave up there is not sent out.
        if (isCurious && stay.IsCleared()) outings.Try(player, stay.boss.stage);
    });
    Print(stays);
    PrintErrands(stays);
    PrintMoney(stays);
    if (isCurious) outings.Print();
    // A single stay that was not cleared makes the whole run fail.
    return std::ranges::all_of(
        stays, [](const auto& entry) { return std::ranges::all_of(entry.second, &Stay::IsCleared); });
}

bool PrintScores(const Careers& careers, const Habits& habits) {
    // Up to 8 rounds of 20 battles, 160 in all, each round followed by a visit to town and a new
    // rating.
    constexpr int TRAININGS = 8, FIGHTS = 20;  // after the story, for what asks for more
    int last = 0;
    // Keeps the last story stage in the order of the table.
    for (const auto& [stage, row] : Tables()._StageTable->stage)
        if (IsStory(row)) last = stage;
    Scores scores;
    careers.Play(habits, [&](CareerPlayer& player, const Stay& stay) {
        scores.Try(player);
        // The extra rounds come only at the final stage, so a career that stops earlier through
        // --to is rated without them.
        for (int training = 0; stay.boss.stage == last && training < TRAININGS; ++training) {
            for (int fight = 0; fight < FIGHTS; ++fight) player.Meet(last);
            player.Visit();
            scores.Try(player);
        }
    });
    scores.Print();
    // There is no range to keep here, so this report has nothing to fail on.
    return true;
}

}  // namespace

// Fails when somebody gives up, or when the curve of difficulty leaves its range.
int main(int count, char** arguments) {
    const std::vector<std::string_view> options(arguments + 1, arguments + count);
    auto has = [&](std::string_view name) { return std::ranges::count(options, name) > 0; };
    if (has("--help")) {
        std::printf("%s", HELP);
        return 0;
    }
    Log::SetLowest(LogLevel::Error);
    // The content is looked for beside the program and not in the working directory, so the tool
    // can be started from anywhere.
    const std::filesystem::path home =
        std::filesystem::weakly_canonical(std::filesystem::absolute(arguments[0])).parent_path();
    const std::string content = (home / "content/server").string();
    BattleTrial::Load(content + "/Android");

    auto text = [&](std::string_view name, std::string_view otherwise) {
        const auto found = std::ranges::find(options, name);
        // A distance of 0 means the option is missing, 1 that it is the last word and has no
        // value. Both fall back to the default.
        return options.end() - found > 1 ? found[1] : otherwise;
    };
    auto number = [&](std::string_view name, int otherwise) {
        // The view may point into the temporary default, so it is copied within the same
        // expression, which also gives atoi a terminated text. A word that is not a number becomes
        // 0.
        return std::atoi(std::string(text(name, std::to_string(otherwise))).c_str());
    };
    // Without the option the first entry of HABITS plays.
    const auto habits = std::ranges::find(HABITS, text("--habits", HABITS[0].name), &Habits::name);
    if (habits == std::end(HABITS)) {
        std::fprintf(stderr, "There are no such habits\n");
        return 1;
    }
    const bool isCurve = has("--curve") || has("--bosses");
    const bool isWhole = isCurve || has("--scores");
    // The random number keeps runs at the same time out of each other's accounts.
    const std::filesystem::path accounts =
        std::filesystem::temp_directory_path() / ("careers-" + std::to_string(std::random_device()()));
    // The defaults depend on the report: the curve and the bosses take 16 careers instead of one,
    // and these two and the scores go up to stage 99999 instead of 1203. An explicit option wins
    // over both.
    const Careers careers{.content = content,
                          .accounts = accounts.string(),
                          .last = number("--to", isWhole ? 99999 : 1203),
                          .seed = number("--seed", 1),
                          .count = number("--careers", isCurve ? 16 : 1)};
    // If several reports are asked for, the first in this order wins. The curve and the boss check
    // choose their own habits, so --habits has no effect on them.
    const bool isGood = has("--curve")    ? PrintCurve(careers, number("--processes", 4))
                        : has("--bosses") ? CheckBosses(careers, number("--processes", 4))
                        : has("--scores") ? PrintScores(careers, *habits)
                                          : PrintStory(careers, *habits, has("--outings"));
    // The result is already held in isGood, so the folder goes away after a failed verdict as
    // well.
    std::filesystem::remove_all(accounts);
    return isGood ? 0 : 1;
}

// Plays careers without a picture: newcomers who fight their way through the story on automatic. Prints,
// stage by stage, the level reached, the battles lost, the hours played, how long a battle lasted, in how
// many the summoner had an active turn, and when; then, area by area, what came in and went out in gold and
// crystals, what is left, and how often something wanted was too dear. Who fights by hand (--habits hand)
// also shows on how many of these turns there was a choice: more to press than to gather mana.
//
//     wildhollow-career [--to STAGE] [--seed N] [--careers N] [--habits usual|cook|careful|lazy|hand]
//                       [--outings]   how they would fare beside the story
//     wildhollow-career --scores      the power that each stage should recommend (m_nbattlescore)
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <random>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "data/battle/battle_level.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "engine/log.h"
#include "engine/number.h"
#include "tools/career/outings.h"
#include "tools/career/player.h"

namespace {

constexpr int ENOUGH = 40;  // losses in a row at one stage

// What one stage took.
struct Stay {
    int level = 0, pets = 0, battles = 0, losses = 0, fieldLosses = 0, row = 0;
    double hours = 0;
    int days = 0;
    bool isCleared = false;
    Choices choices = {};
    Ledger ledger = {};
    int64_t gold = 0, crystals = 0;  // at the end
};

// Trains on the fields until the deck is nearly as strong as the stage asks for, then tries its end. Fields
// that are too hard are left for the one before.
class Journey {
public:
    explicit Journey(CareerPlayer& player) : player_(player) {}

    Stay Clear(int stage) {
        constexpr float STRONGER = 1.05f;  // before the next try
        constexpr int BETWEEN_VISITS = 5;
        stages_.push_back(stage);
        field_ = stages_.size() - 1;
        Stay stay;
        const double begun = player_.Hours();
        const int advised = DataManager::Instance()._StageTable->stage.Get(stage)->m_nbattlescore;
        float wanted = player_.Ways().daring * static_cast<float>(advised);
        int row = 0, training = 2;  // the way to its end leads through the field
        while (!stay.isCleared && row < ENOUGH && stay.battles < 5000) {
            if (training-- > 0 || static_cast<float>(player_.Power()) < wanted) {
                Train(stay);
                if (stay.battles % BETWEEN_VISITS == 0) player_.Visit();
                continue;
            }
            ++stay.battles;
            stay.isCleared = player_.Challenge(stage);
            if (!stay.isCleared) {
                ++stay.losses;
                stay.row = std::max(stay.row, ++row);
                wanted = STRONGER * static_cast<float>(player_.Power());
                training = 2;
            }
            player_.Visit();
        }
        stay.level = player_.Account().user.lv;
        for (const P_PET_LIST_INFO& pet : player_.Account().pets) stay.pets = std::max(stay.pets, pet.lv);
        stay.hours = player_.Hours() - begun;
        stay.days = player_.Days();
        stay.choices = player_.TakeChoices();
        stay.ledger = player_.TakeLedger();
        stay.gold = player_.Account().user.gold;
        stay.crystals = player_.Crystals();
        return stay;
    }

private:
    void Train(Stay& stay) {
        ++stay.battles;
        if (!player_.Meet(stages_[field_])) {
            ++stay.fieldLosses;
            wins_ = 0;
            if (field_ > 0) --field_;
        } else if (++wins_ >= 3 && field_ + 1 < stages_.size()) {
            ++field_;
            wins_ = 0;
        }
    }

    CareerPlayer& player_;
    std::vector<int> stages_;  // open ones
    size_t field_ = 0;
    int wins_ = 0;
};

// The power that a battle should recommend: that of the weakest made-up team that wins five times in six, and
// a tenth more, since real teams are less even and their summoners lag behind.
int ScoreOf(int battle) {
    constexpr int TRIES = 60;
    auto wins = [&](int level) {
        int won = 0;
        for (uint64_t seed = 1; seed <= TRIES; ++seed)
            won +=
                BattleTrial{.battle = battle, .seed = seed, .level = level}.Fight().state == GameState::Win;
        return won;
    };
    int low = 0, high = HighestLevelOf(DataManager::Instance(), battle);
    while (high - low > 1) {
        const int middle = (low + high) / 2;
        (wins(middle) * 6 >= TRIES * 5 ? high : low) = middle;
    }
    BattleTrial::MakePlayer(high);
    float power = 0;
    for (const auto& [uid, pet] : Data::UserData::Instance()._PetList) power += pet->GetAttackPower();
    return 10 * ToInt(power * 1.1f / 10);
}
void PrintScores() {
    const JsonData::StageTable& table = *DataManager::Instance()._StageTable;
    for (const auto& [stage, row] : table.stage)
        std::printf(
            "stage %d %d\n", stage,
            ScoreOf(row.m_nchellengbattleidx > 0 ? row.m_nchellengbattleidx : row.m_ncapturebattleidx.at(0)));
    for (const auto& [stage, row] : table.bossstage) std::printf("bossstage %d %d\n", stage, ScoreOf(stage));
}

int Number(int count, char** arguments, std::string_view name, int otherwise) {
    for (int i = 1; i + 1 < count; ++i)
        if (arguments[i] == name) return std::atoi(arguments[i + 1]);
    return otherwise;
}

// By stage, one entry for each career that came so far.
using Stays = std::map<int, std::vector<Stay>>;

void Play(CareerPlayer& player, int last, Stays& stays, Outings* outings) {
    Journey journey(player);
    for (const auto& [stage, row] : DataManager::Instance()._StageTable->stage) {
        if (row.nStageType != 1 || stage > last) continue;
        stays[stage].push_back(journey.Clear(stage));
        if (!stays[stage].back().isCleared) return;
        if (outings) outings->Try(player, stage);
    }
}

void Print(const Stays& stays) {
    std::printf(
        "chapter  stage  level  pets  battles  lost: field  stage  in a row  hours  total  day  "
        "battle  own turn  choice\n");
    double total = 0;
    for (const auto& [stage, all] : stays) {
        auto mean = [&](auto member) {
            double sum = 0;
            for (const Stay& stay : all) sum += stay.*member;
            return sum / static_cast<double>(all.size());
        };
        total += mean(&Stay::hours);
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
        std::printf("%4d-%d %7d %6.1f %5.1f %8.1f %12.1f %6.1f %9d %6.1f %6.1f %4.0f %6.1fs %4.0f%% %2.0fs",
                    row->m_btdifficulttype, row->m_nchapter, stage, mean(&Stay::level), mean(&Stay::pets),
                    mean(&Stay::battles), mean(&Stay::fieldLosses), mean(&Stay::losses),
                    std::ranges::max(all, {}, &Stay::row).row, mean(&Stay::hours), total, mean(&Stay::days),
                    choices.lasted / std::max(choices.fights, 1.0),
                    100 * choices.asked / std::max(choices.fights, 1.0),
                    choices.seconds / std::max(choices.asked, 1.0));
        if (choices.turns > 0) std::printf(" %6.0f%%", 100 * choices.choices / choices.turns);
        std::printf("%s\n", std::ranges::all_of(all, &Stay::isCleared) ? "" : "  given up");
    }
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
        area.gold = area.crystals = 0;
        for (const Stay& stay : all) {
            area.gold += static_cast<double>(stay.gold) / static_cast<double>(all.size());
            area.crystals += static_cast<double>(stay.crystals) / static_cast<double>(all.size());
            for (const auto& [request, money] : stay.ledger) {
                area.money += money;
                requests[request] += money;
            }
        }
    }
    const auto careers = static_cast<double>(stays.begin()->second.size());
    auto print = [&](const Purse& purse) {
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
        const Purse &gold = money.gold, &crystals = money.crystals;
        if (gold.earned + gold.spent + crystals.earned + crystals.spent + gold.tooDear + crystals.tooDear ==
            0)
            continue;
        std::printf("%-28s", std::string(EnumName(request)).c_str());
        print(gold);
        print(crystals);
        std::printf("\n");
    }
}

}  // namespace

// Fails when somebody gives up.
int main(int count, char** arguments) {
    Log::SetLowest(LogLevel::Error);
    const std::filesystem::path home =
        std::filesystem::weakly_canonical(std::filesystem::absolute(arguments[0])).parent_path();
    const std::string content = (home / "content/server").string();
    BattleTrial::Load(content + "/Android");
    if (count > 1 && arguments[1] == std::string_view("--scores")) {
        PrintScores();
        return 0;
    }

    const std::vector<std::string_view> options(arguments + 1, arguments + count);
    const auto asked = std::ranges::find(options, "--habits");
    const auto habits =
        std::ranges::find(HABITS, options.end() - asked > 1 ? asked[1] : HABITS[0].name, &Habits::name);
    if (habits == std::end(HABITS)) {
        std::fprintf(stderr, "There are no such habits\n");
        return 1;
    }
    const bool isCurious = std::ranges::count(options, "--outings") > 0;
    const int last = Number(count, arguments, "--to", 1203), first = Number(count, arguments, "--seed", 1),
              careers = Number(count, arguments, "--careers", 1);
    const std::filesystem::path accounts =
        std::filesystem::temp_directory_path() / ("careers-" + std::to_string(std::random_device()()));
    Stays stays;
    Outings outings;
    for (int seed = first; seed < first + careers; ++seed) {
        GameServer server(content, accounts.string(), "");
        server.Seed(static_cast<uint64_t>(seed));
        CareerPlayer player(server, "career-" + std::to_string(seed), static_cast<uint64_t>(1000 * seed),
                            *habits);
        Play(player, last, stays, isCurious ? &outings : nullptr);
    }
    std::filesystem::remove_all(accounts);
    Print(stays);
    PrintMoney(stays);
    if (isCurious) outings.Print();
    return std::ranges::all_of(
               stays, [](const auto& entry) { return std::ranges::all_of(entry.second, &Stay::isCleared); })
               ? 0
               : 1;
}

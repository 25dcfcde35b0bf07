// Plays careers without a picture: newcomers who fight their way through the story on automatic. Prints,
// stage by stage, the level reached, the battles lost and the hours played; the last column is the longest
// row of losses.
//
//     wildhollow-career [--to STAGE] [--seed N] [--careers N]
//     wildhollow-career --scores      the power that each stage should recommend (m_nbattlescore)
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <random>
#include <string_view>

#include "data/battle/battle_level.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/stages.h"
#include "engine/log.h"
#include "engine/number.h"
#include "tools/career/player.h"

namespace {

constexpr int ENOUGH = 40;  // losses in a row at one stage

// What one stage took.
struct Stay {
    int level = 0, pets = 0, battles = 0, losses = 0, fieldLosses = 0, row = 0;
    double hours = 0;
    int days = 0;
    bool isCleared = false;
};

// Trains on the fields until the deck is nearly as strong as the stage asks for, then tries its end. Fields
// that are too hard are left for the one before.
class Journey {
public:
    explicit Journey(CareerPlayer& player) : player_(player) {}

    Stay Clear(int stage) {
        constexpr float DARING = 0.9f;     // of the power that is recommended
        constexpr float STRONGER = 1.05f;  // before the next try
        constexpr int BETWEEN_VISITS = 5;
        stages_.push_back(stage);
        field_ = stages_.size() - 1;
        Stay stay;
        const double begun = player_.Hours();
        const int advised = DataManager::Instance()._StageTable->stage.Get(stage)->m_nbattlescore;
        float wanted = DARING * static_cast<float>(advised);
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
    constexpr int TRIES = 12;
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

void Play(CareerPlayer& player, int last, Stays& stays) {
    Journey journey(player);
    for (const auto& [stage, row] : DataManager::Instance()._StageTable->stage) {
        if (row.nStageType != 1 || stage > last) continue;
        stays[stage].push_back(journey.Clear(stage));
        if (!stays[stage].back().isCleared) return;
    }
}

void Print(const Stays& stays) {
    std::printf("chapter  stage  level  pets  battles  lost: field  stage  in a row  hours  total  day\n");
    double total = 0;
    for (const auto& [stage, all] : stays) {
        auto mean = [&](auto member) {
            double sum = 0;
            for (const Stay& stay : all) sum += stay.*member;
            return sum / static_cast<double>(all.size());
        };
        total += mean(&Stay::hours);
        const auto row = DataManager::Instance()._StageTable->stage.Get(stage);
        std::printf("%4d-%d %7d %6.1f %5.1f %8.1f %12.1f %6.1f %9d %6.1f %6.1f %4.0f%s\n",
                    row->m_btdifficulttype, row->m_nchapter, stage, mean(&Stay::level), mean(&Stay::pets),
                    mean(&Stay::battles), mean(&Stay::fieldLosses), mean(&Stay::losses),
                    std::ranges::max(all, {}, &Stay::row).row, mean(&Stay::hours), total, mean(&Stay::days),
                    std::ranges::all_of(all, &Stay::isCleared) ? "" : "  given up");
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

    const int last = Number(count, arguments, "--to", 1203), first = Number(count, arguments, "--seed", 1),
              careers = Number(count, arguments, "--careers", 1);
    const std::filesystem::path accounts =
        std::filesystem::temp_directory_path() / ("careers-" + std::to_string(std::random_device()()));
    Stays stays;
    for (int seed = first; seed < first + careers; ++seed) {
        GameServer server(content, accounts.string(), "");
        server.Seed(static_cast<uint64_t>(seed));
        CareerPlayer player(server, "career-" + std::to_string(seed), static_cast<uint64_t>(1000 * seed));
        Play(player, last, stays);
    }
    std::filesystem::remove_all(accounts);
    Print(stays);
    return std::ranges::all_of(
               stays, [](const auto& entry) { return std::ranges::all_of(entry.second, &Stay::isCleared); })
               ? 0
               : 1;
}

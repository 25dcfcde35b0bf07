#include "tools/career/curve.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <random>
#include <utility>
#include <vector>

#include "data/tables/rows/stages.h"
#include "engine/number.h"
#include "engine/record/json.h"
#include "engine/text/format.h"
#include "tools/career/careers.h"

namespace {

// How many of a hundred players play so. Nobody is as clever as the last two, who show whether losing pays,
// and whether there is a quicker way to learn than the story's.
struct Way {
    std::string_view habits;
    int players;
};
constexpr std::array WAYS{Way{"quests", 70}, Way{"straight", 20}, Way{"careless", 10}, Way{"cunning", 0},
                          Way{"studious", 0}};
constexpr size_t STRAIGHT = 1, CARELESS = 2, CUNNING = 3, STUDIOUS = 4;

// What a boss aims at with those who follow the quests: in percent, who wins at the first visit; after how
// many fights, counted from that one, half of them have won.
struct Aim {
    int stage, least, most, fights;
};
constexpr Aim AIMS[] = {
    {1101, 95, 100, 1}, {1102, 80, 100, 1}, {1103, 55, 70, 4},  {1201, 75, 85, 4},   {1202, 65, 75, 4},
    {1203, 50, 65, 9},  {2101, 65, 80, 8},  {2102, 40, 80, 8},  {2103, 40, 60, 8},   {2201, 65, 80, 8},
    {2202, 40, 80, 8},  {2203, 40, 60, 8},  {3101, 50, 70, 15}, {3102, 30, 70, 15},  {3103, 30, 50, 15},
    {3201, 50, 70, 15}, {3202, 30, 70, 15}, {3203, 30, 50, 15}, {31201, 50, 70, 15}, {31202, 65, 90, 15},
};
// How many of a hundred players are still there after a boss.
struct Company {
    int stage, players;
};
constexpr Company COMPANY[] = {{1103, 85}, {1203, 75}, {2203, 50}};
constexpr float LONGEST = 90;  // minutes before one boss
// What the story asks for between them takes nine of ten no longer than this.
constexpr float LONGEST_ERRAND = 30;  // minutes

// How long those who follow the quests are busy, in hours, from after one boss until after another.
struct Span {
    const char* name;
    int after, last;
    double least, most;
};
constexpr Span SPANS[] = {{"The first chapter", 0, 1103, 1, 1.25}, {"Hard and Hell", 1203, 31202, 20, 30}};
constexpr double LONGEST_STAGE = 2.5;  // hours
constexpr double SHORTEST_STORY = 5;   // hours, straight on
constexpr int MOST_CARELESS = 40;      // fights at one boss, until half of those who do not care have won

// Few careers tell little about the bosses whom everybody meets, so more go there.
constexpr int NORMAL_UNTIL = 1203, NORMAL_CAREERS = 48;

using Career = std::vector<BossVisits>;

// Work in a process of its own, since the game's managers exist once. It answers with a short text.
class Helper {
public:
    explicit Helper(const std::function<std::string()>& work) {
        int ends[2];
        if (pipe(ends) != 0) std::abort();
        std::fflush(nullptr);
        process_ = fork();
        if (process_ == 0) {
            const std::string answer = work();
            const bool isWritten = write(ends[1], answer.data(), answer.size()) == std::ssize(answer);
            _exit(isWritten ? 0 : 1);
        }
        close(ends[1]);
        answer_ = ends[0];
    }
    // Waits for it.
    std::string Answer() {
        std::string text;
        char part[4096];
        for (ssize_t size = 0; (size = read(answer_, part, sizeof part)) > 0;)
            text.append(part, static_cast<size_t>(size));
        close(answer_);
        waitpid(process_, nullptr, 0);
        return text;
    }

private:
    pid_t process_ = 0;
    int answer_ = 0;
};

// -----------------------------------------------------------------------------------------

class Table {
public:
    // The first so many ways of playing.
    Table(const Careers& all, int processes, size_t ways) : whole_(static_cast<size_t>(all.count)) {
        struct Task {
            size_t way;
            Helper helper;
        };
        std::deque<Task> running;
        auto take = [&] {
            Career career;
            if (!ReadJson(running.front().helper.Answer(), career)) std::exit(1);  // it said why
            careers_[running.front().way].push_back(std::move(career));
            running.pop_front();
        };
        for (int number = 0; number < all.count; ++number)
            for (size_t way = 0; way < ways; ++way) {
                if (std::ssize(running) == processes) take();
                running.push_back({way, Helper([&] {
                                       const bool isShownByHand = way == 0 && ways == WAYS.size();
                                       return WriteJson(Play(all, WAYS[way], number, isShownByHand));
                                   })});
            }
        Careers normal = all;
        normal.last = std::min(all.last, NORMAL_UNTIL);
        for (int number = all.count; ways == WAYS.size() && number < NORMAL_CAREERS; ++number) {
            if (std::ssize(running) == processes) take();
            running.push_back({0, Helper([&] { return WriteJson(Play(normal, WAYS[0], number, true)); })});
        }
        while (!running.empty()) take();
    }

    void Print() const {
        std::printf(
            "       power of a team   first visit, won by                   own  friends  life   fights"
            "                minutes                      still\n"
            "stage    asked   comes   quests   hand  straight  careless   turns   fallen  left   until "
            "won             until won             hours  there\n");
        for (const auto& [stage, row] : Tables()._StageTable->stage) {
            if (At(0, stage).empty()) continue;
            auto mean = [&](auto member, size_t way = 0) { return MeanOf(way, stage, member).value; };
            auto percent = [&](int width, double part) { std::printf("%*.0f%%", width - 1, 100 * part); };
            std::printf("%5d %8d %7.0f", stage, row.m_nbattlescore, mean(&BossVisits::power));
            percent(9, mean(&BossVisits::chance));
            percent(7, mean(&BossVisits::byHand));
            percent(10, mean(&BossVisits::chance, 1));
            percent(10, mean(&BossVisits::chance, 2));
            std::printf("%8.1f %8.1f", mean(&BossVisits::ownTurns), mean(&BossVisits::fallen));
            percent(6, mean(&BossVisits::life));
            std::printf("  ");
            for (size_t way = 0; way < WAYS.size(); ++way)
                std::printf("%4.0f", Half(way, stage, &BossVisits::fights));
            std::printf("  ");
            for (size_t way = 0; way < WAYS.size(); ++way)
                std::printf("%4.0f", Half(way, stage, &BossVisits::minutes));
            std::printf("%10.1f %6d\n", Half(0, stage, &BossVisits::hours), StillThere(stage));
        }
        for (const Span& span : SPANS)
            if (const auto hours = HoursOf(span))
                std::printf("%s: %.2f hours (%g to %g)\n", span.name, *hours, span.least, span.most);
        const int last = std::end(AIMS)[-1].stage;
        if (!At(CUNNING, last).empty())
            std::printf("The whole story: straight on %.1f hours, losing on purpose %.1f, studying %.1f\n",
                        Half(STRAIGHT, last, &BossVisits::hours), Half(CUNNING, last, &BossVisits::hours),
                        Half(STUDIOUS, last, &BossVisits::hours));
    }

    // One line for each aim that is missed by more than so few careers can err.
    std::vector<std::string> Faults() const {
        std::vector<std::string> faults;
        double before = 1;
        int chapter = 1;
        for (const Aim& aim : AIMS) {
            if (At(0, aim.stage).empty()) continue;
            auto miss = [&]<class... Values>(const char* what, Values... values) {
                faults.push_back(Format("{0}: ", aim.stage) + Format(what, values...));
            };
            const Mean won = MeanOf(0, aim.stage, &BossVisits::chance);
            const double most = won.value + won.error;
            if (100 * most < aim.least || 100 * (won.value - won.error) > aim.most)
                miss("{0} % win at the first visit instead of {1} to {2}", ToInt(100 * won.value), aim.least,
                     aim.most);
            if (most < before * 2 / 3) miss("that is a fall by more than a third");
            const int here = Tables()._StageTable->stage.Get(aim.stage)->m_nchapter;
            if (std::exchange(chapter, here) != here && most < before)
                miss("the chapter begins harder than the last one ended");
            if (const double fights = Half(0, aim.stage, &BossVisits::fights); fights > aim.fights)
                miss("half of the players need {0} fights instead of {1}", ToInt(fights), aim.fights);
            const float longest = std::ranges::max(At(0, aim.stage), {}, &BossVisits::minutes)->minutes;
            if (longest > LONGEST) miss("somebody needs {0} minutes", ToInt(longest));
            before = won.value;
        }
        for (const Span& span : SPANS)
            if (const auto hours = HoursOf(span); hours && (*hours < span.least || *hours > span.most))
                faults.push_back(Format("{0}: {1:F2} hours instead of {2} to {3}", span.name, *hours,
                                        span.least, span.most));
        double begun = 0;
        for (const Aim& aim : AIMS) {
            const double ended = Half(0, aim.stage, &BossVisits::hours);
            if (ended - begun > LONGEST_STAGE)
                faults.push_back(Format("{0}: the stage takes {1:F1} hours", aim.stage, ended - begun));
            begun = ended;
        }
        std::map<int, std::vector<float>> errands;  // by quest, of each career that came to it
        for (const Career& career : careers_[0]) {
            std::map<int, float> own;
            for (const BossVisits& boss : career)
                for (const Errand& errand : boss.errands) own[errand.quest] += errand.minutes;
            for (const auto& [quest, minutes] : own) errands[quest].push_back(minutes);
        }
        for (auto& [quest, minutes] : errands) {
            std::ranges::sort(minutes);
            if (const float most = minutes[minutes.size() * 9 / 10]; most > LONGEST_ERRAND)
                faults.push_back(Format("quest {0} bars the story for {1} minutes", quest, ToInt(most)));
        }
        if (careers_.back().empty()) return faults;
        AddShortcuts(faults);
        for (const Company& aim : COMPANY) {
            const auto careers = static_cast<int>(At(0, aim.stage).size());
            const int there = StillThere(aim.stage);
            if (careers > 0 && there + 100 / careers < aim.players)  // one career may have had bad luck
                faults.push_back(Format("{0}: {1} of 100 players are still there instead of {2}", aim.stage,
                                        there, aim.players));
        }
        return faults;
    }

private:
    static Career Play(const Careers& all, const Way& way, int number, bool isShownByHand) {
        // The last difficulty takes long, and a few show it.
        constexpr int LONG_FROM = 3000, FEW = 12, TRIALS = 12;
        Career career;
        all.PlayOne(number, number < FEW ? all.last : std::min(all.last, LONG_FROM),
                    *std::ranges::find(HABITS, way.habits, &Habits::name),
                    {TRIALS, isShownByHand ? TRIALS : 0},
                    [&](const CareerPlayer&, const Stay& stay) { career.push_back(stay.boss); });
        return career;
    }

    std::vector<const BossVisits*> At(size_t way, int stage) const {
        std::vector<const BossVisits*> all;
        for (const Career& career : careers_[way])
            for (const BossVisits& boss : career)
                if (boss.stage == stage) all.push_back(&boss);
        return all;
    }
    struct Mean {
        double value = 0, error = 0;  // what so few careers may err by; 1 when there is one only
    };
    template <class Member>
    Mean MeanOf(size_t way, int stage, Member member) const {
        const auto all = At(way, stage);
        const auto count = static_cast<double>(all.size());
        double sum = 0, squares = 0;
        for (const BossVisits* boss : all) sum += boss->*member;
        for (const BossVisits* boss : all) squares += std::pow(boss->*member - sum / count, 2);
        if (all.size() < 2) return {all.empty() ? 0 : sum, 1};
        return {sum / count, 2 * std::sqrt(squares / count / (count - 1))};
    }
    // What half of the players have reached.
    template <class Member>
    double Half(size_t way, int stage, Member member) const {
        auto all = At(way, stage);
        if (all.empty()) return 0;
        std::ranges::sort(all, {}, member);
        return static_cast<double>(all[(all.size() - 1) / 2]->*member);
    }

    // Those of other ways: nobody needs forever, and nobody is quicker for having lost, or for having sought
    // the best place to learn.
    void AddShortcuts(std::vector<std::string>& faults) const {
        int last = 0;
        for (const Aim& aim : AIMS) {
            const auto careless = At(CARELESS, aim.stage);
            if (careless.empty()) continue;
            last = aim.stage;
            const auto careers = static_cast<double>(careless.size());
            const double soon =
                static_cast<double>(std::ranges::count_if(careless, [](const BossVisits* boss) {
                    return boss->isBeaten && boss->fights <= MOST_CARELESS;
                }));
            const double fights = Half(CARELESS, aim.stage, &BossVisits::fights);
            if (soon / careers + 1 / std::sqrt(careers) < 0.5)  // more than so few careers can err
                faults.push_back(Format("{0}: half of the careless need {1} fights instead of {2}", aim.stage,
                                        ToInt(fights), MOST_CARELESS));
        }
        const double straight = Half(STRAIGHT, last, &BossVisits::hours);
        if (last == std::end(AIMS)[-1].stage && straight < SHORTEST_STORY)
            faults.push_back(Format("straight on the story takes {0:F1} hours", straight));
        for (const auto& [way, what] : {std::pair(CUNNING, "loses on purpose"), {STUDIOUS, "studies"}})
            if (const double hours = Half(way, last, &BossVisits::hours);
                hours < straight - MeanOf(STRAIGHT, last, &BossVisits::hours).error)
                faults.push_back(
                    Format("whoever {0} needs {1:F1} hours instead of {2:F1}", what, hours, straight));
    }

    // None when the careers end before.
    std::optional<double> HoursOf(const Span& span) const {
        if (At(0, span.last).empty()) return std::nullopt;
        return Half(0, span.last, &BossVisits::hours) - Half(0, span.after, &BossVisits::hours);
    }

    // Everybody leaves after so many lost visits in a row, or so many minutes, before one boss.
    int StillThere(int stage) const {
        std::mt19937_64 dice(1);
        auto roll = [&](int from, int to) {
            return from + static_cast<int>(dice() % static_cast<uint64_t>(to - from + 1));
        };
        int there = 0;
        for (size_t way = 0; way < WAYS.size(); ++way)
            for (int player = 0; player < WAYS[way].players; ++player) {
                const int losses = roll(2, 12), minutes = roll(10, 60);
                const auto number = static_cast<size_t>(roll(0, 1 << 20));
                there += std::ranges::all_of(AIMS, [&](const Aim& aim) {
                    const auto all = At(way, aim.stage);
                    if (aim.stage > stage) return true;
                    if (all.empty()) return false;
                    const BossVisits& boss = *all[number % std::min(all.size(), whole_)];
                    return boss.isBeaten && boss.visits <= losses && ToInt(boss.minutes) <= minutes;
                });
            }
        return there;
    }

    std::array<std::vector<Career>, WAYS.size()> careers_;
    const size_t whole_;  // careers that go on after Normal
};

bool PrintFaults(const Table& table) {
    const std::vector<std::string> faults = table.Faults();
    for (const std::string& fault : faults) std::printf("%s\n", fault.c_str());
    return faults.empty();
}

}  // namespace

bool PrintCurve(const Careers& careers, int processes) {
    const Table table(careers, processes, WAYS.size());
    table.Print();
    return PrintFaults(table);
}
bool CheckBosses(const Careers& careers, int processes) {
    return PrintFaults(Table(careers, processes, 1));
}

#include "sandbox/game/game_server.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <stdexcept>

#include "core/files/file_save_load.h"
#include "core/files/name_key.h"
#include "engine/assets/bundle.h"
#include "engine/files/files.h"
#include "engine/log.h"
#include "sandbox/game/commands/families.h"
#include "sandbox/game/ready/ready_player.h"
#include "sandbox/game/rules/days.h"
#include "sandbox/game/rules/tour.h"

namespace {

const GameCommands& Commands() {
    static const GameCommands all = [] {
        GameCommands commands;
        for (const GameCommands* family : COMMAND_FAMILIES) commands.insert(family->begin(), family->end());
        return commands;
    }();
    return all;
}

std::string Head(HttpProtocol cmd, int error) {
    return "{\"cmd\":" + std::to_string(static_cast<int>(cmd)) + ",\"errno\":" + std::to_string(error);
}

// An account that cannot be used, with the reason for people to read.
struct DamagedAccount {
    std::string reason;
};

// By which the player of a file is known.
std::string NameIn(const std::string& file) {
    return std::filesystem::path(file).stem().string();
}

}  // namespace

GameServer::GameServer(const std::string& content, const std::string& accounts, std::string chatAddress)
    : accounts_(accounts), chatAddress_(std::move(chatAddress)) {
    ReadTables(content);
}

void GameServer::ReadTables(const std::string& content) {
    std::map<std::string_view, BundleRef> bundles;
    for (const TableAsset& table : GameTables()) {
        BundleRef& bundle = bundles[table.bundle];
        if (!bundle) bundle = Bundle::Open(content + "/Android/" + std::string(table.bundle));
        const auto source = bundle ? bundle->ReadText(table.asset) : std::nullopt;
        std::string text, reason = "it is missing";
        if (source && FileSaveLoad::Decrypt(*source, NameKey(table.asset), text) &&
            table.read(tables_, text, &reason))
            continue;
        throw std::runtime_error("Table " + std::string(table.asset) + ": " + reason);
    }
}

bool GameServer::IsFor(const std::string& path) {
    return path == "/list" || path == "/game_ko" || path == "/game_en";
}

WebAnswer GameServer::Answer(const WebRequest& request) {
    std::lock_guard lock(mutex_);
    Entry entry;
    std::string answer = Carry(std::string(request.Field("enc")), entry);
    journal_.push_back(std::move(entry));
    return {.body = std::move(answer), .type = "application/json; charset=utf-8"};
}

std::string GameServer::Carry(const std::string& text, Entry& entry) {
    const Envelope envelope(text);
    entry = {envelope.cmd, envelope.uuid};
    try {
        if (!envelope) Refuse("this is no request", ERR_PARAMS);
        CheckRefusals(envelope.cmd);
        return Perform(text, envelope);
    } catch (const Refusal& refusal) {
        entry.error = refusal.error;
        entry.reason = refusal.reason;
        Log::Info("Refused ", EnumName(envelope.cmd), " with ", refusal.error, ": ", refusal.reason);
        return Head(envelope.cmd, refusal.error) + "}";
    } catch (const DamagedAccount& account) {
        entry.error = ERR_DB;
        entry.reason = account.reason;
        return Head(envelope.cmd, ERR_DB) + ",\"error\":{\"err_type\":" + WriteJson(account.reason) +
               ",\"err_code\":" + std::to_string(ERR_DB) + "}}";
    }
}

std::string GameServer::Perform(const std::string& text, const Envelope& envelope) {
    const auto command = Commands().find(envelope.cmd);
    if (command == Commands().end()) Refuse("there is no such command", ERR_PARAMS);
    CheckClock();
    const KeptAccount* kept = accounts_.Find(envelope.uuid);
    if (const auto guest = invited_.find(envelope.uuid); !kept && guest != invited_.end())
        MakeReady(guest->second, false);
    if (kept && kept->request == text) return kept->answer;

    GameAccount account = Enter(envelope);
    GameVisit visit(account, tables_, *this, Now(), dice_);
    BeginDay(visit);
    KeepTime(visit);
    const std::string answer = Head(envelope.cmd, 0) + command->second(visit, envelope) + "}";
    LeadOn(visit);
    // What was on its way for longer than the last request must not take its place: that one may come again.
    const bool isLate =
        kept && !IsAccountCommand(envelope.cmd) && envelope.packet_idx < Envelope(kept->request).packet_idx;
    accounts_.Keep(std::move(account), isLate ? kept->request : text, isLate ? kept->answer : answer);
    return answer;
}

// An empty battery sets the clock years back, to a time before there were players. Until it is right again,
// time goes on from when somebody was last here, as far as hunger tells.
void GameServer::CheckClock() {
    constexpr int64_t FIRST_DAY = 1'735'689'600;  // of 2025
    if (ClockTime() >= FIRST_DAY) {
        behind_ = 0;
    } else {
        int64_t last = FIRST_DAY;
        for (const auto& [uuid, kept] : accounts_.All()) last = std::max(last, kept.account.fedAt);
        if (Now() < last || Now() > last + 30 * DAY) behind_ = last - ClockTime();  // it may move once more
    }
}

// The player's account, or an empty one for somebody who has none yet.
GameAccount GameServer::Enter(const Envelope& envelope) const {
    if (envelope.uuid.empty()) Refuse("the player has no name", ERR_PARAMS);
    if (const std::string* reason = accounts_.Damage(envelope.uuid)) throw DamagedAccount{*reason};
    const KeptAccount* kept = accounts_.Find(envelope.uuid);
    if (!IsAccountCommand(envelope.cmd)) {
        if (!kept || envelope.cidx != kept->account.user.cidx) Refuse("nobody has signed in", ERR_PARAMS);
        if (envelope.rnd != kept->account.rnd) Refuse("there is a newer login", ERR_RNKDEY);
    }
    if (kept) return kept->account;
    GameAccount account;
    account.uuid = envelope.uuid;
    return account;
}

void GameServer::CheckRefusals(HttpProtocol cmd) {
    for (auto planned = refusals_.begin(); planned != refusals_.end(); ++planned) {
        if (planned->command != HttpProtocol{} && planned->command != cmd) continue;
        const int error = planned->error;
        if (--planned->count <= 0) refusals_.erase(planned);
        Refuse("a test wants it so", error);
    }
}

std::optional<std::string> GameServer::ServerOf(int64_t cidx, const std::string& chatKey) const {
    std::lock_guard lock(mutex_);
    for (const GameAccount* player : Players())
        if (!chatKey.empty() && player->user.cidx == cidx && player->chatKey == chatKey)
            return player->server;
    return std::nullopt;
}

void GameServer::RefuseNext(int error, int count, HttpProtocol command) {
    std::lock_guard lock(mutex_);
    refusals_.push_back({error, count, command});
}
void GameServer::MoveClock(int64_t seconds) {
    std::lock_guard lock(mutex_);
    clockShift_ += seconds;
}
void GameServer::StopClock(int64_t at) {
    std::lock_guard lock(mutex_);
    isClockStopped_ = true;
    clockShift_ = at;
}
int64_t GameServer::Now() const {
    return ClockTime() + behind_;
}
int64_t GameServer::ClockTime() const {
    if (isClockStopped_) return clockShift_;
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::seconds>(now).count() + clockShift_;
}
void GameServer::Seed(uint64_t seed) {
    std::lock_guard lock(mutex_);
    dice_ = Dice(seed);
}
void GameServer::PlanRoll(int roll) {
    std::lock_guard lock(mutex_);
    dice_.Plan(roll);
}
void GameServer::SetEvents(std::vector<EventList> events) {
    std::lock_guard lock(mutex_);
    events_ = std::move(events);
}

std::string GameServer::Settle(const std::string& file, bool isFull) {
    std::lock_guard lock(mutex_);
    events_ = MakeReady(file, isFull);
    return NameIn(file);
}

void GameServer::Invite(const std::string& file) {
    std::lock_guard lock(mutex_);
    invited_[NameIn(file)] = file;
}

// Answers the events that this player wants.
std::vector<EventList> GameServer::MakeReady(const std::string& file, bool isFull) {
    const auto text = ReadWholeFile(file);
    if (!text) throw std::runtime_error(file + " cannot be read");
    GameAccount account;
    account.uuid = NameIn(file);
    const KeptAccount* before = accounts_.Find(account.uuid);
    account.user.cidx = before ? before->account.user.cidx : NewCharacter();
    account.lastIdx = account.user.cidx * 1'000'000;
    Dice dice(1);  // the same player each time
    GameVisit visit(account, tables_, *this, Now(), dice);
    std::vector<EventList> events;
    try {
        events = FurnishPlayer(visit, *text, isFull);
    } catch (const std::runtime_error& fault) {
        throw std::runtime_error(file + ": " + fault.what());
    }
    if (const std::string fault = FaultOf(account); !fault.empty())
        throw std::runtime_error(file + ": " + fault);
    accounts_.Keep(std::move(account), "", "");
    return events;
}

std::vector<GameServer::Entry> GameServer::Journal() const {
    std::lock_guard lock(mutex_);
    return journal_;
}

GameAccount GameServer::Account(const std::string& uuid) const {
    std::lock_guard lock(mutex_);
    const KeptAccount* kept = accounts_.Find(uuid);
    return kept ? kept->account : GameAccount{};
}
void GameServer::Put(GameAccount account) {
    std::lock_guard lock(mutex_);
    accounts_.Keep(std::move(account), "", "");
}

std::vector<const GameAccount*> GameServer::Players() const {
    std::vector<const GameAccount*> players;
    for (const auto& [uuid, kept] : accounts_.All())
        if (kept.account.user.reg_status > 0) players.push_back(&kept.account);
    return players;
}

int64_t GameServer::NewCharacter() const {
    int64_t highest = 1000;
    for (const auto& [uuid, kept] : accounts_.All()) highest = std::max(highest, kept.account.user.cidx);
    return highest + 1;
}

#pragma once

#include <atomic>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "data/tables/static_tables.h"
#include "sandbox/game/account_files.h"
#include "sandbox/game/command.h"
#include "sandbox/web/server.h"

// The server list and both game servers: three paths to one state. Requests come as the client posts them.
// The other operations are for tests and may be called from any thread.
class GameServer : private GameWorld {
public:
    // `content` holds the packed tables.
    GameServer(const std::string& content, const std::string& accounts, std::string chatAddress);

    static bool IsFor(const std::string& path);
    WebAnswer Answer(const WebRequest& request);
    // The game server of the player who was given this key for the chat; none for anybody else.
    std::optional<std::string> ServerOf(int64_t cidx, const std::string& chatKey) const;

    // The next answers (to that command, if one is named) say only this error number.
    void RefuseNext(int error, int count = 1, HttpProtocol command = {});
    void MoveClock(int64_t seconds);
    // From now on it is that moment, and only MoveClock changes it.
    void StopClock(int64_t at);
    int64_t Now() const;
    void Seed(uint64_t seed);
    // What the next roll of the dice comes to, within what they can show.
    void PlanRoll(int roll);
    void SetEvents(std::vector<EventList> events);
    // A player who has come far, made anew from a file of sandbox/players and known by its name. Throws a
    // std::runtime_error when the file is wrong. See FurnishPlayer.
    std::string Settle(const std::string& file, bool isFull = false);
    // The same for somebody who may come: the player is made at the first request, and then stays.
    void Invite(const std::string& file);

    // What was asked and how it was answered, in order.
    struct Entry {
        HttpProtocol cmd{};
        std::string uuid;
        int error = 0;
        std::string reason = {};  // of a refusal
    };
    std::vector<Entry> Journal() const;

    GameAccount Account(const std::string& uuid) const;
    // Changes an account behind its player's back.
    template <class Work>  // void(GameAccount&)
    void Change(const std::string& uuid, Work work) {
        GameAccount account = Account(uuid);
        work(account);
        Put(std::move(account));
    }

private:
    std::vector<const GameAccount*> Players() const override;
    int64_t NewCharacter() const override;
    std::vector<EventList> Events() const override { return events_; }
    std::string ChatAddress() const override { return chatAddress_; }

    void ReadTables(const std::string& content);
    void CheckClock();
    int64_t ClockTime() const;
    void Put(GameAccount account);
    std::vector<EventList> MakeReady(const std::string& file, bool isFull);
    std::string Carry(const std::string& text, Entry& entry);
    std::string Perform(const std::string& text, const Envelope& envelope);
    GameAccount Enter(const Envelope& envelope) const;
    void CheckRefusals(HttpProtocol cmd);

    struct Planned {
        int error;
        int count;
        HttpProtocol command;
    };

    mutable std::mutex mutex_;
    StaticTables tables_;
    AccountFiles accounts_;
    std::string chatAddress_;
    std::vector<EventList> events_;
    std::map<std::string, std::string> invited_;  // files by player
    std::vector<Planned> refusals_;
    std::vector<Entry> journal_;
    std::atomic<int64_t> clockShift_ = 0;
    std::atomic<bool> isClockStopped_ = false;
    std::atomic<int64_t> behind_ = 0;  // so far is the clock, if it shows a time that cannot be
    Dice dice_;
};

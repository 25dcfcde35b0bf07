#include "engine/service/local.h"

#include "engine/files/ciphers.h"
#include "engine/log.h"
#include "engine/scene/world.h"
#include "engine/service/socket_rooms.h"

namespace {

constexpr size_t KEPT_ENTRIES = 100;

template <class T>
void Keep(std::deque<T>& entries, T entry) {
    // The oldest goes before the new one comes, so adding here never takes a list past 100.
    if (entries.size() == KEPT_ENTRIES) entries.pop_front();
    entries.push_back(std::move(entry));
}

}  // namespace

Services& Services::Get() {
    // Never ends: the thread of the web sockets does so earlier.
    static Services& services = *new Services(MakeLocal());
    return services;
}

Services Services::MakeLocal() {
    // The order is that of the members of Services. Google and Apple have the same type, so the
    // compiler would not notice if they were swapped.
    return {std::make_unique<LocalAccounts>(),
            std::make_unique<LocalProvider>("google.com"),
            std::make_unique<LocalProvider>("apple.com"),
            std::make_unique<LocalPush>(),
            std::make_unique<LocalCrashes>(),
            std::make_unique<LocalAnalytics>(),
            std::make_unique<LocalAttribution>(),
            std::make_unique<LocalCommunity>(),
            std::make_unique<SocketRooms>()};
}

void LocalProvider::SignIn(Callback<void(const ServiceResult&, const Credential&)> done) {
    // Taken now and not in the posted call, so that expectations meet the sign-ins in the order in
    // which they were asked for.
    ServiceResult result = Next();
    Credential credential;
    // A failure or cancellation hands over an empty credential. With person "player", Google gives
    // "google.com", "google.com:player" and an empty third value; only Apple fills the third.
    if (result.Ok()) credential = {name_, name_ + ":" + person, name_ == "apple.com" ? RandomDigits(32) : ""};
    World::Current().Post([=] { done(result, credential); });
}

void LocalPush::Start() {
    // The weak pointer tells whether this object still exists when the call runs; without it
    // `this` could dangle.
    World::Current().Post([this, alive = std::weak_ptr(alive_)] {
        if (!alive.expired()) tokenReceived(RandomDigits(64));
    });
}

void LocalCrashes::Report(const std::string& fault, const std::string& trace) {
    Keep(reports, {fault, trace});
    Log::Info("Reported to the crash collector: ", fault);
}

void LocalAnalytics::Send(const std::string& event, const EventParameters& parameters) {
    Keep(events, {event, parameters});
    Log::Info("Event for the statistics: ", event);
}

void LocalAttribution::Send(const std::string& event, const EventParameters& parameters) {
    Keep(events, {event, parameters});
    Log::Info("Event for the attribution: ", event);
}

void LocalCommunity::Show(int article) {
    Log::Info("The community site would show article ", article);
    if (tell) tell(article);
}

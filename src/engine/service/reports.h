#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/scene/callback.h"

// Collects the faults of the client.
class CrashCollector {
public:
    virtual ~CrashCollector() = default;
    virtual void SetUser(const std::string& id) = 0;
    virtual void Report(const std::string& fault, const std::string& trace = "") = 0;
};

// Named happenings with text parameters, for statistics.
using EventParameters = std::vector<std::pair<std::string, std::string>>;
class Analytics {
public:
    virtual ~Analytics() = default;
    virtual void Send(const std::string& event, const EventParameters& parameters) = 0;
};

// Tells which advertisement an installation came from.
class Attribution {
public:
    struct Setup {
        std::string developerKey;
        std::string applicationId;
        std::string userId;  // may be empty
        std::string callbackObject;
        bool debug = false;
    };
    virtual ~Attribution() = default;
    virtual void Start(const Setup& setup) = 0;
    // The device's token for messages, by which the service notices an uninstalled client.
    virtual void SetPushToken(const std::string& token) = 0;
    // What the player has reached, by which the service tells a good advertisement from a bad one.
    virtual void Send(const std::string& event, const EventParameters& parameters) = 0;
};

// Messages from outside the game.
struct PushMessage {
    std::string from;
    std::string title;
    std::string text;
};
class PushService {
public:
    virtual ~PushService() = default;
    // To be called when the listeners are in place. The device's token follows soon.
    virtual void Start() = 0;
    Event<const std::string&> tokenReceived;
    Event<const PushMessage&> messageReceived;
};

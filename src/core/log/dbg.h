#pragma once

#include <string>

#include "core/singletons.h"

// Decides whether the client logs, and shows the log on the device: with logging on every message also
// goes to the console.
class Dbg : public TSingleton<Dbg> {
public:
    static inline bool IS_LOG = false;

    // By the build's switch or the start-up file's. Called again it only changes what passes.
    void Init();
    void Dispose();
    ~Dbg() { Dispose(); }

    static void s_Log(const std::string& text);
    static void s_LogWarning(const std::string& text);
    static void s_LogError(const std::string& text);

private:
    void HandleLog(const LogLine& line);

    int listener_ = -1;
};

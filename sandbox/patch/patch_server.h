#pragma once

#include <map>
#include <mutex>
#include <string>

#include "core/start/start_file.h"
#include "sandbox/web/server.h"

// What the start-up file says, and how it may be broken.
struct StartFile {
    std::string version;  // of the client that the entry is for
    AuthData entry;
    bool isMissing = false;     // there is no entry for that version
    bool isUnreadable = false;  // the file is no JSON
};

// The start-up files and the asset server. It hands out the packed content, of which single bundles can be
// replaced while clients run. Its operations may be called from any thread.
class PatchServer {
public:
    // `content` holds a folder of bundles for each platform; `address` is where clients reach this server.
    PatchServer(std::string content, const std::string& address);

    static bool IsFor(const std::string& path);
    WebAnswer Answer(const WebRequest& request) const;

    template <class Work>  // void(StartFile&)
    void Change(Work work) {
        std::lock_guard lock(mutex_);
        work(start_);
    }
    // The data version rises, so that running clients go back to the title.
    void RaiseVersion();
    // The bundle gets a new hash in the manifest, and the data version rises. Without bytes it keeps what it
    // holds.
    void ReplaceBundle(const std::string& name, std::string bytes = {});

private:
    std::string StartText(bool withLog) const;
    WebAnswer File(const std::string& name) const;

    std::string content_;
    mutable std::mutex mutex_;
    StartFile start_;
    std::map<std::string, std::string> replaced_;  // by name below the platform's folder
};

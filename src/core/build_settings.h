#pragma once

#include <algorithm>
#include <string>

#include "engine/record/fields.h"

// What a build of the client is told from outside: the file "settings.json" beside the application. The
// defaults fit the servers that run on this machine.
struct BuildSettings {
    std::string patchServer = "http://127.0.0.1:8700/";        // start-up files; ends in "/"
    std::string gameServer = "http://127.0.0.1:8700/list";     // until the start-up file names another
    std::string roomServer = "ws://127.0.0.1:8700/rooms";      // where players on a field meet
    std::string packagedAssets = "content/packaged";           // bundles that ship with the application
    std::string version = "1.0.0";                             // key of this client in the start-up file
    std::string storePage = "https://example.com/wildhollow";  // where an update is found
    std::string supportMail = "help@example.com";              // where the tables name no address
    bool isDebug = false;                                      // logs from the start
    std::string communityClientSecret;                         // overrides the one of the tables
    std::string attributionKey;                                // the developer's, of the attribution service
    std::string applicationId = "com.example.wildhollow";      // of the package
    FIELDS(BuildSettings, patchServer, gameServer, roomServer, packagedAssets, version, storePage,
           supportMail, isDebug, communityClientSecret, attributionKey, applicationId)

    // All servers under one address, as on this machine.
    void UseServer(const std::string& address) {
        patchServer = address + "/";
        gameServer = address + "/list";
        roomServer = "ws" + address.substr(std::min<size_t>(4, address.size())) + "/rooms";  // http or https
    }
    std::string PatchRoot() const { return patchServer + "patch/real/"; }

    static BuildSettings& Get();
    // Reads the file; false, with the reason in the log, when there is one that cannot be read.
    static bool Load(const std::string& path);
};

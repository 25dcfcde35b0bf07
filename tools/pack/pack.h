#pragma once

#include <filesystem>
#include <string>
#include <vector>

struct PackResult {
    std::vector<std::string> faults;  // "file:line: reason"; with any, nothing is packed
    int bundles = 0;                  // all there are
    int packed = 0;                   // those that had changed
};

// Packs the sources in `content` into `out`:
//     server/Android/    every bundle, the manifest "Android" and "version.txt", as an asset server has them
//     packaged/          what ships inside the application (content/packaged.json), with its own manifest
//     kept/              finished pictures and sounds, so that the next run is quick
PackResult PackContent(const std::filesystem::path& content, const std::filesystem::path& out);

#pragma once

#include <filesystem>
#include <string>

#include "tools/pack/archive.h"
#include "tools/pack/art/painter.h"
#include "tools/pack/plan.h"

// Makes bundle entries of source files. Painted art and played sounds are kept in a folder by the hash of
// all that they are made from, so that only what changed is made again.
class AssetBuilder {
public:
    AssetBuilder(const std::filesystem::path& content, const std::filesystem::path& kept);

    // Stands for everything that the entries of this source depend on.
    std::string Key(const ContentAsset& asset, const std::string& text) const;
    // Stands for the packer itself: when it changes, bundles are put together again.
    const std::string& Version() const { return packer_; }
    // All entries that one source gives. Throws ContentFault. May be called from several threads.
    BundleEntries Build(const ContentAsset& asset, const std::string& text) const;

private:
    BundleEntries Make(const ContentAsset& asset, const std::string& text) const;

    std::filesystem::path kept_;
    ArtShelf shelf_;
    std::string painters_, players_;  // hashes of the code that makes pictures and sounds
    std::string packer_;
};

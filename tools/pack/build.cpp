/*
 * Turns one source of content into named bundle entries, and keeps the results of slow work on
 * disk. Scenes, templates and texts are made directly, while art and sounds are first looked up
 * under a hash of their inputs and made only when no file of that name can be read. The hashes of
 * the tools' own code are taken once, when the builder is constructed, so a builder does not
 * notice later changes to that code. Building changes no member, only the folder of kept files.
 */
#include "tools/pack/build.h"

#include "core/files/file_save_load.h"
#include "core/files/name_key.h"
#include "engine/files/ciphers.h"
#include "engine/files/files.h"
#include "engine/record/json.h"
#include "tools/pack/archive.h"
#include "tools/pack/art/atlas.h"
#include "tools/pack/art/painter.h"
#include "tools/pack/art/picture_file.h"
#include "tools/pack/fault.h"
#include "tools/pack/sound/player.h"

namespace fs = std::filesystem;

namespace {

bool IsCostly(BundlePart part) {
    return part == BundlePart::Atlas || part == BundlePart::Texture || part == BundlePart::Sound;
}

// The hash of all files below a folder.
std::string HashOfFolder(const fs::path& folder) {
    // Each file is hashed by itself first, so bytes that move from one file to the next change the
    // result. Names are not part of it, and a file that cannot be read counts as empty.
    std::string all;
    for (const fs::path& file : ListFiles(folder)) all += Sha256(ReadWholeFile(file.string()).value_or(""));
    return Sha256(all);
}

BundleEntries PaintEntries(const ContentAsset& asset, const std::string& text, const ArtShelf& shelf) {
    const ArtFile art = PaintArt(text, asset.source, shelf);
    BundleEntries entries;
    if (!art.isAtlas) {
        for (const ArtPicture& picture : art.pictures)
            entries["textures/" + picture.name + ".webp"] =
                WritePicture(picture.canvas.Finish(), PictureSort::Painting);
        return entries;
    }
    try {
        const PackedAtlas atlas = PackAtlas(art);
        for (size_t page = 0; page < atlas.pages.size(); ++page)
            entries["pages/" + asset.name + "." + std::to_string(page) + ".webp"] =
                WritePicture(atlas.pages[page], PictureSort::Cutout);
        entries["atlases/" + asset.name + ".json"] = WriteJson(atlas.sheet);
    } catch (const std::runtime_error& fault) {
        throw ContentFault(asset.source, 0, fault.what());
    }
    return entries;
}

}  // namespace

AssetBuilder::AssetBuilder(const fs::path& content, const fs::path& kept)
    : kept_(kept),
      shelf_{ReadWholeFile((content / "art/styles.json").string()).value_or("{}"), content / "art/svg"},
      painters_(HashOfFolder(content / "../tools/pack/art") +
                Sha256(ReadWholeFile((content / "../src/engine/palette.cpp").string()).value_or(""))),
      players_(HashOfFolder(content / "../tools/pack/sound")),
      packer_(HashOfFolder(content / "../tools/pack")) {}

std::string AssetBuilder::Key(const ContentAsset& asset, const std::string& text) const {
    std::string all = asset.source + '\n' + std::to_string(int(asset.part)) + '\n' + Sha256(text);
    if (asset.part == BundlePart::Sound) all += players_;
    if (asset.part == BundlePart::Atlas || asset.part == BundlePart::Texture) {
        all += painters_ + Sha256(shelf_.styles);
        // The shared styles can name drawings as well, so both texts are searched. A changed
        // drawing gives a new key although neither text has changed.
        for (const fs::path& drawing : DrawingsIn(text + shelf_.styles, shelf_))
            all += Sha256(ReadWholeFile(drawing.string()).value_or(""));
    }
    return Sha256(all);
}

BundleEntries AssetBuilder::Build(const ContentAsset& asset, const std::string& text) const {
    if (!IsCostly(asset.part)) return Make(asset, text);
    const std::string file = (kept_ / Key(asset, text)).string();
    if (std::optional<std::string> bytes = ReadWholeFile(file)) return ReadArchive(*bytes);
    // Nothing is written until this has succeeded, so a source with a fault leaves no kept file
    // and is tried again next time.
    BundleEntries entries = Make(asset, text);
    std::string error;
    if (!WriteWholeFile(file, WriteArchive(entries), &error)) throw std::runtime_error(error);
    return entries;
}

BundleEntries AssetBuilder::Make(const ContentAsset& asset, const std::string& text) const {
    switch (asset.part) {
        case BundlePart::Scene:
            return {{"scenes/" + asset.name + ".xml", text}};
        case BundlePart::Template:
            return {{"templates/" + asset.name + ".xml", text}};
        case BundlePart::Text:
            return {{"texts/" + asset.name, asset.source.starts_with("tables/")
                                                ? FileSaveLoad::Encrypt(text, NameKey(asset.name))
                                                : text}};
        case BundlePart::Sound:
            return {{"sounds/" + asset.name + ".ogg", PlaySound(text, asset.source)}};
        case BundlePart::Atlas:
        case BundlePart::Texture:
            return PaintEntries(asset, text, shelf_);
    }
    return {};
}

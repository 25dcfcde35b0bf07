// Pictures and sounds by name from the loaded bundles.
#include "engine/assets/loaded_bundles.h"
#include "engine/assets/named_assets.h"
#include "engine/draw/picture/atlas.h"
#include "engine/sound/sound_clip.h"

AtlasRef Atlas::Named(std::string_view name) {
    static NamedAssets<const Atlas> known("Atlas");
    return known.Find(name, [&](std::string& error) -> AtlasRef {
        BundleRef bundle = LoadedBundles::Holding(BundlePart::Atlas, name);
        // Find starts with the text for a missing asset; once a bundle has the name, a null from
        // ReadAtlas is logged as damage instead.
        if (bundle) error = "damaged";
        return bundle ? bundle->ReadAtlas(name) : nullptr;
    });
}

TextureRef Texture::Named(std::string_view name) {
    static NamedAssets<Texture> known("Texture");
    return known.Find(name, [&](std::string& error) -> TextureRef {
        BundleRef bundle = LoadedBundles::Holding(BundlePart::Texture, name);
        auto file = bundle ? bundle->ReadTexture(name) : std::nullopt;
        // Read gets the error of Find, so its own reason can reach the log.
        return file ? Read(std::string(name), std::move(*file), &error) : nullptr;
    });
}

// Answers true in any case: a sound that is not found leaves null in the field and does not fail
// the reading.
bool FieldTraits<SoundRef>::Read(std::string_view text, SoundRef& value) {
    value = LoadedBundles::FindSound(text);
    return true;
}

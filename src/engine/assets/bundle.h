#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/layout/template.h"

class Atlas;
class MappedFile;
class SoundClip;

enum class BundlePart { Scene, Template, Text, Atlas, Sound, Texture };

// One archive of game content. It answers its assets by name; what it does not hold, or what is damaged,
// reads as absent with the reason in the log. May be read from any thread. Once all that it holds has been
// read and is shared, it gives its archive back.
class Bundle {
public:
    // All refuse an archive that is damaged, cut or hostile, and put the reason in `error`.
    static std::shared_ptr<const Bundle> Open(const std::string& path, std::string* error = nullptr);
    static std::shared_ptr<const Bundle> Read(std::string bytes, std::string* error = nullptr);
    static std::shared_ptr<const Bundle> Read(std::shared_ptr<const MappedFile> file,
                                              std::string* error = nullptr);
    ~Bundle();
    // Reads the atlases and decodes the sounds, so that nobody has to wait for them later. For the thread
    // that reads the bundle.
    void MakeReady() const;

    bool Has(BundlePart part, std::string_view name) const;
    std::vector<std::string> Names(BundlePart part) const;

    TemplateRef ReadScene(std::string_view name) const;
    TemplateRef ReadTemplate(std::string_view name) const;
    std::optional<std::string> ReadText(std::string_view name) const;
    std::shared_ptr<const SoundClip> ReadSound(std::string_view name) const;
    // Pictures are answered as PNG; drawing makes textures of them.
    std::optional<std::string> ReadTexture(std::string_view name) const;
    std::shared_ptr<const Atlas> ReadAtlas(std::string_view name) const;

private:
    Bundle();
    static std::shared_ptr<const Bundle> Read(std::shared_ptr<const void> holder, std::string_view bytes,
                                              std::string* error);
    std::optional<std::string> ReadEntry(const std::string& entry) const;

    struct Archive;
    std::unique_ptr<Archive> archive_;
};

using BundleRef = std::shared_ptr<const Bundle>;

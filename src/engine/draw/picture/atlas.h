#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/draw/picture/atlas_sheet.h"
#include "engine/draw/picture/texture.h"
#include "engine/draw/shapes.h"

// A named piece of a picture.
struct SpriteArt {
    TextureRef texture;
    Rect uv;       // of the texture, from 0 to 1; min is the sprite's *bottom* left, and v grows downwards
    Vec2 size{0};  // natural size in layout pixels, without what is painted outside
    float outside = 0;    // how far the picture reaches beyond its size on all sides
    float below = 0;      // what is drawn ends so far above its lower edge
    Vec4 border{0};       // left, bottom, right, top, in layout pixels, from the picture's edge
    Vec4 uvBorder{0};     // the same in the picture; like uv, v grows downwards
    bool repeat = false;  // side by side instead of stretched to a greater width
};

// Named sprites, on a picture or a few.
class Atlas {
public:
    static std::shared_ptr<const Atlas> Make(std::string name, std::vector<TextureRef> pages,
                                             const AtlasSheet& sheet);

    const std::string& Name() const { return name_; }
    const std::vector<TextureRef>& Pages() const { return pages_; }
    // The sprite, or null. Find logs a missing name once, Has asks quietly.
    const SpriteArt* Find(std::string_view name) const;
    bool Has(std::string_view name) const { return sprites_.contains(name); }
    const std::vector<std::string>& Names() const { return order_; }  // in order of the sheet

    // By name from the loaded bundles; null, and logged once, when none has it.
    static std::shared_ptr<const Atlas> Named(std::string_view name);

private:
    std::string name_;
    std::vector<TextureRef> pages_;
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    std::unordered_map<std::string, SpriteArt, Hash, std::equal_to<>> sprites_;
    std::vector<std::string> order_;
};

using AtlasRef = std::shared_ptr<const Atlas>;

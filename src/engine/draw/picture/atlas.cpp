/*
 * Turns the pixel rectangles of a sheet into sprites with texture coordinates from 0 to 1 and
 * sizes in layout units, and finds them by name.
 */
#include "engine/draw/picture/atlas.h"

#include <set>

#include "engine/log.h"

std::shared_ptr<const Atlas> Atlas::Make(std::string name, std::vector<TextureRef> pages,
                                         const AtlasSheet& sheet) {
    auto atlas = std::make_shared<Atlas>();
    atlas->name_ = std::move(name);
    const float scale = sheet.scale > 0 ? sheet.scale : 1;
    for (const AtlasSprite& row : sheet.sprites) {
        // A row whose page does not exist is left out, so Find answers null for it.
        if (row.page < 0 || size_t(row.page) >= pages.size()) continue;
        SpriteArt sprite;
        sprite.texture = pages[size_t(row.page)];
        const Vec2 whole(sprite.texture->Width(), sprite.texture->Height());
        // Bottom first: on a page 100 high, y 20 and height 30 give 0.5 for min and 0.2 for max.
        sprite.uv = {Vec2(row.x, row.y + row.height) / whole, Vec2(row.x + row.width, row.y) / whole};
        sprite.outside = static_cast<float>(row.outside) / scale;
        sprite.below = static_cast<float>(row.below) / scale;
        // 96 pixels at scale 2 with 8 outside: 48 - 2 * 4 = 40 units.
        sprite.size = Vec2(row.width, row.height) / scale - 2 * sprite.outside;
        sprite.border = Vec4(row.left, row.bottom, row.right, row.top) / scale;
        sprite.uvBorder = Vec4(row.left, -row.bottom, row.right, -row.top) / Vec4(whole, whole);
        sprite.repeat = row.repeat;
        // A repeated name replaces the sprite but keeps its first place in the order.
        if (atlas->sprites_.insert_or_assign(row.name, std::move(sprite)).second)
            atlas->order_.push_back(row.name);
    }
    atlas->pages_ = std::move(pages);
    return atlas;
}

const SpriteArt* Atlas::Find(std::string_view name) const {
    auto found = sprites_.find(name);
    if (found != sprites_.end()) return &found->second;
    static std::set<std::string> missed;
    if (!name.empty() && missed.insert(name_ + "/" + std::string(name)).second)
        Log::Warning("Atlas ", name_, " has no sprite ", name);
    return nullptr;
}

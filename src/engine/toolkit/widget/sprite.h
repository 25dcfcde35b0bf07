#pragma once

#include <string>

#include "engine/draw/picture/atlas.h"
#include "engine/draw/picture/texture.h"
#include "engine/toolkit/widget/widget.h"

// A picture from an atlas. A name that the atlas lacks draws nothing. Borders that the atlas gives keep
// their width when it is stretched. Without a width or height of its own it has the picture's.
class Sprite : public Widget {
public:
    enum class Fill { None, Right, Left, Up, Down, Radial };  // where the filled part grows to

    Sprite() { width = height = 0; }
    Vec2 Size() const override;

    const AtlasRef& GetAtlas() const;
    void SetAtlas(AtlasRef atlas);  // null takes the atlas away
    const std::string& SpriteName() const { return sprite; }
    void SetSpriteName(std::string name);
    // Both at once, from the atlas of that name.
    void SetSprite(std::string_view atlasName, std::string name);

    // How much of it is shown, from 0 to 1, in the direction of `fill`.
    float FillAmount() const { return fillAmount; }
    void SetFillAmount(float amount);
    Fill GetFill() const { return fill; }
    TextureRef Picture() const;
    // Where it is seen: less than its size where the picture keeps its shape.
    Rect PictureRect() const;
    bool IsStretched() const { return !keepsShape && !stands; }

protected:
    void Draw(DrawList& list, const Color& shownColor) override;

private:
    const SpriteArt* Art() const;

    std::string atlas;  // the layout's choice, looked up when first needed
    std::string sprite;
    Fill fill = Fill::None;
    float fillAmount = 1;
    bool keepsShape = false;  // as large as fits into its size, never stretched: for cards and icons
    bool stands = false;      // keeps its shape, and what is drawn touches the lower edge of its size
    bool solid = false;       // nothing shines through within its borders; what it hides is not painted
    mutable AtlasRef atlas_;

public:
    FIELDS_OF(Sprite, Widget, atlas, sprite, fill, fillAmount, keepsShape, stands, solid)
};

ENUM_NAMES(Sprite::Fill, None, Right, Left, Up, Down, Radial)

// Something is about to come into sight, with all that is still hidden in it: its pictures come before it.
void ExpectPictures(const Object& object);

// An image of its own or what a camera draws. Without one it shows nothing.
class TextureView : public Widget {
public:
    const TextureRef& GetTexture() const;
    void SetTexture(TextureRef texture);

protected:
    void Draw(DrawList& list, const Color& shownColor) override;

private:
    std::string texture;      // by name, from the loaded bundles
    bool round = false;       // cut to a circle: for faces
    bool keepsShape = false;  // covers its size, cut at its sides or its top
    Vec2 enough{1};           // the share of it that fills the size, if all has no need to be seen
    float corner = 0;         // radius of the corners
    mutable TextureRef texture_;

public:
    FIELDS_OF(TextureView, Widget, texture, round, keepsShape, enough, corner)
};

/*
 * Sizes and places a mark by the part of the parent's sprite that is drawn, again whenever sizes
 * change or another mark is shown.
 */
#include "ui/pieces/picture_mark.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/sprite.h"

COMPONENT(PictureMark)

void PictureMark::Show(std::string_view sprite) {
    Owner().Get<Sprite>()->SetSpriteName(std::string(sprite));
    Owner().SetActive(!sprite.empty());
    Resized();
}

void PictureMark::Resized() {
    constexpr float SHARE = 0.32f, LARGEST = 48;
    constexpr Vec2 IN{0.14f, 0.12f};  // of the picture, whose corners are mostly empty
    const auto* picture = Owner().Parent() ? Owner().Parent()->Get<Sprite>() : nullptr;
    if (!picture) return;
    const Rect seen = picture->PictureRect();
    // A picture 100 high gets a mark of 32; at 200 it stops at 48, at 50 it stays at smallest, 28
    // by default.
    Owner().Get<Sprite>()->SetSize(Vec2(std::clamp(SHARE * seen.Size().y, smallest, LARGEST)));
    Owner().SetPosition({seen.min.x + IN.x * seen.Size().x, seen.max.y - IN.y * seen.Size().y, 0});
}

#pragma once

#include <string_view>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// A mark on the upper left of what the Sprite above it shows, however large that is drawn:
//     <Sprite field="_Picture" ...> <Sprite atlas="Interface" depth="2"><add.PictureMark
//     field="_Mark"/></Sprite> </Sprite>
class PictureMark : public Component {
public:
    // A sprite of its atlas; empty: none. After the picture is set.
    void Show(std::string_view sprite);

    void Shown() override { Resized(); }
    void Resized() override;

private:
    float smallest = 28;  // pixels

    FIELDS(PictureMark, smallest)
};

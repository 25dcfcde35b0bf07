#pragma once

#include <optional>

#include "engine/toolkit/widget/widget.h"

// The part of the screen that full-screen windows are laid out in: at least `narrowest` x 720 pixels. A wider
// screen gives it more width; a narrower one shows it smaller and gives it more height, but texts stay
// legible (Label). What lies below measures itself from its edges (Edges).
class Room final : public Widget {
public:
    static constexpr float FREE_EDGE = 44;  // that windows keep on both sides

    void Created() override { Settle(); }
    void Shown() override;
    void Settle();
    float Scale() const { return scale_; }

private:
    float narrowest = 1280;
    float scale_ = 1;

    FIELDS_OF(Room, Widget, narrowest)
};

// Places the widget or panel on its object by the distance of its edges from those of the widget or panel
// above. With both edges of a side given it takes the size that is left, else it keeps its own:
//     <Sprite sprite="panel"> <add.Edges left="196" right="44" top="96" bottom="20"/> </Sprite>
// A list (ScrollView) only takes its size; it stands in the middle of what it fills.
class Edges : public Component {
public:
    void Created() override { Settle(); }
    void Shown() override { Settle(); }
    void Resized() override { Settle(); }
    void Settle();
    std::optional<float> Left() const { return left; }
    std::optional<float> Right() const { return right; }
    std::optional<float> Top() const { return top; }
    std::optional<float> Bottom() const { return bottom; }
    void SetLeft(float distance) { Set(left, distance); }
    void SetRight(float distance) { Set(right, distance); }
    void SetTop(float distance) { Set(top, distance); }
    void SetBottom(float distance) { Set(bottom, distance); }

private:
    void Set(std::optional<float>& edge, float distance);

    std::optional<float> left, right, top, bottom;

public:
    FIELDS(Edges, left, right, top, bottom)
};

#pragma once

#include <memory>

#include "engine/toolkit/widget/widget.h"

class PanelContent;

// A sheet of the 2D screen: it shows the widgets below it (down to the next panel) in one drawing, with
// one depth, one alpha and, if asked, clipped to its size. Every widget needs one above it.
class Panel : public Sized {
public:
    Panel();
    ~Panel() override;
    PanelContent& Content() const;

    // Panels of higher depth lie on top and take touches first; equal ones in the order they were made. One
    // inside another never lies below it, whatever depth it names: it goes wherever that one is shown.
    int Depth() const { return depth; }
    void SetDepth(int depth);
    // Grows with every panel that is made.
    int Number() const { return number_; }
    bool IsInWorld() const { return inWorld; }
    // Counts for everything below. At 0 nothing below takes touches.
    float Alpha() const { return alpha; }
    void SetAlpha(float alpha) { this->alpha = alpha; }

    // Shows only what lies in a rectangle of this size around the panel's centre.
    bool IsClipping() const { return clip; }
    Vec2 ViewSize() const { return {width, height}; }
    virtual void SetViewSize(Vec2 size);
    // That rectangle, in the panel's own pixels and on the screen (world units).
    virtual Rect View() const;
    Rect WorldView() const;
    // How much more there is beyond its left, lower, right and upper edge: there it fades out.
    virtual Vec4 Beyond() const { return Vec4(0); }
    static constexpr float SOFT = 28;  // as wide as that at most
    // What it shows, or where, is new.
    virtual void ContentChanged() const {}

    void Shown() override;
    void Hidden() override;

protected:
    int depth = 0;
    float alpha = 1;
    bool clip = false;
    bool inWorld = false;  // stands in the 3D world and is seen by its cameras
    float width = 1280;
    float height = 720;

private:
    int number_;
    mutable std::unique_ptr<PanelContent> content_;

public:
    FIELDS(Panel, depth, alpha, clip, inWorld, width, height)
};

// The top of a 2D layout: below it one unit is one pixel of a 720-high screen, with the screen's centre
// at 0. It is a panel itself.
class ScreenRoot : public Panel {
public:
    void Created() override;
    FIELDS_OF(ScreenRoot, Panel)
};

#pragma once

#include "engine/draw/shapes.h"
#include "engine/record/fields.h"
#include "engine/toolkit/widget/pivot.h"
#include "engine/toolkit/widget/sized.h"

class DrawList;
class WidgetGroup;

// The alpha of an object: of all widgets and panels on it and above it.
float AlphaAt(const Object& object);

// Something with a size on the 2D screen: the base of labels, sprites and textures. Used alone it draws
// nothing, but gives a group a size, or one alpha for everything below it.
//
// Sizes are layout pixels (720 to a screen's height). The nearest Panel above shows it; there widgets of
// higher `depth` lie on top, equal ones in tree order.
class Widget : public Sized {
public:
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    virtual Vec2 Size() const { return {width, height}; }
    void SetWidth(float width) { SetSize({width, Height()}); }
    void SetHeight(float height) { SetSize({Width(), height}); }
    virtual void SetSize(Vec2 size);

    // The point of the widget that lies on its object's position.
    Pivot GetPivot() const { return pivot; }
    void SetPivot(Pivot pivot);
    int Depth() const { return depth; }

    const Color& GetColor() const { return color; }
    void SetColor(const Color& color);
    // Alpha counts for all widgets below this one, too.
    float Alpha() const { return color.a; }
    void SetAlpha(float alpha);
    // Its own alpha times that of everything above it, panels included.
    float ShownAlpha() const { return AlphaAt(Owner()); }

    // Around its object's position, in layout pixels.
    Rect LocalRect() const;

    ~Widget() override;
    void Shown() override;
    void Hidden() override;

protected:
    friend class PanelContent;
    // Adds what it shows to the list; the pen stands at its object, the colour has the alpha from above.
    virtual void Draw(DrawList& list, const Color& shownColor);
    // What it shows has changed: the panel fills its list again.
    void Changed();

    float width = 100;
    float height = 100;
    Pivot pivot = Pivot::Center;
    int depth = 0;
    Color color;

private:
    friend class WidgetGroup;
    WidgetGroup* group_ = nullptr;  // where a panel keeps it while it is shown
    uint32_t place_ = 0;            // in that group
    float alphaAbove_ = 1;          // of the widgets above it in its panel

public:
    FIELDS(Widget, width, height, pivot, depth, color)
};

// The rectangle around all widgets on `root` and below it, measured in the pixels of `space` (`root`
// itself when null). Empty at the origin when there are none.
Rect WidgetBounds(const Object& root, const Object* space = nullptr, bool hiddenToo = false);

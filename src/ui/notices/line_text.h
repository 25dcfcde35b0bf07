#pragma once

#include <string>
#include <utility>

#include "engine/draw/shapes.h"
#include "engine/layout/template.h"
#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"
#include "ui/notices/free_room.h"

class ComponentTween;
class Label;
class Widget;

// As wide as its text, until that is wider than the label's room: then it breaks into lines.
void WrapIfWide(Label& label);

// No wider than its longest line, for the paper around it.
void Tighten(Label& label);

// How long somebody needs for it who was looking elsewhere.
float ReadingSeconds(const std::string& text);

// Where lines hang while this is in sight: from the upper edge of its widget, and no wider than that.
// Elsewhere they come up in the middle of the screen. Battles have such a strip below the name and clock.
// Toasts are lines there, too.
class LinePlace : public Component {
public:
    static LinePlace* Current();
    void Take(Widget& line);
    bool IsTaken() const;
    void Clear();  // for what the player has opened right below
    // The line that has just come stays for as long as this is so, however long that takes.
    void KeepWhile(Callback<bool()> isWanted);
    Rect OnScreen() const;  // in its pixels
    Vec3 Top() const;       // where a line hangs

    void Created() override;
    void Shown() override { SetInSight(true); }
    void Hidden() override { SetInSight(false); }
    void AfterFrame() override;

private:
    void SetInSight(bool isInSight);

    Ref<Widget> place_;
};

// A line of text that drifts away by itself, when there was time to read it, a later one comes, or a window
// or popup opens. The one that a host keeps stays hidden and makes copies of its layout beside itself; those
// that come in the same frame are under way together. Texts are display texts already.
class LineText : public Component {
public:
    void CreateLineText(const std::string& text, const Color& color);
    void SetText(const std::string& text, const Color& color);
    void DestroyLineText();
    void Leave();
    void KeepWhile(Callback<bool()> isWanted) { isWanted_ = std::move(isWanted); }

    void Frame() override;

private:
    // What it covers where there is no place for lines, in the pixels of its panel.
    Rect Covered() const;

    TemplateRef copy;
    Ref<Label> _Label;
    Ref<ComponentTween> _Fade;
    long since_ = 0;       // frame
    bool isRead_ = false;  // there was time for it
    Callback<bool()> isWanted_;
    StepAside aside_;

    FIELDS(LineText, copy, _Label, _Fade)
    ACTIONS(LineText, DestroyLineText)
};

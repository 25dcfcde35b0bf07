#pragma once

#include "engine/toolkit/touch/touch.h"

class Label;
enum class Key;
struct InputEvent;

// A line (or more) of text that the player writes into a label of its own object or below it. A touch starts
// the writing and places the cursor; Enter or a touch elsewhere ends it, and Tab goes on to the next field. A
// long press on an empty field pastes, as the keys do.
class InputField : public TouchArea, public TouchListener {
public:
    enum class Accept { Anything, Digits, Name };  // Name: letters and digits of any language

    Event<const std::string&> submit;  // Enter
    Event<const std::string&> change;

    const std::string& Text() const { return text; }
    void SetText(std::string text);
    bool IsWriting() const;
    void StartWriting();
    void StopWriting();
    const std::string& Hint() const { return hint; }
    void SetHint(std::string hint);

    bool Listen(std::string_view event, Callback<void(const EventArgs&)> listener) override;
    void Created() override;
    void Hidden() override;
    void OnTouchClick() override;
    void OnTouchLongPress() override;
    // What the keyboard does while it is written in.
    void Hear(const InputEvent& event);

private:
    void Insert(std::string_view written);
    bool Accepts(char32_t character) const;
    void Press(Key key);
    void Paste();
    void GoToNext();
    // The byte of the text whose left edge is nearest to that point of the screen.
    size_t CursorAt(Vec2 place) const;
    std::string AsShown(std::string_view part) const;
    void ShowText();

    std::string text;
    std::string hint;  // shown while it is empty
    int maxLength = 0;
    Accept accept = Accept::Anything;
    bool oneLine = true;
    bool password = false;
    Ref<Label> label;
    Color hintColor{0.6f, 0.6f, 0.65f, 1};
    std::string composing_;
    size_t cursor_ = 0;  // a byte of the text
    size_t cut_ = 0;     // characters of a long line that are out of sight on the left
    Color textColor_;

public:
    FIELDS_OF(InputField, TouchArea, text, hint, maxLength, accept, oneLine, password, OPTIONAL(label),
              hintColor)
};
ENUM_NAMES(InputField::Accept, Anything, Digits, Name)

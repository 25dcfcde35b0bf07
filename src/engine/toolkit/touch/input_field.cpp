/*
 * Edits a UTF-8 text and shows it in a label, with the cursor as a bar within the shown string.
 * Input comes through Hear, as keys for Press or as text for Insert, while a syllable still being
 * composed is kept apart in composing_ until it is written. Which field is being written in is
 * known to Fingers alone, so StartWriting and StopWriting change it there before they call
 * ShowText. The cursor is a byte offset that must lie at the start of a character or at the end of
 * the text; Before and After keep it so.
 */
#include "engine/toolkit/touch/input_field.h"

#include <algorithm>

#include "engine/draw/input.h"
#include "engine/draw/type/font.h"
#include "engine/scene/world.h"
#include "engine/text/trim.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/toolkit.h"
#include "engine/toolkit/touch/fingers.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(InputField)

namespace {

size_t CharacterCount(std::string_view text) {
    // Bytes of the form 10xxxxxx continue a character in UTF-8 and are not counted, so "é" with
    // its two bytes counts as one.
    return static_cast<size_t>(std::ranges::count_if(text, [](char c) { return (c & 0xC0) != 0x80; }));
}

// In "aé", three bytes long, Before(3) steps over the second byte of "é" to 1, and After(1) leads
// back to 3. At either end of the text the place stays as it is.
size_t Before(const std::string& text, size_t place) {
    if (place > 0) --place;
    while (place > 0 && (text[place] & 0xC0) == 0x80) --place;
    return place;
}

size_t After(const std::string& text, size_t place) {
    if (place < text.size()) ++place;
    while (place < text.size() && (text[place] & 0xC0) == 0x80) ++place;
    return place;
}

}  // namespace

void InputField::Created() {
    if (!label) label = Owner().GetBelow<Label>(true);
    if (!label) return;
    label->SetMarkup(false);
    // Read before ShowText, which may give the label the colour of the hint.
    textColor_ = label->GetColor();
    cursor_ = text.size();
    ShowText();
}

void InputField::SetText(std::string text) {
    if (this->text == text) return;
    this->text = std::move(text);
    // The old offset could lie past the new text or inside one of its characters.
    cursor_ = this->text.size();
    ShowText();
    change(this->text);
}

void InputField::SetHint(std::string hint) {
    this->hint = std::move(hint);
    ShowText();
}

bool InputField::IsWriting() const {
    const Toolkit* toolkit = Toolkit::Existing();
    return toolkit && toolkit->GetFingers().Writing() == this;
}

void InputField::OnTouchClick() {
    // The syllable has to go in at the old cursor before the touch moves it.
    if (!composing_.empty()) StopWriting();
    // Worked out before StartWriting, while the label still shows what was touched.
    cursor_ = CursorAt(Touch::Current().place);
    StartWriting();
}

void InputField::OnTouchLongPress() {
    if (!text.empty() || !Input::clipboard) return TouchListener::OnTouchLongPress();
    StartWriting();
    Paste();
}

// Asks for the keyboard also while it is written in: a key of the phone may have put that away.
void InputField::StartWriting() {
    Fingers& fingers = Toolkit::Current().GetFingers();
    if (InputField* other = fingers.Writing(); other && other != this) other->StopWriting();
    // ShowText below draws the cursor only if IsWriting already finds this field here.
    fingers.SetWriting(this);
    const Affine place = Affine::Of(Owner().WorldMatrix());
    const Rect rect = TouchRect();
    Input::SetTextWanted(true, {place(rect.min), place(rect.max)});
    ShowText();
}

// A syllable that is still being put together counts as written.
void InputField::StopWriting() {
    if (!IsWriting()) return;
    const std::string syllable = std::exchange(composing_, "");
    Fingers& fingers = Toolkit::Current().GetFingers();
    // Done before Insert, so that a listener to the change who calls StopWriting again gets no
    // further than the check above.
    fingers.SetWriting(nullptr);
    fingers.ExpectLate(syllable);
    Input::SetTextWanted(false);
    Insert(syllable);
    ShowText();
}

void InputField::GoToNext() {
    const Fingers& fingers = Toolkit::Current().GetFingers();
    std::vector<InputField*> fields = World::Current().FindAll<InputField>();
    // Fields that are covered at their centre are passed over. This one always stays, as the place
    // to count from; after the last field comes the first.
    std::erase_if(fields, [&](const InputField* field) {
        const Vec2 centre = Affine::Of(field->Owner().WorldMatrix())(field->TouchRect().Centre());
        return field != this && fingers.TopmostAt(centre) != &field->Owner();
    });
    const auto self = std::ranges::find(fields, this);
    if (fields.size() < 2 || self == fields.end()) return;
    InputField* next = self + 1 == fields.end() ? fields.front() : self[1];
    next->cursor_ = next->text.size();
    next->StartWriting();
}

void InputField::Paste() {
    if (!Input::clipboard) return;
    const std::string copied = Input::clipboard();
    Insert(oneLine ? Trim(copied)
                   : copied);  // addresses and codes are often copied with the blank beside them
    ShowText();
}

size_t InputField::CursorAt(Vec2 place) const {
    // Without a label, or with several lines, the cursor goes to the end.
    if (!label || !oneLine) return text.size();
    const float finger = PointOn(label->Owner(), place).x - label->LocalRect().min.x;
    size_t start = 0;
    // Characters cut off on the left are skipped, so that measuring starts at the left edge of the
    // label.
    for (size_t i = 0; i < cut_; ++i) start = After(text, start);
    size_t nearest = start;
    float distance = std::abs(finger);
    for (size_t end = start; end < text.size();) {
        end = After(text, end);
        // The bar takes up room in the shown line, so it is measured along with all that stands
        // behind it.
        const std::string cursor = IsWriting() && end > cursor_ ? "|" : "";
        const float edge = label->Measure(AsShown({text.data() + start, end - start}) + cursor).x;
        // With edges at 0, 10 and 20 and the finger at 14, the distances are 14, 4 and 6: the
        // third is larger, so the cursor goes to 10.
        if (std::abs(finger - edge) > distance) break;  // a blank may have no width
        distance = std::abs(finger - edge);
        nearest = end;
    }
    return nearest;
}

void InputField::Hidden() {
    StopWriting();
    TouchArea::Hidden();
}

void InputField::Hear(const InputEvent& event) {
    if (event.kind == InputEvent::Kind::KeyDown) return Press(event.key);
    // A new Composing event replaces the syllable, and finished text clears it, so that it is not
    // shown twice.
    composing_ = event.kind == InputEvent::Kind::Composing ? event.text : "";
    if (event.kind == InputEvent::Kind::Text) Insert(event.text);
    ShowText();
}

void InputField::Press(Key key) {
    const size_t before = Before(text, cursor_), after = After(text, cursor_);
    const std::string old = text;
    switch (key) {
        case Key::Left:
            cursor_ = before;
            break;
        case Key::Right:
            cursor_ = after;
            break;
        case Key::Home:
            cursor_ = 0;
            break;
        case Key::End:
            cursor_ = text.size();
            break;
        case Key::Backspace:
            text.erase(before, cursor_ - before);
            cursor_ = before;
            break;
        case Key::Delete:
            text.erase(cursor_, after - cursor_);
            break;
        case Key::Enter:
            if (!oneLine) {
                Insert("\n");
                break;
            }
            // This writes an unfinished syllable into the text before submit hands it on.
            StopWriting();
            return submit(text);
        case Key::Tab:
            return GoToNext();
        case Key::Paste:
            return Paste();
        default:
            return;
    }
    ShowText();
    if (text != old) change(text);
}

bool InputField::Accepts(char32_t character) const {
    const bool isDigit = character >= '0' && character <= '9';
    // Setting this bit turns A to Z into a to z, so one comparison serves both.
    const char32_t small = character | 0x20;
    switch (accept) {
        case Accept::Anything:
            return character >= ' ' || (character == '\n' && !oneLine);
        case Accept::Digits:
            return isDigit;
        case Accept::Name:
            // From 0xC0 on, everything passes as a letter without a closer look.
            return isDigit || (small >= 'a' && small <= 'z') || character >= 0xC0;
    }
    return false;
}

void InputField::Insert(std::string_view written) {
    const std::string old = text;
    // With a maxLength of 5 and 3 characters there is room for 2. The min keeps a text that
    // SetText made longer than the limit from wrapping below zero. Without a limit the number of
    // bytes is enough, as no character takes less than one.
    size_t room = maxLength > 0 ? static_cast<size_t>(maxLength) -
                                      std::min(CharacterCount(text), static_cast<size_t>(maxLength))
                                : written.size();
    for (std::string_view rest = written; !rest.empty() && room > 0;) {
        const std::string_view from = rest;
        // A refused character is dropped without using up room, and the rest is still tried.
        if (!Accepts(NextCharacter(rest))) continue;
        const std::string_view character = from.substr(0, from.size() - rest.size());
        text.insert(cursor_, character);
        cursor_ += character.size();
        --room;
    }
    if (text != old) change(text);
}

std::string InputField::AsShown(std::string_view part) const {
    if (!password) return std::string(part);
    std::string dots;
    // One dot for each character, not each byte, so that cut_ counts the same in dots as in the
    // text.
    for (size_t i = CharacterCount(part); i > 0; --i) dots += "•";
    return dots;
}

void InputField::ShowText() {
    if (!label) return;
    // Counted anew each time: characters are dropped from the left until the part up to the cursor
    // fits, or one is left. With 10 for each character and room for 50, "abcdef|" becomes "cdef|"
    // and cut_ is 2.
    cut_ = 0;
    const bool isWriting = IsWriting();
    if (text.empty() && !isWriting) {
        label->SetColor(hintColor);
        return label->SetText(hint);
    }
    std::string shown = AsShown(text.substr(0, cursor_)) + AsShown(composing_);
    if (isWriting) shown += '|';
    // A long line shows the place where it is written.
    if (const float room = label->GivenWidth(); oneLine)
        for (; label->Measure(shown).x > room && CharacterCount(shown) > 1; ++cut_)
            shown.erase(0, After(shown, 0));
    label->SetColor(textColor_);
    label->SetText(shown + AsShown(text.substr(cursor_)));
}

bool InputField::Listen(std::string_view event, Callback<void(const EventArgs&)> listener) {
    auto tell = [this, listener](const std::string& text) { listener({.sender = &Owner(), .text = text}); };
    if (event == "submit")
        submit.Add(tell);
    else if (event == "change")
        change.Add(tell);
    else
        return TouchArea::Listen(event, std::move(listener));
    return true;
}

/*
 * Restart hides the text and sets a count of letters to zero, Frame adds to it and shows its whole
 * part, and Finish stops the count and shows everything.
 */
#include "ui/pieces/typewriter.h"

#include "engine/scene/object.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(Typewriter)

void Typewriter::Created() {
    label_ = Owner().Get<Label>();
}

void Typewriter::Restart() {
    isTyping_ = label_ && label_->CharacterCount() > 0;
    typed_ = 0;
    if (isTyping_) label_->SetVisibleCharacters(0);
}

void Typewriter::Finish() {
    isTyping_ = false;
    if (label_) label_->SetVisibleCharacters(-1);
}

void Typewriter::Frame() {
    if (!isTyping_ || !label_) return;
    // The fraction is carried on: at 40 letters a second, a frame of 0.02 s adds 0.8.
    typed_ += perSecond * Time::Delta();
    if (typed_ >= static_cast<float>(label_->CharacterCount())) return Finish();
    label_->SetVisibleCharacters(static_cast<int>(typed_));
}

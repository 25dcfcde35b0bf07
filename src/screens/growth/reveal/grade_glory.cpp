/*
 * Switches on as many parts as the grade's number, tinted in its colour. Show hides all parts
 * first, so a lower grade leaves none of a higher one behind.
 */
#include "screens/growth/reveal/grade_glory.h"

#include "engine/toolkit/widget/widget.h"
#include "ui/pieces/window/shown.h"

COMPONENT(GradeGlory)

void GradeGlory::Show(int grade) {
    Hide();
    if (grade < 1) return;
    const auto count = static_cast<size_t>(grade);
    // A grade without a colour of its own keeps the tint from before.
    if (count <= colours.size())
        for (const Ref<Widget>& each : _Tinted) each->SetColor(colours[count - 1]);
    for (size_t i = 0; i < std::min(count, _Parts.size()); ++i) _Parts[i]->SetActive(true);
}

void GradeGlory::Hide() {
    for (const Ref<Object>& part : _Parts) SetShown(part, false);
}

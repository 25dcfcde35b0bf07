/*
 * Turns source texts into display texts and hands them to Notices; Tell and Ask do nothing while
 * `Notices::lines` is unset.
 */
#include "ui/notices/refuse.h"

#include "core/texts/text.h"

void Refuse(std::string_view source) {
    Notices::ShowRefusal(DisplayText(source));
}

void Tell(std::string_view title, std::string_view text) {
    if (Notices::lines) Notices::lines->ShowOk(DisplayText(title), DisplayText(text));
}

void Ask(std::string_view title, std::string_view question, PopupCallback ok) {
    if (Notices::lines)
        Notices::lines->ShowOkCancel(DisplayText(title), DisplayText(question), std::move(ok), {});
}

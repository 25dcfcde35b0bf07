#include "ui/notices/refuse.h"

#include "core/notices.h"
#include "core/texts/text.h"

void Refuse(std::string_view source) {
    Notices::ShowLine(DisplayText(source), {1, 235 / 255.0f, 4 / 255.0f, 1});
}

#include "ui/notices/refuse.h"

#include "core/notices.h"
#include "core/texts/text.h"

void Refuse(std::string_view source) {
    Notices::ShowRefusal(DisplayText(source));
}

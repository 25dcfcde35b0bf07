#include "ui/notices/refuse.h"

#include "core/notices.h"
#include "core/texts/text.h"
#include "engine/sound/cues.h"

void Refuse(std::string_view source) {
    PlayCue(Cue::Refusal);
    Notices::ShowLine(DisplayText(source), Notices::YELLOW);
}

#include "core/notices.h"

#include "core/at_restart.h"
#include "core/res_mgr.h"
#include "core/texts/text.h"
#include "engine/log.h"

namespace Notices {

namespace {
std::string restartText;  // empty: all is well
MessageHost* shownIn = nullptr;
const AtRestart forgetNotices(&Reset);
}  // namespace

void ShowRestart(std::string_view source) {
    Log::Warning("Restart needed: ", source);
    if (!restartText.empty()) return;
    restartText = source;
    RepeatRestart();
}

void RepeatRestart() {
    if (restartText.empty() || messages == shownIn) return;
    shownIn = messages;
    Show("", DisplayText(restartText), &ResMgr::LoadInit);
}

void Reset() {
    restartText.clear();
    shownIn = nullptr;
    overlay = 0;
    if (messages) messages->Forget();
    OpenCurtain();
}

}  // namespace Notices

void PushFault(const std::string& text) {
    if (faultCollector) faultCollector(text);
}

void ReportDataError(const std::string& reason) {
    Log::Error(reason);
    PushFault(reason);
    Notices::ShowRestart("데이터의 오류가 발생하였습니다.\n타이틀로 이동합니다.");
}

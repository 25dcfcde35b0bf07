/*
 * Shows the restart message at most once between two resets, and hands data faults to the log, the
 * collector and that message.
 */
#include "core/notices.h"

#include "core/at_restart.h"
#include "core/res_mgr.h"
#include "core/texts/text.h"
#include "engine/log.h"

namespace Notices {

namespace {
bool isRestartNeeded = false;
const AtRestart forgetNotices(&Reset);
}  // namespace

void ShowRestart(std::string_view source) {
    Log::Warning("Restart needed: ", source);
    // The host is tested first, so a call without one leaves the flag clear and a later call can
    // still show the message.
    if (messages && !std::exchange(isRestartNeeded, true)) Show("", DisplayText(source), &ResMgr::LoadInit);
}

void Reset() {
    isRestartNeeded = false;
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

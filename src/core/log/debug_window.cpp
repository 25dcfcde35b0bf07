/*
 * Runs the debug console's button and the readings beside it. DebugWindow opens or closes the log
 * and shows or hides SystemInfoWindow with it. That one smooths the frame time in Frame and writes
 * its labels twice a second.
 */
#include "core/log/debug_window.h"

#include "core/global/global_data.h"
#include "core/log/log_window.h"
#include "engine/draw/quality.h"
#include "engine/files/device.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"

namespace DBG {

COMPONENT(SystemInfoWindow)
COMPONENT(DebugWindow)

namespace {

void Activate(const Ref<Object>& object, bool active) {
    if (object) object->SetActive(active);
}
// A label is switched through the object that carries it.
void Activate(const Ref<Label>& label, bool active) {
    if (label) label->Owner().SetActive(active);
}

}  // namespace

void SystemInfoWindow::Started() {
    CallEvery<&SystemInfoWindow::Fps>(0.5f, 0.5f);
    int level = static_cast<int>(Data::GlobalData::Instance()->appData.quality);
    if (_QualityName) _QualityName->SetText(std::string(Graphics::LevelName(level)));
}

void SystemInfoWindow::Frame() {
    // Moves a tenth of the way to the latest frame time, so one slow frame hardly shows: from
    // 0.02, a frame of 0.12 gives 0.03.
    deltaTime_ += (Time::Delta() - deltaTime_) * 0.1f;
}

void SystemInfoWindow::Fps() {
    // The check avoids dividing by zero before a frame has been measured; 0.02 shows as 50.
    if (_FPS && deltaTime_ > 0) _FPS->SetText(Format("Fps: {0:0}", 1 / deltaTime_));
    SetSystemInfo();
}

void SystemInfoWindow::SetSystemInfo() {
    constexpr double MILLION = 1'000'000;
    if (!_Info) return;
    _Info->SetText("OpenGL ES 3\n" + Format("{0:0.00}M\n", Device::UsedMemory() / MILLION) +
                   Format("{0:0.00}M\n", Device::ReservedMemory() / MILLION));
}

void SystemInfoWindow::Show() {
    Activate(_FPS, true);
    Activate(_Bg, true);
    Activate(_Info, true);
    Activate(_Quality, true);
}

void SystemInfoWindow::Hide() {
    Activate(_Quality, false);
    Activate(_Bg, false);
    Activate(_Info, false);
}

void DebugWindow::Started() {
    current = this;
    Owner().MakePersistent();
    // Flips the state the scene came with, so a console stored open starts closed.
    OnLogWindowOnOff();
}

void DebugWindow::OnLogWindowOnOff() {
    if (!_LogWindowObj) return;
    bool open = !_LogWindowObj->ActiveSelf();
    _LogWindowObj->SetActive(open);
    if (_SystemInfo) open ? _SystemInfo->Show() : _SystemInfo->Hide();
    if (auto* lines = open ? _LogWindowObj->GetBelow<LogWindow>(true) : nullptr) lines->Refresh();
}

}  // namespace DBG

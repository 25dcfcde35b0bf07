/*
 * Gathers coloured log lines in a locked queue that all windows share, and moves them into the
 * visible list from Frame.
 */
#include "core/log/log_window.h"

#include <deque>
#include <mutex>

#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"

namespace DBG {

COMPONENT(DebugTextList)
COMPONENT(LogWindow)

namespace {

constexpr size_t MOST_LINES = 200;

std::mutex queueLock;
std::deque<std::string> queue;  // lines that wait to be shown

}  // namespace

void LogWindow::AddLog(const std::string& text) {
    AddLogQueue("[FFFFFF]" + text + "[-]");
}
void LogWindow::AddLogWarning(const std::string& text) {
    AddLogQueue("[FFFF00]" + text + "[-]");
}
void LogWindow::AddLogError(const std::string& text) {
    AddLogQueue("[FF0000]" + text + "[-]");
}

void LogWindow::AddLogQueue(std::string line) {
    std::lock_guard hold(queueLock);
    // Drops the oldest waiting line to make room, so the queue stays at 200 even if no window
    // empties it.
    if (queue.size() >= MOST_LINES) queue.pop_front();
    queue.push_back(std::move(line));
}

void LogWindow::Frame() {
    if (!_LogList) return;
    std::string line;
    {
        // The lock ends with this block, before Add: other threads needn't wait for the list, and
        // a message logged from there couldn't block on its own lock.
        std::lock_guard hold(queueLock);
        if (queue.empty()) return;
        line = std::move(queue.front());
        queue.pop_front();
    }
    _LogList->Add(std::move(line));
}

void LogWindow::Refresh() {
    if (_LogList) _LogList->Refresh();
}

void LogWindow::OnSubmit() {
    if (!_LogList || !_Input) return;
    // Input made up of markup alone ends up empty and is ignored.
    std::string typed = StripMarkup(_Input->Text());
    if (typed.empty()) return;
    AddLogQueue("[FFFFFF]" + typed);
    _Input->SetText("");
    _Input->StopWriting();
}

}  // namespace DBG

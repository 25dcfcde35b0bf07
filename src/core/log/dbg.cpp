/*
 * Sets the lowest level that is logged and, with logging on, passes each line to the console's
 * queue by its level.
 */
#include "core/log/dbg.h"

#include "core/log/log_window.h"
#include "core/start/start_file.h"

void Dbg::Init() {
    IS_LOG = StartState::isDebug;
    Log::SetLowest(IS_LOG ? LogLevel::Info : LogLevel::Error);
    // Registers once only, or a repeated Init would show every line twice.
    if (IS_LOG && listener_ < 0) listener_ = Log::Listen([this](const LogLine& line) { HandleLog(line); });
}

void Dbg::Dispose() {
    // Resetting to -1 lets the destructor call this again after an explicit Dispose, and lets Init
    // listen anew.
    if (listener_ >= 0) Log::StopListening(std::exchange(listener_, -1));
}

void Dbg::HandleLog(const LogLine& line) {
    switch (line.level) {
        case LogLevel::Error:
            s_LogError(line.text);
            if (!line.trace.empty()) s_LogError(line.trace);
            break;
        case LogLevel::Warning:
            s_LogWarning(line.text);
            break;
        case LogLevel::Info:
            s_Log(line.text);
            break;
    }
}

void Dbg::s_Log(const std::string& text) {
    DBG::LogWindow::AddLog(text);
}
void Dbg::s_LogWarning(const std::string& text) {
    DBG::LogWindow::AddLogWarning(text);
}
void Dbg::s_LogError(const std::string& text) {
    DBG::LogWindow::AddLogError(text);
}

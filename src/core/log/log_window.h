#pragma once

#include <string>

#include "engine/toolkit/list/text_list.h"
#include "engine/toolkit/touch/input_field.h"

namespace DBG {

class DebugTextList : public TextList {
public:
    FIELDS_OF(DebugTextList, TextList)
};

// The console's list of lines. It keeps the last 200 that were logged, from any thread and also before it
// exists, and shows one more each frame, so that a burst of messages never holds up the game.
class LogWindow : public Component {
public:
    static void AddLog(const std::string& text);
    static void AddLogWarning(const std::string& text);
    static void AddLogError(const std::string& text);
    static void AddLogQueue(std::string line);

    void Frame() override;
    void Refresh();
    // Echoes what was typed.
    void OnSubmit();
    void SendCheatKey(const std::string&) {}

private:
    Ref<DebugTextList> _LogList;
    Ref<InputField> _Input;

public:
    FIELDS(LogWindow, _LogList, _Input)
    ACTIONS(LogWindow, OnSubmit)
};

}  // namespace DBG

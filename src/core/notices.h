#pragma once

#include <string>
#include <string_view>

#include "engine/maths.h"
#include "engine/scene/callback.h"
#include "engine/sound/cues.h"
#include "engine/time/clock.h"

using PopupCallback = Callback<void()>;

// How the layers below the interface speak to the player. The two popup hosts fill these in; while there
// is none, nothing is shown. Texts are display texts already.

// Messages with buttons and the loading overlay; there from the start-up on.
class MessageHost {
public:
    virtual void Show(std::string title, std::string content, PopupCallback ok) = 0;
    virtual void ShowOkCancel(std::string title, std::string content, PopupCallback ok,
                              PopupCallback cancel) = 0;
    virtual void ShowT2(std::string title, std::string content, PopupCallback ok) = 0;
    virtual void ShowOkCancel_T2(std::string title, std::string content, PopupCallback ok,
                                 PopupCallback cancel) = 0;
    // The question with that OK needs no answer any more, whether it is in sight or waits.
    virtual void TakeBack(const PopupCallback& /*ok*/) {}
    // A full-screen overlay blocks touches at once, whatever its delay.
    virtual void ShowLoading(bool isFullScreen, bool isDelay) = 0;
    virtual void HideLoading() = 0;
    // As a full-screen overlay would that is yet to come; the next hiding ends it, too.
    virtual void BlockTouches() {}
    // Drops every message and overlay that waits.
    virtual void Forget() = 0;

protected:
    ~MessageHost() = default;
};

// Lines that pass by, and the lobby's own popup; there from the lobby on.
class LineHost {
public:
    virtual void ShowLine(std::string text, Color color) = 0;
    // One that waits until it is over is forgotten.
    virtual void ShowToast(std::string text, Callback<bool()> isOver) = 0;
    virtual void ShowOk(std::string title, std::string content) = 0;
    virtual void ShowOkCancel(std::string title, std::string content, PopupCallback ok,
                              PopupCallback cancel) = 0;

protected:
    ~LineHost() = default;
};

// Between two scenes.
class SceneCurtain {
public:
    static constexpr float SECONDS = 0.1f;  // to close
    // A change has begun.
    virtual void BlockTouches() = 0;
    // The next scene is ready to come in: darkens.
    virtual void Close() = 0;
    virtual void Open() = 0;

protected:
    ~SceneCurtain() = default;
};

namespace Notices {

// Of lines that refuse something.
constexpr Color YELLOW{1, 235 / 255.0f, 4 / 255.0f};

// The live hosts or null. A host enters itself when it is made and leaves when it is destroyed.
inline MessageHost* messages = nullptr;
inline LineHost* lines = nullptr;
inline SceneCurtain* curtain = nullptr;

inline void Show(std::string title, std::string content, PopupCallback ok = {}) {
    if (messages) messages->Show(std::move(title), std::move(content), std::move(ok));
}
// The overlay says that something is under way. One hiding ends all; who covers the screen beside others
// remembers the number of its overlay and hides it only while it is the present one.
inline int overlay = 0;    // 0: none
inline long hiddenIn = 0;  // the frame of the last hiding, which also ends what is shown later in that frame
inline int ShowLoading(bool isFullScreen, bool isDelay) {
    static int last = 0;
    if (messages) messages->ShowLoading(isFullScreen, isDelay);
    return overlay = ++last;
}
inline void HideLoading() {
    overlay = 0;
    hiddenIn = Time::FrameCount();
    if (messages) messages->HideLoading();
}
inline void BlockTouches() {
    if (messages) messages->BlockTouches();
}
inline void OpenCurtain() {
    if (curtain) curtain->Open();
}
inline void ShowLine(std::string text, Color color) {
    if (lines) lines->ShowLine(std::move(text), color);
}
// A line that says why something does not work.
inline void ShowRefusal(std::string text) {
    PlayCue(Cue::Refusal);
    ShowLine(std::move(text), YELLOW);
}
inline void ShowToast(std::string text, Callback<bool()> isOver = {}) {
    if (lines) lines->ShowToast(std::move(text), std::move(isOver));
}

// Something went wrong for good: a message whose only way on is the restart. Several faults before the
// restart show one message; the others are only logged. Until there is a host, the start-up scene speaks.
void ShowRestart(std::string_view source);
// The restart has happened.
void Reset();

}  // namespace Notices

// Hands a fault of the running client to whoever collects them (the sign-in services, once they are there).
void PushFault(const std::string& text);
// Game data is missing or damaged: logged, collected, and shown with the restart as the only way on.
void ReportDataError(const std::string& reason);
inline void (*faultCollector)(const std::string& text) = nullptr;

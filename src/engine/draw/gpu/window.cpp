/*
 * Opens an SDL window with an OpenGL ES 3 context, passes what SDL reports on to Input, and
 * decides when the renderer draws. Update polls the events; Take translates them and leaves flags
 * for a hidden window, a lost picture or a new context, which Update acts on once the queue is
 * empty. Show then draws if a picture is due and waits for the rest of the frame. System owns the
 * SDL handles and must outlive the renderer, which needs the context until its end.
 */
#include "engine/draw/gpu/window.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <fstream>
#include <utility>

#include "engine/draw/input.h"
#include "engine/draw/quality.h"
#include "engine/draw/screen.h"
#include "engine/log.h"
#include "engine/sound/output.h"
#include "engine/time/clock.h"
#include "engine/time/frame_pace.h"
#include "engine/time/uptime_clock.h"

namespace {

// Keys that type a character give None here and are dropped by Take; their text arrives as
// SDL_TEXTINPUT.
Key KeyOf(SDL_Keycode code) {
    switch (code) {
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return Key::Enter;
        case SDLK_BACKSPACE:
            return Key::Backspace;
        case SDLK_DELETE:
            return Key::Delete;
        case SDLK_LEFT:
            return Key::Left;
        case SDLK_RIGHT:
            return Key::Right;
        case SDLK_UP:
            return Key::Up;
        case SDLK_DOWN:
            return Key::Down;
        case SDLK_HOME:
            return Key::Home;
        case SDLK_END:
            return Key::End;
        case SDLK_TAB:
            return Key::Tab;
        default:
            return Key::None;
    }
}

// On desktop Linux one of these variables must be set and not empty, else Open goes offscreen.
// Other systems are taken to have a display.
bool HasDisplay() {
    auto isSet = [](const char* name) {
        const char* value = std::getenv(name);
        return value && *value;
    };
#if defined(__linux__) && !defined(__ANDROID__)
    return isSet("DISPLAY") || isSet("WAYLAND_DISPLAY") || isSet("SDL_VIDEODRIVER");
#else
    return true;
#endif
}

std::string Clipboard() {
    // SDL hands over a copy that the caller must release with SDL_free, which accepts null as
    // well.
    char* copied = SDL_GetClipboardText();
    std::string text = copied ? copied : "";
    SDL_free(copied);
    return text;
}

// From 0..1 with y down to the units of the 2D screen.
Vec2 Place(float x, float y) {
    // With an aspect of 1.6, the top left corner (0, 0) becomes (-1.6, 1) and the middle (0.5,
    // 0.5) becomes (0, 0).
    return {(x * 2 - 1) * Screen::Aspect(), 1 - y * 2};
}

}  // namespace

struct Window::System {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    bool offscreen = false;
    bool mouseDown = false;

    // Also runs when Open gives up halfway, so both handles may be null. The context goes before
    // its window.
    ~System() {
        if (context) SDL_GL_DeleteContext(context);
        if (window) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    // Asks for pixels, not window units: on a dense display a window 800 units wide may have 1600
    // pixels.
    void Measure() {
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(window, &width, &height);
        Screen::SetSize(width, height);
    }

    // Mouse events come in window units, so they are divided by the window size and not by the one
    // Measure reads.
    void PushMouse(InputEvent::Kind kind, int x, int y, float wheel = 0) {
        int width = 1, height = 1;
        SDL_GetWindowSize(window, &width, &height);
        Input::Push({.kind = kind,
                     .place = Place(float(x) / float(width), float(y) / float(height)),
                     .wheel = wheel});
    }

    void Return() {
        Time::SkipAbsence();
        // Without this, NoticeSleep would count the same absence once more at the next Update.
        lookedAt = UptimeClock::now();
        Input::Push({.kind = InputEvent::Kind::Return});
    }
    void ComeBack() {
        // The exchange makes a SHOWN followed by a RESTORED count as one return.
        if (std::exchange(isHidden, false)) Return();
    }
    // A computer whose lid was closed does not say so.
    void NoticeSleep() {
        constexpr std::chrono::minutes SLEEP{1};
        const auto now = UptimeClock::now();
        // Update calls this once per round, so a gap of more than a minute between two rounds is
        // taken for sleep.
        if (now - std::exchange(lookedAt, now) > SLEEP) Return();
    }

    void Take(const SDL_Event& event) {
        using Kind = InputEvent::Kind;
        switch (event.type) {
            case SDL_WINDOWEVENT:
                if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED && !offscreen) Measure();
                isUncovered = true;  // or moved, or whatever: another picture does no harm
                if (event.window.event == SDL_WINDOWEVENT_HIDDEN ||
                    event.window.event == SDL_WINDOWEVENT_MINIMIZED) {
                    isHidden = true;
                    LetGo();
                }
                if (event.window.event == SDL_WINDOWEVENT_SHOWN ||
                    event.window.event == SDL_WINDOWEVENT_RESTORED)
                    ComeBack();
                if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST)
                    Input::Push({.kind = Kind::RightRelease});
                // The release may go to another window, so the press is cancelled here. Clearing
                // mouseDown turns later motion into hovering.
                if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST && mouseDown) {
                    mouseDown = false;
                    Input::Push({.kind = Kind::Cancel});
                }
                break;
            case SDL_APP_WILLENTERBACKGROUND:
                isHidden = isUncovered = true;
                LetGo();
                break;
            case SDL_APP_DIDENTERFOREGROUND:
                ComeBack();
                isUncovered = true;
                break;
            case SDL_RENDER_DEVICE_RESET:
                // The old handle is no longer valid. The destructor has to delete the new one, and
                // Update gives the renderer a new driver.
                context = SDL_GL_GetCurrentContext();  // the system has made a new one
                isContextNew = true;
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                if (event.button.button == SDL_BUTTON_RIGHT)
                    PushMouse(event.type == SDL_MOUSEBUTTONDOWN ? Kind::RightPress : Kind::RightRelease,
                              event.button.x, event.button.y);
                // Mouse events that SDL derives from touches are skipped, since the fingers report
                // themselves below.
                if (event.button.button != SDL_BUTTON_LEFT || event.button.which == SDL_TOUCH_MOUSEID) break;
                mouseDown = event.type == SDL_MOUSEBUTTONDOWN;
                // While the button is held, motion and release are reported even outside the
                // window.
                SDL_CaptureMouse(mouseDown ? SDL_TRUE : SDL_FALSE);
                PushMouse(mouseDown ? Kind::Press : Kind::Release, event.button.x, event.button.y);
                break;
            case SDL_MOUSEMOTION:
                if (event.motion.which != SDL_TOUCH_MOUSEID)
                    PushMouse(mouseDown ? Kind::Move : Kind::Hover, event.motion.x, event.motion.y);
                break;
            case SDL_MOUSEWHEEL: {
                int x = 0, y = 0;
                SDL_GetMouseState(&x, &y);
                PushMouse(Kind::Wheel, x, y, event.wheel.preciseY);
                break;
            }
            case SDL_FINGERDOWN:
            case SDL_FINGERMOTION:
            case SDL_FINGERUP:
                // Finger positions already run from 0 to 1, so they need no window size.
                Input::Push({.kind = event.type == SDL_FINGERDOWN ? Kind::Press
                                     : event.type == SDL_FINGERUP ? Kind::Release
                                                                  : Kind::Move,
                             .finger = FingerNumber(event.tfinger.fingerId, event.type == SDL_FINGERUP),
                             .place = Place(event.tfinger.x, event.tfinger.y)});
                break;
            case SDL_KEYDOWN:
                if (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK)
                    Input::Push({.kind = Kind::Back});
                else if (event.key.keysym.sym == SDLK_v && event.key.keysym.mod & (KMOD_CTRL | KMOD_GUI))
                    Input::Push({.kind = Kind::KeyDown, .key = Key::Paste});
                else if (Key key = KeyOf(event.key.keysym.sym); key != Key::None)
                    Input::Push({.kind = Kind::KeyDown, .key = key});
                break;
            case SDL_TEXTINPUT:
                Input::Push({.kind = Kind::Text, .text = event.text.text});
                break;
            case SDL_TEXTEDITING:
                Input::Push({.kind = Kind::Composing, .text = event.edit.text});
                break;
            default:
                break;
        }
    }

    FramePace pace;
    bool isHidden = false;
    UptimeClock::time_point lookedAt = UptimeClock::now();
    bool isUncovered = false;   // what was shown last may be gone
    bool isContextNew = false;  // all that was sent is gone
    double drawnAt = 0;

    // A resting screen needs few pictures, a hidden one none.
    bool IsPictureDue(bool hurry) const {
        constexpr double RESTING = 1.0 / 8;
        // Hiding outweighs hurry. At rest, a picture drawn at 10.0 seconds keeps the next one back
        // until 10.125; from then on the pace decides.
        if (isHidden || (Graphics::isResting && Time::RealTime() - drawnAt < RESTING)) return false;
        return pace.IsPictureDue(hurry);
    }

    // The system's numbers are arbitrary; ours count from 0 and are free again once the finger is up.
    int FingerNumber(SDL_FingerID id, bool ends) {
        size_t number = 0;
        while (number < fingers.size() && fingers[number] != id) ++number;
        if (number == fingers.size()) {
            number = 0;
            while (number < fingers.size() && fingers[number] != NO_FINGER) ++number;
            if (number == fingers.size()) fingers.push_back(NO_FINGER);
            fingers[number] = id;
        }
        if (ends) fingers[number] = NO_FINGER;
        return int(number);
    }
    static constexpr SDL_FingerID NO_FINGER = -1;
    std::vector<SDL_FingerID> fingers;

    // What lies on the screen when a call comes in touches nothing, even if its end is told later.
    void LetGo() {
        // The slots are emptied afterwards, so a finger still down is unknown from here on and
        // gets a new number with its next event.
        for (size_t number = 0; number < fingers.size(); ++number)
            if (fingers[number] != NO_FINGER)
                Input::Push({.kind = InputEvent::Kind::Cancel, .finger = int(number)});
        fingers.clear();
    }

    void FollowWriting() {
        if (!Input::TakeTextChange()) return;
        // Stopping comes before starting, so a change from one field straight to another ends the
        // first input and begins a second.
        if (Input::TakeTextEnd()) SDL_StopTextInput();
        if (!Input::IsTextWanted()) return;
        const Rect place = Input::TextPlace();
        int width = 1, height = 1;
        SDL_GetWindowSize(window, &width, &height);
        // Two units of the 2D screen span the window's height, and SDL counts y downwards from the
        // top. At a height of 800 and an aspect of 1.5, a field from (-0.5, -0.25) to (0.5, 0.25)
        // starts at (400, 300) and measures 400 by 200.
        const float scale = float(height) / 2;
        const SDL_Rect field{int((place.min.x + Screen::Aspect()) * scale), int((1 - place.max.y) * scale),
                             int(place.Size().x * scale), int(place.Size().y * scale)};
        SDL_SetTextInputRect(&field);
        SDL_StartTextInput();
    }
};

std::unique_ptr<Window> Window::Open(const Options& options, std::string* error) {
    auto system = std::make_unique<System>();
    std::string reason;
    // `reason` is read when this is called: empty for a failed start of SDL, the text about the
    // driver later on. SDL_GetError is read before the half-built system is torn down.
    auto refuse = [&] {
        if (error) *error = reason + SDL_GetError();
        return nullptr;
    };
    system->offscreen = options.offscreen || !HasDisplay();
    // Hints for the video driver work only if set before the subsystem starts.
    if (system->offscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_APP_NAME, options.title.c_str());  // where the player sets how loud programs are
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return refuse();
    const char* driver = SDL_GetCurrentVideoDriver();
    // The environment may have chosen this driver too, so what SDL really picked is asked
    // afterwards.
    system->offscreen |= driver && std::string_view(driver) == "offscreen";
    if (system->offscreen) SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");  // nobody sits there

    reason =
        "The graphics driver of this computer cannot draw the game, which needs OpenGL ES 3. "
        "A newer driver may help. It says: ";
    // The attributes must be set before the window is created, as they decide its pixel format.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // all is drawn from the far end to the near one
    system->window =
        SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.width,
                         options.height, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!system->window) return refuse();
    system->context = SDL_GL_CreateContext(system->window);
    if (!system->context) return refuse();
    SDL_GL_SetSwapInterval(1);
    // SDL may start with text input on; FollowWriting turns it on when a field wants it.
    SDL_StopTextInput();
    Input::clipboard = &Clipboard;
    if (system->offscreen)
        Screen::SetSize(options.width, options.height);
    else
        system->Measure();
    return std::unique_ptr<Window>(new Window(std::move(system)));
}

Window::Window(std::unique_ptr<System> system)
    : system_(std::move(system)), renderer_(std::make_unique<Renderer>(Gpu::MakeGl(system_->offscreen))) {}

Window::~Window() {
    renderer_.reset();  // while its context is there
}

bool Window::Update() {
    system_->FollowWriting();
    system_->NoticeSleep();
    bool goesOn = true;
    for (SDL_Event event; SDL_PollEvent(&event);) {
        // The remaining events are still handled, so false is returned after the queue is empty.
        if (event.type == SDL_QUIT) goesOn = false;
        system_->Take(event);
    }
    SoundOutput::SetPaused(system_->isHidden);
    Graphics::isHidden = system_->isHidden;
    if (std::exchange(system_->isUncovered, false)) renderer_->DrawNext();
    // Its first picture waits for all that is in it, so that the player finds the game as it was.
    if (std::exchange(system_->isContextNew, false)) {
        renderer_->SetDriver(Gpu::MakeGl(system_->offscreen));
        Draw();
    }
    return goesOn;
}

void Window::Draw(bool mayWait) {
    // Swapping without a new picture would bring up a back buffer whose content is undefined.
    if (renderer_->Draw(mayWait)) SDL_GL_SwapWindow(system_->window);
}

void Window::Show(bool hurry) {
    renderer_->Driver().takesPicturesLater = true;
    hurry = hurry && !system_->isHidden;
    if (system_->IsPictureDue(hurry)) {
        Draw(true);
        // Set even if the renderer found nothing new to draw, so a resting screen is also compared
        // less often.
        system_->drawnAt = Time::RealTime();
    } else if (!system_->isHidden)
        renderer_->Driver().TakePictures();
    // Offscreen there is no pace to keep, so frames follow each other without a wait.
    if (!system_->offscreen) system_->pace.Wait(Graphics::targetFrameRate, hurry);
}

void Window::Resize(int width, int height) {
    SDL_SetWindowSize(system_->window, width, height);
    if (system_->offscreen)
        Screen::SetSize(width, height);  // its window keeps the first size
    else
        system_->Measure();
}

bool Window::IsOffscreen() const {
    return system_->offscreen;
}

Image Window::SavePicture(const std::string& path) {
    renderer_->DrawNext();
    renderer_->Draw();
    Image picture = renderer_->Picture();
    const std::string png = picture.Write();
    std::ofstream file(path, std::ios::binary);
    file.write(png.data(), std::streamsize(png.size()));
    // Closing writes out what is still buffered, so the check below also notices a disk that is
    // full.
    file.close();
    if (file) return picture;
    Log::Warning("Picture could not be written to ", path);
    return {};
}

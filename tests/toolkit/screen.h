#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

#include "engine/draw/input.h"
#include "engine/draw/screen.h"
#include "engine/layout/template.h"
#include "engine/scene/stepped_world.h"
#include "engine/toolkit/touch/touch.h"

// A screen made from a layout, and a finger on it: places are layout pixels around the centre. What the
// layout binds to the operations of <Journal> is noted in order.
class ScreenTest : public testing::Test, public SteppedWorld {
public:
    static inline std::vector<std::string> journal;
    static std::vector<std::string> Taken() { return std::exchange(journal, {}); }

protected:
    ScreenTest() {
        journal.clear();
        Input::Take();
        Screen::SetSize(1280, 720);
    }

    // The layout stands below a <ScreenRoot> with a <Journal>.
    Object& Show(const std::string& layout) {
        std::string error;
        TemplateRef read = Template::Read(
            "<ScreenRoot name=\"Screen\"><add.Journal/>" + layout + "</ScreenRoot>", "Test", &error);
        if (!read) throw std::runtime_error(error);
        EXPECT_THAT(read->Faults(), testing::IsEmpty());
        Object& screen = Object::Instantiate(*read);
        Frame();
        while (Touch::IsPaused()) Frame();
        return screen;
    }
    template <class T>
    T& Get(const std::string& name) {
        Object* object = world.FindObject(name, true);
        if (!object || !object->Get<T>()) throw std::runtime_error("no such widget: " + name);
        return *object->Get<T>();
    }

    void Frame(double seconds = 0.02) { Step(seconds); }
    void Send(InputEvent::Kind kind, Vec2 place) {
        InputEvent event;
        event.kind = kind;
        event.place = place * Screen::UNITS_PER_PIXEL;
        Input::Push(event);
        Frame();
    }
    void Down(Vec2 place) { Send(InputEvent::Kind::Press, place); }
    void Move(Vec2 place) { Send(InputEvent::Kind::Move, place); }
    void Up(Vec2 place) { Send(InputEvent::Kind::Release, place); }
    void Tap(Vec2 place) {
        Down(place);
        Up(place);
    }
    // Two quick taps, so many seconds apart; at 0 both come out of one stalled frame.
    void DoubleTap(Vec2 place, double apart) {
        using Kind = InputEvent::Kind;
        for (Kind kind : {Kind::Press, Kind::Release, Kind::Press, Kind::Release}) {
            Input::Push({.kind = kind, .place = place * Screen::UNITS_PER_PIXEL});
            if (apart > 0) Frame(apart / 2);
        }
        for (int i = 0; i < 4; ++i) Frame();
    }
};

// Its operations note the event with the name of the object that it happened to.
class Journal : public Component {
public:
    void OnClick(Object& sender) { Note(sender, "click"); }
    void OnLongPress(Object& sender) { Note(sender, "long"); }
    void OnDragStart(Object& sender) { Note(sender, "dragstart"); }
    void OnDragEnd(Object& sender) { Note(sender, "dragend"); }
    void OnPress(bool down) { ScreenTest::journal.push_back(down ? "down" : "up"); }
    void OnDrop(Object& dropped) { Note(dropped, "dropped"); }
    void OnChange(Object& sender) { Note(sender, "change"); }
    void OnFinished(Object& sender) { Note(sender, "finished"); }
    void OnText(std::string text) { ScreenTest::journal.push_back(text); }

private:
    static void Note(const Object& object, const char* what) {
        ScreenTest::journal.push_back(object.Name() + " " + what);
    }
    ACTIONS(Journal, OnClick, OnPress, OnLongPress, OnDragStart, OnDragEnd, OnDrop, OnChange, OnFinished,
            OnText)
};

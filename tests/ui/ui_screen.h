#pragma once

#include <algorithm>

#include "core/build_settings.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/screen.h"
#include "engine/toolkit/touch/button.h"
#include "engine/toolkit/widget/label.h"
#include "net/http_manager.h"
#include "signals/signal.h"
#include "tests/toolkit/screen.h"
#include "ui/menu/doors.h"
#include "ui/menu/menu_window.h"
#include "ui/popup/popup_base.h"

// In the place of a window that stands in a layer above: notes whoever enters.
class WindowDouble : public Component, public MenuWindow {
public:
    static void Make(const std::string& layout) {
        Object& window = Object::Make(layout);
        window.Add<WindowDouble>();
        Doors::Add(layout, window);
    }
    void Enter(WindowPage) override { ScreenTest::journal.push_back(Owner().Name()); }
};

// The real layouts of the interface, made by name, with a finger that presses their buttons.
class UiTest : public ScreenTest {
protected:
    // Nobody has played yet.
    UiTest() {
        SignalBase::ResetAll();
        Data::UserData::Delete();
        HttpManager::SetGameServerURL(BuildSettings::Get().gameServer);
    }
    // Whoever needs tables loads them.
    static void SetUpTestSuite() {
        DataManager::Delete();
        LoadedBundles::AddFolder(BUILD_DIR "/content/server/Android");
    }

    template <class T>
    T& Make(const std::string& layout) {
        TemplateRef found = LoadedBundles::FindTemplate(layout);
        if (!found) throw std::runtime_error("no such layout: " + layout);
        T* made = Object::Instantiate(*found).GetBelow<T>(true);
        if (!made) throw std::runtime_error("the layout lacks its component: " + layout);
        return *made;
    }
    // The cells of a list that are in sight, line by line.
    template <class Cell>
    static std::vector<Cell*> InReadingOrder(const Object& list) {
        std::vector<Cell*> cells = list.GetAllBelow<Cell>();
        std::ranges::sort(cells, {}, [](const Cell* cell) {
            const Vec3 place = cell->Owner().WorldPosition();
            return std::pair(-place.y, place.x);
        });
        return cells;
    }
    static PopupCallback Note(const std::string& what) {
        return [what] { journal.push_back(what); };
    }
    // The popups below `host` that are open and not closing, with their titles.
    static std::vector<std::string> OpenPopups(const Object& host) {
        std::vector<std::string> titles;
        for (PopupBase* popup : host.GetAllBelow<PopupBase>())
            if (popup->IsOpen()) {
                const Object* head = popup->Owner().Find("Window/Head");
                if (!head) head = popup->Owner().Find("Outcome/Title");
                titles.push_back(popup->Owner().Name() + ": " + head->GetBelow<Label>(true)->Text());
            }
        return titles;
    }
    // Frames until everything that moves for a short while has come to rest.
    void Settle(double seconds = 0.5) {
        for (double passed = 0; passed < seconds; passed += 0.02) Frame();
    }
    // The button of that name in a popup below `host`.
    void PressIn(const Object& host, const std::string& popup, const std::string& name) {
        for (const Button* button : host.Find(popup)->GetAllBelow<Button>())
            if (button->Owner().Name() == name) return Press(button->Owner());
        FAIL() << popup << " shows no button " << name;
    }
    void Press(const Object& button) {
        ASSERT_TRUE(button.IsShown()) << button.Name();
        const Vec3 place = button.WorldPosition();
        Tap(Vec2(place) / Screen::UNITS_PER_PIXEL);
    }
};

#pragma once

#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"
#include "ui/menu/menu_window.h"

class TabBar;

namespace FriendUI {

class FriendAddView;
class FriendListView;
class FriendRecommendView;

enum class TAB_NAME { FRIENDLIST, FRIENDADD };
ENUM_NAMES(TAB_NAME, {FRIENDLIST, "친구"}, {FRIENDADD, "친구 찾기"})

// The player's friends and those who may become some. The servers know no friends yet, so the lists stay as
// the player's model has them: empty.
class FriendMain : public Component, public MenuWindow {
public:
    void Open();
    void Close() { Owner().SetActive(false); }
    void OpenTab(TAB_NAME tab);

    void Enter(WindowPage) override { Open(); }

private:
    Ref<TabBar> _Tabs;
    Ref<FriendListView> _FriendListView;
    Ref<Object> _FriendAddRecommendView;  // holds the two others
    Ref<FriendAddView> _FriendAddView;
    Ref<FriendRecommendView> _FriendRecommendView;

    FIELDS(FriendMain, _Tabs, _FriendListView, _FriendAddRecommendView, _FriendAddView, _FriendRecommendView)
    ACTIONS(FriendMain, Close)
};

}  // namespace FriendUI

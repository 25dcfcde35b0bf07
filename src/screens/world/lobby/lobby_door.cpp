#include "screens/world/lobby/lobby_door.h"

#include <algorithm>

#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "missions/quest_kinds.h"
#include "screens/world/lobby/lobby_scene.h"
#include "ui/pieces/values/red_dot.h"
#include "ui/pieces/window/on_off.h"

COMPONENT(LobbyDoor)

namespace {

using Data::QUEST_GROUP;
using Data::UserData;

// What the player would want to know of before entering.
struct News {
    std::string_view behind;
    bool (*waits)(const UserData& user);
};
constexpr News NEWS[] = {
    {"Mail", [](const UserData& user) { return !user._MailList.empty(); }},
    {"Assignments", [](const UserData& user) { return user.CompleteQuestCheck(QUEST_GROUP::ASSIGNMENT); }},
    {"AltarMain", [](const UserData& user) { return user.CompleteHatchInfo(); }},
    {"GuildMain", [](const UserData&) { return GuildUI::HasGuildReward(); }},
};

bool HasNews(std::string_view door) {
    const auto* news = std::ranges::find(NEWS, door, &News::behind);
    return news != std::end(NEWS) && news->waits(UserData::Instance());
}

}  // namespace

void LobbyDoor::RefreshBelow(const Object& object) {
    for (LobbyDoor* door : object.GetAllBelow<LobbyDoor>(true)) door->Refresh();
    for (ChildLayout* row : object.GetAllBelow<ChildLayout>(true)) row->Reposition();
}

void LobbyDoor::Refresh() {
    const bool isOpen = LobbyScene::current && LobbyScene::current->LeadsTo(to);
    SetShown(_Sign, isOpen);
    if (!stays) Owner().SetActive(isOpen);
    TouchArea::On(Owner()).SetEnabled(isOpen);
    if (_RedDot) _RedDot->Set(isOpen && HasNews(to));
}

void LobbyDoor::OnTouchClick() {
    if (LobbyScene::current) LobbyScene::current->Enter(to);
}

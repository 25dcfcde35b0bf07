#include "screens/world/tutorial/first_friend.h"

#include "core/assets/table_assets.h"
#include "core/texts/text.h"
#include "data/tables/rows/quests.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/touch/toggle.h"
#include "engine/toolkit/widget/sprite.h"
#include "net/commands/progress.h"
#include "net/commands/tutorial.h"
#include "net/http_manager.h"
#include "screens/title/title_scene.h"
#include "signals/world.h"
#include "ui/pieces/label_localize.h"

COMPONENT(FriendCard)
COMPONENT(FirstFriend)

void FriendCard::ShowPet(int key, const std::string& name, int model) {
    Owner().SetName(std::to_string(key));
    if (_Name) _Name->SetText(DisplayText(name));
    if (_Picture) _Picture->SetSpriteName(std::to_string(model));
}

void FirstFriend::Started() {
    const auto table = ReadEncipheredTable<JsonData::TutorialTable>("c_tutorial");
    if (!table || !_Cards || !card) return;
    for (const auto& [key, pet] : table->TutoPet)
        if (auto* made = Object::Instantiate(*card, &_Cards->Owner()).Get<FriendCard>())
            made->ShowPet(key, pet.strName, pet.nModelPrefab);
    if (auto* row = _Cards->Owner().Get<Arrangement>()) row->Reposition();
    if (!_Cards->Toggles().empty()) _Cards->Toggles().front()->Set(true);
}

// Caught, kept, chosen: what the capture of the tutorial comes to. Those kept by an earlier try stay.
void FirstFriend::OnStart() {
    constexpr size_t MOST_KEPT = 5;
    const Toggle* chosen = _Cards ? _Cards->Active() : nullptr;
    if (!chosen) return;
    const auto& before = TutorialSceneSignals::tutoTamingList.Get();
    const size_t kept = before ? before->pets.size() : 0;
    const bool isFull = kept >= MOST_KEPT;
    const int place = isFull ? 0 : static_cast<int>(kept);
    HttpManager::SendPost(P_SET_TEMP_TUTO_PET{.pet_sidx = std::stoi(chosen->Name())}, LoadingOption::Full);
    if (isFull)
        HttpManager::SendPost(P_SET_CHANGE_TUTO_PET{.sel_idx = place}, LoadingOption::Full);
    else
        HttpManager::SendPost(P_SET_ADD_TUTO_PET(), LoadingOption::Full);
    HttpManager::SendPost(P_SET_SEL_TUTOPET{.sel_idx = place}, LoadingOption::Full);
    HttpManager::SendPost(P_SET_NEW_TUTO{.tuto_val = 1}, LoadingOption::Full);
}

void FirstFriend::Frame() {
    if (TutorialSceneSignals::isTutoComplete.Take()) TitleScene::SendPacket();
}

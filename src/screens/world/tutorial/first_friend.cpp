/*
 * Fills a group of cards from the pets of the tutorial table and turns the chosen card into a
 * chain of requests that ends in TitleScene::SendPacket. OnStart sends the key of the chosen pet,
 * and each accepted request leads to the next step: Keep, Choose, Finish, SetOut. The requests go
 * through Ask, whose failure handler clears isUnderWay_, so a refusal at any step lets the chain
 * start again from the top. kept_ carries the number of kept pets between the steps and decides
 * which indices are sent.
 */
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
    // OnStart reads this name back with std::stoi, so it has to stay the plain decimal key of the
    // pet.
    Owner().SetName(std::to_string(key));
    if (_Name) _Name->SetText(DisplayText(name));
    if (_Picture) _Picture->SetSpriteName(std::to_string(model));
}

void FirstFriend::Started() {
    if (const auto list = TutorialSceneSignals::tutoTamingList.Take()) kept_ = list->pets.size();
    const auto table = ReadEncipheredTable<JsonData::TutorialTable>("c_tutorial");
    if (!table || !_Cards || !card) return;
    for (const auto& [key, pet] : table->TutoPet)
        if (auto* made = Object::Instantiate(*card, &_Cards->Owner()).Get<FriendCard>())
            made->ShowPet(key, pet.strName, pet.nModelPrefab);
    if (auto* row = _Cards->Owner().Get<Arrangement>()) row->Reposition();
    if (!_Cards->Toggles().empty()) _Cards->Toggles().front()->Set(true);
}

// Caught, kept, chosen: what the capture of the tutorial comes to. Each step waits for the one before, so
// that after a refusal the button begins anew and nobody sets out alone.
void FirstFriend::OnStart() {
    const Toggle* chosen = _Cards ? _Cards->Active() : nullptr;
    // The flag is set only once a card is known to be chosen; a touch without a choice leaves the
    // button usable.
    if (!chosen || std::exchange(isUnderWay_, true)) return;
    Ask(P_SET_TEMP_TUTO_PET{.pet_sidx = std::stoi(chosen->Name())}, &FirstFriend::Keep);
}

template <class Packet>
void FirstFriend::Ask(const Packet& packet, void (FirstFriend::*next)()) {
    HttpManager::SendPost(packet, LoadingOption::Full,
                          {this, [this, next](const std::string&) { (this->*next)(); }},
                          {this, [this] { isUnderWay_ = false; }});
}

void FirstFriend::Keep() {
    constexpr size_t MOST_KEPT = 5;
    if (kept_ < MOST_KEPT)
        Ask(P_SET_ADD_TUTO_PET(), &FirstFriend::Choose);
    else
        Ask(P_SET_CHANGE_TUTO_PET{.sel_idx = static_cast<int>(kept_) - 1}, &FirstFriend::Choose);
}

void FirstFriend::Choose() {
    // An answer to an added pet brings the new count, so 2 kept become 3 and sel_idx is 2. Without
    // one the count stays, and after a change at 5 kept the index is 4, the very place that was
    // just replaced.
    if (const auto answer = TutorialBattleMapSignals::addPetSucc.Take()) kept_ = answer->pets_list.size();
    Ask(P_SET_SEL_TUTOPET{.sel_idx = static_cast<int>(kept_) - 1}, &FirstFriend::Finish);
}

void FirstFriend::Finish() {
    Ask(P_SET_NEW_TUTO{.tuto_val = 1}, &FirstFriend::SetOut);
}

void FirstFriend::SetOut() {
    TitleScene::SendPacket();
}

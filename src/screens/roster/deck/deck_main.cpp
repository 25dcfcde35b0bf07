#include "screens/roster/deck/deck_main.h"

#include <algorithm>

#include "battle/around/entry.h"
#include "battle/around/team.h"
#include "battle/look/summoner/summoner_look.h"
#include "battle/skills/guild_skill.h"
#include "core/assets/asset_bundle_manager.h"
#include "core/global/global_data.h"
#include "core/res_mgr.h"
#include "core/texts/text.h"
#include "data/arena/colosseum_manager.h"
#include "data/battle/coming_battle.h"
#include "data/model/user_data.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/quests.h"
#include "engine/number.h"
#include "engine/scene/object.h"
#include "engine/scene/world.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/label.h"
#include "missions/guild_quest_manager.h"
#include "net/commands/battle.h"
#include "net/http_manager.h"
#include "screens/roster/deck/arrangement.h"
#include "screens/roster/deck/deck_pet_list.h"
#include "screens/roster/deck/unsaved_decks.h"
#include "ui/notices/refuse.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/drop_down.h"
#include "ui/pieces/list/tab_bar.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/screen_hooks.h"
#include "ui/topbar/top_panel.h"

using Data::UserData;

namespace DeckUI {

COMPONENT(DeckMain)

enum class DeckTab { deck1, deck2, deck3, deck4, deck5 };
ENUM_NAMES(DeckTab, {deck1, "1"}, {deck2, "2"}, {deck3, "3"}, {deck4, "4"}, {deck5, "5"})

enum class ArenaTab { deck1, deck2 };
ENUM_NAMES(ArenaTab, {deck1, "공격"}, {deck2, "방어"})

namespace {

struct FieldName {
    DeckFT field;
    const char* name;
};
constexpr FieldName FIELD_NAMES[] = {
    {DeckFT::capture, "모험"}, {DeckFT::adventure, "도전"}, {DeckFT::pvp, "투기장"}};

// By Decks::Refusal.
constexpr std::string_view REFUSALS[] = {"", "같은 소환수를 2마리 이상 배치 할 수 없습니다.",
                                         "통솔력 제한을 초과 하였습니다.", "배치한도를 초과 하였습니다."};

std::string SlotKey(int number) {
    return "S" + std::to_string(number);
}

}  // namespace

void DeckMain::Created() {
    std::vector<DropDown::Choice> fields;
    for (const FieldName& each : FIELD_NAMES) fields.push_back({static_cast<int>(each.field), each.name});
    _Field->Fill(fields);
    _Field->chosen.Add({this, [this](int field) {
                            SelectField(std::string(EnumName(static_cast<DeckFT>(field))), "deck1");
                        }});
    _AreaSkill->chosen.Add({this, &DeckMain::SetSelectAreaSkill});
    _Arrangement->touched.Add({this, &DeckMain::TouchPlace});
    _Arrangement->moved.Add({this, &DeckMain::MovePet});
    _Arrangement->takenOut.Add({this, &DeckMain::TakeOut});
    _PetList->picked.Add({this, &DeckMain::ShowFreePlaces});
    _PetList->dropped.Add({this, &DeckMain::DropPet});
}

void DeckMain::ShowFreePlaces() {
    const std::shared_ptr<PetData> pet = _PetList->SelectedPet();
    const auto tab = Tab();
    const UserData& user = UserData::Instance();
    const bool isPicked = pet && tab;
    const Decks::Refusal refusal = isPicked ? user.CheckDeck(*tab, *pet, nullptr) : Decks::Refusal::None;
    const bool canAdd = isPicked && refusal == Decks::Refusal::None;
    _Arrangement->ShowAdd(canAdd);
    const bool canReplace = refusal == Decks::Refusal::Count ||
                            (refusal == Decks::Refusal::Cost && user.CouldReplace(*tab, *pet));
    std::string howTo = DisplayText(!isPicked ? "친구를 끌어다 자리에 놓거나, 친구와 자리를 차례로 누르세요."
                                    : canAdd  ? "금빛 더하기를 누르세요."
                                    : canReplace ? "대신 빠질 친구를 누르세요."
                                                 : REFUSALS[static_cast<size_t>(refusal)]);
    if (canAdd || refusal == Decks::Refusal::Cost)
        howTo += "\n" + Format(DisplayText("통솔력이 {0} 들어요."), pet->sarCost());
    _HowTo->SetText(std::move(howTo));
    // The guide points at the middle of the board, for those who have only their first friend in the team. He
    // waits while another one is in the hand: whoever drops it on a place needs no more words.
    if (canAdd && !::Touch::Current().isDown && Decks::LoadOf(*tab, user._PetList).count < 2 &&
        !user.GetPetData(tab->slots["S5"].m_petIdx))
        ScreenHooks::ReachMoment(TourMoment::TeamPetPicked);
}

void DeckMain::Open(const std::string& key, const std::string& tab, bool isFieldChange, bool isAddBackStep) {
    door_ = FindDoor(key, isFieldChange);
    if (!door_.field.empty()) selectField_ = door_.field;
    selectTab_ = tab.empty() ? "deck1" : tab;
    if (door_.key == DeckFT::pvpAtt) FillFromPaths(&Data::AppData::isArenaTeamFilled);
    if (door_.field == "adventure") FillFromPaths(&Data::AppData::isChallengeTeamFilled);
    Open(isAddBackStep);
}

void DeckMain::FillFromPaths(bool Data::AppData::* isFilled) {
    Data::GlobalData& global = *Data::GlobalData::Instance();
    const UserData& user = UserData::Instance();
    const auto own = Tab(), paths = Decks::Find(user._DeckFields, "capture", "deck1");
    if (global.appData.*isFilled || !own || !paths) return;
    if (Decks::Filled(*own).empty()) {
        own->areaSkillIdx = paths->areaSkillIdx;
        for (const Data::sentry_slot* slot : Decks::Filled(*paths))
            if (const auto pet = user.GetPetData(slot->m_petIdx)) AddDeckItem(slot->m_bSlotNum, *pet);
    }
    global.Change(isFilled, !Decks::Filled(*own).empty());
}

void DeckMain::Enter(WindowPage page) {
    if (page == WindowPage::TeamSetting) return Open("capture", "deck1", true, true);
    if (!IsOnTop()) Open("captureEdit", UserData::Instance().battleDeckTab, false, true);
}

void DeckMain::Close() {
    HandOver();
    SaveDeck();
    StackWindow::Close();
}

void DeckMain::Refresh() {
    ShowSummoner();
    ShowRival();
    ListAreaSkills();
    _PetList->SetPetList();
    RememberPets();
    _BattleStart->SetText(std::string(door_.button));
    _BattleStart->SetMeaning(door_.button == DeckDoor{}.button ? ButtonFace::Meaning::LeadsBack
                                                               : ButtonFace::Meaning::GoesOn);
    const bool isPaidHere = door_.way == DeckDoor::Way::Arena;
    _Cost->SetActive(isPaidHere);
    if (isPaidHere) _Price->ShowAmount(Data::ITEM_TYPE::ARENA_TICKET, 1);
    _StartParts->Reposition();
    _Field->SetFixed(door_.key != DeckFT::none);
    SelectField(selectField_, selectTab_);
    ScreenHooks::ReachMoment(TourMoment::Team);
}

// Who is here by now no longer calls the player to the team.
void DeckMain::RememberPets() {
    int64_t newest = 0;
    for (const auto& [uid, pet] : UserData::Instance()._PetList) newest = std::max(newest, uid);
    Data::GlobalData::Instance()->Change(&Data::AppData::newestPetSeen, newest);
}

void DeckMain::ShowSummoner() {
    const char* name = SummonerLook::Body(UserData::Instance().Gender);
    if (const TemplateRef model = AssetBundleManager::Instance()->GetAsset<Template>(name))
        _Summoner->Show(*model);
}

void DeckMain::ShowRival() {
    const bool isAttack = door_.key == DeckFT::pvpAtt;
    _RivalPlate->SetActive(isAttack);
    if (isAttack)
        _Rival->SetText(Format(DisplayText("상대: {0}"), Colosseum::ColosseumManager::Instance().rivalName));
}

void DeckMain::ListAreaSkills() {
    std::vector<DropDown::Choice> skills = {{0, "소환진 없음"}};
    for (const auto& [number, skill] : UserData::Instance()._GUildSkillData)
        if (GuildSkill::IsAreaSkill(number) && skill->SkillTableData)
            skills.push_back(
                {number, skill->SkillTableData->m_strskillname, skill->Level == 0 ? "길드에서 배워요." : ""});
    _AreaSkill->Fill(std::move(skills));
}

void DeckMain::SelectField(const std::string& field, const std::string& tab) {
    if (const auto known = EnumValue<DeckFT>(field)) _Field->Show(static_cast<int>(*known));
    const bool isArena = field == EnumName(DeckFT::pvp);
    _Tabs->Owner().SetActive(!isArena);
    _ArenaTabs->Owner().SetActive(isArena);
    _Decks->Reposition();
    auto open = [&]<class E>(TabBar& tabs, E first) {
        auto change = [this, field](E chosen) { ChangeDeck(field, std::string(EnumName(chosen))); };
        tabs.Open<E>({this, change}, EnumValue<E>(tab).value_or(first));
        for (E each : EnumValues<E>())
            tabs.SetShown(each, door_.onlyTab.empty() || door_.onlyTab == EnumName(each));
    };
    isArena ? open(*_ArenaTabs, ArenaTab::deck1) : open(*_Tabs, DeckTab::deck1);
}

void DeckMain::ChangeDeck(const std::string& field, const std::string& tab) {
    SaveDeck();
    selectField_ = field;
    selectTab_ = tab;
    ShowTab();
}

std::shared_ptr<Data::sentry_slots> DeckMain::Tab() const {
    return Decks::Find(UserData::Instance()._DeckFields, selectField_, selectTab_);
}

void DeckMain::ShowTab() {
    _PetList->ClearSelectMark();
    const auto tab = Tab();
    if (!tab) {
        Log::Error("Deck is null!!");
        return _Arrangement->Clear();
    }
    // Servers that name no pet at all are in trouble, and the team is still there tomorrow.
    const auto& pets = UserData::Instance()._PetList;
    if (!pets.empty() && Decks::CleanUp(*tab, pets)) Edited();
    const DropDown::Choice* skill = _AreaSkill->Find(tab->areaSkillIdx);
    if (!skill || !skill->whyNot.empty()) {
        tab->areaSkillIdx = 0;
        Edited();
    }
    Draw();
}

void DeckMain::Draw() {
    const auto tab = Tab();
    if (!tab) return;
    _AreaSkill->Show(tab->areaSkillIdx);
    _Arrangement->Show(*tab);
    _PetList->ShowEntries(*tab);

    const UserData& user = UserData::Instance();
    const Decks::Load load = Decks::LoadOf(*tab, user._PetList);
    auto limit = [](int value, auto most) { return Format("{0}[C9C9F0]/{1}[-]", value, most); };
    _AttackPower->SetText(Format("{0:n0}", Decks::PowerOf(tab->slots, user._PetList)));
    _CostLimit->SetText(limit(load.cost, ToInt(user.summonerData->GetOri(Data::Abilitys::SAR))));
    _CountLimit->SetText(limit(load.count, user.summonerData->costConfigData->m_btbatchlimit));
}

void DeckMain::Edited() {
    constexpr float SINCE_LAST_CHANGE = 2;  // seconds
    UnsavedDecks::Mark(selectField_, selectTab_);
    CancelCall<&DeckMain::SaveInPassing>();
    CallAfter<&DeckMain::SaveInPassing>(SINCE_LAST_CHANGE, TimeKind::Unscaled);
}

// One that is refused then waits for the next change, or until the player leaves once more.
void DeckMain::SaveDeck() {
    CancelCall<&DeckMain::SaveInPassing>();
    UnsavedDecks::Save();
    HttpManager::SendPost(SendData{});  // what was saved in passing is no news that can wait any more
}

// Whoever closes the game in this window finds the new team, too.
void DeckMain::SaveInPassing() {
    UnsavedDecks::Save(LoadingOption::None);
}

void DeckMain::TouchPlace(int number) {
    const auto tab = Tab();
    if (!tab || ::Touch::Current().isRepeated) return;
    const std::shared_ptr<PetData> pet = _PetList->SelectedPet();
    const auto there = UserData::Instance().GetPetData(tab->slots[SlotKey(number)].m_petIdx);
    _PetList->ClearSelectMark();
    if (pet ? !CanAddPet(*pet, there.get()) : !there) return;
    DeleteDeckItem(number);
    if (pet) AddDeckItem(number, *pet);
    Draw();
    const UserData& user = UserData::Instance();
    const bool isSomebodyLeft = std::ranges::any_of(
        user._PetList, [&](const auto& entry) { return user.CouldJoin(*tab, *entry.second); });
    if (pet && isSomebodyLeft) ScreenHooks::ReachMoment(TourMoment::TeamPlaceTaken);
}

void DeckMain::DropPet() {
    if (const int place = _Arrangement->PlaceUnderFinger()) return TouchPlace(place);
    ShowFreePlaces();
    if (!ScreenHooks::IsGuided()) _PetList->ClearSelectMark();
}

void DeckMain::MovePet(int from, int to) {
    const auto tab = Tab();
    if (!tab) return;
    _PetList->ClearSelectMark();
    Decks::Exchange(*tab, from, to);
    for (const auto& [left, taken] : {std::pair(from, to), std::pair(to, from)})
        if (const auto pet = UserData::Instance().GetPetData(tab->slots[SlotKey(taken)].m_petIdx)) {
            pet->RemoveEntryDeck(selectField_, selectTab_, SlotKey(left));
            pet->AddEntryDeck(selectField_, selectTab_, SlotKey(taken));
        }
    Edited();
    Draw();
}

void DeckMain::TakeOut(int number) {
    _PetList->ClearSelectMark();
    DeleteDeckItem(number);
    Draw();
}

bool DeckMain::CanAddPet(const PetData& pet, const PetData* replaced) const {
    const Decks::Refusal refusal = UserData::Instance().CheckDeck(*Tab(), pet, replaced);
    if (refusal != Decks::Refusal::None) Refuse(REFUSALS[static_cast<size_t>(refusal)]);
    return refusal == Decks::Refusal::None;
}

void DeckMain::AddDeckItem(int number, PetData& pet) {
    Decks::Place(*Tab(), number, pet.uid());
    pet.AddEntryDeck(selectField_, selectTab_, SlotKey(number));
    Edited();
}

void DeckMain::DeleteDeckItem(int number) {
    const auto tab = Tab();
    const auto pet = UserData::Instance().GetPetData(tab->slots[SlotKey(number)].m_petIdx);
    if (!pet) return;
    pet->RemoveEntryDeck(selectField_, selectTab_, SlotKey(number));
    Decks::Remove(*tab, number);
    Edited();
}

void DeckMain::ResetDeckItem() {
    const auto tab = Tab();
    if (!tab) return;
    for (int number = 1; number <= static_cast<int>(tab->slots.size()); ++number) DeleteDeckItem(number);
    ShowTab();
}

void DeckMain::SetSelectAreaSkill(int skill) {
    const auto tab = Tab();
    if (!tab) return;
    tab->areaSkillIdx = skill;
    Edited();
    Draw();
    GuildUI::GuildQuestManager::DeckGuildSkillCheck(selectField_, skill);
}

void DeckMain::HandOver() const {
    if (!selectField_.empty()) TakeTeam(selectField_, selectTab_);
}

// Requests take no second touch until they are answered, and a refused one leaves the button as it was.
void DeckMain::OnClickBattleStart() {
    using Way = DeckDoor::Way;
    auto& arena = Colosseum::ColosseumManager::Instance();
    if (door_.way == Way::Arena && Data::GlobalData::Instance()->pvpTicket <= 0)
        return Tell("오류", "투기장 티켓이 부족합니다.");
    SaveDeck();
    HandOver();
    switch (door_.way) {
        case Way::Battle:
            return StartStageBattle(comingBattle);
        case Way::Field:
            return ResMgr::LoadZone();
        case Way::Arena:
            if (arena.isBot) return arena.SendPvpStart();
            if (arena.target_cidx > 0)
                HttpManager::SendPost(P_PVP_INFO{.target_cidx = arena.target_cidx}, LoadingOption::Full);
            return;
        case Way::Back:
            if (auto* top = World::Current().Find<TopUI::TopPanel>()) top->OnClickBack();
    }
}

}  // namespace DeckUI

#pragma once

#include <memory>
#include <string>

#include "screens/roster/deck/deck_door.h"
#include "ui/topbar/stack_window.h"

class ButtonFace;
class DropDown;
class Label;
class ModelStage;
class PetData;
class PriceLabel;
class TabBar;
class Table;
class UILabelLocalize;
namespace Data {
struct AppData;
struct sentry_slots;
}  // namespace Data

namespace DeckUI {

class Arrangement;
class DeckPetList;

// The player's teams. Every road into a battle leads through this window: it shows one tab of one deck field,
// lets the player place pets by two touches (the pet, then its place), and its main button starts what the
// window was opened for. Each tab is saved when the player leaves it, and a moment after its last change.
class DeckMain : public StackWindow {
public:
    // By a key of DeckFT and a tab; none is the first one.
    void Open(const std::string& key, const std::string& tab, bool isFieldChange, bool isAddBackStep);
    using StackWindow::Open;
    // The team that goes catching, or all teams.
    void Enter(WindowPage page) override;
    void Close() override;

    void ChangeDeck(const std::string& field, const std::string& tab);
    // Takes all pets out of the tab.
    void ResetDeckItem();
    void OnClickBattleStart();

    void Created() override;

private:
    std::string Title() const override { return "팀 관리"; }
    void Refresh() override;
    bool RefreshesWhileShown() const override { return true; }

    std::shared_ptr<Data::sentry_slots> Tab() const;
    // Until the player has chosen whom to take into the arena or a challenge, it is the team of the paths.
    // One that was emptied stays so.
    void FillFromPaths(bool Data::AppData::* isFilled);
    void RememberPets();
    void ShowSummoner();
    // Whom the team will meet in the arena.
    void ShowRival();
    void ListAreaSkills();
    // A field, and one of its tabs.
    void SelectField(const std::string& field, const std::string& tab);
    void ShowTab();
    void Draw();
    // The tab on show is another one now than the server knows.
    void Edited();
    void SaveDeck();
    void SaveInPassing();

    // The empty ones where the picked pet may go, or why there are none. It may also take somebody's place.
    void ShowFreePlaces();
    void TouchPlace(int number);
    // The picked pet, where the finger has come up.
    void DropPet();
    // Exchanges those who stand on two places.
    void MovePet(int from, int to);
    void TakeOut(int number);
    // Says why not.
    bool CanAddPet(const PetData& pet, const PetData* replaced) const;
    void AddDeckItem(int number, PetData& pet);
    void DeleteDeckItem(int number);
    void SetSelectAreaSkill(int skill);

    // The tab on show is that of the next battle.
    void HandOver() const;

    DeckDoor door_;
    std::string selectField_, selectTab_;

    Ref<Arrangement> _Arrangement;
    Ref<DeckPetList> _PetList;
    Ref<DropDown> _Field, _AreaSkill;
    Ref<TabBar> _Tabs, _ArenaTabs;
    Ref<Table> _Decks;  // the row of field and tabs
    Ref<ModelStage> _Summoner;
    Ref<Object> _RivalPlate;
    Ref<Label> _Rival, _AttackPower, _CostLimit, _CountLimit;
    Ref<UILabelLocalize> _HowTo;
    Ref<ButtonFace> _BattleStart;
    Ref<Table> _StartParts;  // its words, and what it takes
    Ref<Object> _Cost;
    Ref<PriceLabel> _Price;

    FIELDS(DeckMain, _Arrangement, _PetList, _Field, _AreaSkill, _Tabs, _ArenaTabs, _Decks, _Summoner,
           _RivalPlate, _Rival, _AttackPower, _CostLimit, _CountLimit, _HowTo, _BattleStart, _StartParts,
           _Cost, _Price)
    ACTIONS(DeckMain, ResetDeckItem, OnClickBattleStart)
};

}  // namespace DeckUI

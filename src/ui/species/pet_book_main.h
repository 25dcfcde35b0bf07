#pragma once

#include "data/tables/find_row.h"
#include "engine/record/enum_names.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "ui/menu/menu_window.h"

class ButtonFace;
class CellGrid;
class EvolutionInfoPopup;
class Label;
class PetBookInfoPopup;
class PetPortrait;
class TabBar;
namespace JsonData {
struct PetBookData;
}
namespace SummonerInfoUI {
class SortingPet;
}

// The tabs of the book. Their numbers are those of Grade and Elemental, but for the first, which lets
// everything through.
enum class BookGrade { All, NORMAL, RARE, UNIQUE, HERO, LEGEND, MYTHOLOGY };
ENUM_NAMES(BookGrade, {All, "전체"}, {NORMAL, "일반"}, {RARE, "희귀"}, {UNIQUE, "유일"}, {HERO, "영웅"},
           {LEGEND, "전설"}, {MYTHOLOGY, "신화"})
enum class BookElement { All, Earth, Water, Fire, Wind, Light, Dark, Abyss };
ENUM_NAMES(BookElement, All, Earth, Water, Fire, Wind, Light, Dark, Abyss)

// A species in the book.
class PetBookItem : public Component {
public:
    void SetPetBookItem(const JsonData::PetBookData& species);

private:
    Ref<PetPortrait> Portrait;
    Ref<Label> Name;

    FIELDS(PetBookItem, Portrait, Name)
};

// The book of all species, in a window over everything. It is made when it is opened first, and afterwards
// opens as it was left.
class PetBookMain : public Component, public MenuWindow {
public:
    static inline Ref<PetBookMain> current;
    // The scene has one.
    static bool IsThere();
    static Object* Find();
    static void Open();

    void Enter(WindowPage page) override;
    void Close();
    // By their number, or by their name.
    void BtnSorting();

private:
    void OpenThis();
    void ShowOrder();
    void OpenPetBookList();
    void ItemTouch(int index);

    Ref<TabBar> _Grades, _Elements;
    Ref<CellGrid> _List;
    Ref<SummonerInfoUI::SortingPet> SortingPet;
    Ref<ButtonFace> _SortingName;
    Ref<Label> _Petcount;
    Ref<::PetBookInfoPopup> PetBookInfoPopup;
    Ref<EvolutionInfoPopup> _EvolutionInfoPopup;
    std::vector<RowRef<JsonData::PetBookData>> shown_;
    bool isNew_ = true;

    FIELDS(PetBookMain, _Grades, _Elements, _List, SortingPet, _SortingName, _Petcount, PetBookInfoPopup,
           _EvolutionInfoPopup)
    ACTIONS(PetBookMain, Close, BtnSorting)
};

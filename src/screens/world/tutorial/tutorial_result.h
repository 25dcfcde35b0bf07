#pragma once

#include <array>

#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "screens/world/tutorial/capture_data.h"
#include "screens/world/tutorial/tutorial_rules.h"

class CardCell;
class Label;
class Sprite;
class UILabelLocalize;

// A stat on a creature's card, and whether it is better than the example of the book.
class TutorialStat : public Component {
public:
    void Show(const TutorialRules::StatOnCard& stat, bool isBook, bool isCompared);

private:
    Ref<Label> Stats, Poten;
    Ref<Sprite> PM;

    FIELDS(TutorialStat, Stats, Poten, PM)
};

// The card of a captured creature: who it is and what it was born with. A second card may show what the book
// says of its kind, or the one that it would take the place of.
class TutorialResult : public Component {
public:
    enum class ResultMode { Basic, Book, ChoiceNew, ChoiceOld };

    void Init(const JsonData::TutorialTable& table, const CaptureData& data, ResultMode mode);
    // Shows or hides it, and makes room for it beside the others.
    void Toggle();

private:
    Ref<UILabelLocalize> _Title, _Info, _Name;
    Ref<Label> _Grade;
    Ref<CardCell> _Portrate;
    Ref<Object> _Page;                   // of the book,
    std::array<Ref<Object>, 3> _OnPage;  // and where its example and the two elements stand there
    Ref<Sprite> _PotenRank, _GrowthRank;
    Ref<TutorialStat> STR, INT, CON, AGI, DEF;

    FIELDS(TutorialResult, _Title, _Info, _Name, _Grade, _Portrate, _Page, _OnPage, _PotenRank, _GrowthRank,
           STR, INT, CON, AGI, DEF)
};

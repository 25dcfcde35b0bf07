/*
 * Fills the card of a creature and its five stat lines. Init picks the headings by mode, draws the
 * portrait through TutorialItem::Show, and has TutorialRules::ReadStat work out the numbers and
 * ranks that TutorialStat::Show writes. Book mode shows the book's values and moves the portrait
 * onto the page, and Basic alone shows the arrows that compare the two.
 */
#include "screens/world/tutorial/tutorial_result.h"

#include "core/texts/text.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/world/tutorial/tutorial_item.h"
#include "ui/pets/pet_stat_line.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/card_cell.h"

COMPONENT(TutorialResult)
COMPONENT(TutorialStat)

namespace {

struct GradeText {
    const char* format;
    const char* word;
};
// The place in the list is the grade, so the order matters: grade 2 gives the third entry, 희귀, in
// its colour.
constexpr GradeText GRADES[] = {
    {"[ffffff]{0}[-]", "없음"}, {"[ABBBC4]{0}[-]", "일반"}, {"[72A137]{0}[-]", "희귀"},
    {"[166AD7]{0}[-]", "유일"}, {"[9C0CBD]{0}[-]", "영웅"}, {"[E12222]{0}[-]", "전설"},
    {"[E3CA15]{0}[-]", "신화"},
};

std::string GradeOf(int grade) {
    // A negative grade turns into a huge number here, so the one comparison below catches both
    // ends, and such a grade gives an empty text.
    const auto place = static_cast<size_t>(grade);
    return place < std::size(GRADES) ? Format(GRADES[place].format, DisplayText(GRADES[place].word)) : "";
}

struct Heading {
    const char* title;
    const char* info;
    const char* rank;  // sprite
};
constexpr Heading HEADINGS[] = {
    // by ResultMode
    {"포획 성공!", "신규 포획", "grade_q"},
    {"도감", "A급 예시", "grade_a"},
    {"신규", "신규 포획", "grade_q"},
    {"교체", "이전 포획", "grade_q"},
};

}  // namespace

// Outside the book a rank is written as a span, even when both ends are alike, as in "B ~ B". The
// arrow compares the rounded numbers, so a difference too small to be seen on the card counts as
// equal.
void TutorialStat::Show(const TutorialRules::StatOnCard& stat, bool isBook, bool isCompared) {
    Stats->SetText(std::to_string(isBook ? stat.book : stat.shown));
    Poten->SetText(isBook ? InColourOf("A", "A")
                          : InColourOf(stat.low, stat.low) + " ~ " + InColourOf(stat.high, stat.high));
    PM->Owner().SetActive(isCompared);
    PM->SetSpriteName(stat.shown > stat.book   ? "icon_stat_up"
                      : stat.shown < stat.book ? "icon_stat_dw"
                                               : "icon_stat_equ");
}

void TutorialResult::Init(const JsonData::TutorialTable& table, const CaptureData& data, ResultMode mode) {
    const JsonData::TutoPetData& pet = *data.petData;
    // There is no check on the range: a new ResultMode needs its own entry in HEADINGS, at the
    // same place.
    const Heading& heading = HEADINGS[static_cast<size_t>(mode)];
    const bool isBook = mode == ResultMode::Book;
    _Title->SetText(heading.title);
    _Info->SetText(heading.info);
    _Name->SetText(pet.strName);
    _Grade->SetText(GradeOf(pet.nPetGrade));
    TutorialItem::Show(*_Portrate, pet);
    _Page->SetActive(isBook);
    if (isBook) {
        Object& creature = _Portrate->Owner();
        // In the order of _OnPage: the creature, then its first and its second element. The two
        // are found by their paths below the portrait, so renaming them there breaks the book
        // page.
        Object* const parts[] = {&creature, creature.Find("Face/Element"),
                                 creature.Find("Face/SecondElement")};
        for (size_t i = 0; i < std::size(parts); ++i) {
            parts[i]->SetPosition(_OnPage[i]->Position());
            parts[i]->SetScale(_OnPage[i]->Scale());
        }
    }
    for (const Ref<Sprite>& rank : {_PotenRank, _GrowthRank}) rank->SetSpriteName(heading.rank);

    // Ties each line to its three numbers, so a new stat needs one more entry here. The line is
    // held by reference and lasts only as long as this call.
    const struct {
        const Ref<TutorialStat>& line;
        int base, book, potential;
    } stats[] = {{STR, pet.nStrength, pet.nStrengthBook, data.STR_P},
                 {INT, pet.nIntelligence, pet.nIntelligenceBook, data.INT_P},
                 {CON, pet.nConstitution, pet.nConstitutionBook, data.CON_P},
                 {AGI, pet.nAgile, pet.nAgileBook, data.AGI_P},
                 {DEF, pet.nDefence, pet.nDefenceBook, data.DEF_P}};
    for (const auto& [line, base, book, potential] : stats)
        line->Show(TutorialRules::ReadStat(table.PetPotenGrade, static_cast<float>(base),
                                           static_cast<float>(book), static_cast<float>(potential)),
                   isBook, mode == ResultMode::Basic);
}

void TutorialResult::Toggle() {
    Owner().SetActive(!Owner().ActiveSelf());
    // After the switch, so that the row is laid out with the card's new state.
    if (auto* row = Owner().GetAbove<ChildLayout>()) row->Reposition();
}

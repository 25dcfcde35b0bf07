#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/kinds.h"
#include "core/notices.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;
class ModelStage;
class PetData;
class PictureMark;
class Sprite;
class Widget;
namespace Data {
class ItemDataBase;
}

// A creature or a thing that a question is about; or a line that says it: picture, name and figure.
struct Subject {
    explicit Subject(const PetData& pet);
    explicit Subject(const Data::ItemDataBase& item);
    // Whatever LookOf knows: a thing, or with a figure a line.
    Subject(Data::ITEM_TYPE kind, int number, std::string figure = "");
    // Without a name it is a thing. Texts are display texts already.
    Subject(std::string atlas, std::string icon, std::string name = "", std::string figure = "");

    int grade = 0;
    int creature = 0;         // its model; 0: a thing, or a line
    std::string atlas, icon;  // of these
    std::string mark;         // tells it from the creature itself, if it needs one
    std::string name, figure;
};
using Subjects = std::vector<Subject>;

// Of a list of pointers to pets or items.
template <class List>
Subjects AllOf(const List& list) {
    Subjects all;
    for (const auto& each : list)
        if (each) all.emplace_back(*each);
    return all;
}

// The same as Ask, showing what is asked about: AskAbout(AllOf(pets), "소환수 판매", "...", ok), or
// AskAbout({{"Stats", "STR", "힘", "12 → 15"}}, ...).
void AskAbout(Subjects subjects, std::string_view title, std::string_view question, PopupCallback ok);

// Shows in a PopupWindow what its question is about: creatures on their feet in the evening, or things on a
// counter, at most three of them, the rarest; or up to five lines. And how many more there are.
class AskedAbout : public Component {
public:
    // None: it takes no room.
    void Show(Subjects subjects);

    void Hidden() override;

private:
    // How many of them.
    size_t ShowPictures(const Subjects& subjects);
    size_t ShowLines(const Subjects& subjects);

    Ref<Object> _Evening, _Counter;
    std::vector<Ref<ModelStage>> _Creatures;
    std::vector<Ref<Sprite>> _Things;
    std::vector<Ref<PictureMark>> _Marks;  // on these
    Ref<Widget> _Well;                     // the ground of lines
    std::vector<Ref<Widget>> _Lines;
    std::vector<Ref<Sprite>> _Pictures;
    std::vector<Ref<PictureMark>> _LineMarks;
    std::vector<Ref<Label>> _Names, _Figures;
    Ref<Object> _Plate;
    Ref<Label> _More;

    FIELDS(AskedAbout, _Evening, _Counter, _Creatures, _Things, _Marks, _Well, _Lines, _Pictures, _LineMarks,
           _Names, _Figures, _Plate, _More)
};

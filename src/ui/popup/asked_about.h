#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/notices.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Label;
class ModelStage;
class PetData;
class Sprite;
namespace Data {
class ItemDataBase;
}

// A creature or a thing that a question is about.
struct Subject {
    explicit Subject(const PetData& pet);
    explicit Subject(const Data::ItemDataBase& item);

    int grade = 0;
    int creature = 0;         // its model; 0: a thing
    std::string atlas, icon;  // of a thing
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

// The same as Ask, with a picture of what is asked about: AskAbout(AllOf(pets), "소환수 판매", "...", ok).
void AskAbout(Subjects subjects, std::string_view title, std::string_view question, PopupCallback ok);

// Shows in a PopupWindow what its question is about: creatures on their feet in the evening, or things on a
// counter. At most three of them, the rarest, and how many more there are.
class AskedAbout : public Component {
public:
    // None: it takes no room.
    void Show(Subjects subjects);

    void Hidden() override;

private:
    Ref<Object> _Evening, _Counter;
    std::vector<Ref<ModelStage>> _Creatures;
    std::vector<Ref<Sprite>> _Things;
    Ref<Object> _Plate;
    Ref<Label> _More;

    FIELDS(AskedAbout, _Evening, _Counter, _Creatures, _Things, _Plate, _More)
};

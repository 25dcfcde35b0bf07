#include "ui/popup/asked_about.h"

#include <algorithm>

#include "core/texts/text.h"
#include "data/looks/look.h"
#include "data/model/items/item_data.h"
#include "data/model/pets/pet_data.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/popup/popup_panel.h"

COMPONENT(AskedAbout)

Subject::Subject(const PetData& pet) : grade(pet.grade), creature(pet.model_idx) {}

Subject::Subject(const Data::ItemDataBase& item)
    : grade(item.GetGrade()), atlas(AtlasOf(item.GetItemType(), item.GetIcon())), icon(item.GetIcon()) {}

void AskAbout(Subjects subjects, std::string_view title, std::string_view question, PopupCallback ok) {
    if (!PopupPanel::current) return;
    PopupPanel::current->Show(PopupPanel::PopupType::OkCancel, DisplayText(title), DisplayText(question),
                              std::move(ok), {}, std::move(subjects));
}

void AskedAbout::Show(Subjects subjects) {
    constexpr float HEIGHT = 200, WIDTH = 544, LARGEST_STEP = 208;
    Owner().Get<Widget>()->SetHeight(subjects.empty() ? 0 : HEIGHT);
    Owner().SetActive(!subjects.empty());
    if (subjects.empty()) return;

    std::ranges::stable_sort(subjects, std::greater(), &Subject::grade);
    const bool areCreatures = subjects[0].creature > 0;
    _Evening->SetActive(areCreatures);
    _Counter->SetActive(!areCreatures);
    const size_t shown = std::min(subjects.size(), _Things.size());
    const float step = std::min(LARGEST_STEP, WIDTH / static_cast<float>(shown));
    for (size_t i = 0; i < _Things.size(); ++i) {
        Object& creature = _Creatures[i]->Owner();
        Object& thing = _Things[i]->Owner();
        creature.SetActive(areCreatures && i < shown);
        thing.SetActive(!areCreatures && i < shown);
        if (i >= shown) continue;
        const float x = (static_cast<float>(i) - static_cast<float>(shown - 1) / 2) * step;
        for (Object* each : {&creature, &thing}) each->SetPosition({x, each->Position().y, 0});
        if (areCreatures) {
            _Creatures[i]->SetFoot(std::to_string(subjects[i].grade));
            _Creatures[i]->ShowPet(subjects[i].creature);
        } else {
            _Things[i]->SetSprite(subjects[i].atlas, subjects[i].icon);
        }
    }
    _Plate->SetActive(subjects.size() > shown);
    _More->SetText(Format("+{0}", subjects.size() - shown));
}

void AskedAbout::Hidden() {
    for (const Ref<ModelStage>& creature : _Creatures)
        if (creature) creature->Clear();
}

/*
 * Turns pets, items and plain texts into Subjects and lays them out inside a popup. AskAbout hands
 * the list to the current PopupPanel; Show sorts it by grade and chooses between pictures and
 * lines by whether the first subject has a name. ShowPictures and ShowLines each return how many
 * they placed, from which Show works out the number left over.
 */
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
#include "ui/pieces/picture_mark.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/popup/popup_panel.h"

COMPONENT(AskedAbout)

Subject::Subject(const PetData& pet) : grade(pet.grade), creature(pet.model_idx) {}

Subject::Subject(const Data::ItemDataBase& item)
    : grade(item.GetGrade()),
      atlas(AtlasOf(item.GetItemType(), item.GetIcon())),
      icon(item.GetIcon()),
      mark(MarkOf(item.GetItemType())) {}

Subject::Subject(Data::ITEM_TYPE kind, int number, std::string figure) : figure(std::move(figure)) {
    const Look look = LookOf(kind, number).value_or(Look());
    atlas = look.atlas;
    icon = look.icon;
    mark = look.mark;
    // The name is what makes it a line, so it stays empty without a figure. this-> is needed
    // because the parameter of the same name has been moved from.
    if (!this->figure.empty()) name = look.name;
}

Subject::Subject(std::string atlas, std::string icon, std::string name, std::string figure)
    : atlas(std::move(atlas)), icon(std::move(icon)), name(std::move(name)), figure(std::move(figure)) {}

void AskAbout(Subjects subjects, std::string_view title, std::string_view question, PopupCallback ok) {
    // Without a panel nothing is asked, and ok is dropped uncalled.
    if (!PopupPanel::current) return;
    PopupPanel::current->Show(PopupPanel::PopupType::OkCancel, DisplayText(title), DisplayText(question),
                              std::move(ok), {}, std::move(subjects));
}

void AskedAbout::Show(Subjects subjects) {
    // Highest grade first, so that what is left out is the least rare. Equal grades keep the
    // caller's order, as do lines, whose grade stays 0.
    std::ranges::stable_sort(subjects, std::greater(), &Subject::grade);
    const bool areLines = !subjects.empty() && !subjects[0].name.empty();
    // Both run every time, one of them with an empty list: that is how the half not needed hides
    // what an earlier question left on show.
    const size_t shown =
        ShowPictures(areLines ? Subjects() : subjects) + ShowLines(areLines ? subjects : Subjects());
    _Plate->SetActive(subjects.size() > shown);
    _More->SetText(Format("+{0}", subjects.size() - shown));
    Owner().SetActive(!subjects.empty());
    if (subjects.empty()) Owner().Get<Widget>()->SetHeight(0);
}

size_t AskedAbout::ShowPictures(const Subjects& subjects) {
    constexpr float LARGEST_STEP = 208;
    auto* room = Owner().Get<Widget>();
    const bool areCreatures = !subjects.empty() && subjects[0].creature > 0;
    _Evening->SetActive(areCreatures);
    _Counter->SetActive(!subjects.empty() && !areCreatures);
    const size_t shown = std::min(subjects.size(), _Things.size());
    // In a room 540 wide three stand 180 apart; two would get 270 each and are held to 208.
    const float step = std::min(LARGEST_STEP, room->Width() / static_cast<float>(std::max<size_t>(shown, 1)));
    for (size_t i = 0; i < _Things.size(); ++i) {
        Object& creature = _Creatures[i]->Owner();
        Object& thing = _Things[i]->Owner();
        creature.SetActive(areCreatures && i < shown);
        thing.SetActive(!areCreatures && i < shown);
        if (i >= shown) continue;
        // Centres the row on 0: three at a step of 180 stand at -180, 0 and 180.
        const float x = (static_cast<float>(i) - static_cast<float>(shown - 1) / 2) * step;
        for (Object* each : {&creature, &thing}) each->SetPosition({x, each->Position().y, 0});
        if (areCreatures) {
            _Creatures[i]->SetFoot(std::to_string(subjects[i].grade));
            _Creatures[i]->ShowPet(subjects[i].creature);
        } else {
            _Things[i]->SetSprite(subjects[i].atlas, subjects[i].icon);
            _Marks[i]->Show(subjects[i].mark);
        }
    }
    // Left alone when nothing is shown, since the height is then for ShowLines or Show to set.
    if (shown > 0) room->SetHeight(_Evening->Get<Widget>()->Height());
    return shown;
}

// One alone is large. Where there are too many, the last line's place is for how many more.
size_t AskedAbout::ShowLines(const Subjects& subjects) {
    constexpr float LARGEST = 88, FREE = 3, EDGE = 5;
    constexpr float WIDTH = 512, GAPS = 28;  // of all that stands in a line, and between its parts
    const size_t places = std::min(subjects.size(), _Lines.size());
    // With five line widgets and seven subjects, places is 5 and shown is 4, so the plate reads
    // +3.
    const size_t shown = subjects.size() > places ? places - 1 : places;
    const float step =
        std::max(_Lines[0]->Height(), LARGEST / static_cast<float>(std::max<size_t>(places, 1)));
    const float height = step * static_cast<float>(places);
    _Well->Owner().SetActive(shown > 0);
    for (size_t i = 0; i < _Lines.size(); ++i) {
        _Lines[i]->Owner().SetActive(i < shown);
        if (i >= shown) continue;
        _Lines[i]->Owner().SetPosition({0, height / 2 - (static_cast<float>(i) + 0.5f) * step, 0});
        _Pictures[i]->SetSprite(subjects[i].atlas, subjects[i].icon);
        const float picture = step - 2 * FREE;
        _Pictures[i]->SetSize(Vec2(picture));
        _LineMarks[i]->Show(subjects[i].mark);
        _Figures[i]->SetText(subjects[i].figure);
        // The figure's text has to be set before this, because its width is taken off the name's:
        // with a picture of 38 and a figure of 60, 386 are left.
        _Names[i]->SetWidth(WIDTH - picture - GAPS - _Figures[i]->Width());
        _Names[i]->SetText(subjects[i].name);
    }
    if (shown > 0)
        for (Widget* around : {_Well.get(), Owner().Get<Widget>()}) around->SetHeight(height + 2 * EDGE);
    return shown;
}

void AskedAbout::Hidden() {
    for (const Ref<ModelStage>& creature : _Creatures)
        if (creature) creature->Clear();
}

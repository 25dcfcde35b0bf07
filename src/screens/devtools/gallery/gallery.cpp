/*
 * Runs a tabbed demo scene in one of two languages. The tab bar calls ShowPage, which shows one
 * page, hides the others and translates its texts by the shared isKorean flag. Translating
 * replaces the two-language text with the chosen half, so a page keeps the language it was first
 * shown in; SetLanguage therefore has to come before the scene starts.
 */
#include "screens/devtools/gallery/gallery.h"

#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/list/text_list.h"
#include "engine/toolkit/touch/input_field.h"
#include "engine/toolkit/widget/label.h"
#include "engine/toolkit/widget/sprite.h"
#include "screens/devtools/open_scene.h"
#include "screens/devtools/popups/popup_samples.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/list/tab_bar.h"

COMPONENT(Gallery)

namespace {

constexpr int CELLS = 1000;

struct Creature {
    const char* atlas;
    const char* face;
};
constexpr Creature CREATURES[] = {{"100", "100122"}, {"101", "101012"}, {"106", "106021"},
                                  {"100", "100133"}, {"112", "112011"}, {"102", "102012"}};

bool isKorean = true;

// Splits at the first bar: "A|B" gives "A" in Korean and "B" otherwise. Text without a bar comes
// back whole, so translating a page again each time it is shown changes nothing.
std::string InLanguage(const std::string& both) {
    const size_t bar = both.find('|');
    if (bar == std::string::npos) return both;
    return isKorean ? both.substr(0, bar) : both.substr(bar + 1);
}

void Translate(const Object& page) {
    for (Label* label : page.GetAllBelow<Label>(true)) {
        const std::string text = InLanguage(label->Text());
        if (auto* localized = dynamic_cast<UILabelLocalize*>(label))
            localized->SetText(text);
        else
            label->SetText(text);
    }
    for (InputField* field : page.GetAllBelow<InputField>(true)) field->SetHint(InLanguage(field->Hint()));
}

void FillCells(Grid* grid, const Template* cell, int count) {
    if (!grid || !cell) return;
    for (int i = 0; i < count; ++i) {
        Object& made = Object::Instantiate(*cell, &grid->Owner());
        // Pictures repeat every six cells and frames every five: cell 7 takes picture 1 of the
        // table and frame 3.
        const Creature& creature = CREATURES[static_cast<size_t>(i) % std::size(CREATURES)];
        if (Object* icon = made.Find("Icon")) icon->Get<Sprite>()->SetSprite(creature.atlas, creature.face);
        if (Object* frame = made.Find("Frame"))
            frame->Get<Sprite>()->SetSpriteName(Format("Itemframe_{0}", i % 5 + 1));
        if (Object* number = made.Find("Number")) number->Get<Label>()->SetText(Format("x{0:n0}", i + 1));
        made.Get<Sprite>()->SetSpriteName(Format("Chabg_{0}", i % 5 + 1));
        grid->Reposition();
    }
}

}  // namespace

void Gallery::Open() {
    OpenDeveloperScene("scene/gallery", "Gallery");
}

void Gallery::SetLanguage(bool korean) {
    isKorean = korean;
    PopupSamples::SetLanguage(korean ? "KO" : "EN");
}

void Gallery::Started() {
    _Tabs->Open<Page>({this, &Gallery::ShowPage});
    // The bar's own captions need this call, since ShowPage translates only the page it shows.
    Translate(_Tabs->Owner());
    FillCells(_Cells.get(), cell.get(), CELLS);
    FillCells(_Pets.get(), cell.get(), 20);
    for (const char* line :
         {"[url=sample][EDDB98]하린 :[-][/url] 오늘 저녁 버섯 수프 어때요?|"
          "[url=sample][EDDB98]Harin :[-][/url] Mushroom soup tonight?",
          "[url=sample][EDDB98]오동 :[-][/url] [8FD6FF]좋지![-] 알도 곧 깨어날 것 같구나.|"
          "[url=sample][EDDB98]Odong :[-][/url] [8FD6FF]Yes![-] And the egg will hatch soon.",
          "[58C17A]여우가 레벨 25가 되었습니다.[-]|[58C17A]Your fox has reached level 25.[-]"})
        _Chat->Add(InLanguage(line));
}

void Gallery::Choose(Page page) {
    _Tabs->Choose(page);
}

void Gallery::ShowPage(Page page) {
    _Evening->SetActive(page != Page::Stage);
    // The page's enum value is its index, so the scene must list _Pages in the enum's order, with
    // an entry for every page.
    for (size_t i = 0; i < _Pages.size(); ++i) _Pages[i]->SetActive(i == static_cast<size_t>(page));
    Translate(*_Pages[static_cast<size_t>(page)]);
}

void Gallery::OnCount() {
    _Count->SetText(Format("{0:n0}", ++count_));
}

void Gallery::OnVolume(float value) {
    _Volume->SetText(Format("{0:p0}", value));
}

void Gallery::OnChat(std::string line) {
    if (!line.empty()) _Chat->Add("[FFFFFF]" + line);
}

void Gallery::OnDrag(Object& dragged) {
    // Only x and y follow the touch; z is kept, so the object stays at its depth.
    dragged.SetWorldPosition(Vec3(Touch::Current().place, dragged.WorldPosition().z));
}

void Gallery::OnDrop(Object& dropped) {
    // These positions are relative to the parent, unlike the world position in OnDrag, so slots
    // and dragged objects need a common parent.
    auto distance = [&](const Object& slot) { return glm::distance(slot.Position(), dropped.Position()); };
    Object* nearest = nullptr;
    // The comparison is strict, so the earlier slot wins a tie. Without slots the object stays
    // where it was dropped.
    for (const Ref<Object>& slot : _Slots)
        if (!nearest || distance(*slot) < distance(*nearest)) nearest = slot.get();
    if (nearest) dropped.SetPosition(nearest->Position());
}

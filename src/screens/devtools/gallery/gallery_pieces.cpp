/*
 * Fills a page of sample pieces: gauges, prices, fields, list states and cells with marks. Started
 * sets the contents that stay, and Shown starts what moves, which is the delayed writing and the
 * swinging gauge. ShowCells builds its cells from the shared samples and then overrides single
 * values, so its order of calls matters.
 */
#include "screens/devtools/gallery/gallery_pieces.h"

#include "core/global/global_data.h"
#include "engine/scene/object.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/touch/input_field.h"
#include "screens/devtools/gallery/sample_popup.h"
#include "screens/devtools/gallery/sample_things.h"
#include "ui/notices/toast_message.h"
#include "ui/pieces/field_look.h"
#include "ui/pieces/list/list_state.h"
#include "ui/pieces/price_label.h"
#include "ui/pieces/values/gauge_bar.h"
#include "ui/pieces/values/red_dot.h"

COMPONENT(GalleryPieces)

using Mark = CardCell::Mark;

void GalleryPieces::Shown() {
    CallAfter<&GalleryPieces::Write>(0.1f);
    _Scroll->ResetPosition();
    _Life->Set(0.82f);
    CallEvery<&GalleryPieces::Wound>(0.35f, 1);
}

void GalleryPieces::Write() {
    _Written->StartWriting();
}

// Up and down for ever, so that the trail can be seen.
void GalleryPieces::Wound() {
    // The threshold lies between both values, so each call flips the gauge: 0.82 falls to 0.5, and
    // 0.5 goes back up to 0.82.
    _Life->Set(_Life->Value() > 0.7f ? 0.5f : 0.82f);
}

void GalleryPieces::Started() {
    ShowCells();
    _Exp->Show(72, 100, "72%");
    _Dot->SetCount(12);
    // A price of 0 can always be paid and 300 million hardly ever, so both looks of the label
    // show.
    _Enough->ShowPrice(Data::ITEM_TYPE::GOLD, 0);
    _Short->ShowPrice(Data::ITEM_TYPE::CRISTAL, 300'000'000);
    _Refused->SetRefused(true);
    // The scene must list at least three entries, in this order: empty, loading, locked.
    _ListStates[0]->ShowEmpty("");
    _ListStates[1]->ShowLoading();
    _ListStates[2]->ShowLocked("소환술사 레벨 12에 열려요.");
}

void GalleryPieces::ShowCells() {
    constexpr float STEP = 118;
    auto make = [](Ref<Object>& row, const TemplateRef& layout, int place, int line = 0) -> CardCell& {
        Object& made = Object::Instantiate(*layout, row.get());
        made.SetPosition({STEP * static_cast<float>(place), -142 * static_cast<float>(line), 0});
        return *made.Get<CardCell>();
    };
    for (int i = 0; i < 6; ++i) {
        CardCell& cell = make(_Things, thing, i);
        ShowSampleThing(cell, 2, i + 4);
        // Has to follow ShowSampleThing, which sets a grade and a count of its own: the numbers 4
        // to 9 would give only grades 6 and 5.
        cell.SetGrade(i + 1);
        cell.HideCount();
        cell.SetTier(i + 1);
        CardCell& friendly = make(_Creatures, creature, i);
        ShowSampleCreature(friendly, i);
        if (i == 2) friendly.SetTeam("1");
        friendly.Set(Mark::Disabled, i == 4);
        friendly.Set(Mark::Selected, i == 5);
    }

    auto state = [&](int place, int line, int kind, int number, int grade) -> CardCell& {
        CardCell& cell = make(_States, thing, place, line);
        // A negative number asks for a cell without contents, and the grade is then ignored.
        if (number < 0) return cell;
        ShowSampleThing(cell, kind, number);
        cell.SetGrade(grade);
        return cell;
    };
    CardCell& worn = state(0, 0, 0, 0, 3);
    worn.SetEnhancement(12);
    worn.Set(Mark::Worn, true);
    worn.Set(Mark::Locked, true);
    state(1, 0, 2, 6, 4).Set(Mark::New, true);
    state(2, 0, 1, 2, 2).Set(Mark::Ticked, true);
    CardCell& selected = state(3, 0, 0, 2, 4);
    selected.SetTier(4);
    selected.Set(Mark::Selected, true);
    state(0, 1, 0, 1, 2).Set(Mark::Disabled, true);
    state(1, 1, 0, -1, 1);
    state(2, 1, 0, -1, 1).Set(Mark::ToFill, true);
}

void GalleryPieces::OnToast() {
    _Toasts->AddMessage("우편함에서 보상을 확인 하세요.", {});
}

void GalleryPieces::OpenPopup() {
    _Popup->Open();
}

void GalleryPieces::ClosePopup() {
    _Popup->Close();
}

bool GalleryPieces::ScrollOn() {
    const Vec3 before = _Scroll->ScrollPosition();
    _Scroll->SetScrollPosition(before + Vec3(0, _Scroll->ViewSize().y, 0));
    _Scroll->RestrictWithinBounds();
    // Scrolls a whole view and lets the bounds pull it back, then sees what is left of the step.
    // With 200 units remaining it moves 200 and returns true, and the next call moves 0 and
    // returns false. The margin of 1 keeps rounding from counting as movement.
    return _Scroll->ScrollPosition().y > before.y + 1;
}

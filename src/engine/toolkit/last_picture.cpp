/*
 * Takes over the draw lists that the panels below an object showed last and keeps with each the
 * matrix, alpha, clip, fade and depth it had then. Show and the two methods for depth compute from
 * these kept values and write to the lists, so calling them again in each frame adds nothing up.
 */
#include "engine/toolkit/last_picture.h"

#include <algorithm>

#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/panel.h"

namespace {
constexpr int PLACES = 1'000'000;  // more than there are panels
}

void LastPicture::Take(const Object& object) {
    sheets_.clear();
    for (const Panel* panel : object.GetAllBelow<Panel>(true))
        for (std::unique_ptr<DrawList>& list : panel->Content().TakeLastSeen()) {
            list->SetShown(true);
            // The reference outlives the move of the pointer: the list itself stays where it is on
            // the heap.
            const DrawList& seen = *list;
            sheets_.push_back({std::move(list), seen.Matrix(), seen.Alpha(), seen.Clip(), seen.Fade(),
                               seen.Depth(), seen.PlaceInDepth()});
        }
}

void LastPicture::Show(float alpha, Vec2 way) {
    const Vec2 moved = way * Screen::UNITS_PER_PIXEL;
    for (Sheet& sheet : sheets_) {
        Mat4 matrix = sheet.matrix;
        matrix[3] += Vec4(moved, 0, 0);
        sheet.list->SetMatrix(matrix);
        sheet.list->SetAlpha(sheet.alpha * alpha);
        if (sheet.clip) sheet.list->SetClip(Rect{sheet.clip->min + moved, sheet.clip->max + moved});
        const auto& [place, width] = sheet.fade;
        sheet.list->SetFade({{place.min + moved, place.max + moved}, width});
    }
}

void LastPicture::PutAbove() {
    for (Sheet& sheet : sheets_) sheet.list->SetDepth(sheet.depth, sheet.place + PLACES);
}

void LastPicture::PutBelow(int depth) {
    for (Sheet& sheet : sheets_) sheet.list->SetDepth(std::min(sheet.depth, depth), sheet.place - PLACES);
}

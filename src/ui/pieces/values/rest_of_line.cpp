/*
 * Gives the left label the width that the right one leaves, or moves the two apart onto lines of
 * their own. Created asks both labels, and the row around the left one, to report their size, and
 * Resized works out everything anew.
 */
#include "ui/pieces/values/rest_of_line.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/label.h"

COMPONENT(RestOfLine)

namespace {

// What stands in the line itself: a label, or the row that it belongs to.
Object& InLine(const Ref<Label>& label, const Object& line) {
    // The label has to lie somewhere below `line`, as the climb has no other end.
    Object* each = &label->Owner();
    while (each->Parent() != &line) each = each->Parent();
    return *each;
}

}  // namespace

void RestOfLine::Created() {
    left->TellSizeTo(*this);
    right->TellSizeTo(*this);
    if (auto* row = left->Owner().Parent()->Get<ChildLayout>()) row->TellSizeTo(*this);
}

void RestOfLine::Resized() {
    constexpr float GAP = 7;
    const auto* line = Owner().Get<Widget>();
    const Vec3 end = right->Owner().Position();
    const float width = end.x - PlaceBelow(left->Owner(), Owner())(left->LocalRect().min).x;
    const float rest = width - right->Size().x - GAP, letters = left->FontSize();
    // With letters of 20, a width of 300 and 100 for the right text, the rest is 193. A left text
    // of 220 then gets its own line if the height is at least 40: the left one moves up by 10, the
    // right one down by 10.
    const bool areApart = line && line->Height() >= 2 * letters && left->WholeWidth() > rest;
    const float y = areApart ? letters / 2 : 0;
    Object& start = InLine(left, Owner());
    start.SetPosition({start.Position().x, y, start.Position().z});
    right->Owner().SetPosition({end.x, -y, end.z});
    left->SetWidth(std::max(areApart ? width : rest, 0.0f));
}

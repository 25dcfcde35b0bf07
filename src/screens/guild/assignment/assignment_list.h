#pragma once

#include <vector>

#include "data/model/progress/assignments.h"
#include "engine/layout/template.h"
#include "engine/maths.h"
#include "engine/record/fields.h"
#include "engine/record/ordered_map.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"

class LinkLine;
class RedDot;
class Sprite;
class UILabelLocalize;
class Widget;
namespace JsonData {
struct AssignmentListData;
}

namespace AssignmentUI {

// An assignment on the board.
class AssignmentSlot : public Component {
public:
    void Init(const JsonData::AssignmentListData& row);
    void SetLook(AssignmentLook look, bool hasReward);

private:
    Ref<Sprite> _Sticker, _Icon;
    Ref<UILabelLocalize> _Name;
    Ref<Object> _Block, _Clear;
    Ref<RedDot> _Dot;

    FIELDS(AssignmentSlot, _Sticker, _Icon, _Name, _Block, _Clear, _Dot)
};

// The board of a chapter: its assignments on a grid, each joined by an elbow to those that follow it.
class AssignmentList : public Component {
public:
    static constexpr float WIDTH = 170, HEIGHT = 110;  // of a column and a row
    static constexpr float EDGE = 80;                  // beside the first and the last one

    void InitAssignmentList(int assignmentGroup);
    // The same board, after something on it has changed.
    void RefreshIcon();
    Event<int> touched;  // the assignment

    static Vec2 ConvertIndexToPosition(int x, int y) {
        return {static_cast<float>(x) * WIDTH + EDGE, static_cast<float>(y) * HEIGHT - 150};
    }

private:
    AssignmentSlot* SetAssignmentIcon(const JsonData::AssignmentListData& row);
    void InitLine(int assignmentGroup);
    void LinkAssignmentList(Vec2 from, Vec2 to);
    void DrawLine(Vec2 from, Vec2 to);

    TemplateRef copyObj, lineObj;
    Ref<Object> iconParent, lineParent;
    Ref<Widget> _Area;  // as wide as the board, for the finger that moves it
    OrderedMap<int, Ref<AssignmentSlot>> slotList_;
    std::vector<Ref<LinkLine>> lines_;
    size_t lineCount_ = 0;  // those in use
    int curAssignmentGroup_ = 0;

    FIELDS(AssignmentList, copyObj, lineObj, iconParent, lineParent, _Area)
};

}  // namespace AssignmentUI

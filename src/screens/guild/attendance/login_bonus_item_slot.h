#pragma once

#include <string>

#include "core/kinds.h"
#include "data/model/progress/attendance.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class CellGrid;
class ItemPortrait;
class Label;

namespace LoginBonusUI {

enum class LOGIN_REWARD_GROUP { DAILY = 1, NEW = 2, TIME = 3 };

// The day at which a card of days stands, and whether its gift has been taken.
struct Attendance {
    int day = 0;
    bool isTaken = false;
};
Attendance AttendanceIn(LOGIN_REWARD_GROUP group);

// Something to take, as the tables of gifts name it.
struct Gift {
    int type = 0, item = 0, count = 0;
};
void ShowGift(ItemPortrait& cell, const Gift& gift);

// A gift on a card: for which day or time, and whether it has been taken.
class LoginBonusItemSlot : public Component {
public:
    void SetLoginBonusItemSlot(const std::string& when, const Gift& gift, GiftMarks marks);
    // A touch tells what it is, unless it takes a gift.
    void ExplainGift(bool isExplained);

private:
    Ref<ItemPortrait> _Portrait;
    Ref<Label> _DayLabel;
    Ref<Object> _RecvMark, _RecvEffect;

    FIELDS(LoginBonusItemSlot, _Portrait, _DayLabel, _RecvMark, _RecvEffect)
};

// Writes all gifts of a group into a card.
void FillLoginBonusList(CellGrid& list, LOGIN_REWARD_GROUP group);

}  // namespace LoginBonusUI

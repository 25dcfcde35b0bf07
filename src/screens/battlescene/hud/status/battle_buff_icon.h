#pragma once

#include <vector>

#include "engine/layout/template.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Sprite;
class TargetBase;
struct BuffIconStr;

// The small mark of a condition on its coloured ground.
class BuffIcon : public Component {
public:
    void Show(const BuffIconStr& look);

private:
    Ref<Sprite> bg, icon;

    FIELDS(BuffIcon, bg, icon)
};

// The conditions on a unit, in a grid beside its head or in its panel: <Use layout="BuffIcons"
// field="_BuffIcon"/>
class BattleBuffIcon : public Component {
public:
    void SetBuffIcon(const TargetBase& target);

private:
    TemplateRef icon;
    std::vector<Ref<BuffIcon>> _Icons;  // kept when they are not needed

    FIELDS(BattleBuffIcon, icon)
};

#include "screens/battlescene/hud/course/stage_info.h"

#include <algorithm>

#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/widget/widget.h"
#include "screens/battlescene/hud/course/wave_display.h"
#include "ui/pieces/label_localize.h"

COMPONENT(StageInfo)

void StageInfo::Show(const std::string& stage, int wave, int maxWaves) {
    constexpr float SIDES = 44;
    constexpr float MOST_LEFT = -212;  // from the middle; further left stands the summoner's panel
    _StageName->SetText(stage);
    // It would end with dots where it cannot be made as small as that.
    _StageName->SetOverflow(Label::Overflow::Shrink);
    const float fitting = _StageName->FontSize() * _StageName->GivenWidth() / _StageName->WholeWidth();
    if (fitting < _StageName->FittingSize() - 0.1f) _StageName->SetOverflow(Label::Overflow::Wrap);
    _WaveDisplay->ShowWave(wave, maxWaves);
    auto* plate = Owner().Get<Widget>();
    if (!plate) return;
    _Row->Reposition();
    const float width = _Row->Bounds().Size().x + SIDES;
    plate->SetWidth(width);
    Owner().SetPosition({std::max(MOST_LEFT + width / 2, 0.0f), Owner().Position().y, 0});
}

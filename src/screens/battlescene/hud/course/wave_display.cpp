/*
 * Spreads the waves of a battle over a fixed row of marks and hides those that are left over.
 */
#include "screens/battlescene/hud/course/wave_display.h"

#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/tween/component_tween.h"

COMPONENT(WaveMark)
COMPONENT(WaveDisplay)

void WaveMark::Show(State state) {
    offObj->SetActive(state != State::Passed);
    onObj->Owner().SetActive(state != State::Later);
    // Done in each state, so that a mark whose wave has passed does not stay in the middle of a
    // pulse.
    onObj->Stop();
    onObj->ResetToStart();
    if (state == State::Present) onObj->PlayForward();
}

void WaveDisplay::ShowWave(int wave, int maxWaves) {
    for (int i = 0; i < static_cast<int>(_WaveObj.size()); ++i) {
        const Ref<WaveMark>& mark = _WaveObj[static_cast<size_t>(i)];
        // With wave 2 of 3, mark 0 is passed, 1 present and 2 later; from 3 on they are hidden.
        mark->Owner().SetActive(i < maxWaves);
        if (i < maxWaves)
            mark->Show(i < wave - 1    ? WaveMark::State::Passed
                       : i == wave - 1 ? WaveMark::State::Present
                                       : WaveMark::State::Later);
    }
    if (auto* row = Owner().Get<ChildLayout>()) row->Reposition();
}

#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/sound/sound_clip.h"
#include "engine/tween/tween.h"

class ProgressBar;
class SummonerBase;
class UILabelLocalize;

// Stands beside the commands of a player who fights by hand: it fills until the next choice, and then calls.
// The commands that are awake pulse once, one after the other, and a ring of light lies around the summoner.
// While she is stunned, which costs her the choice, it says so.
class TurnCall : public Component {
public:
    void Frame() override;
    void Hidden() override;

private:
    void Call();
    void Pulse();
    // One thing at a time, to whoever meets it first.
    void Explain();
    // Odong names who took the mana that a friend would have cost, and what brings it back: on Auto at once,
    // by hand in the next own turn, until something is chosen.
    void ExplainTheft(SummonerBase& summoner);
    // The ring; null: around nobody.
    void Mark(const SummonerBase* summoner);

    Ref<Object> _Plate;
    Ref<UILabelLocalize> _Line;
    Ref<ProgressBar> _Gauge;
    SoundRef _Sound;
    Ref<Object> ring_;
    bool isCalling_ = false, isHeld_ = false;
    std::string thief_;          // its name
    bool isTheftTopic_ = false;  // of this turn

    FIELDS(TurnCall, _Plate, _Line, _Gauge, _Sound)
};

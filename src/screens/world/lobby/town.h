#pragma once

#include <array>

#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "signals/world.h"

class ModelStage;
class ScrollView;

// The town at dusk: sheets of paper that move apart when it is pushed sideways, with buildings that lead into
// the windows of the lobby. In front of it stand the player's summoner and the pet that represents them.
class Town : public Component, public TownSignals {
public:
    void Show();
    void Hide() { Owner().SetActive(false); }

    void Created() override;
    void Started() override;
    void Frame() override;
    void AfterFrame() override;

private:
    void RefreshSummoner();
    void SetRepresentPet();
    void SetModelZoom();
    void ShowSummoner();
    // The next of three sizes; the larger ones show the pet alone.
    void OnClickModelZoom();
    void MoveLayers();

    Ref<ScrollView> _TownMap;
    Ref<Object> _Sky, _Middle, _Front;  // from far to near
    Ref<Object> _SummonerModel, _PetModel;
    Ref<ModelStage> _Summoner, _Pet;
    std::array<float, 3> _ZoomVlues{1, 1.4f, 1.8f};

    bool isClose_ = false;  // the pet alone is seen
    Vec3 summonerPlace_{0};
    bool isResetPos_ = false;
    bool isCheckTutorial_ = false;
    float baseX_ = 0;         // where the scroll view stands when nobody has pushed it
    float moveOffsetX_ = -1;  // that the layers follow

    FIELDS(Town, _TownMap, _Sky, _Middle, _Front, _SummonerModel, _PetModel, _Summoner, _Pet, _ZoomVlues)
    ACTIONS(Town, OnClickModelZoom)
};

// The sign of an outer building, of which the screen may show only a part: it moves aside until all of it can
// be read.
class EdgeSign : public Component {
public:
    void AfterFrame() override;

private:
    float aside_ = 0;
};

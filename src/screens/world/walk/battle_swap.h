#pragma once

#include <vector>

#include "core/assets/asset_data.h"
#include "core/assets/asset_map.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"

class CameraFade;

// A picture comes out of the dark. Without a fade it is just there.
void OpenFromDark(CameraFade* fade);

// The way from a map into a battle in its place: time stands still while the picture darkens and all that the
// battle needs is loaded. Time goes on when both are done, with the swap.
class BattleSwap : public Component {
public:
    // Without a fade the picture just changes. There may be nothing to load.
    void Begin(CameraFade* fade, std::vector<AssetData> assets, Callback<void()> swap);

private:
    void Loaded(bool) { Done(isLoaded_); }
    void Faded() { Done(isFaded_); }
    void Done(bool& half);

    bool isLoaded_ = false, isFaded_ = false;
    AssetMapRef assets_ = std::make_shared<AssetMap>();  // kept for the battle
    Callback<void()> swap_;
};

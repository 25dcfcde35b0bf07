/*
 * Stops time, darkens the picture and loads the battle's assets side by side; whichever of the two
 * ends last lets time go on and runs the swap.
 */
#include "screens/world/walk/battle_swap.h"

#include <utility>

#include "core/assets/asset_bundle_manager.h"
#include "engine/stage/camera/camera_fade.h"
#include "engine/time/clock.h"

COMPONENT(BattleSwap)

void OpenFromDark(CameraFade* fade) {
    if (!fade) return;
    fade->SetValue(1);
    fade->FadeIn();
}

void BattleSwap::Begin(CameraFade* fade, std::vector<AssetData> assets, Callback<void()> swap) {
    swap_ = std::move(swap);
    isLoaded_ = false;
    isFaded_ = !fade;
    Time::SetScale(0);
    if (fade) fade->FadeOut({this, &BattleSwap::Faded});
    if (assets.empty()) return Loaded(false);
    AssetBundleManager::Instance()->LoadNeededAsset(std::move(assets), assets_, {this, &BattleSwap::Loaded},
                                                    true);
}

void BattleSwap::Done(bool& half) {
    half = true;
    if (!isLoaded_ || !isFaded_ || !swap_) return;
    Time::SetScale(1);
    // The callback is taken out before it runs, so a swap that begins the next one keeps that
    // one's callback.
    std::exchange(swap_, {})();
}

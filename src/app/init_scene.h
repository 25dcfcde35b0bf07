#pragma once

#include "core/start/start_file.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class TweenAlpha;

// The entry of the whole client: the scene "Init" is opened at every launch, and again whenever the client
// restarts. It reads the start-up file, resets all that lives longer than a scene, loads what the client
// needs from the first screen on, and goes to the title.
class InitScene : public Component, public StartState {
public:
    void Created() override;
    void Started() override;
    void Frame() override;

    // Nothing to go on with: says so, and tries again when it is touched.
    void ErrApp();
    void OnRetry();

private:
    void Begin();
    void ShowPage();
    Task CheckAuth();
    void Init(const StartDecision& decision);
    void LoadFirstAssets();
    void AssetLoadComplete(bool failed);
    void ShowError(bool isShown);

    static inline bool isInit = false;  // the process has been set up

    Ref<TweenAlpha> _Page;  // comes after a moment, or with the error
    Ref<Object> _Waiting;
    Ref<Object> _Error;
    bool isDownloadAsset_ = false;

    FIELDS(InitScene, _Page, _Waiting, _Error)
    ACTIONS(InitScene, OnRetry)
};

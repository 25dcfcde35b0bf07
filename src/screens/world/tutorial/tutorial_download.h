#pragma once

#include "screens/travel/download_view.h"

class TutorialScene;

// The rest of the game comes while the player is on the meadow. It asks when the talk is over, tells
// only while nobody speaks, and soon after its end it is gone.
class TutorialDownload : public DownloadView {
public:
    bool IsFinished() const { return isFinished_; }

    void Started() override;
    void Frame() override;

private:
    void AskForDownload() override;
    bool MayAsk() const override;
    bool CanFollowLater() const override { return true; }
    void Finish() override { isFinished_ = true; }

    Ref<Object> _Note;
    Ref<TutorialScene> scene_;
    bool isFinished_ = false;
    float sinceEnd_ = 0;  // seconds

    FIELDS_OF(TutorialDownload, DownloadView, _Note)
};

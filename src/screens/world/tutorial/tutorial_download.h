#pragma once

#include "screens/travel/download_view.h"

// The rest of the game comes while the player is on the meadow.
class TutorialDownload : public DownloadView {
public:
    bool IsFinished() const { return isFinished_; }

    void Started() override;

private:
    void AskForDownload() override;
    void Finish() override { isFinished_ = true; }

    bool isFinished_ = false;

    FIELDS_OF(TutorialDownload, DownloadView)
};

#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/toolkit/touch/progress_bar.h"
#include "ui/pieces/label_localize.h"
#include "ui/pieces/values/gauge_bar.h"

// Shows how the download of all that is new gets on. What follows from its steps is up to whoever derives
// from it.
class DownloadView : public Component {
public:
    // The question before a download, with its size.
    static std::string SizeQuestion();

    void Started() override;
    void Frame() override;
    void AllDownloadStart();

protected:
    virtual void AskForDownload() = 0;
    // Until then the question waits.
    virtual bool MayAsk() const { return true; }
    // Whatever does not come now comes when it is needed.
    virtual bool CanFollowLater() const { return false; }
    virtual void Finish() = 0;

private:
    Ref<GaugeBar> _MainBar;
    Ref<ProgressBar> _SubBar;
    Ref<UILabelLocalize> _ContentText;
    bool isFaultTold_ = false;

    FIELDS(DownloadView, _MainBar, OPTIONAL(_SubBar), _ContentText)
};

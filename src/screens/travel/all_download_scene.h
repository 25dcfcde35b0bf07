#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

class PopupOkCancel;
class ProgressBar;
class UILabelLocalize;

// Fetches every changed bundle at once, after asking the player, or without a question when the title has
// done that already.
class AllDownloadScene : public Component {
public:
    static inline bool isFileDownload = false;  // opened to download at once
    // Goes on with the sign-in after such a download; filled in by the title.
    static inline void (*sendStartRequests)() = nullptr;
    // The question before a download, with its size.
    static std::string SizeQuestion();

    void Started() override;
    void Frame() override;
    void AllDownloadStart();

private:
    void UpdateProgress();
    void AskForDownload();
    void Finish();

    Ref<ProgressBar> _MainBar;
    Ref<ProgressBar> _SubBar;
    Ref<UILabelLocalize> _ContentText;
    Ref<PopupOkCancel> _Popup;
    bool isFaultTold_ = false;

    FIELDS(AllDownloadScene, _MainBar, _SubBar, _ContentText, _Popup)
};

#pragma once

#include "screens/travel/download_view.h"

class PopupOkCancel;

// Fetches every changed bundle at once, after asking the player, or without a question when the title has
// done that already.
class AllDownloadScene : public DownloadView {
public:
    static inline bool isFileDownload = false;  // opened to download at once
    // Goes on with the sign-in after such a download; filled in by the title.
    static inline void (*sendStartRequests)() = nullptr;

    void Started() override;

private:
    void AskForDownload() override;
    void Finish() override;

    Ref<PopupOkCancel> _Popup;

    FIELDS_OF(AllDownloadScene, DownloadView, _Popup)
};

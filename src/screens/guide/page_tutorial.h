#pragma once

#include "data/tables/find_row.h"
#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "ui/topbar/top_panel.h"

class Label;
class TextureView;
namespace JsonData {
struct PopupImageData;
}

// The help page of a window: a picture of what is done there with a sentence on it, and the way to an article
// of the community that tells more. Which windows have one stands in the table popupimg, by their titles in
// all languages.
class PageTutorial : public PageTutorialWindow {
public:
    void Open(const std::string& name) override;
    void Close();
    void OpenCafePage();

private:
    Ref<TextureView> _PageTutoTexture;
    Ref<Label> _Title;
    Ref<Object> _Sentences;                          // each has the name of the picture that it stands on
    RowRef<JsonData::PopupImageData> curImageData_;  // of the page on show

    FIELDS(PageTutorial, _PageTutoTexture, _Title, _Sentences)
    ACTIONS(PageTutorial, Close, OpenCafePage)
};

#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/layout/template.h"
#include "engine/scene/component.h"
#include "engine/scene/event_source.h"

class ComponentTween;
class Grid;
class Label;
class ScrollView;
class TextList;

// The developer's scene that shows what the toolkit and the stage can do, page by page.
class Gallery : public Component {
public:
    static constexpr int PAGES = 4;
    // Its bundles must be loaded.
    static void Open();
    // Turns on the tab of a page.
    void Choose(int page);
    // Its layouts hold all texts in both languages: "한국어|English".
    static void SetLanguage(bool korean);

    void Created() override;
    void Started() override;

private:
    void ShowPage(int page);

    void OnTab(Object& tab);
    void OnCount();
    void OnVolume(float value);
    void OnChat(std::string line);
    void OnDrag(Object& dragged);
    void OnDrop(Object& dropped);
    void OnOpenPopup();
    void OnClosePopup();
    void OnPopupMoved();

    std::array<Ref<Object>, PAGES> _Pages;
    Ref<Object> _Evening;  // behind all pages but the stage
    Ref<Label> _Volume;
    Ref<Label> _Count;
    Ref<TextList> _Chat;
    Ref<ScrollView> _Bag;
    Ref<Grid> _Cells;
    Ref<Grid> _Pets;
    Ref<Object> _Popup;
    Ref<ComponentTween> _PopupTween;
    std::vector<Ref<Object>> _Slots;
    TemplateRef cell;
    int count_ = 0;

    FIELDS(Gallery, _Pages, _Evening, _Volume, _Count, _Chat, _Bag, _Cells, _Pets, _Popup, _PopupTween,
           _Slots, cell)
    ACTIONS(Gallery, OnTab, OnCount, OnVolume, OnChat, OnDrag, OnDrop, OnOpenPopup, OnClosePopup,
            OnPopupMoved)
};

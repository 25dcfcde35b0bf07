#pragma once

#include <string>
#include <vector>

#include "engine/layout/template.h"
#include "engine/record/enum_names.h"
#include "engine/scene/component.h"
#include "engine/scene/event_source.h"

class Grid;
class Label;
class ScrollView;
class TabBar;
class TextList;

// The developer's scene that shows what the toolkit and the stage can do, page by page.
class Gallery : public Component {
public:
    enum class Page { Pieces, Stage, Widgets, Lists, Moves };

    // Its bundles must be loaded.
    static void Open();
    void Choose(Page page);
    // Its layouts hold texts in both languages: "한국어|English".
    static void SetLanguage(bool korean);

    void Started() override;

private:
    void ShowPage(Page page);

    void OnCount();
    void OnVolume(float value);
    void OnChat(std::string line);
    void OnDrag(Object& dragged);
    void OnDrop(Object& dropped);

    std::vector<Ref<Object>> _Pages;
    Ref<TabBar> _Tabs;
    Ref<Object> _Evening;  // behind all pages but the stage
    Ref<Label> _Volume;
    Ref<Label> _Count;
    Ref<TextList> _Chat;
    Ref<ScrollView> _Bag;
    Ref<Grid> _Cells;
    Ref<Grid> _Pets;
    std::vector<Ref<Object>> _Slots;
    TemplateRef cell;
    int count_ = 0;

    FIELDS(Gallery, _Pages, _Tabs, _Evening, _Volume, _Count, _Chat, _Bag, _Cells, _Pets, _Slots, cell)
    ACTIONS(Gallery, OnCount, OnVolume, OnChat, OnDrag, OnDrop)
};
ENUM_NAMES(Gallery::Page, Pieces, Stage, Widgets, Lists, Moves)

#pragma once

#include <algorithm>
#include <array>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

#include "core/texts/sorting_save_value.h"
#include "engine/record/fields.h"
#include "engine/record/ordered_map.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/list/cell_grid.h"

// What sorts a list of cells: a button that names the present key and opens the others, and one that turns
// the order round. The choice is remembered for each list. The list is sorted whenever it is laid out, so
// once for all that is chosen in a frame.
//
// A panel for a kind of cells derives from it and says what a cell is sorted by. Layout: SortButtons.
class SortPanel : public Component {
public:
    enum class ORDERBY { ASC, DESC, MAX };

    // The list that it sorts.
    void Serve(CellGrid& list);

    void Sorting(int type, ORDERBY order);
    // The list of keys.
    void Open();
    void Close();
    // Their names are crossed: this one sorts upwards,
    void BtnOrderByDESC();
    // and this one downwards.
    void BtnOrderByASC();

    void Frame() override;
    void Hidden() override { Close(); }

protected:
    using Saved = OrderedMap<int, Data::SortingSaveValue>;
    virtual Saved& SavedChoices() const = 0;
    virtual void SortCells(std::vector<Object*>& cells) const = 0;
    // What the button says while a key is chosen; a source text.
    virtual std::string_view KeyText(int type) const = 0;
    // Lets everything through again.
    virtual void ResetFilter() {}
    // In the first frame after a choice in which the panel is in sight.
    virtual void Sorted() {}

    // Takes up what was chosen for the list, or begins with that key and order.
    void Restore(int firstType, ORDERBY firstOrder);
    void Choose(int type);

    // 1 or -1, for comparisons that follow the direction.
    static int Direction(ORDERBY order) { return order == ORDERBY::DESC ? -1 : 1; }

    // Sorts cells by records that `read` makes of each, once; cells for which it answers none go last.
    template <class Read, class Compare>
    static void SortBy(std::vector<Object*>& cells, Read read, Compare compare) {
        using Key = typename std::invoke_result_t<Read, Object&>::value_type;
        std::vector<std::pair<Key, Object*>> keyed;
        std::vector<Object*> rest;
        for (Object* cell : cells) {
            if (std::optional<Key> key = read(*cell))
                keyed.emplace_back(std::move(*key), cell);
            else
                rest.push_back(cell);
        }
        std::ranges::stable_sort(keyed,
                                 [&](const auto& a, const auto& b) { return compare(a.first, b.first) < 0; });
        for (size_t i = 0; i < keyed.size(); ++i) cells[i] = keyed[i].second;
        std::ranges::copy(rest, cells.begin() + static_cast<std::ptrdiff_t>(keyed.size()));
    }

    // Shows or hides the list's cells by what is in them; `judge` answers none to leave one as it is.
    template <class Portrait, class Judge>
    void FilterCells(Judge judge) const {
        for (Object* cell : Cells())
            if (auto* portrait = cell->template GetBelow<Portrait>(true))
                if (const std::optional<bool> visible = judge(*portrait)) cell->SetActive(*visible);
    }
    // Whether a filter is on, once it has been applied: the button has a mark, and an empty list says why.
    void ShowFilter(bool isOn) const;
    // Lays the list out again, from its start.
    void LayOutFromStart() const;

    int sortingType = 0;
    ORDERBY orderBy = ORDERBY::ASC;
    int curTab = 0;  // the list that is sorted; its choice is saved under this number
    Ref<ChildLayout> _Grid;
    Ref<ScrollView> _ListScrollView;

private:
    std::vector<Object*> Cells() const;
    void ShowOrder();

    Ref<Object> _SortingList;
    std::array<Ref<Object>, 2> _OrderByButton;  // by ORDERBY
    Ref<ButtonFace> _SortingName;
    Ref<Object> _FilterMark;
    Ref<CellGrid> list_;
    bool sortingFlag_ = false;

    FIELDS(SortPanel, curTab, OPTIONAL(_SortingList), OPTIONAL(_OrderByButton), OPTIONAL(_SortingName),
           OPTIONAL(_FilterMark))
    ACTIONS(SortPanel, Open, Close, BtnOrderByDESC, BtnOrderByASC)
};

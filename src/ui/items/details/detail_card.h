#pragma once

#include <memory>
#include <string>

#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/list/scroll_view.h"
#include "engine/toolkit/widget/label.h"
#include "ui/items/item_portrait.h"
#include "ui/pieces/button_face.h"

// What all panels with the details of a thing share: its picture and name at the top, a well with everything
// that is to be known, and one button. In the tooltip the panel is as high as that; in a place made for it,
// or with `fits` off, it keeps its height. What does not fit into the well can be scrolled; where little is
// to be known in a place made for it, the picture is as large as the room that is left.
class DetailCard : public DetailPanel {
public:
    // INACTIVE: there is something to do, but not yet.
    enum class BTN_TYPE { ACTIVE, INACTIVE, MAX };

    void Fill(const DetailRequest& request) final;
    Rect PopupRect() const override;
    // The height at which nothing has to be scrolled.
    float Needed() const { return needed_; }
    // Whether this is a place where the picture may be large.
    void SetPlace(bool isOne) { isPlace = isOne; }
    void Close() { Hide(); }
    void HideBtn();
    void ShowActiveBtn(BTN_TYPE type);
    void SetBtnLabel(const std::string& source);
    void SetBtnMeaning(ButtonFace::Meaning meaning);
    virtual void BtnOK();

    void Created() override;
    void Resized() override;

protected:
    using ItemRef = std::shared_ptr<Data::ItemDataBase>;

    // What the tooltip asks for.
    virtual void Answer(const DetailRequest& request) = 0;
    // Begins to show an item: the button, hidden at first, will hand it to the callback.
    void Begin(ItemRef item, ItemCallback ok);
    // The last step, when everything is written.
    void Arrange();
    // Why the button is inactive, a source text.
    virtual std::string_view Hindrance() const { return {}; }

    ItemRef ItemData;
    ItemCallback _CallBackObj;  // without one there is no button
    Ref<ItemPortrait> _ItemPortrait;
    Ref<Label> _Name, _Description;
    Ref<Label> _Place;  // where it can be put to use

private:
    void PutPictureBeside();
    void EnlargePicture(float head);
    void PutLines(float left);

    Ref<Object> _Friend;  // would like to have it: beside a large picture in a window
    Ref<Object> _Head;    // hangs on the upper edge,
    Ref<Table> _Lines;    // beside the picture
    Ref<Widget> _Well;
    Ref<ScrollView> _View;
    Ref<Table> _Facts;
    Ref<ButtonFace> _Button;
    Ref<Object> _Shade;  // over all behind it, where it has no place of its own
    bool fits = true;
    bool isPlace = false;         // with `fits` off: a place made for it
    float most_ = 0, place_ = 0;  // heights: as laid out, and of the place that it fills
    float needed_ = 0;
    Vec3 pictureAt_{0}, linesAt_{0};  // as laid out, and so is the next
    float nameWidth_ = 0;
    BTN_TYPE button_ = BTN_TYPE::MAX;
    bool isOnlyShown_ = false;  // here nothing can be done with it

    FIELDS_OF(DetailCard, DetailPanel, OPTIONAL(_ItemPortrait), OPTIONAL(_Name), OPTIONAL(_Description),
              OPTIONAL(_Place), OPTIONAL(_Friend), OPTIONAL(_Head), OPTIONAL(_Lines), OPTIONAL(_Well),
              OPTIONAL(_View), OPTIONAL(_Facts), OPTIONAL(_Button), OPTIONAL(_Shade), fits, isPlace)
    ACTIONS(DetailCard, BtnOK, Close)
};

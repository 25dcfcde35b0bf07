#pragma once

#include <memory>

#include "core/kinds.h"
#include "engine/record/fields.h"
#include "engine/scene/callback.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"
#include "ui/popup/asked_about.h"

class Label;
class Sprite;
struct FriendData;

namespace FriendUI {

using FriendRef = std::shared_ptr<FriendData>;

// A player in one of the lists. Which buttons stand in the row depends on the list.
class FriendSlot : public Component {
public:
    using Callback = ::Callback<void(FriendRef)>;

    void SetFriendSlot(FriendRef data);
    // The same in a question about that player.
    static Subject SubjectOf(const FriendData& data);
    void SetBtn(Data::FRIEND_GROUP group);

    void SetDeleteCallBack(Callback callback) { deleteCallback_ = std::move(callback); }
    void SetPresentCallBack(Callback callback) { presentCallback_ = std::move(callback); }
    void SetAddCallBack(Callback callback) { addCallback_ = std::move(callback); }
    void SetOKCallBack(Callback callback) { okCallback_ = std::move(callback); }

private:
    void BtnDelete() { deleteCallback_(friend_); }
    void BtnPresent() { presentCallback_(friend_); }
    void BtnAdd() { addCallback_(friend_); }
    void BtnOK() { okCallback_(friend_); }

    Ref<Label> _UserName, _Level, _ConnectTime;
    Ref<Sprite> _Face;  // nobody tells how they look: a hooded cape, one of several photographs
    Ref<Object> BtnDeleteObj, BtnPresentObj, BtnAddObj, BtnOKObj;
    Callback deleteCallback_, presentCallback_, addCallback_, okCallback_;
    FriendRef friend_;

    FIELDS(FriendSlot, _UserName, _Level, _ConnectTime, _Face, BtnDeleteObj, BtnPresentObj, BtnAddObj,
           BtnOKObj)
    ACTIONS(FriendSlot, BtnDelete, BtnPresent, BtnAdd, BtnOK)
};

}  // namespace FriendUI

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

    void SetDeleteCallBack(Callback callback) { _CallbackDelete = std::move(callback); }
    void SetPresentCallBack(Callback callback) { _CallbackPresent = std::move(callback); }
    void SetAddCallBack(Callback callback) { _CallbackAdd = std::move(callback); }
    void SetOKCallBack(Callback callback) { _CallbackOK = std::move(callback); }

private:
    void BtnDelete() { _CallbackDelete(friend_); }
    void BtnPresent() { _CallbackPresent(friend_); }
    void BtnAdd() { _CallbackAdd(friend_); }
    void BtnOK() { _CallbackOK(friend_); }

    Ref<Label> _UserName, _Level, _ConnectTime;
    Ref<Sprite> _Face;  // nobody tells how they look: a hooded cape, one of several photographs
    Ref<Object> BtnDeleteObj, BtnPresentObj, BtnAddObj, BtnOKObj;
    Callback _CallbackDelete, _CallbackPresent, _CallbackAdd, _CallbackOK;
    FriendRef friend_;

    FIELDS(FriendSlot, _UserName, _Level, _ConnectTime, _Face, BtnDeleteObj, BtnPresentObj, BtnAddObj,
           BtnOKObj)
    ACTIONS(FriendSlot, BtnDelete, BtnPresent, BtnAdd, BtnOK)
};

}  // namespace FriendUI

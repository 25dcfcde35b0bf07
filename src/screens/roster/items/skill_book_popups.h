#pragma once

#include <memory>
#include <string>

#include "ui/pieces/window/popup.h"
#include "ui/popup/callback_obj.h"

class ButtonFace;
class ItemPortrait;
class Label;
class SkillDetailInfo;
namespace Data {
class ItemDataBase;
class SkillBookItemData;
}  // namespace Data

// A skill that is known already may be learnt anew from a better book, which replaces the old one.
class SkillExchangePopup : public Popup {
public:
    using BookRef = std::shared_ptr<Data::SkillBookItemData>;
    using SkillExchangeCallback = PopupCallbackObj<BookRef>;

    void Open(BookRef before, BookRef next, SkillExchangeCallback callback);

private:
    void BtnOk();
    void BtnCancle() { Close(); }

    Ref<SkillDetailInfo> beforeSkillInfo, newSkillInfo;
    BookRef newSkill_;
    SkillExchangeCallback callback_;

    FIELDS_OF(SkillExchangePopup, Popup, beforeSkillInfo, newSkillInfo)
    ACTIONS_OF(SkillExchangePopup, Popup, BtnOk, BtnCancle)
};

// A skill has been learnt, and there is the way to the slots that it can be put into. While its own is empty,
// as it is once the book has replaced one in use, that way puts it in. A long press on the book tells more.
class SkillBookUsePopup : public Popup {
public:
    using ItemRef = std::shared_ptr<Data::ItemDataBase>;

    void Open(const std::shared_ptr<Data::SkillBookItemData>& book);
    void Open(const ItemRef& item, const std::string& title, const std::string& content);

private:
    bool HasPlace() const;
    void BtnClose() { Close(); }
    void BtnSkills();
    Cue OpeningCue() const override { return Cue::Reward; }

    std::shared_ptr<Data::SkillBookItemData> book_;
    Ref<Label> _Title, _Content, _Hint;
    Ref<ItemPortrait> _ItemPortrait;
    Ref<ButtonFace> _ToSkills;

    FIELDS_OF(SkillBookUsePopup, Popup, _Title, _Content, _Hint, _ItemPortrait, _ToSkills)
    ACTIONS_OF(SkillBookUsePopup, Popup, BtnClose, BtnSkills)
};

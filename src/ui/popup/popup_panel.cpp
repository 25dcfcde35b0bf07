/*
 * Takes requests for popups, result windows, floating lines and toasts and passes each to the
 * window that shows it. The typed requests (`Ok`, `OkCancel` and their two variants) are stored in
 * members by `Show` and opened by `Frame`, while the other methods call their window directly.
 * `Created` makes the panel reachable through `current` and `Notices::lines`, and `Dispose` clears
 * the chat before it destroys the object.
 */
#include "ui/popup/popup_panel.h"

#include "core/at_restart.h"
#include "core/global/global_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/arena.h"
#include "engine/scene/object.h"
#include "net/commands/guild.h"
#include "net/http_manager.h"
#include "ui/menu/doors.h"
#include "ui/notices/line_text.h"
#include "ui/notices/toast_message.h"
#include "ui/popup/input_popups.h"
#include "ui/popup/money_popups.h"
#include "ui/popup/popup_parts.h"

COMPONENT(PopupPanel)

const AtRestart forgetPopups(&PopupPanel::Dispose);
// The first function can be asked before there is a panel and then gives null. The second one
// follows `current` unchecked, so it needs a panel that exists.
const Doors::Way wayToChat(
    "Chat", [] { return PopupPanel::current && PopupPanel::current->Chat(); },
    [] { return PopupPanel::current->Chat(); });

using Data::GlobalData;

void PopupPanel::Created() {
    current = this;
    Notices::lines = this;
    Owner().MakePersistent();
}

// Another panel may have registered itself since. Without the comparison, the late end of an old
// panel would cut off the new one.
void PopupPanel::Destroyed() {
    if (Notices::lines == this) Notices::lines = nullptr;
}

void PopupPanel::Dispose() {
    if (!current) return;
    current->ClearChat();
    current->Owner().Destroy();
    current = nullptr;
}

// Replaces every part of the waiting request. Two calls within one frame leave only the second,
// and the callbacks of the first are dropped uncalled.
void PopupPanel::Show(PopupType type, std::string title, std::string content, PopupCallback cb,
                      PopupCallback cancel, Subjects about) {
    type_ = type;
    title_ = std::move(title);
    content_ = std::move(content);
    callback_ = std::move(cb);
    cancel_ = std::move(cancel);
    about_ = std::move(about);
}

// Overwrites `type_` and `title_` too, so a typed request still waiting is not opened as it was
// asked for. With `ItemGet`, `PopupFor` finds nothing and `Frame` does not open a second window.
void PopupPanel::Show(PopupType type, std::string title,
                      const std::vector<std::shared_ptr<Data::ItemDataBase>>& items, PopupCallback cb) {
    type_ = type;
    title_ = std::move(title);
    callback_ = std::move(cb);
    Owner().SetActive(true);
    _ItemResultPopup->Show(title_, items, callback_);
}

PopupBase* PopupPanel::PopupFor(PopupType type) const {
    switch (type) {
        case PopupType::Ok:
            return _PopupOk.get();
        case PopupType::OkCancel:
            return _PoupOkCancel.get();
        case PopupType::OkCancelComfirm:
            return _PopupOnCalcelConfirm.get();
        case PopupType::OkCancelCoupon:
            return _PopupOnCalcelCoupon.get();
        default:
            return nullptr;
    }
}

void PopupPanel::Frame() {
    PopupBase* popup = PopupFor(type_);
    if (!popup) return;
    // Reset before the popup opens: a request made while it opens then waits for the next frame
    // and is not wiped out here.
    type_ = PopupType::None;
    // Handed over even when empty, so that the popup does not keep the subjects of an earlier
    // question.
    popup->ShowAbout(std::exchange(about_, {}));
    popup->Show(title_, content_, std::exchange(callback_, nullptr), std::exchange(cancel_, nullptr));
}

void PopupPanel::ShowGetItem(const std::string& title, const std::string& content,
                             const OrderedMap<int64_t, int>& items, PopupCallback cb) {
    _PopupItemOkPopup->ShowItemList(title, content, items, std::move(cb));
}

void PopupPanel::ShowGetPet(const std::string& title, const std::string& content,
                            const std::vector<int64_t>& pets, PopupCallback cb) {
    _PopupItemOkPopup->ShowPetList(title, content, pets, std::move(cb));
}

void PopupPanel::ShowGetMoney(const std::string& title, const std::string& content, Data::ITEM_TYPE moneyType,
                              int64_t money, PopupCallback cb) {
    _PopupMoneyOkPopup->Show(title, content, moneyType, money, std::move(cb));
}

void PopupPanel::ShowDonatePointBuy() {
    for (int moneyType : {1, 2})
        HttpManager::SendPost(P_GET_DONATE_POINT_INFO{.money_type = moneyType}, LoadingOption::Full);
    // With the last known prices; the answers bring the present ones.
    const GlobalData& global = *GlobalData::Instance();
    _DonatePointBuyPopup->Open(global.DonationByGold, global.DonationByCristal);
}

void PopupPanel::ShowArenaTicketBuy() {
    // The price comes from the table, the number bought and its limit from the global data.
    // Without the row, no window opens.
    const auto row = FindRow(DataManager::Instance()._Arena, &JsonData::Arena::ArenaTicket, 1);
    if (!row) return;
    const GlobalData& global = *GlobalData::Instance();
    _ColosseumTicketBuyPopup->Open(global.pvpTicketBuyCount, global.pvpTicketBuyLimit,
                                   Data::ITEM_TYPE(row->nBuyMoneyType), row->nBuyMoney);
}

// Popups the layout lacks are skipped. A typed request that still waits is not withdrawn; the next
// `Frame` opens it.
void PopupPanel::AllPopupHide() {
    for (PopupBase* popup : std::initializer_list<PopupBase*>{
             _PopupOk.get(), _PoupOkCancel.get(), _PopupOnCalcelConfirm.get(), _PopupOnCalcelCoupon.get(),
             _ItemResultPopup.get(), _PopupItemOkPopup.get(), _PopupMoneyOkPopup.get()})
        if (popup) popup->Hide();
    _DonatePointBuyPopup->Close();
}

void PopupPanel::ShowLineText(const std::string& text, const Color& color) {
    _LineText->CreateLineText(text, color);
}

void PopupPanel::ShowToastMessage(const std::string& text, const Color& color, Callback<bool()> isOver) {
    _ToastMessage->AddMessage(text, color, std::move(isOver));
}

Object* PopupPanel::Chat() const {
    return _ChatMain ? &_ChatMain->Owner() : nullptr;
}

// Needs the chat window, unlike `Chat`, which answers null without one.
bool PopupPanel::IsChatOpen() const {
    return _ChatMain->Owner().IsShown();
}

void PopupPanel::OpenChat() {
    _ChatMain->Open();
}

void PopupPanel::ClearChat() {
    _ChatMain->Clear();
}

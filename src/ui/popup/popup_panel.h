/*
 * Declares the one object through which other code asks for popups, result windows, lines, toasts
 * and the chat. It has two entrances: callers that know the panel go through `current`, and those
 * that know only `LineHost` go through the overrides, which lead to the same methods. The windows
 * are held as references, and the members from `type_` to `about_` carry a request from `Show` to
 * `Frame`.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/kinds.h"
#include "core/notices.h"
#include "engine/record/fields.h"
#include "engine/record/ordered_map.h"
#include "engine/scene/component.h"
#include "ui/popup/asked_about.h"

// Names are enough here, because the inline methods below touch none of these windows. The source
// file includes what it needs to call them.
class ArenaTicketWindow;
class ChatWindow;
class DonatePointWindow;
class ItemGridWindow;
class ItemResultWindow;
class LineText;
class PopupBase;
class PopupMoneyGetOk;
class PopupOk;
class PopupOkCancel;
class PopupOkCancelConfirm;
class PopupOkCancleCoupon;
class ToastMessage;
namespace Data {
class ItemDataBase;
}

// The popup host of the lobby and all that comes after it; it survives scene changes. It keeps one typed
// popup waiting and opens it in the next frame: a later request takes the place of an earlier one. Results,
// floating lines and toasts are shown beside it. Texts are display texts already.
class PopupPanel : public Component, public LineHost {
public:
    // `None` means that nothing waits. `ItemGet` has no popup in `PopupFor`, so `Frame` passes
    // over it.
    enum class PopupType { None, Ok, OkCancel, OkCancelComfirm, OkCancelCoupon, ItemGet };

    // Set by `Created` and emptied by `Dispose`; before the first panel and after a restart it is
    // null, so test it where that can happen.
    static inline Ref<PopupPanel> current;
    // Ends the present one, as a restart does.
    static void Dispose();

    // Only stores the request. Nothing is visible when it returns, and `cb` belongs to the
    // confirming button, `cancel` to the other.
    void Show(PopupType type, std::string title, std::string content, PopupCallback cb = {},
              PopupCallback cancel = {}, Subjects about = {});
    // At once:
    void Show(PopupType type, std::string title,
              const std::vector<std::shared_ptr<Data::ItemDataBase>>& items, PopupCallback cb = {});
    void ShowGetItem(const std::string& title, const std::string& content,
                     const OrderedMap<int64_t, int>& items, PopupCallback cb = {});
    void ShowGetPet(const std::string& title, const std::string& content, const std::vector<int64_t>& pets,
                    PopupCallback cb = {});
    void ShowGetMoney(const std::string& title, const std::string& content, Data::ITEM_TYPE moneyType,
                      int64_t money, PopupCallback cb = {});
    void ShowDonatePointBuy();
    void ShowArenaTicketBuy();
    void AllPopupHide();

    void ShowLineText(const std::string& text, const Color& color);
    void ShowToastMessage(const std::string& text, const Color& color, Callback<bool()> isOver = {});

    // Null if the layout has no chat.
    Object* Chat() const;
    bool IsChatOpen() const;
    void OpenChat();
    void ClearChat();

    void ShowLine(std::string text, Color color) override { ShowLineText(text, color); }
    // Lines bring their own color, toasts from here get a default one.
    void ShowToast(std::string text, Callback<bool()> isOver) override {
        ShowToastMessage(text, {}, std::move(isOver));
    }
    void ShowOk(std::string title, std::string content) override {
        Show(PopupType::Ok, std::move(title), std::move(content));
    }
    void ShowOkCancel(std::string title, std::string content, PopupCallback ok, PopupCallback) override {
        Show(PopupType::OkCancel, std::move(title), std::move(content), std::move(ok));
    }

    void Created() override;
    void Frame() override;
    void Destroyed() override;

private:
    // Null for a type without a popup, which `Frame` takes as nothing to open.
    PopupBase* PopupFor(PopupType type) const;

    Ref<PopupOk> _PopupOk;
    Ref<PopupOkCancel> _PoupOkCancel;
    Ref<PopupOkCancelConfirm> _PopupOnCalcelConfirm;
    Ref<PopupOkCancleCoupon> _PopupOnCalcelCoupon;
    Ref<ItemResultWindow> _ItemResultPopup;
    Ref<ItemGridWindow> _PopupItemOkPopup;
    Ref<PopupMoneyGetOk> _PopupMoneyOkPopup;
    Ref<DonatePointWindow> _DonatePointBuyPopup;
    Ref<ArenaTicketWindow> _ColosseumTicketBuyPopup;
    Ref<LineText> _LineText;
    Ref<ToastMessage> _ToastMessage;
    Ref<ChatWindow> _ChatMain;

    // The request that waits.
    PopupType type_ = PopupType::None;
    std::string title_;
    std::string content_;
    // `Frame` moves both out when it opens the popup, so they are not handed over twice.
    PopupCallback callback_, cancel_;
    Subjects about_;

    FIELDS(PopupPanel, _PopupOk, _PoupOkCancel, _PopupOnCalcelConfirm, _PopupOnCalcelCoupon, _ItemResultPopup,
           _PopupItemOkPopup, _PopupMoneyOkPopup, _DonatePointBuyPopup, _ColosseumTicketBuyPopup, _LineText,
           _ToastMessage, _ChatMain)
};

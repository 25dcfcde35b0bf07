/*
 * Carries out the small steps that the answer handlers share: writing records into the player's
 * model, asking for mail, and showing lines and popups. The Apply functions come in pairs, for a
 * list and for one record, and both end in the same update of the model. An absent record, popup
 * panel or analytics service makes a step do nothing, so handlers can call them without testing
 * first.
 */
#include "handlers/steps.h"

#include <algorithm>

#include "core/notices.h"
#include "engine/number.h"
#include "engine/service/services.h"
#include "net/commands/shop.h"
#include "signals/guild.h"
#include "ui/popup/popup_panel.h"

namespace MessageProc {

void ApplyStacks(const std::optional<std::vector<StackItem>>& records, bool questCheck) {
    // This tests for presence and not for content: an empty list is still handed on.
    if (records) User().UpdateStackItemData(*records, questCheck);
}
void ApplyStacks(const std::optional<StackItem>& record, bool questCheck) {
    // The one record is wrapped in a list, so it takes the same path as several.
    if (record) User().UpdateStackItemData({*record}, questCheck);
}
void ApplyEquip(const std::optional<std::vector<SummonerEquipItem>>& records, bool questCheck) {
    if (records) User().UpdateSummonerEquipItemData(*records, questCheck);
}
void ApplyEquip(const std::optional<SummonerEquipItem>& record, bool questCheck) {
    if (record) User().UpdateSummonerEquipItemData({*record}, questCheck);
}
void ApplyPetEquip(const std::optional<std::vector<PetEquipItem>>& records, bool questCheck) {
    if (records) User().UpdatePetEquipItemData(*records, questCheck);
}
void ApplyPetEquip(const std::optional<PetEquipItem>& record, bool questCheck) {
    if (record) User().UpdatePetEquipItemData({*record}, questCheck);
}

void TakeItem(int64_t key, int count) {
    // A negative count takes nothing: 10 owned and count -3 stay 10, while count 3 leaves 7. The
    // subtraction is done in double, so it cannot overflow as an integer.
    if (const auto item = User().GetItem(key))
        User().SetCount(key, ToInt(static_cast<double>(item->cnt) - std::max(count, 0)), SILENTLY);
}

void AskForMail() {
    // Asks for the page the mailbox shows, without a loading display.
    Follow(P_MAIL_LIST{.page = MailboxPopupMainSignals::PageOnShow.Get()}, LoadingOption::None);
}

void ShowLine(std::string_view text) {
    Notices::ShowLine(DisplayText(text), Notices::YELLOW);
}

void ShowItems(std::string_view title, const ItemModels& items, PopupCallback closed) {
    // With no panel the callback is dropped uncalled, so no step that must happen may depend on
    // it.
    if (PopupPanel::current)
        PopupPanel::current->Show(PopupPanel::PopupType::ItemGet, DisplayText(title), items,
                                  std::move(closed));
}

void ShowGains(std::string_view title, const std::string& text, const Gains& gains) {
    // The title is a source text and is translated here; the text is passed on as it is.
    if (PopupPanel::current) PopupPanel::current->ShowGetItem(DisplayText(title), text, gains);
}

void SendEvent(const std::string& event, const EventParameters& parameters) {
    if (const auto& analytics = Services::Get().analytics) analytics->Send(event, parameters);
}

}  // namespace MessageProc

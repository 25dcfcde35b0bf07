/*
 * Fills the question before a sale and then shows it. The warning depends on rareWarning, the
 * price on gold above 0, and the part around them appears if either does.
 */
#include "ui/items/popups/sell_confirm_popup.h"

#include "engine/scene/object.h"
#include "engine/toolkit/widget/label.h"
#include "ui/pieces/button_face.h"
#include "ui/pieces/price_label.h"

COMPONENT(SellConfirmPopup)

void SellConfirmPopup::Created() {
    PopupBase::Created();
    // Without an act the button keeps the text it already has.
    if (!act.empty()) _Act->SetText(act);
}

void SellConfirmPopup::Open(const std::string& title, const std::string& content, const std::string& warning,
                            int64_t gold, bool rareWarning, PopupCallback okCallback,
                            PopupCallback cancleCallback) {
    _Warning->SetText(warning);
    _Warning->Owner().SetActive(rareWarning);
    _Price->SetActive(gold > 0);
    _Gain->SetActive(rareWarning || gold > 0);
    _Money->ShowAmount(Data::ITEM_TYPE::GOLD, gold);
    Show(title, content, std::move(okCallback), std::move(cancleCallback));
}

#pragma once

#include <string>

#include "ui/pieces/window/popup.h"

class Toggle;

namespace SetupUI {

// One of two things that count only after a restart, which the player has to agree to.
class RestartPopup : public Popup {
protected:
    enum class Choice { First, Second, Neither };
    virtual Choice Present() const = 0;
    virtual void Take(Choice choice) = 0;

private:
    void Opened() override;
    Choice Chosen() const;
    void BtnOK();
    void BtnConfirmOK();

    std::string title, question;  // source texts
    Ref<Toggle> _First, _Second;

    FIELDS_OF(RestartPopup, Popup, title, question, _First, _Second)
    ACTIONS_OF(RestartPopup, Popup, BtnOK)
};

class LanguageSelectPopup : public RestartPopup {
private:
    Choice Present() const override;
    void Take(Choice choice) override;
    FIELDS_OF(LanguageSelectPopup, RestartPopup)
};

class ServerSelectPopup : public RestartPopup {
private:
    Choice Present() const override;
    void Take(Choice choice) override;
    FIELDS_OF(ServerSelectPopup, RestartPopup)
};

// For guests who can choose between companies.
class AccountLinkPopup : public Popup {
private:
    void LinkGoogle();
    void LinkApple();
    ACTIONS_OF(AccountLinkPopup, Popup, LinkGoogle, LinkApple)
};

}  // namespace SetupUI

#pragma once

#include "signals/interface.h"
#include "ui/options/setup_panel.h"

class Label;
class ModelStage;
class PetData;
class PetListView;
class PetPortrait;
class UILabelLocalize;

namespace SetupUI {

class AccountLinkPopup;
class LanguageSelectPopup;
class LeaderPetSelectPopup;
class ServerSelectPopup;

// The player's card, the pet that goes along, and what can be done with the account. Language, server, logout
// and the end of an account start the client anew.
class SetupUserInfo : public SetupPanel, public SetupUserInfoSignals {
public:
    void SetRepresentPet(const std::shared_ptr<PetData>& pet);
    // None: the summoner goes alone. Nothing is sent for the one that is set already.
    void SendRepresentPet(const std::shared_ptr<PetData>& pet);

    void Frame() override;

private:
    void Fill() override;
    void MyDeckInfo() const;
    void ShowAccount();

    void OpenRepresentPetPopup();
    void ClearRepresendPet() { SendRepresentPet(nullptr); }
    void Account();
    void Secession();
    void SecessionOk();
    void SecessionSuccess();
    void Coupon();
    void LanguageSelect();
    void ServerSelect();
    void OpenOfficialCafe();
    void OpenAgreement();
    void OpenPersonalInfo();
    void SendCS();

    Ref<Label> _LevelName, _Server;
    Ref<UILabelLocalize> _Title, _TeamName, _AccountBtnText;
    Ref<PetListView> _PetListView;
    Ref<PetPortrait> _RepresentPet;
    Ref<ModelStage> _Companion;
    Ref<Object> _Alone;  // in its place
    Ref<Object> _GoAlone;
    Ref<Object> _BtnCoupon;
    Ref<LeaderPetSelectPopup> _LeaderSelectPopup;
    Ref<AccountLinkPopup> _AccountLinkPopup;
    Ref<LanguageSelectPopup> _LanguageSelectPopup;
    Ref<ServerSelectPopup> _ServerSelectPopup;

    FIELDS_OF(SetupUserInfo, SetupPanel, _LevelName, _Server, _Title, _TeamName, _AccountBtnText,
              _PetListView, _RepresentPet, _Companion, _Alone, _GoAlone, _BtnCoupon, _LeaderSelectPopup,
              _AccountLinkPopup, _LanguageSelectPopup, _ServerSelectPopup)
    ACTIONS(SetupUserInfo, OpenRepresentPetPopup, ClearRepresendPet, Account, Secession, Coupon,
            LanguageSelect, ServerSelect, OpenOfficialCafe, OpenAgreement, OpenPersonalInfo, SendCS)
};

}  // namespace SetupUI

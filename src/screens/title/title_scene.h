#pragma once

#include <string>
#include <vector>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "engine/sound/sound_clip.h"
#include "signals/title.h"

class ButtonFace;
class CharacterSelectPanel;
class InputField;
class Label;
class PopupBase;
class Sprite;
class Toggle;
struct P_GET_NEW_TUTO_RESULT;

namespace Data {
enum class LoginPlatform;
}

// The first scene after the start-up. It leads from the sign-in over the choice of the game server, the
// login, and for newcomers the registration and their character, to the loading scene with the start-up
// requests, or to the first tutorial. The steps are static: the answers of the server call them, and signal
// the scene what to show.
class TitleScene : public Component, public TitleSceneSignals {
public:
    // Tells of maintenance, updates and errors; true when the title may go on.
    static bool CheckAppState(bool hidePopup);
    static void LOGIN();
    // False when the server has just done so and still does not know the player.
    static bool REGISTER();
    static void LoginSucc();
    static void CheckTutorial(const P_GET_NEW_TUTO_RESULT& answer);
    static void StartTutorial();
    // Queues the start-up requests and opens the loading scene.
    static void SendPacket();

    // For requests of the title that the server refuses: the player can go on from the touch prompt. The
    // first is for the choice of the server, the second for everything from the login on.
    static void ServerRefused();
    static void LoginRefused();

    void Created() override;
    void Shown() override;
    void Started() override;
    void Frame() override;
    void Hidden() override;

private:
    static void AskServer();
    static void CheckData();
    static void ShowDownloadSize(bool isError);
    static void AllDownloadStart();

    void CheckLogin();
    void LoginCallback(bool isError);
    void ShowLoginPopup();
    void Login(Data::LoginPlatform platform);
    // Both start a sign-in by mail.
    void LeaveLoginPopup();
    std::string Address() const;
    void ShowCharacterCreate();
    void HideCharacterCreate();
    void ShowPrompt(bool isTouch);
    void ShowWaiting();
    // Lets the player read terms: on a letter where the string tables hold them, else on their web page.
    void OpenPage(const std::string& title, const std::string& name);

    void OnClickLogin();
    void OnClickToutchToStart();
    void OnClickLoginClose();
    void OnClickMailClose();
    void OnClickGoogle();
    void OnClickApple();
    void OnClickGuest();
    void OnClickFacebook();  // opens the e-mail form
    void OnClickEmailLogin();
    void OnClickEmailRegister();
    void OnClickAreeOk();
    void OnClickAreeCancel();
    void ToggleAgree();
    void OnClickService();
    void OnClickPrivate();

    static inline Ref<TitleScene> current;

    Ref<Object> _TitlePanel;
    Ref<Object> _TouchToStart;
    Ref<Label> _DataCheck;
    Ref<Object> _Waiting;
    Ref<Object> _LoginButton;
    Ref<PopupBase> _LoginPopup;
    Ref<Object> _LoginEmailPopup;
    Ref<InputField> _InputStrId;
    Ref<InputField> _InputStrPw;
    Ref<Object> _AppleLoginBtn;
    Ref<PopupBase> _AgreePopup;
    std::vector<Ref<Toggle>> _AgreeCheckBox;
    Ref<ButtonFace> _AgreeOkText;
    Ref<PopupBase> _TermsPage;
    Ref<Sprite> _TitleLogo;
    Ref<CharacterSelectPanel> _CharacterSelectPanel;
    SoundRef _Bgm;
    Ref<Label> _Version;
    Ref<Label> _DebugBuild;

    Event<bool>::Call loginListener_;
    bool isHideLoading_ = false;
    bool sendLogin_ = false;        // log in as soon as the server is selected
    bool isServerRefused_ = false;  // the next touch asks for the server again
    bool isRegistered_ = false;     // since the last login
    bool isShowCharacterCreate_ = false;

    FIELDS(TitleScene, _TitlePanel, _TouchToStart, _DataCheck, _Waiting, _LoginButton, _LoginPopup,
           _LoginEmailPopup, _InputStrId, _InputStrPw, _AppleLoginBtn, _AgreePopup, _AgreeCheckBox,
           _AgreeOkText, _TermsPage, _TitleLogo, _CharacterSelectPanel, _Bgm, _Version, _DebugBuild)
    ACTIONS(TitleScene, OnClickLogin, OnClickToutchToStart, OnClickLoginClose, OnClickMailClose,
            OnClickGoogle, OnClickApple, OnClickGuest, OnClickFacebook, OnClickEmailLogin,
            OnClickEmailRegister, OnClickAreeOk, OnClickAreeCancel, ToggleAgree, OnClickService,
            OnClickPrivate)
};

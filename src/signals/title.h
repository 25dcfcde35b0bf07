#pragma once

#include "signals/signal.h"

struct P_GET_NEW_TUTO_RESULT;

struct TitleSceneSignals {
    static inline Signal<> isCharacterCreate;
    static inline Signal<int> makeCharacterError;  // 1: the name is taken
    static inline Signal<> isShowDataCheck;
    static inline Signal<> isHideCharacterCreate;
    static inline Signal<> recvServerSelect;
};

// What the title goes on with after an answer of the sign-in.
struct TitleSteps {
    static inline UpwardCall<> LOGIN;
    static inline UpwardCall<> LoginSucc;  // the account has a character
    static inline UpwardCall<const P_GET_NEW_TUTO_RESULT&> CheckTutorial;
    static inline UpwardCall<> StartTutorial;
    static inline UpwardCall<> ServerRefused;  // no game server could be chosen
};

struct CharacterSelectPanelSignals {
    static inline Signal<> isNickNameOk;
};

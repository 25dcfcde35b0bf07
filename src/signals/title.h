#pragma once

#include "signals/signal.h"

struct TitleSceneSignals {
    static inline Signal<> isCharacterCreate;
    static inline Signal<int> makeCharacterError;  // 1: the name is taken
    static inline Signal<> isShowDataCheck;
    static inline Signal<> isHideCharacterCreate;
    static inline Signal<> recvServerSelect;
};

struct CharacterSelectPanelSignals {
    static inline Signal<> isNickNameOk;
};

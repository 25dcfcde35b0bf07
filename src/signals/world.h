#pragma once

#include <memory>
#include <string>

#include "signals/signal.h"

struct P_GET_TUTO_TAMING_LIST_RESULT;
struct P_SET_ADD_TUTO_PET_RESULT;
struct P_SET_CHANGE_TUTO_PET_RESULT;
struct P_SET_TEMP_TUTO_PET_RESLUT;

struct LobbySceneSignals {
    static inline Signal<> isOpenColosseum;     // an arena battle is over: back to the arena
    static inline Signal<std::string> comeFor;  // the door that somebody has come home for
    static inline Signal<> areGoodsUnsure;      // the client may not know what the player owns
    static inline Signal<int> wantedPath;       // the stage to be shown in the list of adventures
};

struct TownSignals {
    static inline Signal<> ChangeRepresentPet;
};

struct ZoneSceneSignals {
    static inline Signal<> ShowZoneBase;  // a window that hid the field's own interface is gone
    static inline Signal<> ChangeRepresentPet;
    static inline Signal<> RefreshSummonerObject;
};

struct ZoneNetworkManagerSignals {
    static inline Signal<> isVisitOver;  // the server takes nothing more until a restart
};

struct TutorialSceneSignals {
    static inline Signal<> isSelPetSucc;
    static inline Signal<> isTutoComplete;
    static inline Signal<std::shared_ptr<const P_GET_TUTO_TAMING_LIST_RESULT>> tutoTamingList;
};

struct TutorialBattleMapSignals {
    static inline Signal<std::shared_ptr<const P_SET_TEMP_TUTO_PET_RESLUT>> result;
    static inline Signal<std::shared_ptr<const P_SET_ADD_TUTO_PET_RESULT>> addPetSucc;
    static inline Signal<std::shared_ptr<const P_SET_CHANGE_TUTO_PET_RESULT>> changePetSucc;
};

#pragma once

#include <memory>
#include <string>

#include "core/notices.h"

class PetData;

// Where the guided tour may go on.
enum class TourMoment { Town, ChapterPanel, ChapterTouched, StageTouched };

// What the interface asks of the screens above it. They fill these in; until then nothing happens.
struct ScreenHooks {
    // The guided tour: takes its overlay away; goes on with a step; hears that a moment has
    // come.
    static inline Callback<void()> CloseTutorialObj;
    static inline Callback<void(int step)> StartTutorial;
    static inline Callback<void(TourMoment)> ReachMoment;
    // The guild master says something; `closed` is called when the player has read it.
    static inline Callback<void(const std::string& text, PopupCallback closed)> ShowDialog;

    // The lobby, while it is open: the shop on its page of currencies; the window of the player's first pet,
    // or of that one; the team that goes catching; all teams.
    static inline Callback<void()> OpenMoneyShop;
    static inline Callback<void()> OpenPetInfo;
    static inline Callback<void(const std::shared_ptr<PetData>&)> OpenPetInfoOf;
    static inline Callback<void()> OpenDeck;
    static inline Callback<void()> OpenDeckSetting;

    // The summoner, or the pet that represents the player, looks different now: tells the other players on
    // the map.
    static inline Callback<void()> ShareLook;
};

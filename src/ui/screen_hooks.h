#pragma once

#include <memory>
#include <string>

#include "core/notices.h"
#include "engine/draw/shapes.h"

class PetData;

// What the guided tour may wait for. Screens name it when it has come about; what follows from it, if
// anything, stands in screens/guide/moments.cpp.
enum class TourMoment {
    Town,
    Guild,
    MainQuestHeard,  // the guild master has told about the present main quest
    SecondQuestRewarded,
    QuestRewardSeen,
    GuildSkills,
    GuildPointsAtHand,  // there, with points to spend
    Kitchen,
    RecipeChosen,
    MaterialsAsked,
    CountAsked,
    TwoCounted,
    MaterialIn,
    DishMade,
    Chapters,
    ChapterTouched,
    StageTouched,
    Team,
    TeamPetPicked,
    TeamPlaceTaken,  // and somebody is left who could come along
    Path,
    Summoner
};

// What the interface asks of the screens above it. They fill these in; until then nothing happens.
struct ScreenHooks {
    // The guided tour: takes its overlay away; hears that a moment has come; says whether it would go on with
    // one, whether it waits for a touch on what it points at, which must lead to nothing else then (holding
    // it tells no details), or is on show at all, so that a touch anywhere may be meant for it.
    static inline Callback<void()> CloseTutorialObj;
    static inline Callback<void(TourMoment)> ReachMoment;
    static inline Callback<bool(TourMoment)> IsMomentAwaited;
    static inline Callback<bool()> IsTouchAwaited, IsGuided;
    // Its bubble lies over this part of the screen.
    static inline Callback<bool(const Rect&)> IsBelowBubble;
    // The guild master says something; `closed` is called when the player has read it. Where nothing
    // has to be seen beside him, he comes forward; else he leaves the lower buttons free.
    static inline Callback<void(const std::string& text, PopupCallback closed, bool comesForward)> ShowDialog;

    // What there is to know of that pet, while the lobby is open. All other windows have a door
    // (ui/menu/doors.h).
    static inline Callback<void(const std::shared_ptr<PetData>&)> OpenPetInfoOf;

    // The summoner, or the pet that represents the player, looks different now: tells the other players on
    // the map.
    static inline Callback<void()> ShareLook;
};

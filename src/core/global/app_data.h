#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/kinds.h"
#include "engine/record/fields.h"

namespace Data {

enum class LoginPlatform { NONE = 0, GUEST = 1, FACEBOOK = 10, GOOGLE = 11, EMAIL = 12, APPLE = 13 };
enum class LinkType { guest, google, facebook, gamecenter, brennick, apple };
enum class Quality { Low = 0, Medium = 1, High = 3, VeryHigh = 4 };
enum class AutoSleep { Off, M1, M3, M5 };
enum class AutoSellType { DONATE, SELL };
enum class MapMode { Battle, Zone };
enum class EVENT_TYPE { NONE, EXP, CAPTURE, ACTION, GOLD, UNEQUIP, MAX };

// Where a creature stood that has left its teams for an altar, and what it was then.
struct LeftTeams {
    struct Place {
        std::string field, tab;
        int slot = 0, entry = 0;
        bool operator==(const Place&) const = default;
        FIELDS(Place, field, tab, slot, entry)
    };
    int64_t pet = 0;  // 0: nobody
    int species = 0, level = 0;
    std::vector<Place> places = {};
    bool operator==(const LeftTeams&) const = default;
    FIELDS(LeftTeams, pet, species, level, places)
};

// What the device remembers of one character; the next one begins with none of it.
struct CharacterMarks {
    // Where the first evening was left: the line of the talk, below 0 when it is over; who was being
    // captured.
    int tutoLine = 0, tutoYoung = 0;
    bool isLoginBonusPutOff = false;  // a newcomer sees the town and a path first
    bool isHalfManaTold = false;      // why not the whole team enters a battle at once
    bool isFocusTold = false;         // what that command of the summoner does
    bool isTheftTold = false;         // who took the mana, and how it comes back
    bool isSignsTold = false;         // where the pictures beside heads are explained
    bool isBallsTold = false;         // what the balls below creatures bring
    bool isFighting = false;          // a fight has begun, and its end is not known
    bool isInArenaFight = false;      // the same in the arena, where that is a defeat
    int arenaDefeats = 0;             // before it
    // These teams have been those of the paths once, or have been chosen.
    bool isArenaTeamFilled = false, isChallengeTeamFilled = false;
    int64_t newestPetSeen = 0;  // when the team was last looked at
    LeftTeams leftTeams;        // until the servers have said what came of it
    // How much called for the player when these windows were last looked into. To a new device nothing is
    // new.
    int summonerCallsSeen = NEVER, creatureCallsSeen = NEVER;
    static constexpr int NEVER = -1;

    FIELDS(CharacterMarks, tutoLine, tutoYoung, isLoginBonusPutOff, isHalfManaTold, isFocusTold, isTheftTold,
           isSignsTold, isBallsTold, isFighting, isInArenaFight, arenaDefeats, isArenaTeamFilled,
           isChallengeTeamFilled, newestPetSeen, leftTeams, summonerCallsSeen, creatureCallsSeen)
};

// The settings of one player on one game server. Holds no password.
struct AppData : CharacterMarks {
    bool isSecondOverLaunch = false;  // the sign-in service has started once
    LoginPlatform loginPlatform = LoginPlatform::NONE;
    std::string uuid;  // the account's user id
    std::string id;    // address of an e-mail account, offered again when signing in
    Quality quality = Quality::High;
    bool isEffectShow = true;
    bool isCameraEffect = true;
    float volumeSYS = 1, volumeSE = 1, volumeBGM = 1, volumeMaster = 1;
    // What the sliders said, to come back to when a mute is lifted.
    float saveVolumeSYS = 1, saveVolumeSE = 1, saveVolumeBGM = 1, saveVolumeMaster = 1;
    bool battleAuto = false;
    int battleSpeed = 0;
    bool sideView = false;
    int colosseumSpeed = 0;
    AutoSleep autoSleep = AutoSleep::M5;
    bool noticePush = true, eventPush = true, gamePush = true, nightPush = true;
    bool captureBattleRetry = false, challengeBattleRetry = false, bossBattleRetry = false;
    bool activeAutoSell = false, activePetEquip = false, activeSummonerEquip = false;
    AutoSellType autoSellType = AutoSellType::DONATE;
    int autoSellTier = 1;
    Grade autoSellGrade = Grade::NORMAL;
    int LoginMonth = 0, LoginDay = 0;             // when the login bonus was last offered
    std::string MainQuestDialog;                  // the main quest whose dialogue was last shown
    std::string itemSortingSave, petSortingSave;  // JSON
    bool isAgree = false;
    bool isAssetWarning = true;
    bool isCaptureWolf = false;
    bool isShowChatPreview = true;
    int townZoomIdx = 0;

    FIELDS_OF(AppData, CharacterMarks, isSecondOverLaunch, loginPlatform, uuid, id, quality, isEffectShow,
              isCameraEffect, volumeSYS, volumeSE, volumeBGM, volumeMaster, saveVolumeSYS, saveVolumeSE,
              saveVolumeBGM, saveVolumeMaster, battleAuto, battleSpeed, sideView, colosseumSpeed, autoSleep,
              noticePush, eventPush, gamePush, nightPush, captureBattleRetry, challengeBattleRetry,
              bossBattleRetry, activeAutoSell, activePetEquip, activeSummonerEquip, autoSellType,
              autoSellTier, autoSellGrade, LoginMonth, LoginDay, MainQuestDialog, itemSortingSave,
              petSortingSave, isAgree, isAssetWarning, isCaptureWolf, isShowChatPreview, townZoomIdx)
};

// Who signed in last, and to which game server.
struct LastUUID {
    std::string uuid;
    std::string serverName;
    FIELDS(LastUUID, uuid, serverName)
};

struct LanguageData {
    std::string language;  // "KO", "EN", ...
    FIELDS(LanguageData, language)
};

}  // namespace Data

#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/global/app_data.h"
#include "core/global/belongings.h"
#include "core/global/events.h"
#include "core/singletons.h"
#include "core/texts/sorting_save_value.h"
#include "engine/record/ordered_map.h"
#include "engine/time/uptime_clock.h"

namespace Data {

// The client's shared state for one run: limits and constants, the player's currencies as the server last
// reported them, the server clock, running events, the chosen game server, and the three records kept on
// the device. The answers write most of it, the screens read it; a restart begins with a fresh one.
class GlobalData : public TSingletonMonoDD<GlobalData> {
public:
    static constexpr int STATUS_RATE = 1000;  // fixed-point scale of stored stats
    static constexpr float STAT_SCALE = STATUS_RATE;
    static constexpr float HUD_DELAY = 0.1f;
    static constexpr int MAX_RATE = 100000;  // denominator of chances
    static constexpr int MAX_GHOSTPOINT = 100000;
    static constexpr int DONATE_POINT = 50000;
    static constexpr int MAX_EQUIP_ITEM_UPGRADE_LEVEL = 20;
    static constexpr int MAX_SKILL_ENCHANT_LEVEL = 20;
    static constexpr int MAX_SHOP_BUY_COUNT = 100;
    static constexpr const char* KOREA_SERVER_NAME = "game_ko";
    static constexpr const char* GLOBAL_SERVER_NAME = "game_en";
    static constexpr int MONTHLY_HIGH_ITEM_INDEX = 20610028;
    static constexpr int MONTHLY_NORMAL_ITEM_INDEX = 20610029;
    static constexpr int MONTHLY_HIGH_SHOP_INDEX = 101000017;
    static constexpr int MONTHLY_NORMAL_SHOP_INDEX = 101000018;
    // The server that the player picked in the options; the next sign-in uses it.
    static inline std::string forcedServerChange;

    int MAX_PET = 250;
    int MAX_EQUIP_ITEM = 200;
    int MAX_PET_EQUIP_ITEM = 400;
    int MAX_SKILL_CORE = 100;
    int MAX_SELECT_PET = 32;
    int MAX_DONATE_COUNT = 32;
    int MAX_SELECT_SELL_ITEM = 32;
    int MAX_MAGIC_BALL = 3;
    int MAGIC_BALL_UPTO_RATE = 15;
    int MAX_CHANNEL_NUMBER = 999;

    std::string userName;
    int64_t ServerTime = 0;
    int battlekey = 0;
    int ChattingChannel = 0;
    std::string ChattingServerURL;
    std::string HandleKeyData;
    std::string currentServerName;
    bool petInfoRefresh = false;
    bool isSaveAppData = false;  // the settings are saved once, at the next frame
    Purse purse;                 // as the server last reported it
    Balance<int> Diamond{purse, ITEM_TYPE::DIAMOND}, actionCoin{purse, ITEM_TYPE::ACTION_POINT},
        Cristal{purse, ITEM_TYPE::CRISTAL}, socialPoint{purse, ITEM_TYPE::SOCIAL_POINT},
        honerPoint{purse, ITEM_TYPE::ARENA_POINT}, pvpTicket{purse, ITEM_TYPE::ARENA_TICKET},
        SkillPoint{purse, ITEM_TYPE::GUILD_SKILL_POINT};
    Balance<int64_t> gold{purse, ITEM_TYPE::GOLD}, contributePoint{purse, ITEM_TYPE::CONTRIBUTION_POINT};
    int pvpTicketBuyCount = 0, pvpTicketBuyLimit = 0;
    DateTime pvpTicketTime;
    MapMode mapMode = MapMode::Battle;
    int DonationByGold = 0, DonationByCristal = 0;
    int BuySkillPoint = 0;
    int SmithShopSlotCount = 0;
    int AccConnectRewardCount = 0;
    int AccConnectTime = 0;
    DateTime AccStartTime;
    AppData appData;
    LastUUID lastUUID;
    LanguageData languageData;
    int DailyLoginBonusDay = 0, NewLoginBonusDay = 0;
    bool isRecvDailyLoginReward = true, isRecvNewLoginBonusReward = true;
    int64_t representPetUID = 0;
    bool isShowCouponBtn = true;
    bool isAutoRetry = false;
    OrderedMap<int, SortingSaveValue> itemSortingSave, petsortingSave;
    std::vector<EventList> eventList;
    std::vector<EventList> cookBuffList;
    BuffInfo cookBuffInfo;
    bool changeDay = false;  // the day begins at the next frame

    void Created() override;
    void Frame() override;
    void SaveAgain();

    void Init();
    void LoadAppData(const std::string& userId);
    void SaveAppData();
    void SaveUUID();
    void SaveLanguage();
    void Logout();

    // Stores a setting and, if it is another one than before, has the settings saved.
    template <class Record, class T, class Value>
    void Change(T Record::* field, Value value) {
        const T before = std::exchange(appData.*field, value);
        if (before == appData.*field) return;
        isSaveAppData = true;
    }
    void ChangeQuality(Quality quality, bool isSave);
    void ChangeAutoSleep(AutoSleep value, bool isSave);
    void ChangeEffect(bool flag) { Change(&AppData::isEffectShow, flag); }
    void ChangeCameraEffect(bool flag);
    void LoadSortingValue();
    void SaveSortingValue();
    // From the tables' operation settings; an absent one leaves the limit as it was.
    void SetLimitData(std::optional<int> maxPet, std::optional<int> maxEquip, std::optional<int> maxPetEquip);

    void SetServerTime(int64_t stamp);
    int64_t GetServerTimeStamp() const;
    DateTime GetServerTime() const;
    TimeSpan GetAccConnectTime() const { return GetServerTime() - AccStartTime; }

    std::string GetGameServerUrl(std::string_view serverName) const;
    std::string GetMyLanguage();
    void SetMyLanguage(const std::string& code);
    LinkType GetLinkType() const;
    int GetDeviceType() const { return 1; }
    bool isAvailableAppleLogin() const { return false; }

    // The value of a running event of that kind, festive dishes included, or none.
    std::optional<int> isActiveEvent(EVENT_TYPE type) const;
    void UpdateCookBuff(const BuffInfo& buff);
    std::vector<EventList> GetTotalEventList() const { return RunningEvents(eventList, cookBuffList); }

    // Models that stand in the interface, put away while a window covers them.
    void HideUiModels();
    void ShowUiModels();

    void GoUpdateAppSite();
    void ShowAppReviewPopup();
    void ReviewOK() { GoUpdateAppSite(); }

    // The server's day has changed; filled in by who asks for what is new then.
    static inline void (*beginDay)() = nullptr;
    // Makes the sound as loud as new settings say; filled in by the sound manager.
    static inline void (*startSound)() = nullptr;

private:
    std::optional<UptimeClock::time_point> recvServerTimer_;
    std::vector<Ref<Object>> models_;
};

// "U_AppData.bin" on the Korean server, "game_en_U_AppData.bin" on others: each server keeps its own.
std::string PlayerFileName(const std::string& serverName, const std::string& userId, std::string_view kind);

}  // namespace Data

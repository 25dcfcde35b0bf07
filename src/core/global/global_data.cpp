/*
 * Loads, applies and saves the records on the device, and keeps the server's time running between
 * answers. Init reads the last account first, because its server and user name the settings file,
 * and then puts the loaded settings into effect. Later changes to settings only raise
 * isSaveAppData, and Frame writes them together. The account and the language go to SaveFile
 * without that wait.
 */
#include "core/global/global_data.h"

#include "core/build_settings.h"
#include "core/files/file_save_load.h"
#include "core/global/unit_mark.h"
#include "core/notices.h"
#include "core/sleep/sleep_mode.h"
#include "core/start/start_file.h"
#include "core/texts/language_helper.h"
#include "core/texts/text.h"
#include "core/texts/timestamps.h"
#include "engine/draw/quality.h"
#include "engine/files/device.h"
#include "engine/files/saved_files.h"
#include "engine/scene/layers.h"
#include "engine/stage/camera/image_effect.h"
#include "engine/text/utf8.h"

namespace Data {

COMPONENT(GlobalData)

namespace {

constexpr const char* UUID_FILE = "_UUID_.bin";
constexpr const char* LANGUAGE_FILE = "_Language_.bin";

int FrameRateOf(Quality quality) {
    switch (quality) {
        case Quality::Low:
            return 15;
        case Quality::Medium:
        case Quality::High:
            return 30;
        default:
            return 60;
    }
}

// Reads into a fresh map, so empty text leaves no entries of an earlier character behind.
void ReadSorting(const std::string& text, OrderedMap<int, SortingSaveValue>& values) {
    OrderedMap<int, SortingSaveValue> read;
    if (!text.empty()) ReadJson(text, read);
    values = std::move(read);
}

}  // namespace

std::string PlayerFileName(const std::string& serverName, const std::string& userId, std::string_view kind) {
    std::string name = userId + "_" + std::string(kind) + ".bin";
    if (serverName != GlobalData::KOREA_SERVER_NAME) name = serverName + "_" + name;
    // Server and user are named by others: nothing in their names may lead out of the folder.
    std::string safe;
    // The percent sign is escaped too, which keeps names apart: "a/b" becomes "a%2Fb", while a
    // literal "a%2Fb" becomes "a%252Fb".
    for (const char letter : name) {
        // The cast keeps bytes of UTF-8 letters, negative where char is signed, from passing as
        // control characters. A zero byte must be caught here, since strchr would match it with
        // the end of its list.
        const bool isControl = static_cast<unsigned char>(letter) < ' ' || letter == '\x7F';
        // Only a dot at the start or right after another is escaped: "..a" becomes "%2E.a", as the
        // second dot then follows an E.
        if (letter == '.' && (safe.empty() || safe.back() == '.'))
            safe += "%2E";
        else
            safe +=
                isControl || strchr("/\\:%", letter) ? PercentEncode({&letter, 1}) : std::string(1, letter);
    }
    return safe;
}

void GlobalData::Created() {
    instance = this;
    constexpr float SECONDS = 5;
    // Unscaled time keeps the retries coming while the game's own time is slowed or stopped.
    CallEvery<&GlobalData::SaveAgain>(SECONDS, SECONDS, TimeKind::Unscaled);
}

void GlobalData::SaveAgain() {
    SavedFiles::TryAgain();
}

void GlobalData::Frame() {
    // Both flags are lowered before their work is done, so a request raised during that work
    // survives until the next frame.
    if (isSaveAppData) {
        isSaveAppData = false;
        SaveAppData();
    }
    if (changeDay) {
        changeDay = false;
        if (beginDay) beginDay();
    }
    Belongings::Tell();
}

void GlobalData::Init() {
    FileSaveLoad::LoadFile(lastUUID, UUID_FILE, true);
    FileSaveLoad::LoadFile(languageData, LANGUAGE_FILE, true);
    // A file of this character brings its own.
    static_cast<CharacterMarks&>(appData) = {};
    appData.isCaptureWolf = false;
    appData.MainQuestDialog.clear();
    appData.LoginMonth = appData.LoginDay = 0;
    // Must follow the resets above, which would otherwise wipe what the file brings. The two calls
    // after it pass false because values just read need no writing back.
    LoadAppData(lastUUID.uuid);
    ChangeQuality(appData.quality, false);
    ChangeAutoSleep(appData.autoSleep, false);
    if (startSound) startSound();
    LoadSortingValue();
}

void GlobalData::LoadAppData(const std::string& userId) {
    FileSaveLoad::LoadFile(appData, PlayerFileName(lastUUID.serverName, userId, "AppData"), true);
}

void GlobalData::SaveAppData() {
    // Without a user there is no name for the file, as after Logout.
    if (appData.uuid.empty()) return;
    FileSaveLoad::SaveFile(appData, PlayerFileName(currentServerName, appData.uuid, "AppData"), true);
}

void GlobalData::SaveUUID() {
    // LoadAppData takes the server from lastUUID, SaveAppData from currentServerName; this line
    // brings the two together for the next start.
    lastUUID = {appData.uuid, currentServerName};
    FileSaveLoad::SaveFile(lastUUID, UUID_FILE, true);
    SavedFiles::Finish();  // without it a guest's account would be lost
}

void GlobalData::SaveLanguage() {
    FileSaveLoad::SaveFile(languageData, LANGUAGE_FILE, true);
}

void GlobalData::Logout() {
    appData.uuid.clear();
    appData.isAgree = false;
    appData.isAssetWarning = true;
    appData.LoginMonth = appData.LoginDay = 0;
    // Stores the empty user, so the next start doesn't return to this account.
    SaveUUID();
}

void GlobalData::ChangeQuality(Quality quality, bool isSave) {
    Graphics::targetFrameRate = FrameRateOf(quality);
    Graphics::qualityLevel = static_cast<int>(quality);
    appData.quality = quality;
    // With |= a call that passes false can't cancel a save already asked for.
    isSaveAppData |= isSave;
}

void GlobalData::ChangeAutoSleep(AutoSleep value, bool isSave) {
    constexpr int SECONDS[] = {0, 60, 180, 300};
    // The value may come from a file; one outside the range leaves the sleep time alone instead of
    // indexing past the table.
    if (value >= AutoSleep::Off && value <= AutoSleep::M5)
        SleepMode::sleepTime = SECONDS[static_cast<int>(value)];
    appData.autoSleep = value;
    isSaveAppData |= isSave;
}

void GlobalData::ChangeCameraEffect(bool flag) {
    // Change asks for a save only if the flag differs, but the effects below are set either way.
    Change(&AppData::isCameraEffect, flag);
    for (MobilePostProcessing* effect : World::Current().FindAll<MobilePostProcessing>(true))
        effect->SetEnabled(flag);
}

void GlobalData::LoadSortingValue() {
    ReadSorting(appData.itemSortingSave, itemSortingSave);
    ReadSorting(appData.petSortingSave, petsortingSave);
}

void GlobalData::SaveSortingValue() {
    // The orders travel as JSON text inside the settings, so they must be written here before
    // Frame saves the record.
    appData.itemSortingSave = WriteJson(itemSortingSave);
    appData.petSortingSave = WriteJson(petsortingSave);
    isSaveAppData = true;
}

void GlobalData::SetLimitData(std::optional<int> maxPet, std::optional<int> maxEquip,
                              std::optional<int> maxPetEquip) {
    MAX_PET = maxPet.value_or(MAX_PET);
    MAX_EQUIP_ITEM = maxEquip.value_or(MAX_EQUIP_ITEM);
    MAX_PET_EQUIP_ITEM = maxPetEquip.value_or(MAX_PET_EQUIP_ITEM);
}

void GlobalData::SetServerTime(int64_t stamp) {
    ServerTime = stamp;
    // Remembers when the stamp came, so that the time can be carried on without asking the server
    // again.
    recvServerTimer_ = UptimeClock::now();
}

// Adds the whole seconds since the stamp arrived: 1000 received 7.9 seconds ago gives 1007. Before
// the first SetServerTime it returns ServerTime unchanged.
int64_t GlobalData::GetServerTimeStamp() const {
    if (!recvServerTimer_) return ServerTime;
    auto passed = UptimeClock::now() - *recvServerTimer_;
    return ServerTime + std::chrono::duration_cast<std::chrono::seconds>(passed).count();
}

DateTime GlobalData::GetServerTime() const {
    return ConvertTimestampToDateTime(GetServerTimeStamp());
}

// Gives an empty string for other names, and for both servers as long as authData is absent.
std::string GlobalData::GetGameServerUrl(std::string_view serverName) const {
    const auto& entry = StartState::authData;
    if (entry && serverName == KOREA_SERVER_NAME) return entry->game_ko;
    if (entry && serverName == GLOBAL_SERVER_NAME) return entry->game_en;
    return "";
}

std::string GlobalData::GetMyLanguage() {
    // The first call without a stored language also saves the one it finds, so later runs keep it.
    if (languageData.language.empty()) SetMyLanguage(LanguageHelper::GetNationCode());
    return languageData.language;
}

void GlobalData::SetMyLanguage(const std::string& code) {
    languageData.language = code;
    SaveLanguage();
}

LinkType GlobalData::GetLinkType() const {
    switch (appData.loginPlatform) {
        case LoginPlatform::GOOGLE:
            return LinkType::google;
        case LoginPlatform::EMAIL:
            return LinkType::brennick;
        case LoginPlatform::APPLE:
            return LinkType::apple;
        default:
            return LinkType::guest;
    }
}

// The first match in the joined list wins. A running event may have the value 0, so callers must
// test whether there is a result, not whether it is nonzero.
std::optional<int> GlobalData::isActiveEvent(EVENT_TYPE type) const {
    for (const EventList& event : GetTotalEventList())
        if (event.gi_idx == static_cast<int>(type) && event.gi_status == 1) return event.gi_value;
    return std::nullopt;
}

void GlobalData::UpdateCookBuff(const BuffInfo& buff) {
    cookBuffList = BuffAsEvents(buff, GetServerTimeStamp());
    cookBuffInfo = buff;
    // Replaces the end copied from the buff with one counted from the server's present time, so it
    // must come after the copy.
    cookBuffInfo.endTime = GetServerTime() + TimeSpan(buff.nLeftTime);
    Belongings::Mark();  // fights may cost less or more
}

void GlobalData::HideUiModels() {
    // Brings back the earlier batch and empties the list, so repeated calls don't pile up the same
    // models.
    ShowUiModels();
    for (UnitMark* unit : World::Current().FindAll<UnitMark>())
        if (unit->Owner().Layer() == Layers::Number("UI")) models_.push_back(&unit->Owner());
    for (const Ref<Object>& model : models_) model->SetActive(false);
}

void GlobalData::ShowUiModels() {
    // The list is emptied before the loop, so a second call does nothing. Models gone in the
    // meantime are skipped.
    for (const Ref<Object>& model : std::exchange(models_, {}))
        if (model) model->SetActive(true);
}

void GlobalData::GoUpdateAppSite() {
    OpenLink(BuildSettings::Get().storePage);
}

void GlobalData::ShowAppReviewPopup() {
    if (!Notices::lines) return;
    // Congratulates on finishing the basic summoning course and asks for a review; OK opens the
    // store page, cancel does nothing.
    Notices::lines->ShowOkCancel(
        DisplayText("축하합니다!"),
        DisplayText("기초 소환술 과정을 수료하셨습니다!\n리뷰를 남겨주시면, 큰 도움이 됩니다."),
        {this, &GlobalData::ReviewOK}, {});
}

}  // namespace Data

/*
 * Makes one button for each entry of a single table, and a press finds its entry again by the
 * button's name and runs it. Entries that need only the shared popups call them directly, while
 * those that need this scene's own widgets go through the component handed to them. Created puts
 * sample amounts into the global data and sets up the popup hosts, and Started makes the buttons.
 * CloseAll hides the result, the window and the popups again.
 */
#include "screens/devtools/popups/popup_samples.h"

#include "battle/around/battle_reward.h"
#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/items/item_data.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "engine/scene/world.h"
#include "engine/toolkit/list/grid.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/label.h"
#include "net/http_manager.h"
#include "screens/battlescene/end/battle_result_panel.h"
#include "screens/devtools/open_scene.h"
#include "ui/notices/refuse.h"
#include "ui/popup/basic_ui.h"
#include "ui/popup/money_popups.h"
#include "ui/popup/popup_panel.h"
#include "ui/topbar/top_panel.h"
#include "ui/topbar/top_right.h"

COMPONENT(PopupSamples)

namespace {

using Data::GlobalData;
using Data::ITEM_TYPE;
using Type = PopupPanel::PopupType;

constexpr const char* QUESTION = "골드가 부족 합니다.\n골드를 구매하러 가시겠습니까?";

// The Korean sample has two lines, so fourteen copies make 28, with a line break left at the end.
std::string LongText() {
    std::string text;
    for (int i = 0; i < 14; ++i)
        text +=
            DisplayText("기초 소환술 과정을 수료하셨습니다!\n리뷰를 남겨주시면, 큰 도움이 됩니다.") + "\n";
    return text;
}

// The names serve as keys as well as labels: OnOpen runs each entry that matches, so two entries
// of one name would both open. The lambdas must capture nothing, since they are stored as plain
// function pointers.
constexpr PopupSamples::Sample MESSAGES[] = {
    {"ok", [](PopupSamples&) { BasicUI::current->Show(DisplayText("확인"), DisplayText(QUESTION), {}); }},
    {"ok without title", [](PopupSamples&) { BasicUI::current->Show("", DisplayText(QUESTION), {}); }},
    {"ok cancel",
     [](PopupSamples&) {
         BasicUI::current->ShowOkCancel(DisplayText("확인"), DisplayText(QUESTION), {}, {});
     }},
    {"letter",
     [](PopupSamples&) { BasicUI::current->ShowT2(DisplayText("확인"), DisplayText(QUESTION), {}); }},
    {"letter cancel",
     [](PopupSamples&) {
         BasicUI::current->ShowOkCancel_T2(DisplayText("확인"), DisplayText(QUESTION), {}, {});
     }},
    {"long text", [](PopupSamples&) { BasicUI::current->Show(DisplayText("확인"), LongText(), {}); }},
    {"full overlay", [](PopupSamples&) { BasicUI::current->ShowLoading(true, false); }},
    {"small overlay", [](PopupSamples&) { BasicUI::current->ShowLoading(false, false); }},
    {"lobby ok",
     [](PopupSamples&) { PopupPanel::current->Show(Type::Ok, DisplayText("확인"), DisplayText(QUESTION)); }},
    {"money short", [](PopupSamples&) { DataStringConverter::MoneyCheckPopup(ITEM_TYPE::GOLD, 2'000'000); }},
    {"confirm",
     [](PopupSamples&) {
         PopupPanel::current->Show(Type::OkCancelComfirm, DisplayText("확인"), DisplayText(QUESTION));
     }},
    {"coupon",
     [](PopupSamples&) {
         PopupPanel::current->Show(Type::OkCancelCoupon, DisplayText("확인"), DisplayText(QUESTION));
     }},
    {"got money",
     [](PopupSamples&) {
         PopupPanel::current->ShowGetMoney(DisplayText("확인"), DisplayText("우편함에서 보상을 확인 하세요."),
                                           ITEM_TYPE::GOLD, 128'500);
     }},
    {"price", [](PopupSamples& samples) { samples.OpenPrice(30, 0); }},
    {"price with time", [](PopupSamples& samples) { samples.OpenPrice(3000, 26 * 3600 + 754); }},
    {"refusal", [](PopupSamples&) { Refuse("명예포인트가 부족하여 구매 할 수 없습니다."); }},
    {"toasts",
     [](PopupSamples&) {
         PopupPanel::current->ShowToastMessage("확인", {});
         PopupPanel::current->ShowToastMessage("입력하신 번호가 맞지 않습니다.", {1, 0.35f, 0.3f, 1});
         PopupPanel::current->ShowToastMessage(
             "기초 소환술 과정을 수료하셨습니다!\n리뷰를 남겨주시면, 큰 도움이 됩니다.", {});
     }},
    {"window", [](PopupSamples& samples) { samples.OpenWindow(); }},
    {"battle won", [](PopupSamples& samples) { samples.OpenBattleWon(3, 0); }},
    {"battle, levels", [](PopupSamples& samples) { samples.OpenBattleWon(6, 2); }},
    {"battle lost", [](PopupSamples& samples) { samples.OpenBattleLost(); }},
};

}  // namespace

// The span points at a constexpr array of static storage, so callers may keep it.
std::span<const PopupSamples::Sample> PopupSamples::All() {
    return MESSAGES;
}

void PopupSamples::Open() {
    // Tables that are already set up stay as they are, so a language chosen before is not replaced
    // by Korean.
    if (!DataManager::Instance().isInitStrTable) SetLanguage("KO");
    OpenDeveloperScene("scene/popups", "Popups");
}

void PopupSamples::SetLanguage(const std::string& code) {
    // Instance is asked for again after this, so a reference to the manager taken earlier must not
    // be used any more.
    DataManager::Delete();
    DataManager::Instance().InitFromBundles(code);
}

void PopupSamples::Created() {
    Data::GlobalData& global = *Data::GlobalData::Instance();
    global.gold = 1'284'500;
    global.Cristal = 320;
    global.Diamond = 15;
    global.honerPoint = 4'800;
    global.contributePoint = 96'000;
    global.appData.isShowChatPreview = true;
    TopUI::TopPanel::ReestStep({nullptr, DisplayText("로비"), true});
    // Raised after the amounts are set, since a listener that reads them at once would otherwise
    // show the old ones.
    TopUI::TopPanel::RefreshPlayerInfo.Raise();
    TopUI::TopRight::refreshChatLine.Raise(
        DisplayText("기초 소환술 과정을 수료하셨습니다!\n리뷰를 남겨주시면, 큰 도움이 됩니다."));
    // A host whose template is not found is passed over.
    for (const char* host : {"BasicUI", "PopupPanel"})
        if (TemplateRef layout = Template::Find(host)) Object::Instantiate(*layout);
}

void PopupSamples::Started() {
    HttpManager::Dispose();  // there is no server behind this scene
    // Without the template the scene stays without buttons, and OnOpen can still be called by
    // name.
    if (!button) return;
    for (const Sample& sample : MESSAGES) {
        Object& made = Object::Instantiate(*button, &_Buttons->Owner());
        // Set before the label and the click need it: both read the name back from the object.
        made.SetName(std::string(sample.name));
        TouchArea::On(made).click.Add([this](Object& pressed) { OnOpen(pressed.Name()); });
        if (auto* label = made.GetBelow<Label>()) label->SetText(made.Name());
    }
    // Once, after the loop, when all the buttons are below the grid.
    _Buttons->Reposition();
}

// A name that is not in the table does nothing.
void PopupSamples::OnOpen(std::string_view name) {
    for (const Sample& sample : MESSAGES)
        if (sample.name == name) sample.open(*this);
}

// With zero seconds the popup gets no timer. The timed sample passes 26 * 3600 + 754 = 94354
// seconds, which is 1 day, 2 hours, 12 minutes and 34 seconds.
void PopupSamples::OpenPrice(int money, int seconds) {
    _Price->Open("확인", "종료 하시겠습니까?", "상점", ITEM_TYPE::CRISTAL, money, {});
    // The end is a moment in server time, not a duration.
    if (seconds) _Price->SetRemainTimer(GlobalData::Instance()->GetServerTime() + TimeSpan(seconds));
}

void PopupSamples::OpenWindow() {
    _Window->Open(true);
}

// A null reward stands for a lost battle.
void PopupSamples::OpenBattleLost() {
    _Result->Open(nullptr);
}

void PopupSamples::OpenBattleWon(int pets, int levels) {
    // SPECIES is indexed by the pet's place without a check, so pets must not exceed its six
    // entries.
    constexpr int SPECIES[] = {102013, 100122, 105012, 107012, 112012, 110012}, LEVEL = 32;
    constexpr int GOODS[] = {30204001, 20400122, 20490001, 10110001, 20200122};
    BattleReward reward{.exp = 1240, .gold = 860};
    // For example, place 3 with 2 levels goes from level 35 to 37, and its bar ends at 0.2 + 0.3 =
    // 0.5.
    auto gain = [&](int place) {
        return ExpGain{.info = {.nGetExp = 310,
                                .curLevel = LEVEL + place,
                                .nowLevel = LEVEL + place + levels,
                                .nLevelUpCount = levels},
                       .before = 0.3f,
                       .after = 0.2f + 0.1f * static_cast<float>(place)};
    };
    // Place 6 comes after the pets' places 0 to 5, so the summoner starts at level 32 + 6 = 38.
    // The bar of 0.8 that gain works out is replaced by 0.74, and no level-ups are counted for it
    // whatever levels says.
    reward.summoner = gain(6);
    reward.summoner.after = 0.74f;
    reward.summoner.info.nLevelUpCount = 0;
    for (int i = 0; i < pets; ++i) {
        // Record numbers start at 1 and levels rise by one with each pet: six pets have levels 32
        // to 37.
        P_PET_LIST_INFO record{.idx = i + 1, .sidx = SPECIES[i], .lv = LEVEL + i};
        record.STRJ = record.AGIJ = record.ITLJ = record.DEFJ = record.CONJ = 80;
        reward.pets.push_back(gain(i));
        // gain leaves the pet empty, so it has to be made before the record is read into it.
        reward.pets.back().pet = std::make_shared<PetData>();
        reward.pets.back().pet->SetInfoFromPacket(record);
    }
    for (int number : GOODS) {
        ItemBase record;
        record.idx = record.sidx = number;
        // Varies the counts between 1 and 4: 30204001 leaves 1 and gives 2, 20400122 leaves 2 and
        // gives 3.
        record.cnt = 1 + number % 4;
        // A number from which no item can be made is left out of the reward.
        if (const auto item = Data::ItemDataBase::CreateItemData(record)) reward.items.push_back(item);
    }
    // The reward is a local, so the pointer is good only until this method returns.
    _Result->Open(&reward);
}

void PopupSamples::CloseAll() {
    _Result->Owner().SetActive(false);
    // OnClickBack acts on the top step, so it is called only while that step is the sample window;
    // otherwise it would leave some other one.
    if (TopUI::TopPanel::GetTopBackStepData()->window == _Window.get())
        World::Current().Find<TopUI::TopPanel>()->OnClickBack();
    BasicUI::current->Forget();
    PopupPanel::current->AllPopupHide();
    _Price->Close();
}

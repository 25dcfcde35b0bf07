#include "app/pictures.h"

#include "app/battles/battle_runner.h"
#include "app/battles/battle_trial.h"
#include "app/tour/player.h"
#include "app/tour/tour.h"
#include "battle/around/battle_reward.h"
#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/ground/battle_screen.h"
#include "battle/units/summoner/summoner_base.h"
#include "battle/units/target_base.h"
#include "battle/units/young_pet.h"
#include "core/global/global_data.h"
#include "core/res_mgr.h"
#include "core/texts/text.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/shops.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/draw/gpu/window.h"
#include "engine/draw/input.h"
#include "engine/scene/stepped_world.h"
#include "engine/scene/world.h"
#include "engine/text/format.h"
#include "screens/battlescene/end/battle_level_up_popup.h"
#include "screens/devtools/animations/pet_ani_test_scene.h"
#include "screens/devtools/gallery/gallery.h"
#include "screens/devtools/gallery/gallery_pieces.h"
#include "screens/devtools/popups/popup_samples.h"
#include "screens/devtools/skilltest/test_scene.h"

namespace {

namespace fs = std::filesystem;
using Pictures::Shape, Pictures::SHAPES;

// A world whose clock goes as fast as its frames can be made, and a camera on it.
class Studio : public SteppedWorld {
public:
    explicit Studio(fs::path folder) : folder_(std::move(folder)) { fs::create_directories(folder_); }

    void Pass(int frames) {
        for (int i = 0; i < frames; ++i) {
            if (!window_->Update()) throw Player::Stopped();
            StepOnce(1 / 60.0);
        }
    }
    void SetShape(const Shape& shape) { window_->Resize(shape.width, 720); }
    void Take(const std::string& name) { window_->SavePicture(folder_ / (name + ".png")); }

private:
    fs::path folder_;
    // A picture in memory cannot grow: it starts with the largest size.
    std::unique_ptr<Window> window_ = Window::Open({.width = 1600, .offscreen = true});
};

}  // namespace

void Pictures::TakeGallery(const fs::path& folder) {
    Studio studio(folder);
    for (const std::string language : {"korean", "english"}) {
        Gallery::SetLanguage(language == "korean");
        Gallery::Open();
        for (const Shape& shape : SHAPES) {
            studio.SetShape(shape);
            const std::string name = language + "-" + shape.name + "-";
            for (Gallery::Page page : EnumValues<Gallery::Page>()) {
                studio.Pass(1);
                studio.world.Find<Gallery>()->Choose(page);
                studio.Pass(50);
                studio.Take(name + std::string(EnumName(page)));
            }
            studio.world.Find<Gallery>()->Choose(Gallery::Page::Pieces);
            auto* pieces = studio.world.Find<GalleryPieces>();
            for (int screen = 2; pieces->ScrollOn(); ++screen) {
                studio.Pass(30);
                studio.Take(name + "Pieces" + std::to_string(screen));
            }
            pieces->OpenPopup();
            studio.Pass(50);
            studio.Take(name + "Popup");
            pieces->ClosePopup();
        }
    }
}

void Pictures::TakePopups(const fs::path& folder) {
    constexpr int TO_OPEN = 40, TO_CLOSE = 200;  // frames; a toast needs the longest
    Studio studio(folder);
    studio.SetShape(SHAPES[0]);
    for (const std::string language : {"KO", "EN"}) {
        PopupSamples::SetLanguage(language);
        PopupSamples::Open();
        studio.Pass(1);
        auto* samples = studio.world.Find<PopupSamples>();
        for (const PopupSamples::Sample& sample : PopupSamples::All()) {
            samples->OnOpen(sample.name);
            studio.Pass(TO_OPEN);
            const std::string name = "popup-" + std::string(sample.name) + "-" + language;
            studio.Take(name);
            // Only what fills the screen depends on its shape.
            for (const Shape& shape :
                 std::span(SHAPES).subspan(sample.name == "window" ? 1 : std::size(SHAPES))) {
                studio.SetShape(shape);
                studio.Pass(2);
                studio.Take(name + "-" + shape.name);
            }
            studio.SetShape(SHAPES[0]);
            samples->CloseAll();
            studio.Pass(TO_CLOSE);
        }
    }
}

bool Pictures::TakeStart(const fs::path& folder) {
    constexpr double LONGEST = 60, TO_SETTLE = 1;
    fs::create_directories(folder);
    std::unique_ptr<Window> window = Window::Open({.offscreen = true});
    World world;
    ResMgr::LoadInit();
    double opened = 0;
    while (Time::RealTime() < LONGEST && !world.IsQuitting()) {
        if (!window->Update()) throw Player::Stopped();
        world.RunFrame();
        if (world.ActiveScene() != "Title") continue;
        if (ResMgr::IsHurried()) {  // it comes out of the dark once it has been drawn
            window->Draw();
            window->GetRenderer().Picture();  // waits for the driver: frames would pile up there
            continue;
        }
        if (opened == 0) opened = Time::RealTime();
        if (Time::RealTime() - opened > TO_SETTLE)
            return !window->SavePicture(folder / "Title.png").IsEmpty();
    }
    return false;
}

namespace {

using Take = std::function<void(const char* name, double after)>;

// Plays a scene by touches, in both languages.
void PlayInBoth(const fs::path& folder, const std::string& scene,
                const std::function<void(Player&, const std::string& language, const Take&)>& play) {
    fs::create_directories(folder);
    const std::unique_ptr<Window> window = Window::Open({.offscreen = true});
    for (const std::string language : {"KO", "EN"}) {
        Player player(window.get());
        play(player, language, [&](const char* name, double after) {
            player.SavePicture(folder / (scene + "-" + name + "-" + language + ".png"), after);
        });
    }
}

}  // namespace

void Pictures::TakeAnimations(const fs::path& folder) {
    PlayInBoth(folder, "animations", [](Player& player, const std::string& language, const Take& take) {
        PopupSamples::SetLanguage(language);
        PetAniTestScene::Open();
        player.See("Attack");
        take("rest", 0.6);
        player.Touch("Attack");
        take("attack", 0.25);
        player.Touch("Skill1");
        take("skill", 0.25);
        Input::Push({.kind = InputEvent::Kind::RightPress});
        player.Frame();
        Input::Push({.kind = InputEvent::Kind::Hover, .place = {0.7f, 0.2f}});
        take("looked-around", 0.6);
        player.Touch("LockView");
        take("locked", 2);
    });
}

void Pictures::TakeSkills(const fs::path& folder) {
    const std::string bundles = (folder.parent_path() / "content/server/Android").string();
    PlayInBoth(folder, "skills", [&](Player& player, const std::string& language, const Take& take) {
        Data::GlobalData::Instance()->languageData.language = language;
        LoadedBundles::AddFolder(bundles);  // the trial before has let go of them
        TestScene::TestScene::Open();
        player.See("PetAttack");
        take("begin", 2);
        player.Touch("PetAttack");
        take("attack", 1);
        player.Pass(2);
        player.Touch("EnemySkill");
        take("skill", 1);
        player.Pass(2);
        player.Touch("Turn");
        BattleScreen::current->ShowBuffState(
            *BattleMgrBase::Instance->Side(Data::ControlType::Player).At(CellPos::Of(1)));
        take("numbers", 0.6);
    });
}

void Pictures::TakeInLobby(const fs::path& folder, const std::string& name, void (*begin)()) {
    fs::create_directories(folder);
    const std::unique_ptr<Window> window = Window::Open({.offscreen = true});
    Player player(window.get());
    ResMgr::LoadInit();
    Tour::GoToLobby(player);
    player.Pass(2);
    for (const char* gift : {"CloseDaily", "CloseNew", "CloseTime"})
        if (player.Sees(gift)) {
            player.Touch(gift);
            player.Pass(1);
        }
    begin();
    player.SavePicture(folder / (name + ".png"), 10);
    if (!player.Sees("ConsoleButton")) return;
    player.Touch("ConsoleButton");
    player.SavePicture(folder / (name + "-log.png"), 3);
}

namespace {

// What a server would answer to a catch: everybody has reached new levels.
BattleReward MadeUpReward() {
    BattleReward reward{.exp = 1240, .gold = 860};
    reward.summoner.info.nGetExp = 310;
    for (const auto& [id, pet] : Data::UserData::Instance()._PetList)
        reward.pets.push_back({.pet = pet,
                               .info = {.nGetExp = 310,
                                        .curLevel = pet->level(),
                                        .nowLevel = pet->level() + 2,
                                        .nLevelUpCount = 2},
                               .before = 0.7f,
                               .after = 0.2f});
    P_PET_LIST_INFO caught{
        .idx = 99, .sidx = BattleMgrBase::Instance->GetYoungPet()->GetCapturePetIdx(), .lv = 1};
    reward.captured = std::make_shared<PetData>();
    reward.captured->SetInfoFromPacket(caught);
    return reward;
}

// Face to face with a young monster: it is fed, and then caught sooner or later.
void TakeCatch(Studio& studio) {
    constexpr int STEP = 12, MEAL = 13, THROW = 30;  // frames between pictures; pictures
    constexpr int ITS_TURN = 300;
    auto state = [] { return BattleMgrBase::Instance->GetGameState(); };
    auto film = [&](const std::string& name, int count) {
        for (int i = 0; i < count && BattleMgrBase::Instance; ++i) {
            studio.Pass(STEP);
            studio.Take(name + "-" + std::to_string(100 + i).substr(1));
        }
    };
    studio.Pass(STEP * 10);
    for (const Shape& shape : SHAPES) {
        studio.SetShape(shape);
        studio.Pass(2);
        studio.Take("catch-" + std::string(shape.name));
    }
    studio.SetShape(SHAPES[0]);
    const auto dish =
        FindRow(DataManager::Instance()._CookItemTable, &JsonData::CookItemTable::cookitemtable, 10110001);
    for (int i = 1; i < 9 && state() == GameState::Capture; ++i) {
        if (i == 2) {
            BattleMgrBase::Instance->GiveFood(dish);
            film("catch-meal", MEAL);
            studio.Pass(ITS_TURN);
        }
        BattleMgrBase::Instance->SummonerCapture();
        film("catch-throw-" + std::to_string(i), THROW);
        studio.Pass(ITS_TURN);
    }
    if (state() != GameState::Win) return;
    const BattleReward reward = MadeUpReward();
    BattleScreen::current->ShowBattleEndPopup(&reward);
    studio.Pass(STEP * 10);
    for (const Shape& shape : SHAPES) {
        studio.SetShape(shape);
        studio.Pass(STEP);
        studio.Take("catch-levels-" + std::string(shape.name));
    }
    studio.SetShape(SHAPES[0]);
    studio.world.Find<BattleUI::BattleLevelUpPopup>()->Close();
    studio.Pass(STEP * 20);
    studio.Take("catch-victory");
}

// The player is asked.
void TakeTurn(Studio& studio) {
    constexpr int LONGEST = 3000, TO_PULSE = 10;
    for (const std::string language : {"KO", "EN"}) {
        PopupSamples::SetLanguage(language);
        BattleRunner::Open();
        studio.Pass(TO_PULSE * 20);
        BattleMgrBase::Instance->PlayerSetAuto(false);
        studio.Pass(TO_PULSE * 12);
        studio.Take("turn-" + language + "-before");
        const auto& summoner = *PlayerMgrBase::OfPlayer()->_Summoner;
        for (int i = 0; i < LONGEST && !summoner.IsChoosing(); ++i) studio.Pass(1);
        studio.Pass(TO_PULSE);
        studio.Take("turn-" + language + "-pulse");
        for (const Shape& shape : SHAPES) {
            studio.SetShape(shape);
            BattleScreen::current->CameraChange(CameraPositon::Back);
            studio.Pass(TO_PULSE * 4);
            studio.Take("turn-" + language + "-" + shape.name);
        }
        studio.SetShape(SHAPES[0]);
    }
    PopupSamples::SetLanguage("KO");
}

// Somebody on every place, from all sides, while the player summons, and beside a boss.
void TakeFullBoards(Studio& studio) {
    constexpr int BOSS_BATTLE = 11036, TO_SETTLE = 40, TO_RISE = 12;
    auto take = [&](const std::string& name, CameraPositon view) {
        BattleScreen::current->CameraChange(view);
        studio.Pass(TO_SETTLE);
        studio.Take(name);
    };
    auto rise = [&](const std::string& name, const auto& happens) {
        for (Data::ControlType side : {Data::ControlType::Player, Data::ControlType::Enemy})
            BattleMgrBase::Instance->Side(side).ForEach(happens);
        studio.Pass(TO_RISE);
        studio.Take(name);
        studio.Pass(TO_SETTLE);
    };
    for (const std::string language : {"KO", "EN"}) {
        PopupSamples::SetLanguage(language);
        for (const bool isBoss : {false, true}) {
            studio.SetShape(SHAPES[0]);
            isBoss ? BattleRunner::Open({.battle = BOSS_BATTLE}) : BattleRunner::Open();
            studio.Pass(TO_SETTLE * 6);
            BattleRunner::FillBoards();
            for (const Shape& shape : SHAPES) {
                studio.SetShape(shape);
                const std::string name =
                    "full-" + std::string(isBoss ? "boss-" : "") + language + "-" + shape.name;
                take(name, CameraPositon::Back);
                rise(name + "-blows",
                     [](TargetBase& unit) { unit.Damage(0, 1 + unit.GetState().NOW_HP / 9, false); });
                rise(name + "-name", [](TargetBase& unit) {
                    unit.ShowHudText(Format(DisplayText("{0}증가"), DisplayText("물리공격력")),
                                     BattleColor::BUFF);
                });
                take(name + "-side", CameraPositon::Side);
                BattleScreen::current->EnableSummon();
                take(name + "-summoning", CameraPositon::Basic);
                BattleScreen::current->ResetUI();
            }
        }
    }
    PopupSamples::SetLanguage("KO");
}

// Those who fight fill the stage, few or many.
void TakeLineups(Studio& studio) {
    constexpr int STAGE = 11030, BOSS = 11036, TO_RISE = 30, TO_SETTLE = 90;
    for (const int battle : {STAGE, BOSS}) {
        studio.SetShape(SHAPES[0]);
        BattleRunner::Open({.battle = battle, .seed = 3});
        studio.Pass(TO_SETTLE * 3);
        int number = 0;
        for (const BattleRunner::Lineup& lineup : BattleRunner::SomeLineups()) {
            BattleRunner::LineUp(lineup);
            studio.Pass(TO_RISE);
            for (const Data::ControlType side : {Data::ControlType::Player, Data::ControlType::Enemy})
                BattleMgrBase::Instance->Side(side).ForEach(
                    [](TargetBase& unit) { unit._IsTurnLoop = false; });  // nobody's turn comes
            const std::string name = (battle == BOSS ? "few-boss-" : "few-") + std::to_string(10 + number++);
            for (const CameraPositon view : {CameraPositon::Side, CameraPositon::Back})
                for (const Shape& shape : SHAPES) {
                    studio.SetShape(shape);
                    BattleScreen::current->CameraChange(view);
                    studio.Pass(TO_SETTLE);
                    studio.Take(name + "-" + shape.name + (view == CameraPositon::Side ? "-side" : ""));
                }
        }
    }
}

}  // namespace

void Pictures::TakeBattle(const fs::path& folder) {
    constexpr int EVERY = 120, MOST = 30;  // frames; pictures
    Studio studio(folder);
    studio.SetShape(SHAPES[0]);
    BattleRunner::Open();
    studio.Pass(EVERY * 2);
    // All that it can be looked at from, then all shapes of the screen.
    for (CameraPositon view : {CameraPositon::Basic, CameraPositon::Side, CameraPositon::Back}) {
        BattleScreen::current->CameraChange(view);
        studio.Pass(EVERY / 2);
        studio.Take("battle-view-" + std::to_string(static_cast<int>(view)));
    }
    // The places that can be chosen, and the targets.
    BattleScreen::current->ShowSummon(true);
    BattleScreen::current->ShowSelect(Data::ControlType::Enemy);
    studio.Pass(2);
    studio.Take("battle-places");
    BattleScreen::current->HideAllBoard();
    for (const Shape& shape : SHAPES) {
        studio.SetShape(shape);
        BattleScreen::current->CameraChange(CameraPositon::Back);
        studio.Pass(EVERY / 2);
        studio.Take("battle-" + std::string(shape.name));
    }
    TakeTurn(studio);
    TakeFullBoards(studio);
    TakeLineups(studio);

    BattleRunner::Open();
    studio.SetShape(SHAPES[0]);
    BattleScreen::current->CameraChange(CameraPositon::Back);
    for (int number = 1; number <= MOST; ++number) {
        studio.Pass(EVERY);
        studio.Take("battle-" + std::to_string(100 + number).substr(1));
        const BattleMgrBase* battle = BattleMgrBase::Instance;
        if (battle && battle->GetGameState() == GameState::Capture) return TakeCatch(studio);
        if (!battle || battle->GetGameState() == GameState::Win || battle->GetGameState() == GameState::Lose)
            break;
    }
}

#include "app/tour/newcomer.h"

#include "app/tour/player.h"
#include "core/assets/asset_bundle_manager.h"
#include "engine/draw/input.h"
#include "engine/stage/world/collider.h"
#include "engine/toolkit/widget/follow.h"

namespace {

using Tour::LookAfter;

constexpr double SETTLED = 0.6, TYPED = 3;

// The download asks as soon as it knows how much there is.
void AnswerDownload(Player& player, const LookAfter& look) {
    const AssetBundleManager& assets = *AssetBundleManager::Instance();
    player.Until("the question of the download or its end",
                 [&] { return player.Sees("PopupOk") || assets.allDownloadStep == AllDownloadStep::End; });
    if (!player.Sees("PopupOk")) return;
    look("PopupOk", "first-download", SETTLED);
    player.Touch("Ok");
}

// Where a finger finds the nearest creature; towards the one who looks when none is in sight.
Vec2 PlaceOfYoungPet() {
    const Object* meadow = World::Current().FindObject("Creatures");
    Vec2 nearest{0, -0.8f};
    float least = 1.2f;  // beyond it are the edges of the screen
    for (const Object* each : meadow ? meadow->Children() : std::vector<Object*>()) {
        const auto* body = each->Get<Collider>();
        Vec2 place{0};
        if (!body || !Follow::GetProjection()(each->WorldPosition() + body->Center(), each->Layer(), place) ||
            glm::length(place) > least || std::abs(place.y) > 0.8f || Collider::At(place) != each)
            continue;
        nearest = place;
        least = glm::length(place);
    }
    return nearest;
}

void Tap(Player& player, Vec2 place) {
    for (const auto kind : {InputEvent::Kind::Press, InputEvent::Kind::Release}) {
        Input::Push({.kind = kind, .place = place});
        player.Frame();
    }
}

// Does something again and again until this is in sight; on a busy machine the answers take many tries.
template <class Act>
void TryFor(Player& player, const char* goal, const Act& act) {
    player.Until(std::string("a way to ") + goal, [&] {
        if (player.Sees(goal)) return true;
        act();
        return false;
    });
}

// Somebody comes up to the summoner, or a while passes.
void WalkOn(Player& player, const char* goal, double longest = 8) {
    for (double passed = 0; passed < longest; passed += SETTLED) {
        if (player.Sees(goal) || player.Sees("Appeared")) return;
        player.Pass(SETTLED);
    }
}

void Capture(Player& player) {
    TryFor(player, "CapturedButtons", [&] {
        if (player.Sees("PopupOk"))
            player.Touch("Ok");  // the server has refused something
        else if (player.Sees("CaptureButton"))
            player.Touch("CaptureButton");
        player.Pass(SETTLED);
    });
}

}  // namespace

void Tour::WalkToTheOthers(Player& player, const LookAfter& look) {
    look("TalkWindow", "first-word", TYPED);
    for (int i = 0; i < 2; ++i) player.Touch("TalkOn");  // the line's rest, and on
    look("TalkWindow", "first-call", TYPED);
    TryFor(player, "Mark", [&] {  // a first touch may only end the typing
        player.Touch("TalkOn");
        player.Pass(SETTLED);
    });
    look("Mark", "first-steps", SETTLED);
    player.Touch("Mark");
    player.See("TalkWindow");
}

void Tour::HearThemOut(Player& player, const LookAfter& look) {
    const char* const lines[] = {"welcome", "cook", "farewell"};
    size_t heard = 0;
    TryFor(player, "PopupOk_T2", [&] {
        if (player.Sees("TalkWindow")) {
            if (heard < std::size(lines)) look("TalkWindow", lines[heard++], TYPED);
            player.Touch("TalkOn");
        }
        player.Pass(SETTLED);
    });
    look("PopupOk_T2", "meadow-is-yours", SETTLED);
    player.Touch("Ok");
    AnswerDownload(player, look);
}

void Tour::MeetYoungPet(Player& player) {
    TryFor(player, "Appeared", [&] {
        Tap(player, PlaceOfYoungPet());
        WalkOn(player, "Appeared");
    });
}

void Tour::CaptureYoungPet(Player& player, const LookAfter& look) {
    look("Creatures", "meadow", SETTLED);
    MeetYoungPet(player);
    look("Appeared", "young-one", 1.4);
    Capture(player);
    look("CapturedButtons", "captured", 1);
}

void Tour::GoToTheGate(Player& player, const LookAfter& look) {
    constexpr double ACROSS_THE_MEADOW = 30;
    look("ShiningGate", "shining-gate", SETTLED);
    // On a slow machine she may still be on her way when the gate is touched again.
    const auto isStopped = [&] { return player.Sees("StarterChoice") || player.Sees("Appeared"); };
    TryFor(player, "StarterChoice", [&] {
        player.Touch("ShiningGate", 0, isStopped);
        WalkOn(player, "StarterChoice", ACROSS_THE_MEADOW);
        if (!player.Sees("Appeared")) return;
        Capture(player);  // on the way
        player.Touch("LetGo");
        WalkOn(player, "StarterChoice");  // she goes on by herself
    });
}

void Tour::ChooseStarter(Player& player, const LookAfter& look) {
    player.Touch("Starters/0");
    look("StarterInfo", "starter", SETTLED);
    player.Touch("StarterBack");
    player.Touch("SetOut");
}

void Tour::PlayFirstEvening(Player& player, const LookAfter& look, const Look& lookInAllShapes) {
    WalkToTheOthers(player, look);
    player.See("TalkWindow");
    player.Pass(TYPED);
    lookInAllShapes("TalkWindow", "keeper");
    HearThemOut(player, look);
    CaptureYoungPet(player, look);
    player.Touch("ShowBook");
    lookInAllShapes("CapturedButtons", "captured-and-the-book");
    player.Touch("GrowthRange");
    player.See("WordDetail");
    look("WordDetail", "growth-explained", 0.3);
    player.Touch("KeepIt");
    GoToTheGate(player, look);
    lookInAllShapes("StarterChoice", "starter-choice");
    ChooseStarter(player, look);
}

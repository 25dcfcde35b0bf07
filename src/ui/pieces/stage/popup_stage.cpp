#include "ui/pieces/stage/popup_stage.h"

#include <algorithm>
#include <array>

#include "data/model/pets/pet_data.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/toolkit/tween/tweens.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/pieces/stage/rays.h"
#include "ui/pieces/window/looker.h"
#include "ui/pieces/window/popup.h"

COMPONENT(NobodyBeside)
COMPONENT(PopupStage)

namespace {

constexpr float TALLEST = 230, SMALLEST = 110;  // of an actor
constexpr float GROUND = -262;                  // where their feet stand
constexpr float BESIDE_SHEET = 28, EDGE = 20;
constexpr float DRAWN = 140;  // the size of an actor in the layout

std::vector<const PopupStage*> stages;  // in sight
size_t evening = 0;                     // grows whenever the curtain rises

// As large as it will be: popups jump in.
void AddTo(Rect& all, const Object& object, Vec2 place, float scale) {
    if (!object.ActiveSelf() || object.Get<PopupStage>() || object.Get<Rays>() || object.Get<Popup>()) return;
    place += scale * Vec2(object.Position());
    if (!object.Get<TweenScale>()) scale *= object.Scale().x;
    const auto* stage = object.Get<ModelStage>();
    const auto* widget = object.Get<Widget>();
    const bool isDrawn = widget && typeid(*widget) != typeid(Widget);
    if (!stage && !isDrawn) {
        for (size_t i = 0; i < object.ChildCount(); ++i) AddTo(all, object.Child(i), place, scale);
        return;
    }
    const Rect own = stage ? Rect::Around({0, 0}, stage->ViewSize()) : widget->LocalRect();
    const Rect there{place + scale * own.min, place + scale * own.max};
    if (there.max.y < GROUND || there.min.y > GROUND + TALLEST) return;
    all.min = glm::min(all.min, there.min);
    all.max = glm::max(all.max, there.max);
}

// Pictures of creatures that look over the edge of a sheet.
std::string WhoLooks(const std::string& looker) {
    static constexpr std::array<std::pair<std::string_view, std::string_view>, 4> SAME = {
        {{"fox", "100122"}, {"owl", "106021"}, {"cat", "103011"}, {"bear", "104011"}}};
    const auto same = std::ranges::find(SAME, looker, [](const auto& each) { return each.first; });
    return same == SAME.end() ? "" : std::string(same->second);
}

struct Friend {
    explicit Friend(const PetData& pet)
        : picture(std::to_string(pet.model_idx)), foot(Format("foot_{0}", pet.grade)) {}
    explicit Friend(const char* known) : picture(known) {}

    std::string picture;
    std::string foot = "foot_wild";
};

// The companion and the team.
std::vector<Friend> FriendsOfPlayer() {
    const Data::UserData& user = Data::UserData::Instance();
    std::vector<Friend> friends;
    if (user._PetList.empty()) return friends;
    if (const auto companion = user.GetRepresentPet()) friends.emplace_back(*companion);
    if (user._DeckFields.Get("capture"))
        for (const auto& pet : user.TeamOf("capture", "deck1")) friends.emplace_back(*pet);
    return friends;
}

}  // namespace

void PopupStage::Shown() {
    stages.push_back(this);
    isCast_ = false;
}

void PopupStage::Hidden() {
    std::erase(stages, this);
}

float PopupStage::PresenceBefore(const Object& popup) {
    float most = 0;
    bool hasStage = false;
    for (const PopupStage* stage : stages) {
        if (stage->Owner().Parent() == &popup)
            hasStage = true;
        else
            most = std::max(most, stage->Presence());
    }
    return hasStage ? most : 0;
}

bool PopupStage::IsOtherOpen(const Object& popup) {
    return std::ranges::any_of(stages, [&](const PopupStage* stage) {
        const Object* other = stage->Owner().Parent();
        return other != &popup && other->Get<Popup>() && other->Get<Popup>()->IsOpen();
    });
}

float PopupStage::Presence() const {
    return Owner().Get<Widget>()->ShownAlpha();
}

void PopupStage::AfterFrame() {
    const float width = Owner().Get<Widget>()->Width();
    const Rect sheet = Sheet();
    if (isCast_ && sheet == sheet_ && width == width_) return;
    if (!std::exchange(isCast_, true)) ChooseActors();
    sheet_ = sheet;
    width_ = width;
    Settle(sheet);
}

Rect PopupStage::Sheet() const {
    Rect all{Vec2(0), Vec2(0)};
    const Object& popup = *Owner().Parent();
    for (size_t i = 0; i < popup.ChildCount(); ++i) AddTo(all, popup.Child(i), Vec2(0), 1);
    return all;
}

void PopupStage::ChooseActors() {
    const Object& popup = *Owner().Parent();
    if (PresenceBefore(popup) == 0) ++evening;
    if (!actors[0]->GetAtlas()) return;  // the first messages may come before any picture is there
    std::vector<std::string> seen;
    for (const ModelStage* stage : popup.GetAllBelow<ModelStage>()) seen.push_back(stage->Wanted());
    for (const Sprite* sprite : popup.GetAllBelow<Sprite>())
        if (sprite->GetAtlas() == actors[0]->GetAtlas() && !sprite->Owner().GetAbove<PopupStage>())
            seen.push_back(sprite->SpriteName());
    // Whoever looks over the edge stays away where somebody is on the sheet: it would be a crowd.
    for (const Looker* looker : popup.GetAllBelow<Looker>(true)) {
        looker->Owner().SetActive(seen.empty());
        if (seen.empty()) seen.push_back(WhoLooks(looker->Who()));
    }

    std::vector<Friend> known = FriendsOfPlayer();
    if (!known.empty()) std::ranges::rotate(known, known.begin() + evening * actors.size() % known.size());
    for (const char* always : {"100122", "106021", "104012", "103011"}) known.emplace_back(always);
    auto next = known.begin();
    for (size_t i = 0; i < actors.size(); ++i) {
        next = std::find_if(next, known.end(), [&](const Friend& each) {
            return actors[i]->GetAtlas()->Has(each.picture) &&
                   std::ranges::find(seen, each.picture) == seen.end();
        });
        const bool isThere = next != known.end() && !popup.Get<NobodyBeside>();
        actors[i]->SetSpriteName(isThere ? next->picture : "");
        if (!isThere) continue;
        feet[i]->SetSpriteName(next->foot);
        seen.push_back(next->picture);
    }
}

void PopupStage::Settle(const Rect& sheet) {
    const float edge = width_ / 2;
    for (size_t i = 0; i < actors.size(); ++i) {
        const float side = i == 0 ? -1 : 1;
        const float from = (i == 0 ? -sheet.min.x : sheet.max.x) + BESIDE_SHEET, to = edge - EDGE;
        const float size = std::min(to - from, TALLEST), scale = size / DRAWN;
        Object& actor = actors[i]->Owner();
        actor.SetActive(size >= SMALLEST && !actors[i]->SpriteName().empty());
        actor.SetScale({side * scale, scale, 1});
        actor.SetPosition({side * (from + to) / 2, GROUND + size / 2, 0});
    }
    constexpr float MOON = 84, HIGH = 176, CLOSE_BUTTON = 36, CURTAIN = 118;
    const float from = sheet.max.x + CLOSE_BUTTON, to = edge - CURTAIN;
    moon->Owner().SetActive(to - from >= MOON);
    moon->Owner().SetPosition({(from + to) / 2, HIGH, 0});
}

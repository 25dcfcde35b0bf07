/*
 * Decides what lies behind a popup, the darkened page or an evening with two actors, and fits the
 * latter around the sheet. Shown makes that choice once and enters the stage in `stages`, the
 * shared list that the static methods search. From then on AfterFrame either shares the dusk among
 * all stages on the page, or picks the actors on its first run and settles them whenever the sheet
 * or the width changes. The cast and lastSeen are shared too, which lets one popup take over the
 * actors of the one before.
 */
#include "ui/pieces/stage/popup_stage.h"

#include <algorithm>
#include <array>
#include <ranges>

#include "data/model/pets/pet_data.h"
#include "data/model/user_data.h"
#include "engine/scene/object.h"
#include "engine/stage/camera/camera.h"
#include "engine/text/format.h"
#include "engine/time/clock.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/toolkit.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/tween/tweens.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/pieces/stage/model_stage.h"
#include "ui/pieces/stage/rays.h"
#include "ui/pieces/window/looker.h"
#include "ui/pieces/window/popup.h"

COMPONENT(InEvening)
COMPONENT(NobodyBeside)
COMPONENT(OnPage)
COMPONENT(PopupStage)

namespace {

constexpr float TALLEST = 230, SMALLEST = 110;  // of an actor
constexpr float GROUND = -262;                  // where their feet stand
constexpr float BESIDE_SHEET = 28, EDGE = 20;

std::vector<const PopupStage*> stages;  // in sight, the newest last

// typeid gives the dynamic type: a bare Widget counts as a mere holder, anything derived from it
// as something to be seen.
bool IsDrawn(const Widget* widget) {
    return widget && typeid(*widget) != typeid(Widget);
}

// The 3D world is to be seen, and no window lies over it.
bool IsWorldInSight() {
    return Camera::Seeing(0) && std::ranges::none_of(Cover::InSight(), [](const Ref<Cover>& cover) {
               return cover && IsDrawn(cover->Owner().Get<Widget>());
           });
}

bool BringsEvening(const Object& popup) {
    const Camera* camera = Camera::Seeing(0);
    return popup.Get<InEvening>() || (camera && camera->Owner().Get<InEvening>());
}

// As large as it will be: popups jump in.
void AddTo(Rect& all, const Object& object, Vec2 place, float scale) {
    // Place and scale are those of the parent, carried down from the popup, so that all rectangles
    // are in its coordinates.
    if (!object.ActiveSelf() || object.Get<PopupStage>() || object.Get<Rays>() || object.Get<Popup>()) return;
    place += scale * Vec2(object.Position());
    // With a scale tween the present scale is only a passing one, so it is left out and the full
    // size counts.
    if (!object.Get<TweenScale>()) scale *= object.Scale().x;
    const auto* stage = object.Get<ModelStage>();
    const auto* widget = object.Get<Widget>();
    if (!stage && !IsDrawn(widget)) {
        // Only what draws nothing is searched further; a drawn widget or a model stage stands for
        // everything below it.
        for (size_t i = 0; i < object.ChildCount(); ++i) AddTo(all, object.Child(i), place, scale);
        return;
    }
    const Rect own = stage ? Rect::Around({0, 0}, stage->ViewSize()) : widget->LocalRect();
    const Rect there{place + scale * own.min, place + scale * own.max};
    // Only what touches the band from -262 to -32, where actors stand, can be in their way. A wide
    // title above it does not push them aside.
    if (there.max.y < GROUND || there.min.y > GROUND + TALLEST) return;
    all.min = glm::min(all.min, there.min);
    all.max = glm::max(all.max, there.max);
}

// Those who look over the edge of a sheet, and their pictures as creatures.
constexpr struct {
    const char *name, *picture;
} LOOKERS[] = {{"fox", "100122"}, {"owl", "106021"}, {"cat", "103011"}, {"bear", "104011"}, {"rabbit", ""}};

std::string PictureOf(const Looker& looker) {
    const auto* found = std::ranges::find(LOOKERS, looker.Who(), [](const auto& each) { return each.name; });
    return found == std::end(LOOKERS) ? "" : found->picture;
}

struct Friend {
    Friend() = default;
    explicit Friend(const PetData& pet)
        : picture(std::to_string(pet.model_idx)), foot(Format("foot_{0}", pet.grade)) {}
    explicit Friend(const char* known) : picture(known) {}

    std::string picture;
    // Stays for those known by picture only, as no grade is known for them.
    std::string foot = "foot_wild";
};

// The companion and the team.
std::vector<Friend> FriendsOfPlayer() {
    // The companion comes first and may come again with the team. Callers therefore keep a list of
    // pictures already taken.
    const Data::UserData& user = Data::UserData::Instance();
    std::vector<Friend> friends;
    if (user._PetList.empty()) return friends;
    if (const auto companion = user.GetRepresentPet()) friends.emplace_back(*companion);
    if (user._DeckFields.Get("capture"))
        for (const auto& pet : user.TeamOf("capture", "deck1")) friends.emplace_back(*pet);
    return friends;
}

using Pictures = std::vector<std::string>;

bool IsAmong(const Pictures& pictures, const std::string& picture) {
    return std::ranges::find(pictures, picture) != pictures.end();
}

// The two beside the sheets of this evening: at the left, at the right.
std::array<Friend, 2> cast;
// So low that the first evening popup always finds the pause long enough and chooses a cast.
double lastSeen = std::numeric_limits<double>::lowest();

// An empty picture means nobody and is never in the cast, even if a place there is empty.
bool IsInCast(const std::string& picture) {
    return !picture.empty() && std::ranges::find(cast, picture, &Friend::picture) != cast.end();
}

// Whom one knows before there is an account.
constexpr const char* STRANGERS[] = {"100122", "106021", "104012", "103011"};

// The next who is not taken, if there is one.
Friend NextOf(const std::vector<Friend>& known, const Atlas& pictures, const Pictures& taken) {
    const auto next = std::ranges::find_if(known, [&](const Friend& each) {
        return pictures.Has(each.picture) && !IsAmong(taken, each.picture);
    });
    return next == known.end() ? Friend() : *next;
}

void ChooseCast(const Atlas& pictures, Pictures taken) {
    static size_t evening = 0;
    std::vector<Friend> known = FriendsOfPlayer();
    // Each new cast starts two friends further on: with five friends at index 2, then 4, then 1.
    // Strangers keep their order.
    if (!known.empty()) std::ranges::rotate(known, known.begin() + ++evening * cast.size() % known.size());
    if (known.empty())
        for (const char* stranger : STRANGERS) known.emplace_back(stranger);
    for (Friend& chosen : cast) {
        chosen = NextOf(known, pictures, taken);
        // Taken at once, so that the second place cannot get the same picture as the first.
        taken.push_back(chosen.picture);
    }
}

}  // namespace

void PopupStage::Shown() {
    const Object& popup = *Owner().Parent();
    const bool isWorld = IsWorldInSight();
    // The stage below has a say: over an evening there is an evening again, even for a popup
    // marked OnPage. This has to be read before push_back, while stages.back() is still the one
    // below.
    isOnPage_ = !BringsEvening(popup) && (isWorld || popup.Get<OnPage>()) &&
                (stages.empty() || stages.back()->isOnPage_);
    if (isOnPage_ && isWorld)
        for (const Looker* looker : popup.GetAllBelow<Looker>(true)) looker->Owner().SetActive(false);
    evening->SetActive(!isOnPage_);
    dusk->Owner().SetActive(isOnPage_);
    stages.push_back(this);
    // The actors wait for the first AfterFrame, which looks at what is on the sheet by then.
    isCast_ = false;
}

void PopupStage::Hidden() {
    // The destructor comes here as well, so no pointer to a destroyed stage stays in the list; a
    // second call finds nothing to erase.
    std::erase(stages, this);
}

float PopupStage::PresenceBefore(const Object& popup) {
    const auto own =
        std::ranges::find(stages, &popup, [](const auto* each) { return each->Owner().Parent(); });
    // Before its own Shown the popup has no stage in the list, and the answer is 0.
    if (own == stages.end()) return 0;
    float most = 0;
    for (const PopupStage* stage : stages)
        if (stage != *own && stage->isOnPage_ == (*own)->isOnPage_) most = std::max(most, stage->Presence());
    return most;
}

bool PopupStage::IsOtherOpen(const Object& popup) {
    return std::ranges::any_of(stages, [&](const PopupStage* stage) {
        const Object* other = stage->Owner().Parent();
        return other != &popup && other->Get<Popup>() && other->Get<Popup>()->IsOpen();
    });
}

bool PopupStage::IsBelowAnother() const {
    if (!isOnPage_ || stages.size() == 1) return false;
    // The places compared below follow from the order of the panels, so that is brought up to date
    // first. A single stage returns before this work.
    Toolkit::Current().OrderPanels();
    const auto place = [](const PopupStage& stage) {
        return stage.Owner().GetAbove<Panel>()->Content().Place();
    };
    // The stage itself needs no exception, as its place is not greater than itself.
    return std::ranges::any_of(stages, [&](const PopupStage* stage) {
        const auto* popup = stage->Owner().Parent()->Get<Popup>();
        return stage->isOnPage_ && popup && popup->IsOpen() && place(*stage) > place(*this);
    });
}

float PopupStage::Presence() const {
    return Owner().Get<Widget>()->ShownAlpha();
}

void PopupStage::AfterFrame() {
    if (isOnPage_) return ShareDusk();
    const bool isNew = !std::exchange(isCast_, true);
    if (isNew) PlaceActors();
    // Has to follow PlaceActors, which measures the pause since the last evening popup by the old
    // value. Set earlier, the pause would always look like nothing.
    lastSeen = Time::UnscaledSinceStart();
    const float width = Owner().Get<Widget>()->Width();
    const Rect sheet = Sheet();
    if (!isNew && sheet == sheet_ && width == width_) return;
    sheet_ = sheet;
    width_ = width;
    Settle(sheet);
}

Rect PopupStage::Sheet() const {
    // Starts from the middle, so the sheet always includes x = 0 and both its sides are distances
    // of at least 0 for Settle.
    Rect all{Vec2(0), Vec2(0)};
    const Object& popup = *Owner().Parent();
    for (size_t i = 0; i < popup.ChildCount(); ++i) AddTo(all, popup.Child(i), Vec2(0), 1);
    return all;
}

// However many popups stand over a page, it is as dark as below one.
void PopupStage::ShareDusk() {
    float given = 0;
    for (const PopupStage* stage : stages | std::views::reverse) {
        const float presence = stage->Presence();
        if (!stage->isOnPage_ || presence <= 0) continue;
        // The newest stage gives its full share and each older one only what is still lacking.
        // With the newest at 0.4 and one below at 1, the lower dusk gets 0.6 and both add up to 1.
        // Dividing by presence makes up for the stage's own fade.
        stage->dusk->SetAlpha(std::max(presence - given, 0.0f) / presence);
        given = std::max(given, presence);
    }
}

void PopupStage::PlaceActors() {
    constexpr double FOLLOWING_SECONDS = 5;  // from one popup to the next
    const AtlasRef& pictures = actors[0]->GetAtlas();
    if (!pictures) return;  // the first messages may come before any picture is there
    const Object& popup = *Owner().Parent();
    Pictures onSheet;
    for (const ModelStage* stage : popup.GetAllBelow<ModelStage>()) onSheet.push_back(stage->Wanted());
    // Sprites below a stage are left out: the actors use the same atlas and would otherwise count
    // as being on the sheet.
    for (const Sprite* sprite : popup.GetAllBelow<Sprite>())
        if (sprite->GetAtlas() == pictures && !sprite->Owner().GetAbove<PopupStage>())
            onSheet.push_back(sprite->SpriteName());
    const std::vector<Looker*> lookers = popup.GetAllBelow<Looker>(true);

    if (Time::UnscaledSinceStart() - lastSeen > FOLLOWING_SECONDS) {
        Pictures taken = onSheet;
        for (const Looker* looker : lookers) taken.push_back(PictureOf(*looker));
        ChooseCast(*pictures, std::move(taken));
    }
    Pictures seen = onSheet;
    for (const Friend& each : cast) seen.push_back(each.picture);
    for (size_t i = 0; i < actors.size(); ++i) {
        // A copy: the cast itself stays as it is, and whoever is replaced here can be back at the
        // next popup.
        Friend beside = cast[i];
        if (beside.picture.empty() || IsAmong(onSheet, beside.picture)) {
            beside = NextOf(FriendsOfPlayer(), *pictures, seen);
            seen.push_back(beside.picture);
        }
        // An empty name is how a place stays free; Settle switches such an actor off.
        actors[i]->SetSpriteName(popup.Get<NobodyBeside>() ? "" : beside.picture);
        feet[i]->SetSpriteName(beside.foot);
    }
    // Whoever looks over the edge stays away where somebody is on the sheet: it would be a crowd.
    for (Looker* looker : lookers) {
        looker->Owner().SetActive(onSheet.empty());
        // The cast may have been chosen for an earlier popup, so a looker can be one of them. He
        // becomes the first in LOOKERS who is not: with fox and owl in the cast, the cat. As the
        // cast has only two, one is always found.
        if (IsInCast(PictureOf(*looker)))
            looker->Become(std::ranges::find_if_not(LOOKERS, &IsInCast, [](const auto& each) {
                               return std::string(each.picture);
                           })->name);
    }
}

// Distances count outwards from the middle, and side gives the sign. At a width of 1280 and a
// sheet from -300 to 300, an actor has 328 to 620: he gets the full 230 and stands at 474. With
// the sheet at 450 there are 142 left, and at 500 only 92, too few, so he goes.
void PopupStage::Settle(const Rect& sheet) {
    const float edge = width_ / 2;
    for (size_t i = 0; i < actors.size(); ++i) {
        const float side = i == 0 ? -1 : 1;
        const float from = (i == 0 ? -sheet.min.x : sheet.max.x) + BESIDE_SHEET, to = edge - EDGE;
        const float size = std::min(to - from, TALLEST), scale = size / actors[i]->Height();
        Object& actor = actors[i]->Owner();
        actor.SetActive(size >= SMALLEST && !actors[i]->SpriteName().empty());
        // The negative x scale mirrors the left actor.
        actor.SetScale({side * scale, scale, 1});
        actor.SetPosition({side * (from + to) / 2, GROUND + size / 2, 0});
    }
    constexpr float MOON = 84, HIGH = 176, CLOSE_BUTTON = 36, CURTAIN = 118;
    const float from = sheet.max.x + CLOSE_BUTTON, to = edge - CURTAIN;
    // In the same example the moon has 336 to 522 and hangs at 429; with the sheet at 450 only 36
    // pixels remain, and it is switched off.
    moon->Owner().SetActive(to - from >= MOON);
    moon->Owner().SetPosition({(from + to) / 2, HIGH, 0});
}

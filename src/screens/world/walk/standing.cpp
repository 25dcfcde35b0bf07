#include "screens/world/walk/standing.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/look/summoner/summoner_appearance.h"
#include "battle/look/unit_model.h"
#include "engine/all_of.h"
#include "engine/draw/screen.h"
#include "engine/stage/camera/camera.h"
#include "engine/stage/model/card.h"
#include "engine/time/clock.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/panel.h"
#include "engine/toolkit/widget/sprite.h"
#include "ui/notices/toast_message.h"
#include "ui/screen_hooks.h"

COMPONENT(Standing)

namespace {

using enum MapRank;

constexpr unsigned In(auto... ranks) {
    return ((1U << static_cast<unsigned>(ranks)) | ...);
}

// For these one looks five times a second, for all else in each frame.
constexpr unsigned SELDOM = In(Controls, Tree, Other);

constexpr unsigned MEETING = In(Gate, Den, Other, Price, Name, OwnName, Boss);  // on the map itself

constexpr float PIXEL = Screen::UNITS_PER_PIXEL;

}  // namespace

struct Standing::Manner {
    unsigned who;
    unsigned gone = 0;   // before these
    unsigned faint = 0;  // below these one sees through it
    unsigned aside = 0;  // from these it moves to the side; gone where that is not enough
    float seconds = 0;   // that it takes to fade
    float hides = 0.2f;  // scenery may hide such a part of somebody
};

const Standing::Manner* Standing::MannerOf(MapRank rank) {
    static constexpr Manner MANNERS[] = {
        {.who = In(Plant), .gone = In(Walker, Summoner, Creature), .seconds = 0.25f, .hides = 0.12f},
        {.who = In(Thing), .gone = In(Walker, Summoner), .seconds = 0.25f},
        {.who = In(Tree, Wall, Gate, Den), .gone = In(Walker), .seconds = 0.25f},
        {.who = In(Young), .gone = In(Edge)},
        {.who = In(Other), .gone = In(Edge), .faint = In(Controls), .seconds = 0.25f},
        {.who = In(Advice), .aside = In(Controls)},
        {.who = In(Price), .gone = In(Controls)},
        {.who = In(Name),
         .gone = In(Edge, Controls, Notice, Tree, Gate, Den, Boss, Price, Name, OwnName),
         .seconds = 0.15f},
        {.who = In(OwnName),
         .gone = In(Controls, Notice, Tree, Gate, Den, Boss, Price, Other),
         .seconds = 0.15f},
    };
    const auto* found =
        std::ranges::find_if(MANNERS, [&](const Manner& each) { return each.who & In(rank); });
    return found == std::end(MANNERS) ? nullptr : found;
}

// All of it in this frame.
struct Standing::Map {
    long frame = -1;
    float looksIn = 0;  // seconds
    bool isLooking = false;
    const Camera* camera = nullptr;
    Eye eye;
    const Standing* walker = nullptr;
    std::vector<std::pair<Seen, unsigned>> bodies;  // with their ranks
    std::vector<const Standing*> others;            // that a name could meet
    std::vector<Seen> trees;

    static Map& Current() {
        static Map map;
        return map;
    }
};

Standing::Standing() {
    AllOf<Standing>().push_back(this);
}

Standing::~Standing() {
    std::erase(AllOf<Standing>(), this);
    Map::Current().frame = -1;
}

void Standing::Created() {
    SetRank(rank, Owner().Get<UnitModel>());
    if (!figure_) card_ = Owner().Get<Card>();
    follow_ = Owner().GetAbove<Follow>();
    if (follow_) {
        plate_ = Owner().GetBelow<Sprite>();
        Show(left_ = 0);  // until it has looked around
    }
}

void Standing::SetRank(MapRank now, const UnitModel* bearer) {
    rank = now;
    manner_ = MannerOf(rank);
    figure_ = bearer;
    ranks_ = In(rank);
    if (figure_ && !follow_)
        ranks_ |= figure_->Owner().Get<SummonerAppearance>() ? In(Summoner) : In(Creature);
}

bool Standing::AreControlsOnTop() {
    return !ScreenHooks::IsGuided() && std::ranges::none_of(Touch::OnWidgets(), [](const Rect& taken) {
        return taken.Contains(Vec2(0));  // none of a map's own lies there
    });
}

const Standing::Map& Standing::Now() {
    constexpr float LOOKS_AGAIN = 0.2f;
    Map& map = Map::Current();
    if (std::exchange(map.frame, Time::FrameCount()) == Time::FrameCount()) return map;
    map.looksIn -= Time::UnscaledDelta();
    const bool isTime = map.looksIn <= 0;
    if (isTime) map.looksIn = LOOKS_AGAIN;
    map.isLooking = isTime && AreControlsOnTop();
    map.walker = nullptr;
    map.bodies.clear();
    map.others.clear();
    map.trees.clear();
    map.camera = Camera::Seeing(0);
    if (!map.camera) return map;
    map.eye = map.camera->GetEye();
    for (Standing* each : AllOf<Standing>()) {
        if (!each->IsRunning()) continue;
        Seen& seen = each->seen_;
        if (each->card_) {
            const bool isGate = each->ranks_ & In(Gate, Den);
            if (!isGate && !(map.isLooking && each->rank == Tree)) continue;
            seen = SeenFrom(*map.camera, *each->card_);
            if (each->alpha_ >= 0.5f) map.trees.push_back(seen);
            if (!isGate) continue;
        } else if (each->figure_) {
            seen = SeenFrom(*map.camera, *each->figure_);
        }
        if (each->rank == Walker) map.walker = each;
        if (each->plate_)
            seen.place = each->follow_->IsVisible() ? PlaceOnScreen(*each->plate_) : Rect();
        else if (each->figure_)
            map.bodies.emplace_back(each->ranks_ & In(Summoner) ? seen : seen.AsWideAsHigh(), each->ranks_);
        each->number_ = map.others.size();
        map.others.push_back(each);
    }
    return map;
}

void Standing::AfterFrame() {
    if (!manner_) return;
    const Map& map = Now();
    if (!map.camera || !map.walker) return;
    const float wanted = card_ ? LeftOfPiece(map) : Left(map), seconds = manner_->seconds;
    if (alpha_ == wanted) return;
    const float step = seconds > 0 ? Time::UnscaledDelta() / seconds : 1;
    Show(alpha_ + std::clamp(wanted - alpha_, -step, step));
}

void Standing::Show(float alpha) {
    alpha_ = alpha;
    if (card_) {
        const Color& color = card_->GetColor();
        card_->SetColor({color.r, color.g, color.b, alpha});
    } else if (auto* body = Owner().Get<UnitModel>()) {
        body->SetAlpha(alpha);
    } else if (auto* panel = Owner().Get<Panel>()) {
        panel->SetAlpha(alpha);
    } else {
        Owner().Get<Widget>()->SetAlpha(alpha);
    }
}

// ---- Scenery -----------------------------------------------------------------------------------------

float Standing::LeftOfPiece(const Map& map) {
    constexpr float LONGER = 1.5f;  // seconds, so that it does not blink while somebody runs by
    away_ -= Time::UnscaledDelta();
    if (IsInTheWay(map)) return 0;
    if (HidesSomebody(map)) away_ = LONGER;
    return away_ > 0 ? 0 : 1;
}

// Even as glass it would be a blot on the player. Trees that are nearer than he would fill a side of the
// picture.
bool Standing::IsInTheWay(const Map& map) const {
    if (!(manner_->gone & In(Walker))) return false;
    constexpr float BODY = 1.8f;   // to both sides: the pet walks there
    constexpr float CLOSE = 0.6f;  // of the way to the player: nearer things have their foot out of sight
    const Vec3 place = Owner().WorldPosition(), walker = map.walker->Owner().WorldPosition();
    const float near = map.eye.Distance(place), share = near / map.walker->seen_.distance;
    if (share < (rank == Tree ? 1 : CLOSE)) return true;
    if (share >= 1) return false;
    // Low things end below the line of sight to his feet, others stand beside it.
    const Vec3 passed = map.eye.place + (walker - map.eye.place) * share;
    const Vec2 size = card_->Size();
    return place.y + size.y > passed.y &&
           std::abs(glm::dot(place - passed, map.eye.right)) < size.x / 2 + BODY * share;
}

bool Standing::HidesSomebody(const Map& map) const {
    const unsigned whom = manner_->gone & ~In(Walker);  // he is a summoner, too, and has his way clear
    if (whom == 0) return false;
    const Seen seen = SeenFrom(*map.camera, *card_);
    return std::ranges::any_of(map.bodies, [&](const auto& body) {
        return body.second & whom && seen.Covers(body.first, manner_->hides);
    });
}

bool Standing::IsClear(const Vec3& place, const std::vector<Rect>& widgets) {
    const Camera* camera = Camera::Seeing(0);
    if (!camera) return true;
    const Seen own = SeenFrom(*camera, place);
    if (std::ranges::any_of(widgets, [&](const Rect& each) { return !each.Within(own.place).IsEmpty(); }))
        return false;
    std::vector<const UnitModel*> figures;
    for (const Standing* each : AllOf<Standing>()) {
        if (!each->IsRunning()) continue;
        if (each->figure_ && !each->plate_) figures.push_back(each->figure_.get());
        if (each->card_ && each->rank != Plant && SeenFrom(*camera, *each->card_).Covers(own)) return false;
    }
    return IsFreeSight(place, figures);
}

// ---- Plates and other players ------------------------------------------------------------------------

float Standing::Left(const Map& map) {
    constexpr float FAINT = 0.45f;
    // A plate that is gone at once must not run below a letter.
    const bool hasMoved =
        plate_ && manner_->seconds == 0 && std::exchange(at_, follow_->Owner().WorldPosition()) != at_;
    if (map.isLooking || (hasMoved && AreControlsOnTop()))
        left_ = (manner_->aside && !FindRoomAside()) || GivesWay(manner_->gone & SELDOM, map) ? 0
                : GivesWay(manner_->faint, map)                                               ? FAINT
                                                                                              : 1;
    return GivesWay(manner_->gone & ~SELDOM, map) ? 0 : left_;
}

bool Standing::GivesWay(unsigned ranks, const Map& map) const {
    constexpr float SOON = 24 * PIXEL;  // above a name: it has faded when it gets there
    constexpr float DISC = 0.1f;        // below a foot, of the figure's height
    constexpr float CUT = 0.74f;  // of the way to the player: the foot of whoever is nearer is out of sight
    if (ranks & In(Edge) && seen_.distance < map.walker->seen_.distance * CUT) return true;
    const Rect& place = seen_.place;
    if (ranks & In(Controls)) {
        const float above = figure_ && plate_ ? SOON : 0, below = plate_ ? 0 : DISC * place.Size().y;
        if (IsBelowControls({place.min - Vec2(0, below), place.max + Vec2(0, above)})) return true;
    }
    if (ranks & In(Notice) && (ToastMessage::Hides(place) || ScreenHooks::IsBelowBubble(place))) return true;
    if (ranks & In(Tree) && IsBehindTree(map)) return true;
    return ranks & MEETING && std::ranges::any_of(map.others, [&](const Standing* other) {
               return other != this && other->ranks_ & ranks && Meets(*other, map);
           });
}

bool Standing::Meets(const Standing& other, const Map& map) const {
    constexpr float SOON = 10 * PIXEL;  // it has faded when the plates of two who walk meet
    constexpr float SIDE = 0.15f;       // of a gate's picture, where nothing is to be seen
    constexpr float TOGETHER = 3.5f;    // friends who enter a path stand beside its gate
    constexpr float BESIDE = 2.5f;      // whoever is nearer stands below the plate, as the own pet
    const auto isWithin = [this](const Standing& whom, float reach) {
        return glm::distance(figure_->Owner().WorldPosition(), whom.figure_->Owner().WorldPosition()) < reach;
    };
    const Rect& theirs = other.seen_.place;
    Vec2 room(0);
    if (other.rank == Name || other.rank == OwnName) {
        // Whoever is nearer keeps his name, and of two side by side who came first.
        if (other.rank == Name &&
            std::pair(other.seen_.distance, other.number_) > std::pair(seen_.distance, number_))
            return false;
        room = Vec2(SOON);
    } else if (other.card_) {
        if (other.rank == Gate && rank == Name && isWithin(*map.walker, TOGETHER)) return false;
        room.x = -SIDE * theirs.Size().x;
    } else if (other.rank == Other && isWithin(other, BESIDE)) {
        return false;
    }
    return !Rect{theirs.min - room, theirs.max + room}.Within(seen_.place).IsEmpty();
}

bool Standing::IsBehindTree(const Map& map) const {
    constexpr float CHEST = 0.4f, FACE = 0.8f;  // of the figure's height
    // Of a tree's picture: where its crown begins, and half the width of its stem and crown.
    constexpr float CROWN = 0.35f, STEM = 0.1f, LEAVES = 0.42f;
    const Rect body = SeenFrom(*map.camera, *figure_).place;
    return !body.IsEmpty() && std::ranges::any_of(map.trees, [&](const Seen& tree) {
        if (tree.distance <= 0 || tree.distance >= seen_.distance || tree.place.IsEmpty()) return false;
        const auto covers = [&](float height) {
            const Vec2 point(body.Centre().x, body.min.y + body.Size().y * height);
            const Vec2 share = (point - tree.place.min) / tree.place.Size();
            return share.y > 0 && share.y < 1 && std::abs(share.x - 0.5f) < (share.y < CROWN ? STEM : LEAVES);
        };
        return covers(CHEST) && covers(FACE);
    });
}

// As far as it must, but so that it still lies on what is below it.
bool Standing::FindRoomAside() {
    constexpr float ASIDE = 0.5f;     // of its width
    constexpr float MARGIN = 0.015f;  // on a screen that is two high
    constexpr int STEPS = 7;
    const float y = Owner().Position().y, edge = Screen::LayoutSize().x / Screen::LAYOUT_HEIGHT;
    const auto isFreeAt = [&](float x) {
        Owner().SetPosition({x, y, 0});
        Rect place = PlaceOnScreen(*plate_);
        if (x != 0 && std::max(-place.min.x, place.max.x) > edge) return false;
        place.min.x -= MARGIN;
        place.max.x += MARGIN;
        return !IsBelowControls(place);
    };
    if (isFreeAt(0)) return true;
    for (float free : {ASIDE * plate_->Width(), -ASIDE * plate_->Width()}) {
        if (!isFreeAt(free)) continue;
        float taken = 0;
        for (int i = 0; i < STEPS; ++i) {
            const float middle = (free + taken) / 2;
            (isFreeAt(middle) ? free : taken) = middle;
        }
        return isFreeAt(free);
    }
    return false;
}

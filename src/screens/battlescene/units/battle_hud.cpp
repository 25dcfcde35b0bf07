#include "screens/battlescene/units/battle_hud.h"

#include <algorithm>
#include <cctype>
#include <charconv>

#include "engine/draw/screen.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/time/clock.h"
#include "engine/toolkit/panel_content.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/tween/ease.h"

COMPONENT(BattleHud)
COMPONENT(BattleHudSub)

namespace {

// Seconds. A number that is followed by another one makes room earlier.
constexpr float NUMBER_STAYS = 0.7f, NAME_STAYS = 0.9f, FADES = 0.15f, SHORTEST = 0.2f, PATIENCE = 0.8f;

bool IsNumber(const std::string& text) {
    return !text.empty() && std::isdigit(static_cast<unsigned char>(text.back()));
}

bool IsNameOf(const std::string& text, BattleColor color) {
    switch (color) {
        case BattleColor::DAMAGE:
        case BattleColor::CRITICAL:
        case BattleColor::MISS:
            return false;
        case BattleColor::HEAL:
        case BattleColor::DOT:
            return !IsNumber(text);
        default:
            return true;
    }
}

// Numbers as they are written everywhere; what was gained has a sign.
std::string Grouped(const std::string& text, BattleColor color) {
    int number = 0;
    const char* end = text.data() + text.size();
    if (text.empty() || std::from_chars(text.data(), end, number).ptr != end) return text;
    return Format(color == BattleColor::HEAL && number > 0 ? "+{0:n0}" : "{0:n0}", number);
}

// What does not fit into one line is parted near its middle.
std::string InLines(const Label& name, std::string text) {
    if (name.Measure(text).y <= name.Measure("A").y) return text;
    const size_t before = text.rfind(' ', text.size() / 2), after = text.find(' ', text.size() / 2);
    if (before == text.npos && after == text.npos) return text;
    const bool isBefore = after == text.npos || (before != text.npos && before + after >= text.size());
    text[isBefore ? before : after] = '\n';
    return text;
}

std::vector<BattleHud*>& Huds() {
    static std::vector<BattleHud*> huds;
    return huds;
}

// A name that a whole team has to tell comes from one head after the other, a moment apart.
bool IsSaidAlready(const std::string& name) {
    struct Said {
        std::string name;
        double at;
    };
    static std::vector<Said> said;
    const double now = Time::SinceStart();
    std::erase_if(said, [now](const Said& each) {
        return now > each.at + static_cast<double>(NAME_STAYS) || now < each.at;
    });
    const auto found = std::ranges::find(said, name, &Said::name);
    if (found == said.end()) {
        said.push_back({name, now});
        return false;
    }
    found->at = now;
    return true;
}

}  // namespace

// ---- One text --------------------------------------------------------------------------------------

void BattleHudSub::Start(const std::string& text, BattleColor color) {
    isName_ = IsNameOf(text, color);
    const size_t line = text.find('\n');
    const std::string word = line == text.npos ? "" : text.substr(0, line);
    _Name->Owner().SetActive(isName_);
    _Text->Owner().SetActive(!isName_);
    _Option->Owner().SetActive(!word.empty());
    if (isName_) {
        const bool isBad = color == BattleColor::DEBUFF || color == BattleColor::DOT;
        _Name->SetText(InLines(*_Name, text));
        _Name->SetColor(isBad ? bad : good);
    } else {
        _Text->SetType(color == BattleColor::CRITICAL ? Label::Type::Critical : Label::Type::Damage);
        _Text->SetText(Grouped(line == text.npos ? text : text.substr(line + 1), color));
        _Text->SetColor(BattleColors::Of(color));
        _Option->SetText(word);
    }
    age_ = 0;
    aside_ = Vec2(0);
    isSeen_ = true;
    Owner().SetActive(true);
    Pose();
}

void BattleHudSub::Vanish() {
    isSeen_ = false;
    Owner().SetActive(false);
}

float BattleHudSub::Stays() const {
    return isName_ ? NAME_STAYS : NUMBER_STAYS;
}

void BattleHudSub::Fade() {
    age_ = std::max(age_, Stays() - FADES);
}

void BattleHudSub::Advance(float seconds) {
    age_ += seconds;
    if (age_ < Stays())
        Pose();
    else
        Vanish();
}

void BattleHudSub::Pose() {
    constexpr float GROWS = 0.12f, SETTLES = 0.08f, FIRST = 0.6f, MOST = 1.1f, RISES = 8;
    const float scale = age_ < GROWS ? std::lerp(FIRST, MOST, Eased(Ease::OutQuad, age_ / GROWS))
                                     : std::lerp(MOST, 1.0f, std::min((age_ - GROWS) / SETTLES, 1.0f));
    const float risen = Eased(Ease::OutQuad, std::min(age_ / (GROWS + SETTLES), 1.0f));
    Owner().SetPosition({aside_.x, aside_.y + (risen - 1) * RISES, 0});
    Owner().SetScale(Vec3(scale));
    _Widget->SetAlpha(std::clamp((Stays() - age_) / FADES, 0.0f, 1.0f));
}

Rect BattleHudSub::Place() const {
    const Label& text = isName_ ? *_Name : *_Text;
    const Vec2 foot = Vec2(text.Owner().Position()) + aside_;
    Rect place{text.LocalRect().min + foot, text.LocalRect().max + foot};
    if (_Option->Owner().ActiveSelf())
        place.max.y = aside_.y + _Option->Owner().Position().y + _Option->Height();
    return Placed(Affine::Of(Owner().Parent()->WorldMatrix()), place);
}

void BattleHudSub::StandAside(Vec2 way) {
    aside_ = way / Affine::Of(Owner().Parent()->WorldMatrix()).x.x;
    Pose();
}

// ---- One head --------------------------------------------------------------------------------------

void BattleHud::Init(Object& head, Object& foot, Data::ControlType side) {
    side_ = side;
    _Follow->SetTarget(&head);
    _Follow->SetFoot(&foot);
    _Follow->Settle();
}

void BattleHud::Shown() {
    Huds().push_back(this);
}

void BattleHud::Hidden() {
    std::erase(Huds(), this);
}

void BattleHud::Add(const std::string& text, BattleColor color, float delay) {
    if (isLeaving_) return;
    const bool isName = IsNameOf(text, color);
    if (isName && IsSaidAlready(text)) return;
    waiting_.push_back({text, color, Time::SinceStart() + static_cast<double>(delay), isName});
}

void BattleHud::FallSilent() {
    waiting_.clear();
    _Hud->Fade();
    Leave();
}

bool BattleHud::IsWritten(const Rect& place) {
    return std::ranges::any_of(Huds(), [&](const BattleHud* hud) {
        return hud->_Hud->IsSeen() && !hud->_Hud->Place().Within(place).IsEmpty();
    });
}

// Names of neighbours would run into each other.
bool BattleHud::MayName() const {
    constexpr int MOST = 2;
    constexpr Vec2 ROOM{150, 40};
    int names = 0;
    for (const BattleHud* hud : Huds()) {
        if (!hud->_Hud->IsSeen() || !hud->_Hud->IsName()) continue;
        const Vec2 way = glm::abs(Vec2(hud->Owner().WorldPosition() - Owner().WorldPosition()));
        if (glm::all(glm::lessThan(way, ROOM * Screen::UNITS_PER_PIXEL))) return false;
        names += hud->side_ == side_;
    }
    return names < MOST;
}

// A number that only touches another one stands beside it, else above.
Vec2 BattleHud::FreePlace() const {
    constexpr int NEIGHBOURS = 3;
    const Vec2 gap(4 * Screen::UNITS_PER_PIXEL);
    const Rect place = _Hud->Place();
    Vec2 way{0};
    for (int i = 0; i < NEIGHBOURS; ++i) {
        const Rect own{place.min + way - gap, place.max + way + gap};
        const auto other = std::ranges::find_if(Huds(), [&](const BattleHud* hud) {
            return hud != this && hud->_Hud->IsSeen() && !hud->_Hud->Place().Within(own).IsEmpty();
        });
        if (other == Huds().end()) break;
        const Rect taken = (*other)->_Hud->Place();
        const Vec2 shared = taken.Within(own).Size();
        if (i == 0 && shared.x < shared.y)
            way.x = own.Centre().x < taken.Centre().x ? -shared.x : shared.x;
        else
            way.y += taken.max.y - own.min.y;
    }
    return way;
}

void BattleHud::Say(std::vector<Waiting>::iterator next) {
    _Hud->Start(next->text, next->color);
    if (!next->isName) _Hud->StandAside(FreePlace());
    waiting_.erase(next);
}

void BattleHud::Frame() {
    if (_Hud->IsSeen()) _Hud->Advance(Time::Delta());
    if (!waiting_.empty()) {
        auto isDue = [](bool isName) {
            return [isName](const Waiting& each) { return each.isName == isName && Time::HasCome(each.due); };
        };
        const auto number = std::ranges::find_if(waiting_, isDue(false));
        if (number != waiting_.end()) {
            if (!_Hud->IsSeen() || _Hud->IsName() || _Hud->Age() >= SHORTEST) Say(number);
        } else if (!_Hud->IsSeen()) {
            const auto name = std::ranges::find_if(waiting_, isDue(true));
            if (name != waiting_.end() && MayName()) Say(name);
        }
        // A name's patience begins when the number before it has gone.
        const bool isCounting = _Hud->IsSeen() && !_Hud->IsName();
        for (Waiting& each : waiting_)
            if (isCounting && each.isName) each.due = std::max(each.due, Time::SinceStart());
        std::erase_if(waiting_, [](const Waiting& each) {
            return each.isName && Time::HasCome(each.due + static_cast<double>(PATIENCE));
        });
    }
    if (isLeaving_ && waiting_.empty() && !_Hud->IsSeen()) Owner().Destroy();
}

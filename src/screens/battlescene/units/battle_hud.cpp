#include "screens/battlescene/units/battle_hud.h"

#include <algorithm>
#include <cctype>
#include <charconv>

#include "engine/layout/template.h"
#include "engine/scene/object.h"
#include "engine/text/format.h"
#include "engine/time/clock.h"
#include "engine/toolkit/widget/follow.h"
#include "engine/toolkit/widget/label.h"
#include "engine/tween/ease.h"

COMPONENT(BattleHud)
COMPONENT(BattleHudSub)

namespace {

constexpr float POP = 0.5f, LIFE = 1, RISING = 0.7f;  // seconds
constexpr float WAY = 60, GAP = 2;                    // pixels

bool IsNumber(const std::string& text) {
    return !text.empty() && std::isdigit(static_cast<unsigned char>(text.back()));
}

bool IsCondition(const std::string& text, BattleColor color) {
    return (color == BattleColor::BUFF || color == BattleColor::DEBUFF) && !IsNumber(text);
}

// Numbers as they are written everywhere.
std::string Grouped(const std::string& text) {
    int number = 0;
    const char* end = text.data() + text.size();
    return std::from_chars(text.data(), end, number).ptr == end && !text.empty() ? Format("{0:n0}", number)
                                                                                 : text;
}

Label::Type TypeOf(BattleColor color, const std::string& text) {
    if (IsCondition(text, color)) return Label::Type::Note;
    if (!IsNumber(text)) return Label::Type::Heading;
    return color == BattleColor::CRITICAL ? Label::Type::Critical : Label::Type::Damage;
}

}  // namespace

void BattleHudSub::Start(const std::string& text, BattleColor color, float delay) {
    text_ = text;
    kind_ = color;
    const size_t line = text.find('\n');
    const std::string word = line == text.npos ? "" : text.substr(0, line);
    const std::string value = Grouped(line == text.npos ? text : text.substr(line + 1));
    _Text->SetType(TypeOf(color, value));
    _Text->SetText(value);
    _Text->SetColor(BattleColors::Of(color));
    _Option->SetText(word);
    _Option->Owner().SetActive(!word.empty());
    const float main = _Text->Height(), above = word.empty() ? 0 : _Option->Height() * 0.8f;
    _Option->Owner().SetPosition({0, main / 2 + above / 2, 0});
    height_ = main + above;
    age_ = -delay;
    lift_ = 0;
    isUsed_ = true;
    Owner().SetActive(delay <= 0);
    Place();
}

float BattleHudSub::UntilItHasGone() const {
    return LIFE - age_;
}

void BattleHudSub::Vanish() {
    isUsed_ = false;
    Owner().SetActive(false);
}

bool BattleHudSub::Advance(float seconds) {
    age_ += seconds;
    isUsed_ = age_ < LIFE;
    Owner().SetActive(IsSeen());
    if (IsSeen()) Place();
    return isUsed_;
}

void BattleHudSub::Place() {
    const float rise = Eased(Ease::OutQuad, std::clamp(age_ / RISING, 0.0f, 1.0f)) * WAY;
    Owner().SetPosition({0, rise + lift_, 0});
    Owner().SetScale(Vec3(std::max(Eased(Ease::OutElastic, std::clamp(age_ / POP, 0.0f, 1.0f)), 0.01f)));
    _Widget->SetAlpha(1 - Eased(Ease::InQuad, std::clamp((age_ - POP) / (LIFE - POP), 0.0f, 1.0f)));
}

float BattleHudSub::StayAbove(float top) {
    const float bottom = Owner().Position().y - _Text->Height() / 2;
    if (bottom < top) {
        lift_ += top - bottom;
        Place();
    }
    return std::max(bottom, top) + height_ + GAP;
}

void BattleHud::Init(Object& head) {
    if (_Hud) _HudList = {_Hud};
    if (!_Follow) return;
    _Follow->SetTarget(&head);
    _Follow->Settle();
}

void BattleHud::Add(const std::string& text, BattleColor color, float delay) {
    if (_HudList.empty()) return;
    if (IsCondition(text, color)) {
        // Nobody reads more of them; a touch lists them all.
        constexpr int MOST_CONDITIONS = 3;
        int alike = 0;
        for (const Ref<BattleHudSub>& each : _HudList) {
            if (!each->IsUsed() || !IsCondition(each->Text(), each->Kind())) continue;
            if (each->Text() == text || (each->Kind() == color && ++alike == MOST_CONDITIONS)) return;
            delay = std::max(delay, each->UntilItHasGone());
        }
    } else if (!IsNumber(text)) {
        for (const Ref<BattleHudSub>& each : _HudList)
            if (each->IsUsed() && each->Text() == text) each->Vanish();
    }
    auto slot = std::ranges::find_if(_HudList, [](const auto& each) { return !each->IsUsed(); });
    if (slot == _HudList.end()) {
        const TemplateRef layout = Template::Find("BattleHudSub");
        if (!layout) return;
        _HudList.push_back(Object::Instantiate(*layout, &Owner()).Get<BattleHudSub>());
        slot = std::prev(_HudList.end());
    }
    // The newest stands at the end.
    std::rotate(slot, std::next(slot), _HudList.end());
    _HudList.back()->Start(text, color, delay);
}

void BattleHud::Frame() {
    bool isBusy = false;
    seen_.clear();
    for (const Ref<BattleHudSub>& each : _HudList) {
        if (!each->IsUsed() || !each->Advance(Time::Delta())) continue;
        isBusy = true;
        if (each->IsSeen()) seen_.push_back(each.get());
    }
    float top = -1e6f;
    for (size_t i = seen_.size(); i-- > 0;) top = seen_[i]->StayAbove(top);
    if (isLeaving_ && !isBusy) Owner().Destroy();
}

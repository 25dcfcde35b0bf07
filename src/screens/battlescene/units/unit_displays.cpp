/*
 * Builds the display that stands for a unit and passes its calls on to widgets. MakeUnitDisplay
 * picks the kind; TextDisplay, the base of the others, brings floating texts, and the derived
 * classes add a pet's own strip or a panel of the scene. Widgets are held by Ref and tested before
 * use, so a display works with whatever scene and content supply. Units are held by plain
 * reference and must outlive their display. A display destroys the strip or ring it made, while
 * the texts and a boss's panel are told that it leaves.
 */
#include "screens/battlescene/units/unit_displays.h"

#include <algorithm>

#include "battle/effects/effect_base.h"
#include "battle/effects/effect_manager.h"
#include "battle/look/unit_model.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/notices.h"
#include "data/model/pets/pet_data.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/layout/template.h"
#include "engine/scene/object.h"
#include "engine/stage/model/standstill.h"
#include "screens/battlescene/hud/status/boss_status.h"
#include "screens/battlescene/hud/status/s_status_base.h"
#include "screens/battlescene/units/battle_hud.h"
#include "screens/battlescene/units/pet_status_widget.h"

namespace {

// No parent gives null quietly, since a scene may do without such a place; a missing template is
// reported as an error in the data. Callers have to expect null either way.
template <class Widget>
Widget* Make(const char* name, Object* parent) {
    if (!parent) return nullptr;
    if (const TemplateRef layout = LoadedBundles::FindTemplate(name))
        return Object::Instantiate(*layout, parent).Get<Widget>();
    ReportDataError("GetAsset is null -- " + std::string(name));
    return nullptr;
}

// Everything stands still for a moment, paper bursts behind the one who is hit, and the camera shakes.
void FeelHardBlow(const TargetBase& unit) {
    constexpr float STANDS_STILL = 0.08f, SHAKES = 0.2f, STRENGTH = 0.09f, LARGEST = 1.6f;
    Standstill::Begin(STANDS_STILL);
    if (BattleScreen::current) BattleScreen::current->CameraShake(SHAKES, STRENGTH);
    const UnitModel& body = unit.Model();
    const Vec3 middle = body.AsSeen(body.GetCenter().WorldPosition());
    EffectBase* burst = EffectManager::PlayEffect(middle, "fx_Critical");
    // The clamp comes before the growth: height 2 with growth 1.5 gives 1.6 * 1.5 = 2.4, above
    // LARGEST, while a height of 0.5 counts as 1.
    if (burst) burst->Owner().SetScale(Vec3(std::clamp(body.Height(), 1.0f, LARGEST) * body.Growth()));
}

class TextDisplay : public UnitDisplay {
public:
    TextDisplay(const TargetBase& unit, Object* texts)
        : unit_(unit), damageText_(Make<BattleHud>("BattleHud", texts)) {
        if (damageText_)
            damageText_->Init(unit.Model().GetCrown(), unit.Owner(), unit.GetState().controlType);
    }
    // Leave instead of Destroy, so that what stands over the head can be read to its end although
    // the display is gone.
    ~TextDisplay() override {
        if (damageText_) damageText_->Leave();
    }
    void ShowText(const std::string& text, BattleColor color, float delay) override {
        if (damageText_) damageText_->Add(text, color, delay);
        // Outside the test above: a golden number shakes the scene even where there is no widget
        // to write it.
        if (color == BattleColor::CRITICAL) FeelHardBlow(unit_);
    }

protected:
    const TargetBase& unit_;

private:
    Ref<BattleHud> damageText_;
};

class PetDisplay : public TextDisplay {
public:
    PetDisplay(const TargetBase& pet, const DisplayPlaces& places)
        : TextDisplay(pet, places.texts.get()),
          statusWidget_(Make<PetStatusWidget>("PetHpBar", places.status.get())) {
        if (statusWidget_) statusWidget_->Init(pet);
    }
    ~PetDisplay() override {
        if (statusWidget_) statusWidget_->Owner().Destroy();
    }
    void UpdateState(bool refreshBuff) override {
        if (statusWidget_) statusWidget_->UpdateState(unit_, refreshBuff);
    }
    void UpdateTimeBar() override {
        if (statusWidget_) statusWidget_->UpdateTimeBar(unit_);
    }
    // Visible and away are opposites: hiding the status shows the strip's ring and takes away the
    // condition icons, while the gauges stay.
    void SetStatusVisible(bool isVisible) override {
        if (statusWidget_) statusWidget_->SetAway(!isVisible);
    }

private:
    Ref<PetStatusWidget> statusWidget_;
};

// Keeps the place of who is out to strike, as wide as that one's foot.
Object* LayRing(const TargetBase& unit) {
    const TemplateRef ring = LoadedBundles::FindTemplate("PlaceRing");
    if (!ring) return nullptr;
    const auto* boss = dynamic_cast<const PetData*>(&unit.GetState());
    // A state that is no PetData belongs to a summoner here and gets the summoner's room.
    const BattlePlaces::Room& room = boss ? BattlePlaces::RoomOf(*boss) : BattlePlaces::SUMMONER;
    // Laid beside the unit and not below it, so the ring does not move along when the unit goes
    // out to strike.
    Object& laid = Object::Instantiate(*ring, unit.Owner().Parent());
    laid.SetWorldPosition(unit._BasePos);
    // Measured against a pet's foot: one twice as wide, at growth 1, gives a scale of 2.
    laid.SetScale(Vec3(room.foot / BattlePlaces::PET.foot * unit.Model().Growth()));
    return &laid;
}

// Boss and summoner have a panel that stays where it is.
template <class Panel, class Unit>
class PanelDisplay : public TextDisplay {
public:
    PanelDisplay(const Unit& unit, Panel* panel, Object* texts)
        : TextDisplay(unit, texts), own_(unit), panel_(panel) {}
    ~PanelDisplay() override {
        if (ring_) ring_->Destroy();
    }
    void UpdateState(bool refreshBuff) override {
        if (panel_) panel_->UpdateState(own_, refreshBuff);
    }
    void UpdateTimeBar() override {
        if (panel_) panel_->UpdateTimeBar(own_);
    }
    void SetStatusVisible(bool isVisible) override {
        if (panel_) panel_->ShowConditions(own_, isVisible);
        // The old ring goes first, so hiding twice in a row leaves one ring and not two.
        if (ring_) ring_->Destroy();
        ring_ = isVisible ? nullptr : LayRing(own_);
    }

protected:
    // The same unit as unit_, kept under its full type because the panel's methods are given that.
    const Unit& own_;
    Ref<Panel> panel_;

private:
    Ref<Object> ring_;
};

class BossDisplay : public PanelDisplay<BossStatus, TargetBase> {
public:
    using PanelDisplay::PanelDisplay;
    // Runs before the destructors of the bases, while panel_ and own_ can still be used.
    ~BossDisplay() override {
        if (panel_) panel_->Leave(own_);
    }
};

// The first panel of that side is taken. Null leaves a summoner with texts and a ring alone.
SStatusBase* PanelOf(Data::ControlType side, const Object& scene) {
    for (SStatusBase* panel : scene.GetAllBelow<SStatusBase>(true))
        if (panel->controlType == side) return panel;
    return nullptr;
}

}  // namespace

std::unique_ptr<UnitDisplay> MakeUnitDisplay(TargetBase& unit, const DisplayPlaces& places) {
    // Summoners are told apart first, because in a scene with a boss panel any other unit is given
    // to that panel, whatever its kind.
    if (const auto* summoner = dynamic_cast<const SummonerBase*>(&unit)) {
        SStatusBase* panel = PanelOf(unit.GetState().controlType, places.scene);
        if (panel) panel->Init(*summoner);
        return std::make_unique<PanelDisplay<SStatusBase, SummonerBase>>(*summoner, panel,
                                                                         places.texts.get());
    }
    if (places.boss) {
        places.boss->Init(unit);
        return std::make_unique<BossDisplay>(unit, places.boss.get(), places.texts.get());
    }
    return std::make_unique<PetDisplay>(unit, places);
}

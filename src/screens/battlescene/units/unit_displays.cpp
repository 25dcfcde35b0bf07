#include "screens/battlescene/units/unit_displays.h"

#include "battle/look/unit_model.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/notices.h"
#include "engine/assets/loaded_bundles.h"
#include "engine/layout/template.h"
#include "engine/scene/object.h"
#include "screens/battlescene/hud/status/boss_status.h"
#include "screens/battlescene/hud/status/s_status_base.h"
#include "screens/battlescene/units/battle_hud.h"
#include "screens/battlescene/units/pet_status_widget.h"

namespace {

template <class Widget>
Widget* Make(const char* name, Object* parent) {
    if (!parent) return nullptr;
    if (const TemplateRef layout = LoadedBundles::FindTemplate(name))
        return Object::Instantiate(*layout, parent).Get<Widget>();
    ReportDataError("GetAsset is null -- " + std::string(name));
    return nullptr;
}

class TextDisplay : public UnitDisplay {
public:
    TextDisplay(const TargetBase& unit, Object* parent) : _DamageText(Make<BattleHud>("BattleHud", parent)) {
        if (_DamageText) _DamageText->Init(unit.Model().GetHudPos());
    }
    ~TextDisplay() override {
        if (_DamageText) _DamageText->Leave();
    }
    void ShowText(const std::string& text, BattleColor color, float delay) override {
        if (_DamageText) _DamageText->Add(text, color, delay);
        if (color == BattleColor::CRITICAL && BattleScreen::current)
            BattleScreen::current->CameraShake(0.25f, 0.09f);
    }

private:
    Ref<BattleHud> _DamageText;
};

class PetDisplay : public TextDisplay {
public:
    PetDisplay(const TargetBase& pet, const DisplayPlaces& places)
        : TextDisplay(pet, places.texts.get()),
          pet_(pet),
          _StatusWidget(Make<PetStatusWidget>("PetHpBar", places.status.get())) {
        if (_StatusWidget) _StatusWidget->Init(pet);
    }
    ~PetDisplay() override {
        if (_StatusWidget) _StatusWidget->Owner().Destroy();
    }
    void UpdateState(bool refreashBuff) override {
        if (_StatusWidget) _StatusWidget->UpdateState(pet_, refreashBuff);
    }
    void UpdateTimeBar() override {
        if (_StatusWidget) _StatusWidget->UpdateTimeBar(pet_);
    }
    void SetStatusVisible(bool isVisible) override {
        if (_StatusWidget) _StatusWidget->SetAway(!isVisible);
    }

private:
    const TargetBase& pet_;
    Ref<PetStatusWidget> _StatusWidget;
};

// Boss and summoner have a panel that stays where it is.
template <class Panel, class Unit>
class PanelDisplay : public TextDisplay {
public:
    PanelDisplay(const Unit& unit, Panel* panel, Object* texts)
        : TextDisplay(unit, texts), unit_(unit), panel_(panel) {}
    void UpdateState(bool refreashBuff) override {
        if (panel_) panel_->UpdateState(unit_, refreashBuff);
    }
    void UpdateTimeBar() override {
        if (panel_) panel_->UpdateTimeBar(unit_);
    }

protected:
    const Unit& unit_;
    Ref<Panel> panel_;
};

class BossDisplay : public PanelDisplay<BossStatus, TargetBase> {
public:
    using PanelDisplay::PanelDisplay;
    ~BossDisplay() override {
        if (panel_) panel_->Leave(unit_);
    }
};

SStatusBase* PanelOf(Data::ControlType side, const Object& scene) {
    for (SStatusBase* panel : scene.GetAllBelow<SStatusBase>(true))
        if (panel->controlType == side) return panel;
    return nullptr;
}

}  // namespace

std::unique_ptr<UnitDisplay> MakeUnitDisplay(TargetBase& unit, const DisplayPlaces& places) {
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

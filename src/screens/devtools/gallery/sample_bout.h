#pragma once

#include <string>
#include <vector>

#include "engine/layout/template.h"
#include "engine/scene/component.h"

class Model;
class Object;

// Lets the figures below its object play at a fight for ever: one after the other runs up to somebody on
// the other side, strikes and goes home. Shows the stage at work, with gauges and texts that follow it.
class SampleBout : public Component {
public:
    void Started() override;
    void Shown() override;

private:
    struct Fighter {
        Ref<Model> model;
        Ref<Object> gauge;
        float life = 1;
    };
    Task Fight();
    Task Strike(Fighter& attacker, Fighter& target);
    void Hit(Fighter& target);
    Object* Above(const Model& model, const TemplateRef& layout);

    Ref<Object> _Texts;  // where gauges and numbers are put
    TemplateRef gauge;
    TemplateRef number;
    std::vector<Fighter> fighters_;
    size_t turn_ = 0;

    FIELDS(SampleBout, _Texts, gauge, number)
};

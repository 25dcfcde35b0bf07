#pragma once

#include <optional>

#include "battle/around/entry.h"
#include "engine/record/fields.h"
#include "engine/scene/object.h"

class Follow;
class PriceLabel;

// Over the boss of a map: what it takes to fight it. Whoever walks up to it has decided.
class BossPrice : public Component {
public:
    void ShowOver(Object& boss, const EntryPrice& price);

    void Created() override;

private:
    void Show();

    std::optional<EntryPrice> price_;
    Ref<Follow> _Follow;
    Ref<PriceLabel> _Price;

    FIELDS(BossPrice, _Follow, _Price)
};

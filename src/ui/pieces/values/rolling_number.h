#pragma once

#include <cstdint>
#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// A number that counts to its new value when it changes.
// Stands beside a label: <Label ...><add.RollingNumber field="_Gold"/></Label>
class RollingNumber : public Component {
public:
    // The first value, and all that come while it is out of sight, are simply there.
    void Set(int64_t value);
    int64_t Value() const { return value_; }

    // Of the player's money: it jumps when the number changes, and coins are heard.
    Ref<Object> icon;

private:
    void Write(int64_t shown);

    std::string pattern = "{0:n0}";
    int64_t value_ = 0;
    int64_t shown_ = 0;
    bool isSet_ = false;

    FIELDS(RollingNumber, pattern)
};

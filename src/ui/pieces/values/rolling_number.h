#pragma once

#include <cstdint>
#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// A number that counts to its new value when it changes, while the picture beside it gives a small jump.
// Stands beside a label: <Label ...><add.RollingNumber field="_Gold"/></Label>
class RollingNumber : public Component {
public:
    // The first value, and all that come while it is out of sight, are simply there.
    void Set(int64_t value);
    int64_t Value() const { return value_; }

private:
    void Write(int64_t shown);

    std::string pattern = "{0:n0}";
    Ref<Object> icon;
    int64_t value_ = 0;
    int64_t shown_ = 0;
    bool isSet_ = false;

    FIELDS(RollingNumber, pattern, OPTIONAL(icon))
};

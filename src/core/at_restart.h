#pragma once

#include <utility>

// What outlives a scene enters itself here, beside its own definition, and is forgotten at every restart:
//
//     const AtRestart forget([] { comingBattle = {}; });
//
// The order is not fixed: what needs the others goes to InitScene.
class AtRestart {
public:
    explicit AtRestart(void (*forget)()) : forget_(forget), next_(std::exchange(first, this)) {}
    AtRestart(const AtRestart&) = delete;
    AtRestart& operator=(const AtRestart&) = delete;

    static void ForgetAll() {
        for (const AtRestart* each = first; each; each = each->next_) each->forget_();
    }

private:
    static inline constinit const AtRestart* first = nullptr;
    void (*forget_)();
    const AtRestart* next_;
};

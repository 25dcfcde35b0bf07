#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/stepped_world.h"

// A world whose clock the test steps, and what happened in it, in order.
class Stage : public testing::Test, public SteppedWorld {
public:
    static inline std::vector<std::string> journal;

    static std::vector<std::string> Taken() { return std::exchange(journal, {}); }

protected:
    Stage() { journal.clear(); }

    void Frame(double seconds = 0.1) { Step(seconds); }
};

// Notes every hook under its object's name, and does what the test puts into its hooks.
class Witness : public Component {
public:
    void Created() override { Note("Created"); }
    void Shown() override { Note("Shown"); }
    void Started() override { Note("Started"); }
    void Frame() override { Note("Frame"); }
    void AfterFrame() override { Note("AfterFrame"); }
    void Hidden() override { Note("Hidden"); }
    void Destroyed() override { Note("Destroyed"); }
    void Quitting() override { Note("Quitting"); }

    // The next time that this hook of the object of that name runs.
    static inline std::string actWhen;
    static inline std::function<void(Witness&)> act;
    static void When(std::string entry, std::function<void(Witness&)> work) {
        actWhen = std::move(entry);
        act = std::move(work);
    }

private:
    void Note(const char* hook) {
        std::string entry = Owner().Name() + "." + hook;
        Stage::journal.push_back(entry);
        if (entry == actWhen && act) std::exchange(act, nullptr)(*this);
    }
};

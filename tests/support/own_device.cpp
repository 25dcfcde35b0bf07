#include <gtest/gtest.h>

#include <optional>

#include "core/build_settings.h"
#include "engine/files/files.h"
#include "tests/support/test_folder.h"

namespace {

// Each test plays on a device of its own, from which no server can be reached until it names one: it finds
// nothing that another has left, and neither touches nor meets the game of whoever runs it.
class OwnDevice : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        folder_.emplace();
        SetDataFolder(folder_->path);
        BuildSettings::Get() = {};
        BuildSettings::Get().UseServer("http://127.0.0.1:1");
    }
    void OnTestEnd(const testing::TestInfo&) override { folder_.reset(); }

    std::optional<TestFolder> folder_;
};

[[maybe_unused]] const bool isListening = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new OwnDevice);
    return true;
}();

}  // namespace

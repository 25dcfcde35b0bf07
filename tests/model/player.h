/*
 * Gives model tests a fresh player and a place to read what the model announced. The fixture
 * registers itself as host for messages and lines, and those texts and the gained items land in
 * one shared list, told. A test first calls Load with its tables, then acts through user(), and
 * may take the list with Taken. The destructor withdraws the hooks and hosts before it deletes the
 * player and the tables.
 */
#pragma once

#include <gmock/gmock.h>

#include <map>
#include <string>
#include <vector>

#include "core/global/global_data.h"
#include "core/notices.h"
#include "data/model/model_hooks.h"
#include "data/model/user_data.h"
#include "tests/tables/documents.h"

// A player with tables of the test's own, and what the model told others.
class PlayerTest : public testing::Test, public MessageHost, public LineHost {
public:
    static inline std::vector<std::string> told;
    // Empties the list as it returns it, so the next call gives just what came since.
    static std::vector<std::string> Taken() { return std::exchange(told, {}); }

protected:
    PlayerTest() {
        told.clear();
        Notices::messages = this;
        Notices::lines = this;
        SignalBase::ResetAll();
        Data::UserData::Delete();
        ModelHooks::ItemCheck = [](const Data::ItemDataBase& item, int count) {
            told.push_back("gained " + std::to_string(count) + " of " + std::to_string(item.sidx));
        };
    }
    ~PlayerTest() override {
        ModelHooks::ItemCheck = nullptr;
        // The hosts are raw pointers to this fixture and would dangle once it is gone.
        Notices::messages = nullptr;
        Notices::lines = nullptr;
        Data::UserData::Delete();
        DataManager::Delete();
    }

    // Documents by asset, as the tables are written.
    void Load(const std::map<std::string, std::string>& documents) {
        LoadTables(documents);
        // The player is set up again after the tables are in place, so this order matters.
        user().Init();
    }
    static Data::UserData& user() { return Data::UserData::Instance(); }

    World world;
    Data::GlobalData& global = *Data::GlobalData::Instance();

private:
    // Popups leave just their content, without the title, and the callbacks here are neither kept
    // nor called: whatever waits for an answer does not go on.
    void Show(std::string, std::string content, PopupCallback) override { told.push_back(content); }
    void ShowOkCancel(std::string, std::string, PopupCallback, PopupCallback) override {}
    void ShowOk(std::string, std::string) override {}
    void ShowT2(std::string, std::string, PopupCallback) override {}
    void ShowOkCancel_T2(std::string, std::string, PopupCallback, PopupCallback) override {}
    void ShowLoading(bool, bool) override {}
    void HideLoading() override {}
    void Forget() override {}
    void ShowLine(std::string text, Color) override { told.push_back(text); }
    void ShowToast(std::string text, Callback<bool()>) override { told.push_back(text); }
};

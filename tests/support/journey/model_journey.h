#pragma once

#include "core/global/global_data.h"
#include "core/notices.h"
#include "data/arena/colosseum_manager.h"
#include "data/arena/colosseum_user_data.h"
#include "data/battle/coming_battle.h"
#include "data/model/user_data.h"
#include "net/commands/battle.h"
#include "net/commands/item.h"
#include "net/commands/pet.h"
#include "net/commands/progress.h"
#include "net/http_manager.h"
#include "tests/support/battle/sample_tables.h"
#include "tests/support/journey/knowledge.h"
#include "tests/support/sandbox/commands.h"
#include "ui/popup/popup_panel.h"
#include "ui/popup/popup_parts.h"

// The whole client below the screens, in a world of the sandbox: what it asks is answered by the game server
// and changes the player's model. The server's account tells what the model must have come to.
class Journey : public CommandTest, public MessageHost, public LineHost {
public:
    static inline std::string shown;  // messages and popups

protected:
    Journey();
    ~Journey() override;

    // Everything that the loading scene asks for.
    void AskForEverything();
    // The same. From then on the model must follow the server.
    void Enter();
    // Sends a request, and all that its answer leads to.
    template <RequestPacket Packet>
    void Ask(const Packet& packet) {
        EXPECT_TRUE(Answered(packet)) << Shown();
        EXPECT_EQ(Difference(), "");
    }
    // For what the screens would bring into the model.
    template <RequestPacket Packet>
    void Send(const Packet& packet) {
        EXPECT_TRUE(Answered(packet)) << Shown();
    }
    // The server refuses; the player is told and nothing has changed.
    template <RequestPacket Packet>
    void Refused(const Packet& packet, int error = ERR_DB) {
        const auto before = Known();
        EXPECT_FALSE(Answered(packet));
        const std::string number = std::to_string(error);
        EXPECT_NE(Shown().find("[" + number + "]"), std::string::npos) << Shown();
        EXPECT_EQ(Known(), before);
        EXPECT_EQ(Difference(), "");
    }

    std::vector<std::string> Known() const { return KnownToClient(); }
    std::string Difference() const { return Knowledge::Difference(player.Account()); }
    // What was shown since the last look.
    std::string Shown() { return std::exchange(shown, {}); }
    int Progress(int quest) const;
    // Before entering. The guild offers a player only some of its sub quests.
    void Offer(int subQuest) {
        player.Change([subQuest](GameAccount& account) {
            std::erase_if(account.quests, [=](const QuestInfo& quest) { return quest.qidx == subQuest; });
            account.quests.push_back({.qidx = subQuest, .process_finish_cnt = 3});
        });
    }

    static Data::UserData& User() { return Data::UserData::Instance(); }

    World world;
    Data::GlobalData& global = *Data::GlobalData::Instance();

private:
    template <RequestPacket Packet>
    bool Answered(const Packet& packet) {
        bool isAnswered = false;
        HttpManager::SendPost(packet, LoadingOption::None, [&](const std::string&) { isAnswered = true; });
        Settle();
        return isAnswered;
    }
    void Settle() {
        Knowledge::Settle([this] { world.RunFrame(); });
    }

    void Show(std::string, std::string content, PopupCallback) override { shown += content + "\n"; }
    void ShowOkCancel(std::string, std::string content, PopupCallback, PopupCallback) override {
        shown += content + "\n";
    }
    void ShowOk(std::string, std::string content) override { shown += content + "\n"; }
    void ShowT2(std::string, std::string, PopupCallback) override {}
    void ShowOkCancel_T2(std::string, std::string, PopupCallback, PopupCallback) override {}
    void ShowLoading(bool, bool) override {}
    void HideLoading() override {}
    void Forget() override {}
    void ShowLine(std::string text, Color) override { shown += text + "\n"; }
    void ShowToast(std::string text, Callback<bool()>) override { shown += text + "\n"; }
};

#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"

// What lies over every battle, be it against monsters or in the arena: the chat, and the way out, about which
// the player is asked first.
class BattlePanel : public Component {
public:
    void Shown() override;

protected:
    virtual void OnExitBattle();
    // The battle has ended before the player has made up his mind: there is nothing left to give up.
    void CloseExitQuestion();

private:
    virtual std::string ExitQuestion() const = 0;
    virtual void ExitBattle() = 0;  // the player is sure
    void Confirmed();
    void OpenChatWindow();

    Ref<Object> _ChatButton;
    bool isAskingToLeave_ = false;

    FIELDS(BattlePanel, _ChatButton)
    ACTIONS(BattlePanel, OnExitBattle, OpenChatWindow)
};

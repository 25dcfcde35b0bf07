#pragma once

#include <string>

#include "engine/record/fields.h"
#include "engine/scene/component.h"
#include "screens/battlescene/hud/upper_panels.h"

// What lies over every battle, be it against monsters or in the arena: the chat, and the way out, about which
// the player is asked first.
class BattlePanel : public Component {
public:
    static inline UpperPanels upper;  // of the battle on the screen

    void Shown() override;

protected:
    virtual UpperPanels MeasureUpper() const;
    // The battle has ended or begins anew before the player has made up his mind.
    void CloseExitQuestion();
    // There is nothing left to give up, and who is in the chat hears of it.
    void TellEnd();

private:
    virtual std::string ExitQuestion() const = 0;
    virtual void ExitBattle() = 0;  // the player is sure
    // The question has come up, or has gone.
    virtual void Asking(bool /*isAsking*/) {}
    void OnExitBattle();
    void Confirmed();
    void Declined();
    void OpenChatWindow();

    Ref<Object> _ChatButton;
    Ref<Object> _Summoner;  // the player's panel
    bool isAskingToLeave_ = false;

    FIELDS(BattlePanel, _ChatButton, _Summoner)
    ACTIONS(BattlePanel, OnExitBattle, OpenChatWindow)
};

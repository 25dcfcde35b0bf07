#pragma once

#include <utility>

#include "engine/record/fields.h"
#include "engine/scene/object.h"
#include "signals/world.h"

class SlidePanel;
class UILabelLocalize;

// The letter with the player's main quest, on a path and in the town. It folds away to its edge, and comes
// out by itself when the quest is done.
class MainQuest : public Component, public ZoneSceneSignals {
public:
    void Created() override;
    void Shown() override;
    void Resized() override;
    void Frame() override;

private:
    void CheckQuestComplete();
    void Write(const std::string& text, const std::string& progress, bool isComplete);
    void Open(bool isOpen);
    void OnClickMainQuestOpen() { Open(true); }
    void OnClickMainQuestClose() { Open(false); }
    void OnClickMainQuestPanel();

    Ref<SlidePanel> _MainQuestObj;
    Ref<Object> _MainQuestTab, _QuestCompleteObj;
    Ref<UILabelLocalize> _MainQuestText, _MainQuestProgress;
    bool isOpen_ = true;         // also while a battle hides it
    std::pair<int, int> shown_;  // the quest, and how far it was
    float widest = 470;          // the letter, beside which something stands
    float narrowest_ = 0, besideTitle_ = 0;

    FIELDS(MainQuest, widest, _MainQuestObj, _MainQuestTab, _QuestCompleteObj, _MainQuestText,
           _MainQuestProgress)
    ACTIONS(MainQuest, OnClickMainQuestOpen, OnClickMainQuestClose, OnClickMainQuestPanel)
};

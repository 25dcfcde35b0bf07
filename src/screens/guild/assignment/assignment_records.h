#pragma once

#include <memory>

#include "data/model/progress/quest_data.h"

namespace AssignmentUI {

// The player's record of an assignment, or null.
std::shared_ptr<QuestData> RecordOf(int assignment);
// The assignment that completes a chapter; 0 for what is no chapter.
int CompletionIndexOf(int chapter);
inline std::shared_ptr<QuestData> CompletionOf(int chapter) {
    return RecordOf(CompletionIndexOf(chapter));
}
// A reward of the chapter waits: its own, or that of one of its assignments.
bool HasReward(int chapter);
// Asks for the reward of an assignment, or of the chapter that it completes.
void SendGetReward(int assignment);

}  // namespace AssignmentUI

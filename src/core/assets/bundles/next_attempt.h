#pragma once

#include <memory>

#include "engine/scene/tasks/task.h"

// What is needed but does not come, an answer or a file, is asked for again: first by itself after a moment,
// then when the player wants it.
//
//     RetryQuestionRef question;  // until it has come
//     if (failures < ATTEMPTS)
//         co_await BeforeNextAttempt(failures);
//     else if (!co_await AskForNextAttempt(question))
//         co_return;

// The network gets a moment, a longer one each time.
WaitUntil BeforeNextAttempt(int failures);

class RetryQuestion;
using RetryQuestionRef = std::shared_ptr<RetryQuestion>;

struct PlayersWord : WaitUntil {
    bool canAsk;
    // False: nobody can be asked yet.
    bool await_resume() const { return canAsk; }
};

// Asks once for all who wait; a "no" leads to the title. Where the game goes on by itself, perhaps nobody is
// there to answer: then it goes on trying, and the question is gone once nobody holds it any more.
PlayersWord AskForNextAttempt(RetryQuestionRef& question);
// It stands: nothing goes on before the answer.
bool IsNextAttemptAsked();

// The game goes from fight to fight by itself; filled in by the rules of the map.
inline bool (*isPlayingByItself)() = nullptr;

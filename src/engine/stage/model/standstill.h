#pragma once

// A blow that counts: every figure stands still for a moment and then catches up, so that it takes no time.
// Only what is seen stops; the game goes on.
namespace Standstill {

void Begin(float seconds);
// By how many seconds a move that began `age` seconds ago is shown too late. What begins with the blow
// itself, or later, does not wait.
float Behind(float age);

}  // namespace Standstill

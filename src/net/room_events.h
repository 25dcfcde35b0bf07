#pragma once

// What players on a map tell each other, beside their moves.
constexpr int SPAWN = 1;  // "here I am"; its content is the number of the player's view

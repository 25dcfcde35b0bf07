#pragma once

#include <string_view>

#include "core/notices.h"

// What screens say to the player. All take source texts; one that is put together already stays as it is.

// Why something does not work, in a yellow floating line.
void Refuse(std::string_view source);
// A popup to be read.
void Tell(std::string_view title, std::string_view text);
// One that leads on with its OK; cancel only closes it.
void Ask(std::string_view title, std::string_view question, PopupCallback ok);

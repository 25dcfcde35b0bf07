#pragma once

#include <functional>

// World::Post for files that need nothing else of the scene; does nothing without a world. From any thread.
void PostToFrame(std::function<void()> work);

#pragma once

#include <string>

#include "engine/draw/picture/image.h"

// A PNG file as small as it gets: players download it once, we write it rarely.
std::string WriteSmallPng(const Image& image);

#pragma once

#include <string>
#include <vector>

// An Ogg Vorbis file of stereo samples from -1 to 1, with a comment. The same sound gives the same bytes.
// Throws std::runtime_error.
std::string WriteOgg(const std::vector<float>& samples, int rate, const std::string& comment);

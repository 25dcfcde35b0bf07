#pragma once

#include <sndfile.h>

#include <string>

// Lets the sound library read and write a file that lies in memory.
struct MemoryFile {
    std::string bytes;
    sf_count_t at = 0;

    // To be handed to sf_open_virtual together with the file itself.
    static SF_VIRTUAL_IO Access();
};

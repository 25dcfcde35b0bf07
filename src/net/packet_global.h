#pragma once

#include <cstdint>
#include <string>

// Who is signed in, as the last login answer said. Outlives a restart of the client.
struct PacketGlobal {
    static inline std::string uuid;
    static inline int64_t cidx = 0;
    static inline int rnd = 0;  // above 0: signed in
    static inline int bidx = 0;
};

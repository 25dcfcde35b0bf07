#pragma once

#include <recastnavigation/DetourTileCache.h>
#include <recastnavigation/DetourTileCacheBuilder.h>

#include <cstdint>
#include <cstring>

// How a baked mesh is written: this head, then for each tile its length (int32) and its bytes. Bundles are
// compressed as a whole, so the tiles themselves are not.
struct NavFileHead {
    static constexpr uint32_t MAGIC = 0x31444E47;  // "GND1"
    uint32_t magic = MAGIC;
    int32_t tiles = 0;
    dtTileCacheParams params{};
};

// For a unique_ptr to what the navigation library has allocated.
template <class T, void (*Free)(T*)>
struct Freeing {
    void operator()(T* made) const { Free(made); }
};

class PlainTiles : public dtTileCacheCompressor {
public:
    int maxCompressedSize(int size) override { return size; }
    dtStatus compress(const unsigned char* from, int size, unsigned char* to, int most,
                      int* written) override {
        return Copy(from, size, to, most, written);
    }
    dtStatus decompress(const unsigned char* from, int size, unsigned char* to, int most,
                        int* written) override {
        return Copy(from, size, to, most, written);
    }

private:
    static dtStatus Copy(const unsigned char* from, int size, unsigned char* to, int most, int* written) {
        if (size > most) return DT_FAILURE | DT_BUFFER_TOO_SMALL;
        std::memcpy(to, from, size_t(size));
        *written = size;
        return DT_SUCCESS;
    }
};

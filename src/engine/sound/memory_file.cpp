/*
 * Lets libsndfile work on a string of bytes as if it were a file on disk. The user pointer of each
 * callback is the MemoryFile, whose one position is shared by seeking, reading and writing.
 */
#include "engine/sound/memory_file.h"

#include <algorithm>
#include <cstdio>
#include <cstring>

namespace {

MemoryFile& Of(void* user) {
    return *static_cast<MemoryFile*>(user);
}

sf_count_t Length(void* user) {
    return sf_count_t(Of(user).bytes.size());
}

sf_count_t Seek(sf_count_t offset, int whence, void* user) {
    MemoryFile& file = Of(user);
    const sf_count_t from = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? file.at : Length(user);
    // Seeking stops at both ends: 10 back from place 4 gives 0, so `at` never leaves the bytes.
    return file.at = std::clamp<sf_count_t>(from + offset, 0, Length(user));
}

sf_count_t Read(void* into, sf_count_t count, void* user) {
    MemoryFile& file = Of(user);
    count = std::clamp<sf_count_t>(count, 0, Length(user) - file.at);
    std::memcpy(into, file.bytes.data() + file.at, size_t(count));
    file.at += count;
    return count;
}

sf_count_t Write(const void* from, sf_count_t count, void* user) {
    MemoryFile& file = Of(user);
    // The string only grows: 4 bytes written at 8 make 10 bytes into 12, while 4 written at 0
    // leave 10.
    file.bytes.resize(std::max(file.bytes.size(), size_t(file.at + count)));
    std::memcpy(file.bytes.data() + file.at, from, size_t(count));
    file.at += count;
    return count;
}

}  // namespace

SF_VIRTUAL_IO MemoryFile::Access() {
    return {Length, Seek, Read, Write, [](void* user) { return Of(user).at; }};
}

/*
 * Maps a regular file into memory for reading and unmaps it with the last reference to the object.
 */
#include "engine/files/mapped_file.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

std::shared_ptr<const MappedFile> MappedFile::Open(const std::string& path) {
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return nullptr;
    struct stat about{};
    void* place = MAP_FAILED;
    // mmap refuses a length of zero, so an empty file gives null like a missing one.
    if (fstat(file, &about) == 0 && S_ISREG(about.st_mode) && about.st_size > 0)
        place = mmap(nullptr, size_t(about.st_size), PROT_READ, MAP_PRIVATE, file, 0);
    // The mapping stays valid without the descriptor.
    close(file);
    if (place == MAP_FAILED) return nullptr;
    return std::shared_ptr<const MappedFile>(
        new MappedFile({static_cast<const char*>(place), size_t(about.st_size)}));
}

MappedFile::~MappedFile() {
    munmap(const_cast<char*>(bytes_.data()), bytes_.size());
}

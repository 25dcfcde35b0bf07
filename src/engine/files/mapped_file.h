#pragma once

#include <memory>
#include <string>
#include <string_view>

// A file that lies in memory without taking any of the heap: the system reads what is looked at, and may
// forget it again. For files that are only ever replaced as a whole.
class MappedFile {
public:
    // Null when it cannot be read.
    static std::shared_ptr<const MappedFile> Open(const std::string& path);
    ~MappedFile();
    MappedFile(const MappedFile&) = delete;
    MappedFile& operator=(const MappedFile&) = delete;

    std::string_view Bytes() const { return bytes_; }

private:
    explicit MappedFile(std::string_view bytes) : bytes_(bytes) {}
    std::string_view bytes_;
};

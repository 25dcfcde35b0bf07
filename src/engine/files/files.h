#pragma once

#include <optional>
#include <string>
#include <string_view>

// The application's own folder on the device; ends without "/". Tests set one of their own.
const std::string& DataFolder();
void SetDataFolder(std::string folder);

// The whole file, or none when it cannot be read.
std::optional<std::string> ReadWholeFile(const std::string& path);

// Replaces the file in one step: whoever reads it finds the old content or the new, never a part.
// Makes missing folders. Answers false with the reason when it failed; the old file then stands.
bool WriteWholeFile(const std::string& path, std::string_view content, std::string* error = nullptr);

// The same for content that arrives in pieces. What was not committed leaves no trace.
class FileWriter {
public:
    explicit FileWriter(std::string path);
    ~FileWriter();
    FileWriter(const FileWriter&) = delete;
    FileWriter& operator=(const FileWriter&) = delete;

    bool Append(std::string_view piece);
    // `safe` waits until the device has the bytes, so that even a power cut leaves a whole file. Content
    // that is checked when it is read can do without.
    bool Commit(bool safe = true);
    const std::string& Error() const { return error_; }

private:
    bool Fail(const char* what);

    std::string path_;
    std::string besidePath_;
    std::string error_;
    int file_ = -1;
};

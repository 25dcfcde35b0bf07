/*
 * Finds the folder for the game's data and reads and writes whole files. Writing goes through
 * FileWriter: its constructor opens a part file beside the target, Append fills it, and Commit
 * renames it over the target. After a failure the writer is closed, so later calls answer false
 * and Error keeps the reason.
 */
#include "engine/files/files.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>
#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <regex>
#include <set>

#include "engine/log.h"

namespace {

std::string& Folder() {
    static std::string folder;
    return folder;
}

// Half-written files of runs that were killed. Young ones may belong to another program that is writing now.
void ClearLeftovers(const std::filesystem::path& folder) {
    // The set outlives the call: a folder is searched once in a run, for the first writer that
    // puts a file there. The lock covers only the set, not the slower search.
    static std::mutex mutex;
    static std::set<std::filesystem::path> cleared;
    {
        std::lock_guard lock(mutex);
        if (!cleared.insert(folder).second) return;
    }
    // Matches the ending that the constructor of FileWriter appends: "a.json" as the third file of
    // process 412 is "a.json.412-3.part".
    const std::regex halfWritten(R"(.+\.\d+-\d+\.part)");
    const auto young = std::filesystem::file_time_type::clock::now() - std::chrono::hours(1);
    std::error_code ignored;
    for (const auto& file : std::filesystem::directory_iterator(folder, ignored))
        if (std::regex_match(file.path().filename().string(), halfWritten) &&
            file.last_write_time(ignored) < young)
            std::filesystem::remove(file.path(), ignored);
}

// The same one at the next start, while the machine keeps it.
std::string TemporaryFolder() {
    const std::string folder =
        std::filesystem::temp_directory_path() / ("wildhollow-" + std::to_string(getuid()));
    Log::Error("The home folder cannot be written. The game is kept in ", folder, " for the time being");
    return folder;
}

}  // namespace

const std::string& DataFolder() {
    if (Folder().empty()) {
        // May be null, and a folder that refuses writing counts the same. The text is copied into
        // a string before it is freed.
        char* found = SDL_GetPrefPath("", "wildhollow");
        SetDataFolder(found && access(found, W_OK) == 0 ? found : TemporaryFolder());
        SDL_free(found);
    }
    return Folder();
}

// Callers append "/name", so closing slashes go: "/data//" becomes "/data". A lone "/" stays.
void SetDataFolder(std::string folder) {
    while (folder.size() > 1 && folder.ends_with('/')) folder.pop_back();
    Folder() = std::move(folder);
}

std::optional<std::string> ReadWholeFile(const std::string& path) {
    std::error_code missing;
    if (!std::filesystem::is_regular_file(path, missing)) return std::nullopt;
    // Opened at its end, so that tellg gives the size.
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    if (!file) return std::nullopt;
    std::string content(static_cast<size_t>(file.tellg()), '\0');
    file.seekg(0);
    // A file that has shrunk since then fails here instead of coming back with zeros at its end.
    // An empty one succeeds.
    if (!file.read(content.data(), static_cast<std::streamsize>(content.size()))) return std::nullopt;
    return content;
}

bool WriteWholeFile(const std::string& path, std::string_view content, std::string* error) {
    FileWriter writer(path);
    if (writer.Append(content) && writer.Commit()) return true;
    if (error) *error = writer.Error();
    return false;
}

FileWriter::FileWriter(std::string path) : path_(std::move(path)) {
    // Two writers of one file must not meet in the same half-written one.
    static std::atomic<int> count = 0;
    // In the folder of the target, because a rename replaces a file in one step only within one
    // file system.
    besidePath_ = path_ + "." + std::to_string(getpid()) + "-" + std::to_string(++count) + ".part";
    std::error_code ignored;
    if (auto folder = std::filesystem::path(path_).parent_path(); !folder.empty()) {
        std::filesystem::create_directories(folder, ignored);
        ClearLeftovers(folder);
    }
    // A run that was killed may have left one of the same name: process numbers come again.
    unlink(besidePath_.c_str());
    file_ = open(besidePath_.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
    if (file_ < 0) Fail("cannot be written");
}

FileWriter::~FileWriter() {
    if (file_ < 0) return;
    close(file_);
    unlink(besidePath_.c_str());
}

bool FileWriter::Append(std::string_view piece) {
    // One write may take less than it was offered: if 4 of 10 bytes went out, the loop goes on
    // with the other 6. An interruption by a signal is no failure.
    while (file_ >= 0 && !piece.empty()) {
        ssize_t count = write(file_, piece.data(), piece.size());
        if (count >= 0)
            piece.remove_prefix(static_cast<size_t>(count));
        else if (errno != EINTR)
            return Fail("cannot be written");
    }
    return file_ >= 0;
}

bool FileWriter::Commit(bool safe) {
    if (file_ < 0) return false;
    // Must come before the rename, or a power cut could leave the new file without its bytes.
    if (safe && fsync(file_) != 0) return Fail("cannot be written");
    if (std::rename(besidePath_.c_str(), path_.c_str()) != 0) return Fail("cannot be replaced");
    close(file_);
    file_ = -1;
    return true;
}

// The reason is taken from errno before close and unlink can change it. With file_ at -1 the
// destructor has nothing left to do.
bool FileWriter::Fail(const char* what) {
    error_ = path_ + " " + what + ": " + std::strerror(errno);
    if (file_ >= 0) {
        close(file_);
        unlink(besidePath_.c_str());
        file_ = -1;
    }
    return false;
}

/*
 * Writes the entries of a bundle into a zip archive in memory and reads such an archive back,
 * through libzip. The bytes depend on the entries alone: the map gives a fixed order, and date and
 * compression level are constant. Failures of the library are thrown as Failed.
 */
#include "tools/pack/archive.h"

#include <zip.h>

#include <memory>
#include <mutex>
#include <stdexcept>

namespace {

constexpr uint16_t SAME_DAY = 0x5021;  // the first of January 2020: no clock in the bytes

struct Failed : std::runtime_error {
    explicit Failed(const std::string& reason) : std::runtime_error("an archive failed: " + reason) {}
};

// These formats are compressed already, so deflating them again would cost time and gain next to
// nothing.
bool IsPacked(const std::string& name) {
    return name.ends_with(".webp") || name.ends_with(".ogg");
}

}  // namespace

std::string WriteArchive(const BundleEntries& entries) {
    // The library works out at its first archive what memory can do. Other threads that ask at that moment
    // are told that it cannot be written.
    static std::once_flag isKnown;
    // Other threads wait in call_once until this first source has been made, so none of them asks
    // too early.
    std::call_once(isKnown, [] { zip_source_free(zip_source_buffer_create(nullptr, 0, 0, nullptr)); });

    zip_error_t fault;
    zip_error_init(&fault);
    zip_source_t* memory = zip_source_buffer_create(nullptr, 0, 0, &fault);
    zip_t* zip = memory ? zip_open_from_source(memory, ZIP_TRUNCATE, &fault) : nullptr;
    if (!zip) throw Failed(zip_error_strerror(&fault));
    // Closing the archive gives up its hold on the source. This second hold keeps the written
    // bytes alive for reading them back.
    zip_source_keep(memory);
    for (const auto& [name, bytes] : entries) {
        // The last 0 leaves the bytes with the entries. They are not copied, so the entries must
        // stay unchanged until zip_close.
        zip_source_t* content = zip_source_buffer(zip, bytes.data(), bytes.size(), 0);
        const int64_t index = zip_file_add(zip, name.c_str(), content, ZIP_FL_ENC_UTF_8);
        if (index < 0) throw Failed(zip_strerror(zip));
        zip_set_file_compression(zip, uint64_t(index), IsPacked(name) ? ZIP_CM_STORE : ZIP_CM_DEFLATE, 6);
        zip_file_set_dostime(zip, uint64_t(index), 0, SAME_DAY, 0);
    }
    // Only here is the content compressed and written, so most failures show up at this call.
    if (zip_close(zip)) throw Failed(zip_strerror(zip));
    zip_stat_t about;
    zip_source_open(memory);
    zip_source_stat(memory, &about);
    std::string bytes(about.size, '\0');
    const bool whole = zip_source_read(memory, bytes.data(), bytes.size()) == int64_t(bytes.size());
    zip_source_close(memory);
    zip_source_free(memory);
    if (!whole) throw Failed("it cannot be read back");
    return bytes;
}

BundleEntries ReadArchive(const std::string& bytes) {
    zip_error_t fault;
    zip_error_init(&fault);
    zip_source_t* memory = zip_source_buffer_create(bytes.data(), bytes.size(), 0, &fault);
    // An archive that is only read is discarded, not closed, also when an exception leaves the
    // function.
    std::unique_ptr<zip_t, decltype(&zip_discard)> zip(
        memory ? zip_open_from_source(memory, ZIP_RDONLY, &fault) : nullptr, zip_discard);
    if (!zip) throw Failed(zip_error_strerror(&fault));
    BundleEntries entries;
    for (int64_t i = 0; i < zip_get_num_entries(zip.get(), 0); ++i) {
        zip_stat_t about;
        zip_file_t* file = zip_fopen_index(zip.get(), uint64_t(i), 0);
        if (!file || zip_stat_index(zip.get(), uint64_t(i), 0, &about)) throw Failed("an entry is damaged");
        std::string& entry = entries[about.name];
        entry.resize(about.size);
        // A short read counts as damage; the file is closed before that is thrown.
        const bool whole = zip_fread(file, entry.data(), entry.size()) == int64_t(entry.size());
        zip_fclose(file);
        if (!whole) throw Failed("an entry is damaged");
    }
    return entries;
}

/*
 * Reads game assets out of a zip archive held in memory or mapped from a file. Opening checks and
 * lists all entries before anything is unpacked, and a bundle with any fault is refused as a
 * whole. After that the list does not change and is read without a lock, while the zip handle and
 * the maps of shared assets are guarded by the archive's mutex. Templates, sounds and atlases are
 * parsed once and shared through Archive::Shared; scenes, texts and textures are unpacked anew for
 * each call. Once nothing is left to be asked of the archive, it is closed and its bytes are let
 * go.
 */
#include "engine/assets/bundle.h"

#include <zip.h>

#include <array>
#include <mutex>
#include <unordered_map>

#include "engine/draw/picture/atlas.h"
#include "engine/files/mapped_file.h"
#include "engine/log.h"
#include "engine/record/json.h"
#include "engine/sound/sound_clip.h"

namespace {

// No bundle of ours comes near these; an archive that claims more is made to do harm.
constexpr uint64_t MOST_BYTES = 512u << 20;
constexpr int64_t MOST_ENTRIES = 20000;

struct PartFolder {
    std::string_view folder;
    std::string_view ending;
};

// In the order of BundlePart.
constexpr std::array<PartFolder, 6> FOLDERS = {{{"scenes/", ".xml"},
                                                {"templates/", ".xml"},
                                                {"texts/", ""},
                                                {"atlases/", ".json"},
                                                {"sounds/", ".ogg"},
                                                {"textures/", ".webp"}}};

// A texture "sky" is kept as "textures/sky.webp". Has, Shared and the readers must all build names
// this way to find the same entry.
std::string EntryName(BundlePart part, std::string_view name) {
    const PartFolder& place = FOLDERS[size_t(part)];
    return std::string(place.folder) + std::string(name) + std::string(place.ending);
}

// True for "folder/name": nothing that could lead anywhere else.
bool IsPlain(std::string_view entry) {
    // Exactly one slash is allowed, with something on both sides: "scenes/" and "scenes/a/b" are
    // both refused.
    const size_t slash = entry.find('/');
    if (slash == 0 || slash == entry.npos || slash + 1 == entry.size()) return false;
    const std::string_view name = entry.substr(slash + 1);
    if (name.front() == '.' || entry.front() == '.') return false;
    for (char letter : name)
        if (letter == '/' || letter == '\\' || letter == ':' || static_cast<unsigned char>(letter) < ' ')
            return false;
    return true;
}

// One that is damaged leaves its sprites empty, and the others as they are.
TextureRef ReadPage(const std::string& name, std::string file) {
    std::string error;
    TextureRef page = Texture::Read(name, std::move(file), &error);
    if (!page) Log::Warning("The picture ", name, " cannot be read: ", error);
    return page ? page : Texture::Nothing();
}

std::shared_ptr<const Bundle> Refuse(std::string* error, std::string reason) {
    if (error) *error = std::move(reason);
    return nullptr;
}

}  // namespace

struct Bundle::Archive {
    // Keeps alive what the view below points into. The zip reads from those bytes without a copy,
    // so this must outlast it.
    std::shared_ptr<const void> holder;  // of the bytes
    std::string_view bytes;
    std::mutex mutex;
    zip_t* zip = nullptr;
    // From the full name to the index within the zip.
    std::unordered_map<std::string, uint64_t> entries;
    // The map has no order of its own; this keeps that of the archive, which Names passes on.
    std::vector<std::string> order;
    // Read before: layouts are copied often, and atlases and sounds are shared.
    std::unordered_map<std::string, TemplateRef> templates;
    std::unordered_map<std::string, SoundRef> sounds;
    std::unordered_map<std::string, AtlasRef> atlases;
    size_t unread = 0;  // assets that somebody may still ask the archive for

    ~Archive() { Close(); }
    void Close() {
        // The zip goes first, because it still refers to the bytes that the holder releases.
        // Closing twice does no harm, as the pointer is null by then.
        if (zip) zip_discard(zip);
        zip = nullptr;
        bytes = {};
        holder = nullptr;
    }

    // Reads what is not known yet. Nobody waits while that is under way; of two who read the same, the first
    // counts.
    template <class T, class Make>
    std::shared_ptr<const T> Shared(std::unordered_map<std::string, std::shared_ptr<const T>>& known,
                                    BundlePart part, std::string_view name, Make make) {
        // A name that the bundle lacks was never counted as unread, so it must not be subtracted
        // below.
        const bool isHeld = entries.contains(EntryName(part, name));
        std::string key(name);
        {
            std::lock_guard lock(mutex);
            auto found = known.find(key);
            if (found != known.end()) return found->second;
        }
        std::string error;
        // Made without the lock, because ReadEntry takes the same mutex and would otherwise wait
        // for itself. It also lets others fetch known assets during a long parse.
        std::shared_ptr<const T> made = make(error);
        if (!made && !error.empty()) Log::Error("The asset ", name, " is damaged: ", error);
        std::lock_guard lock(mutex);
        // A failure is stored as well: the null is answered from then on, and the asset is neither
        // read nor logged again.
        const auto [entry, isNew] = known.emplace(std::move(key), std::move(made));
        // Only the first to store a key counts it. A slower reader of the same asset may then find
        // the archive closed and come back with null, but it gets the stored one.
        if (isNew && isHeld && --unread == 0) Close();
        return entry->second;
    }

    // Answers what is wrong, or an empty text.
    std::string Open() {
        if (bytes.empty()) return "it is empty";
        zip_error_t fault;
        zip_error_init(&fault);
        // The 0 tells libzip not to free the bytes, which belong to the holder.
        zip_source_t* source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, &fault);
        if (source) zip = zip_open_from_source(source, ZIP_RDONLY | ZIP_CHECKCONS, &fault);
        std::string reason = zip ? "" : zip_error_strerror(&fault);
        // The zip owns its source only after it was opened; after a failure the source is still
        // ours to free.
        if (!zip && source) zip_source_free(source);
        zip_error_fini(&fault);
        return zip ? List() : reason;
    }

    std::string List() {
        const int64_t count = zip_get_num_entries(zip, 0);
        if (count > MOST_ENTRIES) return "it has too many entries";
        uint64_t total = 0;
        for (int64_t i = 0; i < count; ++i) {
            zip_stat_t about;
            if (zip_stat_index(zip, i, 0, &about) || !(about.valid & ZIP_STAT_NAME) ||
                !(about.valid & ZIP_STAT_SIZE))
                return "an entry cannot be read";
            if (!IsPlain(about.name)) return "it has an entry with a forbidden name";
            // The size is tested before it is added, so the sum cannot overflow. Two entries of
            // 300 MiB each pass the first test, but together they exceed the 512 MiB.
            if (about.size > MOST_BYTES || (total += about.size) > MOST_BYTES)
                return "it claims to be too large";
            // With two of one name, it would be unclear which one a lookup means.
            if (!entries.emplace(about.name, i).second) return "it has two entries of one name";
            order.push_back(about.name);
        }
        return "";
    }
};

Bundle::Bundle() : archive_(std::make_unique<Archive>()) {}
Bundle::~Bundle() = default;

std::shared_ptr<const Bundle> Bundle::Open(const std::string& path, std::string* error) {
    const auto file = MappedFile::Open(path);
    return file ? Read(file, error) : Refuse(error, "there is no file " + path);
}

std::shared_ptr<const Bundle> Bundle::Read(std::string bytes, std::string* error) {
    // The text is moved to its final place before a view of it is taken; a view of the parameter
    // would not outlive this call.
    const auto held = std::make_shared<const std::string>(std::move(bytes));
    return Read(held, *held, error);
}

std::shared_ptr<const Bundle> Bundle::Read(std::shared_ptr<const MappedFile> file, std::string* error) {
    // Taken before the call, because the move in the argument list could empty the pointer first.
    const std::string_view bytes = file->Bytes();
    return Read(std::move(file), bytes, error);
}

std::shared_ptr<const Bundle> Bundle::Read(std::shared_ptr<const void> holder, std::string_view bytes,
                                           std::string* error) {
    std::shared_ptr<Bundle> bundle(new Bundle);
    bundle->archive_->holder = std::move(holder);
    bundle->archive_->bytes = bytes;
    std::string fault = bundle->archive_->Open();
    if (!fault.empty()) return Refuse(error, std::move(fault));
    // Needs the finished list of entries. Scenes, texts and textures are counted too but never
    // subtracted, since they may be asked for again: a bundle with even one of them keeps its
    // archive open. Pages of atlases lie outside these folders and do not count.
    for (size_t part = 0; part < FOLDERS.size(); ++part)
        bundle->archive_->unread += bundle->Names(BundlePart(part)).size();
    return bundle;
}

bool Bundle::Has(BundlePart part, std::string_view name) const {
    return archive_->entries.contains(EntryName(part, name));
}

std::vector<std::string> Bundle::Names(BundlePart part) const {
    const auto& [folder, ending] = FOLDERS[size_t(part)];
    std::vector<std::string> names;
    // "sounds/hit.ogg" gives "hit". An entry in the folder with another ending is passed over.
    for (const std::string& entry : archive_->order)
        if (entry.starts_with(folder) && entry.ends_with(ending))
            names.push_back(entry.substr(folder.size(), entry.size() - folder.size() - ending.size()));
    return names;
}

std::optional<std::string> Bundle::ReadEntry(const std::string& entry) const {
    auto found = archive_->entries.find(entry);
    if (found == archive_->entries.end()) return std::nullopt;
    // Held during the whole unpacking, since all readers share one zip handle.
    std::lock_guard lock(archive_->mutex);
    if (!archive_->zip) return std::nullopt;  // somebody else has just read it
    zip_stat_t about;
    zip_file_t* file = zip_fopen_index(archive_->zip, found->second, 0);
    if (!file || zip_stat_index(archive_->zip, found->second, 0, &about)) {
        Log::Error("The bundle entry ", entry, " cannot be read: ", zip_strerror(archive_->zip));
        if (file) zip_fclose(file);
        return std::nullopt;
    }
    // One byte more than it claims: only a read beyond the end checks the sum and unmasks a wrong size.
    std::string bytes(about.size + 1, '\0');
    uint64_t done = 0;
    int64_t got = 0;
    while (done < bytes.size() && (got = zip_fread(file, bytes.data() + done, bytes.size() - done)) > 0)
        done += got;
    zip_fclose(file);
    // An entry longer than it claims fills the extra byte, so the loop stops with a positive
    // count; a shorter one ends early, and a failed read gives a negative count.
    if (got != 0 || done != about.size) {
        Log::Error("The bundle entry ", entry, " is damaged");
        return std::nullopt;
    }
    bytes.resize(done);
    return bytes;
}

TemplateRef Bundle::ReadScene(std::string_view name) const {
    std::optional<std::string> text = ReadEntry(EntryName(BundlePart::Scene, name));
    std::string error;
    TemplateRef scene = text ? Template::Read(*text, std::string(name), &error) : nullptr;
    // Logged only if the text was there; a missing scene is just null.
    if (text && !scene) Log::Error("The scene ", name, " is damaged: ", error);
    return scene;
}

TemplateRef Bundle::ReadTemplate(std::string_view name) const {
    return archive_->Shared(archive_->templates, BundlePart::Template, name, [&](std::string& error) {
        // For a missing entry the error stays empty, so Shared logs nothing for it.
        std::optional<std::string> text = ReadEntry(EntryName(BundlePart::Template, name));
        return text ? Template::Read(*text, std::string(name), &error) : nullptr;
    });
}

std::optional<std::string> Bundle::ReadText(std::string_view name) const {
    return ReadEntry(EntryName(BundlePart::Text, name));
}

SoundRef Bundle::ReadSound(std::string_view name) const {
    return archive_->Shared(archive_->sounds, BundlePart::Sound, name, [&](std::string& error) {
        std::optional<std::string> bytes = ReadEntry(EntryName(BundlePart::Sound, name));
        return bytes ? SoundClip::Read(std::move(*bytes), std::string(name), &error) : nullptr;
    });
}

void Bundle::MakeReady() const {
    // The results can be dropped, because the archive's maps keep them. Later calls then find them
    // without unpacking, and a bundle of nothing but sounds and atlases closes its archive at the
    // end of this.
    for (const std::string& name : Names(BundlePart::Sound)) ReadSound(name);
    for (const std::string& name : Names(BundlePart::Atlas)) ReadAtlas(name);
}

std::optional<std::string> Bundle::ReadTexture(std::string_view name) const {
    return ReadEntry(EntryName(BundlePart::Texture, name));
}

AtlasRef Bundle::ReadAtlas(std::string_view name) const {
    return archive_->Shared(archive_->atlases, BundlePart::Atlas, name, [&](std::string& error) -> AtlasRef {
        std::optional<std::string> text = ReadEntry(EntryName(BundlePart::Atlas, name));
        AtlasSheet sheet;
        if (!text || !ReadJson(*text, sheet, &error)) return nullptr;
        std::vector<TextureRef> pages;
        // The pages are numbered from 0 without gaps: an atlas "ui" takes "pages/ui.0.webp", then
        // "pages/ui.1.webp", and stops at the first number that is not listed.
        for (;;) {
            const std::string page = std::string(name) + "." + std::to_string(pages.size());
            const std::string entry = "pages/" + page + ".webp";
            if (!archive_->entries.contains(entry)) break;
            pages.push_back(ReadPage(page, ReadEntry(entry).value_or("")));
        }
        return Atlas::Make(std::string(name), std::move(pages), sheet);
    });
}

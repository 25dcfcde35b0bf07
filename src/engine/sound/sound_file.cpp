/*
 * Decodes an Ogg file in memory with libsndfile, which reaches the bytes through callbacks. Open
 * refuses what is incomplete or has impossible figures and looks for a loop; after that Read
 * delivers 16-bit frames from any place. Only a view of the bytes is kept, so they must outlive
 * the SoundFile. There is one read position and one scratch buffer, so two calls of Read on the
 * same object must not overlap.
 */
#include "engine/sound/sound_file.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <vector>

namespace {

constexpr sf_count_t LONGEST = 60 * 60 * 48000;  // an hour; more is a size that lies

// A file that was cut plays without a fault, only shorter. The last page of a whole one says that it is the
// last.
bool IsWhole(std::string_view ogg) {
    // Places in the header of an Ogg page. The byte at PIECES counts the lengths that follow it,
    // one byte each, and after them comes the data.
    constexpr size_t FLAGS = 5, PIECES = 26;
    constexpr int LAST_PAGE = 4;
    const size_t page = ogg.rfind("OggS");
    if (page == ogg.npos || ogg.size() < page + PIECES + 1) return false;
    const size_t count = static_cast<uint8_t>(ogg[page + PIECES]);
    size_t end = page + PIECES + 1 + count;
    if (ogg.size() < end) return false;
    // The lengths add up to the end of the page: with two pieces of 255 and 10 bytes it lies 27 +
    // 2 + 265 = 294 bytes behind the page's start.
    for (size_t i = 0; i < count; ++i) end += static_cast<uint8_t>(ogg[page + PIECES + 1 + i]);
    // The page must end exactly where the bytes do, so a single byte more or less is refused too.
    return ogg.size() == end && ogg[page + FLAGS] & LAST_PAGE;
}

}  // namespace

// The library holds the address of this object as its user pointer, so it must not move once it is
// open; SoundFile therefore keeps it behind a unique_ptr.
struct SoundFile::Decoder {
    std::string_view bytes;
    sf_count_t at = 0;  // in the bytes
    SF_INFO about = {};
    SNDFILE* file = nullptr;
    int loopStart = 0, loopEnd = 0;
    sf_count_t next = 0;  // the frame that comes without seeking
    std::vector<float> decoded;

    ~Decoder() { sf_close(file); }

    // Answers null when all is well, otherwise the reason. The checks of the plain bytes come
    // first, so the library is not asked about a file that is cut.
    const char* Open() {
        if (!bytes.starts_with("OggS")) return "it is no Ogg file";
        if (!IsWhole(bytes)) return "it is cut short";
        SF_VIRTUAL_IO access = {Length, Seek, Read, nullptr, [](void* user) { return Of(user).at; }};
        file = sf_open_virtual(&access, SFM_READ, &about, this);
        if (!file) return sf_strerror(nullptr);
        if (about.channels < 1 || about.channels > 2) return "it has neither one channel nor two";
        // LONGEST is 172,800,000 frames, which also keeps the count within an int, as Frames and
        // the loop need it.
        if (about.frames < 1 || about.frames > LONGEST || about.samplerate < 1)
            return "it has an impossible length";
        loopEnd = static_cast<int>(about.frames);
        const char* comment = sf_get_string(file, SF_STR_COMMENT);
        int start = 0, end = 0;
        // A comment "loop 1000 90000" sets the loop to these frames. If the numbers are out of
        // order or reach beyond the file, they are ignored and the loop stays the whole file.
        if (comment && std::sscanf(comment, "loop %d %d", &start, &end) == 2 && start >= 0 && start < end &&
            end <= about.frames) {
            loopStart = start;
            loopEnd = end;
        }
        return nullptr;
    }

    static Decoder& Of(void* user) { return *static_cast<Decoder*>(user); }
    static sf_count_t Length(void* user) { return static_cast<sf_count_t>(Of(user).bytes.size()); }
    static sf_count_t Seek(sf_count_t offset, int whence, void* user) {
        Decoder& self = Of(user);
        const sf_count_t from = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? self.at : Length(user);
        return self.at = std::clamp<sf_count_t>(from + offset, 0, Length(user));
    }
    static sf_count_t Read(void* into, sf_count_t count, void* user) {
        Decoder& self = Of(user);
        count = std::clamp<sf_count_t>(count, 0, Length(user) - self.at);
        std::memcpy(into, self.bytes.data() + self.at, static_cast<size_t>(count));
        self.at += count;
        return count;
    }
};

SoundFile::SoundFile(std::unique_ptr<Decoder> decoder) : decoder_(std::move(decoder)) {}
SoundFile::~SoundFile() = default;

std::unique_ptr<SoundFile> SoundFile::Open(std::string_view bytes, std::string* error) {
    auto decoder = std::make_unique<Decoder>();
    decoder->bytes = bytes;
    if (const char* fault = decoder->Open()) {
        if (error) *error = fault;
        return nullptr;
    }
    return std::unique_ptr<SoundFile>(new SoundFile(std::move(decoder)));
}

int SoundFile::Channels() const {
    return decoder_->about.channels;
}
int SoundFile::Rate() const {
    return decoder_->about.samplerate;
}
int SoundFile::Frames() const {
    return static_cast<int>(decoder_->about.frames);
}
int SoundFile::LoopStart() const {
    return decoder_->loopStart;
}
int SoundFile::LoopEnd() const {
    return decoder_->loopEnd;
}

int SoundFile::Read(int first, std::span<int16_t> samples) {
    Decoder& from = *decoder_;
    // Reading straight on needs no seek; only a jump, such as the return to a loop's start, does.
    // A seek that fails counts as no frames.
    if (first != from.next && sf_seek(from.file, first, SEEK_SET) != first) return 0;
    from.decoded.resize(samples.size());
    // The span counts samples but the library counts frames: room for 1000 stereo samples asks for
    // 500 frames.
    const sf_count_t count =
        sf_readf_float(from.file, from.decoded.data(), sf_count_t(samples.size()) / from.about.channels);
    from.next = first + count;
    // Decoded sound may swing a little beyond what was recorded.
    std::transform(from.decoded.begin(), from.decoded.begin() + count * from.about.channels, samples.begin(),
                   [](float sample) { return int16_t(std::lrint(std::clamp(sample, -1.0f, 1.0f) * 32767)); });
    // When there were fewer frames than asked for, the rest of `samples` is left as it was.
    return static_cast<int>(count);
}

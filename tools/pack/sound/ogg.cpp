/*
 * Encodes stereo samples as Ogg Vorbis into a string in memory. libsndfile writes through
 * callbacks that append to the string, and closing the file puts out the last pages. Only then can
 * NumberStream go over the finished pages and give them a fixed stream number.
 */
#include "tools/pack/sound/ogg.h"

#include <ogg/ogg.h>
#include <sndfile.h>

#include <algorithm>
#include <stdexcept>

namespace {

constexpr double QUALITY = 0.1;  // about 9 KB a second

std::string& Bytes(void* user) {
    return *static_cast<std::string*>(user);
}

sf_count_t Length(void* user) {
    return sf_count_t(Bytes(user).size());
}

sf_count_t Write(const void* from, sf_count_t count, void* user) {
    // Appends wherever the library believes it is, which needs a format that is written from front
    // to back.
    Bytes(user).append(static_cast<const char*>(from), size_t(count));
    return count;
}

// The library draws the number of a file's stream by lot.
void NumberStream(std::string& file) {
    constexpr size_t HEAD = 27, NUMBER = 14;
    for (size_t at = 0; at + HEAD <= file.size();) {
        auto* page = reinterpret_cast<unsigned char*>(file.data() + at);
        const long head = long(HEAD) + page[HEAD - 1];
        long body = 0;
        // The table after the head holds the sizes of the body's pieces: entries of 255, 255 and
        // 10 make a head of 30 bytes and a body of 520, so the next page starts 550 further on.
        for (long i = HEAD; i < head; ++i) body += page[i];
        std::fill_n(page + NUMBER, 4, 0);
        ogg_page whole{page, head, page + head, body};
        // The checksum covers the number too; with the old one a decoder would drop the page.
        ogg_page_checksum_set(&whole);
        at += size_t(head + body);
    }
}

}  // namespace

std::string WriteOgg(const std::vector<float>& samples, int rate, const std::string& comment) {
    std::string bytes;
    SF_VIRTUAL_IO access = {Length, [](sf_count_t, int, void* user) { return Length(user); }, nullptr, Write,
                            Length};
    SF_INFO about = {};
    about.samplerate = rate;
    about.channels = 2;
    about.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    SNDFILE* file = sf_open_virtual(&access, SFM_WRITE, &about, &bytes);
    if (!file) throw std::runtime_error(sf_strerror(nullptr));
    double quality = QUALITY;
    // Must be set before the first samples are written.
    sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    if (!comment.empty()) sf_set_string(file, SF_STR_COMMENT, comment.c_str());
    // The encoder keeps all that it gets at once on its stack.
    constexpr sf_count_t PIECE = 4096;
    const sf_count_t count = sf_count_t(samples.size() / 2);
    sf_count_t done = 0;
    while (done < count) {
        const sf_count_t next = std::min(PIECE, count - done);
        if (sf_writef_float(file, samples.data() + 2 * done, next) != next) break;
        done += next;
    }
    // sf_close comes first in the condition, so the file is also closed after a failed write.
    if (sf_close(file) || done < count) throw std::runtime_error("the sound could not be written");
    NumberStream(bytes);
    return bytes;
}

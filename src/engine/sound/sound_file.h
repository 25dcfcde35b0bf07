#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>

// An Ogg Vorbis file in memory, decoded from any place on. Its bytes stay with the caller.
class SoundFile {
public:
    // Null for what is damaged, cut short or no such file, with the reason in `error`.
    static std::unique_ptr<SoundFile> Open(std::string_view bytes, std::string* error = nullptr);
    ~SoundFile();

    int Channels() const;  // 1 or 2
    int Rate() const;      // frames a second; a frame has one sample for each channel
    int Frames() const;
    // Music returns from the end of its loop to the start of it. Without one the loop is the whole file.
    int LoopStart() const;
    int LoopEnd() const;

    // Fills `samples` with the frames from `first` on; answers how many frames there were.
    int Read(int first, std::span<int16_t> samples);

private:
    struct Decoder;
    explicit SoundFile(std::unique_ptr<Decoder> decoder);
    std::unique_ptr<Decoder> decoder_;
};

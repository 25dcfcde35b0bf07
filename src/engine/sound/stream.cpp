/*
 * Feeds music to an OpenAL source in short decoded pieces. Each SoundStream shares a Road with a
 * common list; FeedAll goes through a copy of that list, and each Road decodes until enough is
 * waiting. No call of the stream's owner takes `decoding`, so none of them waits for a piece to be
 * decoded. The shared pointer keeps a Road alive when its stream is destroyed in the middle of a
 * feed, and `ended` then makes the feed drop its piece.
 */
#include "engine/sound/stream.h"

#include <AL/al.h>

#include <algorithm>
#include <deque>
#include <mutex>
#include <optional>

#include "engine/log.h"
#include "engine/sound/output.h"

namespace {

constexpr float PIECE = 0.25f, AHEAD = 1;  // seconds

std::mutex& ListMutex() {
    static auto& mutex = *new std::mutex;
    return mutex;
}

}  // namespace

// Decoding takes its time, so nobody waits for it: the mutex is free meanwhile, and what comes too late is
// dropped.
struct SoundStream::Road {
    struct Piece {
        ALuint buffer;
        int first, count;  // frames of the clip
    };

    const unsigned source;
    const SoundRef clip;

    // Of the thread that decodes.
    std::mutex decoding;
    std::unique_ptr<SoundFile> file;
    std::vector<int16_t> samples;

    // Of both threads.
    std::mutex mutex;
    bool loop = false;
    bool ended = false;
    int next = 0;               // the frame that is decoded next
    // Begins at 1 because the length is unknown until the first Feed: with `next` at 0 the music
    // does not count as all decoded, and IsPlaying is true from the start.
    int end = 1;                // behind the last one
    std::deque<Piece> waiting;  // the first one plays

    Road(unsigned source, SoundRef clip, bool loop) : source(source), clip(std::move(clip)), loop(loop) {}

    bool IsAllDecoded() const { return next >= end && !loop; }
    bool IsSourcePlaying() const {
        ALint state = 0;
        alGetSourcei(source, AL_SOURCE_STATE, &state);
        return state == AL_PLAYING;
    }

    // A source gives its buffers back in the order in which they were queued, so the front of
    // `waiting` is the right one each time. The caller holds `mutex`.
    void TakeBackPlayed() {
        ALint played = 0;
        for (alGetSourcei(source, AL_BUFFERS_PROCESSED, &played); played > 0 && !waiting.empty(); --played) {
            alSourceUnqueueBuffers(source, 1, &waiting.front().buffer);
            alDeleteBuffers(1, &waiting.front().buffer);
            waiting.pop_front();
        }
    }

    // The place of the next piece; none when enough is waiting.
    std::optional<Piece> Want() {
        std::lock_guard lock(mutex);
        if (ended) return std::nullopt;
        TakeBackPlayed();
        int ahead = 0;
        // The piece that plays counts in full, however much of it has been heard.
        for (const Piece& piece : waiting) ahead += piece.count;
        if (IsAllDecoded() || float(ahead) >= AHEAD * float(file->Rate())) return std::nullopt;
        // With a loop from 1000 to 90000 at 44100 frames a second, a piece has at most 11025
        // frames. The one that begins at 88200 is cut to 1800, and the next begins at 1000.
        if (loop && next >= file->LoopEnd()) next = file->LoopStart();
        const int last = loop ? file->LoopEnd() : end;
        return Piece{0, next, std::min(last - next, int(PIECE * float(file->Rate())))};
    }

    void Queue(Piece piece) {
        std::lock_guard lock(mutex);
        // Asked again, because the mutex was free while the piece was decoded and End may have
        // come in between.
        if (ended) return;
        // Nothing could be read here, and Want would ask for the same place without end. Giving up
        // the loop and moving to the end stops that, while the pieces already queued still play.
        if (piece.count == 0) {
            Log::Error("The music ", clip->Name(), " is damaged");
            loop = false;
            next = end;
            return;
        }
        TakeBackPlayed();  // a source that ran dry would play them again
        // Moves on by what was really read, so after a short read the next piece begins where this
        // one stopped.
        next = piece.first + piece.count;
        alGenBuffers(1, &piece.buffer);
        alBufferData(piece.buffer, file->Channels() == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16,
                     samples.data(), ALsizei(size_t(piece.count) * file->Channels() * sizeof(int16_t)),
                     file->Rate());
        alSourceQueueBuffers(source, 1, &piece.buffer);
        waiting.push_back(piece);
        // True for the first piece, and again whenever the source ran out before new music came.
        if (!IsSourcePlaying()) alSourcePlay(source);
    }

    void Feed() {
        std::lock_guard lock(decoding);
        if (!file) {
            file = clip->Decode();
            // Opening the file is done without `mutex`; only its outcome is entered under it.
            std::lock_guard opening(mutex);
            end = file ? file->Frames() : 0;
            if (!file) ended = true;
        }
        while (auto piece = file ? Want() : std::nullopt) {
            samples.resize(size_t(piece->count) * file->Channels());
            piece->count = file->Read(piece->first, samples);
            Queue(*piece);
        }
    }

    void End() {
        std::lock_guard lock(mutex);
        ended = true;
        // The order matters: a stopped source lets go of its queue when its buffer is set to 0,
        // and OpenAL refuses to delete a buffer that is still queued.
        alSourceStop(source);
        alSourcei(source, AL_BUFFER, 0);
        for (const Piece& piece : waiting) alDeleteBuffers(1, &piece.buffer);
        waiting.clear();
    }
};

std::vector<std::shared_ptr<SoundStream::Road>>& SoundStream::All() {
    static auto& all = *new std::vector<std::shared_ptr<Road>>;
    return all;
}

SoundStream::SoundStream(unsigned source, SoundRef clip, bool loop)
    : road_(std::make_shared<Road>(source, std::move(clip), loop)) {
    {
        std::lock_guard lock(ListMutex());
        All().push_back(road_);
    }
    // Comes after the entry in the list, so that the thread finds the new music when it wakes.
    SoundOutput::Wake();
}

SoundStream::~SoundStream() {
    road_->End();
    std::lock_guard lock(ListMutex());
    std::erase(All(), road_);
}

void SoundStream::SetLoop(bool loop) {
    std::lock_guard lock(road_->mutex);
    road_->loop = loop;
}

bool SoundStream::IsPlaying() const {
    std::lock_guard lock(road_->mutex);
    // A source that ran dry for a moment still counts as playing while there is more to decode.
    return !road_->ended && (!road_->IsAllDecoded() || road_->IsSourcePlaying());
}

int SoundStream::Position() const {
    std::lock_guard lock(road_->mutex);
    ALint offset = 0;
    alGetSourcei(road_->source, AL_SAMPLE_OFFSET, &offset);
    // The offset counts from the first buffer in the queue, including those played but not yet
    // taken back. With pieces of 11025 frames, offset 12000 lies 975 frames into the second one;
    // in a loop that piece may begin at an earlier frame than the first.
    for (const Road::Piece& piece : road_->waiting) {
        if (offset < piece.count) return piece.first + offset;
        offset -= piece.count;
    }
    return 0;
}

void SoundStream::FeedAll() {
    std::vector<std::shared_ptr<Road>> all;
    {
        // Copied so that ListMutex is free during the decoding, and streams can be made and
        // destroyed meanwhile.
        std::lock_guard lock(ListMutex());
        all = All();
    }
    for (const auto& road : all) road->Feed();
}

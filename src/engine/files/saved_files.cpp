/*
 * Hands contents to one background thread that writes them in turn. A file moves from waiting_ to
 * underWay_ and is then done, or kept in refused_ if the device did not take it; Read looks in
 * these three before it looks on the device. One mutex guards them, and changed_ wakes the thread
 * as well as those who wait in Finish.
 */
#include "engine/files/saved_files.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <thread>
#include <utility>

#include "engine/files/files.h"
#include "engine/log.h"
#include "engine/text/replace.h"

namespace {

class Writer {
public:
    struct File {
        std::string path, content, shownPath;
    };

    // Work returns only when nothing is waiting, so the join lasts until the queue is empty.
    ~Writer() {
        {
            std::lock_guard lock(mutex_);
            isEnding_ = true;
        }
        changed_.notify_all();
        thread_.join();
    }

    void Add(File file) {
        std::lock_guard lock(mutex_);
        // Otherwise TryAgain could bring the older content back.
        refused_.erase(file.path);
        // Only the last one may be replaced. With A and B waiting, a new A goes behind B; in the
        // old place of A it would reach the device before B.
        if (!waiting_.empty() && waiting_.back().path == file.path)
            waiting_.back() = std::move(file);
        else
            waiting_.push_back(std::move(file));
        changed_.notify_all();
    }

    // What the device does not have yet.
    std::optional<std::string> Find(const std::string& path) {
        std::lock_guard lock(mutex_);
        // From the newest content to the oldest: the queue from its back, then the file being
        // written, then the refused one.
        for (auto file = waiting_.rbegin(); file != waiting_.rend(); ++file)
            if (file->path == path) return file->content;
        if (underWay_ && underWay_->path == path) return underWay_->content;
        const auto refused = refused_.find(path);
        return refused == refused_.end() ? std::nullopt : std::optional(refused->second.content);
    }

    void Finish() {
        std::unique_lock lock(mutex_);
        // A refused file ends the wait too, as it is neither waiting nor under way.
        changed_.wait(lock, [this] { return waiting_.empty() && !underWay_; });
    }

    void TryAgain() {
        std::lock_guard lock(mutex_);
        for (auto& [path, file] : std::exchange(refused_, {})) waiting_.push_front(std::move(file));
        changed_.notify_all();
    }

private:
    void Work() {
        std::unique_lock lock(mutex_);
        while (true) {
            changed_.wait(lock, [this] { return isEnding_ || !waiting_.empty(); });
            if (waiting_.empty()) return;
            underWay_ = std::move(waiting_.front());
            waiting_.pop_front();
            const bool isLogged = !isEnding_;  // the log ends with the program
            // Add and Find go on during the slow part.
            lock.unlock();
            const bool isWritten = Write(*underWay_, isLogged);
            lock.lock();
            File file = *std::exchange(underWay_, std::nullopt);
            // If newer content is waiting already, the refused one is dropped.
            const bool isOutdated = std::ranges::find(waiting_, file.path, &File::path) != waiting_.end();
            if (!isWritten && !isOutdated) refused_[file.path] = std::move(file);
            changed_.notify_all();
        }
    }

    static bool Write(const File& file, bool isLogged) {
        std::string error;
        // A file that already has this content is not written again.
        if (ReadWholeFile(file.path) == file.content || WriteWholeFile(file.path, file.content, &error))
            return true;
        ReplaceAll(error, file.path, file.shownPath);
        if (isLogged) Log::Error("SaveFile - ", error);
        return false;
    }

    std::mutex mutex_;
    std::condition_variable changed_;
    std::deque<File> waiting_;
    std::optional<File> underWay_;  // changed only by the thread
    std::map<std::string, File> refused_;
    bool isEnding_ = false;
    // Declared last, so that all other members exist when the thread starts to use them.
    std::thread thread_{&Writer::Work, this};
};

Writer& TheWriter() {
    static Writer writer;
    return writer;
}

}  // namespace

namespace SavedFiles {

void Write(const std::string& path, std::string content, std::string shownPath) {
    TheWriter().Add({path, std::move(content), std::move(shownPath)});
}

std::optional<std::string> Read(const std::string& path) {
    auto content = TheWriter().Find(path);
    return content ? content : ReadWholeFile(path);
}

void Finish() {
    TheWriter().Finish();
}

void TryAgain() {
    TheWriter().TryAgain();
}

}  // namespace SavedFiles

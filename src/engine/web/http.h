#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/scene/tasks/task.h"
#include "engine/web/certificates.h"

enum class HttpError {
    None,
    Address,      // not http or https, or no address at all
    Connection,   // no such host, refused, unreachable
    Certificate,  // the server could not prove who it is
    TimedOut,
    Interrupted,  // the connection broke before the answer was whole
    TooLarge,
    Redirects,  // sent on too often, or to somewhere not allowed
    Status,     // a whole answer, but its code says failure (400 and above)
    Aborted,
};

struct HttpAnswer {
    HttpError error = HttpError::None;
    std::string errorText;
    int code = 0;  // 0 without an answer
    std::string body;
    std::vector<std::pair<std::string, std::string>> headers;

    bool Ok() const { return error == HttpError::None; }
    // Whoever answers has nothing at that address.
    bool IsMissing() const {
        return error == HttpError::Status && (code == 403 || code == 404 || code == 410);
    }
    // The value of a header in any spelling of its name, or an empty text.
    std::string_view Header(std::string_view name) const;
};

struct HttpOptions {    // stays plain: braces in a wait (co_await) bear nothing that must be destroyed
    float timeout = 0;  // seconds for the whole exchange; 0 for none
    int64_t maxBytes = 256ll << 20;  // of the body
};

using HttpForm = std::vector<std::pair<std::string, std::string>>;

// One exchange with a web server. It runs beside the game and shows its result at the start of a frame.
// In a task:
//     HttpAnswer answer = co_await Http::Get(address, {.timeout = 30});
// or, to show the progress:
//     Http request = Http::Get(address);
//     while (!request.IsDone()) { bar = request.Progress(); co_await NextFrame(); }
// Letting go of the object aborts it, so an ended task leaves nothing behind.
class Http {
public:
    static Http Get(std::string address, HttpOptions options = {});
    static Http Head(std::string address, HttpOptions options = {});
    // The fields are sent URL-encoded. In a task give the request a name before waiting for it: the
    // compiler cannot carry a braced list through a wait.
    static Http Post(std::string address, const HttpForm& form, HttpOptions options = {});

    Http() = default;
    Http(Http&&) noexcept = default;
    Http& operator=(Http&&) noexcept;
    ~Http();

    bool IsDone() const;  // also true when there is no request
    void Abort();
    float Progress() const;  // 0 to 1; 0 while the size is unknown
    // Empty until done.
    const HttpAnswer& Answer() const;

    // Waiting for a request that is kept leaves the answer with it; else the answer is handed over.
    template <class Result>
    struct Waiting : WaitUntil {
        explicit Waiting(Http& request) : WaitUntil{[&request] { return request.IsDone(); }}, http(request) {}
        Result await_resume() const { return std::forward<Result>(http.Result()); }
        Http& http;
    };
    Waiting<const HttpAnswer&> operator co_await() & { return Waiting<const HttpAnswer&>(*this); }
    Waiting<HttpAnswer> operator co_await() && { return Waiting<HttpAnswer>(*this); }

    // Seconds to connect, and without a word from the server, after which an exchange has timed out.
    static inline long longestSilence = 20;

    // Moves all exchanges on. Each frame does it; a program without frames calls it by itself.
    static void Poll();
    static bool IsAnyRunning();

    struct Exchange;

private:
    explicit Http(std::shared_ptr<Exchange> exchange);
    HttpAnswer& Result() const;
    std::shared_ptr<Exchange> exchange_;
};

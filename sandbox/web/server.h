#pragma once

#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

using WebFields = std::vector<std::pair<std::string, std::string>>;

struct WebRequest {
    std::string method;
    std::string path;   // decoded, without the query
    std::string query;  // as sent, without "?"
    WebFields headers;
    WebFields form;  // decoded fields of a form body
    std::string body;

    std::string_view Header(std::string_view name) const;
    std::string_view Field(std::string_view name) const;  // of the form
};

struct WebAnswer {
    int status = 200;
    std::string body = {};
    std::string type = "text/plain; charset=utf-8";
    WebFields headers = {};
};

// One web-socket connection, as its server sees it. May be kept; calls on an ended one do nothing.
class WebPeer {
public:
    virtual ~WebPeer() = default;
    virtual void Send(std::string text) = 0;
    virtual void Close(int code = 1000, std::string reason = "") = 0;
    // Ends the connection without a word.
    virtual void Drop() = 0;
    virtual const std::string& Path() const = 0;
};
using WebPeerRef = std::shared_ptr<WebPeer>;

// A small web server for one machine. It listens on a free port of the loop-back address from the moment
// it is made, and answers as soon as Start or Run drives it:
//
//     WebServer server([](const WebRequest& request) { return WebAnswer{.body = "Hello"}; });
//     server.Start();
//     Http::Get(server.Address() + "/greeting");
//
// Handler and socket calls run one at a time, on the thread that drives the server.
class WebServer {
public:
    using Handler = std::function<WebAnswer(const WebRequest&)>;
    struct Sockets {
        std::function<void(const WebPeerRef&)> connected;
        std::function<void(const WebPeerRef&, const std::string& text)> received;
        std::function<void(const WebPeerRef&)> ended;
    };

    explicit WebServer(Handler handler, int port = 0);
    WebServer(Handler handler, Sockets sockets, int port = 0);
    ~WebServer();
    WebServer(const WebServer&) = delete;
    WebServer& operator=(const WebServer&) = delete;

    int Port() const;
    std::string Address() const;        // http://127.0.0.1:PORT
    std::string SocketAddress() const;  // ws://127.0.0.1:PORT

    void Start();  // on a thread of its own
    void Run();    // on the caller's thread, until Stop
    void Stop();
    // Runs work between two requests, from any thread.
    void Post(std::function<void()> work);

    // What shall go wrong with the next answers.
    struct Trouble {
        enum Kind {
            Refuse,   // answered with `status`; the handler does not see the request
            Delay,    // handled at once, answered after `seconds`, so many `bytes` in each further one
            Drop,     // handled, but the connection ends without an answer
            Cut,      // the connection ends in the middle of the body
            Garble,   // the body arrives damaged
            Silence,  // handled, and answered only when the troubles are forgotten
        };
        static constexpr int ALWAYS = std::numeric_limits<int>::max();  // until they are forgotten
        Kind kind = Refuse;
        int count = 1;
        int status = 503;
        float seconds = 0;
        int bytes = 0;          // 0: all at once
        std::string path = {};  // only requests whose path begins so
    };
    // Troubles wait their turn: the first that fits a request applies to it.
    void Expect(Trouble trouble);
    void ForgetTroubles();
    // Asked for each request for which none is planned, on the thread that drives the server.
    using Chance = std::function<std::optional<Trouble>(const WebRequest&)>;
    void SetChance(Chance chance);

    // The web sockets of now die without a word to either side, as in a night's sleep. Only while it runs.
    void LoseSockets();

    // The requests so far, refused ones included.
    std::vector<WebRequest> Journal() const;
    void ClearJournal();

    struct Engine;

private:
    std::unique_ptr<Engine> engine_;
};

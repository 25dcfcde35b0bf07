/*
 * Serves HTTP and web sockets on the loopback address and can spoil its answers on purpose. The
 * Engine accepts sockets and gives each to a Visitor, which reads a request, asks the Engine for
 * trouble, calls the handler, writes the answer and perhaps reads again; an upgrade hands the
 * socket on to a Peer. Connections are kept alive by their pending operations, as the Engine holds
 * only weak pointers. They are worked on by the thread that runs the io_context, to which other
 * threads post; the mutex guards journal, troubles and chance.
 */
#include "sandbox/web/server.h"

#include <atomic>
#include <boost/asio.hpp>
#include <boost/beast.hpp>
#include <deque>
#include <future>
#include <mutex>
#include <optional>
#include <thread>

#include "engine/log.h"
#include "engine/text/ascii.h"

namespace net = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using Tcp = net::ip::tcp;
using Failure = beast::error_code;

namespace {

// A connection that must end when the server stops.
class Connection {
public:
    virtual ~Connection() = default;
    virtual void End() = 0;
    // Empty by default, like the next one: only web sockets get lost, and only HTTP answers are
    // held back.
    virtual void Lose() {}
    virtual void BreakSilence() {}
};

// The first field of that name wins. A missing one cannot be told from an empty one.
std::string_view FieldOf(const WebFields& fields, std::string_view name) {
    for (const auto& [each, value] : fields)
        if (SameIgnoringCase(each, name)) return value;
    return "";
}

std::string UrlDecode(std::string_view text, bool isForm) {
    std::string decoded;
    for (size_t i = 0; i < text.size(); ++i) {
        auto digit = [&](size_t at) {
            // Setting bit 0x20 turns "A" to "F" into small letters and leaves the digits as they
            // are. Past the end, or for another character, the result is -1.
            size_t value = at < text.size() ? std::string_view("0123456789abcdef").find(text[at] | 0x20) : 16;
            return value < 16 ? static_cast<int>(value) : -1;
        };
        // "%4A" becomes 4 << 4 | 10 = 74, the letter J. A "%" without two hex digits after it is
        // copied as it is.
        if (text[i] == '%' && digit(i + 1) >= 0 && digit(i + 2) >= 0) {
            decoded += static_cast<char>(digit(i + 1) << 4 | digit(i + 2));
            i += 2;
        } else {
            decoded += isForm && text[i] == '+' ? ' ' : text[i];
        }
    }
    return decoded;
}

WebFields ReadForm(std::string_view body) {
    WebFields fields;
    while (!body.empty()) {
        std::string_view pair = body.substr(0, body.find('&'));
        // Takes the "&" along; the last pair has none, hence the minimum. Of "a=1&b" four
        // characters go, and "b" remains as a name with an empty value. Decoding waits until after
        // the split, so an encoded "&" or "=" stays within its value.
        body.remove_prefix(std::min(body.size(), pair.size() + 1));
        size_t equals = std::min(pair.find('='), pair.size());
        fields.emplace_back(UrlDecode(pair.substr(0, equals), true),
                            UrlDecode(pair.substr(std::min(equals + 1, pair.size())), true));
    }
    return fields;
}

WebRequest ReadRequest(http::request<http::string_body>&& message) {
    WebRequest request;
    request.method = std::string(message.method_string());
    std::string target(message.target());
    size_t question = std::min(target.find('?'), target.size());
    request.path = UrlDecode(std::string_view(target).substr(0, question), false);
    // Unlike the path, the query stays encoded.
    request.query = target.substr(std::min(question + 1, target.size()));
    for (const auto& field : message) request.headers.emplace_back(field.name_string(), field.value());
    request.body = std::move(message.body());
    // Only the beginning is compared, since a charset may follow.
    if (request.Header("Content-Type").starts_with("application/x-www-form-urlencoded"))
        request.form = ReadForm(request.body);
    return request;
}

// The answer as it goes over the wire.
std::string Write(const WebAnswer& answer, bool withBody, bool keepOpen) {
    // The length is that of the body even when the body is left out, as an answer to HEAD should
    // have it.
    std::string text = "HTTP/1.1 " + std::to_string(answer.status) + " " +
                       std::string(http::obsolete_reason(static_cast<http::status>(answer.status))) +
                       "\r\nContent-Type: " + answer.type +
                       "\r\nContent-Length: " + std::to_string(answer.body.size()) +
                       "\r\nConnection: " + (keepOpen ? "keep-alive" : "close") + "\r\n";
    for (const auto& [name, value] : answer.headers) text += name + ": " + value + "\r\n";
    text += "\r\n";
    if (withBody) text += answer.body;
    return text;
}

}  // namespace

struct WebServer::Engine {
    Engine(Handler handle, Sockets calls, int wantedPort)
        : handler(std::move(handle)),
          sockets(std::move(calls)),
          place(Bind({net::ip::address_v4::loopback(), static_cast<unsigned short>(wantedPort)})) {
        // From here on the system queues connections, though nobody is answered before the
        // io_context runs.
        Listen();
    }

    Tcp::acceptor Bind(const Tcp::endpoint& endpoint) {
        Tcp::acceptor bound(io, endpoint.protocol());
        // `place` and `acceptor` are bound to the same port at once, which needs this option on
        // both.
        bound.set_option(net::socket_base::reuse_address(true));
        bound.bind(endpoint);
        return bound;
    }

    void Listen() {
        // Called on construction, by Start and by Run; it does something only at first and after a
        // run has closed the acceptor.
        if (acceptor.is_open()) return;
        // Takes the endpoint from `place`, so that a port chosen by the system stays the same
        // after a restart.
        acceptor = Bind(place.local_endpoint());
        acceptor.listen();
        Accept();
    }

    void Accept();

    void Run() {
        Listen();
        io.run();
        Failure ignored;
        acceptor.close(ignored);
        // Closing makes the pending operations fail. Their handlers, and with them the ended
        // callbacks of open peers, run in the poll below, before this method returns.
        for (const auto& each : std::exchange(connections, {}))
            if (auto connection = each.lock()) connection->End();
        lost.clear();
        // A stopped io_context would run nothing in poll; the second restart prepares it for the
        // next run.
        io.restart();
        io.poll();  // lets the ended connections go
        io.restart();
    }

    void Keep(const std::shared_ptr<Connection>& connection) {
        // Clears out pointers to finished connections whenever a new one comes, so the list does
        // not grow without end.
        std::erase_if(connections, [](const auto& each) { return each.expired(); });
        connections.push_back(connection);
    }

    // Notes the request and answers what shall go wrong with it.
    std::optional<Trouble> Enter(const WebRequest& request) {
        std::lock_guard lock(mutex);
        journal.push_back(request);
        // The first trouble whose path begins the request's path wins, in the order of Expect.
        // With a count of 1 it is used up here, hence the copy before the erase.
        for (auto trouble = troubles.begin(); trouble != troubles.end(); ++trouble) {
            if (!request.path.starts_with(trouble->path)) continue;
            Trouble found = *trouble;
            if (trouble->count != Trouble::ALWAYS && --trouble->count <= 0) troubles.erase(trouble);
            return found;
        }
        // Asked only when no expected trouble fits. It runs under the mutex, so it must not call
        // Expect, Journal or anything else here that locks.
        return chance ? chance(request) : std::nullopt;
    }

    Handler handler;
    Sockets sockets;
    // Shared with the peers, since those may be kept longer than the server.
    std::shared_ptr<net::io_context> shared = std::make_shared<net::io_context>();
    net::io_context& io = *shared;
    // Must be declared after `io`, which Bind uses, and before `acceptor` is opened in the
    // constructor.
    const Tcp::acceptor place;  // never listens, but keeps the port for a server that is stopped
    Tcp::acceptor acceptor{io};
    std::vector<std::weak_ptr<Connection>> connections;
    std::vector<Tcp::socket> lost;
    std::thread thread;

    std::mutex mutex;
    std::vector<WebRequest> journal;
    std::deque<Trouble> troubles;
    WebServer::Chance chance;
};

namespace {

class Peer : public WebPeer, public Connection, public std::enable_shared_from_this<Peer> {
public:
    Peer(WebServer::Engine& engine, Tcp::socket socket, std::string path)
        : io_(engine.shared), engine_(engine), stream_(std::move(socket)), path_(std::move(path)) {}

    void Start(const http::request<http::string_body>& request) {
        stream_.async_accept(request, [self = shared_from_this()](Failure failure) {
            if (failure) return;
            // Set before the callback, since Send does nothing on a peer that is not open, and the
            // callback may want to greet.
            self->open_ = true;
            if (self->engine_.sockets.connected) self->engine_.sockets.connected(self);
            self->Read();
        });
    }

    void Send(std::string text) override {
        OnServer([text = std::move(text)](Peer& self) mutable {
            self.outbox_.push_back(std::move(text));
            // Only one write may be under way. A single entry means that none was; otherwise the
            // handler in Write goes on with the queue.
            if (self.outbox_.size() == 1) self.Write();
        });
    }
    void Close(int code, std::string reason) override {
        OnServer([code, reason = std::move(reason)](Peer& self) {
            // Messages already queued go out first; the last Write then says the goodbye.
            self.closing_ = websocket::close_reason(static_cast<websocket::close_code>(code), reason);
            if (self.outbox_.empty()) self.SayClosed();
        });
    }
    void Drop() override {
        OnServer([](Peer& self) { self.End(); });
    }
    const std::string& Path() const override { return path_; }

    void End() override {
        Failure ignored;
        beast::get_lowest_layer(stream_).close(ignored);
    }
    // The socket stays open, but out of reach: what is just being read, answered or written ends there, too.
    void Lose() override {
        auto& socket = beast::get_lowest_layer(stream_);
        if (!socket.is_open()) return;
        // Cancelling makes the pending read fail, so `ended` is still called here, while the other
        // side sees no closing. The moved socket stays open in `lost` until the run ends.
        socket.cancel();
        engine_.lost.push_back(std::move(socket));
    }

private:
    template <class Work>
    void OnServer(Work work) {
        // Checked here to drop work early, and again on the server's thread, because the
        // connection may end in between. That is why the flag is atomic.
        if (!open_) return;
        net::post(*io_, [self = shared_from_this(), work = std::move(work)]() mutable {
            if (self->open_) work(*self);
        });
    }
    void Read() {
        stream_.async_read(buffer_, [self = shared_from_this()](Failure failure, size_t) {
            if (failure) {
                // The only place that reports an end. No further read follows, so it comes once,
                // and what the callback tries to send is dropped.
                self->open_ = false;
                if (self->engine_.sockets.ended) self->engine_.sockets.ended(self);
                return;
            }
            std::string text = beast::buffers_to_string(self->buffer_.data());
            // The next read would otherwise append to this message.
            self->buffer_.clear();
            if (self->engine_.sockets.received) self->engine_.sockets.received(self, text);
            self->Read();
        });
    }
    void Write() {
        // The text stays at the front of the queue until it is written, since the buffer only
        // points to it. Adding at the back of a deque does not move it.
        stream_.async_write(net::buffer(outbox_.front()),
                            [self = shared_from_this()](Failure failure, size_t) {
                                self->outbox_.pop_front();
                                if (failure) return;
                                if (!self->outbox_.empty())
                                    self->Write();
                                else if (self->closing_)
                                    self->SayClosed();
                            });
    }
    void SayClosed() {
        stream_.async_close(*closing_, [self = shared_from_this()](Failure) {});
    }

    std::shared_ptr<net::io_context> io_;
    WebServer::Engine& engine_;
    websocket::stream<Tcp::socket> stream_;
    std::string path_;
    beast::flat_buffer buffer_;
    std::deque<std::string> outbox_;
    std::optional<websocket::close_reason> closing_;
    std::atomic<bool> open_ = false;
};

class Visitor : public Connection, public std::enable_shared_from_this<Visitor> {
public:
    Visitor(WebServer::Engine& engine, Tcp::socket socket)
        : engine_(engine), socket_(std::move(socket)), timer_(engine.io) {}

    void Read() {
        // A parser serves one message only. The buffer is kept, as it may already hold the start
        // of the next request.
        parser_.emplace();
        // 64 MiB; a larger body fails the read, and the connection ends.
        parser_->body_limit(64u << 20);
        http::async_read(socket_, buffer_, *parser_, [self = shared_from_this()](Failure failure, size_t) {
            if (!failure) self->Handle();
        });
    }

    void End() override {
        Failure ignored;
        // Timer and socket may each hold a handler that keeps the visitor alive, so both are
        // ended.
        timer_.cancel();
        socket_.close(ignored);
    }
    void BreakSilence() override {
        // The exchange sees to it that a held answer is sent once, and that visitors who are not
        // silent are left alone.
        if (std::exchange(isSilent_, false)) Send();
    }

private:
    using Trouble = WebServer::Trouble;

    void Handle() {
        auto message = parser_->release();
        // Upgrades do not pass Enter: they are neither in the journal nor met by trouble. Without
        // a connected callback they are answered like other requests.
        if (websocket::is_upgrade(message) && engine_.sockets.connected) {
            // The socket moves to the peer, so this visitor must neither read nor write any more.
            // It goes when the handler returns.
            auto peer = std::make_shared<Peer>(engine_, std::move(socket_), std::string(message.target()));
            engine_.Keep(peer);
            peer->Start(message);
            return;
        }
        keepOpen_ = message.keep_alive();
        WebRequest request = ReadRequest(std::move(message));
        std::optional<Trouble> trouble = engine_.Enter(request);
        auto has = [&](Trouble::Kind kind) { return trouble && trouble->kind == kind; };
        // Only a refusal skips the handler. With every other trouble the request takes effect,
        // even if its answer gets lost.
        WebAnswer answer = has(Trouble::Refuse) ? WebAnswer{.status = trouble->status} : Ask(request);
        // Changes bytes 0, 3, 6 and so on, but not the length, so the answer still arrives whole
        // as HTTP.
        if (has(Trouble::Garble))
            for (size_t i = 0; i < answer.body.size(); i += 3) answer.body[i] ^= 0x15;
        // The connection must close after these, or the client would wait for the rest that
        // Content-Length promises.
        if (has(Trouble::Drop) || has(Trouble::Cut)) keepOpen_ = false;
        const bool hasBody = request.method != "HEAD";
        out_ = ::Write(answer, hasBody, keepOpen_);
        // Without a word to anything but a POST, a client takes the connection for stale and asks again.
        if (has(Trouble::Drop)) out_.resize(request.method == "POST" ? 0 : out_.find('\n') + 1);
        // Of a body of 5 bytes, (5 + 1) / 2 = 3 are cut off and 2 arrive behind the full headers.
        // Without a body, half of the headers go.
        if (has(Trouble::Cut))
            out_.resize(out_.size() - (hasBody ? answer.body.size() + 1 : out_.size()) / 2);
        sent_ = 0;
        piece_ = out_.size();
        isSilent_ = has(Trouble::Silence);
        // The answer is ready, but only BreakSilence sends it. Until then this wait keeps the
        // visitor alive; when the client closes, it ends and the visitor goes.
        if (isSilent_)  // until then, or until the client leaves
            return socket_.async_wait(Tcp::socket::wait_read, [self = shared_from_this()](Failure) {});
        if (!has(Trouble::Delay)) return Send();
        // At 1000 bytes a second each piece has 50. Below 20 the division gives 0, and at least
        // one byte must go or the answer would never end.
        if (trouble->bytes > 0) piece_ = static_cast<size_t>(std::max(1, trouble->bytes / PIECES));
        SendAfter(trouble->seconds);
    }

    WebAnswer Ask(const WebRequest& request) {
        // An exception that left this handler would leave io.run() as well and end the server's
        // thread.
        try {
            return engine_.handler(request);
        } catch (const std::exception& fault) {
            Log::Error("No answer to ", request.path, ": ", fault.what());
            return {.status = 500, .body = fault.what()};
        }
    }

    void SendAfter(float seconds) {
        timer_.expires_after(std::chrono::milliseconds(static_cast<int>(seconds * 1000)));
        timer_.async_wait([self = shared_from_this()](Failure failure) {
            // End cancels the timer, which arrives here as a failure, so nothing is sent on a
            // closed socket.
            if (!failure) self->Send();
        });
    }

    void Send() {
        // The buffer is cut to what is left: 120 bytes in pieces of 50 go as 50, 50 and 20. `out_`
        // must not change meanwhile.
        const net::const_buffer next = net::buffer(net::buffer(out_) + sent_, piece_);
        net::async_write(socket_, next, [self = shared_from_this()](Failure failure, size_t count) {
            if (failure) return;
            self->sent_ += count;
            // The next piece follows after 1/20 second. After the last one the visitor reads the
            // next request or shuts the connection down.
            if (self->sent_ < self->out_.size()) return self->SendAfter(1.0f / PIECES);
            if (self->keepOpen_) return self->Read();
            self->socket_.shutdown(Tcp::socket::shutdown_both, failure);
        });
    }

    WebServer::Engine& engine_;
    Tcp::socket socket_;
    net::steady_timer timer_;
    beast::flat_buffer buffer_;
    std::optional<http::request_parser<http::string_body>> parser_;
    static constexpr int PIECES = 20;  // of a slow answer in a second
    std::string out_;
    size_t sent_ = 0, piece_ = 0;
    bool isSilent_ = false;
    bool keepOpen_ = true;
};

}  // namespace

void WebServer::Engine::Accept() {
    acceptor.async_accept([this](Failure failure, Tcp::socket socket) {
        if (!acceptor.is_open()) return;  // whoever was let in at the last moment goes, too
        if (!failure) {
            // Small pieces shall go out at once instead of being gathered. Passing `failure` keeps
            // an error from being thrown.
            socket.set_option(Tcp::no_delay(true), failure);
            auto visitor = std::make_shared<Visitor>(*this, std::move(socket));
            Keep(visitor);
            visitor->Read();
        }
        // Goes on after a failed accept, too; otherwise nobody else would be let in.
        Accept();
    });
}

std::string_view WebRequest::Header(std::string_view name) const {
    return FieldOf(headers, name);
}
std::string_view WebRequest::Field(std::string_view name) const {
    return FieldOf(form, name);
}

WebServer::WebServer(Handler handler, int port) : WebServer(std::move(handler), Sockets{}, port) {}
WebServer::WebServer(Handler handler, Sockets sockets, int port)
    : engine_(std::make_unique<Engine>(std::move(handler), std::move(sockets), port)) {}
WebServer::~WebServer() {
    Stop();
}

int WebServer::Port() const {
    // Asks `place`, which stays bound, so the port is known before Start and after Stop, also when
    // 0 was wanted.
    return engine_->place.local_endpoint().port();
}
std::string WebServer::Address() const {
    return "http://127.0.0.1:" + std::to_string(Port());
}
std::string WebServer::SocketAddress() const {
    return "ws://127.0.0.1:" + std::to_string(Port());
}

void WebServer::Start() {
    // A Stop before this leaves the io_context stopped, and the new thread would end at once.
    engine_->io.restart();
    engine_->Listen();  // whoever comes from now on is heard
    engine_->thread = std::thread([this] { engine_->Run(); });
}
void WebServer::Run() {
    // Without a restart, unlike Start: a Stop that came first makes it return right away.
    engine_->Run();
}
void WebServer::Stop() {
    // Only tells the loop to end; the cleaning up happens in Engine::Run on its own thread. After
    // Start, Stop must not be called from a handler, since a thread cannot join itself.
    engine_->io.stop();
    if (engine_->thread.joinable()) engine_->thread.join();
}
void WebServer::Post(std::function<void()> work) {
    net::post(engine_->io, std::move(work));
}

void WebServer::Expect(Trouble trouble) {
    std::lock_guard lock(engine_->mutex);
    engine_->troubles.push_back(std::move(trouble));
}
void WebServer::ForgetTroubles() {
    {
        std::lock_guard lock(engine_->mutex);
        engine_->troubles.clear();
    }
    // The sockets belong to the server's thread, so held answers are released there, shortly after
    // this method has returned.
    Post([this] {
        for (const auto& each : engine_->connections)
            if (auto connection = each.lock()) connection->BreakSilence();
    });
}
void WebServer::LoseSockets() {
    std::promise<void> done;
    // The work refers to the local promise, so the method has to wait for it. The server must be
    // running, and this must not be its own thread, or the wait never ends.
    Post([&] {
        for (const auto& each : engine_->connections)
            if (auto connection = each.lock()) connection->Lose();
        done.set_value();
    });
    done.get_future().wait();
}
void WebServer::SetChance(Chance chance) {
    std::lock_guard lock(engine_->mutex);
    engine_->chance = std::move(chance);
}
std::vector<WebRequest> WebServer::Journal() const {
    std::lock_guard lock(engine_->mutex);
    // Gives a copy, as the server's thread may add requests once the lock is released.
    return engine_->journal;
}
void WebServer::ClearJournal() {
    std::lock_guard lock(engine_->mutex);
    engine_->journal.clear();
}

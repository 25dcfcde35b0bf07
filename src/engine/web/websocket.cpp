/*
 * Runs web-socket connections on one network thread of their own and brings their news to the
 * game's thread. A WebSocket holds a Link. Calls on it are posted to the network thread, where
 * Connection resolves, connects, enciphers if asked, greets and then reads piece by piece. What
 * happens there travels back through Tell, which runs it in a frame as long as the owner is still
 * there. Pending handlers share ownership of the connection, so it can outlive its WebSocket while
 * it closes. Apart from the atomics, Connection's state belongs to the network thread.
 */
#include "engine/web/websocket.h"

#include <atomic>
#include <boost/asio.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast.hpp>
#include <boost/beast/ssl.hpp>
#include <deque>
#include <functional>
#include <mutex>
#include <optional>
#include <thread>

#include "engine/all_of.h"
#include "engine/draw/input.h"
#include "engine/scene/post.h"
#include "engine/scene/world/world_step.h"
#include "engine/web/certificates.h"

namespace net = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using Failure = beast::error_code;
using Tcp = net::ip::tcp;
using Cause = WebSocketEnd::Cause;

namespace {

constexpr size_t PIECE_SIZE = 64 << 10;
constexpr size_t MAX_REASON = 123;  // bytes that fit a close message
// As much may wait for the game before the connection is read no further.
constexpr size_t MAX_WAITING = 4 << 20;

// Fractions of a millisecond are cut off: 1.5 gives 1500, 0.0005 gives 0.
std::chrono::milliseconds Milliseconds(float seconds) {
    return std::chrono::milliseconds(static_cast<long>(seconds * 1000));
}

// The thread on which all web sockets live.
class SocketThread {
public:
    static SocketThread& Get() {
        static SocketThread thread;
        return thread;
    }
    ~SocketThread() {
        // Closing connections get a moment to say so.
        net::steady_timer end(io, std::chrono::milliseconds(200));
        // The pending timer keeps io running for the 200 ms; stop then ends run() even if some
        // connection still has work. The timer stands on this stack, so the thread must be joined
        // before it goes.
        end.async_wait([this](Failure) { io.stop(); });
        guard_.reset();
        thread_.join();
    }

    net::io_context io;

private:
    // Without the guard run() would return at once, as there is no work before the first socket.
    net::executor_work_guard<net::io_context::executor_type> guard_{io.get_executor()};
    // Declared last: the thread starts while members are being built and uses io straight away.
    std::thread thread_{[this] { io.run(); }};
};

struct Address {
    bool secure = false;
    std::string host;
    std::string port;
    std::string target;

    // Splits a ws or wss address, or gives nothing if the scheme is another or host or port is
    // empty. After the scheme, host:9000?x=1 becomes host, 9000 and the target /?x=1.
    static std::optional<Address> Read(std::string_view text) {
        Address address;
        if (text.starts_with("wss://"))
            address.secure = true;
        else if (!text.starts_with("ws://"))
            return std::nullopt;
        text.remove_prefix(address.secure ? 6 : 5);
        // With neither sign present the find gives npos, and the minimum turns that into the whole
        // length.
        size_t slash = std::min(text.find_first_of("/?"), text.size());
        std::string_view place = text.substr(0, slash);
        address.target = text.substr(slash);
        if (!address.target.starts_with('/')) address.target.insert(0, "/");
        size_t colon = place.rfind(':');
        // A colon counts as the port's only if no bracket closes after it. In [::1] the last colon
        // is inside the brackets, so the default port is taken; in [::1]:9000 it is outside.
        if (colon != place.npos && place.find(']', colon) == place.npos) {
            address.port = place.substr(colon + 1);
            place = place.substr(0, colon);
        } else {
            address.port = address.secure ? "443" : "80";
        }
        // The brackets belong to the written form only; the resolver wants the bare IPv6 address.
        if (place.starts_with('[') && place.ends_with(']')) place = place.substr(1, place.size() - 2);
        address.host = place;
        if (address.host.empty() || address.port.empty()) return std::nullopt;
        return address;
    }
};

}  // namespace

// What the socket's object and its connection share. The connection keeps it while it has work to do.
class WebSocket::Link : public std::enable_shared_from_this<Link> {
public:
    explicit Link(WebSocket& owner) : owner_(&owner) {}
    virtual ~Link() = default;

    // On the game's thread.
    void Leave() {
        // The lock keeps Tell, on the network thread, from testing the owner while it is taken
        // away. Work already posted finds no owner in its frame and does nothing.
        std::lock_guard lock(mutex_);
        owner_ = nullptr;
    }
    // A plain Link stands in when the address cannot be read. Its calls do nothing, so WebSocket
    // need not ask which kind it holds.
    virtual void Connect() {}
    virtual void AskForLife() {}
    virtual void Send(std::string) {}
    virtual void Close(int, std::string) {}

protected:
    // From any thread: the owner, if it still is there, hears of it in the next frame.
    template <class Work>
    void Tell(Work work) {
        std::lock_guard lock(mutex_);
        if (!owner_) return;
        // The posted work holds the link, so the second test of the owner is valid even if the
        // WebSocket went away in between. That test needs no lock, because only the game's thread
        // changes the owner.
        PostToFrame([self = shared_from_this(), work = std::move(work)]() mutable {
            if (self->owner_) work(*self->owner_);
        });
    }
    void TellOpen() {
        Tell([](WebSocket& owner) {
            // Set before the call, so that a message sent from within onOpen is not dropped by
            // WebSocket::Send.
            owner.isOpen_ = true;
            Callback<void()>(owner.onOpen)();
        });
    }
    void TellEnd(WebSocketEnd end) {
        Tell([end = std::move(end)](WebSocket& owner) {
            owner.isOpen_ = false;
            Callback<void(const WebSocketEnd&)>(owner.onEnd)(end);
        });
    }

    std::atomic<bool> isAsked_ = false;  // for a sign of life that has not come yet

    friend class WebSocket;

private:
    std::mutex mutex_;
    WebSocket* owner_;  // changed only by the game's thread
};

namespace {

// A connection's bytes, enciphered or not. The web-socket protocol above sees one kind of stream, and its
// many templates are compiled once.
class Wire {
public:
    using executor_type = beast::tcp_stream::executor_type;
    using next_layer_type = beast::tcp_stream;
    using Done = std::function<void(Failure, size_t)>;

    // Without a context the connection is open to read.
    Wire(net::io_context& io, net::ssl::context* context) {
        // Exactly one of the two streams is made here and stays for good; the other functions
        // choose by testing secure_.
        if (context)
            secure_.emplace(io, *context);
        else
            plain_.emplace(io);
    }

    beast::ssl_stream<beast::tcp_stream>* Secure() { return secure_ ? &*secure_ : nullptr; }
    // Leads past the TLS layer straight to the TCP stream, so that Beast's timeouts and Lowest()
    // act on the socket in both cases.
    beast::tcp_stream& next_layer() { return secure_ ? secure_->next_layer() : *plain_; }
    const beast::tcp_stream& next_layer() const { return secure_ ? secure_->next_layer() : *plain_; }
    executor_type get_executor() { return next_layer().get_executor(); }

    template <class Buffers, class Handler>
    void async_read_some(const Buffers& buffers, Handler&& handler) {
        Read(First<net::mutable_buffer>(buffers), Keep<size_t>(std::forward<Handler>(handler)));
    }
    template <class Buffers, class Handler>
    void async_write_some(const Buffers& buffers, Handler&& handler) {
        Write(First<net::const_buffer>(buffers), Keep<size_t>(std::forward<Handler>(handler)));
    }
    // The end of the connection, as the protocol asks for it.
    template <class Handler>
    friend void async_teardown(beast::role_type, Wire& wire, Handler&& handler) {
        wire.End(Keep<>(std::forward<Handler>(handler)));
    }

private:
    // One call may move less than all, so the first piece that is not empty will do.
    template <class Buffer, class Buffers>
    static Buffer First(const Buffers& buffers) {
        // Of pieces with 0, 14 and 4096 bytes the one with 14 is taken; the caller comes back for
        // the rest. If all are empty, so is the result.
        for (auto piece = net::buffer_sequence_begin(buffers); piece != net::buffer_sequence_end(buffers);
             ++piece)
            if (Buffer buffer = *piece; buffer.size() > 0) return buffer;
        return {};
    }
    template <class... Results, class Handler>
    static std::function<void(Failure, Results...)> Keep(Handler&& handler) {
        // std::function must be copyable, while Beast's handlers may only be movable. The shared
        // pointer makes the wrapper copyable, and the handler is called as an rvalue since it runs
        // just once.
        auto kept = std::make_shared<std::decay_t<Handler>>(std::forward<Handler>(handler));
        return [kept](Failure failure, Results... results) { std::move (*kept)(failure, results...); };
    }
    void Read(net::mutable_buffer buffer, Done done) {
        if (secure_)
            secure_->async_read_some(buffer, std::move(done));
        else
            plain_->async_read_some(buffer, std::move(done));
    }
    void Write(net::const_buffer buffer, Done done) {
        if (secure_)
            secure_->async_write_some(buffer, std::move(done));
        else
            plain_->async_write_some(buffer, std::move(done));
    }
    void End(std::function<void(Failure)> done) {
        if (secure_) return secure_->async_shutdown(std::move(done));
        Failure failure;
        plain_->socket().shutdown(Tcp::socket::shutdown_both, failure);
        // Shutting down a plain socket is done at once, but the handler is posted: Asio's handlers
        // must not run inside the call that started them.
        net::post(get_executor(), [done = std::move(done), failure] { done(failure); });
    }

    std::optional<beast::ssl_stream<beast::tcp_stream>> secure_;
    std::optional<beast::tcp_stream> plain_;
};

// Everything below runs on the sockets' thread, but for what is marked.
class Connection : public WebSocket::Link {
public:
    Connection(WebSocket& owner, Address address, const WebSocketOptions& options, net::ssl::context* context)
        : Link(owner), address_(std::move(address)), options_(options), stream_(io_, context) {}

    // From any thread.
    void Connect() override {
        // Not part of the constructor, because shared_from_this needs a shared_ptr that already
        // owns the object.
        OnThread([this] { Resolve(); });
    }
    void AskForLife() override {
        // A second question while one is open changes nothing, so it cannot push the deadline
        // back.
        if (isAsked_.exchange(true)) return;
        OnThread([this] {
            // Before the connection is open, deadline_ still guards connecting. Setting it here
            // would cancel that wait.
            if (!open_ || over_) {
                isAsked_ = false;
                return;
            }
            deadline_.expires_after(Milliseconds(options_.patience));
            deadline_.async_wait([this, self = shared_from_this()](Failure failure) {
                // A cancelled wait arrives with a failure. The flag is tested too, since the echo
                // may come when the expired timer's handler is already queued.
                if (!failure && isAsked_) End({Cause::Silent, 0, "no sign of life after a sleep"});
            });
            stream_.async_ping(ARE_YOU_THERE, [self = shared_from_this()](Failure) {});
        });
    }
    void Send(std::string text) override {
        OnThread([this, text = std::move(text)]() mutable {
            if (!open_ || closing_) return;
            // Beast allows one write at a time. A size of 1 means that none is running; otherwise
            // the handler in Write goes on to this message.
            outbox_.push_back(std::move(text));
            if (outbox_.size() == 1) Write();
        });
    }
    void Close(int code, std::string text) override {
        OnThread([this, code, reason = text.substr(0, MAX_REASON)] {
            // There is nobody to send a close message to yet, so the attempt simply ends, with the
            // caller's own code and reason.
            if (!open_) return End({Cause::Closed, code, reason});
            if (closing_) return;
            closing_ = websocket::close_reason(static_cast<websocket::close_code>(code), reason);
            // Messages accepted earlier go out first; if some remain, Write says the close after
            // the last one.
            if (outbox_.empty()) SayClosed();
        });
    }

private:
    template <class Work>
    void OnThread(Work work) {
        // The work may capture a bare this, because self travels with it and keeps the connection
        // alive.
        net::post(io_, [self = shared_from_this(), work = std::move(work)]() mutable { work(); });
    }
    // What follows a step of connecting.
    template <class Work>
    auto Then(Work work) {
        // A step may finish after End, for instance when the time limit struck, and is then
        // ignored. A failure ends the attempt; otherwise the results go on to the next step.
        return [this, self = shared_from_this(), work](Failure failure, auto... results) {
            if (over_) return;
            if (failure) return End({Cause::NotConnected, 0, failure.message()});
            work(results...);
        };
    }

    void Resolve() {
        // One limit covers resolving, connecting and both handshakes together: 1 second by
        // default, not 1 second for each.
        deadline_.expires_after(Milliseconds(options_.connectTimeout));
        deadline_.async_wait([this, self = shared_from_this()](Failure failure) {
            if (!failure && !open_) End({Cause::ConnectTimeout, 0, "not open within the time limit"});
        });
        resolver_.async_resolve(address_.host, address_.port, Then([this](const auto& found) {
                                    Lowest().async_connect(found, Then([this](const auto&...) { Secure(); }));
                                }));
    }
    void Secure() {
        auto* secure = stream_.next_layer().Secure();
        if (!secure) return Greet();
        // Tells the server which host is meant, so that one with several can choose the right
        // certificate. It must be set before the handshake.
        SSL_set_tlsext_host_name(secure->native_handle(), address_.host.c_str());
        // Checking the chain alone would accept a valid certificate made out to another host.
        secure->set_verify_callback(net::ssl::host_name_verification(address_.host));
        secure->async_handshake(net::ssl::stream_base::client, Then([this] { Greet(); }));
    }
    void Greet() {
        Failure ignored;
        Lowest().socket().set_option(Tcp::no_delay(true), ignored);
        // A sign of life goes out at half of the idle time; after the whole of it the other side is gone.
        stream_.set_option(websocket::stream_base::timeout{std::chrono::seconds(10),
                                                           2 * Milliseconds(options_.keepAlive), true});
        // 0 lifts Beast's limit on a whole message. Messages are handed on in pieces, and
        // MAX_WAITING bounds what piles up.
        stream_.read_message_max(0);
        // Captures no self: the callback is stored in stream_, a member, and would keep the
        // connection alive in a circle.
        stream_.control_callback([this](websocket::frame_type type, beast::string_view text) {
            const bool isEcho = type == websocket::frame_type::pong && text == ARE_YOU_THERE;
            if (isEcho && isAsked_.exchange(false)) deadline_.cancel();
        });
        stream_.async_handshake(address_.host + ":" + address_.port, address_.target, Then([this] {
                                    // Set before the deadline's handler can look at it, in case
                                    // that is already queued. TellOpen comes before Read, so the
                                    // opening is posted ahead of the first piece.
                                    open_ = true;
                                    deadline_.cancel();
                                    TellOpen();
                                    Read();
                                }));
    }

    void Read() {
        stream_.async_read_some(
            buffer_, PIECE_SIZE, [this, self = shared_from_this()](Failure failure, size_t) {
                if (over_) return;
                if (failure) return End(Why(failure));
                WebSocketPiece piece;
                piece.kind = stream_.got_text() ? WebSocketPiece::Kind::Text : WebSocketPiece::Kind::Binary;
                piece.data = beast::buffers_to_string(buffer_.data());
                piece.endOfMessage = stream_.is_message_done();
                buffer_.clear();
                // The size of the struct is added so that a flood of empty pieces counts as well.
                // With full pieces of 64 KiB, the 64th untaken one passes the 4 MiB and pauses
                // reading.
                size_t size = piece.data.size() + sizeof(piece);
                paused_ = (waiting_ += size) > MAX_WAITING;
                Tell([this, size, piece = std::move(piece)](WebSocket& owner) {
                    Callback<void(const WebSocketPiece&)>(owner.onPiece)(piece);
                    Taken(size);
                });
                if (!paused_) Read();
            });
    }
    // On the game's thread.
    void Taken(size_t size) {
        // fetch_sub gives the value before the subtraction. Only the step that crosses the limit
        // resumes reading: from 4200000 down by 65600 it does, the next one from 4134400 does not.
        size_t before = waiting_.fetch_sub(size);
        if (before <= MAX_WAITING || before - size > MAX_WAITING) return;
        OnThread([this] {
            // Clearing the flag as it is read lets only one of several resumptions start a read,
            // so two never run side by side.
            if (std::exchange(paused_, false) && !over_) Read();
        });
    }

    void Write() {
        stream_.text(true);
        // The buffer only points at the text, so the message stays at the front until the write is
        // done. Adding to the end of a deque does not move it.
        stream_.async_write(net::buffer(outbox_.front()),
                            [this, self = shared_from_this()](Failure failure, size_t) {
                                if (failure) return;  // reading fails as well, and tells
                                outbox_.pop_front();
                                if (!outbox_.empty())
                                    Write();
                                else if (closing_)
                                    SayClosed();
                            });
    }
    void SayClosed() {
        // The pending read may see the closing as well and end first; End lets just one of them
        // through.
        stream_.async_close(*closing_,
                            [this, self = shared_from_this()](Failure failure) { End(Why(failure)); });
    }

    WebSocketEnd Why(Failure failure) const {
        // The other side's code and text come first. Failing those, a close that was asked for
        // here counts as Closed however the connection broke off.
        if (failure == websocket::error::closed && stream_.reason().code != websocket::close_code::none)
            return {Cause::Closed, stream_.reason().code, stream_.reason().reason.c_str()};
        if (closing_) return {Cause::Closed, closing_->code, closing_->reason.c_str()};
        for (Failure dropped : {Failure(net::error::eof), Failure(net::error::connection_reset),
                                Failure(net::error::connection_aborted), Failure(net::error::broken_pipe),
                                Failure(net::error::timed_out), Failure(net::error::host_unreachable),
                                Failure(net::error::network_unreachable),
                                Failure(net::ssl::error::stream_truncated), Failure(beast::error::timeout)})
            if (failure == dropped) return {Cause::Dropped, 0, failure.message()};
        return {Cause::Failed, 0, failure.message()};
    }

    void End(WebSocketEnd end) {
        // The first cause wins, which is why onEnd comes once. The operations cancelled below
        // return with failures, and their handlers then release the connection.
        if (std::exchange(over_, true)) return;
        deadline_.cancel();
        resolver_.cancel();
        Lowest().close();
        TellEnd(std::move(end));
    }

    // Only its echo is a sign of life: all else that is read may have come before the sleep.
    static constexpr const char* ARE_YOU_THERE = "awake";

    beast::tcp_stream& Lowest() { return beast::get_lowest_layer(stream_); }

    // Must stand before the resolver, the timer and the stream, which are built with it.
    net::io_context& io_ = SocketThread::Get().io;
    Address address_;
    WebSocketOptions options_;
    Tcp::resolver resolver_{io_};
    net::steady_timer deadline_{io_};
    websocket::stream<Wire, false> stream_;  // messages are never compressed
    beast::flat_buffer buffer_;
    std::deque<std::string> outbox_;
    std::optional<websocket::close_reason> closing_;
    // Raised on the network thread and lowered on the game's, hence atomic.
    std::atomic<size_t> waiting_ = 0;  // bytes that the game has not taken yet
    bool paused_ = false;
    // Stays true after the end, so whoever needs a living connection must test over_ as well.
    bool open_ = false;
    bool over_ = false;
};

// Holds the certificates that connections are checked against. Each connection keeps what it began with.
net::ssl::context& Trusted() {
    static std::string madeFor;
    static std::unique_ptr<net::ssl::context> context;
    if (context && madeFor == TrustedCertificates()) return *context;
    madeFor = TrustedCertificates();
    // Replacing the context does not disturb running connections, since OpenSSL counts the
    // references to it.
    context = std::make_unique<net::ssl::context>(net::ssl::context::tls_client);
    context->set_verify_mode(net::ssl::verify_peer);
    Failure ignored;  // without any certificate no connection will be accepted
    if (madeFor.empty())
        context->set_default_verify_paths(ignored);
    else
        context->load_verify_file(madeFor, ignored);
    return *context;
}

// Connections die in a night's sleep, and nobody tells.
void AskAfterSleep() {
    if (!Input::WasHeard(InputEvent::Kind::Return)) return;
    // The list holds bare pointers, which is why the destructor of WebSocket takes its link out
    // first.
    for (WebSocket::Link* link : AllOf<WebSocket::Link>()) link->AskForLife();
}

}  // namespace

WebSocket::WebSocket(std::string text, WebSocketOptions options) {
    static WorldStep step(World::Step::Inbox, &AskAfterSleep);
    step.Join();
    std::optional<Address> address = Address::Read(text);
    if (!address) {
        link_ = std::make_shared<Link>(*this);
        // Even this end comes by way of a frame, so the caller still has time to set onEnd.
        link_->TellEnd({Cause::NotConnected, 0, "no web-socket address"});
        return;
    }
    link_ = std::make_shared<Connection>(*this, *address, options, address->secure ? &Trusted() : nullptr);
    AllOf<Link>().push_back(link_.get());
    link_->Connect();
}

WebSocket::~WebSocket() {
    std::erase(AllOf<Link>(), link_.get());
    // Before Close, so that the end which follows finds no owner and calls nothing on the dying
    // object.
    link_->Leave();
    link_->Close(1000, "");
}

bool WebSocket::IsOpen() const {
    return isOpen_ && !link_->isAsked_;
}
void WebSocket::Send(std::string text) {
    // Tests isOpen_ and not IsOpen(), so messages still go out while the other side is being asked
    // for a sign of life.
    if (isOpen_) link_->Send(std::move(text));
}
void WebSocket::Close(int code, std::string text) {
    link_->Close(code, std::move(text));
}

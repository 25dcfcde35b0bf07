// Connections over TLS, against a server whose certificate is its own.
#include <gmock/gmock.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <boost/asio.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast.hpp>
#include <boost/beast/ssl.hpp>
#include <filesystem>
#include <optional>
#include <thread>

#include "engine/scene/world.h"
#include "engine/web/http.h"
#include "engine/web/websocket.h"
#include "tests/support/test_folder.h"

namespace {

namespace net = boost::asio;
namespace beast = boost::beast;
using Secured = beast::ssl_stream<net::ip::tcp::socket>;

// A key and its self-made certificate for a name, both in one file.
void WriteCertificate(const std::string& file, const char* name) {
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
    // Versions count from zero, so 2 is X.509 version 3, the first with extensions.
    X509_set_version(certificate, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
    X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_set_pubkey(certificate, key);
    // The subject is just a label. The host is looked up in the alternative name added below.
    X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate), "CN", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char*>("test"), -1, -1, 0);
    // Issuer and subject are the same, since the certificate is signed with its own key; a client
    // accepts it only if told to trust it.
    X509_set_issuer_name(certificate, X509_get_subject_name(certificate));
    X509_EXTENSION* names = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, name);
    // The certificate takes a copy, so names still has to be freed here.
    X509_add_ext(certificate, names, -1);
    // Comes after everything else is set, because the signature covers those fields.
    X509_sign(certificate, key, EVP_sha256());
    FILE* out = std::fopen(file.c_str(), "w");
    PEM_write_PrivateKey(out, key, nullptr, nullptr, 0, nullptr, nullptr);
    PEM_write_X509(out, certificate);
    std::fclose(out);
    X509_EXTENSION_free(names);
    X509_free(certificate);
    EVP_PKEY_free(key);
}

// Answers "secret" to one page request or web socket after the other.
class SecureServer {
public:
    // The certificate is loaded before the thread starts, and thread_ is declared last, so the
    // thread finds the other members ready. It serves one connection at a time.
    explicit SecureServer(const std::string& certificate) {
        context_.use_certificate_file(certificate, net::ssl::context::pem);
        context_.use_private_key_file(certificate, net::ssl::context::pem);
        thread_ = std::thread([this] {
            // The try is inside the loop: a refused handshake ends that connection, not the
            // server.
            while (!over_) try {
                    Serve(acceptor_.accept());
                } catch (const std::exception&) {  // a client that did not trust us
                }
        });
    }
    ~SecureServer() {
        // Set before the connection below, which wakes the thread out of accept. The other way
        // round the thread could go back to accept, and join would wait forever.
        over_ = true;
        net::ip::tcp::socket(io_).connect(acceptor_.local_endpoint());
        thread_.join();
    }
    std::string Place() const { return "://127.0.0.1:" + std::to_string(acceptor_.local_endpoint().port()); }

private:
    void Serve(net::ip::tcp::socket socket) {
        if (over_) return;
        Secured stream(std::move(socket), context_);
        stream.handshake(net::ssl::stream_base::server);
        beast::flat_buffer buffer;
        beast::http::request<beast::http::string_body> request;
        beast::http::read(stream, buffer, request);
        if (beast::websocket::is_upgrade(request)) {
            beast::websocket::stream<Secured&> peer(stream);
            // The request is already read, so it is handed to accept, which would otherwise wait
            // for another one.
            peer.accept(request);
            peer.write(net::buffer("secret", 6));
            peer.close(beast::websocket::close_code::normal);
        } else {
            net::write(stream,
                       net::buffer(std::string("HTTP/1.1 200 OK\r\nContent-Length: 6\r\n\r\nsecret")));
        }
    }

    net::io_context io_;
    net::ssl::context context_{net::ssl::context::tls_server};
    // Port 0 lets the system pick a free one, which Place reads back.
    net::ip::tcp::acceptor acceptor_{io_, {net::ip::address_v4::loopback(), 0}};
    std::atomic<bool> over_ = false;
    std::thread thread_;
};

}  // namespace

TEST(SecureConnections, NeedATrustedCertificateForTheirHost) {
    const TestFolder folder;
    std::filesystem::create_directories(folder.path);
    const std::string file = folder.path / "certificate.pem";
    World world;
    struct Case {
        const char* name;
        bool trusted;
        bool accepted;
    };
    // Trust and name are varied one at a time: only a trusted certificate that names the address
    // connected to is accepted.
    for (const Case& each : {Case{"IP:127.0.0.1", true, true}, Case{"IP:127.0.0.1", false, false},
                             Case{"DNS:elsewhere.example", true, false}}) {
        // The same file is the server's identity and what the client may trust, so it has to be
        // written before both use it.
        WriteCertificate(file, each.name);
        TrustCertificates(each.trusted ? file : "");
        SecureServer server(file);

        Http page = Http::Get("https" + server.Place(), {.timeout = 10});
        while (!page.IsDone()) world.RunFrame();
        EXPECT_EQ(page.Answer().error, each.accepted ? HttpError::None : HttpError::Certificate)
            << each.name << ": " << page.Answer().errorText;
        EXPECT_EQ(page.Answer().body, each.accepted ? "secret" : "");

        std::string heard;
        std::optional<WebSocketEnd> end;
        // Declared after heard and end, to which its callbacks refer, so it is destroyed first.
        WebSocket socket("wss" + server.Place(), {.connectTimeout = 10});
        socket.onPiece = [&](const WebSocketPiece& piece) { heard += piece.data; };
        socket.onEnd = [&](const WebSocketEnd& how) { end = how; };
        while (!end) world.RunFrame();
        // A refused certificate has no cause of its own here; to a web socket it counts as never
        // connected.
        EXPECT_EQ(end->cause, each.accepted ? WebSocketEnd::Cause::Closed : WebSocketEnd::Cause::NotConnected)
            << each.name << ": " << end->text;
        EXPECT_EQ(heard, each.accepted ? "secret" : "");
    }
    TrustCertificates("");
}

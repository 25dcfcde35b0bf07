#include "engine/web/http.h"

#include <curl/curl.h>

#include <algorithm>
#include <chrono>

#include "engine/scene/world/world_step.h"
#include "engine/text/ascii.h"
#include "engine/text/trim.h"
#include "engine/text/utf8.h"

struct Http::Exchange {
    CURL* easy = nullptr;
    HttpOptions options;
    std::string address;
    std::string form;
    size_t formSent = 0;
    HttpAnswer answer;
    std::string statusLine;
    size_t headerBytes = 0;
    bool headersWhole = false;
    int64_t received = 0;
    int64_t expected = -1;
    HttpError refusal = HttpError::None;  // why we broke it off ourselves
    char reason[CURL_ERROR_SIZE] = "";
    bool done = false;

    bool Refuse(HttpError error, std::string text) {
        refusal = error;
        answer.errorText = std::move(text);
        return false;
    }
    bool TakeHeader(std::string_view line);
    bool TakeBody(std::string_view piece);
    void Finish(CURLcode result);
};

namespace {

constexpr size_t MAX_HEADER_BYTES = 256 << 10;
constexpr long MAX_REDIRECTS = 5;

std::string& CertificateFile() {
    static std::string file;
    return file;
}

// All exchanges under way and the connections that are kept open between them.
class Exchanges {
public:
    static Exchanges& Get() {
        static Exchanges exchanges;
        return exchanges;
    }

    void Start(std::shared_ptr<Http::Exchange> exchange) {
        curl_easy_setopt(exchange->easy, CURLOPT_PRIVATE, exchange.get());
        curl_multi_add_handle(multi_, exchange->easy);
        running_.push_back(std::move(exchange));
        Move();  // the request leaves now, not with the next frame
    }

    void Drop(Http::Exchange& exchange) {
        if (!exchange.easy) return;
        curl_multi_remove_handle(multi_, exchange.easy);
        curl_easy_cleanup(exchange.easy);
        exchange.easy = nullptr;
        std::erase_if(running_, [&](const auto& each) { return each.get() == &exchange; });
    }

    bool IsAnyRunning() const { return !running_.empty(); }

    void Poll() {
        // Whoever was away himself, as on a phone that does something else, cannot tell what a silence means.
        constexpr std::chrono::seconds AWAY{2};
        const auto now = std::chrono::steady_clock::now();
        const bool wasAway = now - std::exchange(polledAt_, now) > AWAY;
        Move();
        int left = 0;
        while (CURLMsg* message = curl_multi_info_read(multi_, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            CURLcode result = message->data.result;
            if (wasAway && result == CURLE_OPERATION_TIMEDOUT) result = CURLE_RECV_ERROR;
            Http::Exchange* exchange = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &exchange);
            exchange->Finish(result);
            Drop(*exchange);
        }
    }

private:
    Exchanges() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi_ = curl_multi_init();
    }
    ~Exchanges() {
        while (!running_.empty()) Drop(*running_.back());
        curl_multi_cleanup(multi_);
        curl_global_cleanup();
    }

    void Move() {
        int running = 0;
        curl_multi_perform(multi_, &running);
    }

    CURLM* multi_;
    std::chrono::steady_clock::time_point polledAt_;
    std::vector<std::shared_ptr<Http::Exchange>> running_;
};

HttpError ErrorOf(CURLcode result, bool wasSentOn) {
    switch (result) {
        case CURLE_OK:
            return HttpError::None;
        case CURLE_URL_MALFORMAT:
        case CURLE_UNSUPPORTED_PROTOCOL:
            return wasSentOn ? HttpError::Redirects : HttpError::Address;
        case CURLE_TOO_MANY_REDIRECTS:
            return HttpError::Redirects;
        case CURLE_COULDNT_RESOLVE_PROXY:
        case CURLE_COULDNT_RESOLVE_HOST:
        case CURLE_COULDNT_CONNECT:
            return HttpError::Connection;
        case CURLE_PEER_FAILED_VERIFICATION:
        case CURLE_SSL_CACERT_BADFILE:
            return HttpError::Certificate;
        case CURLE_OPERATION_TIMEDOUT:
            return HttpError::TimedOut;
        case CURLE_FILESIZE_EXCEEDED:
            return HttpError::TooLarge;
        default:
            return HttpError::Interrupted;
    }
}

// What libcurl calls while an exchange runs.

size_t TakeHeader(char* data, size_t, size_t size, void* exchange) {
    return static_cast<Http::Exchange*>(exchange)->TakeHeader({data, size}) ? size : 0;
}

size_t TakeBody(char* data, size_t, size_t size, void* exchange) {
    return static_cast<Http::Exchange*>(exchange)->TakeBody({data, size}) ? size : 0;
}

size_t GiveForm(char* into, size_t, size_t room, void* pointer) {
    auto& exchange = *static_cast<Http::Exchange*>(pointer);
    size_t count = exchange.form.copy(into, room, exchange.formSent);
    exchange.formSent += count;
    return count;
}

// The form may go out again when the server sends us on, but never because a connection broke: the server
// may have acted on it already, and only the caller knows whether it may act twice.
int RewindForm(void* pointer, curl_off_t offset, int) {
    auto& exchange = *static_cast<Http::Exchange*>(pointer);
    if (exchange.answer.code == 0) return CURL_SEEKFUNC_FAIL;
    exchange.formSent = static_cast<size_t>(offset);
    return CURL_SEEKFUNC_OK;
}

// No proxy can reach it, even where all else goes through one.
bool IsOnThisMachine(const std::string& address) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), &curl_url_cleanup);
    curl_url_set(parts.get(), CURLUPART_URL, address.c_str(), 0);
    char* host = nullptr;
    if (curl_url_get(parts.get(), CURLUPART_HOST, &host, 0) != CURLUE_OK) return false;
    const bool isHere = SameIgnoringCase(host, "localhost") || std::string_view(host) == "127.0.0.1" ||
                        std::string_view(host) == "[::1]";
    curl_free(host);
    return isHere;
}

std::shared_ptr<Http::Exchange> Prepare(std::string address, const HttpOptions& options) {
    auto exchange = std::make_shared<Http::Exchange>();
    exchange->address = std::move(address);
    exchange->options = options;
    CURL* easy = exchange->easy = curl_easy_init();
    auto* self = exchange.get();
    curl_easy_setopt(easy, CURLOPT_URL, exchange->address.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(easy, CURLOPT_MAXREDIRS, MAX_REDIRECTS);
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, static_cast<long>(exchange->options.timeout * 1000));
    curl_easy_setopt(easy, CURLOPT_CONNECTTIMEOUT, Http::longestSilence);
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, Http::longestSilence);
    curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(easy, CURLOPT_MAXFILESIZE_LARGE, static_cast<curl_off_t>(exchange->options.maxBytes));
    curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, self->reason);
    curl_easy_setopt(easy, CURLOPT_HEADERFUNCTION, TakeHeader);
    curl_easy_setopt(easy, CURLOPT_HEADERDATA, self);
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, TakeBody);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, self);
    if (IsOnThisMachine(exchange->address)) curl_easy_setopt(easy, CURLOPT_PROXY, "");
    if (!TrustedCertificates().empty()) curl_easy_setopt(easy, CURLOPT_CAINFO, TrustedCertificates().c_str());
    return exchange;
}

}  // namespace

bool Http::Exchange::TakeHeader(std::string_view line) {
    if ((headerBytes += line.size()) > MAX_HEADER_BYTES)
        return Refuse(HttpError::TooLarge, "the answer's headers have no end");
    if (line.starts_with("HTTP/")) {  // of the first answer, or of the next after being sent on
        statusLine = Trim(line);
        answer.headers.clear();
        headersWhole = false;
        expected = -1;
        long code = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &code);
        answer.code = static_cast<int>(code);
        return true;
    }
    headersWhole = Trim(line).empty();
    size_t colon = line.find(':');
    if (colon == line.npos) return true;
    std::string_view name = line.substr(0, colon);
    std::string_view value = Trim(line.substr(colon + 1));
    answer.headers.emplace_back(name, value);
    return true;
}

bool Http::Exchange::TakeBody(std::string_view piece) {
    if (expected < 0) {
        curl_off_t length = -1;
        curl_easy_getinfo(easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        expected = length;
    }
    received += static_cast<int64_t>(piece.size());
    if (received > options.maxBytes) return Refuse(HttpError::TooLarge, "the answer is too large");
    answer.body += piece;
    return true;
}

void Http::Exchange::Finish(CURLcode result) {
    long sentOn = 0;
    curl_easy_getinfo(easy, CURLINFO_REDIRECT_COUNT, &sentOn);
    answer.error = refusal != HttpError::None ? refusal : ErrorOf(result, sentOn > 0);
    if (answer.error == HttpError::None && !headersWhole) {
        answer.error = HttpError::Interrupted;
        answer.errorText = "the connection ended within the answer's headers";
    }
    if (answer.error == HttpError::None && answer.code >= 400) {
        answer.error = HttpError::Status;
        answer.errorText = statusLine;
    }
    if (!answer.Ok() && answer.errorText.empty())
        answer.errorText = *reason ? reason : curl_easy_strerror(result);
    done = true;
}

std::string_view HttpAnswer::Header(std::string_view name) const {
    for (const auto& [each, value] : headers)
        if (SameIgnoringCase(each, name)) return value;
    return "";
}

Http::Http(std::shared_ptr<Exchange> exchange) : exchange_(std::move(exchange)) {
    static WorldStep step(World::Step::Inbox, &Http::Poll);
    step.Join();
    Exchanges::Get().Start(exchange_);
}

Http& Http::operator=(Http&& other) noexcept {
    Abort();
    exchange_ = std::move(other.exchange_);
    return *this;
}

Http::~Http() {
    Abort();
}

Http Http::Get(std::string address, HttpOptions options) {
    return Http(Prepare(std::move(address), options));
}

Http Http::Head(std::string address, HttpOptions options) {
    auto exchange = Prepare(std::move(address), options);
    curl_easy_setopt(exchange->easy, CURLOPT_NOBODY, 1L);
    // The limit is for what arrives, and here only the size does.
    curl_easy_setopt(exchange->easy, CURLOPT_MAXFILESIZE_LARGE, static_cast<curl_off_t>(0));
    return Http(std::move(exchange));
}

Http Http::Post(std::string address, const HttpForm& form, HttpOptions options) {
    auto exchange = Prepare(std::move(address), options);
    for (const auto& [name, value] : form) {
        if (!exchange->form.empty()) exchange->form += '&';
        exchange->form += PercentEncode(name) + '=' + PercentEncode(value);
    }
    static curl_slist* plain = curl_slist_append(nullptr, "Expect:");
    CURL* easy = exchange->easy;
    curl_easy_setopt(easy, CURLOPT_POST, 1L);
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, plain);
    curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(exchange->form.size()));
    curl_easy_setopt(easy, CURLOPT_READFUNCTION, GiveForm);
    curl_easy_setopt(easy, CURLOPT_READDATA, exchange.get());
    curl_easy_setopt(easy, CURLOPT_SEEKFUNCTION, RewindForm);
    curl_easy_setopt(easy, CURLOPT_SEEKDATA, exchange.get());
    return Http(std::move(exchange));
}

bool Http::IsDone() const {
    return !exchange_ || exchange_->done;
}

void Http::Abort() {
    if (IsDone()) return;
    Exchanges::Get().Drop(*exchange_);
    exchange_->answer.error = HttpError::Aborted;
    exchange_->answer.errorText = "aborted";
    exchange_->done = true;
}

float Http::Progress() const {
    if (!exchange_) return 0;
    if (exchange_->done && exchange_->answer.Ok()) return 1;
    if (exchange_->expected <= 0) return 0;
    return static_cast<float>(static_cast<double>(exchange_->received) /
                              static_cast<double>(exchange_->expected));
}

HttpAnswer& Http::Result() const {
    static HttpAnswer none;
    if (exchange_ && exchange_->done) return exchange_->answer;
    return none = {};
}

const HttpAnswer& Http::Answer() const {
    return Result();
}

bool Http::IsAnyRunning() {
    return Exchanges::Get().IsAnyRunning();
}

void Http::Poll() {
    Exchanges::Get().Poll();
}

void TrustCertificates(std::string file) {
    CertificateFile() = std::move(file);
}
const std::string& TrustedCertificates() {
    return CertificateFile();
}

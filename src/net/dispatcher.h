#pragma once

#include <functional>
#include <initializer_list>
#include <optional>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/record/json.h"
#include "net/http_manager.h"

// What to do with the answer to a command: a function that takes its record, or nothing when the answer
// carries none. Entered once, beside the functions:
//
//     static const AnswerHandlers handlers{{HttpProtocol::P_PET_LOCK, &P_PET_LOCK},
//                                          {HttpProtocol::P_SET_PET_DECK, &P_SET_PET_DECK}};
//
// A function that must know what was asked takes the request's packet as well. A function may answer why it
// can do nothing with the record: the request then counts as refused.
class AnswerHandler {
public:
    template <class R, class Answer>
    AnswerHandler(HttpProtocol command, R (*handle)(Answer)) : command(command) {
        using T = std::remove_cvref_t<Answer>;
        run = [handle](const JsonDocument& text, const std::any&, std::string& fault) {
            T answer;
            return Read(text, answer, fault) && Done(fault, [&] { return handle(std::move(answer)); });
        };
    }
    template <class R, class Answer, RequestPacket Packet>
    AnswerHandler(HttpProtocol command, R (*handle)(Answer, const Packet& request)) : command(command) {
        using T = std::remove_cvref_t<Answer>;
        run = [handle](const JsonDocument& text, const std::any& packet, std::string& fault) {
            T answer;
            const auto* request = std::any_cast<Packet>(&packet);
            if (!request) fault = "its request is not known";
            return request && Read(text, answer, fault) &&
                   Done(fault, [&] { return handle(std::move(answer), *request); });
        };
    }
    template <class R>
    AnswerHandler(HttpProtocol command, R (*handle)()) : command(command) {
        run = [handle](const JsonDocument&, const std::any&, std::string& fault) {
            return Done(fault, handle);
        };
    }

    HttpProtocol command;
    // False, with the reason, when the answer was of no use.
    std::function<bool(const JsonDocument& text, const std::any& packet, std::string& fault)> run;

private:
    template <class Call>
    static bool Done(std::string& fault, Call call) {
        if constexpr (std::is_void_v<std::invoke_result_t<Call>>)
            call();
        else
            fault = call();
        return fault.empty();
    }
    template <class T>
    static bool Read(const JsonDocument& text, T& answer, std::string& fault) {
        constexpr bool isPartial = requires { T::isPartial; };
        return (isPartial || HasAll(text, RecordOf<T>(), fault)) && text.Read(answer, &fault);
    }
    // Every record, list and map that is no std::optional must be there, unless the answer is marked as
    // partial.
    static bool HasAll(const JsonDocument& text, const Record* record, std::string& fault);
};

// They hold as long as this lives; then the former ones are back.
class AnswerHandlers {
public:
    AnswerHandlers(std::initializer_list<AnswerHandler> handlers);
    ~AnswerHandlers();
    AnswerHandlers(const AnswerHandlers&) = delete;
    AnswerHandlers& operator=(const AnswerHandlers&) = delete;

private:
    std::vector<std::pair<HttpProtocol, std::optional<AnswerHandler>>> former_;
};

// Hands the answers out: refusals to the player, everything else to the handler of its command and then to
// the sender.
namespace Dispatcher {

void ReceiveProc(const RecvData& data);
// Whether the answers to a command have a handler.
bool Takes(HttpProtocol command);
// Whether a text is from the game server at all. The sign-in page of a network is not.
bool HasHead(const JsonDocument& text);

// What the sign-in does for a user whom the server does not know; filled in by the title. False when that
// does not help.
inline bool (*registerUser)() = nullptr;

}  // namespace Dispatcher

#include "net/dispatcher.h"

#include <unordered_map>

#include "core/notices.h"
#include "core/res_mgr.h"
#include "core/texts/text.h"
#include "net/error_code.h"
#include "net/secrets.h"
#include "signals/title.h"
#include "signals/world.h"

namespace {

std::unordered_map<HttpProtocol, AnswerHandler>& AnswerTable() {
    static std::unordered_map<HttpProtocol, AnswerHandler> handlers;
    return handlers;
}

struct ErrorData {
    std::string err_type;
    int err_code = 0;
    FIELDS(ErrorData, err_type, err_code)
};

// What every answer begins with.
struct RecvHeader {
    int cmd = 0;
    int errorNumber = 0;
    std::optional<ErrorData> error;
    FIELD_MARKS({.field = "errorNumber", .alsoNamed = "errno"})
    FIELDS(RecvHeader, cmd, errorNumber, error)
};

enum class Treatment { Popup, PopupThenRestart, Register, NameTaken };

Treatment TreatmentOf(int error, HttpProtocol command) {
    switch (error) {
        case ERR_PARAMS:
        case ERR_RNKDEY:
        case ERR_TIMEOUT:
            return Treatment::PopupThenRestart;
        case ERR_NOT_FOUND_USER:
            return command == HttpProtocol::P_USER_LOGIN && Dispatcher::registerUser ? Treatment::Register
                                                                                     : Treatment::Popup;
        case ERR_DUP_NICKNAME:
            return command == HttpProtocol::P_USER_CHECK_NICKNAME ||
                           command == HttpProtocol::P_USER_CREATE_CHAR
                       ? Treatment::NameTaken
                       : Treatment::Popup;
        case ERR_CHARACTER_ALREADY_CREATE:
            // The answer that said so was lost: the next login finds the character.
            return command == HttpProtocol::P_USER_CREATE_CHAR ? Treatment::PopupThenRestart
                                                               : Treatment::Popup;
        default:
            return Treatment::Popup;
    }
}

std::string NameOf(HttpProtocol command) {
    std::string_view name = EnumName(command);
    return name.empty() ? std::to_string(static_cast<int>(command)) : std::string(name);
}

void Refuse(const RecvData& data, std::string text, PopupCallback ok = {}) {
    World::Current().Guard("refused request", [&] { data.refusal(); });
    Notices::Show(DisplayText("오류"), std::move(text), std::move(ok));
}

void Refuse(const RecvData& data, int error) {
    const Treatment treatment = TreatmentOf(error, data.cmd);
    if (treatment == Treatment::Register && Dispatcher::registerUser()) return;
    const bool isVisitOver = treatment == Treatment::PopupThenRestart;
    if (isVisitOver) ZoneNetworkManagerSignals::isVisitOver.Raise();
    const std::string number = std::to_string(error);
    Log::Info("The server refuses ", NameOf(data.cmd), ": ", number);
    if (treatment == Treatment::NameTaken) return TitleSceneSignals::makeCharacterError.Raise(1);
    Refuse(data, DisplayText(number) + "\n[" + number + "]",
           isVisitOver ? PopupCallback(&ResMgr::LoadInit) : PopupCallback());
}

// The answer can be read, is for this command and no refusal; false, with the reason, when its handler
// cannot use it.
bool Handle(const JsonDocument& text, const RecvData& data, std::string& fault) {
    auto handler = AnswerTable().find(data.cmd);
    if (handler == AnswerTable().end()) return true;
    try {
        return handler->second.run(text, data.packet, fault);
    } catch (...) {
        ReportFault(NameOf(data.cmd));
        fault = "its handler failed";
        return false;
    }
}

}  // namespace

AnswerHandlers::AnswerHandlers(std::initializer_list<AnswerHandler> handlers) {
    for (const AnswerHandler& handler : handlers) {
        const auto known = AnswerTable().find(handler.command);
        former_.emplace_back(handler.command, known == AnswerTable().end()
                                                  ? std::nullopt
                                                  : std::optional<AnswerHandler>(known->second));
        AnswerTable().insert_or_assign(handler.command, handler);
    }
}

AnswerHandlers::~AnswerHandlers() {
    for (const auto& [command, handler] : former_)
        if (handler)
            AnswerTable().insert_or_assign(command, *handler);
        else
            AnswerTable().erase(command);
}

bool AnswerHandler::HasAll(const JsonDocument& text, const Record* record, std::string& fault) {
    if (!record) return true;
    for (const Field& field : record->fields) {
        ValueType::Kind kind = field.type->kind;
        if (kind != ValueType::RECORD && kind != ValueType::LIST && kind != ValueType::MAP) continue;
        JsonValue::Kind found = text.Root()[field.name].GetKind();
        if (found == JsonValue::ABSENT || found == JsonValue::NULL_VALUE) {
            fault = std::string(field.name) + " is missing";
            return false;
        }
    }
    return true;
}

bool Dispatcher::Takes(HttpProtocol command) {
    return AnswerTable().contains(command);
}

bool Dispatcher::HasHead(const JsonDocument& text) {
    RecvHeader head;
    return text && text.Root()["cmd"] && text.Read(head);
}

void Dispatcher::ReceiveProc(const RecvData& data) {
    constexpr std::string_view MARK = "<color=#FF0000><b>RECV_ERROR : </b></color>";
    std::string fault;
    const JsonDocument& text = data.text;
    RecvHeader head;
    bool isUsable = text && text.Read(head, &fault);
    if (isUsable && head.error) Log::Error(MARK, NameOf(data.cmd), "\n", WithoutSecrets(data.json));
    if (isUsable && head.errorNumber != 0) return Refuse(data, head.errorNumber);
    if (isUsable && head.cmd != static_cast<int>(data.cmd)) {
        fault = "it answers command " + std::to_string(head.cmd);
        isUsable = false;
    }
    if (isUsable && Handle(text, data, fault)) {
        World::Current().Guard("answer", [&] { data.callback(data.json); });
    } else {
        Log::Error(MARK, NameOf(data.cmd), ", ", data.json.size(), " bytes\n", fault);
        Refuse(data, DisplayText("통신 오류가 발생하였습니다."));
    }
}

/*
 * Takes a request's JSON text apart into its head, its sender and, through Read, the arguments of
 * the command.
 */
#include "sandbox/web/envelope.h"

namespace {

struct Head {
    HttpProtocol cmd{};
    int packet_idx = 0;
    int rnd = 0;
    int64_t time_stamp = 0;
    FIELDS(Head, cmd, packet_idx, rnd, time_stamp)
};

}  // namespace

Envelope::Envelope(std::string_view text) : text_(text) {
    Head head;
    if (!text_ || !text_.Read(head)) return;
    cmd = head.cmd;
    packet_idx = head.packet_idx;
    rnd = head.rnd;
    time_stamp = head.time_stamp;
    JsonValue info = text_.Root()["info"];
    std::optional<std::string_view> account = info[size_t{0}].Text();
    std::optional<int64_t> character = IsAccountCommand(cmd) ? 0 : info[size_t{1}].Int();
    uuid = account.value_or("");
    cidx = character.value_or(0);
    // An empty account or character 0 is still good; only a missing one, or one of another kind,
    // is not.
    isGood_ = account && character;
}

bool Envelope::Read(const Record* arguments, void* packet) const {
    JsonValue info = text_.Root()["info"];
    // Arguments follow account and character, so three fields need an "info" of five values. In
    // account commands they start at the front, and the account is read as one of them.
    size_t next = IsAccountCommand(cmd) ? 0 : 2;
    if (!arguments) return info.Size() == next;
    for (const Field& field : arguments->fields)
        if (!JsonDocument::ReadValue(info[next++], *field.type, field.In(packet), nullptr)) return false;
    return info.Size() == next;
}

/*
 * Stamps outgoing frames with their command and the cidx current at construction.
 */
#include "net/chat/frames.h"

#include "engine/text/utf8.h"
#include "net/packet_global.h"

WebSendPacketBase::WebSendPacketBase(WebProtocol command)
    : cmd(LowerCase(EnumName(command))), cidx(PacketGlobal::cidx) {}

/*
 * Lists the fields of the chat records for a visitor, in a fixed order and with a width for each
 * number.
 */
#include "net/chat/ThemeChat.h"

namespace Pv2 {

// Leaves value and last at their defaults, 0 and 2.
ThemeChat::ThemeChat(std::wstring name, Color color, std::uint8_t kind, ChatType type, std::wstring text, std::uint32_t themeId)
    : name(std::move(name)), color(color), kind(kind), type(type), text(std::move(text)), themeId(themeId) {}

void ThemeChat::Fields(Velkor::FieldVisitor& v) {
    v.U32("value", value);
    v.WideText("name", name);
    v.U32("color", color);
    v.U8("kind", kind);
    v.U16("type", type);
    v.WideText("text", text);
    v.U32("themeId", themeId);
    v.U8("last", last);
}

void ChannelId::Fields(Velkor::FieldVisitor& v) {
    // The member has 32 bits but is visited as 8, so only types up to 255 fit.
    v.U8("type", type);
    v.U32("id", id);
}

void ChatForbidData::Fields(Velkor::FieldVisitor& v) {
    v.U32("value", value);
    v.U32("type", type);
    v.WideText("name", name);
}

void ChatTooFast::Fields(Velkor::FieldVisitor& v) {
    v.U32("value1", value1);
    v.U32("value2", value2);
}

}

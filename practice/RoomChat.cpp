/*
 * Carries chat between the players of one room, and over channels between rooms. Each chat message
 * travels inside a pass command of type kPassChat, and the inner type tells what the client wants
 * or what it receives. Subscriptions are kept in the seat, so they end with it, and publishing
 * searches the seats of all rooms for them.
 */
#include "net/chat/ThemeChat.h"
#include "practice/Hub.h"

// A room's chat. It uses pass commands, which travel together with those of the game, but don't belong to it.
namespace practice {
namespace {

constexpr std::uint8_t kPassChat = 10;

enum FromUser : std::uint8_t { kLine, kWhisper, kPublish, kSubscribe, kUnsubscribe };
enum ToUser : std::uint8_t { kLineHeard = 0, kWhisperHeard = 1, kNotDelivered = 3, kChannelHeard = 4 };
enum Reason : std::uint32_t { kOffline = 1 };

void SendChat(Seat& seat, const Message& chat) { seat.SendPass(Message::Of(kPassChat, chat)); }

}

void Room::Say(const std::wstring& speaker, const std::wstring& text) const {
    constexpr Pv2::Color kWhite = 0xFFFFFFFF;
    const Pv2::ThemeChat line(speaker, kWhite, 0, Pv2::ChatType::Room, text, m_theme.id);
    for (Seat* seat : m_seats) SendChat(*seat, Message::Of(kLineHeard, line));
}

void Room::OnPassCommand(Seat& seat, const Message& command) {
    if (command.type != kPassChat) return;
    const auto chat = command.Read().ReadObject<Message>();
    auto in = chat.Read();
    // The order of FromUser matters here: types from kPublish on begin with a channel, and from
    // kSubscribe on nothing else is read.
    const auto channel = chat.type >= kPublish ? in.ReadObject<Pv2::ChannelId>() : Pv2::ChannelId();
    if (chat.type == kSubscribe) seat.channels.insert(channel);
    if (chat.type == kUnsubscribe) seat.channels.erase(channel);
    if (chat.type >= kSubscribe) return;

    auto line = in.ReadObject<Pv2::ThemeChat>();
    // In a whisper, the client's line carries the hearer's nickname as its name. The sender's
    // nickname takes its place, so that hearers see who wrote the line, whatever name the client
    // sent.
    const std::wstring target = std::exchange(line.name, seat.player.account.nickname);
    switch (chat.type) {
        case kLine:
            for (Seat* other : m_seats) SendChat(*other, Message::Of(kLineHeard, line));
            break;
        case kWhisper: {
            // Only this room is searched, so a player who sits in another one counts as offline.
            const auto hearer =
                std::find_if(m_seats.begin(), m_seats.end(), [&](const Seat* s) { return s->player.account.nickname == target; });
            if (hearer != m_seats.end())
                SendChat(**hearer, Message::Of(kWhisperHeard, line));
            else
                SendChat(seat, Message::Of(kNotDelivered, Pv2::ChatForbidData{m_theme.id, kOffline, target}));
            break;
        }
        case kPublish:
            for (const auto& [theme, room] : m_hub.rooms) {
                for (Seat* other : room->Seats()) {
                    if (other->channels.contains(channel)) SendChat(*other, Message::Of(kChannelHeard, channel, line));
                }
            }
            break;
    }
}

}

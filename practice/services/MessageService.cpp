/*
 * Passes chat lines on between players who sit in the same room. OnCommand finds the room by the
 * theme in the line and drops the line if the room is unknown or the speaker has no seat there. A
 * whisper that can't be delivered is answered through Refuse, with the reason and the intended
 * hearer.
 */
#include "net/chat/ThemeChat.h"
#include "practice/Hub.h"

namespace practice {
namespace {

enum FromUser : std::uint8_t { kRoomLine = 6, kWhisper = 7 };
enum ToUser : std::uint8_t { kRoomLineHeard = 129, kWhisperHeard = 130, kNotDelivered = 132 };
enum Reason : std::uint32_t { kOffline = 1, kOtherRoom = 2 };

/// Chat between the players of one room, and whispers.
class MessageService : public Service {
public:
    using Service::Service;

private:
    void OnCommand(Player& player, const Message& command) override {
        if (command.type != kRoomLine && command.type != kWhisper) return;
        auto line = command.Read().ReadObject<Pv2::ThemeChat>();
        const Room* const room = m_hub.FindRoom([&](const Room& room) { return room.GetTheme().id == line.themeId; });
        if (!room || !player.FindSeat(*room)) return;
        // The same field names the hearer on the way in and the speaker on the way out, so the
        // hearer's name must be saved here.
        const std::wstring target = std::exchange(line.name, player.account.nickname);
        if (command.type == kRoomLine) {
            // Speakers get their own line back too, as they have a seat in the room. Whispers go
            // to the hearer only.
            for (const Seat* seat : room->Seats()) Send(seat->player, Message::Of(kRoomLineHeard, line));
        } else if (Player* const hearer = m_hub.FindPlayer([&](const Player& other) { return other.account.nickname == target; });
                   !hearer || !hearer->IsOnline()) {
            Refuse(player, line.themeId, kOffline, target);
        } else if (!hearer->FindSeat(*room)) {
            Refuse(player, line.themeId, kOtherRoom, target);
        } else {
            Send(*hearer, Message::Of(kWhisperHeard, line));
        }
    }

    void Refuse(Player& player, std::uint32_t themeId, Reason reason, const std::wstring& target) const {
        Send(player, Message::Of(kNotDelivered, Pv2::ChatForbidData{themeId, reason, target}));
    }
};

const Service::Kind s_kind = Service::Kind::Of<MessageService>(Pv2::ServiceType::Message);

}
}

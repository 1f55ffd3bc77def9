#include "practice/Room.h"

namespace practice {
namespace {

/// Sends every command back, for testing connections.
class EchoRoom : public Room {
public:
    using Room::Room;

private:
    void OnCommand(Seat& seat, const Message& command) override { seat.Send(command); }
};

const Room::Kind s_kind = Room::Kind::Of<EchoRoom>("Echo");

}
}

#include "games/fantan/wire/RoomRecords.h"
#include "practice/games/fantan/FantanDealer.h"

namespace practice::fantan {
namespace {

class FantanRoom : public ListedRoom {
public:
    FantanRoom(Hub& hub, const Game& game, const Theme& theme) : ListedRoom(hub, game, theme, kSeating) {}

    Bytes CareerReply(const Player& player) const override {
        const Career career = player.CareerIn(m_game.id);
        const tagFT_MERIT_DETAIL_DEPOSIT record{
            .level = career.Level(), .score = career.Experience(), .counts = {career.Rounds(), career.wins, career.losses, career.draws}};
        return Message::Of(0, record).content;
    }

private:
    std::unique_ptr<ListedDealer> MakeDealer(const Table::TableData& table) override {
        return std::make_unique<FantanDealer>(*this, table);
    }

    void SendLeft(Seat& seat, std::uint16_t) override { seat.Send(Message::Of(FT_SERVER_GAME_FORCE_BACK, Table::Request{1})); }

    // A client that returns to the room list after a game requests the first data again. It must not get an answer, because it would then
    // request a new seat.
    bool OnRoomCommand(Seat& seat, const Message& command) override {
        return (command.type == FT_CLIENT_GAME_REQ_FIRST_DATA && IsInformed(seat)) || ListedRoom::OnRoomCommand(seat, command);
    }
};

const Room::Kind s_kind = Room::Kind::Of<FantanRoom>("Fantan");

}
}

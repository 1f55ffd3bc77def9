/*
 * Provides the room of a thirteen-card game: seating, show time, a dealer for a given table, and a
 * career reply built from the player's record under this game's id.
 */
#include "games/zavir13/wire/RoomRecords.h"
#include "practice/games/zavir13/ThirteenDealer.h"

namespace practice::thirteen {
namespace {

class ThirteenRoom : public ListedRoom {
public:
    ThirteenRoom(Hub& hub, const Game& game, const Theme& theme) : ListedRoom(hub, game, theme, Zavir13::kSeating) {}

    Bytes CareerReply(const Player& player) const override {
        const Career career = player.CareerIn(m_game.id);
        const Zavir13::CareerRecord record{
            .level = career.Level(), .score = career.Experience(), .counts = {career.Rounds(), career.wins, career.losses, career.draws}};
        return Message::Of(0, record).content;
    }

private:
    std::uint64_t ShowTime() const override { return 25000; }

    std::unique_ptr<ListedDealer> MakeDealer(const Table::TableData& table) override {
        return std::make_unique<ThirteenDealer>(*this, table);
    }
};

// Code elsewhere can't name the class, which is in an unnamed namespace, so this constant ties it
// to the name `Zavir13`.
const Room::Kind s_kind = Room::Kind::Of<ThirteenRoom>("Zavir13");

}
}

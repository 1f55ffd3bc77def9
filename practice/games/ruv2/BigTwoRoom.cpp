/*
 * Matches players to Big Two tables by stake. A request for a table is checked against the theme's
 * stakes and the player's money; the player then joins a table that still gathers players at this
 * stake, or gets a new one. The room's theme and its own settings supply both the status that
 * clients see and the `Terms` that a new table keeps for its whole game. Commands reach their
 * handlers through `kCommands`, and leaving a table goes through its dealer before the client gets
 * its answer.
 */
#include "net/PlatformGames.h"
#include "practice/Hub.h"
#include "practice/games/ruv2/BigTwoDealer.h"
#include "practice/games/table/TableRoom.h"
#include "practice/services/player/Titles.h"

namespace practice::bigtwo {
namespace {

using namespace Ruv2;

/// Settings of a room, from its member "own" in practice/world.
struct Settings {
    std::uint32_t rules = RULE_THREE_OF_A_KIND | RULE_WINNER_LEADS;
    std::uint8_t seconds = 20;
    std::uint8_t multiplier = 2;
    bool hidesMultiplier = false;
    bool limitsWins = false;

    void Fields(Velkor::FieldVisitor& v) {
        v.U32("rules", rules);
        v.U8("seconds", seconds).Between(3, 99);
        v.U8("multiplier", multiplier).Between(1, 10);
        v.Bool("hidesMultiplier", hidesMultiplier);
        v.Bool("limitsWins", limitsWins);
    }
};

/// Seats players who request the same stake at one table. Players of the slot machine join such a room, too, but never request a table.
class BigTwoRoom : public TableRoom {
public:
    BigTwoRoom(Hub& hub, const Game& game, const Theme& theme) : TableRoom(hub, game, theme) { theme.ReadOwn(m_own); }

    Velkor::SharedBuffer CustomStatus() const override { return StatusOf(Setting()); }

    Bytes CareerReply(const Player& player) const override {
        const Career career = player.CareerIn(m_game.id);
        Ruv2::CareerReply reply;
        reply.player.level = TitleLevelOf(m_hub, player);
        reply.player.exp = career.Experience();
        reply.player.totalRound = career.Rounds();
        reply.player.record = {career.wins, career.losses, career.draws};
        // Only the content is returned, so the message type 0 has no effect.
        return Message::Of(0, reply).content;
    }

private:
    static const Pv2::CommandTable<BigTwoRoom, Seat&> kCommands;

    // The client sends this command when it shows the final result. `BigTwoDealer::OnAgent` finds out when the player has seen the result
    // of a round.
    bool EndsShow(const Message& command) const override {
        // The content must be exactly this one byte. Quitting with another reason doesn't end the
        // show.
        return command.type == U2G_QUIT_GAME && command.content == Bytes{LEAVE_GAME_OVER};
    }

    bool OnRoomCommand(Seat& seat, const Message& command) override {
        return kCommands.TryDispatch(*this, command.type, command.content, seat);
    }

    void OnDefaultSetting(Seat& seat) {
        // The modulo keeps an index beyond the end of `kScores` in range: an index equal to the
        // number of stakes selects the first one.
        RoomDefaultSetting setting{TermsAt(kScores[m_theme.setting.scoreIndex % std::size(kScores)]).room};
        setting.magnificationOff = m_own.hidesMultiplier ? m_own.multiplier : 0;
        seat.Send(Message::Of(G2U_ROOM_DEFAULT_SETTING, setting));
    }

    void OnOpenRoom(Seat& seat, const MatchOption& option) {
        // A player who already has a table gets no answer and no second seat if the request is
        // repeated.
        if (FindDealer(seat)) return;
        const std::uint8_t answer = Permission(seat, option.score);
        // Sent before `Sit`, so that the client knows the answer before it hears from the table.
        seat.Send(Message::Of(G2U_PERMIT_OPEN_ROOM_AUTO, answer));
        if (answer != ALLOCATE_OK) return;
        // The cast relies on `BigTwoDealer` being the only type of dealer that this room opens.
        Dealer* const open = FindOpenTable([&](Dealer& dealer) {
            const auto& table = static_cast<BigTwoDealer&>(dealer);
            return table.Gathers() && table.Stake() == option.score;
        });
        (open ? *open : Open<BigTwoDealer>(*this, TermsAt(option.score))).Sit(seat);
    }

    void OnCancel(Seat& seat) {
        Unseat(seat);
        seat.Send(Message::Of(G2U_PERMIT_CANCEL_ALLOCATE, std::uint8_t{ALLOCATE_OK}));
    }

    void OnQuit(Seat& seat, std::uint8_t reason) {
        if (auto* const table = DealerOf<BigTwoDealer>(seat)) table->Quit(seat, LeaveRoomReason{reason});
        seat.Send(Message::Of(G2U_LEAVE_ROOM, reason));
    }

    std::uint8_t Permission(const Seat& seat, std::uint32_t score) const {
        // A planned refusal comes before all other checks. If its code is 0, the client gets
        // `ALLOCATE_NO_EMPTY_ROOM` instead.
        if (const auto refusal = TakeRefusal(seat, U2G_OPEN_ROOM_AUTO)) return *refusal ? *refusal : ALLOCATE_NO_EMPTY_ROOM;
        // The position of a stake in `kScores` is also its bit in `matchScore`: a mask of 0b101
        // permits the first and the third stake. An unknown stake yields the size of the list,
        // which must be ruled out before the shift.
        const auto bit = std::ranges::find(kScores, score) - std::begin(kScores);
        if (bit == std::ssize(kScores) || !(m_theme.setting.matchScore >> bit & 1)) return ALLOCATE_FAILED;
        // A free server drops the part that depends on the stake, but `minMoney` still counts.
        // With a stake of 100, a multiple of 30 and a minimum of 2000, a player needs 3000, or
        // 2000 on a free server.
        const std::uint32_t needed =
            std::max(Setting().isFreeServer ? 0 : score * Pv2::PlatformGame::BigTwo.limitMultiple, m_theme.setting.minMoney);
        return seat.player.Money() < needed ? ALLOCATE_NO_MONEY : ALLOCATE_OK;
    }

    ServerDefaultSetting Setting() const {
        const Pv2::Poker::ServerSetting& common = m_theme.setting;
        ServerDefaultSetting setting;
        setting.lobbyId = Pv2::Poker::LobbyId(common.lobbyId);
        // Depends on `lobbyId`, which must be set first.
        setting.isFreeServer = ServerDefaultSetting::IsFree(setting.lobbyId);
        setting.isAutoAllocate = true;
        setting.minMoney = static_cast<std::int32_t>(common.minMoney);
        setting.maxMoney = static_cast<std::int32_t>(common.maxMoney);
        setting.optionFlags = m_own.limitsWins ? kOptionWinLimit : 0;
        setting.scoreIndex = common.scoreIndex;
        setting.roundCount = common.roundCount;
        setting.changeThree = static_cast<std::int32_t>(common.changeThree);
        setting.matchScore = static_cast<std::int32_t>(common.matchScore);
        setting.themeGroup = common.themeGroup;
        setting.isJoinable = common.isJoinable;
        return setting;
    }

    Terms TermsAt(std::uint32_t score) const {
        // A table plays at least one round, even if the theme has a count of 0.
        const RoomBasicInfo room{m_theme.id,    m_theme.title, std::max<std::uint8_t>(m_theme.setting.roundCount, 1),
                                 m_own.seconds, score,         m_own.rules};
        return {room, Setting().ChangesThree(), m_own.limitsWins, m_own.multiplier};
    }

    bigtwo::Settings m_own;
};

// The parameters after the seat determine what is read from a command's content: a `MatchOption`
// to open a room, one byte to quit, and nothing for the other two.
const Pv2::CommandTable<BigTwoRoom, Seat&> BigTwoRoom::kCommands = {
    {U2G_ROOM_DEFAULT_SETTING, &BigTwoRoom::OnDefaultSetting},
    {U2G_OPEN_ROOM_AUTO, &BigTwoRoom::OnOpenRoom},
    {U2G_CANCEL_ALLOCATE, &BigTwoRoom::OnCancel},
    {U2G_QUIT_GAME, &BigTwoRoom::OnQuit},
};

const Room::Kind s_kind = Room::Kind::Of<BigTwoRoom>("Ruv2");

}
}

#pragma once
#include "games/mahjong/wire/MoveRecords.h"
#include "practice/games/mahjong/Layout.h"
#include "practice/games/mahjong/MahjongRoom.h"
#include "practice/games/mahjong/Members.h"
#include "practice/games/mahjong/rules/Bot.h"
#include "practice/games/mahjong/rules/Score.h"
#include "practice/services/mall/Mall.h"

namespace practice::mahjong {

/// The stakes and the length of a table's games.
struct Terms {
    const Mj::MobileGameServerInfo* server;
    std::uint8_t rounds;  // number of wind rounds; 0 means that a game is a single deal
    std::uint8_t turnSeconds;

    bool operator==(const Terms&) const = default;
};

bool Affords(const Mj::MobileGameServerInfo& server, std::uint32_t money);

/// A table of the sixteen-tile game. MahjongDealer.cpp has the game with its deals and results, MahjongDealerTurns.cpp
/// what happens between them.
class MahjongDealer : public Dealer {
public:
    MahjongDealer(MahjongRoom& room, const Terms& terms);

    const Terms& GetTerms() const { return m_terms; }

    // The table's tiles, for tests
    const Hand& HandOf(int chair) const { return m_hands.at(chair); }
    const Wall& GetWall() const { return m_wall; }
    Tile LooseTile() const { return m_loose; }

protected:
    void Start() override;
    void OnCommand(Chair& chair, const Message& command) override;
    void OnLeft(Chair& chair) override;
    bool HoldsHand(const Chair& chair) const override { return m_isDealt && CostsToLeave(chair); }
    std::optional<std::uint32_t> LeastFine() const override;
    bool Fine(Chair& chair) override;
    virtual void Announce();  // tells the clients that the table is full
    virtual void OnGameOver() { Dismiss(); }
    /// True if the player must pay to leave the game. The client warns them of this, but only after it has shown the table. Before that,
    /// leaving is free.
    virtual bool CostsToLeave(const Chair& chair) const { return m_arrived & Only(chair); }

    template <class Record>
    void Tell(std::uint8_t code, const Record& record, Chairs chairs = kAllChairs) const {
        Send(Message::Of(code, record), chairs);
    }
    static std::uint32_t IdOf(const Chair& chair) { return chair.accountId; }

private:
    /// How a round ends.
    struct Ending {
        Chair* winner = nullptr;   // null if nobody has won
        Chair* shooter = nullptr;  // null after a self-draw
        Tile tile = {};
        bool isRobbed = false;  // the winner has taken the tile from a kong
    };

    // The game with its deals and results
    Message FirstData();
    void DrawSeats();
    void Shuffle();
    void Deal();
    void SendDeal(const Chair& chair, const Mj::Dice& dice, const Tiles& replacements) const;
    void SendExtras() const;
    Tile TurnGoldCard();
    void AwaitExchange();
    Tiles Exchange(Chair& chair, const Tiles& given);
    void AwaitArrivals();
    void EndHand(const Ending& ending);
    Mall::PropInUse PropOf(const Chair& chair) const;  // an empty record if the player has no prop, or if its time is over
    Mj::PatternHits Judge(const Ending& ending);
    std::vector<Outcome> Outcomes(const Ending& ending, const Mj::PatternHits& hits) const;
    void AwardPrize(const Ending& ending, const Mj::PatternHits& hits);
    void PassBank(const Ending& ending);
    std::uint8_t EarlyEnd() const;  // returns one of Mj::EndKind
    void Finish();

    // The players' turns and claims
    void Draw(Chair& chair, bool fromTail);
    bool OfferFlowerWin();
    void AwaitTurn(Chair& chair);
    bool TakeTurn(Chair& chair, const Message& command);
    void DecideTurn(Chair& chair);
    void Discard(Chair& chair, Tile tile);
    void Declare(Chair& chair);
    void MakeOwnKong(Chair& chair, Tile tile);
    void AwaitClaims(Tile tile, Loop::Work then);
    bool TakeClaim(Chair& chair, const Message& command, Tile tile);
    void DecideClaim(Chair& chair, Tile tile);
    Chair* SettleClaims(const Chair& source);
    void HandOutDiscard(Chair& thrower);
    void Bar(Chair& chair, bool wasLate);
    // Tells the player why their move is refused. Always returns false, so that functions such as `TakeTurn` can return the result.
    bool Refuse(const Chair& chair, std::uint8_t rule) const;
    bool RefuseWin(const Chair& chair) const;
    void SendKong(const Chair& chair, PvMobile::tagMjServerPlayPermission kong, bool isHidden);
    void Cheer(const Chair& chair);

    Bot BotOf(const Chair& chair);
    std::uint64_t MoveTime() const;
    Chairs Humans() const { return ChairsThat(&Chair::seat); }
    int PlaceOf(const Chair& chair) const;  // index in `m_order`
    Chair& Behind(const Chair& chair, int turns);
    Chair& Banker() { return m_chairs[m_order[m_banker]]; }

    MahjongRoom& m_mahjongRoom;
    Members& m_members;
    const Terms m_terms;
    const std::uint32_t m_number;

    // The state of the game
    Mj::BySeat<int> m_order{};  // chairs in the order of turns, which the seat draw has decided
    Mj::BySeat<Mall::PropInUse> m_props;
    Mj::BySeat<std::int32_t> m_points{}, m_propPoints{};  // points for the room's contest
    Mj::BySeat<std::uint32_t> m_experienceBefore{};
    std::uint64_t m_startedAt = 0;
    Chairs m_arrived = 0;  // players whose client has shown the table
    int m_games = 0;
    int m_banker = 0;       // the dealer's index in `m_order`
    int m_streak = 0;       // how often this dealer has stayed dealer
    int m_banksPassed = 0;  // how often the dealer has changed

    // The state of the round. Arrays are by chair.
    bool m_isDealt = false;  // the tiles are dealt, and the round has no result yet
    Layout m_layout;
    Chairs m_idle = 0;  // bots that discard what they draw, and do nothing else
    Wall m_wall;
    Mj::BySeat<Hand> m_hands;
    Tiles m_goldCards;
    int m_multiplier = 1;
    // The last discard, until it is clear who gets it. After a win, it is the winning tile, unless that is a flower or was robbed from a
    // kong.
    Tile m_loose;
    std::uint16_t m_throws = 0;  // number of discards in this round

    // A player's choice in the move for which the table is waiting.
    struct Choice {
        Mj::ClaimFlags offers = 0;
        Play play = {};
        bool hasDeclined = false;
        bool wasLate = false;
    };
    Mj::BySeat<Choice> m_choices;
};

}

#pragma once
#include "games/mahjong/wire/MoveRecords.h"
#include "practice/games/mahjong/Layout.h"
#include "practice/games/mahjong/MahjongRoom.h"
#include "practice/games/mahjong/Members.h"
#include "practice/games/mahjong/rules/Bot.h"
#include "practice/games/mahjong/rules/Score.h"
#include "practice/services/mall/Mall.h"

namespace practice::mahjong {

/// What a table plays for.
struct Terms {
    const Mj::MobileGameServerInfo* server;
    std::uint8_t rounds;  // 0: one hand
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

    // For tests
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
    virtual void Announce();  // that the table is full
    virtual void OnGameOver() { Dismiss(); }
    /// The client's question says so, and a player who hasn't been at the table yet was never asked.
    virtual bool CostsToLeave(const Chair& chair) const { return m_arrived & Only(chair); }

    template <class Record>
    void Tell(std::uint8_t code, const Record& record, Chairs chairs = kAllChairs) const {
        Send(Message::Of(code, record), chairs);
    }
    static std::uint32_t IdOf(const Chair& chair) { return chair.accountId; }

private:
    /// Who has won, and from whom; nobody in a drawn hand.
    struct Ending {
        Chair* winner = nullptr;
        Chair* shooter = nullptr;
        Tile tile = {};
        bool isRobbed = false;
    };

    // The game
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
    Mall::PropInUse PropOf(const Chair& chair) const;  // as long as it holds
    Mj::PatternHits Judge(const Ending& ending);
    std::vector<Outcome> Outcomes(const Ending& ending, const Mj::PatternHits& hits) const;
    void AwardPrize(const Ending& ending, const Mj::PatternHits& hits);
    void PassBank(const Ending& ending);
    std::uint8_t EarlyEnd() const;  // Mj::EndKind
    void Finish();

    // The turns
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
    bool Refuse(const Chair& chair, std::uint8_t rule) const;  // false, for a wait's `take`
    bool RefuseWin(const Chair& chair) const;
    void SendKong(const Chair& chair, PvMobile::tagMjServerPlayPermission kong, bool isHidden);
    void Cheer(const Chair& chair);

    Bot BotOf(const Chair& chair);
    std::uint64_t MoveTime() const;
    Chairs Humans() const { return ChairsThat(&Chair::seat); }
    int PlaceOf(const Chair& chair) const;  // in the seat draw
    Chair& Behind(const Chair& chair, int turns);
    Chair& Banker() { return m_chairs[m_order[m_banker]]; }

    MahjongRoom& m_mahjongRoom;
    Members& m_members;
    const Terms m_terms;
    const std::uint32_t m_number;

    // Of the game
    Mj::BySeat<int> m_order{};  // chairs, as the seat draw has them
    Mj::BySeat<Mall::PropInUse> m_props;
    Mj::BySeat<std::int32_t> m_points{}, m_propPoints{};  // for the room's contest
    Mj::BySeat<std::uint32_t> m_experienceBefore{};
    std::uint64_t m_startedAt = 0;
    Chairs m_arrived = 0;
    int m_games = 0;
    int m_banker = 0;  // his place
    int m_streak = 0;
    int m_banksPassed = 0;

    // Of the hand, by chair
    bool m_isDealt = false;  // its result is still to come
    Layout m_layout;
    Chairs m_idle = 0;  // bots who only throw what they draw
    Wall m_wall;
    Mj::BySeat<Hand> m_hands;
    Tiles m_goldCards;
    int m_multiplier = 1;
    Tile m_loose;  // thrown, and in no sea or meld yet; after a win, the winning tile
    std::uint16_t m_throws = 0;

    // Of the move that is waited for, by chair
    struct Choice {
        Mj::ClaimFlags offers = 0;
        Play play = {};
        bool hasDeclined = false;
        bool wasLate = false;
    };
    Mj::BySeat<Choice> m_choices;
};

}

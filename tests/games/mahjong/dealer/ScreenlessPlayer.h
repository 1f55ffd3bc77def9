#pragma once
#include "games/mahjong/rules/tai/Tw16MjFanTypes.h"
#include "practice/games/mahjong/MahjongDealer.h"

namespace test {

/// A mahjong client without a screen. It knows the table only from the commands, and uses the client's records and rules. It checks offers
/// and results by these rules, and describes the game in `story`.
class ScreenlessPlayer {
public:
    enum Manner {
        Plans,    // makes sensible moves, most of them chosen by the client's `Planner`
        Watches,  // sends only the answers that a screen sends by itself; the test makes the moves
        Silent,   // sends nothing by itself
    };

    ScreenlessPlayer(std::uint32_t id, std::function<void(const practice::Message&)> send) : id(id), send(std::move(send)) {}

    void Hear(const practice::Message& command);
    /// Compares all tiles with the dealer's. Call it when the player has received everything that was sent.
    void ExpectSameAs(const practice::mahjong::MahjongDealer& dealer) const;

    void Move(std::uint8_t code, Mj::Tile tile = {});
    void AskFor(const Mj::MobileGameServerInfo& server);

    int Count(std::uint8_t code) const { return static_cast<int>(std::ranges::count(heard, code, &practice::Message::type)); }
    template <class Record>
    Record Last(std::uint8_t code) const {
        const auto found = std::ranges::find(heard.rbegin(), heard.rend(), code, &practice::Message::type);
        if (found == heard.rend()) throw std::runtime_error("no command " + std::to_string(code) + " has come");
        return found->Read().ReadObject<Record>();
    }
    LumoMJ::tagPLAYER_ori& Own() { return players[seat]; }
    std::uint32_t IdBehind(int turns) const { return m_order[(PlaceOf(id) + turns) % Mj::kSeats]; }
    int PlaceOf(std::uint32_t user) const { return static_cast<int>(std::ranges::find(m_order, user) - m_order.begin()); }

    const std::uint32_t id;
    const std::function<void(const practice::Message&)> send;
    Manner manner = Plans;

    LumoMJ::Players players;
    LumoMJ::PLAYDATA play;
    int seat = 0;
    Mj::ClaimFlags offers = 0;  // what the player was last offered; 0 if a draw, claim or discard has followed
    std::vector<practice::Message> heard;
    std::string story;
    std::map<std::string, int> tally;  // how often each kind of event has happened; others' draws don't count

    /// Checks the offers if it is the player's turn. If the player must act, also makes a move, unless `manner` says otherwise. Call it
    /// when all commands have been handled.
    void Act();

private:
    using Permission = PvMobile::tagMjServerPlayPermission;
    static const Pv2::CommandTable<ScreenlessPlayer> kCommands;

    void OnFirstData(const Tw16::MjServerFirstData& data);
    void OnGameStart();
    void OnSeatDraw(const Mj::MJ_GAME_REPLACEMENT& draw) { m_order = draw.userIds; }
    void OnDeal(const Tw16::MjServerPlayBase& deal);
    void OnGoldCards(const Tw16::MjGoldMjCard& gold);
    void OnExchanged(const Mj::MjChangeCardData& received);
    void OnFlower(const Permission& flower);
    void OnDraw(const Mj::PlayTake& draw);
    void OnOffer(const PvMobile::tagMjPlayNotify& notice);
    void OnDeclared(const Mj::PlayTin& declaration);
    void OnDiscard(const Mj::PlayThrow& discard);
    void OnPass(const Mj::PlayPass& pass);
    void OnChow(const Mj::PlayEat& chow);
    void OnPon(const Permission& pon);
    void OnKong(const Permission& kong);
    void OnWater(const PvMobile::tagRequest& notice) { m_isBarred = notice.type != Mj::Water::Lifted; }
    void OnWin(const Tw16::MjServerPlayWin& win);

    void TakeMeld(const Permission& claim, Mj::Meld meld, const char* word);
    void Remove(std::uint32_t user, Mj::Tile tile, int copies = 1);
    Mj::Tile ReadyDiscard() const;
    void CheckTurnOffers();
    void CheckClaimOffers(const Mj::PlayThrow& discard);
    void CheckPatterns(const Tw16::MjServerPlayWin& win);
    void CheckPayments(const Tw16::MjServerPlayWin& win);
    void PlayTurn();
    void PlayClaim();
    void Answer(const practice::Message& command) const;
    void Note(std::uint32_t user, const std::string& what, const std::string& more = {});
    int SeatOf(std::uint32_t user) const;

    LumoMJ::Tw16MjFanTypes m_counter;
    Mj::BySeat<std::uint32_t> m_order{};
    Mj::BySeat<int> m_sizes{};  // number of tiles in each concealed hand
    Mj::MjChangeCardData m_given;
    Mj::Tile m_claimed;
    enum { Nothing, Turn, Claim } m_due = Nothing;
    int m_changeCount = 0, m_goldTai = 0, m_bankersPlace = -1;
    std::uint16_t m_throws = 0;
    bool m_isBarred = false, m_isDealt = false;
};

}

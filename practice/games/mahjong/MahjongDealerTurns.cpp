/*
 * Carries a round from one draw to the next. Draw gives out a tile and AwaitTurn asks for a move,
 * which leads to a discard, a kong or the end of the hand. After a discard or a kong, AwaitClaims
 * collects the other players' answers, SettleClaims picks who gets the tile, and play returns to
 * Draw or AwaitTurn. The steps don't block: they pass what comes next to Wait or After as a
 * callback. They share m_choices, which holds the offers and answers of one move at a time, so a
 * step must copy what it still needs before the next reset.
 */
#include "practice/games/mahjong/MahjongDealer.h"

#include <bit>

namespace practice::mahjong {
namespace {

using namespace Mj;
using Permission = PvMobile::tagMjServerPlayPermission;

// Milliseconds that a player has in addition to the time for a turn. The client first shows a draw or a claim, and only plays for the
// player two seconds after their time is over.
constexpr std::uint64_t kBeyondTurn = 6000;
constexpr std::uint64_t kDiscardShow = 6000;  // how long the table waits for the clients to show a discard, and what came before it
constexpr std::uint64_t kDeclaredDrawShow = 1400, kFlowerShow = 700, kFlowerWinShow = 3000;
constexpr std::pair kTurnPause(700, 1600), kClaimPause(400, 900);
constexpr std::size_t kShortestMove = 5;
// Sent as the image code of a kong when TurnGoldCard returns no tile.
constexpr std::uint8_t kNoGoldCard = 0xFF;

// Reasons why a move is refused. The client shows the player the text with this number (`kRuleNotices` in BaseMJStates.cpp).
enum Rule : std::uint8_t { kPassedWin = 2, kKongSpoilsWaits = 9, kClaimedKind = 17 };

struct MoveRow {
    std::uint8_t code;
    Play::Kind kind;
    bool hasTile;
};
constexpr MoveRow kMoves[] = {
    {ClientCode::Throw, Play::Discard, true}, {ClientCode::Tin, Play::Declare, true}, {ClientCode::OnGon, Play::OwnKong, true},
    {ClientCode::Eat, Play::Chow, true},      {ClientCode::Pon, Play::Pon, false},    {ClientCode::MinGon, Play::Kong, false},
    {ClientCode::Win, Play::Win, false},      {ClientCode::Pass, Play::Pass, false},
};

// Returns nothing if the command names another player than its sender. Throws if the command is too short, or if its tile doesn't exist.
std::optional<Play> ReadPlay(const Message& command, std::uint32_t sender) {
    // The result of the search is used unchecked, so each command that AwaitTurn or AwaitClaims
    // accepts needs a row in kMoves.
    const MoveRow& row = *std::ranges::find(kMoves, command.type, &MoveRow::code);
    if (command.Read().ReadUint32() != sender) return std::nullopt;
    const Tile word = row.hasTile ? command.Read().ReadObject<Tw16::MjClientPlayCard>().tile : Tile();
    // The tile word of a chow also says which run is meant. Plain gives the tile without that, so
    // that it can be compared with other tiles.
    return Play{row.kind, word.Plain(), ChowTypeOf(word)};
}

// A source of 0 means that no other player is involved, and an empty tile keeps the tile from
// those who get the record.
Permission Done(std::uint32_t actor, Tile tile, std::uint32_t source = 0, std::uint8_t action = 0) {
    Permission record;
    record.actor = actor;
    record.source = source;
    record.action = action;
    record.tile = tile;
    return record;
}

}

// Ends the hand without a winner if the wall is empty. Replacements for flowers and kongs come
// from the tail, normal draws from the other end.
void MahjongDealer::Draw(Chair& chair, bool fromTail) {
    if (m_wall.Left() == 0 || IsCalledOff()) return EndHand({});
    Hand& hand = m_hands[chair.index];
    const Tile tile = m_wall.Draw(fromTail);
    if (tile.IsFlower()) {
        hand.flowers.push_back(tile);
        Tell(ServerCode::Flower, Done(IdOf(chair), tile));
        // The replacement goes through Draw again, so a second flower is shown for another 700 ms
        // and the wall is checked anew. After a flower win, drawing must stop, because the wait in
        // OfferFlowerWin ends the hand.
        if (!OfferFlowerWin()) After(kFlowerShow, [this, &chair] { Draw(chair, true); });
        return;
    }
    hand.Take(tile);
    // Only the player who draws learns the tile. The others get the same record with an empty one.
    Tell(ServerCode::Take, Done(IdOf(chair), tile), Only(chair));
    Tell(ServerCode::Take, Done(IdOf(chair), {}), AllBut(chair));
    AwaitTurn(chair);
}

// A player with all eight flowers wins, and one with seven robs the eighth. They can't decline this win.
bool MahjongDealer::OfferFlowerWin() {
    const auto holderOf = [this](std::size_t flowers) -> Chair* {
        const auto found = std::ranges::find(m_hands, flowers, [](const Hand& hand) { return hand.flowers.size(); });
        return found == m_hands.end() ? nullptr : &m_chairs[found - m_hands.begin()];
    };
    Ending ending{holderOf(8)};
    // The holder of seven wins and the holder of the eighth counts as the shooter. With seven
    // flowers in one hand and none in the others, the eighth is still to come, and nobody wins
    // yet.
    if (holderOf(7) && holderOf(1)) ending = {holderOf(7), holderOf(1)};
    if (!ending.winner) return false;

    ending.tile = m_hands[(ending.shooter ? ending.shooter : ending.winner)->index].flowers.back();
    Tell(ServerCode::Notify, PvMobile::tagMjPlayNotify{Claim::AutoWin}, Only(*ending.winner));
    // The hand ends in the same way whether the player sends the win or lets the three seconds
    // pass, so there is nothing to decide. The ending is captured by value because it must outlive
    // this call.
    Wait({.chairs = Only(*ending.winner),
          .commands = {ClientCode::Win},
          .time = kFlowerWinShow,
          .decide = [](Chair&) {},
          .then = [this, ending] { EndHand(ending); }});
    return true;
}

void MahjongDealer::AwaitTurn(Chair& chair) {
    Hand& hand = m_hands[chair.index];
    m_choices = {};
    // The offers stay in m_choices because TakeTurn checks the move against them, and Discard
    // looks there for a self-draw that was passed up. A kong needs a replacement tile, hence the
    // question whether the wall has any left.
    const ClaimFlags offers = m_choices[chair.index].offers = hand.TurnOffers(m_wall.Left() > 0);
    if (offers) Tell(ServerCode::Notify, PvMobile::tagMjPlayNotify{offers}, Only(chair));

    const auto play = [this, &chair, &hand] {
        const Play move = m_choices[chair.index].play;
        if (move.kind == Play::OwnKong) return MakeOwnKong(chair, move.tile);
        // A declaration comes with a discard, so this goes on to Discard with the same tile.
        if (move.kind == Play::Declare) Declare(chair);
        if (move.kind != Play::Win) return Discard(chair, move.tile);
        // The winning tile leaves the hand and becomes the loose tile, as after a win on a
        // discard, where it was never in the winner's hand.
        --hand.concealed[hand.drawn.Index()];
        EndHand({&chair, nullptr, m_loose = hand.drawn});
    };
    // A declared player without offers has nothing to choose, so the wait is only 1400 ms, after
    // which DecideTurn throws the drawn tile.
    Wait({.chairs = Only(chair),
          .commands = {ClientCode::Throw, ClientCode::Tin, ClientCode::OnGon, ClientCode::Win, ClientCode::Pass},
          .size = kShortestMove,
          .time = hand.isDeclared && !offers ? kDeclaredDrawShow : MoveTime(),
          .take = [this](Chair& mover, const Message& command) { return TakeTurn(mover, command); },
          .decide = [this](Chair& mover) { DecideTurn(mover); },
          .pause = kTurnPause,
          .then = play});
}

bool MahjongDealer::TakeTurn(Chair& chair, const Message& command) {
    const Hand& hand = m_hands[chair.index];
    Choice& choice = m_choices[chair.index];
    std::optional<Play> play = ReadPlay(command, IdOf(chair));
    if (!play) return false;
    const ClaimFlags offers = choice.hasDeclined ? 0 : choice.offers;
    switch (play->kind) {
        case Play::Pass:
            // Passing doesn't end the turn of an undeclared player, who must still discard, but it
            // withdraws the offers of a win or a kong. For a declared player it becomes the
            // discard of the drawn tile. The offers were read before this line, so the first pass
            // still finds them.
            choice.hasDeclined = true;
            if (!hand.isDeclared || !offers) return false;
            play = {Play::Discard, hand.drawn};
            break;
        case Play::Win:
            if (!(offers & Claim::SelfDraw)) return RefuseWin(chair);
            break;
        case Play::OwnKong:
            if (offers & Claim::OwnKong && std::ranges::count(hand.OwnKongs(), play->tile) > 0) break;
            // The tile must be a kind before its index is used. A declared player who holds all
            // four but has no offer is told why the kong is refused.
            if (hand.isDeclared && play->tile.IsKind() && hand.concealed[play->tile.Index()] == 4) return Refuse(chair, kKongSpoilsWaits);
            return false;
        default:
            // After a chow or pung, the tile just claimed may not be thrown straight back.
            if (play->tile == hand.claimed) return Refuse(chair, kClaimedKind);
            if (!hand.MayThrow(play->tile)) return false;
            // This looks at the original offers, so a player who has passed on a win can still
            // declare.
            if (play->kind == Play::Declare && !(choice.offers & Claim::Ready && hand.IsReadyWithout(play->tile))) return false;
    }
    choice.play = *play;
    return true;
}

// Decides for a bot, or for a player who is late. For a player, the table discards the drawn tile or, after a chow or pung, the one that a
// bot would discard. It only takes a win in automatic play.
void MahjongDealer::DecideTurn(Chair& chair) {
    const Hand& hand = m_hands[chair.index];
    Choice& choice = m_choices[chair.index];
    const ClaimFlags offers = choice.hasDeclined ? 0 : choice.offers;
    // A player who passed in time but then didn't discard is not late as far as the missed win
    // goes. Discard hands this to Bar, which picks the message by it.
    choice.wasLate = !choice.hasDeclined;
    // A chair without a seat is played by a bot. Idle bots end up in the last branch, like late
    // players. There, no tile has been drawn after a chow or pung, so the bot is asked without
    // offers and only its tile is used.
    if (!chair.seat && !(m_idle & Only(chair)))
        choice.play = BotOf(chair).OnTurn(offers);
    else if (chair.isAutomatic && offers & Claim::SelfDraw)
        choice.play = {Play::Win};
    else
        choice.play = {Play::Discard, hand.drawn ? hand.drawn : BotOf(chair).OnTurn(0).tile};
}

void MahjongDealer::Declare(Chair& chair) {
    Hand& hand = m_hands[chair.index];
    hand.isDeclared = true;
    // Must be read before Discard throws the tile that goes with the declaration, so that only
    // earlier discards count.
    hand.declaredAtOnce = !hand.hasThrown;
    Tell(ServerCode::Tin, Done(IdOf(chair), {}, 0, hand.declaredAtOnce ? Action::FirstTurnReady : Action::Ready));
    Cheer(chair);
}

void MahjongDealer::Discard(Chair& chair, Tile tile) {
    Hand& hand = m_hands[chair.index];
    hand.Throw(m_loose = tile);
    ++m_throws;
    // The thrower's own offers are needed below, but m_choices must be free for the claims on this
    // discard.
    const Choice own = m_choices[chair.index];
    m_choices = {};
    PlayThrow record;
    record.thrower = IdOf(chair);
    record.tile = tile;
    for (const Chair& other : m_chairs) {
        // Each player is told only their own claims. The second argument marks the next player in
        // turn, the only one who may chow.
        record.claims = &other == &chair ? 0 : m_hands[other.index].ClaimOffers(tile, &other == &Behind(chair, 1), m_wall.Left() > 0);
        m_choices[other.index].offers = record.claims;
        Tell(ServerCode::Throw, record, Only(other));
    }
    // Throwing instead of taking a self-draw bars the player. Any other discard lifts an earlier
    // bar, and the message goes out only if there was one.
    if (own.offers & Claim::SelfDraw)
        Bar(chair, own.wasLate);
    else if (std::exchange(hand.isBarred, false))
        Tell(ServerCode::Water, PvMobile::tagRequest{Water::Lifted}, Only(chair));

    // The game goes on when all claims are made and all clients have shown the discard. Either can happen first.
    const auto done = [this, &chair, open = std::make_shared<int>(2)] {
        // Both waits get a copy of this callback, so the count has to be shared. With a count of
        // its own, each copy would stop at 1 and the game would never go on.
        if (--*open == 0) HandOutDiscard(chair);
    };
    AwaitClaims(tile, done);
    // The count in the acknowledgement must match this discard. One for the 12th discard that
    // arrives during the 13th doesn't count.
    Wait({.commands = {ClientCode::ThrowAck},
          .size = 8,
          .time = kDiscardShow,
          .take = [this](Chair&, const Message& command) { return command.Read().ReadObject<ThrowAck>().throwCount == m_throws; },
          .removesLate = false,
          .then = done});
}

void MahjongDealer::HandOutDiscard(Chair& thrower) {
    Chair* const taker = SettleClaims(thrower);
    const Play play = taker ? m_choices[taker->index].play : Play();
    if (play.kind == Play::Win) return EndHand({taker, &thrower, m_loose});
    // The discard has found its place, so it is no longer loose. A win returns before this,
    // because the winning tile must stay in m_loose.
    const Tile tile = std::exchange(m_loose, {});
    if (!taker) {
        m_hands[thrower.index].sea.push_back(tile);
        Tell(ServerCode::Pass, PlayPass{IdOf(thrower), tile});
        return Draw(Behind(thrower, 1), false);
    }

    Hand& hand = m_hands[taker->index];
    if (play.kind == Play::Kong) {
        hand.Claim(Meld::Of(Meld::ExposedKong, tile), tile);
        SendKong(*taker, Done(IdOf(*taker), tile, IdOf(thrower), Action::KongOfDiscard), false);
        return Draw(*taker, true);
    }
    // A chow or pung takes the place of a draw, so the taker goes straight to a turn and must
    // discard.
    const bool isPon = play.kind == Play::Pon;
    hand.Claim(isPon ? Meld::Of(Meld::Pon, tile) : Meld::OfChow(tile, play.chowType), tile);
    Tell(isPon ? ServerCode::Pon : ServerCode::Eat, Done(IdOf(*taker), isPon ? tile : ChowWord(tile, play.chowType), IdOf(thrower)));
    Cheer(*taker);
    AwaitTurn(*taker);
}

void MahjongDealer::MakeOwnKong(Chair& chair, Tile tile) {
    const bool isAdded = m_hands[chair.index].MakeOwnKong(tile);
    SendKong(chair, Done(IdOf(chair), tile, 0, Action::OwnKong), !isAdded);
    m_choices = {};
    for (const Chair& other : m_chairs) {
        const Hand& hand = m_hands[other.index];
        // Only a kong made by adding a tile to a pung can be robbed. After a concealed one nobody
        // is asked, and its tile is hidden from the others.
        if (!isAdded || &other == &chair || hand.isBarred || !hand.WinsWith(tile)) continue;
        Tell(ServerCode::Notify, PvMobile::tagMjPlayNotify{m_choices[other.index].offers = Claim::Win}, Only(other));
    }
    AwaitClaims(tile, [this, &chair, tile] {
        for (const Chair& other : m_chairs) {
            if (m_choices[other.index].wasLate) Tell(ServerCode::Pass, PlayPass{IdOf(chair), {}}, Only(other));
        }
        // A robbed tile stays in its kong, where the client hides it.
        Chair* const robber = SettleClaims(chair);
        // The player who made the kong counts as the shooter. If nobody robs it, they draw a
        // replacement from the tail.
        robber ? EndHand({robber, &chair, tile, true}) : Draw(chair, true);
    });
}

void MahjongDealer::SendKong(const Chair& chair, Permission kong, bool isHidden) {
    const Tile gold = TurnGoldCard();
    kong.imageCode = gold ? static_cast<std::uint8_t>(gold.Picture()) : kNoGoldCard;
    Tell(ServerCode::Gon, kong, Only(chair));
    // The owner has already been sent the full record, so clearing the tile in this copy affects
    // only the others.
    if (isHidden) kong.tile = {};
    Tell(ServerCode::Gon, kong, AllBut(chair));
}

void MahjongDealer::AwaitClaims(Tile tile, Loop::Work then) {
    Chairs asked = 0;
    // Only players with an offer are asked. This can leave nobody, for example after a concealed
    // kong.
    for (const Chair& chair : m_chairs) asked |= m_choices[chair.index].offers ? Only(chair) : 0;
    Wait({.chairs = asked,
          .commands = {ClientCode::Eat, ClientCode::Pon, ClientCode::MinGon, ClientCode::Win, ClientCode::Pass},
          .size = kShortestMove,
          .time = MoveTime(),
          .take = [this, tile](Chair& chair, const Message& command) { return TakeClaim(chair, command, tile); },
          .decide = [this, tile](Chair& chair) { DecideClaim(chair, tile); },
          .pause = kClaimPause,
          .then = std::move(then)});
}

bool MahjongDealer::TakeClaim(Chair& chair, const Message& command, Tile tile) {
    Choice& choice = m_choices[chair.index];
    const std::optional<Play> play = ReadPlay(command, IdOf(chair));
    if (!play) return false;
    if (play->kind == Play::Win && !(choice.offers & Claim::Win)) return RefuseWin(chair);
    if (play->kind == Play::Pon && !(choice.offers & Claim::Pon)) return false;
    if (play->kind == Play::Kong && !(choice.offers & Claim::Kong)) return false;
    if (play->kind == Play::Chow) {
        // The chow type has one bit for each possible run, and the player must choose exactly one.
        // A type of 3 names two runs and 0 names none, so both are refused.
        const bool isOneRun = std::has_single_bit(static_cast<unsigned>(play->chowType)) && play->tile == tile;
        if (!(choice.offers & Claim::Chow) || !isOneRun || !m_hands[chair.index].MayChow(tile, play->chowType)) return false;
    }
    choice.play = *play;
    return true;
}

void MahjongDealer::DecideClaim(Chair& chair, Tile tile) {
    Choice& choice = m_choices[chair.index];
    // A late player who isn't in automatic play keeps the empty play, which claims nothing in
    // SettleClaims.
    choice.wasLate = true;
    if (!chair.seat && !(m_idle & Only(chair)))
        choice.play = BotOf(chair).OnTile(tile, choice.offers);
    else if (chair.isAutomatic && choice.offers & Claim::Win)
        choice.play = {Play::Win};
}

// Returns the player who gets the tile; null if nobody does. If nobody wins with it, those who could have won may not take the next win.
Chair* MahjongDealer::SettleClaims(const Chair& source) {
    Chair* taker = nullptr;
    Play::Kind strongest = Play::Pass;
    // Goes round from the player after the source and replaces the taker only for a stronger
    // claim, so of two equal claims the nearer one gets the tile. The order of Play::Kind decides
    // which claim is stronger.
    for (int turns = 1; turns < kSeats; ++turns) {
        Chair& chair = Behind(source, turns);
        if (m_choices[chair.index].play.kind <= strongest) continue;
        strongest = m_choices[chair.index].play.kind;
        taker = &chair;
    }
    for (Chair& chair : m_chairs) {
        const Choice& choice = m_choices[chair.index];
        // This also hits a player who could have won but took the tile for a pung. If somebody
        // wins, the round is over and nobody is barred.
        if (strongest != Play::Win && choice.offers & Claim::Win) Bar(chair, choice.wasLate);
    }
    return taker;
}

// The bar lasts until Discard lifts it at the player's own next discard, unless they pass up a
// self-draw with that one too.
void MahjongDealer::Bar(Chair& chair, bool wasLate) {
    m_hands[chair.index].isBarred = true;
    Tell(ServerCode::Water, PvMobile::tagRequest{wasLate ? Water::TimedOut : Water::MissedWin}, Only(chair));
}

bool MahjongDealer::Refuse(const Chair& chair, std::uint8_t rule) const {
    Tell(ServerCode::RuleNotify, PvMobile::tagRequest{rule}, Only(chair));
    return false;
}

// Always returns false. Only a barred player gets a message, since others never had a win to lose.
bool MahjongDealer::RefuseWin(const Chair& chair) const { return m_hands[chair.index].isBarred && Refuse(chair, kPassedWin); }

void MahjongDealer::Cheer(const Chair& chair) {
    constexpr int kFirstPacket = 6;  // number of emotes that every player has
    // Only bots that are still at the table cheer, about once in six times.
    if (chair.seat || chair.hasLeft || !ChanceOf(chair).OneIn(6)) return;
    Tell(ServerCode::Emote, Emote{IdOf(chair), static_cast<std::uint8_t>(ChanceOf(chair).Between(1, kFirstPacket))});
}

Bot MahjongDealer::BotOf(const Chair& chair) {
    Counts open{};
    for (const Hand& hand : m_hands) {
        for (const Tile tile : hand.sea) ++open[tile.Index()];
        for (const Meld meld : hand.melds) {
            // A bot may count only what a player in its chair could see, and the concealed kongs
            // of others are hidden. The current discard isn't counted either, since it joins a sea
            // only when nobody takes it.
            if (meld.GetKind() == Meld::ConcealedKong && &hand != &m_hands[chair.index]) continue;
            for (const Tile tile : TilesOf(meld)) ++open[tile.Index()];
        }
    }
    return Bot(m_hands[chair.index], open, ChanceOf(chair));
}

// In milliseconds: a turn of 10 seconds gives 10000 + 6000 = 16000.
std::uint64_t MahjongDealer::MoveTime() const { return 1000 * m_terms.turnSeconds + kBeyondTurn; }

}

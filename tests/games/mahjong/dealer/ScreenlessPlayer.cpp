/*
 * Plays mahjong without a screen: builds its own picture of the table from the commands it hears
 * and uses the game's rules to check everything the dealer offers and pays. Hear updates that
 * picture and notes in m_due whether a turn or a claim is open. Act then checks a turn's offers
 * and, for a player who plans, sends a move; the offers on a discard are checked as soon as it is
 * heard. Other players' concealed tiles are known only by number, until a win shows them.
 * ExpectSameAs compares the whole picture with the dealer's, so a wrong or missing command is
 * noticed right after it.
 */
#include "tests/games/mahjong/dealer/ScreenlessPlayer.h"

#include <gtest/gtest.h>

#include <numeric>

#include "core/text/Unicode.h"
#include "games/mahjong/rules/Moves.h"
#include "games/mahjong/rules/planner/Planner.h"
#include "tests/games/mahjong/Hands.h"

namespace test {

using namespace LumoMJ;
using practice::Message;
namespace ClientCode = Mj::ClientCode;
namespace ServerCode = Mj::ServerCode;
namespace Offer = Mj::Claim;

// Commands without an entry, such as Finish, don't change the picture of the table. They are kept
// in `heard`, where the tests look them up.
const Pv2::CommandTable<ScreenlessPlayer> ScreenlessPlayer::kCommands = {
    {ServerCode::FirstData, &ScreenlessPlayer::OnFirstData},
    {ServerCode::GameStart, &ScreenlessPlayer::OnGameStart},
    {ServerCode::Replacement, &ScreenlessPlayer::OnSeatDraw},
    {ServerCode::PlayBase, &ScreenlessPlayer::OnDeal},
    {ServerCode::GoldCards, &ScreenlessPlayer::OnGoldCards},
    {ServerCode::ChangeCard, &ScreenlessPlayer::OnExchanged},
    {ServerCode::Flower, &ScreenlessPlayer::OnFlower},
    {ServerCode::Take, &ScreenlessPlayer::OnDraw},
    {ServerCode::Notify, &ScreenlessPlayer::OnOffer},
    {ServerCode::Tin, &ScreenlessPlayer::OnDeclared},
    {ServerCode::Throw, &ScreenlessPlayer::OnDiscard},
    {ServerCode::Pass, &ScreenlessPlayer::OnPass},
    {ServerCode::Eat, &ScreenlessPlayer::OnChow},
    {ServerCode::Pon, &ScreenlessPlayer::OnPon},
    {ServerCode::Gon, &ScreenlessPlayer::OnKong},
    {ServerCode::Water, &ScreenlessPlayer::OnWater},
    {ServerCode::Win, &ScreenlessPlayer::OnWin},
};

void ScreenlessPlayer::Hear(const Message& command) {
    heard.push_back(command);
    kCommands.TryDispatch(*this, command.type, command.content);
}

// A pass has the same form as a move with a tile, even though its tile is empty. A win has no tile
// and is sent as a mere permission.
void ScreenlessPlayer::Move(std::uint8_t code, Tile tile) {
    const bool hasTile = tile || code == ClientCode::Pass;
    send(hasTile ? Message::Of(code, Tw16::MjClientPlayCard{id, tile}) : Message::Of(code, Tw16::MjClientPlayPermission{id}));
}

void ScreenlessPlayer::AskFor(const Mj::MobileGameServerInfo& server) {
    send(
        Message::Of(ClientCode::Assign, Mj::AssignRequest{server.dei, server.tai, server.rounds, server.time[0], server.enableChangeCard}));
}

void ScreenlessPlayer::OnFirstData(const Tw16::MjServerFirstData& data) {
    players = {};
    for (int i = 0; i < kSeats; ++i) {
        const auto& entry = data.players[i];
        EXPECT_TRUE(entry.secondId != 0 && entry.secondId != entry.userId);
        players[i].userId = entry.userId;
        players[i].nickname = entry.nickname;
        players[i].money = entry.money;
    }
    // The seat can be looked up only after the players have been entered above.
    seat = SeatOf(id);
    play = {};
    play.base = data.table.base;
    play.taiValue = data.table.tai;
    m_changeCount = data.table.changeCount;
    m_counter.setTableData(data.table);
    // No place equals -1, so the first banker of a game never seems to keep the bank.
    m_bankersPlace = -1;
    // Until the next deal there are no tiles to compare with the dealer's.
    m_isDealt = false;
}

void ScreenlessPlayer::OnGameStart() { Answer(Message(ClientCode::PlayReady)); }

// Starts a hand: clears what the last one left, works out winds and wall from the deal, and then
// answers or begins the exchange. The order matters, because the wall is first counted in full and
// then reduced by the flowers of each player.
void ScreenlessPlayer::OnDeal(const Tw16::MjServerPlayBase& deal) {
    const int banker = PlaceOf(deal.dealer);
    // Counts how often the same banker has stayed. Any change of banker sets it back to 0.
    play.cycleCounter = banker == m_bankersPlace ? play.cycleCounter + 1 : 0;
    m_bankersPlace = banker;
    play.dealerSeat = static_cast<std::uint8_t>(SeatOf(deal.dealer));
    play.diceMultiplier = deal.tripleDoubling;
    EXPECT_EQ(deal.tripleDoubling, std::ranges::count(deal.dice, deal.dice[0]) == 3 ? 2 : 0);
    // Leaves 64 tiles to draw: 144 less 16 that stay in the wall and four hands of 16.
    play.cntGet = 144 - 16 - 4 * 16;
    m_counter.setPlayBase(deal);
    m_counter.settings.goldCards.clear();
    m_counter.settings.streak = play.cycleCounter;
    m_throws = 0;
    m_isBarred = false;
    m_isDealt = true;

    // The dice move the place of the east wind away from the banker. With the banker at place 0
    // and dice 1, 2 and 3, this gives (0 + 6 % 4 + 3) % 4 = 1, so place 1 is east and the banker
    // has the last wind.
    const int east = (banker + (deal.dice[0] + deal.dice[1] + deal.dice[2]) % 4 + 3) % 4;
    for (int i = 0; i < kSeats; ++i) {
        // Drops the tiles, melds and flags of the last hand but keeps who the player is and what
        // they own.
        const tagPLAYER_ori old = std::exchange(players[i], {});
        tagPLAYER_ori& player = players[i];
        std::tie(player.userId, player.nickname, player.money) = std::tie(old.userId, old.nickname, old.money);
        player.seatWind = (PlaceOf(player.userId) - east + 4) % 4;
        player.bFirstDiu = true;
        std::ranges::copy(deal.flowers[i], player.flowers.begin());
        // Each flower in the deal has already taken a replacement from the wall.
        play.cntGet -= static_cast<int>(Filled(player.flowers).size());
        m_sizes[i] = 16;
    }
    auto replacement = deal.replacements.begin();
    // The hand is sent with its flowers still in it. They take the replacements one after another,
    // and the number used must match the flowers laid out.
    std::ranges::transform(deal.hand, Own().hand.begin(), [&](Tile tile) { return tile.IsFlower() ? *replacement++ : tile; });
    EXPECT_EQ(replacement - deal.replacements.begin(), std::ssize(Filled(Own().flowers)));
    PlayerResortMJ(Own().hand);
    Note(deal.dealer, play.cycleCounter > 0 ? "keeps the bank" : "has the bank");
    Note(id, "is dealt", TilesText(Own().hand));

    if (m_changeCount == 0) return Answer(Message(ClientCode::Arrive));
    Answer(Message(ClientCode::ChangeCardStart));
    if (manner != Plans) return;
    // Works on a copy, since the real hand changes only when the dealer confirms the exchange.
    // Each chosen tile is blanked there, so that the next search finds another one.
    Players trial = players;
    for (m_given = {}; m_given.count < m_changeCount; ++m_given.count)
        m_given.tiles[m_given.count] = std::exchange(trial[seat].hand[Planner(trial, seat).SearchDesertMJ()], {});
    send(Message::Of(ClientCode::ChangeCardEnd, m_given));
}

void ScreenlessPlayer::OnGoldCards(const Tw16::MjGoldMjCard& gold) {
    m_goldTai = static_cast<int>(gold.tai);
    for (const int picture : gold.pictures) {
        // Entries that stand for no tile are skipped.
        if (const Tile tile = Tile::FromPicture(picture)) m_counter.settings.goldCards.push_back(tile);
    }
    story += "gold cards " + TilesText(m_counter.settings.goldCards) + '\n';
}

void ScreenlessPlayer::OnExchanged(const Mj::MjChangeCardData& received) {
    // Replaces the tiles in the order they were given. If a new tile equals one that is still to
    // be given, either may go: giving A and B for B and C from A B leads to B B and then C B,
    // which is the right hand.
    for (int i = 0; i < received.count; ++i) *std::ranges::find(Own().hand, m_given.tiles[i]) = received.tiles[i];
    PlayerResortMJ(Own().hand);
    if (received.count > 0) Note(id, "exchanges", TilesText(m_given.tiles) + " for " + TilesText(received.tiles));
    Answer(Message(ClientCode::Arrive));
}

// The flower itself never enters the hand. It is only counted off the wall here, and the tile that
// replaces it comes with the next draw.
void ScreenlessPlayer::OnFlower(const Permission& flower) {
    PlayerAddFlowerMJ(players[SeatOf(flower.actor)].flowers, flower.tile);
    --play.cntGet;
    Note(flower.actor, "lays out a flower");
}

// Begins a turn. Earlier offers and the ban on throwing a claimed kind end with a draw, so both
// are cleared. Only the player's own draw calls for a move.
void ScreenlessPlayer::OnDraw(const Mj::PlayTake& draw) {
    play.currentSeat = play.drawingSeat = SeatOf(draw.actor);
    ++m_sizes[play.drawingSeat];
    EXPECT_GE(--play.cntGet, 0);
    EXPECT_EQ(static_cast<bool>(draw.tile), draw.actor == id) << "only the player who draws a tile may learn which one it is";
    offers = 0;
    m_claimed = {};
    m_due = draw.actor == id ? Turn : Nothing;
    if (draw.actor != id) return;
    Own().hand[kDrawnSlot] = draw.tile;
    Note(id, "draws", draw.tile.Text());
}

// A win by flowers is confirmed at once, even by a player who only watches. Offers for the
// player's own turn are merely stored, because the draw has already made the turn due.
void ScreenlessPlayer::OnOffer(const PvMobile::tagMjPlayNotify& notice) {
    offers = notice.claims;
    if (offers == Offer::AutoWin) return Answer(Message::Of(ClientCode::Win, Tw16::MjClientPlayPermission{id}));
    if (offers != Offer::Win) return;
    // An offer to win that comes without a discard is for a tile added to a pon, which OnKong has
    // made the current tile.
    EXPECT_TRUE(YesNoWHO(Own().hand, play.currentTile, players, play));
    m_due = Claim;
}

void ScreenlessPlayer::OnDeclared(const Mj::PlayTin& declaration) {
    tagPLAYER_ori& player = players[SeatOf(declaration.actor)];
    player.declaredReady = true;
    // A declaration before the player's first discard is a special one and has its own action
    // number. The command must therefore come before the discard, which clears this flag.
    player.bSListen = player.bFirstDiu;
    EXPECT_EQ(declaration.action, player.bSListen ? 7 : 5);
    Note(declaration.actor, "declares");
}

void ScreenlessPlayer::OnDiscard(const Mj::PlayThrow& discard) {
    play.currentSeat = SeatOf(discard.thrower);
    play.currentTile = discard.tile;
    // With this discard the thrower's first turn is over, and a later win no longer counts as one
    // after a kong.
    play.ownKong = players[play.currentSeat].bFirstDiu = false;
    players[play.currentSeat].lastPon = {};
    Remove(discard.thrower, discard.tile);
    Note(discard.thrower, "throws", discard.tile.Text());
    offers = discard.claims;
    m_due = offers ? Claim : Nothing;
    CheckClaimOffers(discard);
    // The acknowledgement carries the number of the discard within the hand, counted from 1 over
    // all players.
    Answer(Message::Of(ClientCode::ThrowAck, Mj::ThrowAck{id, ++m_throws}));
}

void ScreenlessPlayer::OnPass(const Mj::PlayPass& pass) {
    m_due = Nothing;
    // A discard reaches the sea only now, when nobody has claimed it. The tile is empty if the
    // pass was about robbing a kong.
    if (pass.tile) PlayerAddSeaMJ(players[SeatOf(pass.discarder)], pass.tile);
}

void ScreenlessPlayer::OnChow(const Mj::PlayEat& chow) {
    // Only the player next in turn after the one who threw may make a run.
    EXPECT_EQ((PlaceOf(chow.source) + 1) % kSeats, PlaceOf(chow.actor));
    TakeMeld(chow, chow.Run(), "chows");
}

void ScreenlessPlayer::OnPon(const Permission& pon) { TakeMeld(pon, Meld::Of(Meld::Pon, pon.tile), "pons"); }

// Handles three kinds of kong. One from a discard is an ordinary claim. Otherwise the tile is
// added to a pon if the player has one of that kind, and if not, the kong is concealed. No turn is
// due yet, since a replacement must be drawn first.
void ScreenlessPlayer::OnKong(const Permission& kong) {
    if (const Tile gold = Tile::FromPicture(kong.imageCode)) m_counter.settings.goldCards.push_back(gold);
    play.ownKong = true;
    m_due = Nothing;
    if (kong.action == Mj::Action::KongOfDiscard) return TakeMeld(kong, Meld::Of(Meld::ExposedKong, kong.tile), "kongs");
    tagPLAYER_ori& player = players[SeatOf(kong.actor)];
    const bool isAdded = PlayerRaisePon(player, kong.tile);
    if (!isAdded) PlayerSaveEatPonGun(player, Meld::ConcealedKong, kong.tile, 0);
    // Nobody else may learn the tile of a concealed kong, whereas an added tile is visible to all.
    EXPECT_EQ(static_cast<bool>(kong.tile), isAdded || kong.actor == id);
    // The tile becomes the current one because another player may win with it. An added kong takes
    // one tile from the hand, a concealed one four.
    Remove(kong.actor, play.currentTile = kong.tile, isAdded ? 1 : 4);
    Note(kong.actor, isAdded ? "adds to a pon" : "makes a concealed kong", kong.tile.Text());
}

void ScreenlessPlayer::TakeMeld(const Permission& claim, Meld meld, const char* word) {
    EXPECT_EQ(claim.tile.Plain(), play.currentTile);
    EXPECT_EQ(SeatOf(claim.source), play.currentSeat);
    play.currentSeat = SeatOf(claim.actor);
    PlayerSaveEatPonGun(players[play.currentSeat], meld.GetKind(), meld.GetTile(), meld.Place());
    Tiles partners = practice::mahjong::TilesOf(meld);
    Note(claim.actor, word, TilesText(partners));
    // The claimed tile came from the discard, so it isn't taken from the hand. For a run 345m with
    // a claimed 5m, only 3m and 4m leave it.
    partners.erase(std::ranges::find(partners, m_claimed = claim.tile.Plain()));
    for (const Tile tile : partners) Remove(claim.actor, tile);
    offers = 0;
    // A run or a pon is followed by a discard without a draw. A kong waits for its replacement.
    m_due = claim.actor == id && !meld.IsKong() ? Turn : Nothing;
    if (m_due == Turn) PlayerShiftMJ(Own().hand);
}

void ScreenlessPlayer::OnWin(const Tw16::MjServerPlayWin& win) {
    m_due = Nothing;
    // After a self-draw the winning tile is reported apart from the hand, so it has to leave the
    // player's own hand before the two are compared.
    if (win.winner && !win.shooter && !win.tile.IsFlower()) Remove(win.winner, win.tile);
    EXPECT_EQ(TilesText(win.hands[seat]), TilesText(Own().hand));
    for (int i = 0; i < kSeats; ++i) {
        // A record has 16 places. With 13 concealed tiles, the first one must stand at index 3.
        EXPECT_EQ(std::ranges::find_if(win.hands[i], &Tile::IsKind) - win.hands[i].begin(), 16 - m_sizes[i])
            << "the tiles of a hand must stand at the end of its record";
    }
    if (win.winner) {
        CheckPatterns(win);
        CheckPayments(win);
    } else {
        Note(0, "the hand is drawn");
        EXPECT_EQ(win.coins, (std::array{0, 0, 0, 0}));
    }
    // Totals and payments are listed by place at the table, while the players here are kept by
    // seat.
    for (int place = 0; place < kSeats; ++place) players[SeatOf(m_order[place])].money = win.totals[place];
    ++tally["hands"];
    if (!win.toFinalResult) Answer(Message(ClientCode::PlayReady));
}

// Counts the win again from the tiles shown and expects the same patterns as the dealer. It uses
// copies, since the winner's hand becomes known only now and the picture of the table must stay as
// it was.
void ScreenlessPlayer::CheckPatterns(const Tw16::MjServerPlayWin& win) {
    const int winner = SeatOf(win.winner);
    Players shown = players;
    std::ranges::copy(win.hands[winner], shown[winner].hand.begin());
    shown[winner].hand[kDrawnSlot] = win.tile;
    shown[winner].melds = win.melds[winner];
    shown[winner].bServerFirstHu = true;
    PLAYDATA then = play;
    // For a tile taken from somebody, the rules must see that player as the one whose turn it was.
    if (win.shooter) then.currentSeat = then.drawingSeat = SeatOf(win.shooter);
    m_counter.settings.kongRobber = win.winner;
    // A discard would have cleared the mark of the kong. If it is still set and somebody gave up
    // the tile, the kong was robbed.
    m_counter.settings.robbedTile = win.shooter && play.ownKong ? win.tile : Tile();
    // A win by flowers doesn't need a complete hand, so the test for one is left out.
    if (win.tile.IsFlower()) {
        m_counter.CountFlowerWin(shown, winner);
    } else {
        EXPECT_TRUE(YesNoWHO(shown[winner].hand, win.tile, shown, then));
        m_counter.CalculateResult(shown, then, winner, m_goldTai);
    }

    Mj::PatternHits counted = m_counter.Hits();
    counted[Tai::GoldCards] = m_counter.GetResultTai(Tai::GoldCards);
    counted[Tai::GoldWin] = std::ranges::count(m_counter.settings.goldCards, win.tile) > 0;
    // The player can't work out the bonus of a prop from the tiles, so the dealer's number is
    // taken over.
    counted[Tai::PropBonus] = win.patterns[Tai::PropBonus];
    if (win.tile.IsFlower()) counted[Tai::Banker] = win.patterns[Tai::Banker];
    // Must come last, because a plain win is one in which no other pattern was counted.
    counted[Tai::PlainWin] = counted == Mj::PatternHits{};
    std::string words = TilesText(win.hands[winner]) + " and " + win.tile.Text() + ":";
    for (int pattern = 0; pattern < Tai::Count; ++pattern) {
        EXPECT_EQ(win.patterns[pattern], counted[pattern]) << Tw16MjFanTypeTable[pattern].name << words;
        if (win.patterns[pattern])
            words += " " + GetResultName(win.patterns, pattern) + std::to_string(GetResultTai(win.patterns, pattern));
    }
    Note(win.winner, win.shooter ? "wins on a discard" : "wins by self-draw", words);
}

// Works out what each loser owes and compares it with the dealer's figures. All changes together
// must add up to zero.
void ScreenlessPlayer::CheckPayments(const Tw16::MjServerPlayWin& win) {
    EXPECT_EQ(std::accumulate(win.coins.begin(), win.coins.end(), 0), 0);
    for (int place = 0; place < kSeats; ++place) {
        const std::uint32_t payer = m_order[place];
        if (payer == win.winner) continue;
        // The first pattern, for being banker, counts only if the winner or the payer is the
        // banker. For other pairs the sum starts at the second.
        const bool withBanker = place == m_bankersPlace || PlaceOf(win.winner) == m_bankersPlace;
        std::int64_t owed = play.base;
        for (int pattern = withBanker ? 0 : 1; pattern < Tai::Count; ++pattern)
            owed += win.patterns[pattern] ? play.taiValue * GetResultTai(win.patterns, pattern) : 0;
        // After a win on somebody's tile only that player pays. A multiplier of 0 means no
        // doubling and counts as 1, while equal dice turn 700 into 1400.
        owed *= win.shooter && win.shooter != payer ? 0 : std::max(play.diceMultiplier, 1);
        // A player left with nothing may have paid less than they owed, so the amount is checked
        // only for those who still have money.
        if (win.totals[place] > 0) EXPECT_EQ(win.coins[place], -owed);
        if (owed > 0) Note(payer, "pays", std::to_string(-win.coins[place]));
    }
}

// Finds out from the player's own tiles what may be claimed and expects exactly these offers, no
// more and no fewer. After declaring, a player can only win, and nobody is offered their own
// discard.
void ScreenlessPlayer::CheckClaimOffers(const Mj::PlayThrow& discard) {
    const Hand& hand = Own().hand;
    Mj::ClaimFlags found = 0;
    if (discard.thrower != id && !m_isBarred && YesNoWHO(hand, discard.tile, players, play)) found |= Offer::Win;
    if (discard.thrower != id && !Own().declaredReady) {
        if (YesNoPON(hand, discard.tile)) found |= Offer::Pon;
        if (YesNoMinGUN(hand, discard.tile) && play.cntGet > 0) found |= Offer::Kong;
        if (YesNoEAT(hand, discard.tile) && discard.thrower == IdBehind(3)) found |= Offer::Chow;
    }
    // A run takes two tiles from the hand. If all the others are of the claimed kind, none may be
    // thrown: with 3m 4m 5m 5m and a discarded 5m, only 5m 5m would be left, so the run must not
    // be offered.
    const bool chowLeavesNothing = m_sizes[seat] - std::ranges::count(hand, discard.tile) == 2;
    EXPECT_EQ(offers, chowLeavesNothing ? found & ~Offer::Chow : found) << TilesText(hand) << " with " << discard.tile.Text();
}

// The counterpart of CheckClaimOffers for the player's own turn. After a run or a pon there is no
// drawn tile, so neither a self-draw nor a kong may be offered, but declaring is still possible.
void ScreenlessPlayer::CheckTurnOffers() {
    const Hand& hand = Own().hand;
    const bool mayKong = !m_claimed && play.cntGet > 0 && !YesNoOnGUN(Own(), play).empty();
    Mj::ClaimFlags found = !m_claimed && !m_isBarred && YesNoWHO(hand, hand[kDrawnSlot], players, play) ? Offer::SelfDraw : 0;
    // After a declaration not every kong is allowed. The dealer's choice is then accepted as it
    // is, provided a kong is possible at all.
    if (mayKong) found |= Own().declaredReady ? offers & Offer::OwnKong : Offer::OwnKong;
    if (!Own().declaredReady && ReadyDiscard()) found |= Offer::Ready;
    EXPECT_EQ(offers, found) << TilesText(hand);
}

// Returns the first kind whose discard leaves a hand that waits for some tile, or an empty tile if
// there is none. The kind just claimed is left out because it may not be thrown.
Tile ScreenlessPlayer::ReadyDiscard() const {
    const Counts counts = CountTiles(players[seat].hand);
    for (int kind = 0; kind < kKinds; ++kind) {
        if (counts[kind] > 0 && AryToMj(kind) != m_claimed && !YesNoTin34(Without(counts, kind, 1)).empty()) return AryToMj(kind);
    }
    return {};
}

void ScreenlessPlayer::Act() {
    // Clears the mark first, so each draw or offer leads to one move at most.
    const auto due = std::exchange(m_due, Nothing);
    if (due == Turn) CheckTurnOffers();
    if (due != Nothing && manner == Plans) due == Turn ? PlayTurn() : PlayClaim();
}

// Takes the best that is offered: a win, then a kong, then a ready hand. Without any of these it
// throws what the planner likes least.
void ScreenlessPlayer::PlayTurn() {
    if (offers & Offer::SelfDraw) return Move(ClientCode::Win);
    if (offers & Offer::OwnKong) return Move(ClientCode::OnGon, YesNoOnGUN(Own(), play).at(0));
    // The dealer throws for a player who has declared.
    if (Own().declaredReady) return;
    // Declares only when the number of discards so far is odd, so that games contain ready hands
    // both with and without a declaration.
    if (offers & Offer::Ready) return Move(m_throws % 2 ? ClientCode::Tin : ClientCode::Throw, ReadyDiscard());
    const Tile planned = Own().hand[Planner(players, seat).SearchDesertMJ()];
    const auto isFree = [this](Tile tile) { return tile && tile != m_claimed; };
    // The planner may pick the kind just claimed, which can't be thrown. The first other tile is
    // taken instead.
    Move(ClientCode::Throw, isFree(planned) ? planned : *std::ranges::find_if(Own().hand, isFree));
}

void ScreenlessPlayer::PlayClaim() {
    if (offers & Offer::Win) return Move(ClientCode::Win);
    const Planner planner(players, seat);
    const Planner::Claim claim = planner.CheckCanCheaPonGun(play.currentTile, offers);
    // The planner must both find a claim and agree to it. Otherwise the player passes, which
    // spares the table from waiting for the timer.
    if (claim == Planner::None || !planner.CheckListenCheaPonGun(claim, play.currentTile)) return Move(ClientCode::Pass);
    if (claim == Planner::Pon || claim == Planner::Kong) return Move(claim == Planner::Pon ? ClientCode::Pon : ClientCode::MinGon);
    // The planner numbers the three runs one after another, while the command wants one bit for
    // each. The highest becomes 1 and the two after it become 2 and 4.
    Move(ClientCode::Eat, Mj::ChowWord(play.currentTile, 1 << (claim - Planner::ChowHighest)));
}

// Compares this picture of the table with the dealer's and counts all tiles of the game. It must
// be called only when every command sent so far has been heard. A difference is a fatal failure,
// which also ends the parlour's run.
void ScreenlessPlayer::ExpectSameAs(const practice::mahjong::MahjongDealer& dealer) const {
    if (!m_isDealt) return;
    std::array<int, Mj::kPictures> copies{};
    const auto count = [&](std::span<const Tile> tiles) {
        for (const Tile tile : tiles) ++copies.at(tile.Picture());
    };
    for (int i = 0; i < kSeats; ++i) {
        const practice::mahjong::Hand& hand = dealer.HandOf(i);
        const auto isSameMeld = [&](Meld known, Meld real) {
            // Of another player's concealed kong only the kind of meld is known, not the tile.
            return known == real || (i != seat && known == Meld::Of(real.GetKind(), {}));
        };
        const bool isSame = practice::mahjong::Total(hand.concealed) == m_sizes[i] &&
                            std::ranges::equal(Filled(players[i].melds), hand.melds, isSameMeld) &&
                            std::ranges::equal(Filled(players[i].sea), hand.sea) &&
                            std::ranges::equal(Filled(players[i].flowers), hand.flowers);
        ASSERT_TRUE(isSame) << "seat " << i << " after\n" << story;
        for (int kind = 0; kind < kKinds; ++kind) copies[kind] += hand.concealed[kind];
        count(hand.sea);
        count(hand.flowers);
        for (const Meld meld : hand.melds) count(practice::mahjong::TilesOf(meld));
    }
    ASSERT_EQ(CountTiles(players[seat].hand), dealer.HandOf(seat).concealed) << story;
    ASSERT_EQ(play.cntGet, dealer.GetWall().Left());
    count(dealer.GetWall().Rest());
    // A tile that is neither in a hand nor in the sea at this moment still has to be counted.
    if (dealer.LooseTile()) ++copies[dealer.LooseTile().Picture()];
    // Whatever has happened, there are four copies of each kind and one of each flower. A lost or
    // doubled tile shows up here even if both sides agree on the hands.
    for (int picture = 0; picture < Mj::kPictures; ++picture) ASSERT_EQ(copies[picture], picture < kKinds ? 4 : 1) << picture;
}

// For other players only the number of tiles changes. For the player's own hand the matching tiles
// are emptied and the rest sorted again.
void ScreenlessPlayer::Remove(std::uint32_t user, Tile tile, int copies) {
    m_sizes[SeatOf(user)] -= copies;
    if (user != id) return;
    for (Tile& held : Own().hand) {
        // The number falls only at a matching tile. It stays above 0 if there were too few, and
        // that is what the check below reports.
        if (held == tile && copies-- > 0) held = {};
    }
    EXPECT_LE(copies, 0) << "the player doesn't hold enough of " << tile.Text();
    PlayerResortMJ(Own().hand);
}

void ScreenlessPlayer::Answer(const Message& command) const {
    if (manner != Silent) send(command);
}

// Counts the event under its words and adds a line to the story shown when a check fails. The
// tests wait for some of these words, such as "draws" and "hands", so changing them changes what
// the tests wait for. User 0 stands for an event without a player.
void ScreenlessPlayer::Note(std::uint32_t user, const std::string& what, const std::string& more) {
    ++tally[what];
    story += (user ? Velkor::NarrowString(players[SeatOf(user)].nickname) + " " : "") + what + " " + more + '\n';
}

// An unknown user is a failure, but seat 0 is still returned so that callers can use the result as
// an index.
int ScreenlessPlayer::SeatOf(std::uint32_t user) const {
    const auto found = std::ranges::find(players, user, &tagPLAYER_ori::userId);
    if (found != players.end()) return static_cast<int>(found - players.begin());
    ADD_FAILURE() << "player " << user << " has no seat";
    return 0;
}

}

/*
 * Plays the rounds of a thirteen-card poker table as a chain of waits, each of which names the
 * step that follows. A round goes from the deal through an optional exchange of cards to the
 * arranging of piles, then to the showdown, which starts the next round or ends the game. The
 * steps share m_holdings, which has the hand, the cards given away and the piles of each chair and
 * is reset by the deal. The door card and the multiplier carry over from one round to the next.
 */
#include "practice/games/zavir13/ThirteenDealer.h"

#include "games/zavir13/wire/Codes.h"
#include "games/zavir13/wire/RoomRecords.h"
#include "practice/Hub.h"
#include "practice/games/table/CardSwap.h"
#include "practice/games/zavir13/rules/Bot.h"

namespace practice::thirteen {
namespace {

using namespace Zavir13;
using Table::IdWithValue, Table::kSeats, Table::Request;

// Times of the client, in milliseconds: `…Show` and `kShowdown` are for animations, and `…Offer` is how long the player may think about an
// offer. `kSlack` is added for the way of the commands.
constexpr std::uint64_t kDealShow = 4000, kExchangeShow = 5000, kExchangeOffer = 20000, kSpecialOffer = 10000, kShowdown = 60000;
constexpr std::uint64_t kSlack = 5000;
constexpr std::uint8_t kExtension = 15;  // seconds
constexpr std::uint8_t kMostMultiplier = 8;

enum PlayError : std::int8_t { kFouled = 1, kForeignCards = 2, kFalseDeclaration = 3 };

int ReadCard(std::string_view word) {
    const PokerCard card = ReadPokerCard(word);
    return card.rank == 0 ? -1 : MakeCard(card.suit, card.rank - 2);
}

// The word for the door card has to be taken out first, as in Deal, because the rest is read as
// cards to stack. The function works on its own copy of the string.
const LaidCheck s_check("Zavir13", [](std::string cards, Chance& chance) {
    TakeNamedCard(cards, "cut=", ReadCard);
    Stack(NumberedDeck(kDeckSize), chance, cards, ReadCard);
});

/// Returns the word by which missions and jackpots know a result.
std::string WordFor(const Piles& piles, const tagPK13_PLAYER_RESULT& player) {
    // The type of the last pile is the index here, so the words must keep the order of the pile
    // types.
    constexpr const char* kBackPiles[] = {"highCard", "pair",      "twoPairs",    "threeOfAKind", "straight",
                                          "flush",    "fullHouse", "fourOfAKind", "straightFlush"};
    return IsDeclared(piles) ? "special" : player.isHomeRun ? "homeRun" : kBackPiles[piles.piles[2].type];
}

}

Message ThirteenDealer::Players() const {
    return Message::Of(PK13_SERVER_GAME_INFO_SINGLE_TABLE_USER, DescribeAll<tagPK13_SINGLE_TABLE_PLAYER_INFO>());
}

void ThirteenDealer::OnLeft(Chair& chair) {
    if (!chair.hasLeft) return;
    // Before the first round, the player has perhaps only cancelled the wait for a table. That doesn't end the game of the others.
    chair.hasLeft = m_round > 0;
    Replace(chair, PK13_SERVER_GAME_PLAYER_LEAVE);
}

// --- The deal

void ThirteenDealer::StartRound() {
    StopWaiting();
    // This is tested again although ShowDown has done so, because a player can leave while the
    // result is being shown. The round isn't counted then.
    if (IsBrokenOff()) return EndGame();
    ++m_round;
    m_isDealt = true;
    Deal();
    const bool exchanges = Has(SPECIAL_EXCHANGE_THREE);
    // With an exchange, the question for it follows this wait. Without one, there is no next step
    // here, and the wait for the piles opens right away with the time of the deal's animation as
    // its lead.
    Wait({.commands = {PK13_CLIENT_GAME_PLAY_START},
          .size = 1,
          .removesLate = false,
          .each = [this](Chair& chair) { Send(Message::Of(PK13_SERVER_GAME_PLAY_START, IdWithValue{chair.id, 1})); },
          .then = exchanges ? [this] { AskForExchange(); } : std::function<void()>()});
    if (!exchanges) AskForPiles(kDealShow);
}

void ThirteenDealer::Deal() {
    std::string laid = TakeLaid();
    const int laidCut = TakeNamedCard(laid, "cut=", ReadCard);
    std::vector<int> deck = Stacked(NumberedDeck(kDeckSize), laid, ReadCard);
    // The draw is made even if the preset cards name a door card, so m_cards moves on by it in
    // both cases.
    const int cut = m_cards.Between(0, kDeckSize - 1);
    // Must come before the hands are sent, because each message carries the new multiplier and
    // door card.
    Cut(static_cast<Card>(laidCut < 0 ? cut : laidCut));

    auto next = deck.begin();
    for (const int index : DealingOrder()) {
        // Besides the hand, this clears the cards given away, the piles and the used extension of
        // the last round.
        Holding& holding = m_holdings[index] = {};
        for (Card& card : holding.hand) card = static_cast<Card>(*next++);
        m_chairs[index].Send(Message::Of(PK13_SERVER_GAME_PLAY_BASE, tagPK13_SERVER_PLAY_BASE{m_multiplier, *m_cutCard, holding.hand}));
    }
}

void ThirteenDealer::Cut(Card card) {
    // m_cutCard still holds the door card of the last round here, so it may only be replaced at
    // the end. In the first round it is empty, and the multiplier is 1.
    const bool repeats = Has(SPECIAL_DOOR_CARD) && m_cutCard && NumberOf(*m_cutCard) == NumberOf(card);
    // Repeated numbers lead from 1 to 2, 4 and 8, where it stays. Another number, or a table
    // without this rule, sets it back to 1.
    m_multiplier = repeats ? std::min<std::uint8_t>(2 * m_multiplier, kMostMultiplier) : 1;
    m_cutCard = card;
}

// --- The exchange

void ThirteenDealer::AskForExchange() {
    Send(Message::Of(PK13_SERVER_GAME_CHOICE_THREE_CARDS, Request{1}));
    // The time is 4000 + 20000 + 5000 = 29000 milliseconds, because the clients are still showing
    // the deal when the question arrives. PoorCards chooses for a chair that has to be decided
    // for.
    Wait({.commands = {PK13_CLIENT_GAME_ASSIGN_THREE_CARDS},
          .size = 12,
          .time = kDealShow + kExchangeOffer + kSlack,
          .take = [this](Chair& chair, const Message& command) { return TakeExchange(chair, command); },
          .decide = [this](Chair& chair) { m_holdings[chair.index].given = PoorCards(m_holdings[chair.index].hand); },
          .pause = {kDealShow + 500, kDealShow + 3500},
          .each = [this](Chair& chair) { Send(Message::Of(PK13_SERVER_GAME_THREE_CARDS_DECISION, IdWithValue{chair.id, 1})); },
          .then = [this] { Exchange(); }});
}

bool ThirteenDealer::TakeExchange(Chair& chair, const Message& command) {
    const auto choice = command.Read().ReadObject<tagPK13_CLIENT_ASSIGN_THREE_CARDS>();
    const std::vector<Card> given(choice.cards.begin(), choice.cards.begin() + choice.count);
    Holding& holding = m_holdings[chair.index];
    // Comparing counts refuses foreign cards, which the hand has 0 times, and also a card that is
    // named twice but held once.
    const auto isHis = [&](Card card) { return std::ranges::count(holding.hand, card) == std::ranges::count(given, card); };
    if (!std::ranges::all_of(given, isHis)) return false;
    holding.given = given;
    return true;
}

void ThirteenDealer::Exchange() {
    // All gifts are collected before any hand changes, so the swap works on what the players
    // chose. The index in this list is the index of the chair.
    std::vector<std::vector<Card>> given;
    for (const Holding& holding : m_holdings) given.push_back(holding.given);
    const std::vector<std::vector<Card>> received = Swapped(given, m_cards);
    for (const Chair& chair : m_chairs) {
        Hand& hand = m_holdings[chair.index].hand;
        const std::vector<Card>&gives = given[chair.index], &gets = received[chair.index];
        // Each new card takes the place of the one given for it, so the hand keeps its size and
        // the other cards keep their positions.
        for (std::size_t i = 0; i < gives.size(); ++i) *std::ranges::find(hand, gives[i]) = gets[i];
        tagPK13_SERVER_ASSIGN_TREE_CARDS record{.count = static_cast<std::uint32_t>(gives.size())};
        std::ranges::copy(gives, record.given.begin());
        std::ranges::copy(gets, record.received.begin());
        chair.Send(Message::Of(PK13_SERVER_GAME_NEW_THREE_CARDS, record));
    }
    // The client reports when it has shown the exchange. If the player is in another app, it only shows it after their return, so the table
    // waits longer than the animation takes.
    const auto goOn = [this] {
        Send(Message(PK13_SERVER_GAME_ARRIVE));
        // The lead is 0 because the animation of the deal is long over at this point.
        AskForPiles(0);
    };
    Wait({.commands = {PK13_CLIENT_GAME_THREE_CARDS_FINISH},
          .size = 1,
          .time = kExchangeOffer + kExchangeShow + kSlack,
          .removesLate = false,
          .then = goOn});
}

// --- The piles

void ThirteenDealer::AskForPiles(std::uint64_t lead) {
    // The pause begins 2000 milliseconds after the lead: from 6000 to 9000 after a deal, and from
    // 2000 to 5000 after an exchange.
    const int thinking = static_cast<int>(lead) + 2000;
    // At a table with 30 seconds, the time after a deal is 4000 + 10000 + 30000 + 5000 = 49000
    // milliseconds. A command is accepted in each case, because TakePiles replaces piles that it
    // refuses.
    Wait({.commands = {PK13_CLIENT_GAME_PLAY_THROW},
          .size = 36,
          .time = lead + kSpecialOffer + m_table.seconds * 1000u + kSlack,
          .take =
              [this](Chair& chair, const Message& command) {
                  TakePiles(chair, command);
                  return true;
              },
          .decide = [this](Chair& chair) { ArrangeFor(chair); },
          .pause = {thinking, thinking + 3000},
          .each = [this](Chair& chair) { Send(Message::Of(PK13_SERVER_GAME_PLAY_THROW, tagPK13_PLAYER_TURN{chair.id})); },
          .then = [this] { ShowDown(); }});

    for (Chair& chair : m_chairs) {
        // About one bot in ten asks for more time, as a player might.
        if (!chair.IsPlayedByBot() || chair.hasLeft || !ChanceOf(chair).OneIn(10)) continue;
        Extend(chair, PK13_CLIENT_GAME_PLAY_THROW, 3000);  // a bot only needs a little more time
        // If the bot has already finished by then, GrantExtension sends nothing.
        After(thinking, [this, &chair] { GrantExtension(chair); });
    }
}

void ThirteenDealer::OnCommand(Chair& chair, const Message& command) {
    // The test for the wait comes before the extension is marked as used, so a request at the
    // wrong time doesn't cost the player the only one of the round.
    if (command.type != PK13_CLIENT_GAME_PAUSE || command.content.empty() || !IsWaitedFor(chair, PK13_CLIENT_GAME_PLAY_THROW)) return;
    if (std::exchange(m_holdings[chair.index].hasExtended, true)) return;
    // The constant is in seconds, as the message to the clients needs it, while the wait counts
    // milliseconds.
    Extend(chair, PK13_CLIENT_GAME_PLAY_THROW, kExtension * 1000u);
    GrantExtension(chair);
}

void ThirteenDealer::GrantExtension(const Chair& chair) {
    if (IsWaitedFor(chair, PK13_CLIENT_GAME_PLAY_THROW))
        Send(Message::Of(PK13_SERVER_GAME_PAUSE, tagPK13_PAUSE_REQUEST{chair.id, kExtension}));
}

void ThirteenDealer::TakePiles(Chair& chair, const Message& command) {
    Holding& holding = m_holdings[chair.index];
    // A refusal also arranges the hand for the player, so the chair has piles for the showdown and
    // the round goes on without a second try.
    const auto refuse = [&](PlayError error) {
        chair.Send(Message::Of(PK13_SERVER_GAME_PLAY_ERROR, Request{error}));
        ArrangeFor(chair);
    };
    Piles sent;
    try {
        sent = command.Read().ReadObject<Piles>();
    } catch (const std::exception&) {
        // Piles that can't be read are treated like cards that the player doesn't hold.
        return refuse(kForeignCards);
    }
    if (IsDeclared(sent)) {
        // The claimed type must be the one that SpecialOf finds in the dealt hand. The piles are
        // then built from that hand and not from the message.
        if (!Has(SPECIAL_WHOLE_HANDS) || SpecialOf(holding.hand) != sent.piles[0].type) return refuse(kFalseDeclaration);
        holding.piles = Declare(holding.hand);
        return;
    }
    // Both sides must have the same cards equally often, in any order. Only after that is the
    // order of the piles checked.
    if (!std::ranges::is_permutation(CardsOf(sent), holding.hand)) return refuse(kForeignCards);
    if (IsFouled(sent)) return refuse(kFouled);
    // Only the cards are passed on, so the types that the client sent for its piles don't count.
    holding.piles = Lay(CardsOf(sent));
}

void ThirteenDealer::ArrangeFor(Chair& chair) {
    Holding& holding = m_holdings[chair.index];
    // A special hand is declared whenever the table has the rule, without comparing it with an
    // ordinary arrangement.
    const bool declares = Has(SPECIAL_WHOLE_HANDS) && SpecialOf(holding.hand) != PACK_NONE;
    holding.piles = declares ? Declare(holding.hand) : Arrange(holding.hand);
}

// --- The result

void ThirteenDealer::ShowDown() {
    StopWaiting();
    std::array<Piles, kSeats> hands;
    std::ranges::transform(m_holdings, hands.begin(), &Holding::piles);
    Result result = Score(Ids(), hands, Has(SPECIAL_DOUBLE_MID_FULL_HOUSE));
    PayOut(result);
    m_isDealt = false;
    // Has to follow PayOut, because the payment can leave a player bankrupt, which makes this
    // round the last one.
    const bool isLast = m_round == m_table.rounds || IsAnyoneBankrupt() || IsBrokenOff();
    EndRound(Message::Of(PK13_SERVER_GAME_PLAY_WIN, result), PK13_CLIENT_GAME_SCORE_NOTIFY, kShowdown, isLast,
             [this, isLast] { isLast ? EndGame() : StartRound(); });
}

void ThirteenDealer::PayOut(Result& result) {
    const auto stake = static_cast<std::uint32_t>(m_table.base * m_multiplier);
    std::vector<Outcome> outcomes;
    // The outcomes are in the order of the chairs, so that paid can be read by chair index below.
    // With a base of 100 and a multiplier of 4, a total of -3 gives -1200 at a stake of 400. The
    // 64-bit factor keeps the sign and leaves room for large products.
    for (int i = 0; i < kSeats; ++i)
        outcomes.push_back({std::int64_t{Total(result.players[i])} * stake, stake, WordFor(result.hands[i], result.players[i])});
    const std::vector<std::int64_t> paid = Pay(outcomes);
    for (const Chair& chair : m_chairs) {
        tagPK13_PLAYER_RESULT& player = result.players[chair.index];
        // The record shows what Pay returned, not the amount that was asked for. The other sums
        // are read after the payment too.
        player.settlement = static_cast<std::int32_t>(paid[chair.index]);
        player.cumulative = static_cast<std::int32_t>(chair.total);
        // Adds 1 for the player with the best result and 0 for the others. The count runs through
        // all rounds of the game, since the deal doesn't reset it.
        player.roundsWon = m_roundsWon[chair.index] += player.id == result.bestId;
        player.money = Describe(chair).money;
    }
}

void ThirteenDealer::EndGame() { IsBrokenOff() ? ForceFinish(PK13_SERVER_GAME_FORCE_FINISH) : Finish(PK13_SERVER_GAME_FINISH); }

}

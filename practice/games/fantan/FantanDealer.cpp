/*
 * Plays the hands of one table: it deals, waits for cards, tells the clients and moves the money,
 * while Round decides what is legal and what it is worth. StartHand deals and waits for the
 * clients, then AskForCard waits for the chair on turn. A player's card passes through TakeCard, a
 * bot's choice goes straight to Play, and the wait then leads back to AskForCard until the round
 * is over. EndHand settles it and starts the next hand or finishes the game. StartHand has to fill
 * m_round before the later steps read it.
 */
#include "practice/games/fantan/FantanDealer.h"

#include "games/fantan/wire/RoomRecords.h"
#include "practice/Hub.h"
#include "practice/games/fantan/rules/Bot.h"

namespace practice::fantan {
namespace {

using Table::IdWithValue, Table::PlayerLostLink, Table::Request;

// How long the client shows something before the player can act, and how long the commands may take on their way. In milliseconds.
constexpr std::uint64_t kPlayShow = 800, kEffectShow = 2500, kDealShow = 5000, kResultShow = 12000;
constexpr std::uint64_t kSlack = 3000, kAcknowledgement = 20000;
constexpr int kPondering = 3500;  // milliseconds until a bot asks for more time; it plays soon afterwards
constexpr int kMostDeals = 100;   // attempts at a fair deal, which preset cards may make impossible
constexpr int kExtendsOneIn = 40;

// Returns -1 for a word that is no card. Ranks become zero-based, and the modulo maps 14 to 0 just
// like 1, so an ace is the lowest card in either notation.
int ReadCard(std::string_view word) {
    const PokerCard card = ReadPokerCard(word);
    return card.rank == 0 ? -1 : MakeCard(card.suit, (card.rank - 1) % kRanks);
}

std::vector<int> Deck() {
    std::vector<int> deck;
    for (int i = 0; i < kDeckSize; ++i) deck.push_back(MakeCard(i / kRanks, i % kRanks));
    return deck;
}

// Reads preset cards in the same order as StartHand and Shuffle: the door word has to be taken out
// before the rest is stacked. Keep both places in step.
const LaidCheck s_check("Fantan", [](std::string cards, Chance& chance) {
    TakeNamedCard(cards, "door=", ReadCard);
    Stack(Deck(), chance, cards, ReadCard);
});

Message Refuse(Refusal refusal) { return Message::Of(FT_SERVER_GAME_PLAY_ERROR, Request{static_cast<std::int8_t>(refusal)}); }

/// Returns the word by which missions and jackpots know a result.
const char* WordFor(const Points& points) {
    // The order matters, because a hand with all cards covered has positive card points. Zero card
    // points mean that nothing was covered, so "clear" is also returned at tables without the
    // clear bonus, where RESULT_CLEAR is not set.
    if (points.flags & RESULT_ALL_COVERED) return "allCovered";
    if (points.flags & RESULT_SEVEN_CLEAR) return "sevenClear";
    return points.cardPoints == 0 ? "clear" : "";
}

}

FantanDealer::FantanDealer(ListedRoom& room, const Table::TableData& table) : ListedDealer(room, table) {
    room.GetTheme().ReadOwn(m_settings);
}

Message FantanDealer::Players() const {
    return Message::Of(FT_SERVER_GAME_INFO_SINGLE_TABLE_USER, DescribeAll<tagFT_SINGLE_TABLE_PLAYER_INFO>());
}

std::optional<std::uint32_t> FantanDealer::LeastFine() const { return kLeavingCost * m_table.base; }

// Leaving costs money only between the first deal and the moment when EndHand settles the last
// hand.
bool FantanDealer::Fine(Chair& chair) {
    if (m_handsDealt > 0 && !m_isDecided) Take(chair, *LeastFine());
    return false;
}

void FantanDealer::OnLeft(Chair& chair) {
    if (!chair.hasLeft) return;
    chair.hasLeft = m_handsDealt > 0;  // before the first deal, the player has perhaps only cancelled the wait for a table
    const bool isStillHis = chair.player->account.id == chair.accountId;
    Replace(chair, FT_SERVER_GAME_PLAYER_LEAVE, isStillHis ? PlayerLostLink::LostLink : PlayerLostLink::Replaced);
}

// A throw that gets here is refused whatever the card, since cards are only accepted through the
// `take` callback in AskForCard. A request for more time that MayExtend turns down gets no answer.
void FantanDealer::OnCommand(Chair& chair, const Message& command) {
    if (command.content.empty()) return;
    if (command.type == FT_CLIENT_GAME_PLAY_THROW) {
        chair.Send(Refuse(Refusal::OutOfTurn));
    } else if (command.type == FT_CLIENT_GAME_PAUSE && MayExtend(chair)) {
        Extend(chair, FT_CLIENT_GAME_PLAY_THROW, kExtensionSeconds * 1000);
        GrantExtension(chair);
    } else if (command.type == FT_CLIENT_GAME_MATION) {
        SetAutomatic(chair, command.Read().ReadObject<IdWithValue>().value != 0);
        Send(Message::Of(FT_SERVER_GAME_MATION, IdWithValue{chair.id, chair.isAutomatic}));
    }
}

// --- The deal

void FantanDealer::StartHand() {
    StopWaiting();
    if (IsCalledOff()) return ForceFinish(FT_SERVER_GAME_FORCE_FINISH);
    // Counted only after the check above, so a game that is called off does not count a hand that
    // was not dealt.
    ++m_handsDealt;
    // Also clears `hasExtended`, which gives everyone a new extension in each hand.
    m_clocks = {};

    std::string laid = TakeLaid();
    const int laidDoor = TakeNamedCard(laid, "door=", ReadCard);
    // Drawn even if a door card is preset. A draw of 20 gives suit 1 and rank index 7. Only the
    // suit of the door matters to Round, which opens with the seven of that suit.
    const int drawn = m_cards.Between(0, kDeckSize - 1);
    const Card door = laidDoor < 0 ? MakeCard(drawn / kRanks, drawn % kRanks) : static_cast<Card>(laidDoor);
    const Hands hands = Shuffle(laid);
    m_round.emplace(hands, SuitOf(door), m_table.special);
    // Each chair is sent its own hand only. The round must exist by now, because the message also
    // names the chair that begins.
    for (const Chair& chair : m_chairs)
        chair.Send(Message::Of(FT_SERVER_GAME_PLAY_BASE, tagFT_SERVER_PLAY_BASE{door, hands[chair.index], m_chairs[m_round->Turn()].id}));

    const auto tellArrival = [this](Chair& chair) { Send(Message::Of(FT_SERVER_GAME_PLAY_START, IdWithValue{chair.id, 1})); };
    const auto begin = [this] {
        Send(Message(FT_SERVER_GAME_ARRIVE));
        AskForCard();
    };
    Wait({.commands = {FT_CLIENT_GAME_PLAY_START},
          .size = 1,
          .time = kDealShow + kAcknowledgement,
          .removesLate = false,
          .each = tellArrival,
          .then = begin});
}

Hands FantanDealer::Shuffle(const std::string& laid) {
    const int first = DealingOrder().front();
    Hands hands;
    // The test for the first pass comes first, so IsFairDeal never sees the unfilled hands. If no
    // attempt is fair, the last one is used as it is.
    for (int deals = 0; deals == 0 || (!Round::IsFairDeal(hands) && deals < kMostDeals); ++deals) {
        const std::vector<int> stack = Stacked(Deck(), laid, ReadCard);
        // Consecutive blocks of thirteen go to the chairs in turn order. If `first` is 2, card 27
        // belongs to block 2 and lands in slot 1 of chair (2 + 2) % 4 = 0.
        for (int i = 0; i < kDeckSize; ++i) hands[(first + i / kHandSize) % kSeats][i % kHandSize] = static_cast<Card>(stack[i]);
    }
    return hands;
}

// --- The turns

void FantanDealer::AskForCard() {
    if (m_round->IsOver()) return EndHand();
    Chair& chair = m_chairs[m_round->Turn()];
    const int pause = static_cast<int>(m_settings.botPause);
    // The wait has to be set up before the extensions below, since MayExtend asks whether this
    // chair is being waited for. With a botPause of 1100, a bot takes between 733 and 1466
    // milliseconds.
    Wait({.chairs = Only(chair),
          .commands = {FT_CLIENT_GAME_PLAY_THROW},
          .size = 1,
          .time = m_table.seconds * 1000u + kSlack,
          .take = [this](Chair& player, const Message& command) { return TakeCard(player, command.content.front()); },
          .decide = [this](Chair& player) { Play(player, Choose(*m_round)); },
          .pause = {pause * 2 / 3, pause * 4 / 3},
          .then = [this] { AskForCard(); }});

    // A connected player gets back the time that the animations took. A bot instead asks for an
    // extension now and then, but not if its pause is set to zero.
    if (chair.seat) {
        Extend(chair, FT_CLIENT_GAME_PLAY_THROW, m_clocks[chair.index].shows);
    } else if (pause > 0 && MayExtend(chair) && ChanceOf(chair).OneIn(kExtendsOneIn)) {
        Extend(chair, FT_CLIENT_GAME_PLAY_THROW, kPondering);
        After(kPondering, [this, &chair] {
            // Asked again because the turn may have passed during the delay.
            if (MayExtend(chair)) GrantExtension(chair);
        });
    }
}

bool FantanDealer::MayExtend(const Chair& chair) const {
    return !(m_table.special & RULE_NO_EXTENSION) && !m_clocks[chair.index].hasExtended && IsWaitedFor(chair, FT_CLIENT_GAME_PLAY_THROW);
}

void FantanDealer::GrantExtension(Chair& chair) {
    m_clocks[chair.index].hasExtended = true;
    Send(Message::Of(FT_SERVER_GAME_PAUSE, Request{kExtensionSeconds}));
}

// Round::Play does not check the card itself, so a client's card has to pass here first. A refused
// card leaves the round unchanged.
bool FantanDealer::TakeCard(Chair& chair, Card card) {
    const Refusal refusal = m_round->Check(card);
    refusal == Refusal::None ? Play(chair, card) : chair.Send(Refuse(refusal));
    return refusal == Refusal::None;
}

void FantanDealer::Play(Chair& chair, Card card) {
    const std::uint8_t feats = m_round->Play(card);
    // The round has already moved on, so Turn() now names the next player.
    tagFT_SERVER_THROW_CARDS play{m_chairs[m_round->Turn()].id, chair.id, card, feats};
    chair.Send(Message::Of(FT_SERVER_GAME_PLAY_THROW, play));
    // The others only learn that a card was covered, not which one. The player's own message above
    // must go out before the value is overwritten.
    if (IsCovered(card)) play.card = kCovered;
    Send(Message::Of(FT_SERVER_GAME_PLAY_THROW, play), AllBut(chair));

    // Restarts the count for this player and then adds the current move to everyone's. After four
    // plain moves, the player's own included, the next turn gets 4 * 800 = 3200 milliseconds more.
    m_clocks[chair.index].shows = 0;
    for (Clock& clock : m_clocks) clock.shows += feats != 0 ? kEffectShow : kPlayShow;
}

// --- The result

void FantanDealer::EndHand() {
    // The money moves first, so that the question whether anyone is bankrupt is asked after the
    // payment.
    const auto result = Message::Of(FT_SERVER_GAME_PLAY_WIN, PayOut());
    m_isDecided = m_handsDealt == m_table.rounds || IsAnyoneBankrupt() || IsCalledOff();
    EndRound(result, FT_CLIENT_GAME_SCORE_NOTIFY, kSeats * kEffectShow + kResultShow, m_isDecided, [this] {
        if (!m_isDecided) return StartHand();
        IsCalledOff() ? ForceFinish(FT_SERVER_GAME_FORCE_FINISH) : Finish(FT_SERVER_GAME_FINISH);
    });
}

// Every loser pays the winner the difference in points times the base. With a base of 10 and
// totals of 10, -5, -20 and -30, the losers pay 150, 300 and 400, and the winner gets 850.
tagFT_SERVER_GAME_RESULT FantanDealer::PayOut() {
    const std::array<int, kSeats> ranking = m_round->Ranking();
    const int winner = ranking.front();
    std::vector<Outcome> outcomes(kSeats);
    // The winner has to come first, as in the ranking: the assignment below would otherwise wipe
    // out the debts already added to the winner's amount.
    for (const int chair : ranking) {
        const Points points = m_round->PointsOf(chair);
        const std::int64_t debt = (m_round->PointsOf(winner).Total() - points.Total()) * m_table.base;
        outcomes[chair] = {-debt, static_cast<std::uint32_t>(m_table.base), WordFor(points)};
        outcomes[winner].amount += debt;
    }
    const std::vector<std::int64_t> paid = Pay(outcomes);

    tagFT_SERVER_GAME_RESULT result{.winnerId = m_chairs[winner].id};
    // The result lists players by place, whereas `paid` is indexed by chair. It reports what Pay
    // returned, not the amounts asked for.
    for (int place = 0; place < kSeats; ++place) {
        const Chair& chair = m_chairs[ranking[place]];
        result.points[place] = m_round->PointsOf(chair.index);
        result.players[place] = {.id = chair.id,
                                 .settlement = static_cast<std::int32_t>(paid[chair.index]),
                                 .cumulative = static_cast<std::int32_t>(chair.total),
                                 .money = Describe(chair).money,
                                 .cards = m_round->CardsOf(chair.index)};
    }
    return result;
}

}

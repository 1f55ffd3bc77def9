/*
 * Runs the rounds of one blackjack table as a chain of timed steps, from TakeBets through the
 * deal, the insurance and the turns to PayRound, which schedules TakeBets again. A step sends its
 * messages and then hands After or Wait a callback that starts the next one. The steps share
 * m_places for bets and hands, m_own for the dealer's cards, m_turn and m_isRoundRunning. TakeBets
 * sets these up anew, and the functions that seat, describe or remove players read them in
 * between. The rules come from Hand.cpp and the bots' choices from Bot.cpp.
 */
#include "practice/games/blackjack/BlackJackDealer.h"

#include "practice/games/blackjack/rules/Bot.h"
#include "practice/games/table/TableRoom.h"

namespace practice::blackjack {
namespace {

// How long the table waits for players, in milliseconds. If a player is late with a bet, an insurance or an action, the client usually
// answers for them before this time is over.
constexpr std::uint64_t kBetTime = 13000, kInsuranceTime = 7000, kActionTime = 10000, kShowTime = 15000;
constexpr std::uint64_t kBeat = 700;         // pause between two steps of a round
constexpr std::uint64_t kResultTime = 5800;  // a client shows the result and clears the table in 5500

constexpr int kDecks = 6, kMiddleSeat = 2, kMostPasses = 3;
constexpr std::uint32_t kBotBets = 10;  // a bot arrives with enough money to make the highest bet this many times

/// Words for missions and jackpots, by kind of hand.
constexpr const char* kHandWords[] = {"", "", "blackjack", "flush", "sevens", "five", "royal"};

// The high bit is set in all codes, so no card has the code 0, which stands for a hidden card in
// messages. Suit 3 with rank 11 gives 0xBB.
int Code(int suit, int rank) { return 0x80 | suit << 4 | rank; }

// ReadPokerCard counts an ace as 14, but the codes here count it as 1. A word that isn't a card
// gives -1.
int ReadCard(std::string_view word) {
    const PokerCard card = ReadPokerCard(word);
    return card.rank == 0 ? -1 : Code(card.suit, card.rank == 14 ? 1 : card.rank);
}

// The index counts through four suits, then 13 ranks, then the decks: 51 is suit 3 with rank 13,
// and 52 starts the next deck with suit 0 and rank 1.
std::vector<int> Shoe() {
    std::vector<int> cards;
    for (int i = 0; i < kDecks * 52; ++i) cards.push_back(Code(i % 4, i / 4 % 13 + 1));
    return cards;
}

const LaidCheck s_check("BlackJack", [](std::string cards, Chance& chance) { Stack(Shoe(), chance, cards, ReadCard); });

TableForm FormOf(const RoomSettings& settings) {
    return {.chairs = kSeats,
            .filledTo = static_cast<int>(settings.players),
            .startsWith = 1,
            .admitsMidGame = true,
            .botsPlayOn = false,
            .botMoney = std::max(settings.setting.minMoney, settings.setting.betMax * kBotBets)};
}

std::uint8_t SeatOf(const Chair& chair) { return static_cast<std::uint8_t>(chair.index); }
Message Standing(std::uint8_t seat, std::uint8_t type) { return Message::Of(BJ_G2U_STANDING_RESULT, StandingResult{seat, type}); }

// The refusal has the message type that belongs to the action. A value that matches none of the
// four tests, such as two bits at once, is answered as a hit.
Message Refusal(PLAYER_ACTION action, const ActionAckData& ack) {
    if (action == PA_DOUBLE) return Message::Of(BJ_G2U_ACTION_DOUBLE_ACK, ActionDoubleData{ack});
    if (action == PA_SPLIT) return Message::Of(BJ_G2U_ACTION_SPLIT_ACK, ActionSplittedData{ack});
    if (action == PA_SURRENDER) return Message::Of(BJ_G2U_ACTION_SURRENDER_ACK, ack);
    if (action == PA_STAND) return Message::Of(BJ_G2U_ACTION_STAND_ACK, ActionStandData{ack});
    return Message::Of(BJ_G2U_ACTION_HIT_ACK, ActionHitData{ack});
}

}

void RoomSettings::Fields(Velkor::FieldVisitor& v) {
    setting.Fields(v);
    v.U32("grade", grade);
    v.U32("players", players).Between(1, kSeats);
}

// Hands are searched in order, so after a split the first hand is played to its end before the
// second. The pointer leads into `hands` and must not be kept when that vector is replaced.
Hand* BlackJackDealer::Place::OpenHand() {
    const auto open = std::ranges::find(hands, false, &Hand::IsOver);
    return open == hands.end() ? nullptr : &*open;
}

BlackJackDealer::BlackJackDealer(TableRoom& room, const RoomSettings& settings, const Payouts& payouts, std::uint32_t number)
    : Dealer(room, FormOf(settings)), m_settings(settings), m_payouts(payouts), m_number(number) {}

// --- Seats

void BlackJackDealer::Enter(Seat& seat) {
    // A newcomer gets the middle seat if it is free; otherwise, no particular seat is requested.
    const Chair& own = Sit(seat, m_chairs[kMiddleSeat].IsTaken() ? -1 : kMiddleSeat);
    RoomInfo info{m_number, SeatOf(own)};
    for (const Chair& chair : m_chairs) {
        if (chair.IsTaken()) info.players.push_back(Describe(chair));
    }
    seat.Send(Message::Of(BJ_G2U_TABLE_INFO_NOTIFY, info));
    // Between PayRound and the next TakeBets, the table info is enough, because the old hands
    // don't count any more.
    if (!m_isRoundRunning) return;
    seat.Send(Message::Of(BJ_G2U_ALL_SEAT_INFO_NOTIFY, DescribeRound()));
    // That record doesn't contain insurances, but the client needs them to count the money at every seat.
    for (const Chair& chair : m_chairs) {
        if (m_places[chair.index].insurance > 0) seat.Send(Message::Of(BJ_G2U_INSURANCE_NOTIFY, BuyInsuranceData{SeatOf(chair), true}));
    }
}

void BlackJackDealer::Start() {
    After(2 * kBeat, [this] { TakeBets(); });
}

// The one who sat down is left out here, and gets the same record from Enter or OnWatcherCommand.
void BlackJackDealer::OnSat(Chair& chair) { Send(Message::Of(BJ_G2U_PLAYER_CHANGE_NOTIFY, Describe(chair)), AllBut(chair)); }

bool BlackJackDealer::Fine(Chair& chair) {
    // This applies once the dealer has cards and the chair has a stake. With 300 staked, the
    // report is a change of -300 for a stake of 300.
    if (HoldsHand(chair)) m_room.Report(*chair.player, {-chair.staked, static_cast<std::uint32_t>(chair.staked)});
    return false;
}

void BlackJackDealer::OnLeft(Chair& chair) {
    if (chair.hasLeft) return;  // the hand is played to its end first; then `ChangePlayers` calls this function again
    // Clearing the place first means that Describe finds no surrendered hand, and so adds no
    // refund to the money.
    m_places[chair.index] = {};
    GamePlayerInfo gone = Describe(chair);
    gone.state = PS_LEFT;
    gone.seat = kNoSeat;
    Send(Message::Of(BJ_G2U_PLAYER_CHANGE_NOTIFY, gone));
}

void BlackJackDealer::OnCommand(Chair& chair, const Message& command) {
    if (command.type != BJ_U2G_CHANGE_SEAT) return;
    const bool wantsToWatch = command.Read().ReadUint8() == kDealerSeat;
    // A seated player can ask only for the dealer's seat number, which means to stand up and
    // watch. With money on the table they have to stay.
    if (!wantsToWatch || chair.staked > 0) return chair.Send(Standing(SeatOf(chair), StandingResult::kWrongState));
    if (NumTaken() == 1) return chair.Send(Standing(SeatOf(chair), StandingResult::kTooFewPlayers));
    chair.Send(Standing(SeatOf(chair), StandingResult::kStoodUp));
    Watch(*chair.seat);
}

void BlackJackDealer::OnWatcherCommand(Seat& seat, const Message& command) {
    if (command.type != BJ_U2G_CHANGE_SEAT) return;
    const std::uint8_t wish = command.Read().ReadUint8();
    // The range test must come first, because the wish is a number from the client and is used as
    // an index right after it.
    if (!IsPlayerSeat(wish) || m_chairs[wish].IsTaken()) return seat.Send(Standing(wish, StandingResult::kWrongState));
    seat.Send(Standing(wish, StandingResult::kSatDown));
    seat.Send(Message::Of(BJ_G2U_PLAYER_CHANGE_NOTIFY, Describe(Sit(seat, wish))));
}

/// Removes players and bots between two rounds. Sometimes, a bot leaves by chance, but not if only two chairs are taken,
/// so that spectators have somebody to watch.
void BlackJackDealer::ChangePlayers() {
    for (Chair& chair : m_chairs) {
        if (!chair.IsTaken()) continue;
        const bool isPoor = chair.Money() < m_settings.setting.betMin;
        if (chair.IsPlayedByBot()) {
            // A bot stays if it hasn't left, can pay the lowest bet, and isn't picked by the
            // chance of 1 in 20. The number of taken chairs is read again for each picked bot, so
            // earlier departures in this loop count.
            if (!chair.hasLeft && !isPoor && !(ChanceOf(chair).OneIn(20) && NumTaken() > 2)) continue;
            // OnLeft returns at once while this flag is set, and the others would not hear that
            // the bot is gone.
            chair.hasLeft = false;
            OnLeft(chair);
            Stand(chair);
        } else if (isPoor || m_places[chair.index].passes >= kMostPasses) {
            chair.Send(Message::Of(BJ_G2U_LEAVE_RESULT_ACK, LeaveResult{isPoor ? LeaveResult::kTooPoor : LeaveResult::kThreePasses}));
            Leave(*chair.seat);
        }
    }
}

GamePlayerInfo BlackJackDealer::Describe(const Chair& chair) const {
    const Account& account = chair.player->account;
    // After a surrender, clients give the player half of the bet back. A client that arrives later doesn't know of the surrender, and
    // subtracts the whole bet. So this half is added here.
    const std::vector<Hand>& hands = m_places[chair.index].hands;
    // Looking at the first hand is enough, because AllowedActions doesn't offer a surrender after
    // a split. When the round is paid, the half is already part of the player's money and must not
    // be added again.
    const bool hasSurrendered = m_isRoundRunning && !hands.empty() && hands.front().hasSurrendered;
    // With 900 left and a surrendered bet of 100, the record says 900 + 100 + 50 = 1050. A client
    // that subtracts the bet then shows 950, which is what the player really has.
    const std::int64_t refund = hasSurrendered ? Judge(hands.front(), m_own, m_payouts).payment : 0;
    return {.accountId = account.id,
            .nickname = account.nickname,
            .pictureLink = account.picture,
            .money = static_cast<std::uint32_t>(chair.Money() + chair.staked + refund),
            .state = m_places[chair.index].isInRound ? PS_PLAYING : PS_WAITING,
            .seat = SeatOf(chair)};
}

AllSeatInfo BlackJackDealer::DescribeRound() {
    AllSeatInfo info;
    info.turnSeat = static_cast<std::uint8_t>(m_turn);
    // m_turn can also be kNoSeat or the dealer's seat, which must not be used as an index into the
    // places.
    if (IsPlayerSeat(m_turn)) info.turnHand = m_places[m_turn].HandNo(m_places[m_turn].OpenHand());
    // The hole card goes out as 0. PlayOwnHand draws the dealer's further cards and pays in one
    // go, so there are just two cards to describe while the round is running.
    if (!m_own.empty()) info.dealerCards = {0, UpCard()};
    for (int seat = 0; seat < kSeats; ++seat) {
        for (std::size_t i = 0; i < m_places[seat].hands.size(); ++i) {
            info.seats[seat].cards[i] = m_places[seat].hands[i].cards;
            info.seats[seat].bets[i] = m_places[seat].hands[i].bet;
        }
    }
    return info;
}

Chairs BlackJackDealer::Bettors() const {
    return ChairsThat([this](const Chair& chair) { return !m_places[chair.index].hands.empty(); });
}

// --- Bets and the deal

void BlackJackDealer::TakeBets() {
    if (IsCalledOff()) {
        Send(Message::Of(BJ_G2U_LEAVE_RESULT_ACK, LeaveResult{LeaveResult::kContestOver}));
        return Dismiss();
    }
    for (const Chair& chair : m_chairs) {
        // Players who were in another app won't see the last result any more, so they get a letter about it.
        if (chair.seat) m_room.TellUnshown(*chair.seat);
    }
    // This has to happen before the places are reset, while the passes of the past rounds and the
    // new balances decide who goes.
    ChangePlayers();
    // The count of passes is the one thing that survives from round to round. Whoever sits down
    // after this line has isInRound false and is described as waiting.
    for (const Chair& chair : m_chairs) m_places[chair.index] = {{}, 0, m_places[chair.index].passes, chair.IsTaken()};
    // With no dealer cards, HoldsHand is false, so a bet alone doesn't count as a hand until Deal.
    m_own.clear();
    m_turn = kNoSeat;
    m_isRoundRunning = true;
    Send(Message::Of(BJ_G2U_ROUND_START_NOTIFY, true));
    Send(Message(BJ_G2U_BETTING_START_NOTIFY));
    // A person for whom `decide` has to answer bets 0, which counts as a pass. A chair without a
    // client gets a bet from ChooseBet.
    Wait({.commands = {BJ_U2G_BET},
          .size = sizeof(std::uint32_t),
          .time = kBetTime,
          .take =
              [this](Chair& chair, const Message& command) {
                  Bet(chair, command.Read().ReadUint32());
                  return true;
              },
          .decide = [this](Chair& chair) { Bet(chair, chair.seat ? 0 : ChooseBet(m_settings.setting, chair.Money(), ChanceOf(chair))); },
          .pause = {1300, 3000},
          .then = [this] { After(kBeat, [this] { Deal(); }); }});
}

/// A bet that the room's limits or the player's money don't allow counts as none.
void BlackJackDealer::Bet(Chair& chair, std::uint32_t amount) {
    if (amount < m_settings.setting.betMin || amount > std::min(m_settings.setting.betMax, chair.Money())) amount = 0;
    Place& place = m_places[chair.index];
    // An accepted bet sets the count back to 0, so only passes in a row lead to removal in
    // ChangePlayers.
    place.passes = amount == 0 ? place.passes + 1 : 0;
    if (amount > 0) place.hands = {{.bet = Take(chair, amount)}};
    // A refused bet is announced with the amount 0, just like a pass.
    Send(Message::Of(BJ_G2U_BET_ACK, BetResult{SeatOf(chair), amount}));
}

void BlackJackDealer::Deal() {
    // If everybody has passed, no cards are dealt and betting starts again, which also gives
    // ChangePlayers its chance to remove those who keep passing.
    if (!Bettors()) return TakeBets();
    m_shoe = Shuffled(Shoe(), ReadCard);
    m_drawn = 0;
    // Braces evaluate from left to right, so the first card drawn is the hole card and the second
    // is the up card that UpCard reads at index 1. Preset cards rely on this order.
    m_own = {Draw(), Draw()};
    BeginningDealingData deal{{}, {0, UpCard()}};
    for (int seat = 0; seat < kSeats; ++seat) {
        // Before any split, a place has one hand or none, so this loop fills a seat's cards once
        // and draws nothing for a seat without a bet.
        for (Hand& hand : m_places[seat].hands) deal.seats[seat] = hand.cards = {Draw(), Draw()};
    }
    Send(Message::Of(BJ_G2U_DEAL_CARD_NOTIFY, deal));
    Wait({.commands = {BJ_U2G_DEAL_CARD_END}, .time = kShowTime, .removesLate = false, .asksWatchers = true, .then = [this] {
              OfferInsurance();
          }});
}

// --- Insurance

void BlackJackDealer::OfferInsurance() {
    // A single card is soft only if it is an ace.
    const bool isOffered = CountOf({UpCard()}).isSoft;
    Send(Message::Of(BJ_G2U_INSURANCE_DEMAND, isOffered));
    if (!isOffered) {
        // Without the offer, there is no Peek. If the dealer has an ace under a ten, this shows
        // only at the end, after the players have doubled or split.
        After(kBeat / 2, [this] { NextTurn(); });
        return;
    }
    Wait({.chairs = Bettors(),
          .commands = {BJ_U2G_INSURANCE},
          .size = 1,
          .time = kInsuranceTime,
          .take =
              [this](Chair& chair, const Message& command) {
                  if (command.Read().ReadUint8()) Insure(chair);
                  return true;
              },
          .decide =
              [this](Chair& chair) {
                  if (!chair.seat && !chair.hasLeft && ChanceOf(chair).OneIn(2)) Insure(chair);
              },
          .then = [this] { After(kBeat, [this] { Peek(); }); }});
}

void BlackJackDealer::Insure(Chair& chair) {
    Place& place = m_places[chair.index];
    // Nobody has split yet, so the first hand is the only one. The half is rounded down: a bet of
    // 25 costs 12.
    const std::uint32_t price = place.hands.front().bet / 2;
    if (price > chair.Money()) return;
    place.insurance = Take(chair, price);
    Send(Message::Of(BJ_G2U_INSURANCE_NOTIFY, BuyInsuranceData{SeatOf(chair), true}));
}

void BlackJackDealer::Peek() {
    const bool hasBlackJack = IsNatural(m_own);
    Send(Message::Of(BJ_G2U_INSURED_DEALER_CARD, InsureResultData{hasBlackJack, hasBlackJack ? m_own : Cards{0, UpCard()}}));
    // Nobody has acted yet, so all bets are settled as they were dealt.
    if (hasBlackJack) return PayRound();
    After(kBeat, [this] { NextTurn(); });
}

// --- Turns

ActionAckData BlackJackDealer::Ack(const Chair& chair, bool isAccepted) {
    // After an action this is already the hand to play next. If the first of two split hands is
    // over, the allowed actions are those of the second. With no open hand they are 0.
    const Hand* const hand = m_places[chair.index].OpenHand();
    return {SeatOf(chair), isAccepted, hand ? hand->AllowedActions(chair.Money()) : std::uint8_t{0}};
}

void BlackJackDealer::NextTurn() {
    // If no hand is open, the search ends at the size of the array, so kDealerSeat must be equal
    // to kSeats. A hand that is over from the deal, such as a blackjack, is passed over.
    m_turn = static_cast<int>(std::ranges::find_if(m_places, [](Place& place) { return place.OpenHand(); }) - m_places.begin());
    if (m_turn == kDealerSeat) return PlayOwnHand();
    Send(Message::Of(BJ_G2U_ACTION_DEMAND, Ack(m_chairs[m_turn])));
    AwaitAction(m_chairs[m_turn]);
}

void BlackJackDealer::AwaitAction(Chair& chair) {
    // AwaitAction comes back here after an accepted action, until the chair has no open hand. It
    // sends no new demand, because the acknowledgement in Act already names the next actions.
    if (!m_places[chair.index].OpenHand()) {
        After(kBeat, [this] { NextTurn(); });
        return;
    }
    Wait({.chairs = Only(chair),
          .commands = {BJ_U2G_ACTION},
          .size = 1,
          .time = kActionTime,
          .take = [this](Chair& chair,
                         const Message& command) { return Act(chair, command.Read().ReadObject<PlayerActionRequest>().action); },
          .decide =
              [this](Chair& chair) {
                  // Standing is allowed for any open hand, so Act can't refuse it. It ends just
                  // this hand; a second one gets its own wait.
                  if (chair.seat || chair.hasLeft) return void(Act(chair, PA_STAND));
                  Act(chair, ChooseAction(*m_places[chair.index].OpenHand(), Ack(chair).allowed, UpCard()));
              },
          .pause = {1000, 1800},
          .then = [this, &chair] { AwaitAction(chair); }});
}

bool BlackJackDealer::Act(Chair& chair, PLAYER_ACTION action) {
    // Two bits at once could pass the mask but would match no case below. If no hand is open,
    // nothing is allowed, so the pointer that is dereferenced further down isn't null.
    if (!std::has_single_bit<unsigned>(action) || !(Ack(chair).allowed & action)) {
        chair.Send(Refusal(action, Ack(chair, false)));
        chair.Send(Message::Of(BJ_G2U_ACTION_DEMAND, Ack(chair)));
        return false;
    }
    Place& place = m_places[chair.index];
    Hand& hand = *place.OpenHand();
    const std::uint8_t handNo = place.HandNo(&hand);
    // Call this after the hand has changed: it tells whether this hand is now over while another
    // one is still open.
    const auto goesOn = [&] { return hand.IsOver() && place.OpenHand(); };
    switch (action) {
        case PA_HIT:
            hand.cards.push_back(Draw());
            Send(Message::Of(BJ_G2U_ACTION_HIT_ACK, ActionHitData{Ack(chair), handNo, hand.IsOver(), goesOn(), hand.cards.back()}));
            break;
        case PA_STAND:
            hand.hasStood = true;
            Send(Message::Of(BJ_G2U_ACTION_STAND_ACK, ActionStandData{Ack(chair), goesOn()}));
            break;
        case PA_DOUBLE:
            hand.bet += Take(chair, hand.bet);
            hand.cards.push_back(Draw());
            // A doubled hand gets exactly one card, whatever its points are.
            hand.hasStood = true;
            Send(Message::Of(BJ_G2U_ACTION_DOUBLE_ACK, ActionDoubleData{Ack(chair), handNo, goesOn(), hand.cards.back()}));
            break;
        case PA_SURRENDER:
            hand.hasSurrendered = true;
            Send(Message::Of(BJ_G2U_ACTION_SURRENDER_ACK, Ack(chair)));
            break;
        case PA_SPLIT: {
            const Cards drawn{Draw(), Draw()};
            // Both new hands are built from the old one before the assignment replaces it, so
            // `hand` must not be used afterwards. Two eights with a bet of 100 become two hands of
            // 100 each.
            place.hands = {{{hand.cards[0], drawn[0]}, hand.bet, true}, {{hand.cards[1], drawn[1]}, Take(chair, hand.bet), true}};
            Send(Message::Of(BJ_G2U_ACTION_SPLIT_ACK, ActionSplittedData{Ack(chair), drawn}));
        }
    }
    return true;
}

// --- The end

void BlackJackDealer::PlayOwnHand() {
    const auto needsDealer = [](const Place& place) { return std::ranges::any_of(place.hands, &Hand::NeedsDealer); };
    // If all hands are bust, surrendered or win by their kind, the dealer draws nothing and shows
    // the two cards as they are.
    if (std::ranges::any_of(m_places, needsDealer)) PlayDealer(m_own, [this] { return Draw(); });
    Send(Message::Of(BJ_G2U_DEALER_ACTION_NOTIFY, DealerRoundData{m_own}));
    PayRound();
}

void BlackJackDealer::PayRound() {
    RoundResultData round;
    std::vector<Outcome> outcomes(kSeats);
    for (const Chair& chair : m_chairs) {
        Place& place = m_places[chair.index];
        Outcome& outcome = outcomes[chair.index];
        outcome.hasPlayed = !place.hands.empty();
        outcome.stake = static_cast<std::uint32_t>(chair.staked);
        // With a bet of 100 and an insurance of 50, 150 is staked. If the dealer has a blackjack
        // and the hand loses, the insurance pays 150, and the round ends at 0 for the player.
        if (IsNatural(m_own)) outcome.amount = std::int64_t{place.insurance} * 3;  // two to one, and the insurance itself
        for (const Hand& hand : place.hands) {
            const Verdict verdict = Judge(hand, m_own, m_payouts);
            outcome.amount += verdict.payment;
            // The kind is the index, so the words must keep the order of BJ_CARD_KIND. Of two
            // split hands, the first one with a word gives it.
            if (outcome.hand.empty()) outcome.hand = kHandWords[hand.Kind()];
            round.results.push_back({SeatOf(chair), place.HandNo(&hand), verdict.result, hand.Kind()});
        }
        // Clients get the net change, so the stake is subtracted here, before Pay settles the
        // round.
        round.amounts[chair.index] = static_cast<std::int32_t>(outcome.amount - chair.staked);
        place.isInRound = false;
    }
    Pay(outcomes, WithHouse);
    m_isRoundRunning = false;
    Send(Message::Of(BJ_G2U_ROUND_RESULT_NOTIFY, round));
    Wait({.commands = {BJ_U2G_ENTER}, .time = kShowTime, .removesLate = false, .asksWatchers = true, .then = [this] {
              After(kResultTime, [this] { TakeBets(); });
          }});
}

}

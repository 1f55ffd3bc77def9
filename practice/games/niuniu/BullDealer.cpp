/*
 * Runs a table as a chain of waits and timers: gather, get ready, bet, show the cards, ask who
 * continues, and gather again. The `then` callback of each wait leads to the next step. `m_phase`
 * decides whether an arriving player gets a chair at once or watches first. `m_inRound` is the set
 * of chairs that take part; it is fixed before the ready check, and again in `Start` after bots
 * have filled the gaps. `m_guests` and `m_ownBanker` point to seats that others own, so a seat
 * must go through `Release` when it leaves.
 */
#include "practice/games/niuniu/BullDealer.h"

#include "games/niuniu/wire/Codes.h"
#include "practice/Hub.h"
#include "practice/games/niuniu/rules/Judge.h"
#include "practice/services/player/Avatars.h"

namespace practice::niuniu {
namespace {

using namespace NiuNiu;

constexpr int kLeastPlayers = 3;
constexpr int kBotStaysRounds = 8;  // on average, if its money lasts

// Milliseconds. The client bets automatically after 6 s, shows the cards for up to 19 s, and goes on automatically after 3.5 s.
constexpr std::uint64_t kBeforeRound = 1500, kAnswerTime = 10000, kBetTime = 12000, kShowTime = 40000;
constexpr std::uint64_t kBeforeCards = 2000;  // players see the last bet during this time
constexpr std::uint64_t kBannerTime = 2500;   // players see the banner with the result, which the client removes at the end of the round
constexpr std::pair kBotsPause{1500, 4000};

const LaidCheck s_check("NiuNiu", [](std::string cards, Chance& chance) { Stack(NumberedDeck(kDeckSize), chance, cards, ReadCard); });

// Bots get three times what a banker needs, and `ChangeBots` sends them away below one time that
// amount. With a banker limit of 1000 and a commission of 10, that is 3030 and 1010.
TableForm FormOf(const Terms& terms) {
    return {.chairs = kSeats,
            .filledTo = kSeats,
            .startsWith = kSeats + 1,  // never starts automatically, because all players must be ready first
            .admitsMidGame = true,
            .botMoney = static_cast<std::uint32_t>(3 * terms.MoneyFor(true))};
}

SeatIndex SeatOf(const Chair& chair) { return static_cast<SeatIndex>(chair.index); }

}

void Terms::Fields(Velkor::FieldVisitor& v) {
    setting.Fields(v);
    // A multiple of at least 1 keeps the bounds of the clamp in `Allowed` in order.
    v.U32("betMultiple", betMultiple).Between(1, 1000);
}

BullDealer::BullDealer(TableRoom& room, const Terms& terms) : Dealer(room, FormOf(terms)), m_terms(terms), m_index(room.NewId()) {}

// --- Coming and going

bool BullDealer::Takes(bool asBanker) const {
    // A table that its last guest has left takes nobody, so a new request opens another one.
    if (m_guests.empty()) return false;
    // One of the five chairs is kept for the banker. Without an own banker, up to four guests fit.
    // With one, the banker isn't counted, so four others fit as well.
    return asBanker ? !m_ownBanker : m_guests.size() - (m_ownBanker ? 1 : 0) < kSeats - 1;
}

void BullDealer::Welcome(Seat& seat, bool asBanker) {
    // The guest is listed even if they only watch, because `EndRound` looks through this list for
    // guests without a chair.
    m_guests.push_back(&seat);
    if (asBanker) m_ownBanker = &seat;
    seat.Send(Message::Of(NIU_NIU_G2U_ALLOCATED_ACK, AllocatedResult{.index = m_index}));
    if (m_phase == Phase::Gathering || m_phase == Phase::Asking) return GiveChair(seat);
    Watch(seat);
    seat.Send(Message(NIU_NIU_G2U_MIDWAY));
}

void BullDealer::GiveChair(Seat& seat) {
    // If no chair is free, one of them must be a bot's, because the iterator is used without a
    // check. The limits in `Takes` provide for this: there are never more guests than chairs, and
    // this guest has none yet.
    if (!HasRoom()) Stand(*std::ranges::find_if(m_chairs, &Chair::IsPlayedByBot));
    Sit(seat);
}

void BullDealer::OnWatcherCommand(Seat& seat, const Message& command) {
    if (command.type != NIU_NIU_U2G_END_MIDWAY_OK) return;
    AllSeatInfo info{.isBeforeBet = m_phase != Phase::Showing};
    for (const Chair* chair : InRound()) info.players.push_back({Describe(*chair)});
    seat.Send(Message::Of(NIU_NIU_G2U_ALL_SEAT_INFO, info));
}

void BullDealer::Release(Seat& seat) {
    // The table forgets the seat before `Leave` runs. If it was the own banker's, the table can
    // take another one from now on.
    std::erase(m_guests, &seat);
    if (m_ownBanker == &seat) m_ownBanker = nullptr;
    Leave(seat);
}

void BullDealer::Remove(Chair& chair, const Waiting&) { SendAway(chair, LeaveResult::TimedOut); }

void BullDealer::SendAway(Chair& chair, LeaveResult::Result why) {
    // The answer goes out first, while the chair still has its seat.
    chair.Send(Message::Of(NIU_NIU_G2U_LEAVE_ACK, LeaveResult{why}));
    Release(*chair.seat);
}

// --- Before a round

void BullDealer::OnSat(Chair&) {
    // During `Asking`, a new player just sits down, because `AskToContinue` calls `Gather` when
    // its wait is over.
    if (m_phase == Phase::Gathering) Gather();
}

void BullDealer::Gather() {
    m_phase = Phase::Gathering;
    // Several arrivals share one timer: `m_start` stays set until `GetReady` clears it. With too
    // few players nothing is scheduled, and the next one to sit down tries again.
    if (m_start == 0 && NumTaken() >= kLeastPlayers) m_start = After(kBeforeRound, [this] { GetReady(); });
}

void BullDealer::GetReady() {
    m_start = 0;
    m_phase = Phase::GettingReady;
    m_inRound = Taken();
    Send(Message::Of(NIU_NIU_G2U_PLAYER_STATE, PlayerState{PlayerState::kGetReady}), m_inRound);
    // The round only begins if a real player is still on a chair. Otherwise `EndRound` follows
    // directly, without bets or cards.
    Wait({
        .chairs = m_inRound,
        .commands = {NIU_NIU_U2G_READY_OK},
        .time = kAnswerTime,
        .each = [this](Chair& chair) { Send(Message(NIU_NIU_G2U_PLAYER_ALREADY), m_inRound & AllBut(chair)); },
        .then = [this] { After(0, [this] { std::ranges::any_of(m_chairs, &Chair::seat) ? Begin() : EndRound(); }); },
    });
}

// --- A round

void BullDealer::Start() {
    m_phase = Phase::Betting;
    ChooseBanker();
    // The banker needs at least one opponent.
    if (NumTaken() == 1) SitBot();
    // Taken anew, because the lines above may have seated bots since `GetReady`.
    m_inRound = Taken();
    TellPlayers();
    TakeBets();
}

// A bot stays the banker until it leaves, or until a player wants to be the banker.
void BullDealer::ChooseBanker() {
    // An own banker who is still watching has no chair yet, so a bot stands in for this round.
    if (const Chair* own = m_ownBanker ? FindChair(*m_ownBanker) : nullptr) {
        m_banker = own->index;
    } else if (!m_chairs[m_banker].IsPlayedByBot()) {
        // A guest who hasn't asked for it never becomes the banker. If there is no bot to take
        // over, a new one sits down on the chair that `Takes` has kept free.
        const auto bot = std::ranges::find_if(m_chairs, &Chair::IsPlayedByBot);
        m_banker = bot == m_chairs.end() ? SitBot().index : bot->index;
    }
}

void BullDealer::TellPlayers() {
    RoomInfo room{m_index, {}, m_room.GetTheme().title, m_terms.setting.minBet, m_terms.setting.commission, m_terms.betMultiple};
    FBInfoList socialIds;
    for (const Chair* chair : InRound()) {
        const Account& account = chair->player->account;
        room.players.push_back({Describe(*chair), chair->index == m_banker});
        socialIds.players.push_back({account.id, account.nickname, m_room.GetHub().Find<Avatars>()->SocialIdOf(account.id)});
    }
    Send(Message::Of(NIU_NIU_G2U_ROOM_INFO, room), m_inRound);
    Send(Message::Of(NIU_NIU_G2U_FB_INFO, socialIds), m_inRound);
}

void BullDealer::TakeBets() {
    // The banker's bet stays 0. `Settle` relies on this when it compares the banker's hand with
    // itself.
    m_bets = {};
    const auto take = [this](Chair& chair, const Message& command) {
        m_bets[chair.index] = Allowed(chair, command.Read().ReadUint32());
        return true;
    };
    // For players who are late or have left, the table makes the lowest bet.
    const auto decide = [this](Chair& chair) {
        const int steps = chair.seat || chair.hasLeft ? 1 : ChanceOf(chair).Between(1, static_cast<int>(m_terms.betMultiple));
        m_bets[chair.index] = Allowed(chair, m_terms.setting.minBet * steps);
    };
    // Players are told the bet after `Allowed` has lowered it, which may be less than the one
    // asked for.
    const auto tell = [this](Chair& chair) {
        Send(Message::Of(NIU_NIU_G2U_PLAYER_BET, PlayerBetResult{SeatOf(chair), m_bets[chair.index]}), m_inRound);
    };
    Wait({
        .chairs = m_inRound & ~Only(m_banker),
        .commands = {NIU_NIU_U2G_PLAYER_BET},
        .size = sizeof(PlayerBet::money),
        .time = kBetTime,
        .take = take,
        .decide = decide,
        .pause = kBotsPause,
        .each = tell,
        .then = [this] { After(kBeforeCards, [this] { Settle(); }); },
    });
}

// Lowers a bet to what the player can pay even if they lose at the highest odds, and rounds it down to a multiple of the lowest bet. The
// result is at least the lowest bet, and at most `betMultiple` times as much.
std::uint32_t BullDealer::Allowed(const Chair& chair, std::uint32_t wish) const {
    // Example: with a lowest bet of 100, a multiple of 5, 3700 in money and a wish of 450, 3700 /
    // 12 = 308 is covered, which gives 3 steps, so 300. With only 500 in money, the steps would be
    // 0 and are raised to 1; `Settle` then limits the loss to the money. The step is at least 1 to
    // avoid a division by zero.
    const std::uint32_t step = std::max(m_terms.setting.minBet, 1u);
    const std::uint32_t covered = std::min(wish, chair.Money() / Multiple(KIND_TWO_JOKERS));
    return std::clamp(covered / step, 1u, m_terms.betMultiple) * step;
}

void BullDealer::Settle() {
    m_phase = Phase::Showing;
    const std::vector<int> deck = Shuffled(NumberedDeck(kDeckSize), ReadCard);

    // The banker's hand is dealt first.
    std::vector<Chair*> chairs = InRound();
    // The banker must also come first in the loop over the outcomes below: it assigns the chair's
    // own entry, which would erase the amounts already subtracted from the banker's.
    std::ranges::stable_partition(chairs, [this](const Chair* chair) { return chair->index == m_banker; });
    std::array<tagHAND_CARD, kSeats> hands;
    for (std::size_t i = 0; i < chairs.size(); ++i)
        hands[chairs[i]->index] = Judge(std::span(deck).subspan(i * kHandSize).first<kHandSize>());

    std::vector<Outcome> outcomes(kSeats, {.hasPlayed = false});
    for (Chair* chair : chairs) {
        // The commission goes first, so that the money which limits a loss below is what the
        // player has left.
        Take(*chair, m_terms.setting.commission);
        const tagHAND_CARD &hand = hands[chair->index], &bank = hands[m_banker];
        const std::int64_t bet = m_bets[chair->index];
        // The better hand sets the odds. A bet of 200 with bull 8 against the banker's bull 9
        // loses 200 * 3 = 600, or 500 if the player has no more. The banker's own comparison gives
        // 0.
        const std::int64_t won =
            Beats(hand, bank) ? bet * Multiple(hand.kind) : -std::min<std::int64_t>(bet * Multiple(bank.kind), chair->Money());
        outcomes[chair->index] = {won, m_terms.setting.minBet, Word(hand.kind)};
        outcomes[m_banker].amount -= won;
    }
    const std::vector<std::int64_t> paid = Pay(outcomes);

    GameResult result;
    for (const Chair* chair : chairs) {
        const int i = chair->index;
        // For a winner, the amount shown includes the bet itself: 400 paid on a bet of 200 is
        // shown as 600.
        const std::int64_t money = paid[i] + (Beats(hands[i], hands[m_banker]) ? m_bets[i] : 0);
        result.seats.push_back(
            {.money = static_cast<std::int32_t>(money), .hand = hands[i], .seat = SeatOf(*chair), .isBanker = i == m_banker});
    }
    Send(Message::Of(NIU_NIU_G2U_GAME_RESULT, result), m_inRound);
    Wait({
        .chairs = m_inRound,
        .commands = {NIU_NIU_U2G_END_GAME_ROUND_OK},
        .time = kShowTime,
        .then = [this] { After(kBannerTime, [this] { EndRound(); }); },
    });
}

// --- After a round

void BullDealer::EndRound() {
    EndGameRound end;
    for (const Chair* chair : InRound()) end.seats.push_back(SeatOf(*chair));
    Send(Message::Of(NIU_NIU_G2U_END_GAME_ROUND, end));
    End();
    // Set before guests sit down below, so that `OnSat` doesn't start the next round while players
    // are still being asked.
    m_phase = Phase::Asking;
    ChangeBots();
    // Comes before the watchers get chairs. One of them may take over a bot's chair that is still
    // in `m_inRound`, and would be asked to continue a round they didn't play.
    AskToContinue();
    for (Seat* guest : m_guests) {
        if (!FindChair(*guest)) GiveChair(*guest);
    }
}

void BullDealer::ChangeBots() {
    for (Chair& chair : m_chairs) {
        if (!chair.IsPlayedByBot()) continue;
        // Any bot may become the banker, so it must be able to afford that role.
        if (ChanceOf(chair).OneIn(kBotStaysRounds) || chair.Money() < m_terms.MoneyFor(true)) Stand(chair);
    }
}

void BullDealer::AskToContinue() {
    const auto take = [this](Chair& chair, const Message&) {
        // The own banker must meet the banker's limit, the others only the lowest bet, both with
        // the commission added.
        if (chair.Money() < m_terms.MoneyFor(chair.seat == m_ownBanker)) SendAway(chair, LeaveResult::TooPoor);
        return true;
    };
    const Chairs asked = m_inRound & Taken();
    Wait({
        .chairs = asked,
        .commands = {NIU_NIU_U2G_CONTINUE},
        .time = kAnswerTime,
        .take = take,
        .each = [](Chair& chair) { chair.Send(Message::Of(NIU_NIU_G2U_PLAYER_CONTINUE, PlayerContinue{SeatOf(chair)})); },
        .then = [this] { Gather(); },
    });
}

// --- Who is here

std::vector<Chair*> BullDealer::InRound() {
    std::vector<Chair*> chairs;
    for (Chair& chair : m_chairs) {
        if (chair.IsTaken() && (m_inRound & Only(chair))) chairs.push_back(&chair);
    }
    // If chairs 0 and 1 are bots and 2 is a player, the order becomes 2, 3, 4, 0, 1. Without a
    // player on any chair, the order stays as it is.
    std::ranges::rotate(chairs, std::ranges::find_if(chairs, &Chair::seat));
    return chairs;
}

SeatedPlayer BullDealer::Describe(const Chair& chair) const {
    const Account& account = chair.player->account;
    return {.accountId = account.id, .nickname = account.nickname, .state = SeatedPlayer::kInRound, .seat = SeatOf(chair)};
}

}

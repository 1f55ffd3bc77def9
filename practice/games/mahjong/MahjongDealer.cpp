/*
 * Runs the frame of a mahjong game: preparation, deals, settlement and the final result. Start()
 * waits for the players, then DrawSeats() fixes the order of turns and Deal() begins a hand.
 * EndHand() judges, pays and passes the bank, then either waits and deals again or goes to
 * Finish(). Two numberings run side by side: a chair's index, and its place in `m_order`, to which
 * `m_banker` refers. Once the hands have begun, `m_banksPassed` and `m_streak` tell how far the
 * game has come.
 */
#include "practice/games/mahjong/MahjongDealer.h"

#include <numeric>

#include "core/time/TickClock.h"
#include "net/PlatformGames.h"
#include "practice/Hub.h"

namespace practice::mahjong {
namespace {

using namespace Mj;

// How long the client shows something before it answers, and how much longer the table waits for the answer. In milliseconds.
constexpr std::uint64_t kStageShow = 15000, kDealShow = 14000, kExchangeShow = 20000, kResultShow = 10000, kPatience = 5000;
constexpr std::uint64_t kStartShow = 1500;  // from the time when all players are ready to the first draw

constexpr std::uint32_t kRoles[] = {301, 306, 307, 315, 316};
// The rules page in ContestRules.cpp also states the number of bases held back.
constexpr int kChangeCount = 3, kFirstGoldCards = 2, kGoldTai = 1, kHeldBases = 5;
constexpr int kLongestStreak = 10, kLongestByDraws = 9;

Dice Roll(Chance& chance) {
    Dice dice;
    for (std::uint8_t& die : dice) die = static_cast<std::uint8_t>(chance.Between(1, 6));
    return dice;
}

}

// Both limits are inclusive. A player without money is refused even if `coinLimit` is 0, and a
// `coinUnder` of 0 means that there is no upper limit.
bool Affords(const MobileGameServerInfo& server, std::uint32_t money) {
    return money >= std::max(server.coinLimit, 1u) && (server.coinUnder == 0 || money <= server.coinUnder);
}

// The bots' money is computed from `terms`, because the base class is initialised before
// `m_terms`. With a limit of 1000 and a base of 50, they get max(3000, 5000) = 5000.
MahjongDealer::MahjongDealer(MahjongRoom& room, const Terms& terms)
    : Dealer(room, {.botMoney = std::max(3 * terms.server->coinLimit, 100 * terms.server->dei)}),
      m_mahjongRoom(room),
      m_members(*room.GetHub().Find<Members>()),
      m_terms(terms),
      m_number(room.NewTableNumber()) {}

// Start() calls this before it sends any data of the table. A friends' table overrides it to
// announce the game in another way.
void MahjongDealer::Announce() { Tell(ServerCode::AssignAck, AssignAck{AAR_SUCCESS}); }

void MahjongDealer::Start() {
    ++m_games;
    m_startedAt = Velkor::TickClock::Now();
    m_banker = m_streak = m_banksPassed = 0;
    m_points = m_propPoints = {};
    // Bots count as arrived from the beginning, and the players are added as they report.
    m_arrived = ~Humans();
    Mall& mall = *m_room.GetHub().Find<Mall>();
    RoleSelectEnd roles;
    for (Chair& chair : m_chairs) {
        roles.userIds[chair.index] = IdOf(chair);
        roles.roles[chair.index] = chair.seat ? mall.StarOf(*chair.player) : 0;
        // Finish() subtracts this to get the experience gained in this game.
        m_experienceBefore[chair.index] = chair.player->CareerIn(Pv2::PlatformGame::Mahjong).Experience();
    }
    // This needs a second loop, because the figures of all players must be known first. There are
    // five figures and at most three other chairs, so the search for a free one ends.
    for (const Chair& chair : m_chairs) {
        if (chair.seat) continue;
        std::size_t role = IdOf(chair);
        while (std::ranges::count(roles.roles, kRoles[role % std::size(kRoles)]) > 0) ++role;  // each bot's figure differs from all others
        roles.roles[chair.index] = kRoles[role % std::size(kRoles)];
    }
    Announce();
    Send(FirstData());
    Tell(ServerCode::RoleSelectEnd, roles);
    Send(Message(ServerCode::GameStart));
    const auto arrive = [this](Chair& chair, const Message&) {
        m_arrived |= Only(chair);
        return true;
    };
    // Props are taken into use only when the waiting is over, not at the start. The order of turns
    // must be drawn before the deal, which goes by it.
    const auto begin = [this, &mall] {
        for (const Chair& chair : m_chairs)
            m_props[chair.index] = chair.seat ? mall.UseProp(*chair.player, m_mahjongRoom.HasContest()) : Mall::PropInUse();
        DrawSeats();
        Deal();
    };
    Wait({.commands = {ClientCode::PlayReady}, .time = kStageShow + kPatience, .take = arrive, .removesLate = false, .then = begin});
}

Message MahjongDealer::FirstData() {
    const MobileGameServerInfo& server = *m_terms.server;
    Tw16::MjServerFirstData data;
    for (const Chair& chair : m_chairs) {
        const UserGameCareer career = m_members.CareerOf(*chair.player);
        data.players[chair.index] = {.userId = IdOf(chair),
                                     .text = chair.player->account.picture,
                                     .nickname = chair.player->account.nickname,
                                     .secondId = chair.id,
                                     .money = chair.Money(),
                                     .level = career.level,
                                     .title = career.title};
    }
    Tw16::MjClientTableCreate& table = data.table;
    // For example, "12-3-2" is the second game at table 3 of theme 12. Start() has already counted
    // this game.
    table.serial = std::to_string(m_room.GetTheme().id) + "-" + std::to_string(m_number) + "-" + std::to_string(m_games);
    table.base = server.dei;
    table.tai = server.tai;
    table.turnSeconds = m_terms.turnSeconds;
    table.rounds = m_terms.rounds;
    table.ruleOptions = (server.enableGoldCard ? RuleOption::GoldCards : 0) | (m_mahjongRoom.Own().windByWind ? RuleOption::WindByWind : 0);
    // A count of 0 tells the client that there is no exchange.
    table.changeCount = server.enableChangeCard ? kChangeCount : 0;
    table.tableNumber = m_number;
    table.serverTitle = Velkor::WidenString(server.serverTitle);
    return Message::Of(ServerCode::FirstData, data);
}

// The order of turns always differs from the order of the chairs. Otherwise, nobody would notice if a client confused the two.
void MahjongDealer::DrawSeats() {
    std::iota(m_order.begin(), m_order.end(), 0);
    // Shuffling goes on while no neighbours break the order. Thus 1, 2, 3, 0 is shuffled again,
    // because it is only the order of the chairs begun elsewhere, but 0, 2, 1, 3 is accepted.
    const auto breaksOrder = [](int one, int next) { return next != (one + 1) % kSeats; };
    while (std::ranges::adjacent_find(m_order, breaksOrder) == m_order.end()) m_cards.Shuffle(m_order);

    MJ_GAME_REPLACEMENT draw{.dice = Roll(m_cards)};
    std::ranges::transform(m_order, draw.userIds.begin(), [this](int chair) { return IdOf(m_chairs[chair]); });
    Tell(ServerCode::Replacement, draw);
}

void MahjongDealer::Shuffle() {
    // In the preset tiles, "me" is the player with the lowest account id. Bots have higher ids than all players.
    const Chair& me = *std::ranges::min_element(m_chairs, {}, IdOf);
    try {
        m_layout = Layout::Read(TakeLaid());
        // A preset banker is counted from "me". If "me" has place 2 and the banker is "left", or
        // 3, the bank is at (2 + 3) % 4 = 1.
        const int banker = m_layout.banker ? (PlaceOf(me) + *m_layout.banker) % kSeats : m_banker;
        // The wall wants the place of "me" counted from the dealer: in the same example, (2 - 1 +
        // 4) % 4 = 1, the player right after the dealer.
        m_wall = m_layout.BuildWall(m_cards, (PlaceOf(me) - banker + kSeats) % kSeats);
        // The bank moves only once the wall is built, so an invalid layout leaves it where it was.
        m_banker = banker;
    } catch (const std::exception& error) {
        m_room.Complain(error.what());
        // The whole layout is dropped, so that no gold cards, dice or idle players of a refused
        // text remain in force.
        m_layout = {};
        m_wall = m_layout.BuildWall(m_cards, 0);
    }
    m_idle = 0;
    for (int turns = 0; turns < kSeats; ++turns) m_idle |= m_layout.isIdle[turns] ? Only(Behind(me, turns)) : 0;
}

void MahjongDealer::Deal() {
    Shuffle();
    m_isDealt = true;
    m_hands = {};
    m_goldCards.clear();
    m_loose = {};
    m_throws = 0;
    // The dice are rolled even if they are preset, because the argument of value_or() is evaluated
    // in any case. Presetting them therefore doesn't shift the later random numbers.
    const Dice dice = m_layout.dice.value_or(Roll(m_cards));
    m_multiplier = dice[0] == dice[1] && dice[1] == dice[2] ? 2 : 1;

    // With 6, 3 and 2, the total is 11, and (11 - 1) % 4 = 2: the player two turns after the
    // dealer is east and gets the seat wind 0, while the dealer gets (0 - 2 + 4) % 4 = 2.
    const int east = (dice[0] + dice[1] + dice[2] - 1) % kSeats;  // found by counting the dice's total around the table; the dealer is 1
    BySeat<Tiles> replacements;
    for (int turns = 0; turns < kSeats; ++turns) {
        Chair& chair = Behind(Banker(), turns);
        chair.isAutomatic = false;  // the client switches automatic play off at each deal, too
        m_hands[chair.index].seatWind = (turns - east + kSeats) % kSeats;
        // Hands are dealt from the dealer on, which is the order in which BuildWall() lays them.
        replacements[chair.index] = m_wall.Deal(m_hands[chair.index]);
    }
    SendExtras();
    // This can't be joined with the loop above: each message shows the flowers of all four hands,
    // so all must be dealt first.
    for (const Chair& chair : m_chairs) SendDeal(chair, dice, replacements[chair.index]);
    if (m_terms.server->enableGoldCard) {
        Tw16::MjGoldMjCard gold{.tai = kGoldTai};
        for (int i = 0; i < kFirstGoldCards; ++i) gold.pictures[i] = static_cast<std::uint16_t>(TurnGoldCard().Picture());
        Tell(ServerCode::GoldCards, gold);
    }
    // This returns without waiting for the answers, so the exchange and the arrivals are awaited
    // at the same time.
    if (m_terms.server->enableChangeCard) AwaitExchange();
    AwaitArrivals();
}

void MahjongDealer::SendDeal(const Chair& chair, const Dice& dice, const Tiles& replacements) const {
    if (!chair.seat) return;
    Tw16::MjServerPlayBase deal;
    deal.dice = dice;
    // After six passes of the bank, the round wind is 6 / 4 = 1 and the hand wind is 6 % 4 = 2.
    deal.roundWind = static_cast<std::uint8_t>(m_banksPassed / kSeats % kSeats);
    deal.handWind = static_cast<std::uint8_t>(m_banksPassed % kSeats);
    deal.dealer = IdOf(m_chairs[m_order[m_banker]]);
    // Without doubling, the client gets 0, not 1.
    deal.tripleDoubling = static_cast<std::uint8_t>(m_multiplier > 1 ? m_multiplier : 0);
    for (int other = 0; other < kSeats; ++other) std::ranges::copy(m_hands[other].flowers, deal.flowers[other].begin());
    std::ranges::copy(replacements, deal.replacements.begin());

    const Hand& hand = m_hands[chair.index];
    Counts dealt = hand.concealed;
    // The hand already holds its replacements. They are taken out, and the flowers put back in, so
    // that the client gets the tiles as they were before the replacement.
    for (const Tile tile : replacements) --dealt[tile.Index()];
    std::ranges::copy(hand.flowers, std::ranges::copy(Sorted(dealt), deal.hand.begin()).out);
    // A generator of its own keeps this from using up numbers of `m_cards`. Its seed changes with
    // each hand, because PassBank() raises either the streak or the number of passes.
    Chance({m_seed, static_cast<std::uint32_t>(m_banksPassed), static_cast<std::uint32_t>(m_streak)}).Shuffle(deal.hand);
    Tell(ServerCode::PlayBase, deal, Only(chair));
}

void MahjongDealer::SendExtras() const {
    Tw16::TableItemStatus status;
    for (const Chair& chair : m_chairs) status.items[chair.index] = {IdOf(chair), m_props[chair.index].id};
    for (const Chair& chair : m_chairs) {
        // The end time is that of the receiver's own prop, so each chair needs its own message.
        status.endTime = m_props[chair.index].endTime;
        if (std::ranges::any_of(m_props, &Mall::PropInUse::id)) Tell(ServerCode::ItemStatus, status, Only(chair));
    }
    if (const auto& [leastTai, prize] = m_mahjongRoom.Own().prize; prize.amount > 0) {
        Tell(ServerCode::BounceNotice, BounceNotice{L"胡牌" + std::to_wstring(leastTai) + L"台以上",
                                                    prize.name + L" X " + std::to_wstring(prize.amount), prize.amount});
    }
}

// Adds a random or preset gold card. Returns no tile if the room has no gold cards, or if the client can't show any more of them.
Tile MahjongDealer::TurnGoldCard() {
    const std::size_t turned = m_goldCards.size();
    if (!m_terms.server->enableGoldCard || turned == Tw16::MjGoldMjCard().pictures.size()) return {};
    // An empty entry ("?") or a preset card that is already turned is replaced by a random one
    // below. Flowers can't come up there, as the range ends with the kinds.
    Tile gold = turned < m_layout.gold.size() ? m_layout.gold[turned] : Tile();
    while (!gold || std::ranges::count(m_goldCards, gold) > 0) gold = Tile::FromIndex(m_cards.Between(0, kKinds - 1));
    return m_goldCards.emplace_back(gold);
}

void MahjongDealer::AwaitExchange() {
    for (Chair& chair : m_chairs) {
        // Bots exchange at once, before any player answers. Idle ones keep their tiles.
        if (!chair.seat && !(m_idle & Only(chair))) Exchange(chair, BotOf(chair).GiveAway(kChangeCount));
    }
    const auto take = [this](Chair& chair, const Message& command) {
        MjChangeCardData wish = command.Read().ReadObject<MjChangeCardData>();
        // This check must come before the next line, which uses the count to read from the
        // message's array.
        if (wish.count > kChangeCount) return false;
        Tiles given(wish.tiles.begin(), wish.tiles.begin() + wish.count);
        Counts left = m_hands[chair.index].concealed;
        // Each tile is taken off a copy of the hand, so naming a tile three times while holding
        // two fails at the third. The hand itself is still unchanged when a wish is refused.
        if (!std::ranges::all_of(given, [&](Tile tile) { return tile.IsKind() && left[tile.Index()]-- > 0; })) return false;
        MjChangeCardData answer{wish.count, {}};
        std::ranges::copy(Exchange(chair, given), answer.tiles.begin());
        Tell(ServerCode::ChangeCard, answer, Only(chair));
        return true;
    };
    Wait({.chairs = Humans(),
          .commands = {ClientCode::ChangeCardEnd},
          .size = 13,
          .time = kDealShow + kExchangeShow,
          .take = take,
          .decide = [this](Chair& chair) { Tell(ServerCode::ChangeCard, MjChangeCardData(), Only(chair)); }});
}

Tiles MahjongDealer::Exchange(Chair& chair, const Tiles& given) {
    Counts& held = m_hands[chair.index].concealed;
    // This is counted from the dealer, like `me` in BuildWall(), so that the preset exchange tiles
    // reach the right player.
    const int turns = (PlaceOf(chair) - m_banker + kSeats) % kSeats;
    Tiles received;
    for (const Tile tile : given) {
        received.push_back(m_wall.Exchange(given, turns, static_cast<int>(received.size())));
        // Nothing is checked here: the caller must make sure that the tiles are in the hand.
        --held[tile.Index()];
        ++held[received.back().Index()];
    }
    return received;
}

// Tells all clients which players are ready. The bots are announced together with the first player, not earlier: a client that is still
// preparing its table can't show that they are ready.
void MahjongDealer::AwaitArrivals() {
    // `announced` lives on in the lambda from one call to the next, so nobody is announced twice.
    const auto announce = [this, humans = Humans(), announced = Chairs()](Chair& player) mutable {
        for (const Chair& chair : m_chairs) {
            const bool isDue = &chair == &player || !(humans & Only(chair));
            if (!isDue || (announced & Only(chair))) continue;
            announced |= Only(chair);
            Tell(ServerCode::Arrive, Arrive{IdOf(chair)});
        }
    };
    // With an exchange, this is 14 + 20 + 5 = 39 seconds, five more than the exchange itself has,
    // so its time is up first.
    Wait({.chairs = Humans(),
          .commands = {ClientCode::Arrive},
          .time = kDealShow + (m_terms.server->enableChangeCard ? kExchangeShow : 0) + kPatience,
          .removesLate = false,
          .each = announce,
          .then = [this] {
              // The exchange must not be open any longer when the first tile is drawn.
              StopWaiting();
              After(kStartShow, [this] {
                  // A win by flowers comes before everything else. The dealer draws only if there
                  // is none to offer.
                  if (!OfferFlowerWin()) Draw(Banker(), false);
              });
          }});
}

void MahjongDealer::EndHand(const Ending& ending) {
    StopWaiting();
    Tw16::MjServerPlayWin win;
    // Without a winner, the hand is a draw, and the message keeps its empty patterns and value.
    if (ending.winner) {
        win.winner = IdOf(*ending.winner);
        win.shooter = ending.shooter ? IdOf(*ending.shooter) : 0;
        win.tile = ending.tile;
        win.patterns = Judge(ending);
        // Passing true includes what counts between the dealer and another player, even if the
        // dealer has no part in this win. Outcomes() decides that for each payer.
        win.value = static_cast<std::uint16_t>(TaiOf(win.patterns, true));
        Members::Tally& tally = m_members.TallyOf(*ending.winner->player);
        ++(ending.shooter ? tally.winsOnDiscard : tally.selfDraws);
        if (ending.shooter) ++m_members.TallyOf(*ending.shooter->player).shots;
    }
    const std::vector<Outcome> outcomes = Outcomes(ending, win.patterns);
    const std::vector<std::int64_t> paid = Pay(outcomes);
    m_isDealt = false;
    AwardPrize(ending, win.patterns);
    // The bank must pass after Judge() and Outcomes(), which need the dealer and streak of the
    // hand that has ended, and before the check for the final result, which needs the new count.
    PassBank(ending);

    for (const Chair& chair : m_chairs) {
        const Hand& hand = m_hands[chair.index];
        const Tiles tiles = Sorted(hand.concealed);
        // Tiles are aligned to the end of the array, so that the empty entries of a hand with
        // melds come first.
        std::ranges::copy_backward(tiles, win.hands[chair.index].end());
        std::ranges::copy(hand.melds, win.melds[chair.index].begin());
        // Coins and totals go by place in the order of turns, but hands and melds by chair index.
        win.coins[PlaceOf(chair)] = OnWire(paid[chair.index]);
        win.totals[PlaceOf(chair)] = OnWire(chair.Money());
        if (!m_mahjongRoom.HasContest()) continue;
        // Losses cost no points. With a tai of 100, winning 1500 gives 15 points, and losing 1500
        // gives 0.
        m_points[chair.index] += OnWire(std::max<std::int64_t>(paid[chair.index], 0) / m_terms.server->tai);
        m_propPoints[chair.index] += outcomes[chair.index].extraPoints;
    }
    // With one round, the fourth pass of the bank ends the game. It can also end early, when a
    // player runs out of money or falls below the limit.
    win.toFinalResult = m_banksPassed >= m_terms.rounds * kSeats || EarlyEnd() != EndKind::Plain || IsCalledOff();
    Tell(ServerCode::Win, win);
    if (win.toFinalResult) return Finish();
    Wait({.commands = {ClientCode::PlayReady}, .time = kResultShow + kPatience, .removesLate = false, .then = [this] { Deal(); }});
}

Mall::PropInUse MahjongDealer::PropOf(const Chair& chair) const {
    const Mall::PropInUse& prop = m_props[chair.index];
    // An end time of 0 never runs out. Since this is asked at settlement, a prop that runs out
    // during the game gives no more tai or points.
    const bool holds = prop.endTime == 0 || Calendar::ToTimeT(m_room.GetHub().calendar.Now()) < std::time_t{prop.endTime};
    return holds ? prop : Mall::PropInUse();
}

// The ending must have a winner. On a self-drawn win, `bankerPays` is true because everybody else
// pays.
PatternHits MahjongDealer::Judge(const Ending& ending) {
    return Patterns(m_hands[ending.winner->index], {.tile = ending.tile,
                                                    .isSelfDrawn = !ending.shooter,
                                                    .isRobbed = ending.isRobbed,
                                                    .isLastTile = m_wall.Left() == 0,
                                                    .isBanker = ending.winner == &Banker(),
                                                    .bankerPays = !ending.shooter || ending.shooter == &Banker(),
                                                    .streak = m_streak,
                                                    .roundWind = m_banksPassed / kSeats % kSeats,
                                                    .windByWind = m_mahjongRoom.Own().windByWind,
                                                    .goldCards = m_goldCards,
                                                    .goldTai = kGoldTai,
                                                    .propTai = PropOf(*ending.winner).tai});
}

std::vector<Outcome> MahjongDealer::Outcomes(const Ending& ending, const PatternHits& hits) const {
    const MobileGameServerInfo& server = *m_terms.server;
    std::vector<Outcome> outcomes(kSeats, {.stake = server.dei});
    if (!ending.winner) return outcomes;
    Outcome& won = outcomes[ending.winner->index];
    won.hand = ending.shooter ? "win" : "selfDraw";
    won.extraPoints = PropOf(*ending.winner).points;
    for (const Chair& payer : m_chairs) {
        // On a discard, only the shooter pays. On a self-drawn win, the three others do.
        if (&payer == ending.winner || (ending.shooter && &payer != ending.shooter)) continue;
        const int tai = TaiOf(hits, PlaceOf(payer) == m_banker || PlaceOf(*ending.winner) == m_banker);
        // With a base of 100, 20 per tai, 5 tai and a triple, a payer owes (100 + 20 * 5) * 2 =
        // 400. The winner gets the sum of what is owed, so the amounts add up to zero.
        const std::int64_t owed = (server.dei + std::int64_t{server.tai} * tai) * m_multiplier;
        outcomes[payer.index].amount = -owed;
        won.amount += owed;
    }
    return outcomes;
}

void MahjongDealer::AwardPrize(const Ending& ending, const PatternHits& hits) {
    const auto& [leastTai, prize] = m_mahjongRoom.Own().prize;
    if (prize.amount == 0) return;
    BounceGain gain;
    // A winner who has left the game gets no prize.
    if (ending.winner && !ending.winner->hasLeft && std::cmp_greater_equal(TaiOf(hits, true), leastTai)) {
        m_room.GetHub().Give(*ending.winner->player, {prize.code, prize.amount, L"HopLark"}, Prize::Waiting);
        gain = {.gained = true, .winner = IdOf(*ending.winner)};
    }
    // The clients are also told when nobody has gained the prize.
    Tell(ServerCode::BounceGain, gain);
}

void MahjongDealer::PassBank(const Ending& ending) {
    // At a streak of 9, a dealer who wins stays for a tenth time, but a draw passes the bank. At
    // 10, it passes in any case.
    const bool stays = ending.winner ? ending.winner == &Banker() && m_streak < kLongestStreak : m_streak < kLongestByDraws;
    m_streak = stays ? m_streak + 1 : 0;
    if (stays) return;
    m_banker = (m_banker + 1) % kSeats;
    // Unlike the dealer's place, this count doesn't wrap around, because the winds and the end of
    // the game are derived from it.
    ++m_banksPassed;
}

std::uint8_t MahjongDealer::EarlyEnd() const {
    if (IsAnyoneBankrupt()) return EndKind::Bankrupt;
    // Players who have left don't end the game for the others, however little money they have.
    const auto isShort = [this](const Chair& chair) { return !chair.hasLeft && chair.Money() < m_terms.server->coinLimit; };
    return std::ranges::any_of(m_chairs, isShort) ? EndKind::ShortOfMoney : EndKind::Plain;
}

void MahjongDealer::Finish() {
    GameFinish finish{.contestScore = m_points, .extraContestScore = m_propPoints, .endKind = EarlyEnd()};
    // The totals need a loop of their own, because each player's message shows those of everyone.
    for (const Chair& chair : m_chairs) finish.money[chair.index] = OnWire(chair.total);
    for (const Chair& chair : m_chairs) {
        Members::Tally& tally = m_members.TallyOf(*chair.player);
        ++tally.games;
        tally.seconds += static_cast<std::uint32_t>((Velkor::TickClock::Now() - m_startedAt) / 1000);
        finish.experience =
            static_cast<std::uint16_t>(chair.player->CareerIn(Pv2::PlatformGame::Mahjong).Experience() - m_experienceBefore[chair.index]);
        Tell(ServerCode::Finish, finish, Only(chair));
    }
    // This comes last, when the results are out: a friends' table overrides it and may close here.
    OnGameOver();
}

void MahjongDealer::OnCommand(Chair& chair, const Message& command) {
    if (!IsPlaying()) return;
    // Any command shows that the client is there, not just the one that reports it ready.
    m_arrived |= Only(chair);
    if (command.type == ClientCode::AutoPlay) SetAutomatic(chair, command.Read().ReadObject<AutoPlay>().on);
    if (command.type == ClientCode::Emote)
        Tell(ServerCode::Emote, Emote{IdOf(chair), command.Read().ReadObject<Tw16::MjClientEmote>().emote}, AllBut(chair));
    if (command.type == ClientCode::Win) RefuseWin(chair);
}

// With a base of 100, this is 500.
std::optional<std::uint32_t> MahjongDealer::LeastFine() const { return kHeldBases * m_terms.server->dei; }

bool MahjongDealer::Fine(Chair& chair) {
    // A friends' table lets its players go for free, so nothing is held back there.
    const bool isPlayedOn = CostsToLeave(chair);
    if (isPlayedOn) HoldBack(chair, *LeastFine());
    return isPlayedOn;
}

void MahjongDealer::OnLeft(Chair& chair) {
    if (!chair.hasLeft) return;
    if (chair.lastHand) ++m_members.TallyOf(*chair.player).gamesLeft;
    Tell(ServerCode::LostLink, LostLink{IdOf(chair)});
    Tell(ServerCode::MoneyUpdate, MoneyUpdate{.userId = IdOf(chair), .value = chair.Money()});
}

// This is the reverse of `m_order`, which has each chair index once, so the search succeeds.
int MahjongDealer::PlaceOf(const Chair& chair) const { return static_cast<int>(std::ranges::find(m_order, chair.index) - m_order.begin()); }

// `turns` must not be negative. From place 3, two turns lead to (3 + 2) % 4 = 1.
Chair& MahjongDealer::Behind(const Chair& chair, int turns) { return m_chairs[m_order[(PlaceOf(chair) + turns) % kSeats]]; }

}

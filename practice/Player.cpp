/*
 * Keeps one player's session, seats and money, and builds the messages that tell the client about
 * them. A session starts in `SignIn` and ends in `SignOut`; between them `base` is the link
 * through which `Player::Send` sends everything, and without it messages are dropped. `Join`
 * creates seats, which the player owns and the rooms refer to, and `Drop` is where they end. When
 * the connection is lost, a room may keep the seat, which is then away and has no game index until
 * `Join` brings the player back.
 */
#include "practice/Player.h"

#include "net/link/LinkCommands.h"
#include "net/records/BaseRecords.h"
#include "practice/Hub.h"

namespace practice {
namespace {

constexpr std::uint8_t kPassEvents = 0, kPassExpel = 1;
// Fills the refill field of messages when no refill is due.
constexpr Pv2::DailyRefillResult kNoRefill{.amount = -1};

Pv2::UserStatus StatusOf(const Account& account) {
    Pv2::UserStatus status;
    status.verified = account.verified;
    status.vipLevel = account.vipLevel;
    return status;
}

}

Player::Player(Hub& hub, Account account) : account(std::move(account)), m_hub(hub) {
    // Four keys of eight hex digits give a code of 32 characters; `part` has a ninth place for the
    // terminating zero.
    for (int i = 0; i < 4; ++i) {
        char part[9];
        std::snprintf(part, sizeof part, "%08X", Hub::NewKey());
        code += part;
    }
}

Bytes Player::ProofData(std::uint32_t proof) {
    Bytes data(67);
    // The bytes count up from `proof % 251` and wrap after 255. For proof 500 they start at 249,
    // reach 255 at index 6 and go on with 0.
    for (std::size_t i = 0; i < data.size(); ++i) data[i] = static_cast<std::uint8_t>(proof % 251 + i);
    return data;
}

void Seat::Send(const Message& command) {
    // A listener gets the command in place of the client, even if the seat is away.
    if (listener) return listener(command);
    if (IsHere()) player.SendFromGame(*this, command);
}

void Seat::SendPass(const Message& command) {
    if (IsHere()) player.Send(Message::Of(Pv2::B2U_PASS_COMMAND_FROM_GAME, index, command));
}

void Seat::Expel(Pv2::LeaveGameReason reason) { SendPass(Message::Of(kPassExpel, static_cast<std::uint8_t>(reason))); }

void Seat::Remove(Pv2::LeaveGameReason reason) {
    // The message must go first: it needs the index, and `Drop` destroys this seat. Nothing may
    // use a member after that call.
    if (IsHere()) player.Send(Message::Of(Pv2::B2U_NOTIFY_LEAVE_GAME, Pv2::NotifyLeaveGameContent{index, reason}));
    player.Drop(*this);
}

void Player::Send(const Message& message) {
    if (base) base->Send(message);
}

void Player::SendFromService(Pv2::ServiceType service, const Message& command) {
    Send(Message::Of(Pv2::B2U_SERVICE_COMMAND, static_cast<std::uint32_t>(service), command));
}

void Player::SendFromGame(Seat& seat, Message command) {
    // Captures `command` by reference, so it sends whatever the faults below have made of the
    // content.
    const auto send = [&] { Send(Message::Of(Pv2::B2U_GAME_COMMAND, seat.index, command)); };
    if (const auto fault = m_hub.faults.TakeForGame(false, seat.room.GetGame().name, account.name, command.type)) {
        Bytes& content = command.content;
        if (fault->kind == GameFault::Lose) return;
        if (fault->kind == GameFault::Delay)
            m_hub.faults.Add(Fault{Fault::Delay, fault->value, "base", Pv2::B2U_GAME_COMMAND, account.name});
        // Holds the command back until the seat's next one has been sent, which puts the two in
        // reverse order. The timer sends it if no other follows. It goes through all seats instead
        // of keeping a reference to this one, which may be gone by then.
        if (fault->kind == GameFault::Behind) {
            seat.overtaken.push_back(std::move(command));
            m_hub.loop.After(1000, [this] {
                for (const auto& owned : m_seats) SendOvertaken(*owned);
            });
            return;
        }
        // Sends one extra copy; the regular one follows below.
        if (fault->kind == GameFault::Repeat) send();
        if (fault->kind == GameFault::CutShort) content.resize(std::min<std::size_t>(fault->value, content.size()));
        if (fault->kind == GameFault::SetByte && fault->offset < content.size())
            content[fault->offset] = static_cast<std::uint8_t>(fault->value);
    }
    send();
    SendOvertaken(seat);
}

void Player::SendOvertaken(Seat& seat) {
    // The list is emptied before sending, so the timer finds nothing left if a later command has
    // already released it. Commands for a seat that is away are discarded.
    for (const Message& command : std::exchange(seat.overtaken, {})) {
        if (seat.IsHere()) Send(Message::Of(Pv2::B2U_GAME_COMMAND, seat.index, command));
    }
}

void Player::SendEvent(const Pv2::ServiceEventPtr& event) {
    const Message events = Message::Of(kPassEvents, std::vector{event});
    Send(Message::Of(Pv2::B2U_PASS_COMMAND_FROM_SERVICE, static_cast<std::uint32_t>(event->service), events));
}

std::uint32_t Player::Money(Pv2::CurrencyType type) const {
    if (type == Pv2::CurrencyType::Coin) return account.money;
    for (const Balance& balance : account.balances) {
        if (balance.type == type) return balance.amount;
    }
    return 0;
}

void Player::Pay(std::int64_t amount, Pv2::CurrencyType type) {
    // Computed in 64 bits and then limited to the range of the account: 50 with an amount of -80
    // gives 0, and a sum above `UINT32_MAX` stays at that maximum.
    const auto sum = static_cast<std::uint32_t>(std::clamp<std::int64_t>(Money(type) + amount, 0, UINT32_MAX));
    if (type == Pv2::CurrencyType::Coin) {
        account.money = sum;
    } else {
        const auto balance =
            std::find_if(account.balances.begin(), account.balances.end(), [&](const Balance& b) { return b.type == type; });
        if (balance == account.balances.end())
            account.balances.push_back({type, sum});
        else
            balance->amount = sum;
    }
    Send(Message::Of(Pv2::B2U_MONEY, account.money, Currencies()));
}

bool Player::Exchange(Pv2::CurrencyType source, Pv2::CurrencyType target, std::int32_t amount) {
    const auto rate = [this](Pv2::CurrencyType type) {
        const Pv2::CurrencyDetail* const detail = Pv2::CurrencyDetail::Find(m_hub.world.currencies, type);
        // Coins count as 1.0 if the world doesn't list them. Any other unlisted currency gets 0,
        // which makes the exchange fail below.
        return detail ? detail->rate : type == Pv2::CurrencyType::Coin ? 1.0 : 0.0;
    };
    // `amount` must be known to be positive before the cast, or a negative one would turn into a
    // huge number.
    if (amount <= 0 || static_cast<std::uint32_t>(amount) > Money(source) || rate(source) <= 0 || rate(target) <= 0) return false;
    Pay(-std::int64_t{amount}, source);
    // The fraction is lost: 10 at rate 1 into a currency of rate 4 is 2.5 and pays 2.
    Pay(static_cast<std::int64_t>(amount * rate(source) / rate(target)), target);
    return true;
}

Career Player::CareerIn(std::uint32_t gameId) const {
    const auto found = careers.find(gameId);
    return found == careers.end() ? Career() : found->second;
}

std::string Player::LoginCode() const {
    std::string text = "01";
    for (const char c : code) {
        // Each character becomes the two hex digits of its value, so "A7" turns into "4137". The
        // 32 characters of `code` give 66 with the prefix.
        char digits[3];
        std::snprintf(digits, sizeof digits, "%02X", static_cast<unsigned char>(c));
        text += digits;
    }
    return text;
}

void Player::SignIn(Link& link) {
    if (Link* const earlier = base) {
        // Signs out before `base` is replaced, so the modules and rooms see the old session end
        // before the new one begins.
        SignOut(*earlier);
        earlier->Logout();
    }
    base = &link;
    ++account.logins;
    // Tell the client first which services are available: as soon as it gets the user info, it sends requests to them.
    m_hub.exchange.OnArrived(*this);
    SendUserInfo();
    m_hub.Tell([this](Module& module) { module.OnArrived(*this); });
    if (login) {
        login->Send(Message(Pv2::L2U_COMPLETE_TRANSFER));
        login->Close();
    }
}

void Player::SignOut(const Link& link) {
    // A link that has been replaced is ignored, so its late end can't close the newer session.
    if (base != &link) return;
    // Cleared first, so whatever modules and rooms send while they handle the departure goes
    // nowhere.
    base = nullptr;
    m_hub.exchange.OnGone(*this);
    m_hub.Tell([this](Module& module) { module.OnGone(*this); });
    LoseGames();
}

void Player::CheckPhone() {
    account.verified = true;
    Send(Message::Of(Pv2::B2U_USER_STATUS, StatusOf(account), Pv2::ContestRecharge()));
    m_hub.Tell([this](Module& module) { module.OnPhoneChecked(*this); });
}

void Player::SendUserInfo() {
    Pv2::UserProfile profile;
    profile.userName = account.name;
    profile.nickname = account.nickname;
    profile.accountId = account.id;
    profile.gender = account.isWoman ? 'F' : 'M';
    profile.accountKind = account.kind;
    profile.pictureUrl = account.picture;

    Pv2::DailyRefillResult refill = kNoRefill;
    if (account.refill > 0) {
        // The refill is paid once, because this sets it to 0. With 200 coins and a refill of 500,
        // the message shows 700 coins and a refill of 500; the next one shows no refill.
        refill.amount = std::exchange(account.refill, 0);
        account.money += refill.amount;
    }
    constexpr std::uint8_t kCurrencyMode = 0;
    constexpr bool kIsAlias = false;
    Send(Message::Of(Pv2::B2U_USER_INFO, profile, kCurrencyMode, account.money, StatusOf(account), refill, Pv2::ContestRecharge(),
                     Currencies(), std::vector<Pv2::CurrencyRefillResult::Item>(), kIsAlias));
}

void Player::Join(Room* room, const std::string& name) {
    Pv2::PermitJoinGameContent answer;
    answer.themeName = name;
    Seat* seat = room ? FindSeat(*room) : nullptr;
    // A seat that is away was kept by its room after a lost connection, so joining again resumes
    // it.
    const bool isBack = seat && !seat->IsHere();
    const auto refusal = m_hub.faults.TakeRefusal("base", account.name, Pv2::B2U_PERMIT_JOIN_GAME);
    answer.gameIndex = FreeIndex();

    // The first reason that applies wins, and a refusal from a fault comes before all others.
    // `Admit` is asked last, and not at all for a returning player, who still has the seat.
    if (refusal)
        answer.result = static_cast<Pv2::UserJoinGameResult>(*refusal);
    else if (!room)
        answer.result = Pv2::USER_JOIN_GAME_INVALID_THEME_NAME;
    else if (seat && !isBack)
        answer.result = Pv2::USER_JOIN_GAME_USER_ALREADY_JOINED;
    else if (answer.gameIndex == kMostGames)
        answer.result = Pv2::USER_JOIN_GAME_CANNOT_JOIN_MORE_GAMES;
    else
        answer.result = isBack ? Pv2::USER_JOIN_GAME_SUCCESS : room->Admit(*this);

    if (room) {
        answer.themeId = room->GetTheme().id;
        answer.themeTitle = room->GetTheme().title;
    }
    // Sent before the room is told, so the client has its permit and index before any command that
    // the room sends in response.
    Send(Message::Of(Pv2::B2U_PERMIT_JOIN_GAME, answer));
    if (answer.result != Pv2::USER_JOIN_GAME_SUCCESS) return;

    if (!seat) {
        // Held by pointer, so the seat keeps its address while `m_seats` grows or shrinks. The
        // room relies on that.
        seat = m_seats.emplace_back(std::make_unique<Seat>(Seat{*room, *this})).get();
        room->Add(*seat);
    }
    seat->index = answer.gameIndex;
    isBack ? room->OnBack(*seat) : room->OnJoined(*seat);
}

void Player::Leave(std::uint32_t index) {
    Pv2::PermitLeaveGameContent answer;
    answer.gameIndex = index;
    Seat* const seat = FindSeat(index);
    // An index without a present seat is answered with a rejection, and nothing else changes.
    answer.rejected = !seat;
    if (seat) answer.themeName = seat->room.GetTheme().name;
    Send(Message::Of(Pv2::B2U_PERMIT_LEAVE_GAME, answer, kNoRefill));
    if (seat) Drop(*seat);
}

void Player::LeaveAll() {
    while (!m_seats.empty()) Drop(*m_seats.back());
}

void Player::LoseGames() {
    // Runs backwards because `Drop` erases the entry: removing seat 1 of three leaves seat 0 in
    // its place. If `OnLost` returns true, the seat stays, marked as away.
    for (std::size_t i = m_seats.size(); i-- > 0;) {
        Seat& seat = *m_seats[i];
        seat.index = Seat::kAway;
        if (!seat.room.OnLost(seat)) Drop(seat);
    }
}

Seat* Player::FindSeat(std::uint32_t index) const {
    for (const auto& seat : m_seats) {
        if (seat->IsHere() && seat->index == index) return seat.get();
    }
    return nullptr;
}

Seat* Player::FindSeat(const Room& room) const {
    for (const auto& seat : m_seats) {
        if (&seat->room == &room) return seat.get();
    }
    return nullptr;
}

void Player::Drop(Seat& seat) {
    const auto found = std::find_if(m_seats.begin(), m_seats.end(), [&](const auto& owned) { return owned.get() == &seat; });
    if (found == m_seats.end()) return;
    // The seat leaves the list before the room hears of it, so lookups no longer find it and a
    // nested `Drop` of it returns at once. `left` keeps it alive until the room is done.
    const std::unique_ptr<Seat> left = std::move(*found);
    m_seats.erase(found);
    left->room.Remove(*left);
}

std::uint32_t Player::FreeIndex() const {
    // Finds the lowest free index: 1 if 0 and 2 are taken. Seats that are away don't occupy one.
    // The result is `kMostGames` if all are taken, which `Join` refuses.
    std::uint32_t index = 0;
    while (index < kMostGames && FindSeat(index)) ++index;
    return index;
}

std::vector<Pv2::Currency> Player::Currencies() const {
    std::vector<Pv2::Currency> list;
    // Goes by the world's list, so a currency without a balance appears with 0, and a balance in
    // an unlisted currency isn't sent.
    for (const Pv2::CurrencyDetail& detail : m_hub.world.currencies) {
        Pv2::Currency& currency = list.emplace_back();
        currency.type = detail.type;
        currency.name = detail.name;
        currency.code = detail.code;
        currency.value = detail.value;
        currency.rate = detail.rate;
        currency.amount = Money(detail.type);
    }
    return list;
}

}

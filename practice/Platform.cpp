/*
 * Carries calls from any thread over to the loop's thread, where the hub may be used. Each
 * function wraps its work in `loop.Run`, and the work looks up the player, room, server or module
 * by name or class and passes the call on. Results come back through local variables that the
 * lambdas capture by reference. That requires `loop.Run` to return only after the work is done.
 */
#include "practice/Platform.h"

#include "net/link/LinkCommands.h"
#include "practice/Hub.h"
#include "practice/games/table/TableRoom.h"
#include "practice/services/chance/Slot.h"
#include "practice/services/contests/Contests.h"
#include "practice/services/missions/DepositMissions.h"
#include "practice/services/offers/Gifts.h"
#include "practice/services/table/JackPots.h"

namespace practice {

Platform::Platform(const Options& options) : m_hub(std::make_unique<Hub>(options)) {}
// Defined here because the header only declares `Hub`, and `std::unique_ptr` needs the complete
// class to delete it.
Platform::~Platform() = default;

std::uint16_t Platform::Port(const std::string& server) const {
    std::uint16_t port = 0;
    m_hub->loop.Run([&] { port = m_hub->FindServer(server).Port(); });
    return port;
}

void Platform::Shut(const std::string& server) {
    m_hub->loop.Run([&] { m_hub->FindServer(server).Shut(); });
}

void Platform::Open(const std::string& server) {
    m_hub->loop.Run([&] { m_hub->FindServer(server).Open(); });
}

std::size_t Platform::NumConnections(const std::string& server) const {
    std::size_t count = 0;
    m_hub->loop.Run([&] { count = m_hub->FindServer(server).NumConnections(); });
    return count;
}

// Nothing is put between port and path, so `path` must begin with a slash. The port is looked up
// on each call because the server may have taken any free one.
std::string Platform::Url(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(Port("web")) + path; }

void Platform::Page(const std::string& path, std::function<web::Answer(const web::Request&)> answer) {
    // A page that already has this path is replaced, including a built-in one. The wrapper drops
    // the `Hub&` that pages get, and holds its own copy of `answer`, since the page outlives this
    // call.
    m_hub->loop.Run([&] { m_hub->pages[path] = [answer](Hub&, const web::Request& request) { return answer(request); }; });
}

void Platform::Fault(practice::Fault fault) {
    m_hub->loop.Run([&] {
        m_hub->FindServer(fault.server);  // throws if the name is misspelt, because the fault would never happen
        m_hub->faults.Add(std::move(fault));
    });
}

void Platform::FaultService(ServiceFault fault) {
    m_hub->loop.Run([&] { m_hub->faults.Add(std::move(fault)); });
}

void Platform::SwitchService(Pv2::ServiceType service, bool isOn) {
    m_hub->loop.Run([&] { m_hub->exchange.Switch(service, isOn); });
}

void Platform::FaultGame(GameFault fault) {
    Run([&](Hub& hub) { hub.faults.Add(std::move(fault)); });
}

void Platform::ClearFaults() {
    m_hub->loop.Run([&] { m_hub->faults.Clear(); });
}

void Platform::Send(const std::string& user, const Message& message, const std::string& server) {
    m_hub->loop.Run([&] {
        Player& player = m_hub->GetPlayer(user);
        // Only these two links can be chosen. Any other server name gives null and so ends in the
        // same exception as a user who isn't connected.
        Link* const link = server == "base" ? player.base : server == "login" ? player.login : nullptr;
        if (!link) throw std::logic_error(user + " has no link to \"" + server + "\"");
        link->Send(message);
    });
}

void Platform::Kick(const std::string& user) {
    m_hub->loop.Run([&] {
        Player& player = m_hub->GetPlayer(user);
        // The seats go first, then the client is told. The base link isn't closed here, so the
        // user stays signed in.
        player.LeaveAll();
        player.Send(Message(Pv2::B2U_KICKED_BY_ADMIN));
    });
}

void Platform::SignInElsewhere(const std::string& user) {
    m_hub->loop.Run([&] {
        // Does nothing if the user isn't signed in; an unknown name still throws.
        if (Link* const base = m_hub->GetPlayer(user).base) base->Logout();
    });
}

void Platform::Pay(const std::string& user, std::int64_t amount) {
    // A negative amount takes money away, but `Player::Pay` stops at 0: with 100 coins, -300
    // leaves 0.
    m_hub->loop.Run([&] { m_hub->GetPlayer(user).Pay(amount); });
}

std::uint32_t Platform::Money(const std::string& user, Pv2::CurrencyType type) const {
    std::uint32_t money = 0;
    m_hub->loop.Run([&] { money = m_hub->GetPlayer(user).Money(type); });
    return money;
}

void Platform::ReportRound(const std::string& user, const std::string& theme, std::uint32_t stake, std::int64_t money,
                           const std::string& hand) {
    // Both names are resolved before anything is reported, so an unknown player or room throws
    // without any module having been notified.
    m_hub->loop.Run([&] { m_hub->ReportRound(m_hub->GetPlayer(user), m_hub->GetRoom(theme), stake, money, hand); });
}

void Platform::Give(const std::string& user, const Prize& prize, Prize::Way way) {
    m_hub->loop.Run([&] { m_hub->Give(m_hub->GetPlayer(user), prize, way); });
}

void Platform::Deposit(const std::string& user, std::uint32_t amount) {
    Run([&](Hub& hub) { hub.Find<DepositMissions>()->Deposit(hub.GetPlayer(user), amount); });
}

void Platform::OfferGift(const std::string& user, const Prize& prize, std::uint32_t seconds) {
    Run([&](Hub& hub) { hub.Find<Gifts>()->Offer(hub.GetPlayer(user), prize, seconds); });
}

void Platform::Broadcast(const std::wstring& text, std::uint32_t colour) {
    m_hub->loop.Run([&] { m_hub->Broadcast(text, colour); });
}

Velkor::DateTime Platform::Now() const {
    Velkor::DateTime now;
    m_hub->loop.Run([&] { now = m_hub->calendar.Now(); });
    return now;
}

void Platform::Forward(Velkor::TimeSpan span) {
    // Goes through the hub and not straight to the calendar, because the hub also notifies the
    // modules of the jump.
    m_hub->loop.Run([&] { m_hub->Forward(span); });
}

void Platform::Run(const std::function<void(Hub&)>& work) {
    m_hub->loop.Run([&] { work(*m_hub); });
}

void Platform::EndContests(const std::string& theme) {
    // The name is passed on without `GetRoom`, which would throw for "slot", as that isn't a room.
    Run([&](Hub& hub) { hub.Find<Contests>()->EndIn(theme); });
}

void Platform::WinJackPot(const std::string& user, const std::string& theme) {
    Run([&](Hub& hub) { hub.Find<JackPots>()->Win(hub.GetPlayer(user), hub.GetRoom(theme)); });
}

void Platform::StopSlotAt(std::uint32_t left, std::uint32_t middle, std::uint32_t right) {
    Run([&](Hub& hub) { hub.Find<Slot>()->StopAt({left, middle, right}); });
}

void Platform::Lay(const std::string& theme, const std::string& cards) {
    Run([&](Hub& hub) { TableRoom::Of(hub, theme).Lay(cards); });
}

void Platform::DropBot(const std::string& theme) {
    Run([&](Hub& hub) { TableRoom::Of(hub, theme).DropBots(); });
}

void Platform::EndGames(const std::string& theme) {
    Run([&](Hub& hub) { TableRoom::Of(hub, theme).EndGames(); });
}

std::vector<Heard> Platform::TakeHeard() {
    std::vector<Heard> heard;
    // Taking the list also empties it, so each entry is returned once, even if several threads
    // call this function.
    m_hub->loop.Run([&] { heard = m_hub->TakeHeard(); });
    return heard;
}

}

#pragma once
#include "core/time/DateTime.h"
#include "practice/Fault.h"
#include "practice/Prize.h"
#include "practice/web/Page.h"
#include "practice/wire/Message.h"

namespace practice {

class Hub;

struct Options {
    // JSON text. Empty means the shipped world (practice/World.h), in which each account's password is its name.
    std::string world = {};
    std::map<std::string, std::uint16_t> ports = {};  // by server name; a server without one takes any free port
    std::string files = {};                           // folder whose files the "web" server offers; empty means none
    bool print = false;                               // prints all commands, sent and received, to standard output
    std::string changes = {};                         // JSON text that is merged into the world, like the files of practice/world
    // Seed of all cards, dice and prizes. 0 means the world's seed or SORVANTA_SEED. Without these, a new one is chosen and printed.
    std::uint32_t seed = 0;
};

/// A command that a server has sent or received, or a web request. A web request has its path as `user`, and an empty message. Commands
/// with passwords, keys or login codes are recorded without their content.
struct Heard {
    enum Way { Received, Sent };

    std::string server;
    std::string user;
    Way way;
    Message message;
};

/// A practice platform, with a thread of its own. A process can have several. All functions may be called from any thread.
class Platform {
public:
    explicit Platform(const Options& options = {});
    ~Platform();  // closes all connections

    std::uint16_t Port(const std::string& server = "login") const;  // "login", "base", "account", ...
    void Shut(const std::string& server);                           // refuses new connections and keeps the existing ones
    void Open(const std::string& server);
    std::size_t NumConnections(const std::string& server) const;

    std::string Url(const std::string& path) const;  // URL of a path on the "web" server
    // Adds a web page. `answer` is called on the platform's thread.
    void Page(const std::string& path, std::function<web::Answer(const web::Request&)> answer);

    void Fault(practice::Fault fault);
    void FaultService(ServiceFault fault);
    void FaultGame(GameFault fault);
    void SwitchService(Pv2::ServiceType service, bool isOn);
    void ClearFaults();

    void Send(const std::string& user, const Message& message, const std::string& server = "base");  // sends the user any command
    void Kick(const std::string& user);  // removes the user from all games, as an administrator can
    // Ends the user's session. That happens on platforms where a login on a second device ends the first session.
    void SignInElsewhere(const std::string& user);
    void Pay(const std::string& user, std::int64_t amount);
    std::uint32_t Money(const std::string& user, Pv2::CurrencyType type = Pv2::CurrencyType::Coin) const;

    /// Reports a finished round, as a room does after it has paid the player. This function doesn't pay `money`.
    void ReportRound(const std::string& user, const std::string& theme, std::uint32_t stake, std::int64_t money,
                     const std::string& hand = {});
    void Give(const std::string& user, const Prize& prize, Prize::Way way = Prize::AtOnce);
    void Deposit(const std::string& user, std::uint32_t amount);  // counts as a purchase for real money, but brings no coins
    void OfferGift(const std::string& user, const Prize& prize, std::uint32_t seconds);
    void Broadcast(const std::wstring& text, std::uint32_t colour = 0xFFFFFF);
    Velkor::DateTime Now() const;
    void Forward(Velkor::TimeSpan span);  // moves the calendar forward

    void EndContests(const std::string& theme);  // ends the running contests of a room; "slot" means the slot machine
    void WinJackPot(const std::string& user, const std::string& theme);
    void StopSlotAt(std::uint32_t left, std::uint32_t middle, std::uint32_t right);  // presets the next spin that isn't preset yet

    // For rooms with tables
    // Presets the cards of the next deal that isn't preset yet, in the game's own notation.
    void Lay(const std::string& theme, const std::string& cards);
    void DropBot(const std::string& theme);   // at each table, one bot loses its connection
    void EndGames(const std::string& theme);  // ends all games in the room as soon as possible

    std::vector<Heard> TakeHeard();   // commands and web requests since the last call; if there are thousands, the oldest are missing
    Hub& GetHub() { return *m_hub; }  // for tests of single modules; use it inside `Run`
    void Run(const std::function<void(Hub&)>& work);

private:
    std::unique_ptr<Hub> m_hub;
};

}

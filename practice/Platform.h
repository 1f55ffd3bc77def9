#pragma once
#include "core/time/DateTime.h"
#include "practice/Fault.h"
#include "practice/Prize.h"
#include "practice/web/Page.h"
#include "practice/wire/Message.h"

namespace practice {

class Hub;

struct Options {
    std::string world = {};  // JSON; empty: the shipped one (practice/World.h), whose accounts have their names as passwords
    std::map<std::string, std::uint16_t> ports = {};  // by server; the others choose their own
    std::string files = {};                           // a folder that "web" gives files from; empty: none
    bool print = false;                               // what is heard and said, to standard output
    std::string changes = {};                         // JSON, merged into the world as the files of practice/world are
    std::uint32_t seed = 0;                           // 0: the world's; without one it is chosen and printed
};

/// One command that passed a link, or a web request, with its path as the user and nothing else.
/// Passwords, keys and login codes are left out, with the whole content.
struct Heard {
    enum Way { Received, Sent };

    std::string server;
    std::string user;
    Way way;
    Message message;
};

/// A whole platform on this machine, on a thread of its own. As many as one likes, side by side. Any thread may call.
class Platform {
public:
    explicit Platform(const Options& options = {});
    ~Platform();  // breaks every link

    std::uint16_t Port(const std::string& server = "login") const;  // "login", "base", "account", ...
    void Shut(const std::string& server);                           // refuses connections from now on; those that stand stay
    void Open(const std::string& server);
    std::size_t NumConnections(const std::string& server) const;

    std::string Url(const std::string& path) const;                                              // of "web"
    void Page(const std::string& path, std::function<web::Answer(const web::Request&)> answer);  // on the platform's thread

    void Fault(practice::Fault fault);
    void FaultService(ServiceFault fault);
    void FaultGame(GameFault fault);
    void SwitchService(Pv2::ServiceType service, bool isOn);
    void ClearFaults();

    void Send(const std::string& user, const Message& message, const std::string& server = "base");  // any command at all
    void Kick(const std::string& user);             // out of all games, as an administrator does
    void SignInElsewhere(const std::string& user);  // ends the stay, as a platform does that lets a second login win
    void Pay(const std::string& user, std::int64_t amount);
    std::uint32_t Money(const std::string& user, Pv2::CurrencyType type = Pv2::CurrencyType::Coin) const;

    /// As a room does when it has paid: no money moves here.
    void ReportRound(const std::string& user, const std::string& theme, std::uint32_t stake, std::int64_t money,
                     const std::string& hand = {});
    void Give(const std::string& user, const Prize& prize, Prize::Way way = Prize::AtOnce);
    void Deposit(const std::string& user, std::uint32_t amount);  // counts as paid in; no coins come of it
    void OfferGift(const std::string& user, const Prize& prize, std::uint32_t seconds);
    void Broadcast(const std::wstring& text, std::uint32_t colour = 0xFFFFFF);
    Velkor::DateTime Now() const;
    void Forward(Velkor::TimeSpan span);  // the calendar

    void EndContests(const std::string& theme);  // those that run in a room, or at the "slot"
    void WinJackPot(const std::string& user, const std::string& theme);
    void StopSlotAt(std::uint32_t left, std::uint32_t middle, std::uint32_t right);  // the next spin that has no stop yet

    // At the tables of a room.
    void Lay(const std::string& theme, const std::string& cards);  // for the next deal, as its game reads them
    void DropBot(const std::string& theme);                        // one at each table loses his link
    void EndGames(const std::string& theme);                       // as soon as the game can

    std::vector<Heard> TakeHeard();   // since the last call
    Hub& GetHub() { return *m_hub; }  // for modules' own tests: Run on its loop
    void Run(const std::function<void(Hub&)>& work);

private:
    std::unique_ptr<Hub> m_hub;
};

}

/*
 * Lets a developer trigger events on the running platform by opening an address, with the details
 * in its query. Each row of kHandles joins a name and an example to a function, and s_handles
 * picks the row by the request's path, runs it and answers with the platform's time. An exception
 * from a function becomes an answer with status 400 and its message. A new row is all that a new
 * page needs, because both the choice and the index are made from the table.
 */
#include "practice/Announcements.h"
#include "practice/Hub.h"
#include "practice/games/table/TableRoom.h"
#include "practice/services/chance/Slot.h"
#include "practice/services/contests/Contests.h"
#include "practice/services/missions/DepositMissions.h"
#include "practice/services/offers/Gifts.h"
#include "practice/services/table/JackPots.h"
#include "practice/wire/Lag.h"

// Pages for developers who play on this platform, and for roads. Most make something happen that would be rare or take long otherwise.
namespace practice::web {
namespace {

// An empty field gives `otherwise`. Text that doesn't start with a number makes stoll throw, which
// s_handles reports to the caller, while "12abc" passes as 12.
std::int64_t Number(const Request& request, const std::string& name, std::int64_t otherwise = 0, int base = 10) {
    const std::string& text = request.Field(name);
    return text.empty() ? otherwise : std::stoll(text, nullptr, base);
}

// Without an amount, the prize is a single piece.
Prize PrizeOf(const Request& request) {
    return {request.Field("code"), static_cast<std::uint32_t>(Number(request, "amount", 1)), Velkor::WidenString(request.Field("name"))};
}

// `name` is the part of the path after /practice/. `example` is shown as a link in the index, so
// following that link really carries out the example. `act` is a plain function pointer, so the
// lambdas in the table can't capture anything.
struct Handle {
    const char* name;
    const char* example;
    void (*act)(Hub&, const Request&);
};

// Names must differ, since only the first row with a matching name runs.
const Handle kHandles[] = {
    {"round", "user=ana&theme=Echo1&stake=100&money=500&hand=",
     [](Hub& hub, const Request& r) {
         hub.ReportRound(hub.GetPlayer(r.Field("user")), hub.GetRoom(r.Field("theme")), static_cast<std::uint32_t>(Number(r, "stake")),
                         Number(r, "money"), r.Field("hand"));
     }},
    {"prize", "user=ana&code=00020001&amount=1000&name=Gift&waiting=1",
     [](Hub& hub, const Request& r) {
         // A missing `waiting` counts as 0, so the prize is given at once.
         hub.Give(hub.GetPlayer(r.Field("user")), PrizeOf(r), Number(r, "waiting") ? Prize::Waiting : Prize::AtOnce);
     }},
    {"gift", "user=ana&code=00020001&amount=888&name=Gift&seconds=60",
     [](Hub& hub, const Request& r) {
         hub.Find<Gifts>()->Offer(hub.GetPlayer(r.Field("user")), PrizeOf(r), static_cast<std::uint32_t>(Number(r, "seconds", 60)));
     }},
    {"deposit", "user=ana&amount=500",
     [](Hub& hub, const Request& r) {
         hub.Find<DepositMissions>()->Deposit(hub.GetPlayer(r.Field("user")), static_cast<std::uint32_t>(Number(r, "amount")));
     }},
    {"broadcast", "text=Hello&colour=FFFF00",
     [](Hub& hub, const Request& r) {
         // The colour is read in base 16, so FFFF00 needs no prefix; without one it is 0xFFFFFF.
         hub.Broadcast(Velkor::WidenString(r.Field("text")), static_cast<std::uint32_t>(Number(r, "colour", 0xFFFFFF, 16)));
     }},
    {"announce", "text=維護&administrator=1",
     [](Hub& hub, const Request& r) { Announce(hub, Velkor::WidenString(r.Field("text")), Number(r, "administrator") != 0); }},
    {"proclaim", "theme=Echo1&text=維護",
     [](Hub& hub, const Request& r) { Proclaim(hub, r.Field("theme"), Velkor::WidenString(r.Field("text"))); }},
    {"forward", "days=1&minutes=0",
     [](Hub& hub, const Request& r) { hub.Forward(std::chrono::minutes(Number(r, "days") * 24 * 60 + Number(r, "minutes"))); }},
    {"service", "type=10&on=0",
     [](Hub& hub, const Request& r) { hub.exchange.Switch(static_cast<Pv2::ServiceType>(Number(r, "type")), Number(r, "on", 1) != 0); }},
    {"fault", "kind=0&service=10&outer=55&command=1&value=0&times=1",
     [](Hub& hub, const Request& r) {
         // Without `outer`, the address gets kBare in its place.
         const Address address{static_cast<Pv2::ServiceType>(Number(r, "service")), static_cast<int>(Number(r, "outer", Address::kBare))};
         // The kind is cast to an enum, so it is first forced into the range from 0 to Delay: -1
         // becomes 0 and 99 becomes Delay. A kind added after Delay needs a new bound here.
         // Without `command`, the fault applies to any command.
         hub.faults.Add(ServiceFault{static_cast<ServiceFault::Kind>(std::clamp<std::int64_t>(Number(r, "kind"), 0, ServiceFault::Delay)),
                                     address, static_cast<int>(Number(r, "command", Fault::kAnyCommand)),
                                     static_cast<std::uint32_t>(Number(r, "value")), r.Field("user"),
                                     static_cast<int>(Number(r, "times", 1))});
     }},
    {"lag", "least=30&most=1500",
     [](Hub&, const Request& r) {
         // A missing bound counts as 0, so a request without fields sets both to 0. This acts on
         // Lag itself and doesn't need the hub.
         Lag::Set(static_cast<std::uint32_t>(Number(r, "least")), static_cast<std::uint32_t>(Number(r, "most")));
     }},
    {"ignore", "command=18&server=base&user=&times=1",
     [](Hub& hub, const Request& r) {
         // The kind is fixed here, unlike in "fault", and the fault is aimed at a server by its
         // name instead of at a service's address.
         hub.faults.Add({.kind = Fault::Ignore,
                         .server = r.Field("server"),
                         .command = static_cast<int>(Number(r, "command", Fault::kAnyCommand)),
                         .user = r.Field("user"),
                         .times = static_cast<int>(Number(r, "times", 1))});
     }},
    {"end-contests", "theme=Echo1", [](Hub& hub, const Request& r) { hub.Find<Contests>()->EndIn(r.Field("theme")); }},
    {"jackpot", "user=ana&theme=EchoRich",
     [](Hub& hub, const Request& r) { hub.Find<JackPots>()->Win(hub.GetPlayer(r.Field("user")), hub.GetRoom(r.Field("theme"))); }},
    {"slot-stop", "left=0&middle=0&right=0",
     [](Hub& hub, const Request& r) {
         // A reel that the request leaves out counts as symbol 0.
         const auto symbol = [&](const char* reel) { return static_cast<Pv2::SlotSymbol>(Number(r, reel)); };
         hub.Find<Slot>()->StopAt({symbol("left"), symbol("middle"), symbol("right")});
     }},
    {"slot-old", "on=1", [](Hub& hub, const Request& r) { hub.Find<Slot>()->SpeakOld(Number(r, "on", 1) != 0); }},
    {"game-fault", "kind=0&game=Zavir13&command=35&value=0&offset=0&times=1",
     [](Hub& hub, const Request& r) {
         // The same limit as for the faults of services, but the last kind is Refuse here: 99
         // becomes Refuse.
         hub.faults.Add(GameFault{static_cast<GameFault::Kind>(std::clamp<std::int64_t>(Number(r, "kind"), 0, GameFault::Refuse)),
                                  r.Field("game"), static_cast<int>(Number(r, "command", Fault::kAnyCommand)),
                                  static_cast<std::uint32_t>(Number(r, "value")), static_cast<std::uint32_t>(Number(r, "offset")),
                                  r.Field("user"), static_cast<int>(Number(r, "times", 1))});
     }},
    {"vanish", "user=ana",
     [](Hub& hub, const Request& r) {
         // The fault must be in place before the payment, whose frame is the one that it acts on.
         // Paying 0 leaves the player's money as it is.
         hub.faults.Add(Fault{.kind = Fault::Vanish, .user = r.Field("user")});
         hub.GetPlayer(r.Field("user")).Pay(0);  // the fault happens to the next frame, so send one
     }},
    {"lay", "theme=P13Game_1&cards=AS+AH+AD+AC",
     [](Hub& hub, const Request& r) { TableRoom::Of(hub, r.Field("theme")).Lay(r.Field("cards")); }},
    {"drop-bot", "theme=P13Game_1", [](Hub& hub, const Request& r) { TableRoom::Of(hub, r.Field("theme")).DropBots(); }},
    {"end-games", "theme=P13Game_1", [](Hub& hub, const Request& r) { TableRoom::Of(hub, r.Field("theme")).EndGames(); }},
};

// This isn't a row of kHandles because those functions return nothing, while this page has to
// answer with the balance as a bare number. For the same reason it doesn't appear in the index.
const Page s_money("/practice/money", [](Hub& hub, const Request& request) -> Answer {
    // An unknown name gives null here, which becomes a 404 below.
    const Player* const player = hub.FindPlayer(request.Field("user"));
    if (!player) return {404, "no such account"};
    return {200, std::to_string(player->Money()), "text/plain"};
});

const Page s_handles("/practice/*", [](Hub& hub, const Request& request) -> Answer {
    std::string index;
    for (const Handle& handle : kHandles) {
        const std::string path = std::string("/practice/") + handle.name, link = path + "?" + handle.example;
        // The index grows while the rows are searched, and is used only if none of them matches.
        index += "<p><a href=\"" + link + "\">" + link + "</a></p>\n";
        if (request.path != path) continue;
        // The functions don't catch anything themselves, so a number that can't be read ends here
        // and its message reaches the developer.
        try {
            handle.act(hub, request);
            return {200, "done at " + hub.calendar.Now().ToString() + "\n", "text/plain; charset=utf-8"};
        } catch (const std::exception& error) {
            return {400, error.what() + std::string("\n"), "text/plain; charset=utf-8"};
        }
    }
    // The bare folder and an unknown name both get the full list, so a mistyped address still
    // shows which names exist; only the status differs.
    return {request.path == "/practice/" ? 200 : 404, index};
});

}
}

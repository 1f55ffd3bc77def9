/*
 * Sets up the practice platform and connects its parts. `Open` builds players, rooms, services,
 * other modules and finally servers from the world's text, and `Clear` takes them down, beginning
 * with the servers. Both run through `loop.Run`. Rooms and servers report to the hub, which passes
 * events on to all modules with `Tell`, while prizes go to whichever of the `putInto...` and
 * `putOnWaitingList` functions is set.
 */
#include "practice/Hub.h"

#include <cstdio>
#include <cstdlib>
#include <random>

#include "net/records/PrizeCode.h"

namespace practice {
namespace {

constexpr std::size_t kMostHeard = 4000;

}

Hub::Hub(const Options& options) : m_options(options) {
    loop.Run([this] {
        try {
            Open();
        } catch (...) {
            // The destructor doesn't run for an object whose constructor throws, so whatever
            // `Open` has built so far is taken down here.
            Clear();
            throw;
        }
    });
}

Hub::~Hub() {
    loop.Run([this] { Clear(); });
}

void Hub::Clear() {
    servers.clear();  // before the rooms and modules, which the connections use
    rooms.clear();
    exchange.Clear();
    // These are plain pointers to services that `m_modules` owns, so they go first.
    m_services.clear();
    m_modules.clear();
    calendar.CancelAll();
    loop.CancelAll();  // cancels the timers that rooms and modules have left
}

void Hub::Open() {
    world = World::FromText(m_options.world.empty() ? World::Shipped() : m_options.world, m_options.changes);
    // The variable counts only if the world has no valid date of its own. If neither gives one,
    // `Calendar::Begin` takes the present time.
    if (const char* const start = std::getenv("SORVANTA_START"); start && !world.start.IsValid()) world.start.TryParse(start);
    calendar.Begin(world.start);
    // The seed comes from the options, else from the world, else from the variable, else from
    // `NewKey`. A value of 0 means unset at each step, which includes a variable that doesn't
    // start with a number. A drawn seed is printed so that the run can be repeated.
    if (m_options.seed) world.seed = m_options.seed;
    if (const char* const seed = std::getenv("SORVANTA_SEED"); seed && !world.seed)
        world.seed = static_cast<std::uint32_t>(std::strtoul(seed, nullptr, 10));
    if (!world.seed) Complain("SORVANTA_SEED=" + std::to_string(world.seed = NewKey()) + " repeats this platform's chance");
    // Rooms and modules are made after this, so whatever they draw already depends on the seed.
    random = Velkor::Random(world.seed);
    for (const Account& account : world.accounts) AddPlayer(account);
    for (const Game& game : world.games) {
        const auto kind = Room::Kind::All().find(game.room);
        if (kind == Room::Kind::All().end()) throw std::runtime_error("no kind of room is called \"" + game.room + "\"");
        // The key is the theme's name alone, so names must differ across all games, not just
        // within one.
        for (const Theme& theme : game.themes) rooms[theme.name] = kind->second(*this, game, theme);
    }
    for (const auto& [type, make] : Service::Kind::All()) {
        auto service = make(*this, type);
        // The pointer is taken before the move below, which leaves `service` empty.
        m_services[type] = service.get();
        m_modules.push_back(std::move(service));
    }
    for (const auto& [name, make] : Module::Kind::All()) m_modules.push_back(make(*this));
    // Modules hear this only when all of them exist, so each can look up the others.
    Tell(&Module::OnOpened);
    // An empty time span is midnight. That moment of the current day is never in the future, so
    // the first call comes at the next midnight.
    calendar.Daily({}, [this] { Tell(&Module::OnNewDay); });
    // Servers come last, so that no connection can meet a platform without its rooms and modules.
    for (const auto& [name, make] : Server::Kind::All()) {
        const auto port = m_options.ports.find(name);
        servers[name] = std::make_unique<Server>(*this, name, make, port == m_options.ports.end() ? 0 : port->second);
    }
}

Player& Hub::AddPlayer(Account account) {
    // The size is read before the new entry is made: the first account without an id gets 1001 if
    // it is the first of all, but 1003 if two others precede it.
    if (!account.id) account.id = 1001 + static_cast<std::uint32_t>(m_players.size());
    if (account.nickname.empty()) account.nickname = Velkor::WidenString(account.name);
    // Creates an empty entry for a new name, so a pointer that is already set means that the name
    // is taken.
    auto& player = m_players[account.name];
    if (player) throw std::runtime_error("two accounts are called \"" + account.name + "\"");
    player = std::make_unique<Player>(*this, std::move(account));
    return *player;
}

Player* Hub::FindPlayer(const std::string& name) const {
    const auto found = m_players.find(name);
    return found == m_players.end() ? nullptr : found->second.get();
}

Player& Hub::GetPlayer(const std::string& name) const {
    if (Player* const player = FindPlayer(name)) return *player;
    throw std::out_of_range("nobody is called \"" + name + "\"");
}

Player* Hub::FindPlayer(const std::function<bool(const Player&)>& fits) const {
    for (const auto& [name, player] : m_players) {
        if (fits(*player)) return player.get();
    }
    return nullptr;
}

std::vector<Player*> Hub::Online() const {
    std::vector<Player*> online;
    for (const auto& [name, player] : m_players) {
        if (player->IsOnline()) online.push_back(player.get());
    }
    return online;
}

// Uses a generator apart from `random`, so that drawing keys doesn't change the sequence that a
// seed repeats. Each thread has its own, which needs no lock. The range begins at 1 because 0
// stands for a missing seed in `Open`.
std::uint32_t Hub::NewKey() {
    static thread_local std::mt19937 random(std::random_device{}());
    return std::uniform_int_distribution<std::uint32_t>(1)(random);
}

Room* Hub::FindRoom(const std::string& theme) const {
    const auto found = rooms.find(theme);
    return found == rooms.end() ? nullptr : found->second.get();
}

Room* Hub::FindRoom(const std::function<bool(const Room&)>& fits) const {
    for (const auto& [theme, room] : rooms) {
        if (fits(*room)) return room.get();
    }
    return nullptr;
}

Room& Hub::GetRoom(const std::string& theme) const {
    if (Room* const room = FindRoom(theme)) return *room;
    throw std::out_of_range("no room is called \"" + theme + "\"");
}

const Game* Hub::FindGame(const std::string& name) const {
    for (const Game& game : world.games) {
        if (game.name == name) return &game;
    }
    return nullptr;
}

Service* Hub::FindService(Pv2::ServiceType type) const {
    const auto found = m_services.find(type);
    return found == m_services.end() ? nullptr : found->second;
}

// Throws for an unknown name, unlike the other `Find` methods, which return null.
Server& Hub::FindServer(const std::string& name) const {
    const auto found = servers.find(name);
    if (found == servers.end()) throw std::out_of_range("no server is called \"" + name + "\"");
    return *found->second;
}

void Hub::ReportRound(Player& player, const Room& room, std::uint32_t stake, std::int64_t money, const std::string& hand) {
    ReportRound({player, room.GetTheme().id, stake, money, hand});
}

void Hub::ReportRound(const Round& round) {
    Tell([&](Module& module) { module.OnRound(round); });
}

void Hub::Broadcast(const std::wstring& text, std::uint32_t colour) {
    Tell([&](Module& module) { module.OnBroadcast(text, colour); });
}

void Hub::Forward(Velkor::TimeSpan span) {
    // `OnNewDay` runs on the way, once for each midnight passed, and `OnPutForward` once at the
    // end. Three days forward from noon give three calls of the first and one of the second.
    calendar.Forward(span);
    Tell(&Module::OnPutForward);
}

// Modules are told in the order in which `Open` made them, services first.
void Hub::Tell(const std::function<void(Module&)>& tell) const {
    for (const auto& module : m_modules) tell(*module);
}

// The mall is asked first, whatever the way. Then a prize given at once is paid out as money or
// diamonds, or put into the depot. A prize that the depot turns down, one with another kind of
// code, and one that isn't given at once all go to the waiting list. If that isn't set either, the
// prize is only reported on stderr.
void Hub::Give(Player& player, const Prize& prize, Prize::Way way) {
    if (putIntoMall && putIntoMall(player, prize)) return;
    const Pv2::PrizeCode code(prize.code);
    if (way == Prize::AtOnce) {
        if (code.IsMoney()) return player.Pay(prize.amount);
        if (code.IsDiamond()) return player.Pay(prize.amount, Pv2::CurrencyType::Diamond);
        if (code.IsVitem() && putIntoDepot && putIntoDepot(player, code.GetVitemId(), prize.amount)) return;
    }
    if (!putOnWaitingList) return Complain("no service keeps prize " + prize.code + " for " + player.account.name);
    putOnWaitingList(player, prize);
}

web::Answer Hub::AnswerPage(const web::Request& request) {
    // A registered page wins over a file with the same path.
    if (const auto* const page = web::Page::Find(pages, request.path)) return (*page)(*this, request);
    return web::FileAnswer(m_options.files, request.path);
}

void Hub::Hear(const std::string& server, const std::string& user, Heard::Way way, const Message& message) {
    Heard heard{server, user, way, message};
    if (Link::IsLoginRecord(message.type)) heard.message.isSecret = true;
    // The content is dropped from the copy before it is printed or stored, so neither the output
    // nor `m_heard` contains it.
    if (heard.message.isSecret) heard.message.content.clear();
    if (m_options.print) {
        Print(heard);
        // Output to a pipe or file is buffered in blocks, so without the flush, lines would appear
        // late.
        std::fflush(stdout);
    }
    // At 4000 messages the oldest 2000 go at once, so this is needed only once in 2000 messages.
    // Positions in `m_heard` shift when it happens.
    if (m_heard.size() >= kMostHeard) m_heard.erase(m_heard.begin(), m_heard.begin() + kMostHeard / 2);
    m_heard.push_back(std::move(heard));
}

void Hub::Print(const Heard& heard) const {
    if (heard.server == "web") {
        std::printf("web <- %s\n", heard.user.c_str());
        return;
    }
    std::printf("%s %s %s %u", heard.server.c_str(), heard.way == Heard::Received ? "<-" : "->", heard.user.c_str(), heard.message.type);
    constexpr std::size_t kShown = 24;
    const Bytes& content = heard.message.content;
    if (!heard.message.isSecret) std::printf(", %zu bytes", content.size());
    // Content of 30 bytes shows its first 24, followed by dots. Secret content is empty by now, so
    // nothing is printed for it here.
    for (std::size_t i = 0; i < std::min(content.size(), kShown); ++i) std::printf(" %02x", content[i]);
    std::puts(content.size() > kShown ? " ..." : "");
}

void Hub::Complain(const std::string& text) const { std::fprintf(stderr, "practice: %s\n", text.c_str()); }

}

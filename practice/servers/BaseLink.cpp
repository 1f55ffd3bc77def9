/*
 * Serves a signed-in player's connection to the base server. `OnLogin` checks the key and sets
 * `m_player`; the game profile command then registers the connection as the player's `base`, and
 * the other commands are accepted only while it is. `OnCommand` finds the handler by command type
 * in `kCommands`. Handlers answer directly or pass the command on to a room, a service or the
 * exchange. Leaving goes through `OnLogout` when the client asks for it, and through `OnGone`
 * otherwise.
 */
#include "net/link/LinkCommands.h"
#include "net/records/BaseRecords.h"
#include "practice/Hub.h"
#include "practice/wire/Parts.h"

namespace practice {
namespace {

enum Denial : std::uint8_t { kUnknownUser = 2, kWrongKey = 5 };

/// The base server's connection to one player. It lasts for the whole session and carries the commands of all games and services.
class BaseLink : public Link {
public:
    using Link::Link;

    // When the platform ends, it destroys the connections without calling `OnGone`. A table that ends later may still pay the player, and
    // must not use a destroyed connection.
    ~BaseLink() override {
        // The player may be registered with a different connection by now, and that pointer must
        // stay.
        if (m_player && m_player->base == this) m_player->base = nullptr;
    }

private:
    using Handler = void (BaseLink::*)(Velkor::MemoryReader);
    static const std::map<std::uint8_t, Handler> kCommands;

    std::uint8_t OnLogin(LoginRecord& login) override {
        Player* const player = m_hub.FindPlayer(login.account);
        if (!player) return kUnknownUser;
        // A key of 0 is refused even if the player's own key is 0, so a player without a key can't
        // be entered this way.
        if (!login.key || login.key != player->baseKey) return kWrongKey;
        login.key = Hub::NewKey();
        // Set only once the login is granted. `OnHeard`, `OnGone` and the destructor therefore
        // check it for null, while the command handlers rely on a granted login.
        m_player = player;
        return LoginRecord::kGranted;
    }

    void OnCommand(const Message& message) override {
        const auto handler = kCommands.find(message.type);
        if (handler == kCommands.end()) throw std::runtime_error("unknown");
        // The game profile is the exception because its handler is the one that registers the
        // connection. If another connection takes the player over, commands that still arrive here
        // are rejected.
        if (message.type != Pv2::U2B_GAME_PROFILE && m_player->base != this) throw std::runtime_error("not registered");
        (this->*handler->second)(message.Read());
    }

    void OnHeard() override {
        if (!m_player || m_player->base != this) return;
        for (const auto& seat : m_player->Seats()) seat->room.OnHeard(*seat);
    }

    void OnGone() override {
        if (m_player) m_player->SignOut(*this);
    }

    void OnGameProfile(Velkor::MemoryReader in) {
        // The profile is read, but its contents aren't used; the arrival of the command is what
        // signs the player in.
        in.ReadObject<Pv2::GameProfile>();
        m_player->SignIn(*this);
    }

    void OnLogout(Velkor::MemoryReader) {
        // The seats are given up first, while this connection is still registered for the player,
        // and the connection is closed last.
        m_player->LeaveAll();
        m_player->SignOut(*this);
        Close();
    }

    void OnFindThemes(Velkor::MemoryReader in) {
        const std::string name = in.ReadString();
        const Game* const game = m_hub.FindGame(name);
        std::vector<Pv2::ThemeInfo> themes;
        if (game) {
            // The room is used without a check, so each theme of a game must have a room.
            for (const Theme& theme : game->themes) themes.push_back(m_hub.FindRoom(theme.name)->Info());
        }
        // An unknown game still gets an answer: an empty list, with 1 as the number of themes per
        // part. All parts of one answer share a serial number, and the first search gets 1.
        SendParts(Pv2::B2U_FOUND_THEMES, ++m_serial, themes, game ? game->themesPerPart : 1, name,
                  [this](const Message& part) { Send(part); });
    }

    void OnJoin(Velkor::MemoryReader in) {
        const auto request = in.ReadObject<Pv2::RequestJoinGame>();
        m_player->Join(m_hub.FindRoom(request.themeName), request.themeName);
    }

    // The base server's own address leads to the first room of the world's first game.
    void OnJoinByIp(Velkor::MemoryReader in) {
        const auto request = in.ReadObject<Pv2::RequestJoinGameByIp>();
        const std::vector<Game>& games = m_hub.world.games;
        const bool isHere = request.server == "127.0.0.1:" + std::to_string(m_server.Port()) && !games.empty() && !games[0].themes.empty();
        Room* const room = isHere ? m_hub.FindRoom(games[0].themes[0].name) : nullptr;
        // For any other address the room is null, and `Join` gets the requested address in place
        // of a theme name.
        m_player->Join(room, room ? room->GetTheme().name : request.server);
    }

    void OnLeave(Velkor::MemoryReader in) { m_player->Leave(in.ReadObject<Pv2::RequestLeaveGame>().gameIndex); }

    void OnGameCommand(Velkor::MemoryReader in) {
        Seat* const seat = m_player->FindSeat(in.ReadUint32());
        // A command for a seat that the player doesn't have is dropped without an answer.
        if (seat) seat->room.OnCommand(*seat, in.ReadObject<Message>());
    }

    void OnPassCommandToGame(Velkor::MemoryReader in) {
        Seat* const seat = m_player->FindSeat(in.ReadUint32());
        if (!seat) return;
        const auto command = in.ReadObject<Message>();
        // The exchange sees the command first, and the room gets it only if the exchange returns
        // false.
        if (!m_hub.exchange.OnPassCommand(*seat, command)) seat->room.OnPassCommand(*seat, command);
    }

    void OnServiceCommand(Velkor::MemoryReader in) {
        // The service type comes before the command in the data. It is read in a statement of its
        // own because the order in which a call's arguments are evaluated isn't fixed.
        const auto service = static_cast<Pv2::ServiceType>(in.ReadUint32());
        m_hub.exchange.OnCommand(*m_player, service, in.ReadObject<Message>());
    }

    void OnPassCommandToService(Velkor::MemoryReader in) {
        Service* const service = m_hub.FindService(static_cast<Pv2::ServiceType>(in.ReadUint32()));
        if (service) service->OnPassCommand(*m_player, in.ReadObject<Message>());
    }

    void OnExchange(Velkor::MemoryReader in) {
        const auto request = in.ReadObject<Pv2::RequestExchangeCurrency>();
        Pv2::ExchangeReply reply;
        reply.themeId = request.themeId;
        // The client gets 0 for a successful exchange and 1 for a failed one.
        reply.result = m_player->Exchange(request.source, request.target, request.amount) ? 0 : 1;
        Send(Message::Of(Pv2::B2U_EXCHANGE_REPLY, reply));
    }

    void OnCareerStats(Velkor::MemoryReader in) {
        Pv2::ReplyCareerStatsContent reply;
        reply.gameName = in.ReadString();
        const Game* const game = m_hub.FindGame(reply.gameName);
        reply.type = game ? 0 : 1;
        // The first theme's room answers for the whole game. A game without themes is still
        // reported as known, with type 0, but without data.
        if (game && !game->themes.empty()) {
            const Bytes career = m_hub.GetRoom(game->themes.front().name).CareerReply(*m_player);
            reply.data = Velkor::SharedBuffer(career.data(), career.size());
        }
        Send(Message::Of(Pv2::B2U_REPLY_CAREER_STATS, reply));
    }

    void OnLcEncode(Velkor::MemoryReader in) {
        const auto request = in.ReadObject<Pv2::LcEncodeRequest>();
        // A refusal with the value 0 counts as granted, but the login code is empty.
        const auto refusal = m_hub.faults.TakeRefusal("base", User(), Pv2::B2U_REPLY_LC_ENCODE);
        // The login code is requested only if there is no refusal. Modules are likewise told only
        // about codes that were really given.
        Pv2::LcEncodeReply reply{0, request.kind, request.isWebFrame != 0, refusal ? "" : m_player->LoginCode()};
        if (refusal)
            reply.result = static_cast<decltype(reply.result)>(*refusal);
        else
            m_hub.Tell([this](Module& module) { module.OnLoginCodeGiven(*m_player); });
        Send(Message::Of(Pv2::B2U_REPLY_LC_ENCODE, reply).Secret());
    }

    void OnDepositValue(Velkor::MemoryReader) { Send(Message::Of(Pv2::B2U_DEPOSIT_VALUE, m_player->account.deposit)); }
    void OnLoginCount(Velkor::MemoryReader) { Send(Message::Of(Pv2::B2U_LOGIN_COUNT, m_player->account.logins)); }
    // Accepts a command without answering it. If the command were missing from `kCommands`,
    // `OnCommand` would throw.
    void OnNothing(Velkor::MemoryReader) {}

    Player* m_player = nullptr;
    std::uint32_t m_serial = 0;
};

// A new command needs an entry here as well as a handler, because types that aren't listed are
// rejected as unknown.
const std::map<std::uint8_t, BaseLink::Handler> BaseLink::kCommands = {
    {Pv2::U2B_FIND_THEMES, &BaseLink::OnFindThemes},
    {Pv2::U2B_REQUEST_JOIN_GAME, &BaseLink::OnJoin},
    {Pv2::U2B_REQUEST_LEAVE_GAME, &BaseLink::OnLeave},
    {Pv2::U2B_LOGOUT, &BaseLink::OnLogout},
    {Pv2::U2B_GAME_PROFILE, &BaseLink::OnGameProfile},
    {Pv2::U2B_EXCHANGE_CURRENCY, &BaseLink::OnExchange},
    {Pv2::U2B_QUERY_CAREER_STATS, &BaseLink::OnCareerStats},
    {Pv2::U2B_REQUEST_JOIN_GAME_BY_IP, &BaseLink::OnJoinByIp},
    {Pv2::U2B_QUERY_DEPOSIT_RELATIVE_STATS, &BaseLink::OnNothing},
    {Pv2::U2B_QUERY_LC_ENCODE, &BaseLink::OnLcEncode},
    {Pv2::U2B_QUERY_DEPOSIT_VALUE, &BaseLink::OnDepositValue},
    {Pv2::U2B_QUERY_LOGIN_COUNT, &BaseLink::OnLoginCount},
    {Pv2::U2B_GAME_COMMAND, &BaseLink::OnGameCommand},
    {Pv2::U2B_PASS_COMMAND_TO_GAME, &BaseLink::OnPassCommandToGame},
    {Pv2::U2B_SERVICE_COMMAND, &BaseLink::OnServiceCommand},
    {Pv2::U2B_PASS_COMMAND_TO_SERVICE, &BaseLink::OnPassCommandToService},
};

const Server::Kind s_kind = Server::Kind::Of<BaseLink>("base");

}
}

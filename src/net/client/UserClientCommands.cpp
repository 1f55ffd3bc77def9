// The part of UserClient that handles the base server's commands.
#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "net/Translate.h"
#include "net/chat/ChatClient.h"
#include "net/chat/ChatroomModel.h"
#include "net/client/GameClientImpl.h"
#include "net/client/RouletteHook.h"
#include "net/client/ServiceClientImpl.h"
#include "net/client/UserClientImpl.h"
#include "net/link/RedirectCommand.h"

namespace Pv2 {
namespace {

// Derives the record to read from a handler's signature, so that the table below needs to name
// only the handler. PermitJoinGame takes a `const PermitJoinGameContent&`, from which decay_t
// makes PermitJoinGameContent; the std::uint32_t of OnDepositValue stays as it is.
template <class T>
struct RecordOf;
template <class R>
struct RecordOf<void (UserClient::*)(R)> {
    using Type = std::decay_t<R>;
};

// Types of the commands inside a pass command. From a game, other numbers go to the handlers
// registered with the game client; from a service, only PASS_SERVICE_EVENTS is accepted.
enum PassCommandType : std::uint8_t { PASS_SERVICE_EVENTS = 0, PASS_EXPEL = 1, PASS_CHATROOM = 10, PASS_ROULETTE = 11 };

void WarnUnknownPassCommand(const Command& command) {
    Velkor::Trace::Report("WARNING", "OnPassCommandFromService", "Unknown command Type").Info("  Command type %d", command.Type());
}

}

/// A command and its handler. Its content is read on the socket thread; if that is too short, an exception closes the link to the base
/// server. The content of a wrapped command is read later, on the worker thread.
struct UserClient::Incoming {
    std::uint8_t command;
    // A plain function pointer, so the lambdas in the table can't capture anything and get the
    // client as an argument.
    void (*handle)(UserClient& client, const Command& command, const char* name);
    const char* name = "";  // name of the handler's job on the worker thread; empty if it has none, or names its jobs itself

    /// Reads the record and handles it at once.
    template <auto Handler>
    static void Now(UserClient& client, const Command& command, const char*) {
        (client.*Handler)(command.ReadContent<typename RecordOf<decltype(Handler)>::Type>());
    }
    /// Reads the record, and lets the worker thread handle it.
    template <auto Handler>
    static void Later(UserClient& client, const Command& command, const char* name) {
        auto record = command.ReadContent<typename RecordOf<decltype(Handler)>::Type>();
        // The job owns its record, because `command` is gone once OnCommand returns. It holds the
        // client only by reference, so the client must outlive its queued jobs.
        client.SubmitWork(name, [&client, record = std::move(record)] { (client.*Handler)(record); });
    }
    /// The same for a command that is wrapped together with its game index or service type.
    template <class Number, void (UserClient::*Handler)(Number, const Command&)>
    static void Forward(UserClient& client, const Command& command, const char* name) {
        // InputRedirectCommand fills in the number and returns the inner command. The cast to
        // Number then makes it the game index or the service type that Handler takes.
        std::uint32_t number = 0;
        Command inner = InputRedirectCommand(command, number);
        client.SubmitWork(name, [&client, number, inner = std::move(inner)] { (client.*Handler)(static_cast<Number>(number), inner); });
    }
    // For a command that is known but has no effect. Without such a row OnCommand would report it
    // as unknown.
    static void Ignore(UserClient&, const Command&, const char*) {}

    static const Incoming kAll[];
};

// OnCommand searches this table from the top and takes the first match. The choice between Now and
// Later also decides the order of effects: jobs run one after another on the worker thread, but a
// Now handler runs at once and may overtake the job of a command that came earlier.
const UserClient::Incoming UserClient::Incoming::kAll[] = {
    {B2U_FOUND_THEMES, [](UserClient& client, const Command& command, const char*) { client.OnThemes(command); }},
    {B2U_PERMIT_JOIN_GAME, Later<&UserClient::PermitJoinGame>, "UserClient::PermitJoinGame"},
    {B2U_PERMIT_LEAVE_GAME,
     [](UserClient& client, const Command& command, const char* name) {
         // The command remembers how far it has been read, so the refill result is whatever
         // follows the leave content. The two reads must keep this order. The refill is stored at
         // once, before the worker thread removes the game.
         const auto content = command.ReadContent<PermitLeaveGameContent>();
         client.StoreRefill(command.ReadContent<DailyRefillResult>(), {"OnCommand B2U_PERMIT_LEAVE_GAME refill info does not take!!!!"});
         client.SubmitWork(name, [&client, content] { client.PermitLeaveGame(content); });
     },
     "UserClient::PermitLeaveGame"},
    {B2U_GAME_DISCONNECT, Later<&UserClient::DoGameDisconnect>, "UserClient::DoGameDisconnect"},
    {B2U_SERVICE_STATE, Now<&UserClient::OnServiceChangeState>},
    {B2U_KICKED_BY_ADMIN,
     [](UserClient& client, const Command&, const char* name) { client.SubmitWork(name, [&client] { client.OnKickedByAdmin(); }); },
     "UserClient::OnKickedByAdmin"},
    {B2U_USER_INFO, [](UserClient& client, const Command& command, const char*) { client.OnUserInfo(command); }},
    {B2U_CURRENCY_SETTING, Now<&UserClient::UpdateCurrencySetting>},
    {B2U_MONEY, [](UserClient& client, const Command& command, const char*) { client.OnMoney(command); }},
    {B2U_EXCHANGE_REPLY, Later<&UserClient::OnGameCommandByThemeId>, "UserClient::OnGameCommandByThemeId"},
    {B2U_SERVICE_ANNOUNCE,
     [](UserClient& client, const Command& command, const char*) {
         // The service is a single byte in front of the announcement, so it must be read first.
         const auto service = static_cast<ServiceType>(command.ReadContent<std::uint8_t>());
         client.ReceiveServiceAnnounce(service, command.ReadContent<AnnounceContent>());
     }},
    {B2U_RESEND_THEMES, [](UserClient& client, const Command&, const char*) { client.ResendThemes(); }},
    {B2U_REPLY_CAREER_STATS, Later<&UserClient::ReplyCareerStats>, "UserClient::ReplyCareerStats"},
    {B2U_USER_STATUS,
     [](UserClient& client, const Command& command, const char*) {
         // Both records are read before either job is submitted. If the payload is too short for
         // the second one, the exception therefore comes before anything has been updated.
         const auto status = command.ReadContent<UserStatus>();
         const auto recharge = command.ReadContent<ContestRecharge>();
         client.SubmitWork("UserClient::UpdateUserStatus", [&client, status] { client.UpdateUserStatus(status); });
         client.SubmitWork("UserClient::UpdateContestRecharge", [&client, recharge] { client.UpdateContestRecharge(recharge); });
     }},
    {B2U_NOTIFY_LEAVE_GAME, Later<&UserClient::NotifyLeaveGame>, "UserClient::NotifyLeaveGame"},
    {B2U_GAME_PROCLAIM, Now<&UserClient::ReceiveGameProclaim>},
    {B2U_REPLY_LC_ENCODE, Now<&UserClient::OnLcEncodeReply>},
    {B2U_IGNORED, Ignore},
    {B2U_DEPOSIT_VALUE, Now<&UserClient::OnDepositValue>},
    {B2U_LOGIN_COUNT, Now<&UserClient::OnLoginCount>},
    {B2U_GAME_COMMAND, Forward<std::uint32_t, &UserClient::OnGameCommand>, "UserClient::OnGameCommand"},
    {B2U_PASS_COMMAND_FROM_GAME, Forward<std::uint32_t, &UserClient::OnPassCommandFromGame>, "UserClient::OnPassCommand"},
    {B2U_SERVICE_COMMAND, Forward<ServiceType, &UserClient::OnServiceCommand>, "UserClient::OnServiceCommand"},
    {B2U_PASS_COMMAND_FROM_SERVICE, Forward<ServiceType, &UserClient::OnPassCommandFromService>, "UserClient::OnPassCommandFromService"},
};

void UserClient::OnCommand(std::uint8_t command, std::span<const std::uint8_t> payload) {
    // Set before the search, so that an unknown command also counts as activity.
    m_busyAt = Velkor::TickClock::Now();
    for (const Incoming& row : Incoming::kAll) {
        // The Command is a temporary that lives until `handle` returns. Handlers that work later
        // must take what they need by value.
        if (row.command == command) return row.handle(*this, Command(command, payload.data(), payload.size()), row.name);
    }
    Velkor::Trace::Report("WARNING", "OnCommand", "Unknown command").Info("  commandType: %u, length: %u", command, payload.size());
}

// Rooms.

void UserClient::OnThemes(const Command& command) {
    // Until Receive returns true, nothing is stored and the callbacks hear nothing.
    if (!m_themeReceiver.Receive(command)) return;
    std::vector<ThemeInfo> themes;
    m_themeReceiver.AssignTo(themes);
    if (!themes.empty()) m_themeReceiver.ExpectNewer();
    const std::string gameName = m_themeReceiver.GetTrailer();
    // Stored before the callbacks are told, so that ResendThemes can repeat the list. An empty
    // list is stored and told, too, but doesn't lead to ExpectNewer.
    m_themes.InsertOrUpdate(gameName, themes);
    Tell([&](IUserClientCallbacks& callbacks) { callbacks.OnFoundThemes(gameName, themes); });
}

void UserClient::ResendThemes() {
    // Goes through a snapshot, so the lists may change while the callbacks run.
    for (const auto& [gameName, themes] : m_themes.GetPairsSnapshot()) {
        Tell([&](IUserClientCallbacks& callbacks) { callbacks.OnFoundThemes(gameName, themes); });
    }
}

// Handles the answer to a join, whether granted or refused. The waiting game client is taken out
// of m_pendingJoins, put into the slot of its game index if the join succeeded, and then told the
// result. Until then it can't be found by index, so commands for the room would not reach it.
void UserClient::PermitJoinGame(const PermitJoinGameContent& content) {
    Velkor::Trace::WriteInfo("PermitJoinGame  themeName: %s, result: %s", content.themeName, Translate(content.result));
    const bool joined = content.result == USER_JOIN_GAME_SUCCESS;
    // The index comes from the server and is used below to access m_games, so it must be checked
    // first. A refusal doesn't use its index and passes unchecked.
    if (joined && content.gameIndex >= kGameSlots) {  // doesn't count as an answer: the join fails when its time is up
        Velkor::Trace::Report("WARNING", "PermitJoinGame", "Invalid game index")
            .Info("  gameIndex: %u, themeName: %s", content.gameIndex, content.themeName);
        return;
    }
    const auto game = TakePendingJoin(content.themeName);
    if (!game) {
        Velkor::Trace::Report("WARNING", "PermitJoinGame", "No game client waits for this").Info("  themeName: %s", content.themeName);
        // The answer comes too late. Leave the room, or the player would sit in it without knowing.
        const bool isTaken = joined && m_games[content.gameIndex].Share();
        // If the slot is taken, the index belongs to a room that another game client is already
        // in, for example when an answer comes twice. Leaving would then end that client's game.
        if (joined && !isTaken) LeaveGame(content.gameIndex, static_cast<std::uint32_t>(UserDisconnectReason::LeaveGameRequest));
        return;
    }
    // Fill the slot before telling the game, so that it can be found by its index as soon as it
    // counts as joined.
    if (joined) m_games[content.gameIndex] = game;
    game->OnJoinedGame(content);
}

/// Takes the game client that an answer is for: one that is joining this theme, or else one that is joining by address and doesn't know the
/// theme's name. An answer names only the theme. If several clients match, the room may accept only the first join. So the first answer
/// goes to the oldest client whose Leave hasn't been called.
std::shared_ptr<GameClient> UserClient::TakePendingJoin(const std::string& themeName) {
    // The lowest rank wins: 0 is a client that waits for this theme, 1 one that has given up on
    // it, 2 and 3 are the same for joins by address, and 4 doesn't match. If the list holds a
    // given-up client for the theme, a waiting one and one that joins by address, their ranks are
    // 1, 0 and 2: the first answer goes to the second client, the next answer to the first.
    enum { kWaits, kGivenUp, kByAddress = 2, kOther = 4 };
    const auto rank = [&](const std::shared_ptr<GameClient>& game) {
        // The plus sign turns the enumerator into an int, because both returns of the lambda must
        // have the same type.
        if (!game->IsJoinedByAddress() && game->GetRemoteName() != themeName) return +kOther;
        return (game->IsJoinedByAddress() ? kByAddress : 0) + (game->IsGivenUp() ? kGivenUp : kWaits);
    };
    // Held from the search to the erase, so that FailPendingJoins can't take the same client in
    // between and give it a second answer.
    std::lock_guard lock(m_gamesMutex);
    // Among equal ranks min_element returns the first, which is the oldest client only as long as
    // new joins are appended at the end. It also returns an element if none matches, hence the
    // check for kOther.
    const auto found = std::ranges::min_element(m_pendingJoins, {}, rank);
    if (found == m_pendingJoins.end() || rank(*found) == kOther) return nullptr;
    // Copy the pointer before erasing: `found` refers to the element that goes away.
    const auto game = *found;
    m_pendingJoins.erase(found);
    return game;
}

void UserClient::PermitLeaveGame(const PermitLeaveGameContent& content) {
    // A refused leave changes nothing here: the game stays in its slot and isn't told.
    if (content.rejected) {
        Velkor::Trace::Report("WARNING", "PermitLeaveGame", "Base rejected user to leave game").Info("  themeName: %s", content.themeName);
        return;
    }
    // An index out of range is treated like an empty slot.
    const auto game = content.gameIndex < kGameSlots ? m_games[content.gameIndex].Share() : nullptr;
    if (!game) {
        Velkor::Trace::Report("WARNING", "PermitLeaveGame", "Game client not existed")
            .Info("   user name %s, gameIndex: %u", GetUserName(), content.gameIndex);
        return;
    }
    // The answer itself gives no reason, so it is taken from the game: its expel reason if it has
    // one, otherwise the leave counts as the user's own request.
    const LeaveGameReason expelled = game->GetExpelReason();
    RemoveGameClient(content.gameIndex, expelled == LeaveGameReason::None ? LeaveGameReason::UserRequest : expelled);
}

void UserClient::NotifyLeaveGame(const NotifyLeaveGameContent& content) {
    // Ask for all room lists again.
    for (const auto& [gameName, themes] : m_themes.GetPairsSnapshot()) FindThemes(gameName);
    // Unlike in PermitLeaveGame, the reason comes with the message, and an expel reason noted in
    // the game isn't considered.
    RemoveGameClient(content.gameIndex, content.reason);
}

// Empties the slot before it tells the game. If a second message reports the same leave, it finds
// no game and only causes a warning, so the game isn't told twice.
void UserClient::RemoveGameClient(std::uint32_t gameIndex, LeaveGameReason reason) {
    if (gameIndex >= kGameSlots) {
        Velkor::Trace::Report("WARNING", "RemoveGameClient", "Invalid game index").Info("  gameIndex: %u", gameIndex);
    } else if (const auto game = TakeGame(gameIndex)) {
        game->OnLeftGame(reason);
    } else {
        Velkor::Trace::Report("WARNING", "RemoveGameClient", "Game client not found").Info("  gameIndex: %u", gameIndex);
    }
}

void UserClient::RemoveAllGameClients(LeaveGameReason reason) {
    for (std::uint32_t i = 0; i < kGameSlots; ++i) {
        // An empty slot is normal here and causes no warning.
        if (const auto game = TakeGame(i)) game->OnLeftGame(reason);
    }
}

/// Removes a game and returns it. If several threads do this at once, one gets the game and the others null.
std::shared_ptr<GameClient> UserClient::TakeGame(std::uint32_t gameIndex) {
    // Reading and emptying the slot must be one step, or two threads could get the same game and
    // both report its end. The lock is released on return, so callers tell the game without
    // holding it.
    std::lock_guard lock(m_gamesMutex);
    auto game = m_games[gameIndex].Share();
    m_games[gameIndex].Reset();
    return game;
}

/// Ends all games and joins, because the client is disconnected.
void UserClient::ReleaseGames() {
    for (std::uint32_t i = 0; i < kGameSlots; ++i) {
        const auto game = TakeGame(i);
        if (!game) continue;
        // This may already end the game, hence the IsLeft check that follows. Without the check
        // the game could be told twice that it was left.
        game->OnUserDisconnecting();
        if (!game->IsLeft()) game->OnLeftGame(LeaveGameReason::UserClientDisconnecting);
    }
    // Joins have no slot yet, so the loop above doesn't reach them.
    FailPendingJoins([](const GameClient&) { return true; });
}

// Answers the chosen joins with a timeout refusal made up here, which takes the same way through
// OnJoinedGame as a refusal from the server. `which` is called with m_gamesMutex locked, so it
// should only look at the game.
void UserClient::FailPendingJoins(bool (*which)(const GameClient&)) {
    std::vector<std::shared_ptr<GameClient>> failed;
    {
        std::lock_guard lock(m_gamesMutex);
        std::erase_if(m_pendingJoins, [&](const auto& game) {
            if (!which(*game)) return false;
            // Keeps the client alive after the list has dropped its pointer.
            failed.push_back(game);
            return true;
        });
    }
    // The clients are told only after the lock has been released, since OnJoinedGame may lead to
    // code that needs m_gamesMutex. They are no longer in the list, so a late answer from the
    // server can't reach them as well.
    for (const auto& game : failed) {
        PermitJoinGameContent refusal;
        refusal.result = USER_JOIN_GAME_GAME_SERVER_TIMEOUT;
        refusal.themeName = game->GetRemoteName();
        game->OnJoinedGame(refusal);
    }
}

/// Ends joins and leaves that the base server hasn't answered in time: a join counts as refused, a leave as granted.
void UserClient::GiveOverdueAnswers() {
    // Cleared before the search, not after it: if another thread sets it meanwhile, it stays set.
    m_givesAnswers = false;
    // Unanswered joins wait in m_pendingJoins, while games that are being left still sit in their
    // slots, so the two need separate passes.
    FailPendingJoins([](const GameClient& game) { return game.IsAnswerOverdue(); });
    for (std::uint32_t i = 0; i < kGameSlots; ++i) {
        const auto game = m_games[i].Share();
        if (!game || !game->IsAnswerOverdue()) continue;
        Velkor::Trace::Report("WARNING", "GiveOverdueAnswers", "Base doesn't answer the leave")
            .Info("  themeName: %s", game->GetRemoteName());
        // Takes the path of a real answer, so that an expelled game still gets its expel reason.
        PermitLeaveGame({.gameIndex = i, .themeName = game->GetRemoteName()});
    }
}

// Commands for games.

std::shared_ptr<GameClient> UserClient::FindGame(std::uint32_t gameIndex) const {
    // The caller gets shared ownership, so the game stays alive during the call even if another
    // thread empties the slot. Null stands for an empty slot as well as for an index out of range.
    auto game = gameIndex < kGameSlots ? m_games[gameIndex].Share() : nullptr;
    if (!game) Velkor::Trace::Report("WARNING", "FindGame", "Game client not found").Info("  gameIndex: %u", gameIndex);
    return game;
}

void UserClient::OnGameCommand(std::uint32_t gameIndex, const Command& command) {
    if (const auto game = FindGame(gameIndex)) game->OnCommand(command);
}

void UserClient::OnPassCommandFromGame(std::uint32_t gameIndex, const Command& command) {
    const auto game = FindGame(gameIndex);
    if (!game) return;
    // The type decides how the content is read. Chatroom and roulette commands contain a further
    // complete command, which is unwrapped before it is passed on.
    switch (command.Type()) {
        case PASS_SERVICE_EVENTS:
            OnServiceEvents(command.ReadContent<std::vector<ServiceEventPtr>>());
            break;
        case PASS_EXPEL:
            game->Expel(static_cast<LeaveGameReason>(command.ReadContent<std::uint8_t>()));
            break;
        case PASS_CHATROOM:
            // The model is null until RequireChatroomModel has been called. Commands that come
            // earlier are dropped silently; the same goes for the roulette below.
            if (const auto chatroom = game->GetChatroomModel()) chatroom->OnCommand(command.ReadContent<Command>());
            break;
        case PASS_ROULETTE:
            if (const auto roulette = game->GetRouletteModel()) RouletteHook::Get().onCommand(*roulette, command.ReadContent<Command>());
            break;
        default:
            game->OnGamePassCommand(command);
    }
}

void UserClient::OnGameCommandByThemeId(const ExchangeReply& reply) {
    // The reply names a theme but no game index. The first slot with that theme gets it, and the
    // search ends there.
    for (const auto& slot : m_games) {
        const auto game = slot.Share();
        if (game && game->GetThemeId() == reply.themeId) return game->OnCurrencyExchanged(reply);
    }
    Velkor::Trace::Report("WARNING", "OnGameCommandByThemeId", "Game client not found").Info("  ThemeId: %u", reply.themeId);
}

// Services.

void UserClient::OnServiceChangeState(const ServiceInfo& info) {
    std::shared_ptr<ServiceClient> service;
    {
        // The state is stored and the service client looked up under one lock, so that no other
        // holder of m_dataMutex can come between the two steps.
        Velkor::Mutex::UniqueLock lock(m_dataMutex);
        m_serviceStates.InsertOrUpdate(info.type, info.state);
        m_serviceClients.Find(info.type, service);
    }
    // Called without the lock, because SetState runs a handler that belongs to somebody else and
    // may call back into this client.
    if (service) service->SetState(info.state);
}

bool UserClient::IsServiceEnabled(ServiceType type) const {
    ServiceUserState state;
    // A type without a stored state counts as disabled and causes a warning.
    if (m_serviceStates.Find(type, state)) return state == ServiceUserState::Available;
    Velkor::Trace::Report("WARNING", "IsServiceEnabled", "Service type is out of range").Info("  type: %u", type);
    return false;
}

// Offers the command to several receivers in turn: the hook, then the chats if it concerns them,
// and last the service client. None of them uses it up for the others.
void UserClient::OnServiceCommand(ServiceType type, const Command& command) {
    // Each receiver gets its own copy, since a command remembers how far it has been read.
    m_serviceHook.Use(0, [&](ServiceCommandHook* hook) { hook->OnServiceCommand(type, Command(command)); });
    if (type == ServiceType::Message) OnMessageCommand(command);
    // Of the admin service's commands only types 0 and 1 go to the chats, and then to those of all
    // rooms.
    if (type == ServiceType::Admin && command.Type() < 2) {
        ForEachChat([](const GameClient&) { return true; }, [&](ChatClient& chat) { chat.OnServiceCommand(type, Command(command)); });
    }
    std::shared_ptr<ServiceClient> service;
    if (m_serviceClients.Find(type, service)) service->OnCommand(command);
}

/// Commands of the message service are for all rooms, or for the one whose theme they name.
void UserClient::OnMessageCommand(const Command& command) {
    std::uint32_t themeId = 0;
    bool all = false;
    // Reading the theme moves the position in this copy only. `command` stays unread, so each chat
    // can read the content from the start.
    const Command content = command;
    switch (command.Type()) {
        // Types 0 and 1 are for all rooms. Types 129 and 130 carry a chat line that includes its
        // theme, 131 and 132 begin with the bare theme number: a command of type 131 with the
        // number 7 reaches only rooms whose theme is 7. Other types don't concern the chats.
        case 0:
        case 1:
            all = true;
            break;
        case 129:
        case 130:
            themeId = content.ReadContent<ThemeChat>().themeId;
            break;
        case 131:
        case 132:
            themeId = content.ReadContent<std::uint32_t>();
            break;
        default:
            return;
    }
    ForEachChat([&](const GameClient& game) { return all || game.GetThemeId() == themeId; },
                [&](ChatClient& chat) { chat.OnServiceCommand(ServiceType::Message, Command(command)); });
}

// Calls `use` for the chat of each wanted game. Games whose chat hasn't been requested through
// RequireChatClient have none and are passed over, so a notice for them isn't kept for later. The
// shared pointers keep game and chat alive during the call, and m_gamesMutex isn't held here.
template <class Wanted, class Use>
void UserClient::ForEachChat(Wanted wanted, Use use) const {
    for (const auto& slot : m_games) {
        const auto game = slot.Share();
        if (!game || !wanted(*game)) continue;
        if (const auto chat = game->GetChatClientImpl()) use(*chat);
    }
}

void UserClient::OnPassCommandFromService(ServiceType, const Command& command) {
    // Events may come wrapped with a service type or with a game index; both ways end in
    // OnServiceEvents.
    if (command.Type() != PASS_SERVICE_EVENTS) return WarnUnknownPassCommand(command);
    OnServiceEvents(command.ReadContent<std::vector<ServiceEventPtr>>());
}

void UserClient::OnServiceEvents(const std::vector<ServiceEventPtr>& events) {
    for (const ServiceEventPtr& event : events) {
        // Null stands for an event whose type Deserialize didn't know. One such event makes all
        // later ones in its list null, too, so the warning is limited by TestOnce.
        if (event) {
            Tell([&](IUserClientCallbacks& callbacks) { callbacks.OnServiceEvent(event); });
        } else if (Velkor::Trace::TestOnce(__FILE__, __LINE__)) {
            Velkor::Trace::WriteWarning("Service event is NULL");
        }
    }
}

// Notices, as chat lines.

void UserClient::ReceiveServiceAnnounce(ServiceType service, const AnnounceContent& announce) {
    const ChatType type = service == ServiceType::Admin ? ChatType::AdminAnnounce : ChatType::System;
    const ThemeChat line(announce.name, announce.color, 0, type, announce.text, 0);
    const auto add = [&](ChatClient& chat) { chat.AddChatMessage(line); };
    // Scope 1 is for all rooms. For 2 and 3 the parameter is a game ID or a theme ID: scope 3 with
    // parameter 12 reaches the chats of rooms with theme 12.
    switch (announce.scope) {
        case 1:
            return ForEachChat([](const GameClient&) { return true; }, add);
        case 2:
            return ForEachChat([&](const GameClient& game) { return game.GetGameId() == announce.parameter; }, add);
        case 3:
            return ForEachChat([&](const GameClient& game) { return game.GetThemeId() == announce.parameter; }, add);
    }
    Velkor::Trace::Report("WARNING", "ReceiveServiceAnnounce", "Unknown announce scope type")
        .Info("  service: %u, scope: %u, parameter: %u", service, announce.scope, announce.parameter);
}

void UserClient::ReceiveGameProclaim(const Proclaim& proclaim) {
    const ThemeChat line(L"系統公告", proclaim.color, 0, ChatType::System, proclaim.text, 0);
    const auto add = [&](ChatClient& chat) { chat.AddChatMessage(line); };
    // The scopes are numbered differently from those in ReceiveServiceAnnounce: 0 selects by theme
    // ID and 1 by game ID, and there is none for all rooms.
    switch (proclaim.scope) {
        case 0:
            return ForEachChat([&](const GameClient& game) { return game.GetThemeId() == proclaim.parameter; }, add);
        case 1:
            return ForEachChat([&](const GameClient& game) { return game.GetGameId() == proclaim.parameter; }, add);
    }
    Velkor::Trace::Report("WARNING", "ReceiveGameProclaim", "Unknown proclaim scope type")
        .Info("  scope: %u, parameter: %u", proclaim.scope, proclaim.parameter);
}

// Answers.

void UserClient::ReplyCareerStats(const ReplyCareerStatsContent& content) {
    // Other types are dropped before the callbacks hear of them, so a query answered in this way
    // gets no reply.
    if (content.type < 0 || content.type > 3) {
        Velkor::Trace::Report("WARNING", "ReplyCareerStats", "Unknown reply career stats")
            .Info("  gameName: %s, type: %d", content.gameName, int(content.type));
        return;
    }
    CareerStats stats;
    stats.gameName = content.gameName;
    if (content.type == 0) {
        stats.result = 0;
        stats.data = content.data;
    } else {
        // Failures 1 to 3 become results 2 to 4, so type 2 is reported as 3. The callbacks are
        // told of failures as well, but without data.
        stats.result = content.type + 1;
        Velkor::Trace::Report("WARNING", "ReplyCareerStats", "Query career stats failed")
            .Info("  gameName: %s, queryResult: %d", stats.gameName, stats.result);
    }
    if (Tell([&](IUserClientCallbacks& callbacks) { callbacks.OnReplyCareerStats(stats); })) return;
    Velkor::Trace::Report("WARNING", "ReplyCareerStats", "OnReplyCareerStats() threw")
        .Info("  gameName: %s, queryResult: %d", stats.gameName, stats.result);
}

void UserClient::OnLcEncodeReply(const LcEncodeReply& reply) {
    // Unlike failed career statistics, a failed request is only logged: the callbacks aren't told.
    if (reply.result != 0) {
        Velkor::Trace::Report("WARNING", "OnLcEncodeReply", "Request web page url failes")
            .Info("   result :%d, kind : %d", reply.result, reply.kind);
        return;
    }
    // This handler is a Now row, so the callback runs on the socket thread and should return
    // quickly. The same goes for the two handlers below.
    if (Tell([&](IUserClientCallbacks& callbacks) { callbacks.OnReplyLcEncode(reply.text, reply.kind, reply.isWebFrame); })) return;
    Velkor::Trace::Report("FAIL", "OnLcEncodeReply", "IUserClientCallbacks::OnReplyLcEncode() throws")
        .Info("  username :%s, result :%d, kind : %d", GetUserName(), reply.result, reply.kind);
}

void UserClient::OnDepositValue(std::uint32_t value) {
    // A false result from Tell isn't passed on; it only leads to the report below.
    if (Tell([&](IUserClientCallbacks& callbacks) { callbacks.OnReceiveDepositValue(value); })) return;
    Velkor::Trace::Report("FAIL", "OnDepositValue", "IUserClientCallbacks::OnReceiveDepositValue() throws").Info("  result :%d", value);
}

void UserClient::OnLoginCount(std::uint32_t value) {
    if (Tell([&](IUserClientCallbacks& callbacks) { callbacks.OnReceiveLoginCount(value); })) return;
    Velkor::Trace::Report("FAIL", "OnLoginCount", "IUserClientCallbacks::OnReceiveLoginCount() throws").Info("  result :%d", value);
}

}

/*
 * Runs one stay in a game room as a state machine: from INITIAL by JOINING to JOINED or
 * JOIN_FAILED, and by LEAVING to LEFT. The changes are compare-and-exchange steps, so when threads
 * compete for one, a single thread does the work that follows. Requests go out through the user
 * client, and the answers come in at OnJoinedGame and OnLeftGame, which tell the callbacks.
 * Ordinary commands pass only in JOINED; pass commands go to handlers registered by type. Chat and
 * roulette models are made on demand and handed out with references that also keep the game client
 * alive.
 */
#include "net/client/GameClientImpl.h"

#include "core/time/TickClock.h"
#include "core/trace/Exception.h"
#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"
#include "net/Translate.h"
#include "net/chat/ChatClient.h"
#include "net/chat/ChatroomModel.h"
#include "net/client/RouletteHook.h"
#include "net/client/UserClientImpl.h"

namespace Pv2 {
namespace {

constexpr const char* kSource = "Pavona2/UserClient/GameClientImpl";
constexpr std::uint32_t kMaxContent = 2048;
constexpr std::uint32_t kThemesPerGame = 10000;
constexpr std::uint64_t kLongestWait = 15000;  // ms that the base server may take to answer a join or leave
constexpr auto kOwnRequest = static_cast<std::uint32_t>(UserDisconnectReason::LeaveGameRequest);

}

RouletteHook& RouletteHook::Get() {
    // Created at the first call; the language guarantees that this happens once even if several
    // threads arrive together.
    static RouletteHook hook;
    return hook;
}

GameClient::GameClient(std::shared_ptr<UserClient> userClient, IGameClientCallbacks* callbacks)
    : m_userClient(std::move(userClient)), m_callbacks(callbacks) {
    m_receiveLog.Link("GameClientReceiveCommands");
    m_sendLog.Link("GameClientSendCommands");
}
GameClient::~GameClient() = default;

std::shared_ptr<IUserClient> GameClient::GetParent() const { return m_userClient->GetHandle(); }

std::string GameClient::GetThemeName() const {
    Velkor::Mutex::UniqueLock lock(m_mutex);
    return m_themeName;
}

std::wstring GameClient::GetThemeTitle() const {
    Velkor::Mutex::UniqueLock lock(m_mutex);
    return m_themeTitle;
}

std::string GameClient::GetRemoteName() const {
    Velkor::Mutex::UniqueLock lock(m_mutex);
    // A join by address has no theme name until the answer brings one, so traces use the address
    // for the whole stay.
    return m_byAddress ? m_server.ToString() : m_themeName;
}

// Join and leave.

void GameClient::Join(const std::string& themeName, const ReleaseVersion& version) {
    // Must come first: it throws if a join was already started, and the name of that join then
    // stays unchanged.
    BeginJoin(Velkor::Sprintf("  themeName: %s", themeName));
    {
        Velkor::Mutex::UniqueLock lock(m_mutex);
        m_themeName = themeName;
    }
    // The user client gets a shared reference, so this object must already be owned by a
    // shared_ptr when Join is called.
    m_userClient->JoinGame(shared_from_this(), version);
}

void GameClient::Join(const Velkor::IpEndpoint& server, const ReleaseVersion& version) {
    BeginJoin(Velkor::Sprintf("  ip: %s", server.ToString()));
    {
        Velkor::Mutex::UniqueLock lock(m_mutex);
        m_server = server;
        m_byAddress = true;
    }
    m_userClient->JoinGame(shared_from_this(), version);
}

void GameClient::BeginJoin(const std::string& detail) {
    // CompareExchange takes the new state first and the expected one second, and returns the state
    // it found. Only the call that finds INITIAL goes on. No path leads back to INITIAL, so a
    // failed or finished game client can't join again.
    if (m_state.CompareExchange(STATE_JOINING, STATE_INITIAL) == STATE_INITIAL) return ExpectAnswer();
    Velkor::Trace::Report("FAIL", "Join", "A GameClient can not join more than once").Info("%s", detail);
    throw Velkor::Exception(__LINE__, kSource, "Join", "Invalid operation");
}

void GameClient::ExpectAnswer() { m_answerDue = Velkor::TickClock::Now() + kLongestWait; }
// A request made at tick 1000 is overdue from tick 16000 on.
bool GameClient::IsAnswerOverdue() const { return Velkor::TickClock::Now() >= m_answerDue; }

// Starts the waiting time again, but only if an answer is still expected. If the deadline changes
// between the read and the exchange, the exchange fails, so a deadline that was just cleared isn't
// revived.
void GameClient::AwaitAnswerAnew() {
    std::uint64_t due = m_answerDue;  // another thread may clear it at this moment, because the answer has come
    if (due != kNever) m_answerDue.compare_exchange_strong(due, Velkor::TickClock::Now() + kLongestWait);
}

// Takes the answer to a join request, whether it succeeded or not. The data of the answer is
// stored first, then the state changes, and only then are the callbacks told, so they can already
// read the title and ids and send commands.
void GameClient::OnJoinedGame(const PermitJoinGameContent& content) {
    m_answerDue = kNever;
    m_joinResult = content.result;
    m_themeId = content.themeId;
    // The theme id holds the game in its upper decimal digits: theme 120034 gives game 12.
    m_gameId = static_cast<std::uint16_t>(content.themeId / kThemesPerGame);
    {
        Velkor::Mutex::UniqueLock lock(m_mutex);
        m_themeTitle = content.themeTitle;
        // After a failure the name from the request is kept.
        if (content.result == USER_JOIN_GAME_SUCCESS) m_themeName = content.themeName;
    }
    const bool joined = content.result == USER_JOIN_GAME_SUCCESS;
    if (joined) m_gameIndex = content.gameIndex;  // before the state changes, since commands may be sent from then on
    // Changes the state only if it is still JOINING. If Leave came first, the state stays LEAVING:
    // a successful join is then followed by the leave request that Leave couldn't send yet, and
    // for a failed one there is no room to leave, so the stay ends at once.
    const State before = m_state.CompareExchange(joined ? STATE_JOINED : STATE_JOIN_FAILED, STATE_JOINING);
    // Leave was called before this answer came. The only callback that follows is OnLeft.
    if (before == STATE_LEAVING) return joined ? RequestLeave(kOwnRequest) : OnLeftGame(LeaveGameReason::UserRequest);
    // An answer that nobody waits for, such as a second one, is traced and reaches no callback.
    if (before != STATE_JOINING) {
        Velkor::Trace::Report("WARNING", "OnJoinedGame", "State is not JOINING")
            .Info("  themeName: %s, state: %u", content.themeName, before);
        return;
    }
    if (joined) {
        // If the callbacks have been detached in the meantime, leave. Otherwise the player would sit in the room without knowing it.
        if (!Call(&IGameClientCallbacks::OnJoined, "Callbacks OnJoined() throws", "  themeName: %s", content.themeName)) Leave();
        return;
    }
    // A quiet level of 2 suppresses only this trace; OnJoinFailed is still called.
    if (m_quietLevel != 2) {
        Velkor::Trace::Report("WARNING", "OnJoinedGame", "Join game failed")
            .Info("  themeName: %s, result: %s", content.themeName, Translate(content.result));
    }
    Call(&IGameClientCallbacks::OnJoinFailed, "Callbacks OnJoinFailed() throws", "  themeName: %s", content.themeName);
}

/// Calls a callback. If it throws, this is only traced. Returns false if no callbacks are attached.
template <class Callback, class... Details>
bool GameClient::Call(Callback callback, const char* failure, const char* details, const Details&... values) {
    // Stays true if the callback throws, because the assignment is then skipped. So an OnJoined
    // that throws counts as attached, and OnJoinedGame doesn't leave the room.
    bool listens = true;
    const Velkor::ExceptionCatcher<void> call([&] { listens = m_callbacks.Use(callback); });
    if (call.IsCaught()) Velkor::Trace::Report("WARNING", "GameClient", failure).Info(details, values...);
    return listens;
}

void GameClient::Leave() {
    // During a join there is no game index yet, so no request can be sent. The state alone records
    // the wish.
    if (m_state.CompareExchange(STATE_LEAVING, STATE_JOINING) == STATE_JOINING) return;  // OnJoinedGame leaves the room later
    // Tried second, so that a join which completes between the two exchanges is still found here
    // as JOINED.
    const State before = m_state.CompareExchange(STATE_LEAVING, STATE_JOINED);
    if (before == STATE_JOINED) {
        RequestLeave(kOwnRequest);
    } else if (m_expelReason == LeaveGameReason::None) {
        // Not reached after Expel has set a reason, so a Leave that follows an expulsion causes no
        // warning.
        Velkor::Trace::Report("WARNING", "Leave", "State is not JOINED, call Leave() twice.")
            .Info("  themeName: %s, state: %u", GetRemoteName(), before);
    }
}

// Leaves the room for a reason other than the player's own request. It works only from JOINED;
// unlike Leave, it doesn't mark a join that is still running.
void GameClient::Expel(LeaveGameReason reason) {
    const State before = m_state.CompareExchange(STATE_LEAVING, STATE_JOINED);
    if (before == STATE_JOINED) {
        // Stored before the request goes out, because OnLeftGame compares the reason of the answer
        // with it to see whether the leave was asked for.
        m_expelReason = reason;
        RequestLeave(static_cast<std::uint32_t>(reason));
    } else if (m_expelReason != LeaveGameReason::None) {
        Velkor::Trace::Report("WARNING", "Expel", "State is not JOINED, call Expel() twice.")
            .Info("  themeName: %s, state: %u", GetRemoteName(), before);
    }
}

// Needs the game index from a successful join, so callers make sure that the room was entered and
// that the state is already LEAVING.
void GameClient::RequestLeave(std::uint32_t reason) {
    ExpectAnswer();
    m_userClient->LeaveGame(m_gameIndex, reason);
}

// Ends a stay without asking the server. The state passes through LEAVING, so OnLeftGame treats
// this as a requested leave and doesn't warn. In states other than JOINED nothing happens.
void GameClient::OnUserDisconnecting() {
    if (m_state.CompareExchange(STATE_LEAVING, STATE_JOINED) == STATE_JOINED) OnLeftGame(LeaveGameReason::UserClientDisconnecting);
}

// Ends the stay from whatever state it is in, and calls OnLeft. Only the thread that changes the
// state to LEFT gets that far, so OnLeft is called at most once, even if an answer and a
// disconnection coincide.
void GameClient::OnLeftGame(LeaveGameReason reason) {
    const std::string name = GetRemoteName();
    State before = m_state;
    // Another thread may change the state between the read and the exchange. The loop then tries
    // again with the state it found, and ends with the state that was really replaced in `before`,
    // or with LEFT if another thread was faster.
    while (before != STATE_LEFT) {
        const State found = m_state.CompareExchange(STATE_LEFT, before);
        if (found == before) break;
        before = found;
    }
    if (before == STATE_LEFT) {
        Velkor::Trace::Report("WARNING", "OnLeftGame", "State is already LEFT").Info("  themeName: %s, leaveGameReason: %u", name, reason);
        return;
    }
    m_leaveReason = reason;

    // A leave counts as asked for if its reason is the player's request, the disconnection, or the
    // one that Expel stored. This affects only the traces; OnLeft is called in either case.
    const bool wasAsked =
        reason == LeaveGameReason::UserRequest || reason == LeaveGameReason::UserClientDisconnecting || reason == m_expelReason;
    if (!wasAsked) {
        Velkor::Trace::Report("INFO", "OnLeftGame", "User leave game before he/she requested")
            .Info("  themeName: %s, state: %u, reason: %d", name, before, reason);
    } else if (before != STATE_LEAVING) {
        Velkor::Trace::Report("WARNING", "OnLeftGame", "User request to leave, but state is not LEAVING")
            .Info("  themeName: %s, state: %u", name, before);
    }
    Call(&IGameClientCallbacks::OnLeft, "Callbacks OnLeft throws", "  themeName: %s, leaveGameReason: %u", name, reason);
}

// Commands.

void GameClient::SendCommand(const Command& command) {
    // Outside JOINED the command is dropped without a trace, and its size isn't checked either.
    if (m_state != STATE_JOINED) return;
    // A content length of 2048 is still sent; 2049 throws.
    if (command.ContentLength() > kMaxContent) {
        Velkor::Trace::Report("FAIL", "SendCommand", "Command content is too large").Info("  command: %s", command.ToString());
        throw Velkor::Exception(__LINE__, kSource, "SendCommand", "Invalid operation");
    }
    // The log text is built only if the log is open, which spares the formatting for each command
    // otherwise.
    if (m_sendLog.IsOpened()) {
        m_sendLog.Write(Velkor::Sprintf("%s, ThemeId : %d, CmdType : %d, CmdLength : %d", GetThemeTitle(), m_themeId.load(), command.Type(),
                                        command.ContentLength()));
    }
    m_userClient->SendCommandToGame(m_gameIndex, command);
}

void GameClient::OnCommand(const Command& command) {
    // Read once, so that the log and the decision below use the same state even if it changes
    // meanwhile.
    const State state = m_state;
    if (m_receiveLog.IsOpened()) {
        const std::wstring title = GetThemeTitle();
        // Written before the state is tested, so the log also shows commands that are then
        // dropped.
        m_receiveLog.Write(Velkor::Sprintf("%s, CmdType : %d, CmdLength : %d", title, command.Type(), command.ContentLength()));
        if (state != STATE_JOINED) m_receiveLog.Write(Velkor::Sprintf("%s  STATE_JOINED != m_state (%d) ", title, state));
    }
    if (state != STATE_JOINED) return;
    // An exception from the callback is caught and traced here, so that it doesn't reach the
    // thread that delivers commands.
    const Velkor::ExceptionCatcher<void> call(
        [&] { m_callbacks.Use([&](IGameClientCallbacks& callbacks) { callbacks.OnCommand(command); }); });
    if (!call.IsCaught()) return;
    Velkor::Trace::Report("FAIL", "OnCommand", "IGameClientCallbacks::OnCommand() throws")
        .Info("  themeName: %s, command: %s", GetRemoteName(), command.ToString());
}

// Unpacks a command that carries another one as its content. The outer type selects the handler,
// and the handler gets only the inner command. For a pass command of type 10 with a room line
// inside, the handler of type 10 receives a command of type 0.
void GameClient::OnGamePassCommand(const Command& command) {
    const std::uint8_t type = command.Type();
    // Declared outside the lambda for the trace below. It is still 0 there if reading the inner
    // command was what failed.
    std::uint32_t innerType = 0;
    bool found = false;
    const Velkor::ExceptionCatcher<void> call([&] {
        found = m_passCommandHandlers.Use(type, [&](const PassCommandHandler& handler) {
            const auto inner = command.ReadContent<Command>();
            innerType = inner.Type();
            handler(inner);
        });
    });
    // Tested before `found`, which stays false when the handler throws; the other order would
    // report a known type as unknown.
    if (call.IsCaught()) {
        Velkor::Trace::Report("WARNING", "OnGamePassCommand", " PassCommandHandler throws ")
            .Info("  PassCommand type : %d, subCommand type : %d ", type, innerType);
    } else if (!found) {
        Velkor::Trace::Report("WARNING", "OnGamePassCommand", "Unknown PassCommand Type").Info("  PassCommand type %d", type);
    }
}

void GameClient::CreatePassCommandHandlers(std::uint32_t type, PassCommandHandler handler) {
    // The new handler takes the place of an earlier one for the same type; this is only noted in
    // the trace.
    if (m_passCommandHandlers.Replace(type, std::move(handler))) {
        Velkor::Trace::WriteInfo(" Already have this PassCommandHandler, PassCommand Type: %u", type);
    }
}
void GameClient::RemovePassCommandHandlers(std::uint32_t type) { m_passCommandHandlers.TakeBack(type); }
void GameClient::RemoveAllPassCommandHandlers() { m_passCommandHandlers.TakeBackAll(); }

// Money.

void GameClient::ExchangeCurrency(CurrencyType source, CurrencyType target, std::int32_t amount) {
    // Checked before anything is sent. The full balance may be exchanged; one unit more throws.
    if (amount > m_userClient->GetMoney(source)) {
        throw Velkor::Exception(__LINE__, kSource, "ExchangeCurrency", "Check failed \"amount <= m_userClient->GetMoney( source )\"");
    }
    m_userClient->SendCommandToBase(Command(U2B_EXCHANGE_CURRENCY, RequestExchangeCurrency{source, target, amount, m_themeId}));
}

void GameClient::ExchangeCurrencyAll(CurrencyType source, CurrencyType target) {
    // The balance is read here and again in ExchangeCurrency, which throws if it has dropped in
    // between.
    ExchangeCurrency(source, target, m_userClient->GetMoney(source));
}

void GameClient::OnCurrencyExchanged(const ExchangeReply& reply) {
    m_callbacks.Use([&](IGameClientCallbacks& callbacks) { callbacks.OnCurrencyExchanged(reply); });
}

// Chat client, chatroom and roulette. They point back to this game client, so `Companion` makes references that keep it alive, too.

std::shared_ptr<ChatClient> GameClient::GetChatClientImpl() const {
    // Returns the plain reference, which keeps the chat client alive but not this game client.
    // GetChatClient gives the one that covers both.
    Velkor::Mutex::UniqueLock lock(m_mutex);
    return m_chatClient;
}
std::shared_ptr<IChatClient> GameClient::GetChatClient() const { return Companion(GetChatClientImpl()); }
std::shared_ptr<ChatroomModel> GameClient::GetChatroomModel() const {
    Velkor::Mutex::UniqueLock lock(m_mutex);
    return Companion(m_chatroom);
}
std::shared_ptr<RouletteModel> GameClient::GetRouletteModel() const {
    Velkor::Mutex::UniqueLock lock(m_mutex);
    return Companion(m_roulette);
}

std::shared_ptr<IChatClient> GameClient::RequireChatClient() {
    Velkor::Mutex::UniqueLock lock(m_mutex);
    // Created under the lock, so threads that call at the same time get the same object. It
    // receives raw pointers, since a shared reference back to this game client would form a cycle
    // that is never freed. The pointer to the user client stays valid because m_userClient holds a
    // reference.
    if (!m_chatClient) m_chatClient = std::make_shared<ChatClient>(m_userClient.get(), this);
    return Companion(m_chatClient);
}

std::shared_ptr<ChatroomModel> GameClient::RequireChatroomModel() {
    Velkor::Mutex::UniqueLock lock(m_mutex);
    if (!m_chatroom) m_chatroom = std::make_shared<ChatroomModel>(m_userClient.get(), this);
    return Companion(m_chatroom);
}

std::shared_ptr<RouletteModel> GameClient::RequireRouletteModel() {
    Velkor::Mutex::UniqueLock lock(m_mutex);
    // Without a registered `create` function the result is null. Nothing is stored then, so a
    // later call tries again.
    if (!m_roulette && RouletteHook::Get().create) m_roulette = RouletteHook::Get().create(m_userClient.get(), this);
    return Companion(m_roulette);
}

// Uses the aliasing constructor of shared_ptr: the result points to the companion but counts as a
// reference to this game client. The companion lives through the member that owns it, so that
// member must not be reset or replaced while such references may exist.
template <class T>
std::shared_ptr<T> GameClient::Companion(const std::shared_ptr<T>& companion) const {
    // The test matters: aliasing a null pointer would give a reference that is null and still
    // keeps the game client alive.
    return companion ? std::shared_ptr<T>(shared_from_this(), companion.get()) : nullptr;
}

// Diagnostics.

void GameClient::SetDiagnosticHandler(std::function<void(const std::vector<std::uint64_t>&)> handler) {
    // There is one slot, with key 0, so a new handler replaces the former one.
    m_diagnosticHandler.Replace(0, std::move(handler));
}

void GameClient::SendDiagnostic(std::vector<std::uint64_t>& values) { m_userClient->SendDiagnostic(m_gameIndex, values); }

void GameClient::OnReceiveDiagnostic(const std::vector<std::uint64_t>& values) {
    // Without a handler the values are ignored silently, unlike an unknown pass command, which is
    // traced.
    const Velkor::ExceptionCatcher<void> call([&] { m_diagnosticHandler.Use(0, [&](const auto& handler) { handler(values); }); });
    if (call.IsCaught()) Velkor::Trace::WriteWarning("GameClient::OnReceiveDiagnostic() throws");
}

}

#pragma once
#include <array>
#include <atomic>
#include <span>

#include "core/FiniteState.h"
#include "core/InstanceCounted.h"
#include "core/guarded/ConcurrentMap.h"
#include "core/guarded/ConcurrentSequence.h"
#include "core/guarded/InterlockedPtr.h"
#include "core/threads/WorkerThread.h"
#include "net/Command.h"
#include "net/IGameClient.h"
#include "net/IServiceClientForUser.h"
#include "net/IUserClient.h"
#include "net/SequenceCommand.h"
#include "net/client/Lent.h"
#include "net/client/ServiceEvent.h"
#include "net/link/ConnectParameters.h"
#include "net/link/DiagnosticInfo.h"
#include "net/link/LinkCommands.h"
#include "net/records/BaseRecords.h"
#include "net/records/Currency.h"
#include "net/records/ThemeInfo.h"
#include "net/records/UserRecords.h"

namespace PvMobile {
class Transmitter;
}

namespace Pv2 {

class BaseTransceiver;
class ChatClient;
class GameClient;
class LoginTransceiver;
class ServiceClient;
struct ThemeChat;

/// Receives each service command before the user client passes it on. No class implements it.
class ServiceCommandHook {
public:
    virtual ~ServiceCommandHook() = default;
    virtual void OnServiceCommand(ServiceType type, const Command& command) = 0;
};

/// The implementation of IUserClient. A socket thread drives its state machine and the links to the login server and the base server.
/// The functions of IUserClientCallbacks are called on this thread or on a worker thread.
///
/// Callers have handles (MakeHandle). When the last one is released, the client logs out and stops. The client's own games and services
/// use plain shared pointers (shared_from_this). These only keep the memory, so they don't keep the user online.
class UserClient final : public IUserClient,
                         public IUserClientConcealed,
                         public Velkor::Executable,
                         public Velkor::InstanceCounted<UserClient>,
                         public std::enable_shared_from_this<UserClient> {
public:
    static constexpr std::uint32_t kGameSlots = 8;

    enum State : std::uint32_t {
        S_INITIAL,
        S_LOGIN_CONNECTING,
        S_LOGIN_CHECK_RECONNECT,
        S_LOGIN_WAIT_RECONNECT,
        S_LOGIN_CONNECTED,
        S_LOGIN_DISCONNECTING,
        S_BASE_CONNECTING,
        S_BASE_CHECK_RECONNECT,
        S_BASE_WAIT_RECONNECT,
        S_BASE_TRANSFERING,
        S_BASE_REGISTERING,
        S_BASE_DISCONNECTING_BEFORE_TRANSFERED,
        S_BASE_CONNECTED,
        S_RESERVED,  // never entered
        S_BASE_DISCONNECTING,
        S_DISCONNECTED,
    };

    explicit UserClient(IUserClientCallbacks* callbacks);
    ~UserClient() override;

    std::shared_ptr<IUserClient> MakeHandle();  // called once, by Create

    /// Returns another reference to the handle, or a plain shared pointer while the client is being stopped. Never null.
    std::shared_ptr<IUserClient> GetHandle();

    /// Logs out and waits for the threads, even if there are still handles. For the end of the process.
    void Stop();

    // Functions of IUserClient
    void Connect(const ConnectParameters& parameters) override;
    void Disconnect() override;
    bool IsUnconnected() const override { return m_state == S_INITIAL; }
    bool IsConnecting() const override;
    bool IsConnected() const override { return m_state == S_BASE_CONNECTED; }
    bool IsDisconnecting() const override { return m_state == S_BASE_DISCONNECTING; }
    bool IsDisconnected() const override { return m_state == S_DISCONNECTED; }
    bool IsActive() const override { return !IsUnconnected() && !IsDisconnected(); }
    bool CanDelete() const override;
    ConnectParameters GetConnectParameters() const override;
    AccessDenyReason GetAccessDenyReason() const override { return m_accessDenyReason; }
    UserDisconnectReason GetDisconnectReason() const override { return m_disconnectReason; }
    UserProfile GetUserProfile() const override;
    UserStatus GetUserStatus() const override;
    ContestRecharge GetContestRecharge() const override;
    std::vector<Currency> GetUserCurrenciesCredit() const override;
    bool GetIsAlias() override;
    std::uint32_t GetAccountId() const override;
    std::string GetUserName() const override;
    std::wstring GetNickname() const override;
    std::uint32_t GetCurrencyMode() const override;
    std::int32_t GetMoney(CurrencyType type) const override;
    std::int32_t GetDiamond() const override { return GetMoney(CurrencyType::Diamond); }
    bool IsCurrency(const std::string& code) const override;
    void FindThemes(const std::string& gameName) override;
    void QueryCareerStats(const std::string& gameName) override;
    void QueryLcEncode(std::uint8_t kind, bool isWebFrame) override;
    void QueryDepositValue() override;
    void QueryLoginCount() override;
    void QueryDepositRelativeStats(const std::string& text) override;
    std::shared_ptr<IGameClient> CreateGameClient(IGameClientCallbacks* callbacks) override;
    std::shared_ptr<IServiceClientForUser> CreateServiceClient(ServiceType type) override;
    void ReleaseAllServiceClients() override { m_serviceClients.Clear(); }
    std::uint32_t GetNetworkQuality() const override;
    bool TakeDailyRefillResult(DailyRefillResult& result) override;
    void DetachCallbacks() override { m_callbacks.TakeBack(); }

    // Functions of IUserClientConcealed
    void QuietTrace(std::uint32_t level) override { m_quietLevel = level; }

    // Functions for games, services, chat and tests. Any thread may call them. Commands wait until the client is connected.
    void SendCommandToBase(Command command);
    void SendCommandToGame(std::uint32_t gameIndex, const Command& command);
    void SendPassCommandToGame(std::uint32_t gameIndex, const Command& command);
    void SendCommandToService(ServiceType type, const Command& command);
    void SendPassCommandToService(ServiceType type, const Command& command);
    void SendDiagnostic(std::uint32_t gameIndex, const std::vector<std::uint64_t>& values);
    std::uint64_t GetNumQueued() const { return m_numQueued; }  // number of commands that were ever queued for sending
    bool IsStayingConnected() const { return IsConnected() && !m_disconnectRequested; }
    bool IsServiceEnabled(ServiceType type) const;
    void JoinGame(std::shared_ptr<GameClient> game, const ReleaseVersion& version);
    void LeaveGame(std::uint32_t gameIndex, std::uint32_t reason);
    std::string GetBaseIpAddress() const;

    void AttachServiceCommandHook(ServiceCommandHook* hook) { m_serviceHook.Replace(0, hook); }
    void DetachServiceCommandHook() { m_serviceHook.TakeBack(0); }  // waits for a call in progress

private:
    enum CommandKind : std::uint32_t { ToBase = 4, ToService = 8, ToGame = 16 };

    struct CommandEntry {
        CommandKind kind = ToBase;
        std::uint32_t gameIndex = 0;
        ServiceType serviceType = ServiceType::None;
        Command command;
        bool pass = false;
    };

    /// What the base server has sent about the user. Until then, only the user name is known.
    struct UserData {
        UserProfile profile;
        std::uint32_t currencyMode = 255;
        std::uint32_t money = 0;
        UserStatus status;
        ContestRecharge recharge;
        std::vector<Currency> currencies;
        std::vector<CurrencyRefillResult::Item> refillItems;
        bool isAlias = false;
        bool refillPending = false;
        DailyRefillResult refill;
    };

    struct Incoming;  // the table of the base server's commands

    // The end of the client
    static void Destroy(std::shared_ptr<UserClient> client);
    bool Release();
    static void StopElsewhere(std::shared_ptr<UserClient> client);
    bool WaitToStop();
    bool HasThreads() const;
    bool IsOnOwnThread() const;

    void Queue(CommandEntry entry);

    // The socket thread and its state machine
    std::string GetName() override;
    int Execute() override;
    void MainProcess();
    void SendQueued();
    void DoMainProcess();
    void DoInitialState();
    void DoLoginConnecting();
    void DoLoginCheckReconnect();
    void DoLoginWaitReconnect();
    void DoLoginConnected();
    void DoLoginDisconnecting();
    void DoBaseConnecting();
    void DoBaseCheckReconnect();
    void DoBaseWaitReconnect();
    void DoBaseTransfering();
    void DoBaseRegistering();
    void DoBaseDisconnectingBeforeTransfered();
    void DoBaseConnected();
    void DoReservedState();
    void DoBaseDisconnecting();
    void DoDisconnected();
    void DoConnect() { m_connectRequested = true; }
    void DoDisconnect() { m_disconnectRequested = true; }
    void TickLinks();
    void CheckTransfer();
    template <class Link>
    void OpenLink(const std::shared_ptr<Link>& link, const ConnectParameters& parameters);
    bool AskToReconnect(State waiting);
    void DenyAndEnd(AccessDenyReason reason);
    void OnRemoteDisconnected();
    void WatchForAnswers();

    // Callbacks
    bool Tell(const std::function<void(IUserClientCallbacks&)>& call);
    void CallConnectFailed(bool& reconnect, std::uint32_t& delay);
    void CallConnected();
    void CallAccessDenied(AccessDenyReason reason);
    void CallDisconnected();
    void SubmitWork(const std::string& name, std::function<void()> function);

    // Commands of the base server, on the socket thread
    void OnCommand(std::uint8_t command, std::span<const std::uint8_t> payload);
    void OnThemes(const Command& command);
    void ResendThemes();
    void OnUserInfo(const Command& command);
    /// Stores the newest result of the daily refill, in which the platform may give the user coins. If it says that there was no refill,
    /// but TakeDailyRefillResult hasn't fetched an earlier refill yet, that one is lost, and the lines `lost` are traced.
    void StoreRefill(const DailyRefillResult& refill, std::initializer_list<const char*> lost);
    void OnMoney(const Command& command);
    void UpdateCurrencySetting(const CurrencySetting& setting);
    void OnServiceChangeState(const ServiceInfo& info);
    void ReceiveServiceAnnounce(ServiceType service, const AnnounceContent& announce);
    void ReceiveGameProclaim(const Proclaim& proclaim);
    void OnLcEncodeReply(const LcEncodeReply& reply);
    void OnDepositValue(std::uint32_t value);
    void OnLoginCount(std::uint32_t value);

    // Commands of the base server, on the worker thread
    void PermitJoinGame(const PermitJoinGameContent& content);
    void PermitLeaveGame(const PermitLeaveGameContent& content);
    void GiveOverdueAnswers();
    void NotifyLeaveGame(const NotifyLeaveGameContent& content);
    void DoGameDisconnect(std::uint32_t gameIndex) { RemoveGameClient(gameIndex, LeaveGameReason::GameLinkLost); }
    void OnKickedByAdmin() { RemoveAllGameClients(LeaveGameReason::KickedByAdmin); }
    void RemoveGameClient(std::uint32_t gameIndex, LeaveGameReason reason);
    void RemoveAllGameClients(LeaveGameReason reason);
    void OnGameCommand(std::uint32_t gameIndex, const Command& command);
    void OnPassCommandFromGame(std::uint32_t gameIndex, const Command& command);
    void OnGameCommandByThemeId(const ExchangeReply& reply);
    void OnServiceCommand(ServiceType type, const Command& command);
    void OnMessageCommand(const Command& command);
    void OnPassCommandFromService(ServiceType type, const Command& command);
    void OnServiceEvents(const std::vector<ServiceEventPtr>& events);
    void ReplyCareerStats(const ReplyCareerStatsContent& content);
    void UpdateUserStatus(const UserStatus& status);
    void UpdateContestRecharge(const ContestRecharge& recharge);

    std::shared_ptr<GameClient> FindGame(std::uint32_t gameIndex) const;  // if there is none, traces a warning and returns null
    std::shared_ptr<GameClient> TakeGame(std::uint32_t gameIndex);
    std::shared_ptr<GameClient> TakePendingJoin(const std::string& themeName);
    void ReleaseGames();
    void FailPendingJoins(bool (*which)(const GameClient&));
    template <class T>
    T Copy(T UserData::* member) const;
    template <class Wanted, class Use>
    void ForEachChat(Wanted wanted, Use use) const;

    LentObject<IUserClientCallbacks> m_callbacks;
    Lent<int, ServiceCommandHook*> m_serviceHook;
    std::weak_ptr<IUserClient> m_handle;

    // State machine
    Velkor::FiniteState<State, S_INITIAL> m_state;
    std::atomic<bool> m_connectRequested{false};
    std::atomic<bool> m_disconnectRequested{false};  // never cleared
    std::atomic<bool> m_released{false};             // the last handle has been released, or Stop was called
    std::atomic<AccessDenyReason> m_accessDenyReason{AccessDenyReason::None};
    std::atomic<UserDisconnectReason> m_disconnectReason{UserDisconnectReason::NotConnected};
    std::atomic<bool> m_disconnectedIssued{false};
    std::atomic<std::uint32_t> m_quietLevel{0};
    std::uint32_t m_retryCount = 0;     // failed connections and refused transfers to a base server, until the sign-in succeeds
    std::uint64_t m_reconnectAt = 0;    // ticks
    std::uint64_t m_registerUntil = 0;  // ticks; 0 before the first registration at the base server, and once its time is up
    std::uint64_t m_watchedAt = 0;      // ticks of the last WatchForAnswers; a gap shows that the phone has slept
    std::uint64_t m_busyAt = 0;         // ticks when the link was last busy: signing in, sending or receiving
    std::uint32_t m_pollingInterval = 0;
    std::shared_ptr<LoginTransceiver> m_loginLink;
    Velkor::InterlockedSharedPtr<BaseTransceiver> m_baseLink;
    Velkor::InterlockedSharedPtr<PvMobile::Transmitter> m_opening;  // the link that the socket thread is connecting; else null

    Velkor::Mutex m_connectMutex;  // guards Connect and Disconnect, which call no callback while they hold it
    mutable Velkor::Mutex m_parameterMutex;
    ConnectParameters m_parameters;  // written before the threads start, which read it without the lock
    mutable Velkor::Mutex m_dataMutex;
    UserData m_data;

    Velkor::ConcurrentDeque<CommandEntry> m_outgoing;
    std::atomic<std::uint64_t> m_numQueued{0};
    Velkor::ConcurrentDeque<DiagnosticInfo> m_diagnostics;

    Velkor::ConcurrentMap<std::string, std::vector<ThemeInfo>> m_themes;  // by game name
    SequenceCommandReceiver<ThemeInfo, std::string> m_themeReceiver{/*isOfService*/ false};
    Velkor::ConcurrentMap<ServiceType, ServiceUserState> m_serviceStates;
    Velkor::ConcurrentMap<ServiceType, std::shared_ptr<ServiceClient>> m_serviceClients;
    std::mutex m_gamesMutex;
    std::deque<std::shared_ptr<GameClient>> m_pendingJoins;  // oldest first
    std::array<Velkor::InterlockedSharedPtr<GameClient>, kGameSlots> m_games;
    std::atomic<bool> m_givesAnswers{false};  // true while GiveOverdueAnswers waits for the worker thread

    Velkor::Thread m_socketThread;
    Velkor::WorkerThread m_worker;
};

}

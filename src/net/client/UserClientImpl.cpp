#include "net/client/UserClientImpl.h"

#include "core/trace/Exception.h"
#include "core/trace/Trace.h"
#include "net/client/GameClientImpl.h"
#include "net/client/ServiceClientImpl.h"
#include "net/client/UserClientMgr.h"
#include "net/link/BaseTransceiver.h"
#include "net/link/LoginTransceiver.h"
#include "net/settings/Configuration.h"

namespace Pv2 {
namespace {

constexpr const char* kSource = "Pavona2/UserClient/UserClientImpl";
// Milliseconds.
constexpr std::uint32_t kPatience = 200;  // how long the thread that releases a client, mostly the main thread, waits for the socket thread
constexpr std::uint32_t kStopLimit = 10'000;
constexpr std::uint32_t kInterruptLimit = 1000;
constexpr std::uint32_t kNoInterval = ~0u;  // the worker thread wakes up only when there is work

/// The pointers that `CreateGameClient` and `CreateServiceClient` return own such an object. So the user stays online as long as the caller
/// keeps one of them.
template <class Part>
struct Held {
    std::shared_ptr<IUserClient> user;  // first member, and so released last: releasing it may stop the user client
    std::shared_ptr<Part> part;
};

}

std::shared_ptr<IUserClient> IUserClient::Create(IUserClientCallbacks* callbacks, bool) {
    const auto client = std::make_shared<UserClient>(callbacks);
    if (UserClientManager* const manager = UserClientManager::Instance()) manager->StopAtExit(client);
    return client->MakeHandle();
}

// Each client has threads of its own. That is why Create ignores `usePool`.
UserClient::UserClient(IUserClientCallbacks* callbacks) : m_callbacks(callbacks) {}
UserClient::~UserClient() = default;

std::shared_ptr<IUserClient> UserClient::MakeHandle() {
    const std::shared_ptr<IUserClient> handle(this, [client = shared_from_this()](IUserClient*) mutable { Destroy(std::move(client)); });
    m_handle = handle;
    return handle;
}

std::shared_ptr<IUserClient> UserClient::GetHandle() {
    if (auto handle = m_handle.lock()) return handle;
    return shared_from_this();
}

void UserClient::Connect(const ConnectParameters& parameters) {
    const auto self = shared_from_this();  // the first callback may release the client before this returns
    Velkor::Mutex::UniqueLock lock(m_connectMutex);
    if (!IsUnconnected()) {
        Velkor::Trace::Report("FAIL", "Connect", "Can't call Connected() again");
        throw Velkor::Exception(__LINE__, kSource, "Connect", "Invalid operation");
    }
    if (parameters.userName.empty()) {
        Velkor::Trace::Report("FAIL", "Connect", "user name can't be empty");
        throw Velkor::Exception(__LINE__, kSource, "Connect", "Invalid argument");
    }
    if (!GetConnectParameters().userName.empty()) {
        Velkor::Trace::Report("FAIL", "Connect", "Connect() can't be called more than once");
        throw Velkor::Exception(__LINE__, kSource, "Connect", "Invalid operation");
    }
    {
        Velkor::Mutex::UniqueLock parameterLock(m_parameterMutex);
        m_parameters = parameters;
    }
    {
        Velkor::Mutex::UniqueLock dataLock(m_dataMutex);
        m_data.profile.userName = parameters.userName;
    }
    m_worker.Start(Velkor::Sprintf("UserClient[%s].WorkerThread", parameters.userName), kNoInterval);
    m_pollingInterval = Configuration::GetSection("UserClient").GetUintValue("SocketPollingInterval");
    m_socketThread.Start(this, m_pollingInterval);
    DoConnect();
}

void UserClient::Disconnect() {
    const auto self = shared_from_this();  // a game's OnLeft below may release the client
    {
        Velkor::Mutex::UniqueLock lock(m_connectMutex);
        if (IsConnecting()) {
            Velkor::Trace::Report("WARNING", "Disconnect", "Still connecting");
        } else if (!IsConnected()) {
            if (m_disconnectReason == UserDisconnectReason::NotConnected) {
                Velkor::Trace::Report("WARNING", "Disconnect", "Not connected yet");
            } else {
                Velkor::Trace::Report("INFO", "Disconnect", "Already disconnected");
            }
            return;
        }
        m_disconnectReason = UserDisconnectReason::ClosedByApplication;
    }
    for (const auto& slot : m_games) slot.CallIfExists(&GameClient::OnUserDisconnecting);
    DoDisconnect();
}

bool UserClient::IsConnecting() const {
    switch (m_state.Current()) {
        case S_LOGIN_CONNECTING:
        case S_LOGIN_WAIT_RECONNECT:
        case S_LOGIN_CONNECTED:
        case S_BASE_CONNECTING:
        case S_BASE_TRANSFERING:
            return true;
        default:
            return false;
    }
}

bool UserClient::CanDelete() const {
    const State state = m_state;
    if (state == S_INITIAL || state == S_RESERVED || m_accessDenyReason != AccessDenyReason::None) return true;
    return m_disconnectedIssued && !HasThreads();
}

ConnectParameters UserClient::GetConnectParameters() const {
    Velkor::Mutex::UniqueLock lock(m_parameterMutex);
    return m_parameters;
}

std::uint32_t UserClient::GetNetworkQuality() const {
    const auto link = m_baseLink.Share();
    return link ? link->GetNetworkQuality() : 2;
}

std::string UserClient::GetBaseIpAddress() const {
    const auto link = m_baseLink.Share();
    return link ? link->GetServerAddress() : std::string();
}

std::shared_ptr<IGameClient> UserClient::CreateGameClient(IGameClientCallbacks* callbacks) {
    const auto game = std::make_shared<GameClient>(shared_from_this(), callbacks);
    // Once the caller has released the game no callback may come, even while the user is still in the room.
    struct HeldGame : Held<GameClient> {
        ~HeldGame() { part->DetachCallbacks(); }
    };
    const auto held = std::make_shared<HeldGame>();
    held->user = GetHandle();
    held->part = game;
    return {held, game.get()};
}

std::shared_ptr<IServiceClientForUser> UserClient::CreateServiceClient(ServiceType type) {
    std::shared_ptr<ServiceClient> service;
    {
        Velkor::Mutex::UniqueLock lock(m_dataMutex);  // the service's state must not change in between
        if (m_serviceClients.Find(type, service)) {
            Velkor::Trace::WriteInfo(" Already have this service client, ServiceType: %u", type);
        } else {
            service = std::make_shared<ServiceClient>(shared_from_this(), type);
            m_serviceClients.Insert(type, service);
            ServiceUserState state;
            if (m_serviceStates.Find(type, state)) service->SetState(state);
        }
    }
    const auto held = std::make_shared<Held<ServiceClient>>(Held<ServiceClient>{GetHandle(), service});
    return {held, service.get()};
}

// Commands go into a queue, which the socket thread sends. After the disconnection they are dropped, since that thread ends.

void UserClient::Queue(CommandEntry entry) {
    if (IsDisconnected()) return;
    m_outgoing.PushBack(std::move(entry));
    ++m_numQueued;
}

void UserClient::SendCommandToBase(Command command) { Queue({ToBase, 0, ServiceType::None, std::move(command), false}); }
void UserClient::SendCommandToGame(std::uint32_t gameIndex, const Command& command) {
    Queue({ToGame, gameIndex, ServiceType::None, command, false});
}
void UserClient::SendPassCommandToGame(std::uint32_t gameIndex, const Command& command) {
    Queue({ToGame, gameIndex, ServiceType::None, command, true});
}
void UserClient::SendCommandToService(ServiceType type, const Command& command) { Queue({ToService, 0, type, command, false}); }
void UserClient::SendPassCommandToService(ServiceType type, const Command& command) { Queue({ToService, 0, type, command, true}); }
void UserClient::SendDiagnostic(std::uint32_t gameIndex, const std::vector<std::uint64_t>& values) {
    m_diagnostics.PushBack({3, gameIndex, values});
}

void UserClient::SubmitWork(const std::string& name, std::function<void()> function) {
    m_worker.AddWork(std::move(function), name);  // the client outlives its threads, so the work needs no reference to it
}

// Stopping the client.

bool UserClient::HasThreads() const { return m_socketThread.IsAlive() || m_worker.GetThread().IsAlive(); }

bool UserClient::IsOnOwnThread() const {
    const std::uint32_t id = Velkor::ThisThread::GetCurrentThreadId();
    return id == m_socketThread.GetThreadId() || id == m_worker.GetThread().GetThreadId();
}

/// Runs on the thread that released the last handle.
void UserClient::Destroy(std::shared_ptr<UserClient> client) {
    if (client->IsConnected() && client->m_quietLevel != 1)
        Velkor::Trace::Report("WARNING", "WaitToStop", "Destroy user client before disconnect it");
    const bool wasOpening = client->Release();
    // Stop the client on another thread if the calling thread is one of its own, which can't wait for itself. Do the same if the socket
    // thread may take long, because of a connection attempt or a server that doesn't answer.
    if (client->IsOnOwnThread() || wasOpening || !client->m_socketThread.TimedJoin(kPatience)) return StopElsewhere(std::move(client));
    if (!client->WaitToStop()) return StopElsewhere(std::move(client));
}

void UserClient::Stop() {
    Release();
    if (!IsOnOwnThread()) WaitToStop();
}

/// Makes the socket thread finish, and takes back the `IUserClientCallbacks`. Returns true if the thread was in a connection attempt, which
/// is given up.
bool UserClient::Release() {
    m_released = true;
    m_callbacks.TakeBack();
    const auto opening = m_opening.Share();
    if (opening) opening->GiveUpConnecting();
    return opening != nullptr;
}

void UserClient::StopElsewhere(std::shared_ptr<UserClient> client) {
    const std::string name = Velkor::Sprintf("UserClient[%s]::WaitToStop", client->GetUserName());
    // All copies of the lambda below share this pointer. So the client is destroyed on the thread that runs the lambda, even if other
    // copies still exist.
    const auto last = std::make_shared<std::shared_ptr<UserClient>>(std::move(client));
    UserClientManager* const manager = UserClientManager::Instance();
    if (!manager) return (void)new auto(last);  // never destroyed: the process is ending, and the client's threads with it
    manager->AddOnceThread(name, [last] {
        const auto client = std::move(*last);
        while (!client->WaitToStop()) {}
    });
}

/// Returns false if a thread still runs. The client must not be destroyed then.
bool UserClient::WaitToStop() {
    Velkor::Thread& workerThread = m_worker.GetThread();
    if (!m_socketThread.TimedJoin(kStopLimit)) {
        Velkor::Trace::Report("WARNING", "WaitToStop", IsDisconnected() ? "Join socket thread timeout" : "Disconnect timeout");
        m_socketThread.Interrupt();
        if (!m_socketThread.TimedJoin(kInterruptLimit)) return false;
    }
    m_worker.Abort();
    if (!workerThread.TimedJoin(kStopLimit)) {
        Velkor::Trace::Report("WARNING", "WaitToStop", "Join worker thread timeout");
        workerThread.Interrupt();
        if (!workerThread.TimedJoin(kInterruptLimit)) return false;
    }
    // Games and services have references to the client. Without this it would never be destroyed.
    ReleaseGames();
    m_serviceClients.Clear();
    return true;
}

}

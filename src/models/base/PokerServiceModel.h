#pragma once
#include <atomic>
#include <memory>

#include "models/PokerServiceType.h"
#include "models/base/BoundedQueue.h"
#include "models/base/Listeners.h"
#include "net/CommandTable.h"

namespace Pv2 {

class IServiceClientForUser;
class IUserClient;
class PokerServiceModel;

/// When it isn't, `awayLine` is traced, if given: its "%d" is the service's state.
bool IsAvailable(const std::shared_ptr<IServiceClientForUser>& service, const char* awayLine = nullptr);

/// Hears that a model is about to send.
class PokerServiceModelHost {
public:
    virtual ~PokerServiceModelHost() = default;
    virtual void OnSendCommandNotify(std::shared_ptr<PokerServiceModel> model) = 0;
};

/// The client's picture of one service. Owned by a shared pointer. Main thread only, except where said.
class PokerServiceModel : public std::enable_shared_from_this<PokerServiceModel> {
public:
    static constexpr std::size_t kMostQueued = 30;

    PokerServiceModel(std::shared_ptr<IServiceClientForUser> serviceClient, PokerServiceType type, PokerServiceModelHost* host);
    PokerServiceModel(PokerServiceType type, PokerServiceModelHost* host) : PokerServiceModel(nullptr, type, host) {}
    virtual ~PokerServiceModel();

    virtual void Start() {}                              // once more when its service comes, if that has said nothing yet
    virtual void Stop() {}                               // the manager never calls it
    virtual void ProcessCommand() = 0;                   // every frame; takes one command at most
    virtual void OnLuaServiceCommand(const Command&) {}  // of script models; on the user client's worker thread

    void OnCommand(const Command& command) { m_commands.PushBack(command); }  // any thread
    void SendCommand(const Command& command);

    PokerServiceType GetType() const { return m_serviceType; }
    bool IsServiceAvailable(const char* awayLine = nullptr) const { return IsAvailable(m_serviceClient, awayLine); }

    // The service commands that carry a model's commands. 0: none.
    static PokerServiceType GetServiceType(int commandType);
    static std::uint8_t GetU2SCommandType(PokerServiceType type);
    static std::uint8_t GetS2UCommandType(PokerServiceType type);

protected:
    std::shared_ptr<IUserClient> GetUserClient() const;  // null without a service, as after the manager has stopped

    /// False: the service is away, and `awayLine` was traced instead.
    bool SendWhileAvailable(const Command& command, const char* awayLine = nullptr);

    /// The whole of most models' ProcessCommand: `ProcessNext(kCommands);`
    template <class Model>
    void ProcessNext(const CommandTable<Model>& table, const char* unknownLine = nullptr) {
        if (m_commands.IsEmpty()) return;
        if (Command command; m_commands.TryPopFront(command)) table.Dispatch(static_cast<Model&>(*this), command, unknownLine);
    }

    std::shared_ptr<IServiceClientForUser> m_serviceClient;  // may be null
    PokerServiceModelHost* const m_host;
    const PokerServiceType m_serviceType;
    int m_u2sCommandType;
    BoundedQueue<Command> m_commands{kMostQueued};

private:
    friend class PokerServiceManager;

    std::atomic<bool> m_isReceiver{false};  // of two models of one type, the one that sent last
    std::atomic<bool> m_hasHeard{false};    // from its service, since that could be asked
    std::atomic<bool> m_isAway{false};      // its service, when the manager looked last
};

}

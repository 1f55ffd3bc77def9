#pragma once
#include <atomic>
#include <memory>

#include "models/PokerServiceType.h"
#include "models/base/BoundedQueue.h"
#include "models/base/Listeners.h"
#include "models/base/Outstanding.h"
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
    static constexpr std::size_t kMostQueued = 10000;  // by a platform gone mad; a phone in another app may miss hundreds

    PokerServiceModel(std::shared_ptr<IServiceClientForUser> serviceClient, PokerServiceType type, PokerServiceModelHost* host,
                      std::size_t mostQueued = kMostQueued);
    PokerServiceModel(PokerServiceType type, PokerServiceModelHost* host) : PokerServiceModel(nullptr, type, host) {}
    virtual ~PokerServiceModel();

    virtual void Start() {}                              // asks for all; once more when its service comes, if that has said nothing yet
    virtual void Stop() {}                               // the manager never calls it
    virtual void ProcessCommand() = 0;                   // every frame
    virtual void OnLuaServiceCommand(const Command&) {}  // of script models; on the user client's worker thread

    void OnCommand(const Command& command) { m_commands.PushBack(command); }  // any thread
    void SendCommand(const Command& command);

    /// For a page that opens. What the service told before it went is old: it is asked for anew, and shows until the answers come.
    void Renew();
    bool IsOld() const;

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

    /// Whether all is to be asked for: it is old, or has neither come nor is on its way.
    bool IsDue(bool hasAll) const { return IsOld() || (!hasAll && (!m_question.IsOpen() || m_question.IsLost())); }
    void NoteQuestion();  // it has gone out
    void ForgetQuestion() { m_question = Outstanding(kPatience); }

    /// The whole of most models' ProcessCommand: `ProcessNext(kCommands);` One command a frame, and more while many wait.
    template <class Model>
    void ProcessNext(const CommandTable<Model>& table, const char* unknownLine = nullptr) {
        constexpr std::size_t kUsual = 30;
        Command command;
        for (std::size_t left = (m_commands.Size() + kUsual - 1) / kUsual; left > 0 && m_commands.TryPopFront(command); --left)
            table.Dispatch(static_cast<Model&>(*this), command, unknownLine);
    }

    std::shared_ptr<IServiceClientForUser> m_serviceClient;  // may be null
    PokerServiceModelHost* const m_host;
    const PokerServiceType m_serviceType;
    int m_u2sCommandType;
    BoundedQueue<Command> m_commands;

private:
    friend class PokerServiceManager;
    static constexpr std::uint32_t kPatience = 5000;  // all may take three answers, one after the other

    std::uint32_t GetStay() const;

    std::atomic<bool> m_isReceiver{false};    // of two models of one type, the one that sent last
    std::atomic<bool> m_hasHeard{false};      // from its service, since that could be asked
    std::atomic<std::uint32_t> m_askedIn{0};  // the service's stay in which it was last asked for all; 0: it was away
    Outstanding m_question{kPatience};
};

}

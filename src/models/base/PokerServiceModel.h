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

/// True if the service is available. Otherwise traces `awayLine`, if there is one; its "%d" is the service's state.
bool IsAvailable(const std::shared_ptr<IServiceClientForUser>& service, const char* awayLine = nullptr);

/// Gets a call when a model is about to send a command.
class PokerServiceModelHost {
public:
    virtual ~PokerServiceModelHost() = default;
    virtual void OnSendCommandNotify(std::shared_ptr<PokerServiceModel> model) = 0;
};

/// Base class of most models. A model is the client's copy of one service's data. It must be owned by a shared pointer. Main thread only,
/// except where a comment names another thread.
class PokerServiceModel : public std::enable_shared_from_this<PokerServiceModel> {
public:
    /// Protects the memory from a faulty platform. The limit is high, since many commands may be waiting when the player returns from
    /// another app.
    static constexpr std::size_t kMostQueued = 10000;

    PokerServiceModel(std::shared_ptr<IServiceClientForUser> serviceClient, PokerServiceType type, PokerServiceModelHost* host,
                      std::size_t mostQueued = kMostQueued);
    PokerServiceModel(PokerServiceType type, PokerServiceModelHost* host) : PokerServiceModel(nullptr, type, host) {}
    virtual ~PokerServiceModel();

    /// Requests the data that the model needs from the start; some models need none. If no answer has come, this is called again when the
    /// service becomes available.
    virtual void Start() {}
    virtual void Stop() {}  // the pages of the daily sign-in and the slot machine call this, but `PokerServiceManager` never does
    virtual void ProcessCommand() = 0;                   // called regularly in the lobby and at tables
    virtual void OnLuaServiceCommand(const Command&) {}  // only called for the models of scripts, on the user client's worker thread

    void OnCommand(const Command& command) { m_commands.PushBack(command); }  // any thread
    void SendCommand(const Command& command);

    /// Call this when a page opens. If the data is old, calls `Start` to request it again. Most models keep the old data until the answers
    /// arrive.
    void Renew();
    bool IsOld() const;  // true if the service is available, but its data hasn't been requested since it became available

    PokerServiceType GetType() const { return m_serviceType; }
    bool IsServiceAvailable(const char* awayLine = nullptr) const { return IsAvailable(m_serviceClient, awayLine); }

    // Most models' commands are wrapped in other commands. These functions convert between the type of the model and the number of the
    // wrapping command: U2S goes to the platform, and S2U comes from it. 0 means that there is none.
    static PokerServiceType GetServiceType(int commandType);
    static std::uint8_t GetU2SCommandType(PokerServiceType type);
    static std::uint8_t GetS2UCommandType(PokerServiceType type);

protected:
    std::shared_ptr<IUserClient> GetUserClient() const;  // null if the model has no service, and after `PokerServiceManager` has stopped

    /// Returns false if the service isn't available. Then `awayLine` is traced, and the command isn't sent.
    bool SendWhileAvailable(const Command& command, const char* awayLine = nullptr);

    /// True if the model must request all its data now: if the data is old, or if it is missing and no request is waiting for an answer.
    bool IsDue(bool hasAll) const { return IsOld() || (!hasAll && (!m_question.IsOpen() || m_question.IsLost())); }
    void NoteQuestion();  // call this after requesting all data
    void ForgetQuestion() { m_question = Outstanding(kPatience); }

    /// Handles the next command in the queue, or several if many are waiting. Most models do nothing else in `ProcessCommand`.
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
    static constexpr std::uint32_t kPatience = 5000;  // ms to wait for all data, which may need three answers, one after the other

    std::uint32_t GetStay() const;  // number of the service's current session; 0 while the service is unavailable

    std::atomic<bool> m_isReceiver{false};    // true if this model was the last of its type to send a command; a script may add another
    std::atomic<bool> m_hasHeard{false};      // the service has answered since `PokerServiceManager` started this model
    std::atomic<std::uint32_t> m_askedIn{0};  // the result of `GetStay` when all data was last requested
    Outstanding m_question{kPatience};
};

}

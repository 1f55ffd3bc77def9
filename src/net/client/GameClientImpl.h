#pragma once
#include <atomic>

#include "core/IpEndpoint.h"
#include "core/guarded/AtomicScalar.h"
#include "core/trace/Logger.h"
#include "net/IGameClient.h"
#include "net/client/Lent.h"
#include "net/records/BaseRecords.h"
#include "net/settings/ReleaseVersion.h"

namespace Pv2 {

class ChatClient;
class UserClient;

/// One game room of a user client. It has no connection of its own: everything travels over the user client's.
class GameClient final : public IGameClient, public IGameClientConcealed, public std::enable_shared_from_this<GameClient> {
public:
    using PassCommandHandler = std::function<void(const Command&)>;

    enum State : std::uint32_t { STATE_INITIAL, STATE_JOINING, STATE_JOIN_FAILED, STATE_JOINED, STATE_LEAVING, STATE_LEFT };

    GameClient(std::shared_ptr<UserClient> userClient, IGameClientCallbacks* callbacks);
    ~GameClient() override;

    // Functions of IGameClient
    std::shared_ptr<IUserClient> GetParent() const override;
    std::uint16_t GetGameId() const override { return m_gameId; }
    std::uint32_t GetThemeId() const override { return m_themeId; }
    std::string GetThemeName() const override;
    std::wstring GetThemeTitle() const override;
    bool IsJoined() const override { return m_state == STATE_JOINED; }
    bool IsLeft() const override { return m_state == STATE_LEFT; }
    std::uint32_t GetGameIndex() const override { return m_gameIndex; }
    UserJoinGameResult GetJoinResult() const override { return m_joinResult; }
    LeaveGameReason GetLeaveReason() const override { return m_leaveReason; }
    void Join(const std::string& themeName, const ReleaseVersion& version) override;
    void Leave() override;
    std::shared_ptr<IChatClient> RequireChatClient() override;
    std::shared_ptr<ChatroomModel> RequireChatroomModel() override;
    std::shared_ptr<RouletteModel> RequireRouletteModel() override;
    void ExchangeCurrency(CurrencyType source, CurrencyType target, std::int32_t amount) override;
    void ExchangeCurrencyAll(CurrencyType source, CurrencyType target) override;
    void SendCommand(const Command& command) override;
    void DetachCallbacks() override { m_callbacks.TakeBack(); }

    // Functions of IGameClientConcealed
    void QuietTrace(std::uint32_t level) override { m_quietLevel = level; }
    void SetDiagnosticHandler(std::function<void(const std::vector<std::uint64_t>&)> handler) override;
    void SendDiagnostic(std::vector<std::uint64_t>& values) override;
    void OnReceiveDiagnostic(const std::vector<std::uint64_t>& values) override;

    /// Joins a game server at a known address.
    void Join(const Velkor::IpEndpoint& server, const ReleaseVersion& version);
    std::string GetRemoteName() const;  // the theme name, or the server's address if the game was joined by address
    bool IsJoinedByAddress() const { return m_byAddress; }

    // Handlers for pass commands. The platform sends these through the game, but they belong to something else, for example to the
    // contests. Each type has one handler, which is called on the user client's worker thread. Removing or replacing a handler waits until
    // it has returned, unless this is done inside the handler. It isn't called again afterwards.
    void CreatePassCommandHandlers(std::uint32_t type, PassCommandHandler handler);
    void RemovePassCommandHandlers(std::uint32_t type);
    void RemoveAllPassCommandHandlers();

    // Objects for the room's chat and roulette. Each is null until the first call of its Require function, such as RequireChatClient.
    std::shared_ptr<IChatClient> GetChatClient() const;
    std::shared_ptr<ChatClient> GetChatClientImpl() const;
    std::shared_ptr<ChatroomModel> GetChatroomModel() const;
    std::shared_ptr<RouletteModel> GetRouletteModel() const;

    // Functions that the user client calls
    void OnJoinedGame(const PermitJoinGameContent& content);
    void OnLeftGame(LeaveGameReason reason);
    void OnUserDisconnecting();
    void Expel(LeaveGameReason reason);
    bool IsGivenUp() const { return m_state == STATE_LEAVING; }  // true from Leave or Expel until the room has been left
    bool IsAnswerOverdue() const;                                // true if a join or leave takes too long
    void AwaitAnswerAnew();                                      // restarts the time limit of a join or leave in progress
    LeaveGameReason GetExpelReason() const { return m_expelReason; }
    void OnCommand(const Command& command);
    void OnGamePassCommand(const Command& command);
    void OnCurrencyExchanged(const ExchangeReply& reply);

private:
    static constexpr std::uint64_t kNever = ~0ull;

    void BeginJoin(const std::string& detail);
    void ExpectAnswer();
    void RequestLeave(std::uint32_t reason);
    template <class Callback, class... Details>
    bool Call(Callback callback, const char* failure, const char* details, const Details&... values);
    template <class T>
    std::shared_ptr<T> Companion(const std::shared_ptr<T>& companion) const;

    const std::shared_ptr<UserClient> m_userClient;
    LentObject<IGameClientCallbacks> m_callbacks;
    Velkor::AtomicEnum<State> m_state{STATE_INITIAL};
    std::atomic<std::uint64_t> m_answerDue{kNever};  // ticks
    std::atomic<std::uint32_t> m_gameIndex{0xFFFFFFFF};
    std::atomic<std::uint16_t> m_gameId{0xFFFF};
    std::atomic<std::uint32_t> m_themeId{0xFFFFFFFF};
    std::atomic<UserJoinGameResult> m_joinResult{USER_JOIN_GAME_UNJOINED};
    std::atomic<LeaveGameReason> m_leaveReason{LeaveGameReason::NotLeft};
    std::atomic<LeaveGameReason> m_expelReason{LeaveGameReason::None};
    std::atomic<std::uint32_t> m_quietLevel{0};
    std::atomic<bool> m_byAddress{false};

    // The two loggers write only while the files for their names are open. Nothing opens them at present.
    Velkor::Logger m_receiveLog;
    Velkor::Logger m_sendLog;

    mutable Velkor::Mutex m_mutex;  // guards the next six members
    std::string m_themeName;
    std::wstring m_themeTitle;
    Velkor::IpEndpoint m_server;
    std::shared_ptr<ChatClient> m_chatClient;
    std::shared_ptr<ChatroomModel> m_chatroom;
    std::shared_ptr<RouletteModel> m_roulette;

    Lent<std::uint32_t, PassCommandHandler> m_passCommandHandlers;
    Lent<int, std::function<void(const std::vector<std::uint64_t>&)>> m_diagnosticHandler;
};

}

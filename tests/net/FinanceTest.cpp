#include <gtest/gtest.h>

#include "core/trace/Exception.h"
#include "net/Caller.h"
#include "net/SequenceCommand.h"
#include "net/link/LinkCommands.h"
#include "net/link/RedirectCommand.h"
#include "net/pv1on2/CentralTransmitter.h"
#include "net/pv1on2/FinanceCommandTranslator.h"
#include "net/pv1on2/GameTransmitter.h"
#include "net/pv1on2/IGameClientAdapter.h"
#include "net/pv1on2/IUserClientAdapter.h"
#include "net/records/PrizeItemContent.h"

using namespace Pv1on2;
using Pv2::Command;
using Bytes = std::vector<std::uint8_t>;
using Events = std::vector<std::string>;

namespace {

struct Game : IGameClientAdapter {
    bool joined = false, failed = false, left = false;
    std::uint32_t result = 0, leaveReason = 0;
    std::deque<Command> commands;
    Events events;

    bool IsJoined() override { return joined; }
    bool IsJoinFailed() override { return failed; }
    bool IsLeft() override { return left; }
    Pv2::UserJoinGameResult GetJoinResult() override { return static_cast<Pv2::UserJoinGameResult>(result); }
    std::uint32_t GetLeaveReason() override { return leaveReason; }
    void Join(const std::string& target, const Pv2::ReleaseVersion& version, std::int32_t number) override {
        events.push_back("join " + target + " " + version.ToString() + " " + std::to_string(number));
    }
    void Join(const Velkor::IpEndpoint& server, const Pv2::ReleaseVersion&, std::int32_t) override {
        events.push_back("join " + server.ToString());
    }
    void Leave() override { left = true; }
    void SendData(std::uint8_t type, PvMobile::Payload) override { events.push_back("send " + std::to_string(type)); }
    bool TakeCommand(Command& command) override {
        if (commands.empty()) return false;
        command = commands.front();
        commands.pop_front();
        return true;
    }
    std::string GetName() override { return "game"; }
};

struct User : IUserClientAdapter {
    bool connected = false, disconnected = false, denied = false, allowed = true, transferred = true;
    std::uint32_t reason = 0, disconnectReason = 0;
    std::shared_ptr<Pv2::IUserClient> client;
    std::shared_ptr<Game> game = std::make_shared<Game>();
    std::unique_ptr<FinanceCommandTranslator> finance;
    Pv2::ConnectParameters parameters;

    void Connect(const Pv2::ConnectParameters& with) override { parameters = with; }
    void Disconnect() override { disconnected = true; }
    bool IsConnected() override { return connected; }
    bool IsDisconnected() override { return disconnected; }
    bool IsAccessDenied() override { return denied; }
    Pv2::AccessDenyReason GetAccessDenyReason() override { return static_cast<Pv2::AccessDenyReason>(reason); }
    std::uint32_t GetDisconnectReason() override { return disconnectReason; }
    std::shared_ptr<Pv2::IUserClient> GetUserClient() override { return client; }
    std::shared_ptr<IGameClientAdapter> CreateGameClientAdapter() override { return game; }
    void RequestTransfer(const std::string&) override {}
    bool IsTransferAnswered() override { return true; }
    bool IsTransferAllowed() override { return allowed; }
    std::string GetJoinTarget() override { return "table"; }
    bool IsTransferDone() override { return transferred; }
    FinanceCommandTranslator* GetFinanceCommandTranslator() override { return finance.get(); }
};

template <class Link>
class OldGameOver : public Link {
public:
    using Payload = PvMobile::Payload;

    explicit OldGameOver(std::shared_ptr<User> user) {
        this->Setup(std::move(user));
        this->m_commandCallback = [this](std::uint8_t type, Payload payload) {
            events.push_back("callback " + std::to_string(type) + ":" + std::to_string(payload.size()));
        };
    }
    void Start() {
        this->Connect(true, 0, true, 1, 0);
        for (int i = 0; i < 8; ++i) this->MainProcess();
    }
    Events events;

private:
    void SetupConnection(bool, std::int16_t, bool, std::int32_t, std::int32_t) override {
        this->m_host = "10.0.0.1";
        this->m_port = 7;
    }
    void SetupLogin() override { this->m_login.SetAccount("ana"); }
    void OnConnect() override { events.push_back("connect"); }
    void OnReady() override { throw std::runtime_error("the game's own trouble"); }
    std::int32_t OnCommand(std::uint8_t type, Payload payload) override {
        events.push_back("command " + std::to_string(type) + ":" + std::to_string(payload.size()));
        return 1;
    }
    void OnTimeout() override { events.push_back("timeout"); }
    void OnAccessDenied(PvMobile::PERMISSION_TYPE permission) override { events.push_back("denied " + std::to_string(permission)); }
    void OnDisconnect() override { events.push_back("disconnect"); }
};

struct OldGame : OldGameOver<CentralTransmitter> {
    using OldGameOver::OldGameOver;
    std::string GetGameName() override { return "old"; }
};

}

TEST(OldGame, PlaysOverTheUserClient) {
    auto user = std::make_shared<User>();
    user->client = Pv2::IUserClient::Create(nullptr, false);
    user->connected = user->game->joined = true;
    OldGame link(user);
    EXPECT_EQ(link.GetStatus(), PvMobile::TRANSMIT_STATUS_IDLE);
    EXPECT_EQ(link.SendData(7, {}), PvMobile::NET_FAILED);
    link.Start();
    ASSERT_EQ(link.GetStatus(), PvMobile::TRANSMIT_STATUS_READY);
    EXPECT_EQ(link.SendData(7, {}), PvMobile::NET_SUCCESS);
    EXPECT_EQ(user->game->events, (Events{"join table 000-000-TW 11", "send 7"}));

    const Bytes inner{7, 1, 2};
    user->game->commands = {Command(240, inner.data(), inner.size()), Command(240), Command(200), Command(8)};
    for (int i = 0; i < 4; ++i) link.MainProcess();
    EXPECT_EQ(link.events,
              (Events{"connect", "callback 7:2", "command 240:3", "command 240:0", "callback 200:0", "command 200:0", "command 8:0"}));

    link.events.clear();
    EXPECT_EQ(link.Disconnect(), PvMobile::NET_SUCCESS);
    EXPECT_EQ(link.Disconnect(), PvMobile::NET_DISCONNECTED);
    for (int i = 0; i < 4; ++i) link.MainProcess();
    EXPECT_EQ(link.events, Events{"disconnect"});
    EXPECT_EQ(link.GetStatus(), PvMobile::TRANSMIT_STATUS_IDLE);
}

TEST(OldGame, JoinsItsServerOnceWhenTheTransferIsDone) {
    auto user = std::make_shared<User>();
    user->client = Pv2::IUserClient::Create(nullptr, false);
    user->connected = true;
    user->transferred = false;
    OldGameOver<GameTransmitter> link(user);
    link.Start();
    EXPECT_EQ(user->game->events, Events{});
    user->transferred = true;
    for (int i = 0; i < 4; ++i) link.MainProcess();
    EXPECT_EQ(user->game->events, Events{"join 10.0.0.1:7"});
}

TEST(OldGame, GetsRefusalsAsItsOwnCodes) {
    const struct {
        const char* name;
        std::function<void(User&)> happens;
        Events events;
    } cases[] = {
        {"wrong password", [](User& user) { user.denied = true, user.reason = 5; }, {"denied 5"}},
        {"unknown user", [](User& user) { user.denied = true, user.reason = 2; }, {"denied 4"}},
        {"no base server", [](User& user) { user.denied = true, user.reason = 27; }, {"denied 27"}},
        {"banned", [](User& user) { user.denied = true, user.reason = 10; }, {"denied 6"}},
        {"no transfer", [](User& user) { user.connected = true, user.allowed = false; }, {"denied 31"}},
        {"full", [](User& user) { user.connected = user.game->failed = true, user.game->result = 30; }, {"denied 8"}},
        {"too poor", [](User& user) { user.connected = user.game->failed = true, user.game->result = 81; }, {"denied 6"}},
        {"dropped", [](User& user) { user.disconnected = true, user.disconnectReason = 4; }, {"timeout", "disconnect"}},
    };
    for (const auto& [name, happens, events] : cases) {
        auto user = std::make_shared<User>();
        happens(*user);
        OldGame link(user);
        link.Start();
        EXPECT_EQ(link.events, events) << name;
        EXPECT_EQ(link.GetStatus(), PvMobile::TRANSMIT_STATUS_IDLE) << name;
    }
}

TEST(FinanceCommandTranslator, TranslatesBetweenThePlatformAndAnOldGame) {
    practice::Platform platform;
    platform.SwitchService(Pv2::ServiceType::Finance, false);  // the test answers in its place
    Caller ana(platform);
    ASSERT_TRUE(ana.IsIn());
    const auto service = ana.client->CreateServiceClient(Pv2::ServiceType::Finance);
    platform.Send("ana", practice::Message{Pv2::B2U_SERVICE_STATE, {5, 1}});
    ASSERT_TRUE(Becomes([&] { return service->GetState() == Pv2::ServiceUserState::Available; }));
    User user;
    user.client = ana.client;
    FinanceCommandTranslator finance(&user);

    platform.TakeHeard();
    finance.SendListenerReady();
    finance.SendListenerReady();
    const Bytes take{15, 1, 2}, ask{18, 9};
    finance.SendCommand(take);
    finance.SendCommand(ask);
    EXPECT_THROW(finance.SendCommand(Bytes{19}), Velkor::Exception);
    EXPECT_THROW(finance.SendCommand({}), Velkor::Exception);
    std::vector<Bytes> heard;
    Becomes([&] {
        for (const auto& one : platform.TakeHeard())
            if (one.message.type == Pv2::U2B_SERVICE_COMMAND) heard.push_back(one.message.content);
        return heard.size() == 3;
    });
    EXPECT_EQ(heard, (std::vector<Bytes>{{5, 0, 0, 0, 11, 0, 0}, {5, 0, 0, 0, 12, 2, 0, 1, 2}, {5, 0, 0, 0, 15, 0, 0}}));

    const auto answer = [&](const Command& command) {
        const Command wrapped = Pv2::OutputRedirectCommand(Pv2::B2U_SERVICE_COMMAND, 5, command);
        platform.Send("ana", practice::Message{wrapped.Type(), Bytes(wrapped.Content().begin(), wrapped.Content().end())});
    };
    const auto next = [&] {
        Command command;
        EXPECT_TRUE(Becomes([&] { return finance.TakeCommand(command); }));
        EXPECT_EQ(command.Type(), 241);
        return Bytes(command.Content().begin(), command.Content().end());
    };
    answer(Command(11, std::uint8_t{0}));  // isn't passed on to the game
    answer(Command(11, std::uint8_t{3}));
    EXPECT_EQ(next(), (Bytes{11, 3}));
    answer(Command(16, Velkor::DateTime::FromTimeT(0x015181)));
    EXPECT_EQ(next(), (Bytes{16, 0x81, 0x51, 0x01, 0x00}));
    Command amounts(14);
    for (std::uint8_t kind = 1; kind <= 7; ++kind) {
        amounts.WriteContent(kind);
        amounts.WriteContent(std::uint32_t{kind} * 10);
    }
    answer(amounts);
    const Bytes bytes = next();
    ASSERT_EQ(bytes.size(), 41u);
    EXPECT_EQ(Bytes(bytes.begin() + 29, bytes.end()), (Bytes{70, 0, 0, 0, 1, 2, 3, 4, 5, 6, 7, 0}));

    const std::pair<std::size_t, Bytes> lists[] = {{45, {0, 0, 5}}, {40, {0, 20}}, {20, {20}}, {0, {21}}};
    for (const auto& [count, pages] : lists) {
        std::vector<Pv2::PrizeItemContent> items(count);
        for (std::size_t i = 0; i < count; ++i) {
            items[i].id = static_cast<std::uint32_t>(i);
            items[i].code = "a code of more";
            items[i].name = L"n" + std::wstring(17, L'中');
        }
        Pv2::SequenceCommandSender<Pv2::PrizeItemContent>(12, answer).Send(items);
        for (std::size_t page = 0; page < pages.size(); ++page) {
            const Bytes got = next();
            ASSERT_EQ(got.size(), 1685u);
            EXPECT_EQ(got[1681], pages[page]) << count;
            if (count == 0) continue;
            EXPECT_EQ(got[1], page * 20);
            std::string texts = "a code of n";
            for (int i = 0; i < 16; ++i) texts += "中";  // only a part of another character would fit
            EXPECT_EQ(std::string(got.begin() + 1 + 21, got.begin() + 1 + 84), texts + std::string(4, 0));
        }
    }
}

/*
 * Plays two visitors against a platform, either one that it starts itself or one at a given port.
 * Creating a Visit signs a player in and takes them into a room; Visits then tries a game command,
 * a service, the chat and the models, and End takes each player out again. The client library
 * reports through callbacks, which Visitor turns into named events, so the main thread can wait
 * for each step before it takes the next one.
 */
#include <condition_variable>
#include <iostream>
#include <mutex>
#include <set>

#include "net/Command.h"
#include "net/IChatClient.h"
#include "net/IGameClient.h"
#include "net/IServiceClientForUser.h"
#include "net/IUserClient.h"
#include "net/chat/ThemeChat.h"
#include "net/link/ConnectParameters.h"
#include "net/records/ThemeInfo.h"
#include "net/settings/ReleaseVersion.h"
#include "practice/Platform.h"
#include "practice/console/ModelTour.h"

// Two players visit the platform, step by step. This also shows how to use the client library.
namespace {

/// One player. `Happens` prints an event and remembers it, and `Await` waits for one.
class Visitor : public Pv2::IUserClientCallbacks, public Pv2::IGameClientCallbacks {
public:
    // The events are a set guarded by the mutex, because Await blocks its own thread and the
    // callbacks have to arrive on another. An event that happens twice before it is awaited counts
    // once.
    explicit Visitor(std::string name) : m_name(std::move(name)) {}

    void Await(const std::string& event) {
        std::unique_lock lock(m_mutex);
        // Erasing the event uses it up, so that a later wait for the same name, such as the second
        // "joined" of a player, needs a new one. An event that came before the call ends the wait
        // at once.
        if (!m_happened.wait_for(lock, std::chrono::seconds(10), [&] { return m_events.erase(event); }))
            throw std::runtime_error(m_name + " waits for \"" + event + "\" in vain");
    }
    void Happens(const std::string& event, const std::string& more = {}) {
        std::lock_guard lock(m_mutex);
        std::cout << m_name << ": " << event << more << std::endl;
        m_events.insert(event);
        m_happened.notify_all();
    }

private:
    // Failures are events of their own. Nobody waits for them here, so they are printed, and the
    // wait for "signed in" ends with its time limit unless a later attempt succeeds.
    void OnConnectFailed(bool& reconnect, std::uint32_t&) override { Happens("no connection", reconnect ? ", trying again" : ""); }
    void OnAccessDenied() override { Happens("refused"); }
    void OnConnected() override { Happens("signed in"); }
    void OnDisconnected() override { Happens("signed out"); }
    void OnServiceEvent(std::shared_ptr<Pv2::ServiceEvent>) override {}
    void OnFoundThemes(const std::string&, const std::vector<Pv2::ThemeInfo>& themes) override {
        std::string names;
        for (const auto& theme : themes) names += ' ' + theme.themeName;
        Happens("rooms", ":" + names);
    }
    void OnReplyCareerStats(const Pv2::CareerStats&) override {}
    void OnReplyLcEncode(const std::string&, std::uint8_t, bool) override {}
    void OnReceiveDepositValue(std::uint32_t) override {}
    void OnReceiveLoginCount(std::uint32_t) override {}
    void OnMoneyChange() override {}

    void OnJoined() override { Happens("joined"); }
    void OnJoinFailed() override { Happens("not let in"); }
    void OnLeft() override { Happens("left"); }
    void OnCurrencyExchanged(const Pv2::ExchangeReply&) override {}
    void OnCommand(const Pv2::Command& command) override { Happens("game answers", " with " + command.ToString()); }

    const std::string m_name;
    std::mutex m_mutex;
    std::condition_variable m_happened;
    std::set<std::string> m_events;
};

// The order of the members matters: `user` is created with a pointer to `visitor`, and `game` from
// `user`. They are destroyed in reverse, so the visitor outlives both clients that call it.
struct Visit {
    Visit(const std::string& name, std::uint16_t port) : visitor(name) {
        Pv2::ConnectParameters parameters;
        // The account's password has to be the same as its name.
        parameters.userName = parameters.password = name;
        parameters.server = Velkor::IpEndpoint(Velkor::IpAddress::Loopback(), port);
        parameters.gameName = "Echo";
        user->Connect(parameters);
        visitor.Await("signed in");
        user->FindThemes("Echo");
        visitor.Await("rooms");
        game->Join("Echo1", {1, 3, 10});
        visitor.Await("joined");
        game->RequireChatClient()->EnableChatroom();
    }
    // Waits until the room has been left before it disconnects, so that both steps are confirmed
    // one by one.
    void End() {
        game->Leave();
        visitor.Await("left");
        user->Disconnect();
        visitor.Await("signed out");
    }

    Visitor visitor;
    std::shared_ptr<Pv2::IUserClient> user = Pv2::IUserClient::Create(&visitor, false);
    std::shared_ptr<Pv2::IGameClient> game = user->CreateGameClient(&visitor);
};

void Visits(std::uint16_t port, practice::Platform* own) {
    // Both constructors return only after their player has joined Echo1, so bob is already in the
    // room when ana speaks.
    Visit ana("ana", port), bob("bob", port);

    const std::vector<std::uint8_t> bytes(2048, 7);
    ana.game->SendCommand(Pv2::Command(5, bytes.data(), bytes.size()));
    ana.visitor.Await("game answers");

    const auto service = ana.user->CreateServiceClient(Pv2::ServiceType::Test);
    // The handler refers to the local `ana`. The name "console" is the key by which it is removed
    // again below, before the service clients are released.
    service->AddCommandHandler("console",
                               [&](const Pv2::Command& command) { ana.visitor.Happens("service answers", " with " + command.ToString()); });
    service->SendCommand(Pv2::Command(3, std::string("hello")));
    ana.visitor.Await("service answers");
    service->RemoveCommandHandler("console");
    ana.user->ReleaseAllServiceClients();

    // Chat lines don't arrive as events of the visitor. They collect in the chat client, which has
    // to be asked for them.
    const auto heard = bob.game->RequireChatClient();
    ana.game->RequireChatClient()->SendChatMessage(0xFFFFFFFF, 0, L"Hello, Bob");
    while (heard->GetChatSize() == 0) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    Pv2::ThemeChat line;
    heard->GetChatMessage(line);
    bob.visitor.Happens("hears", " \"" + Velkor::NarrowString(line.text) + "\" from " + Velkor::NarrowString(line.name));

    ana.game->Leave();
    ana.visitor.Await("left");
    // A new game client replaces the old one only after "left" has been reported, so the old one
    // is no longer in a room when it goes. EchoRich is the room that the tour of the models uses,
    // and in which End later finds the player.
    ana.game = ana.user->CreateGameClient(&ana.visitor);
    ana.game->Join("EchoRich", {1, 3, 10});
    ana.visitor.Await("joined");
    practice::TourModels(ana.user, *ana.game, [own] {
        // Rounds can be reported only to a platform in this process. With one at a given port,
        // `own` is null and the tour goes on without them.
        if (own) own->ReportRound("ana", "EchoRich", 100, 1500);
    });

    ana.End();
    bob.End();
}

}

// practice_client [PORT]: PORT is that of a platform's login server. Without it, the program starts a platform of its own.
int main(int argc, char** argv) {
    try {
        // Declared outside the call of Visits, so that the platform keeps running until both
        // visitors are gone.
        std::unique_ptr<practice::Platform> platform;
        if (argc < 2) platform = std::make_unique<practice::Platform>();
        // If the argument isn't a number, stoi throws, and the program ends with the message and
        // exit code 1 like after any other failed step.
        Visits(platform ? platform->Port() : static_cast<std::uint16_t>(std::stoi(argv[1])), platform.get());
    } catch (const std::exception& error) {
        std::cerr << "practice_client: " << error.what() << '\n';
        return 1;
    }
}

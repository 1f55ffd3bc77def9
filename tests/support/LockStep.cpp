#include "tests/support/LockStep.h"

#include <atomic>
#include <thread>

#include "app/gateway/UserApplication.h"
#include "app/packages/LuaLoader.h"
#include "core/time/TickClock.h"
#include "engine/system/Http.h"
#include "net/IServiceClientForUser.h"
#include "net/client/UserClientImpl.h"
#include "practice/Hub.h"
#include "practice/wire/Lag.h"

using namespace std::chrono_literals;

namespace {

Pv2::UserClient& Client() { return static_cast<Pv2::UserClient&>(*PvMobile::UserApplication::sharedUserApplication()->GetUserClient()); }

template <class Answer>
Answer Ask(practice::Platform& platform, const std::string& server, Answer (practice::Server::*question)() const) {
    Answer answer{};
    platform.Run([&](practice::Hub& hub) { answer = (hub.FindServer(server).*question)(); });
    return answer;
}

/// Waits in real time for the condition. Returns false after 5 s, or as soon as `isHopeless` says that it can't become true before the
/// clock moves.
template <class Condition, class Hopeless>
bool Await(Condition condition, Hopeless isHopeless) {
    const auto end = std::chrono::steady_clock::now() + 5s;
    for (int turn = 0; !condition(); ++turn) {
        if (turn % 10 == 0 && (isHopeless() || std::chrono::steady_clock::now() > end)) return false;
        std::this_thread::sleep_for(200us);
    }
    return true;
}

}

void LockStep::CatchUp() {
    const bool isWebQuiet = AwaitWeb();  // first, since a web request, such as an order, may also cause traffic on the link
    const bool isLinkQuiet = AwaitLink();
    // Where waiting isn't possible, give the threads at least some time to run. Otherwise the link could time out, since the clock may move
    // much faster than real time. Clients of other players also need this.
    if (!isWebQuiet || !isLinkQuiet || m_hasCompany) std::this_thread::sleep_for(1ms);
}

LockStep::Traffic LockStep::CountTraffic() {
    Traffic traffic{.fromApp = Client().GetNumQueued()};
    m_platform.Run([&](practice::Hub& hub) {
        hub.loop.RunDue();
        const practice::Server& base = hub.FindServer("base");
        traffic.fromPlatform = base.NumSent();
        m_hasCompany = base.NumConnections() > 1;
    });
    return traffic;
}

/// Sends an echo request and waits for the answer. Everything that was sent before it has then arrived. That may have caused new commands,
/// so this is repeated until there are none. Without any traffic there is still one echo per second of the clock, so that the link's thread
/// runs. After a pause of more than 3 s, that thread would conclude that the phone has slept.
bool LockStep::AwaitLink() {
    constexpr int kMostEchoes = 5;  // the traffic of other players may never stop
    constexpr std::uint64_t kLongestPause = 1000;
    Traffic traffic = CountTraffic();
    if (!Client().IsStayingConnected()) return false;
    const bool isTurnDue = Velkor::TickClock::Now() - m_echoedAt >= kLongestPause;
    for (int echo = 0; traffic != m_arrived || (isTurnDue && echo == 0); ++echo, traffic = CountTraffic()) {
        if (echo == kMostEchoes || !AwaitEcho()) return false;
        m_arrived = {traffic.fromApp + 1, traffic.fromPlatform + 1};
        m_echoedAt = Velkor::TickClock::Now();
    }
    return true;
}

bool LockStep::AwaitEcho() {
    const auto isHopeless = [this] { return !Client().IsStayingConnected() || Ask(m_platform, "base", &practice::Server::IsSpoilt); };
    if (isHopeless()) return false;
    const auto service = Client().CreateServiceClient(Pv2::ServiceType::Test);
    if (service->GetState() != Pv2::ServiceUserState::Available) return false;

    const auto isBack = std::make_shared<std::atomic<bool>>(false);
    const std::uint32_t number = ++m_lastEcho;  // the answer to an earlier request may arrive only now
    service->AddCommandHandler("LockStep", [isBack, number](const Pv2::Command& echo) {
        if (echo.Type() == practice::Lag::kNoLag && echo.ReadContent<std::uint32_t>() == number) *isBack = true;
    });
    service->SendCommand(Pv2::Command(practice::Lag::kNoLag, number));
    const bool hasCome = Await([&] { return isBack->load(); }, isHopeless);
    service->RemoveCommandHandler("LockStep");
    return hasCome;
}

bool LockStep::AwaitWeb() {
    const auto isAnswered = [this] {
        const int left = engine::Http::NumUnfinished();
        return !left || static_cast<std::size_t>(left) <= Ask(m_platform, "web", &practice::Server::NumHeldBack);
    };
    return Await([&] { return isAnswered() && !PvMobile::LuaLoader::IsUnpacking(); }, [] { return false; });
}

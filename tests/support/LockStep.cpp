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

/// In real time. False: it won't come about while the clock stands.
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
    const bool isWebQuiet = AwaitWeb();  // first, since a page may send something over the link
    const bool isLinkQuiet = AwaitLink();
    // Whoever can't be waited for gets a turn at least, or his link would time out. So do the clients of other players.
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

/// An echo takes the same way as every other command, so what was before it has arrived. That may have led to more.
/// Without traffic there is one now and then: the link's thread must have its turns, or it would take the time between them for a sleep.
bool LockStep::AwaitLink() {
    constexpr int kMostEchoes = 5;  // other players may never fall silent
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
    const std::uint32_t number = ++m_lastEcho;  // an earlier one may have been given up, and still come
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

#include "ui/layers/Patience.h"

#include <utility>

#include "ui/layers/LoadingView.h"
#include "ui/layers/SystemMessage.h"

namespace PvMobile {

bool Patience::IsOver() {
    constexpr std::uint64_t kLongestFrame = 3000;
    const std::uint64_t now = Velkor::TickClock::Now();
    const bool wasAway = now - std::exchange(m_askedAt, now) > kLongestFrame;
    if (wasAway || !LoadingView::Instance()->getIsLoading()) Renew();
    return m_limit.TakeAndRestart();
}

std::string Patience::Reason() { return SystemMessage::GetJoinResult(Pv2::USER_JOIN_GAME_GAME_SERVER_TIMEOUT); }

}

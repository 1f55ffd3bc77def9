/*
 * Limits an unbroken wait behind the loading view: a call that finds the view not loading renews
 * the limit before testing it.
 */
#include "ui/layers/Patience.h"

#include "core/time/AwakeLimit.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/SystemMessage.h"

namespace PvMobile {

bool Patience::IsOver() {
    if (!LoadingView::Instance()->getIsLoading()) Renew();
    if (Velkor::HasSlept(m_askedAt)) m_limit.Restart();
    return m_limit.TakeAndRestart();
}

std::string Patience::Reason() { return SystemMessage::GetJoinResult(Pv2::USER_JOIN_GAME_GAME_SERVER_TIMEOUT); }

}

#include "lobby/stage/Reentry.h"

#include "app/AppHooks.h"
#include "app/gateway/UserApplication.h"
#include "app/text/MultiLanguage.h"
#include "core/Random.h"
#include "net/client/OldStays.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBoxMgr.h"

namespace PvMobile {
namespace {

constexpr std::uint32_t kFirstPause = 2400, kLongestPause = 6000, kLongestTime = 45000;
constexpr int kCancelAlone = 3;  // the style of a message box that has only a cancel button

std::string Text(const char* key) { return MultiLanguage::SystemInfoString(key); }

}

bool Reentry::TakeRefusal(engine::Slot onGivenUp) {
    const UserApplication& user = *UserApplication::sharedUserApplication();
    if (user.GetAccessDenyReason() != Pv2::AccessDenyReason::DuplicateLogin || !Pv2::OldStays::Has(user.GetUserName())) return false;
    if (!std::exchange(m_isUnderWay, true)) {
        m_limit.Start(kLongestTime);
        m_longestPause = kFirstPause;
        LoadingView::Instance()->UnLoading();  // the loading view would cover the message box
        const std::string lost = Text("STRING_LEAVE_GAME_BASE_DISCONNECT");
        // The lobby shows `transferText` once it is connected. If that is the same text, the player would read it twice.
        if (GetAppState().transferText == lost) SetAppTransferText({});
        MsgBoxMgr::GetInstance()->RequestMsgBox(
            kCancelAlone, lost + "\n" + Text("STRING_CONNECT_TIP1") + "\n" + Text("STRING_CONNECT_TIP2"), std::move(onGivenUp));
    }
    if (m_limit.IsOver()) return false;
    // The pause is random, because the platform may have lost the connections of all players at once.
    m_pause.Start(Velkor::GenRandomUint(m_longestPause / 4 * 3, m_longestPause));
    m_longestPause = std::min(m_longestPause * 8 / 7, kLongestPause);
    return true;
}

bool Reentry::TakeTurn() {
    m_limit.Look();
    if (!m_pause.IsDue()) return false;
    m_pause.Stop();
    return true;
}

void Reentry::End() {
    if (!std::exchange(m_isUnderWay, false)) return;
    m_pause.Stop();
    MsgBoxMgr::GetInstance()->CloseTopBox();
    LoadingView::Instance()->Loading();
}

}

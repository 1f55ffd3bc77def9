#include "login/LoginStage.h"

#include "app/AppHooks.h"
#include "app/KeyboardMgr.h"
#include "app/UserApplication.h"
#include "ui/LoadingView.h"
#include "ui/View.h"

namespace PvMobile {

void LoginStage::StageBegin() {
    UserApplication::sharedUserApplication()->ResetUserClient();
    GetAppState().connectPending = true;
    const ui::Row rows[] = {
        {"ground", ui::Picture, "CommonResource/Lobby/LobbyBg.png", "", {0.5f, 0.5f}},
    };
    ui::View().Build(*this, rows);
    LoadingView::Instance()->UnLoading();
}

void LoginStage::StageEnd() { RemoveAllChildren(); }

void LoginStage::SetKeyBoardIsShow(bool show) {
    show ? KeyboardMgr::Instance()->ShowKeyboards() : KeyboardMgr::Instance()->HideKeyboards();
}

}

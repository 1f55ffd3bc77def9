/*
 * Connects the user interface with code that can't call it directly. `FillAppHooks` stores lambdas
 * in the shared `AppHooks`, which pass each call on to the message boxes or the loading view.
 */
#include "ui/UiHooks.h"

#include "app/AppHooks.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBoxMgr.h"

namespace PvMobile {

UiHooks& GetUiHooks() {
    // Never deleted, so the hooks stay usable while other static objects are destroyed.
    static UiHooks& hooks = *new UiHooks;
    return hooks;
}

void FillAppHooks() {
    AppHooks& hooks = GetAppHooks();
    hooks.requestMsgBox = [](int type, const std::string& text, engine::Slot onClick) {
        MsgBoxMgr::GetInstance()->RequestMsgBox(type, text, std::move(onClick));
    };
    hooks.showLoading = [] { LoadingView::Instance()->Loading(); };
    hooks.hideLoading = [](float delay) {
        delay > 0 ? LoadingView::Instance()->UnLoadingDelay(delay) : LoadingView::Instance()->UnLoading();
    };
    hooks.setDownloadTip = [](int tip) { LoadingView::Instance()->SetDownloadTip(static_cast<TipType>(tip)); };
}

}

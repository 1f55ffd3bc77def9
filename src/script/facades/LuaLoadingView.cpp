/*
 * Registers the loading view's functions for scripts under their own names. The entries forward
 * directly to the LoadingView instance and keep no state here.
 */
#include "script/facades/LuaLoadingView.h"

#include "ui/layers/LoadingView.h"

namespace PvMobile {

void LuaLoadingView::RegisterLua() {
    // The instance is fetched inside each function, so registration itself doesn't touch the view.
    OpenLuaController<LuaLoadingView>("LuaLoadingView")
        .Has({
            {"DownloadLoading", [] { LoadingView::Instance()->DownloadLoading(); }},
            {"Loading", [] { LoadingView::Instance()->Loading(); }},
            {"AlphaLoading", [] { LoadingView::Instance()->AlphaLoading(); }},
            {"UnLoading", [] { LoadingView::Instance()->UnLoading(); }},
            {"UnLoadingDelay", [](float seconds) { LoadingView::Instance()->UnLoadingDelay(seconds); }},
            {"PushText", [](GivenText text) { LoadingView::Instance()->PushText(text); }},
            {"SetLayerType", [](int type) { LoadingView::Instance()->SetLayerType(type); }},
            {"ResetLayerType", [] { LoadingView::Instance()->ResetLayerType(); }},
        });
}

}

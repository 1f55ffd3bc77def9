/*
 * Remembers which holder began last, so that only this one can hide the shared loading view.
 * Ending or releasing the hold gives up that claim.
 */
#include "ui/layers/LoadingHold.h"

#include "ui/layers/LoadingView.h"

namespace PvMobile {

// Null while no holder has a claim. It is only compared, never dereferenced.
const LoadingHold* LoadingHold::s_newest = nullptr;

void LoadingHold::Begin(Form form) {
    s_newest = this;
    LoadingView& view = *LoadingView::Instance();
    switch (form) {
        case Translucent:
            return view.AlphaLoading();
        case Opaque:
            return view.Loading();
        case Download:
            return view.DownloadLoading();
    }
}

bool LoadingHold::End() {
    if (s_newest != this) return false;
    s_newest = nullptr;
    LoadingView::Instance()->UnLoading();
    return true;
}

void LoadingHold::Release() {
    if (s_newest == this) s_newest = nullptr;
}

}

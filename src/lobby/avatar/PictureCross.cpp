/*
 * Passes requests for a picture to the Java host app and hands the answer to the waiting callback,
 * of which there is one slot per kind of request.
 */
#include "lobby/avatar/PictureCross.h"

#include "app/device/HostMethods.h"

using PvMobile::CallHost, PvMobile::HostMethodName;

namespace {

PictureCross::OnPick s_onPick;
PictureCross::OnClip s_onClip;

constexpr HostMethodName<void> kPick = "GameAppBase.PickImageFromGallery";
constexpr HostMethodName<void, int, int> kPickAndClip = "GameAppBase.PickAndClipImage";

}

void PictureCross::PickImageFromGallery(OnPick onPick) {
    // Stored before the check, because `OnPicked` takes the callback from here even without a
    // picker.
    s_onPick = std::move(onPick);
    if (!engine::JavaHost::Has(kPick.Row())) return OnPicked(false, "", 0, 0);
    CallHost(kPick);
}

void PictureCross::PickAndClipImage(int width, int height, OnClip onClip) {
    s_onClip = std::move(onClip);
    if (!engine::JavaHost::Has(kPickAndClip.Row())) return OnClipped(false, "");
    CallHost(kPickAndClip, width, height);
}

void PictureCross::OnPicked(bool picked, const std::string& file, int width, int height) {
    // The slot is emptied before the call, so the callback can start another request.
    std::exchange(s_onPick, nullptr)(picked, file, width, height);
}

void PictureCross::OnClipped(bool picked, const std::string& file) { std::exchange(s_onClip, nullptr)(picked, file); }

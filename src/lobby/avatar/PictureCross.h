#pragma once
#include <string>

#include "engine/Callback.h"

/// The host app's picture picker. Each request gets one answer, or none if another request of the same kind replaces it first. If the host
/// app has no picker, the answer is that nothing was picked. Main thread only.
class PictureCross {
public:
    using OnPick = engine::Callback<void(bool picked, const std::string& file, int width, int height)>;
    using OnClip = engine::Callback<void(bool picked, const std::string& file)>;

    static void PickImageFromGallery(OnPick onPick);
    static void PickAndClipImage(int width, int height, OnClip onClip);

    // The host's answers
    static void OnPicked(bool picked, const std::string& file, int width, int height);
    static void OnClipped(bool picked, const std::string& file);
};

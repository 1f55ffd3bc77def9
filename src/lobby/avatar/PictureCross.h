#pragma once
#include <string>

#include "engine/Callback.h"

/// The host's picker of pictures. A request replaces one of its kind that waits, and is answered once; a host without a picker cancels.
/// Main thread only.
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

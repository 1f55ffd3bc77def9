package com.orvel.utility;

import com.orvel.host.Picker;

/** Opens the picture picker, which reports the result through `UserPictureChangerAvatar`. */
public final class GameAppBase {
    public static void PickImageFromGallery() { Picker.open(null); }
    public static void PickAndClipImage(int width, int height) { Picker.open(new Picker.Size(width, height)); }
}

package com.orvel.utility;

import com.orvel.host.Desktop;

public final class UserPictureChanger {
    public static native void PictoTexture(byte[] picture, int size);

    public static void CreateContextMenu() { Desktop.would("ask for a picture of the player"); }
}

package com.orvel.utility;

public final class UserPictureChangerAvatar {
    public static native void picSavedCallBack(String file);
    public static native void cancelCapturePic();
    public static native void onImagePick(String file, int width, int height);
    public static native void onCancelPickImage();
}

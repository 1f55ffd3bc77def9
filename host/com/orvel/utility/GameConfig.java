package com.orvel.utility;

/** Constants of this build of the library. */
public final class GameConfig {
    public static native String GetBannerAdNewsIdentifier();
    public static native String GetBannerAdNewsIdentifierEn();
    public static native String GetBannerAdIdentifier();
    public static native String GetBannerAdIdentifierEn();
    public static native String GetFacebookAppId();
    public static native String GetBundleIdentifier();
    public static native int GetGameKind();
    public static native int GetClientType();
}

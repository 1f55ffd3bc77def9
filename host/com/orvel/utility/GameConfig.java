package com.orvel.utility;

/** What the library was built as. */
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

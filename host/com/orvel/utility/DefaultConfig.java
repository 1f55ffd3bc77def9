package com.orvel.utility;

/** Where the library looks for its platform. */
public final class DefaultConfig {
    public static native int GetSystemEnvironment();
    public static native String GetFacebookLoginUrl();
    public static native String GetPvConfigUrl();
    public static native String GetGameConfigUrl();
    public static native String GetCdnConfigDomain();
}

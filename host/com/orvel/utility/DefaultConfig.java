package com.orvel.utility;

/** The library's environment, such as a test environment, and the addresses at which it looks for the platform. */
public final class DefaultConfig {
    public static native int GetSystemEnvironment();
    public static native String GetFacebookLoginUrl();
    public static native String GetPvConfigUrl();
    public static native String GetGameConfigUrl();
    public static native String GetCdnConfigDomain();
}

package com.orvel.utility;

/** The addresses at which the library looks for the platform. */
public final class DefaultConfig {
    public static native int GetSystemEnvironment();
    public static native String GetFacebookLoginUrl();
    public static native String GetPvConfigUrl();
    public static native String GetGameConfigUrl();
    public static native String GetCdnConfigDomain();
}

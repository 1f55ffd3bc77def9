package com.orvel.utility;

/** Calls from the host app to the library. */
public final class CPlusConnect {
    public static native void ClickBackBtn();
    public static native void SetNetWorkState(boolean online);
    public static native String GetConfigValue(String key);
    public static native void PostPayWebData(String url, String body);
    public static native void LoadPayWebWithUrl(String url);
    public static native void RegisterSuccess(String text);
    public static native void RegisterCancel();
}

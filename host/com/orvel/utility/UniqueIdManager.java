package com.orvel.utility;

import com.orvel.host.Home;

/** The library's folders. Their paths end in a separator. On a phone, the first folder remains when the app is uninstalled. */
public final class UniqueIdManager {
    public static String GetDevicePath() { return Home.folder("shared"); }
    public static String GetAppPath() { return Home.folder("app"); }
}

package com.orvel.utility;

import com.orvel.host.Home;

/** Folders, each ending in a separator. On a phone the first one outlives the app. */
public final class UniqueIdManager {
    public static String GetDevicePath() { return Home.folder("shared"); }
    public static String GetAppPath() { return Home.folder("app"); }
}

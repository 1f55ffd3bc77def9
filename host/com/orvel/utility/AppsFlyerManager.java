package com.orvel.utility;

import com.orvel.host.Desktop;

/** Install tracking. */
public final class AppsFlyerManager {
    public static void SetCurrencyCode(String code) { Desktop.would("track amounts in " + code); }
    public static void SendEvent(String name, String value) { Desktop.would("track the event " + name + " " + value); }
    public static void SendUserId(String id) { Desktop.would("track the user"); }
}

package com.orvel.utility;

import com.orvel.host.Desktop;

/** Analytics; called from any thread. */
public final class GaManager {
    public static void SetScreenName(String name) { tell("screen " + name); }
    public static void SetProperty(String key, String value) { tell("property " + key); }
    public static void SetUserId(String id) { tell("user"); }
    public static void SetDimension(String text) { tell("dimension " + text); }
    public static void SendSession(String text) { tell("session " + text); }
    public static void SendEvent(String category, String action, String label, int value) {
        tell(category + " / " + action + " / " + label + " / " + value);
    }

    private static void tell(String what) { Desktop.would("tell analytics: " + what); }
}

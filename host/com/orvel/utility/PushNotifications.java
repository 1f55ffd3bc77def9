package com.orvel.utility;

import com.orvel.host.Desktop;

public final class PushNotifications {
    public static void Register(int number, String text, long deviceId) { Desktop.would("register for push messages"); }
}

package com.orvel.utility;

import com.orvel.host.Desktop;

/** The desktop's host app doesn't support Facebook: signing in always fails. */
public final class FacebookAdapter {
    public static native void AddFbFriend(String id, int first, int second, String name, int third);

    private static final int IDLE = 0;
    private static final int FAILED = 2;
    private static volatile int state = IDLE;

    public static void LoginToFB() {
        Desktop.would("sign in to Facebook");
        state = FAILED;
    }
    public static void LogoutFromFB() { state = IDLE; }
    public static int GetFBConnectState() { return state; }
    public static String GetFacebookLc() { return ""; }
    public static void SendFBPurchaseEvent(String currency, String event, String text, float amount) {
        Desktop.would("tell Facebook of " + event + ": " + amount + " " + currency);
    }
}

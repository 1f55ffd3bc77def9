package com.orvel.SocialCenter;

import com.orvel.host.Desktop;

/** The desktop's host app doesn't support Yahoo: signing in always fails. */
public final class Yahoo {
    public static native void LoginFinish(String token);
    public static native void SetConnectionState(int state);

    private static final int IDLE = 0;

    public static void OpenWeb() {
        Desktop.would("sign in to Yahoo");
        LoginFinish("");
    }
    public static void Logout() { SetConnectionState(IDLE); }
}

package com.orvel.utility;

import com.orvel.host.Desktop;
import com.orvel.host.Home;
import com.orvel.host.Store;
import java.util.concurrent.ThreadLocalRandom;

public final class UrlConnect {
    public static native String GetEnvironmentStr();
    public static native void ForceLogout();
    public static native void SetIsAutoLoginFromLobby(String account, String checkKey);
    public static native void SetLoginAccount(String account);
    public static native void ShowAlert(String message, String title);
    public static native void ShowMessage(String text);
    public static native void CallExitGame();

    private static volatile String loginCode = "";

    public static void connectUrl(String url) { Desktop.would("open " + Desktop.withoutQuery(url)); }
    public static boolean isNetworkConnected() { return Desktop.isOnline(); }
    public static void setUserLC(String code) { loginCode = code; }

    public static String getVersion() { return Desktop.option("version"); }
    public static String getPackageName() { return GameConfig.GetBundleIdentifier(); }
    public static String GetModel() { return System.getProperty("os.name"); }
    public static String GetSystemVersion() { return System.getProperty("os.version"); }
    public static int GetAndroidSDKVersionWithJava() { return 30; }

    public static void VibrateMobile() { Desktop.would("vibrate"); }
    public static boolean HasVibrate() { return true; }

    public static long getDeviceID() {
        return Long.parseLong(Home.id("device", () -> Long.toString(ThreadLocalRandom.current().nextLong(1, Long.MAX_VALUE))));
    }
    public static String getAndOpenMacAddress() { return Home.id("mac", Home::macAddress); }
    public static String getADID() { return Home.id("advertising", Home::uuid); }

    public static void openGooglePlay(String first, String second, String third) { Desktop.would("start the app " + first); }
    public static void openStore(String product) { Desktop.would("open the store at " + product); }
    public static boolean sendRequestPurchase(String product) { return Store.open(loginCode, product); }
}

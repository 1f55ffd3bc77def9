package com.orvel.utility;

import com.orvel.host.Desktop;

/** The web view that floats above the game: here only its state. */
public final class WebviewMgr {
    private static volatile boolean shown;

    public static void LoadWebWithJava(String url, boolean flag) { Desktop.would("load the page " + Desktop.withoutQuery(url)); }
    public static void LoadWebWithJavaFullScreen(String url) { Desktop.would("show the page " + Desktop.withoutQuery(url) + " full screen"); }
    public static void LoadUrlAndPostDataWithJava(String url, String body) {
        Desktop.would("post " + body.length() + " characters to " + Desktop.withoutQuery(url));
    }
    public static void ShowWebViewWithJava(int x, int y, int width, int height) {
        Desktop.would("show the web view at " + x + ", " + y + ", " + width + " x " + height);
        shown = true;
    }
    public static void HideWebViewWithJava() {
        if (shown) Desktop.would("hide the web view");
        shown = false;
    }
    public static boolean IsShowWebWithJava() { return shown; }
}

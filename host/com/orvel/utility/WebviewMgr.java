package com.orvel.utility;

import com.orvel.host.Desktop;
import com.orvel.host.WebView;

/** The web view that floats above the game: here it prints the words of its page. */
public final class WebviewMgr {
    private static volatile boolean shown;

    public static void LoadWebWithJava(String url, boolean flag) { WebView.load(url, null); }
    public static void LoadWebWithJavaFullScreen(String url) { Desktop.would("show the page " + Desktop.withoutQuery(url) + " full screen"); }
    public static void LoadUrlAndPostDataWithJava(String url, String body) { WebView.load(url, body); }
    public static void ShowWebViewWithJava(int x, int y, int width, int height) {
        Desktop.would("show the web view at " + x + ", " + y + ", " + width + " x " + height);
        shown = true;
    }
    public static void HideWebViewWithJava() {
        if (shown) Desktop.would("hide the web view");
        shown = false;
        WebView.close();
    }
    public static boolean IsShowWebWithJava() { return shown; }
}

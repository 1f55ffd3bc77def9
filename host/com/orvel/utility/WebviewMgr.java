package com.orvel.utility;

import com.orvel.host.WebView;

/** Opens web views: one in front of the game, and one that fills the screen. */
public final class WebviewMgr {
    public static void LoadWebWithJava(String url, boolean flag) { WebView.PANEL.load(url, null); }
    public static void LoadUrlAndPostDataWithJava(String url, String body) { WebView.PANEL.load(url, body); }
    public static void ShowWebViewWithJava(int x, int y, int width, int height) { WebView.PANEL.show(x, y, width, height); }
    public static void HideWebViewWithJava() { WebView.PANEL.hide(); }

    public static void LoadWebWithJavaFullScreen(String url) {
        WebView.SCREEN.load(url, null);
        WebView.SCREEN.show(0, 0, 0, 0);
    }
}

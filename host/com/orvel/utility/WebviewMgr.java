package com.orvel.utility;

import com.orvel.host.WebView;

/** The web view that floats above the game, and one for whole screens. */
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

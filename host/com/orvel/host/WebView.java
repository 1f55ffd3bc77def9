package com.orvel.host;

import com.orvel.utility.CPlusConnect;
import java.io.IOException;
import java.net.URI;

/**
 * Replaces the phone's web view. Shows the text of a page in front of the app, with a button if the page has a form. Also logs the start of
 * the text.
 */
public final class WebView implements Sheet.Owner {
    private static final int MOST_PRINTED = 300;

    /** A view in front of the app. The app sets its place and closes it. */
    public static final WebView PANEL = new WebView(true);
    /** For pages that take the whole screen, and that only the player closes. */
    public static final WebView SCREEN = new WebView(false);

    private final boolean isTheApps;
    private final Sheet sheet = new Sheet(this);
    private Page page;       // null if no page is loaded
    private int loads;       // number of the last request; answers to older ones are dropped
    private boolean failed;  // true if the last request has failed
    private boolean shown;

    private WebView(boolean isTheApps) { this.isTheApps = isTheApps; }

    /** Sends a GET request, or a POST request with `form` if it isn't null. */
    public synchronized void load(String url, String form) {
        forget();
        Desktop.inBackground("web view", new Loading(this, loads, url, form));
    }

    /** The numbers are pixels of the screen. */
    public synchronized void show(int x, int y, int width, int height) {
        sheet.place(x, y, width, height);
        shown = true;
        draw();
    }

    /** Closes the view and forgets its page. */
    public synchronized void hide() {
        shown = false;
        sheet.hide();
        forget();
    }

    /** Returns false if there is no page with a form. */
    synchronized boolean sendForm() {
        if (page == null || page.button().isEmpty()) return false;
        load(page.address().toString(), page.form());
        return true;
    }

    @Override
    public void choose(int choice) { sendForm(); }

    @Override
    public void close() {
        if (isTheApps) {
            CPlusConnect.ClickBackBtn();
        } else {
            hide();
        }
    }

    /** Loads a page in the background. Not a lambda: Java creates a lambda's class at its first use, which would delay a frame. */
    private record Loading(WebView view, int load, String url, String form) implements Desktop.Work {
        @Override
        public void run() throws InterruptedException {
            try {
                var answer = Web.fetch(URI.create(url), form);
                view.take(load, new Page(answer.uri(), answer.body()));
            } catch (IOException | IllegalArgumentException e) {
                // Don't log the exception: its text may contain the whole address, with a login code.
                System.err.println("Host: the page " + Desktop.withoutQuery(url) + " doesn't load");
                view.fail(load);
            }
        }
    }

    private synchronized void take(int load, Page loaded) {
        if (load != loads) return;
        page = loaded;
        String words = (page.title() + " " + page.words() + " " + page.button()).replaceAll("\\s+", " ").strip();
        System.err.println("Host: the page " + Desktop.withoutQuery(page.address().toString()) + " says: "
                + words.substring(0, Math.min(words.length(), MOST_PRINTED)));
        draw();
    }

    private synchronized void fail(int load) {
        if (load != loads) return;
        failed = true;
        draw();
    }

    private void forget() {
        page = null;
        failed = false;
        loads++;
        draw();
    }

    private void draw() {
        if (!shown) return;
        if (page == null) {
            sheet.show("", failed ? "這個網頁打不開。" : "載入中……");
        } else if (page.button().isEmpty()) {
            sheet.show(page.title(), page.words());
        } else {
            sheet.show(page.title(), page.words(), page.button());
        }
    }
}

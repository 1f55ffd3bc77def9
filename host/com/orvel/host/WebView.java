package com.orvel.host;

import com.orvel.utility.CPlusConnect;
import java.io.IOException;
import java.net.URI;

/** Fetches a page, prints its words and shows them on a sheet. Its form can be sent, once. */
public final class WebView implements Sheet.Owner {
    private static final int MOST_PRINTED = 300;

    /** The one that floats above the app, which places and closes it. */
    public static final WebView PANEL = new WebView(true);
    /** For pages that take the whole screen, and that only the player closes. */
    public static final WebView SCREEN = new WebView(false);

    private final boolean isTheApps;
    private final Sheet sheet = new Sheet(this);
    private Page page;      // null: none has come
    private int loads;      // only the last one shows
    private boolean shown;

    private WebView(boolean isTheApps) { this.isTheApps = isTheApps; }

    /** With a form it posts that. */
    public synchronized void load(String url, String form) {
        forget("載入中……");
        Desktop.inBackground("web view", new Loading(this, loads, url, form));
    }

    /** In pixels of the screen. */
    public synchronized void show(int x, int y, int width, int height) {
        sheet.place(x, y, width, height);
        shown = true;
        draw("載入中……");
    }

    /** The page is forgotten. */
    public synchronized void hide() {
        shown = false;
        sheet.hide();
        forget("");
    }

    /** False: there is no page with a form. */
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

    /** No lambda: Java would make its class at the first use, in one of the app's frames. */
    private record Loading(WebView view, int load, String url, String form) implements Desktop.Work {
        @Override
        public void run() throws InterruptedException {
            try {
                var answer = Web.fetch(URI.create(url), form);
                view.take(load, new Page(answer.uri(), answer.body()));
            } catch (IOException | IllegalArgumentException e) {  // whose text may hold the whole address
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
        draw("");
    }

    private synchronized void fail(int load) {
        if (load == loads) draw("這個網頁打不開。");
    }

    private void forget(String said) {
        page = null;
        loads++;
        draw(said);
    }

    /** The words stand there when there is no page. */
    private void draw(String otherwise) {
        if (!shown) return;
        if (page == null) {
            sheet.show("", otherwise);
        } else if (page.button().isEmpty()) {
            sheet.show(page.title(), page.words());
        } else {
            sheet.show(page.title(), page.words(), page.button());
        }
    }
}

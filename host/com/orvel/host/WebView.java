package com.orvel.host;

import java.io.IOException;
import java.net.URI;
import java.net.http.HttpResponse;
import java.util.regex.Pattern;
import java.util.stream.Stream;

/** Fetches the web view's page and prints its words. A line may send the page's form, once. */
public final class WebView {
    private static final Pattern FIELD = Pattern.compile("<input[^>]* name=\"([^\"]*)\" value=\"([^\"]*)\"");
    private static final int MOST_PRINTED = 300;

    private static HttpResponse<String> page;  // null: none has come
    private static int loads;                  // only the last one shows

    /** With a form it posts that. */
    public static synchronized void load(String url, String form) {
        close();
        Desktop.inBackground("web view", new Loading(loads, url, form));
    }

    /** No lambda: Java would make its class at the first use, in one of the app's frames. */
    private record Loading(int load, String url, String form) implements Desktop.Work {
        @Override
        public void run() throws InterruptedException {
            try {
                show(load, Web.fetch(URI.create(url), form));
            } catch (IOException | IllegalArgumentException e) {  // whose text may hold the whole address
                System.err.println("Host: the page " + Desktop.withoutQuery(url) + " doesn't load");
            }
        }
    }

    public static synchronized void close() {
        page = null;
        loads++;
    }

    /** False: there is no page with a form. */
    static synchronized boolean sendForm() {
        if (page == null || !page.body().contains("<form")) return false;
        var fields = FIELD.matcher(page.body()).results().flatMap(field -> Stream.of(field.group(1), field.group(2)));
        load(page.uri().toString(), Web.form(fields.toArray(String[]::new)));
        return true;
    }

    private static synchronized void show(int load, HttpResponse<String> answer) {
        if (load != loads) return;
        page = answer;
        String words = answer.body().replaceAll("<[^>]*>", " ").replaceAll("\\s+", " ").strip();
        System.err.println("Host: the page " + Desktop.withoutQuery(answer.uri().toString()) + " says: "
                + words.substring(0, Math.min(words.length(), MOST_PRINTED)));
    }

    private WebView() {}
}

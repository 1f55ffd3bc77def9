package com.orvel.utility;

import java.util.concurrent.BlockingQueue;
import java.util.concurrent.LinkedBlockingQueue;

/** Replaces the host's own class, and records which pages the library loads. */
public final class WebviewMgr {
    public static final BlockingQueue<String> said = new LinkedBlockingQueue<>();

    public static void LoadWebWithJava(String url, boolean flag) { said.add(Thread.currentThread().getName() + " " + url + " " + flag); }
    public static void LoadUrlAndPostDataWithJava(String url, String body) { said.add(url + " " + body); }
}

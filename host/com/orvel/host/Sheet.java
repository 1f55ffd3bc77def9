package com.orvel.host;

import com.orvel.utility.CPlusConnect;
import java.io.IOException;
import java.util.ArrayList;
import java.util.List;
import java.util.concurrent.BlockingQueue;
import java.util.concurrent.LinkedBlockingQueue;

/**
 * A simple page in front of the app, with a title, a text and choices. It replaces what a phone would show over the app: web pages, the
 * store and the picture picker. The library draws the sheet that was opened last.
 */
final class Sheet {
    /** Handles the player's touches on a sheet. It is never called on the library's main thread. */
    interface Owner {
        void choose(int choice) throws IOException;
        /** Called for the close button and for the back key. */
        void close();
    }

    private record Press(int sheet, int choice) {}

    private static final int CLOSE = -1;
    private static final List<Sheet> open = new ArrayList<>();
    private static final BlockingQueue<Press> presses = new LinkedBlockingQueue<>();
    private static int count = 0;

    private final int number;
    private final Owner owner;
    private int x, y, width, height;  // in pixels; if the width is 0, the sheet fills the screen
    private String title = "", words = "";
    private String[] choices = {};

    Sheet(Owner owner) {
        this.owner = owner;
        synchronized (Sheet.class) {
            number = ++count;
        }
    }

    /** Sets the place for the following calls of `show`. */
    void place(int x, int y, int width, int height) {
        this.x = x;
        this.y = y;
        this.width = width;
        this.height = height;
    }

    /** Opens the sheet, or changes its contents. A choice is the text of a button, or the path of a picture. */
    void show(String title, String words, String... choices) {
        synchronized (Sheet.class) {
            this.title = title;
            this.words = words;
            this.choices = choices;
            if (!open.contains(this)) open.add(this);
            drawLast();
        }
    }

    void hide() {
        synchronized (Sheet.class) {
            if (open.remove(this)) drawLast();
        }
    }

    /** Does what the phone's back key does: calls `close` for the last sheet, or reports the key to the app if no sheet is open. */
    static void pressBack() {
        Sheet last = last();
        if (last == null) {
            CPlusConnect.ClickBackBtn();
        } else {
            last.owner.close();
        }
    }

    static void keepHearing() throws InterruptedException {
        while (true) {
            Press press = presses.take();
            Sheet last = last();
            if (last == null || last.number != press.sheet) continue;  // the touched sheet has been closed or covered meanwhile
            try {
                if (press.choice == CLOSE) {
                    last.owner.close();
                } else {
                    last.owner.choose(press.choice);
                }
            } catch (IOException e) {
                System.err.println("Host: " + e);
            }
        }
    }

    private static synchronized Sheet last() { return open.isEmpty() ? null : open.get(open.size() - 1); }

    private static void drawLast() {
        Sheet last = last();
        if (last == null) {
            erase();
        } else {
            draw(last.number, last.x, last.y, last.width, last.height, last.title, last.words, last.choices);
        }
    }

    private static native void draw(int number, int x, int y, int width, int height, String title, String words, String[] choices);
    private static native void erase();
    /** The library calls this during a frame. So another thread does the work: see `keepHearing`. */
    private static void chosen(int number, int choice) { presses.add(new Press(number, choice)); }
}

package com.orvel.host;

import com.orvel.utility.CPlusConnect;
import java.io.IOException;
import java.util.ArrayList;
import java.util.List;
import java.util.concurrent.BlockingQueue;
import java.util.concurrent.LinkedBlockingQueue;

/** What a phone shows over the app by itself: a page, the store, the picker. The library draws the one that was opened last. */
final class Sheet {
    /** Hears its player, on a thread of the host. */
    interface Owner {
        void choose(int choice) throws IOException;
        /** As the back key does it. */
        void close();
    }

    private record Press(int sheet, int choice) {}

    private static final int CLOSE = -1;
    private static final List<Sheet> open = new ArrayList<>();
    private static final BlockingQueue<Press> presses = new LinkedBlockingQueue<>();
    private static int count = 0;

    private final int number;
    private final Owner owner;
    private int x, y, width, height;  // in pixels; without a size: the whole screen
    private String title = "", words = "";
    private String[] choices = {};

    Sheet(Owner owner) {
        this.owner = owner;
        synchronized (Sheet.class) {
            number = ++count;
        }
    }

    /** It takes effect when the sheet is shown next. */
    void place(int x, int y, int width, int height) {
        this.x = x;
        this.y = y;
        this.width = width;
        this.height = height;
    }

    /** Opens it, or changes what it says. A choice is the words of a button, or the path of a picture. */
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

    /** The phone's back key: the app hears it only when nothing else does. */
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
            if (last == null || last.number != press.sheet) continue;  // it has gone meanwhile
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
    /** The library calls it in the middle of a frame. */
    private static void chosen(int number, int choice) { presses.add(new Press(number, choice)); }
}

package com.orvel.engine;

import com.orvel.host.Home;

/** Starts and controls the library's frame loop. The library itself calls the last two methods. */
public final class Engine {
    /**
     * Runs the app on the calling thread, until it has ended and disconnected the player from the platform. Returns false if the app couldn't
     * start. The app can run only once in a process: a second call also returns false. So a phone's host app must end the process after this
     * call.
     */
    public static native boolean run(String writableFolder, String resources, boolean window);

    // The next four methods must be called before `run`.
    /** Writes the trace to this file, and its errors also to the phone's log. On a desktop, errors and warnings also go to the terminal. */
    public static native void logTo(String path);
    /** Makes the app's clock run this many times faster. */
    public static native void runFaster(int times);
    /** Whether the app downloads script packages. */
    public static native void useDownloads(boolean on);
    /** Writes to the trace how long frames take. */
    public static native void measure();

    // The next two methods add lines to the measurements of frames: the next step of a road, and the memory in use.
    public static native void mark(String act);
    public static native void markMemory(String when);

    // The next four methods may be called on any thread. They take effect in one of the next frames.
    public static native void enterBackground();
    public static native void enterForeground();
    public static native void end();
    /** Writes what a player would see as a PNG. */
    public static native void savePicture(String path);

    // With the methods below, roads look at the screen and touch it. `words` is the name of a node, or a part of a text on the screen. For
    // `tap` and `place`, `words` can also be a point, "X,Y".
    public static native boolean shows(String words);
    public static native boolean tap(String words);
    /** Returns the position of the node or text as "X,Y", or an empty text if it isn't on the screen. */
    public static native String place(String words);
    public static native void touch(int phase, float x, float y);
    public static final int DOWN = 0;
    public static final int MOVE = 1;
    public static final int UP = 2;
    public static native void type(String text);
    public static native void press(int key);
    public static final int BACKSPACE = 1;
    public static final int RETURN = 3;

    public static String getDeviceModel() { return System.getProperty("os.arch"); }
    public static String getIMEI() { return Home.id("imei", Home::digits); }
}

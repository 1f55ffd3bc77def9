package com.orvel.engine;

import com.orvel.host.Home;

/** The way into the library's frame loop, and the two facts about the device that it asks for. */
public final class Engine {
    /**
     * Runs the app; the calling thread is its main thread until it ends. With a window, unless the app shall go without.
     * It runs once in a process: a second call, during the first or after it, gives false. So a phone's host ends the process when it has
     * returned. By then the player is signed out of the platform.
     */
    public static native boolean run(String writableFolder, String resources, boolean window);
    /** Before that: the trace goes to this file, and only its errors to the terminal. */
    public static native void logTo(String path);
    /** Before it too: the app's clock runs so many times faster. */
    public static native void runFaster(int times);
    /** And this: the app downloads its script packages. */
    public static native void useDownloads(boolean on);
    /** And this: the trace says what frames cost. */
    public static native void measure();
    /** Lines among those measurements: what the road does next, and how much memory is in use. */
    public static native void mark(String act);
    public static native void markMemory(String when);

    // From any thread; they take effect before the next frame.
    public static native void enterBackground();
    public static native void enterForeground();
    public static native void end();
    /** Writes what a player would see as a PNG. */
    public static native void savePicture(String path);

    // A player's eyes and fingers. What is meant by words is a name on the screen or a part of a text; for a tap also a place, "X,Y".
    public static native boolean shows(String words);
    public static native boolean tap(String words);
    /** As "X,Y"; empty: there is no such thing. */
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

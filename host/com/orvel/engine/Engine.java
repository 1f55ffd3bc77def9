package com.orvel.engine;

import com.orvel.host.Home;

/** The way into the library's frame loop, and the two facts about the device that it asks for. */
public final class Engine {
    /** Runs the app; the calling thread is its main thread until it ends. With a window, unless the app shall go without. */
    public static native boolean run(String writableFolder, String resources, boolean window);
    /** Before that: the trace goes to this file, and only its errors to the terminal. */
    public static native void logTo(String path);

    // From any thread; they take effect before the next frame.
    public static native void enterBackground();
    public static native void enterForeground();
    public static native void end();
    /** Writes what a player would see as a PNG. */
    public static native void savePicture(String path);

    // A player's eyes and fingers. What is meant by words is a name on the screen or a part of a text; for a tap also a place, "X,Y".
    public static native boolean shows(String words);
    public static native boolean tap(String words);
    public static native void type(String text);
    public static native void press(int key);
    public static final int BACKSPACE = 1;
    public static final int RETURN = 3;

    public static String getDeviceModel() { return System.getProperty("os.arch"); }
    public static String getIMEI() { return Home.id("imei", Home::digits); }
}

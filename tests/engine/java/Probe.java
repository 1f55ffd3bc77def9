package com.orvel.probe;

import java.lang.ref.WeakReference;
import java.util.ArrayList;
import java.util.Collections;
import java.util.List;

/** Methods that the tests of the Java bridge call. */
public final class Probe {
    private static final List<WeakReference<String>> seen = Collections.synchronizedList(new ArrayList<>());

    public static String echo(String text) { return text; }
    public static int units(String text) { return text.length(); }
    public static String nothing() { return null; }
    public static String smile() { return new String(new int[] {0x1F600, 0x4E2D}, 0, 2); }
    public static String broken() { return "a\uD83Db"; }
    public static boolean all(boolean flag, int number, long big, float part, byte[] bytes, String text) {
        return flag && number == -7 && big == 1L << 40 && part == 2.5f && bytes.length == 3 && bytes[2] == (byte) 200 && text.equals("x");
    }
    public static long big() { return -(1L << 40); }
    public static int fail() { throw new IllegalStateException("on purpose"); }

    /** Remembers the argument and the result without keeping them alive. */
    public static String note(String text) {
        String result = text + "!";
        seen.add(new WeakReference<>(text));
        seen.add(new WeakReference<>(result));
        return result;
    }
    public static int threads() { return Thread.activeCount(); }
    public static int noted() { return seen.size(); }
    public static int held() {
        System.gc();
        return (int) seen.stream().filter(text -> text.get() != null).count();
    }
}

package com.orvel.utility;

public final class LayoutMgr {
    /** A desktop has no keyboard on its screen. */
    public static void closeKeyBoard() {}
}

package com.orvel.utility;

public final class LayoutMgr {
    /** Does nothing, because a desktop has no on-screen keyboard. */
    public static void closeKeyBoard() {}
}

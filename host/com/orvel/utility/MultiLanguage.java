package com.orvel.utility;

import com.orvel.host.Desktop;

public final class MultiLanguage {
    public static native String GetLocalizedStringWithCPlus(String key, String table);

    /** 2 and 3 are traditional and simplified Chinese, all others English. */
    public static int GetLanguageWithJava() { return Integer.parseInt(Desktop.option("language")); }
}

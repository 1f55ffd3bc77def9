package com.orvel.utility;

import com.orvel.host.Home;
import java.nio.file.Files;
import java.nio.file.Path;

public final class CacheFile {
    public static native void nativeCallGetImageLocation(String name, String location);

    /** Returns the file's path in the cache, after a "1" if the file exists, or after a "0" if it doesn't. For an invalid name, returns only "0". */
    public static String getImagePath(String name) {
        Path cache = Path.of(Home.folder("cache"));
        Path file = cache.resolve(name).normalize();
        if (name.isEmpty() || !file.startsWith(cache)) return "0";
        return (Files.isRegularFile(file) ? "1" : "0") + file;
    }
}

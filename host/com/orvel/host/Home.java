package com.orvel.host;

import java.io.IOException;
import java.io.UncheckedIOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.nio.file.attribute.FileAttribute;
import java.nio.file.attribute.PosixFilePermissions;
import java.util.Objects;
import java.util.Properties;
import java.util.Set;
import java.util.UUID;
import java.util.concurrent.ThreadLocalRandom;
import java.util.function.Supplier;

/** The app's folder in the user's home. Nobody else can read what is in it. */
public final class Home {
    private static final FileAttribute<?> FOLDER = PosixFilePermissions.asFileAttribute(PosixFilePermissions.fromString("rwx------"));
    private static final FileAttribute<?> FILE = PosixFilePermissions.asFileAttribute(PosixFilePermissions.fromString("rw-------"));

    /** Made when it is missing; ends in a separator. */
    public static String folder(String name) {
        try {
            Path folder = Path.of(Desktop.option("home"), name).toAbsolutePath();
            return (Files.isDirectory(folder) ? folder : Files.createDirectories(folder, FOLDER)) + "/";
        } catch (IOException e) {
            throw new UncheckedIOException(e);
        }
    }

    /** A text that is made once and stays. */
    public static synchronized String id(String name, Supplier<String> make) {
        String known = get("ids", name);
        if (!known.isEmpty()) return known;
        String made = make.get();
        put("ids", name, made);
        return made;
    }

    public static String uuid() { return UUID.randomUUID().toString(); }
    public static String digits() { return Long.toString(ThreadLocalRandom.current().nextLong(100_000_000_000_000L, 1_000_000_000_000_000L)); }
    public static String macAddress() {
        StringBuilder text = new StringBuilder("02");  // given by hand, not by a maker
        for (int i = 0; i < 5; i++) text.append(String.format(":%02x", ThreadLocalRandom.current().nextInt(256)));
        return text.toString();
    }

    public static synchronized String get(String file, String key) { return read(file).getProperty(key, ""); }

    public static synchronized Set<String> keys(String file) { return read(file).stringPropertyNames(); }

    /** Null removes the key. */
    public static synchronized void put(String file, String key, String value) {
        Properties all = read(file);
        if (Objects.equals(value, all.getProperty(key))) return;
        if (value == null) {
            all.remove(key);
        } else {
            all.setProperty(key, value);
        }
        try {
            Path folder = Path.of(folder(""));
            Path fresh = Files.createTempFile(folder, file, ".new", FILE);
            try (var out = Files.newBufferedWriter(fresh)) {
                all.store(out, null);
            }
            Files.move(fresh, folder.resolve(file), StandardCopyOption.ATOMIC_MOVE);
        } catch (IOException e) {
            throw new UncheckedIOException(e);
        }
    }

    private static Properties read(String file) {
        Properties all = new Properties();
        Path path = Path.of(folder(""), file);
        if (!Files.exists(path)) return all;
        try (var in = Files.newBufferedReader(path)) {
            all.load(in);
        } catch (IOException e) {
            throw new UncheckedIOException(e);
        }
        return all;
    }

    private Home() {}
}

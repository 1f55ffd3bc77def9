package com.orvel.host;

import java.io.IOException;
import java.io.UncheckedIOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.nio.file.attribute.FileAttribute;
import java.nio.file.attribute.PosixFilePermissions;
import java.util.HashMap;
import java.util.LinkedHashSet;
import java.util.List;
import java.util.Map;
import java.util.Objects;
import java.util.Properties;
import java.util.Set;
import java.util.UUID;
import java.util.concurrent.ThreadLocalRandom;
import java.util.function.Supplier;

/** The folder in which the host app and the library keep their files. If it is created here, other users of the machine can't read it. */
public final class Home {
    private static final FileAttribute<?> FOLDER = PosixFilePermissions.asFileAttribute(PosixFilePermissions.fromString("rwx------"));
    private static final FileAttribute<?> FILE = PosixFilePermissions.asFileAttribute(PosixFilePermissions.fromString("rw-------"));
    private static final Object WRITING = new Object();
    private static final long RETRY_PAUSE = 5000;  // milliseconds

    private static final Map<String, Properties> known = new HashMap<>();  // contents by file name; each file is read once
    private static final Set<String> changed = new LinkedHashSet<>();  // files with changes that aren't written yet

    /**
     * Returns the path of the home folder or, if `name` isn't empty, of a folder inside it. The path ends in a separator. Creates the folder
     * if it is missing.
     */
    public static String folder(String name) {
        try {
            Path folder = Path.of(Desktop.option("home"), name).toAbsolutePath();
            return (Files.isDirectory(folder) ? folder : Files.createDirectories(folder, FOLDER)) + "/";
        } catch (IOException e) {
            throw new UncheckedIOException(e);
        }
    }

    /** Returns an id of this device. `make` creates it at the first call; after that, it never changes. */
    public static String id(String name, Supplier<String> make) {
        String kept = get("ids", name);
        return kept.isEmpty() ? keepFirst(name, make.get()) : kept;
    }

    /** Two threads may have created the id at the same time: both must return the same one. */
    private static synchronized String keepFirst(String name, String made) {
        if (get("ids", name).isEmpty()) putSoon("ids", name, made);
        return get("ids", name);
    }

    public static String uuid() { return UUID.randomUUID().toString(); }
    public static String digits() { return Long.toString(ThreadLocalRandom.current().nextLong(100_000_000_000_000L, 1_000_000_000_000_000L)); }
    public static String macAddress() {
        StringBuilder text = new StringBuilder("02");  // marks an address that no manufacturer has assigned
        for (int i = 0; i < 5; i++) text.append(String.format(":%02x", ThreadLocalRandom.current().nextInt(256)));
        return text.toString();
    }

    public static synchronized String get(String file, String key) { return read(file).getProperty(key, ""); }

    public static synchronized Set<String> keys(String file) { return read(file).stringPropertyNames(); }

    /** Stores a value, or removes it if it is null. Then writes all changed files, and throws if that fails; `keepWriting` tries again. */
    public static void put(String file, String key, String value) {
        putSoon(file, key, value);
        writeChanged();
    }

    /** Like `put`, but another thread writes the file, so that calls during a frame don't wait for the disk. */
    public static synchronized void putSoon(String file, String key, String value) {
        Properties all = read(file);
        if (Objects.equals(value, all.getProperty(key))) return;
        if (value == null) {
            all.remove(key);
        } else {
            all.setProperty(key, value);
        }
        changed.add(file);
        Home.class.notifyAll();
    }

    static void keepWriting() throws InterruptedException {
        while (true) {
            synchronized (Home.class) {
                while (changed.isEmpty()) Home.class.wait();
            }
            try {
                writeChanged();
            } catch (UncheckedIOException e) {
                System.err.println("Host: " + e.getCause());
                Thread.sleep(RETRY_PAUSE);
            }
        }
    }

    /** Writes all changed files. Throws if one of them can't be written; the next call tries again. */
    public static void writeChanged() {
        synchronized (WRITING) {
            UncheckedIOException failure = null;
            for (String file : changedFiles()) {
                try {
                    save(file);
                } catch (UncheckedIOException e) {
                    failure = e;  // the other files are still written
                }
            }
            if (failure != null) throw failure;
        }
    }

    private static synchronized List<String> changedFiles() { return List.copyOf(changed); }

    private static void save(String file) {
        Properties copy;
        synchronized (Home.class) {
            copy = (Properties) read(file).clone();
        }
        write(file, copy);
        synchronized (Home.class) {
            if (copy.equals(read(file))) changed.remove(file);  // otherwise, it has been changed again meanwhile
        }
    }

    private static void write(String file, Properties all) {
        try {
            Path folder = Path.of(folder(""));
            Path fresh = Files.createTempFile(folder, file, ".new", FILE);
            try {
                try (var out = Files.newBufferedWriter(fresh)) {
                    all.store(out, null);
                }
                Files.move(fresh, folder.resolve(file), StandardCopyOption.ATOMIC_MOVE);
            } finally {
                Files.deleteIfExists(fresh);  // only exists if it couldn't be written or moved
            }
        } catch (IOException e) {
            throw new UncheckedIOException(e);
        }
    }

    private static Properties read(String file) {
        if (!known.containsKey(file)) known.put(file, load(Path.of(folder(""), file)));
        return known.get(file);
    }

    private static Properties load(Path path) {
        Properties all = new Properties();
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

package com.orvel.host;

import com.orvel.engine.Engine;
import com.orvel.utility.CPlusConnect;
import com.orvel.utility.CacheFile;
import com.orvel.utility.SecretStore;
import com.orvel.utility.UrlConnect;
import java.io.BufferedReader;
import java.io.IOException;
import java.io.InputStreamReader;
import java.net.URI;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.ArrayList;
import java.util.Arrays;
import java.util.Collections;
import java.util.HashMap;
import java.util.List;
import java.util.Map;
import java.util.jar.JarEntry;
import java.util.jar.JarFile;

/**
 * The host app for desktops. It loads the library as a phone's host app does. What only a phone can do, such as vibrate, is logged.
 * Options have the form name=value. `Script` reads commands from a file or the standard input.
 */
public final class Desktop {
    private static final String OPTIONS = """
            library=FILE    the library to load
            resources=DIR   the folder with the files that are installed together with the app
            home=DIR        the folder in which the app and this host keep their files
            pictures=DIR    runs the app without a window, and saves pictures of the screen in this folder
            script=FILE     runs the commands in this file, and then ends the app; otherwise, reads commands from the standard input
            steps=DIR       the folder with the files for the command "do"
            seconds=N       ends the app after N seconds
            speed=N         makes the app's clock N times faster; the platform's clock must run at the same speed
            gallery=DIR     the folder with the player's own pictures, for the picture picker
            downloads=1     the app downloads script packages from the platform; otherwise, it only has those installed with it
            measure=1       writes to the trace how long frames take, for tools/speed; the command "picture" then does nothing
            version=TEXT    the app's version
            language=N      the phone's language: 2 for traditional Chinese, 3 for simplified Chinese, 8 for English

            Commands, one on each line:
            """;
    private static final long FRAMES_STACK = 16 << 20;  // bytes; more than the first thread of a process usually has

    private static final Path JAR = Path.of(URI.create(Desktop.class.getProtectionDomain().getCodeSource().getLocation().toString()));
    static final Path BUILD = JAR.getParent().getParent();
    private static final Map<String, String> options = new HashMap<>();
    private static volatile boolean online = true;

    static {
        String data = System.getenv().getOrDefault("XDG_DATA_HOME", System.getProperty("user.home") + "/.local/share");
        options.put("library", BUILD.resolve("src/libsorvanta.so").toString());
        options.put("resources", BUILD.resolve("resources").toString());
        options.put("home", data + "/sorvanta");
        options.put("pictures", "");
        options.put("script", "");
        options.put("steps", "host/steps");
        options.put("seconds", "");
        options.put("speed", "1");
        options.put("gallery", System.getProperty("user.home") + "/Pictures");
        options.put("downloads", "0");
        options.put("measure", "0");
        options.put("version", "1.0.0");
        options.put("language", "2");
    }

    public static void main(String[] words) throws Exception {
        if (!readOptions(words)) {
            System.err.println(OPTIONS + Script.ACTS);
            System.exit(2);
        }
        System.load(Path.of(option("library")).toAbsolutePath().toString());
        String trace = Home.folder("") + "trace.txt";
        Engine.logTo(trace);
        if (measures()) Engine.measure();
        Engine.runFaster(speed());
        Engine.useDownloads(option("downloads").equals("1"));
        System.err.println("Host: the trace is in " + trace);

        boolean window = option("pictures").isEmpty();
        boolean[] ran = {false}, played = {false};
        Thread frames = new Thread(null, () -> ran[0] = Engine.run(Home.folder("app"), option("resources"), window), "frames", FRAMES_STACK);
        frames.start();
        Runtime.getRuntime().addShutdownHook(new Thread(() -> endWith(frames)));
        CPlusConnect.SetNetWorkState(online);
        inBackground("warm-up", Desktop::warmUp);
        inBackground("home", Home::keepWriting);
        inBackground("orders", Store::keepSending);
        inBackground("sheets", Sheet::keepHearing);
        if (!option("seconds").isEmpty()) inBackground("end", Desktop::endInTime);
        if (option("script").isEmpty()) {
            if (!window) inBackground("pictures", Desktop::takePictures);
            inBackground("console", () -> Script.play(new BufferedReader(new InputStreamReader(System.in)), true));
            frames.join();
            System.exit(ran[0] ? 0 : 1);
        }
        Thread script = inBackground("script", () -> {
            try (BufferedReader lines = Files.newBufferedReader(Path.of(option("script")))) {
                played[0] = Script.play(lines, false);
            } finally {
                Engine.end();
            }
        });
        frames.join();
        script.join(1000);
        System.exit(ran[0] && played[0] ? 0 : 1);
    }

    /** Returns false if one of the words isn't an option. */
    public static boolean readOptions(String... words) {
        for (String word : words) {
            String[] parts = word.split("=", 2);
            if (parts.length != 2 || options.replace(parts[0], parts[1]) == null) return false;
        }
        return true;
    }

    public static String option(String name) { return options.get(name); }
    static int speed() { return Math.max(1, Integer.parseInt(option("speed"))); }
    static boolean measures() { return option("measure").equals("1"); }
    public static boolean isOnline() { return online; }
    static void setOnline(boolean now) { CPlusConnect.SetNetWorkState(online = now); }

    /** Logs what a phone would do now. */
    public static void would(String act) { System.err.println("Host: would " + act); }
    /** For addresses in the log: removes the query, which may contain a login code. */
    public static String withoutQuery(String url) { return url.replaceFirst("[?#].*", ""); }

    /** Called when the process is about to end. Ends the app, and then writes the files that have changed. */
    private static void endWith(Thread frames) {
        Engine.end();
        try {
            frames.join(5000);
        } catch (InterruptedException e) {
            Thread.currentThread().interrupt();
        }
        Home.writeChanged();
    }

    /** Does in advance what takes Java long the first time, and would then delay one of the app's frames. */
    private static void warmUp() throws IOException, ClassNotFoundException {
        UrlConnect.getDeviceID();
        UrlConnect.getAndOpenMacAddress();
        UrlConnect.getADID();
        Engine.getIMEI();
        SecretStore.load("");
        CacheFile.getImagePath("warm-up");
        withoutQuery("warm-up?");
        for (String name : classNames()) {
            if (!name.equals(Web.class.getName())) Class.forName(name);  // `Web` takes too long to load, and no frame uses it
        }
    }

    /** Returns the names of all classes of this host app. */
    static List<String> classNames() throws IOException {
        try (JarFile jar = new JarFile(JAR.toFile())) {
            List<String> names = new ArrayList<>();
            for (JarEntry entry : Collections.list(jar.entries())) {
                if (entry.getName().endsWith(".class")) names.add(entry.getName().replace(".class", "").replace('/', '.'));
            }
            return names;
        }
    }

    private static void endInTime() throws InterruptedException {
        Thread.sleep((long) (Double.parseDouble(option("seconds")) * 1000));
        Engine.end();
    }

    /** Takes a picture each second. Deletes it if it equals the one before. */
    private static void takePictures() throws IOException, InterruptedException {
        Path folder = Files.createDirectories(Path.of(option("pictures")).toAbsolutePath());
        byte[] last = {};
        for (int number = 1;;) {
            Thread.sleep(1000);
            Path picture = folder.resolve(String.format("%03d.png", number));
            Files.deleteIfExists(picture);
            Engine.savePicture(picture.toString());
            while (!Files.exists(picture)) Thread.sleep(50);
            byte[] bytes = Files.readAllBytes(picture);
            if (Arrays.equals(bytes, last)) {
                Files.delete(picture);
            } else {
                number++;
            }
            last = bytes;
        }
    }

    interface Work {
        void run() throws Exception;
    }

    static Thread inBackground(String name, Work work) {
        Thread thread = new Thread(() -> {
            try {
                work.run();
            } catch (Exception e) {
                System.err.println("Host: " + name + ": " + e);
            }
        }, name);
        thread.setDaemon(true);
        thread.start();
        return thread;
    }

    private Desktop() {}
}

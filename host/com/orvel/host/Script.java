package com.orvel.host;

import com.orvel.engine.Engine;
import java.io.BufferedReader;
import java.io.IOException;
import java.io.InputStream;
import java.net.URI;
import java.net.URLEncoder;
import java.nio.charset.StandardCharsets;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.Locale;
import java.util.function.BooleanSupplier;

/** Runs commands that simulate a phone and its player, one on each line. `ACTS` lists them. Lines that begin with "#" are comments. */
final class Script {
    static final String ACTS = """
            WORDS are the name of a node, or a part of a text on the screen. Commands wait for them, but by default for a minute at most.
            tap WORDS        taps the node or text; "tap X,Y" taps a point
            hold WORDS       puts a finger down there, and keeps it down
            release          lifts that finger
            drag WORDS to WORDS
                             moves a finger from the first place to the second
            type TEXT        types into the field that was tapped
            clear N          deletes N characters there with the backspace key
            enter            presses the enter key
            wait WORDS       waits until the node or text appears, and nothing covers it
            gone WORDS       waits until it has disappeared, or something covers it
            play MOVE | MOVE until WORDS
                             makes moves until WORDS appear. A move is a list of words that are tapped one after the other; a word
                             that ends in "?" only has to be on the screen. Each time, makes the first move whose first word is there
            money ACCOUNT    waits until the screen shows as many coins as the account has on the practice platform
            lay ROOM CARDS   presets the cards of the next deal in this room of the practice platform
            do STEPS WORD    runs the commands in the file STEPS.txt of the folder "steps", with WORD instead of "$1". Their pictures
                             get names that begin with s01-, s02- and so on
            meet             waits until a second host with the same folder "pictures" has run this command as often as this host
            patience SECONDS sets how long the following commands wait at most
            pause SECONDS    waits for this time on the app's clock
            picture NAME     saves a picture of the screen as NAME.png in the folder "pictures"
            memory LABEL     with measure=1, writes to the trace how much memory is in use
            pay              pays for the purchase that is open in the store, or sends the form on the open web page
            choose FILE      chooses a file in the picture picker, or a picture from the folder "pictures" by its name
            decline          cancels the purchase that is open in the store, or closes the picture picker
            back             presses the phone's back key
            offline, online  disconnects the phone from the network, or connects it again
            background, foreground
                             switches to another app, or back to this one
            quit             ends the app""";
    private static final String PLATFORM = "http://127.0.0.1:8085/practice";
    private static final int DRAG_STEPS = 10;

    private static long longestWait = 60_000;  // milliseconds; long, because a first start downloads much, and several tests run at once
    private static int numberedPictures = 0, meetings = 0;
    private static float[] finger = {0, 0};

    /** Returns false at the first line that fails. If `goesOn` is true, continues after such lines instead, and returns true at the end. */
    static boolean play(BufferedReader lines, boolean goesOn) throws IOException, InterruptedException {
        for (String line = lines.readLine(); line != null; line = lines.readLine()) {
            String act = line.strip();
            if (act.isEmpty() || act.startsWith("#") || play(act)) continue;
            System.err.println("Host: can't " + act);
            if (goesOn) continue;
            if (!Desktop.option("pictures").isEmpty()) picture("failed");
            return false;
        }
        return true;
    }

    private static boolean play(String line) throws IOException, InterruptedException {
        String[] parts = line.split("\\s+", 2);
        String words = parts.length > 1 ? parts[1] : "";
        if (Desktop.measures()) Engine.mark(line);
        switch (parts[0]) {
            case "tap" -> { return tap(words); }
            case "hold" -> { return hold(words); }
            case "release" -> Engine.touch(Engine.UP, finger[0], finger[1]);
            case "drag" -> { return drag(words.split("\\s+to\\s+", 2)); }
            case "type" -> Engine.type(words);
            case "clear" -> { for (int i = Integer.parseInt(words); i > 0; i--) Engine.press(Engine.BACKSPACE); }
            case "enter" -> Engine.press(Engine.RETURN);
            case "wait" -> { return until(() -> Engine.shows(words)); }
            case "gone" -> { return until(() -> !Engine.shows(words)); }
            case "play" -> { return playUntil(words.split("\\s+until\\s+", 2)); }
            case "money" -> { return until(() -> Engine.shows(moneyOf(words))); }
            case "lay" -> { return lay(words.split("\\s+", 2)); }
            case "do" -> { return doSteps(words.split("\\s+", 2)); }
            case "meet" -> { return meet(); }
            case "patience" -> longestWait = (long) (Double.parseDouble(words) * 1000);
            case "pause" -> pause(Double.parseDouble(words));
            case "picture" -> { return Desktop.measures() || picture(words); }
            case "memory" -> Engine.markMemory(words);
            case "pay" -> { return until(() -> Store.pay() || WebView.SCREEN.sendForm() || WebView.PANEL.sendForm()); }
            case "choose" -> { return until(Picker::isOpen) && Picker.choose(words); }
            case "decline" -> { return until(() -> Store.decline() || Picker.decline()); }
            case "back" -> Sheet.pressBack();
            case "offline", "online" -> Desktop.setOnline(parts[0].equals("online"));
            case "background" -> Engine.enterBackground();
            case "foreground" -> Engine.enterForeground();
            case "quit" -> Engine.end();
            default -> {
                System.err.println(ACTS);
                return false;
            }
        }
        return true;
    }

    private static boolean tap(String words) throws InterruptedException {
        boolean isDone = until(() -> Engine.tap(words));
        pauseAfterTap(0.4);
        return isDone;
    }

    /**
     * Waits before the next tap. If it came too soon, the app would take both for a double tap, whose second half can't press what the
     * first half has opened.
     */
    private static void pauseAfterTap(double seconds) throws InterruptedException {
        pause(seconds);
        // If a frame takes longer than 0.1 s, the app only counts 0.1 s, and the pause may be too short for the app. So this also waits for
        // four frames: each call of `shows` returns in the next frame.
        for (int frame = 0; frame < 4; frame++) Engine.shows("");
    }

    private static void pause(double seconds) throws InterruptedException { Thread.sleep((long) (seconds * 1000 / Desktop.speed())); }

    private static boolean doSteps(String[] nameAndWord) throws IOException, InterruptedException {
        for (String line : Files.readAllLines(Path.of(Desktop.option("steps"), nameAndWord[0] + ".txt"))) {
            String act = line.strip().replace("$1", nameAndWord[nameAndWord.length - 1]);
            if (act.startsWith("picture ")) act = act.replace("picture ", String.format("picture s%02d-", ++numberedPictures));
            if (act.isEmpty() || act.startsWith("#") || play(act)) continue;
            System.err.println("Host: can't " + act);
            return false;
        }
        return true;
    }

    private static boolean meet() throws IOException, InterruptedException {
        Path place = Files.createDirectories(Path.of(Desktop.option("pictures"), "meetings", Integer.toString(++meetings)));
        Files.createFile(place.resolve(Long.toString(ProcessHandle.current().pid())));
        return until(() -> place.toFile().list().length > 1);
    }

    private static boolean playUntil(String[] movesAndEnd) throws InterruptedException {
        if (movesAndEnd.length < 2) return false;
        for (long end = System.currentTimeMillis() + longestWait; !Engine.shows(movesAndEnd[1]); pause(0.4)) {
            if (System.currentTimeMillis() > end) return false;
            for (String move : movesAndEnd[0].split("\\|")) {
                if (makeMove(move.strip().split("\\s+"))) break;
            }
        }
        return true;
    }

    private static boolean makeMove(String[] words) throws InterruptedException {
        for (int i = 0; i < words.length; i++) {
            boolean done = words[i].endsWith("?") ? Engine.shows(words[i].replaceFirst("\\?$", "")) : Engine.tap(words[i]);
            if (!done) return i > 0;
            pauseAfterTap(0.3);
        }
        return true;
    }

    private static boolean lay(String[] roomAndCards) throws IOException {
        if (roomAndCards.length < 2) return false;
        String cards = URLEncoder.encode(roomAndCards[1], StandardCharsets.UTF_8);
        URI.create(PLATFORM + "/lay?theme=" + roomAndCards[0] + "&cards=" + cards).toURL().openStream().close();
        return true;
    }

    private static String moneyOf(String account) {
        try (InputStream answer = URI.create(PLATFORM + "/money?user=" + account).toURL().openStream()) {
            return String.format(Locale.ROOT, "%,d", Long.parseLong(new String(answer.readAllBytes()).strip()));
        } catch (IOException error) {
            return error.toString();
        }
    }

    /** Returns null if `words` don't appear on the screen in time. */
    private static float[] place(String words) throws InterruptedException {
        String[] found = {""};
        if (!until(() -> !(found[0] = Engine.place(words)).isEmpty())) return null;
        String[] numbers = found[0].split(",");
        return new float[] {Float.parseFloat(numbers[0]), Float.parseFloat(numbers[1])};
    }

    private static boolean hold(String words) throws InterruptedException {
        float[] at = place(words);
        if (at == null) return false;
        finger = at;
        Engine.touch(Engine.DOWN, at[0], at[1]);
        return true;
    }

    private static boolean drag(String[] ends) throws InterruptedException {
        float[] to = ends.length == 2 ? place(ends[1]) : null;
        if (to == null || !hold(ends[0])) return false;
        for (int step = 1; step <= DRAG_STEPS; step++) {
            float share = (float) step / DRAG_STEPS;
            Engine.touch(Engine.MOVE, finger[0] + (to[0] - finger[0]) * share, finger[1] + (to[1] - finger[1]) * share);
            pause(0.02);
        }
        pause(0.2);  // otherwise, a list would continue to scroll
        Engine.touch(Engine.UP, to[0], to[1]);
        return true;
    }

    private static boolean until(BooleanSupplier reached) throws InterruptedException {
        long rest = Desktop.measures() ? 1 : 50;  // milliseconds between checks; 1 makes them as frequent as the frames
        for (long end = System.currentTimeMillis() + longestWait; System.currentTimeMillis() < end; Thread.sleep(rest)) {
            if (reached.getAsBoolean()) return true;
        }
        return false;
    }

    private static boolean picture(String name) throws IOException, InterruptedException {
        Path picture = Files.createDirectories(Path.of(Desktop.option("pictures")).toAbsolutePath()).resolve(name + ".png");
        Files.deleteIfExists(picture);
        Engine.savePicture(picture.toString());
        return until(() -> Files.exists(picture));
    }

    private Script() {}
}

package com.orvel.host;

import com.orvel.engine.Engine;
import com.orvel.utility.CPlusConnect;
import java.io.BufferedReader;
import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.function.BooleanSupplier;

/** Plays the phone and its player from lines of text: one act a line, a "#" begins a remark. */
final class Script {
    static final String ACTS = """
            tap WORDS        on what has this name or this text; or X,Y
            type WORDS       into the field that was tapped
            clear N          takes N characters back there
            enter
            wait WORDS       until they show and nothing covers them, for 30 seconds at most
            gone WORDS       until they show no more
            pause SECONDS
            picture NAME     into the folder of pictures
            back, offline, online, background, foreground, quit""";
    private static final long LONGEST_WAIT = 30_000;

    /** Says whether all lines could be done; it ends at the first one that can't. */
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
        switch (parts[0]) {
            case "tap" -> { return until(() -> Engine.tap(words)); }
            case "type" -> Engine.type(words);
            case "clear" -> { for (int i = Integer.parseInt(words); i > 0; i--) Engine.press(Engine.BACKSPACE); }
            case "enter" -> Engine.press(Engine.RETURN);
            case "wait" -> { return until(() -> Engine.shows(words)); }
            case "gone" -> { return until(() -> !Engine.shows(words)); }
            case "pause" -> Thread.sleep((long) (Double.parseDouble(words) * 1000));
            case "picture" -> { return picture(words); }
            case "back" -> CPlusConnect.ClickBackBtn();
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

    private static boolean until(BooleanSupplier reached) throws InterruptedException {
        for (long end = System.currentTimeMillis() + LONGEST_WAIT; System.currentTimeMillis() < end; Thread.sleep(50)) {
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

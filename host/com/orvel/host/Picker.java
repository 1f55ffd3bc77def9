package com.orvel.host;

import com.orvel.utility.UserPictureChangerAvatar;
import java.awt.image.BufferedImage;
import java.io.File;
import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.ArrayList;
import java.util.Comparator;
import java.util.List;
import javax.imageio.ImageIO;

/**
 * Replaces the phone's picture picker. It stays open until the player chooses a picture or closes it, on its `Sheet` or with a command of
 * `Script`.
 */
public final class Picker {
    public record Size(int width, int height) {}

    private static final int MOST_OFFERED = 12;
    private static final Size SMALL = new Size(150, 150);
    private static final Sheet SHEET = new Sheet(new Sheet.Owner() {
        @Override
        public void choose(int choice) throws IOException { Picker.choose(offered.get(choice).toString()); }
        @Override
        public void close() { decline(); }
    });

    private static boolean open;
    private static Size clip;  // size to which the picture is cut; null leaves it as it is
    private static List<Path> offered = List.of();

    public static synchronized void open(Size size) {
        open = true;
        clip = size;
        System.err.println("Host: the picker is open: choose FILE, or decline");
        SHEET.show("選擇照片", "");
        Desktop.inBackground("picker", OFFER);
    }

    /** A constant, because Java creates a lambda's class at its first use: in `open`, this would delay a frame. */
    private static final Desktop.Work OFFER = () -> {
        List<Path> files = new ArrayList<>();
        List<String> small = new ArrayList<>();
        for (Path file : files()) {
            BufferedImage picture = read(file.toFile());
            if (picture == null) continue;
            File copy = new File(Home.folder("picker"), files.size() + ".png");
            ImageIO.write(middleOf(picture, SMALL), "png", copy);
            files.add(file);
            small.add(copy.getPath());
        }
        synchronized (Picker.class) {
            offered = files;
            if (open) SHEET.show("選擇照片", "", small.toArray(String[]::new));
        }
    };

    /** Returns null if the file isn't a picture, is damaged, or is too large for the memory. */
    private static BufferedImage read(File file) {
        try {
            return ImageIO.read(file);
        } catch (Exception | OutOfMemoryError e) {
            return null;
        }
    }

    /** Returns the newest pictures of the player's own folder. If it has none, returns pictures that come with the practice platform. */
    private static List<Path> files() throws IOException {
        List<Path> own = filesIn(Path.of(Desktop.option("gallery")), "*.{png,jpg,jpeg,PNG,JPG,JPEG}");
        return own.isEmpty() ? filesIn(Desktop.BUILD.resolve("web/rd2/kesto/chatservice/profilepictures"), "any??.png") : own;
    }

    private static List<Path> filesIn(Path folder, String names) throws IOException {
        List<Path> found = new ArrayList<>();
        if (!Files.isDirectory(folder)) return found;
        try (var files = Files.newDirectoryStream(folder, names)) {
            files.forEach(found::add);
        }
        found.sort(Comparator.comparing((Path file) -> file.toFile().lastModified()).reversed().thenComparing(Comparator.naturalOrder()));
        return found.subList(0, Math.min(found.size(), MOST_OFFERED));
    }

    static synchronized boolean isOpen() { return open; }

    /** Returns false, and leaves the picker open, if the file isn't a picture. */
    static synchronized boolean choose(String name) throws IOException {
        File file = new File(name).exists() ? new File(name) : new File(Desktop.option("pictures"), name);
        BufferedImage picture = read(file);
        if (picture == null) return false;
        close();
        if (clip == null) {
            UserPictureChangerAvatar.onImagePick(file.getAbsolutePath(), picture.getWidth(), picture.getHeight());
            return true;
        }
        File clipped = new File(Home.folder("picker"), "clipped.png");
        ImageIO.write(middleOf(picture, clip), "png", clipped);
        UserPictureChangerAvatar.picSavedCallBack(clipped.getPath());
        return true;
    }

    /** Returns false if the picker isn't open. */
    static synchronized boolean decline() {
        if (!open) return false;
        close();
        if (clip == null) {
            UserPictureChangerAvatar.onCancelPickImage();
        } else {
            UserPictureChangerAvatar.cancelCapturePic();
        }
        return true;
    }

    private static void close() {
        open = false;
        SHEET.hide();
    }

    /** Cuts the largest piece with the proportions of `size` from the picture's middle, and scales it to that size. */
    private static BufferedImage middleOf(BufferedImage picture, Size size) {
        double step = Math.min((double) picture.getWidth() / size.width, (double) picture.getHeight() / size.height);
        double left = (picture.getWidth() - step * size.width) / 2, top = (picture.getHeight() - step * size.height) / 2;
        BufferedImage piece = new BufferedImage(size.width, size.height, BufferedImage.TYPE_INT_ARGB);
        for (int y = 0; y < size.height; y++) {
            for (int x = 0; x < size.width; x++) {
                piece.setRGB(x, y, picture.getRGB((int) (left + (x + 0.5) * step), (int) (top + (y + 0.5) * step)));
            }
        }
        return piece;
    }

    private Picker() {}
}

package com.orvel.host;

import com.orvel.utility.UserPictureChangerAvatar;
import java.awt.image.BufferedImage;
import java.io.File;
import java.io.IOException;
import javax.imageio.ImageIO;

/** The phone's picker of pictures. It stays open until a line chooses a file or declines. */
public final class Picker {
    public record Size(int width, int height) {}

    private static boolean open;
    private static Size clip;  // null: the picture as it is

    public static synchronized void open(Size size) {
        open = true;
        clip = size;
        System.err.println("Host: the picker is open: choose FILE, or decline");
    }

    static synchronized boolean isOpen() { return open; }

    /** False: it is no picture, and the picker stays open. */
    static synchronized boolean choose(String name) throws IOException {
        File file = new File(name).exists() ? new File(name) : new File(Desktop.option("pictures"), name);
        BufferedImage picture = file.isFile() ? ImageIO.read(file) : null;
        if (picture == null) return false;
        open = false;
        if (clip == null) {
            UserPictureChangerAvatar.onImagePick(file.getAbsolutePath(), picture.getWidth(), picture.getHeight());
            return true;
        }
        File clipped = new File(Home.folder("picker"), "clipped.png");
        ImageIO.write(middleOf(picture, clip), "png", clipped);
        UserPictureChangerAvatar.picSavedCallBack(clipped.getPath());
        return true;
    }

    /** False: it isn't open. */
    static synchronized boolean decline() {
        if (!open) return false;
        open = false;
        if (clip == null) {
            UserPictureChangerAvatar.onCancelPickImage();
        } else {
            UserPictureChangerAvatar.cancelCapturePic();
        }
        return true;
    }

    /** The largest piece of that shape, brought to that size. */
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

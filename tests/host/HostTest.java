import com.orvel.SocialCenter.Yahoo;
import com.orvel.engine.Engine;
import com.orvel.host.Desktop;
import com.orvel.host.Home;
import com.orvel.utility.BillingManager;
import com.orvel.utility.CPlusConnect;
import com.orvel.utility.CacheFile;
import com.orvel.utility.DefaultConfig;
import com.orvel.utility.GameConfig;
import com.orvel.utility.MultiLanguage;
import com.orvel.utility.SecretStore;
import com.orvel.utility.UniqueIdManager;
import com.orvel.utility.UrlConnect;
import com.orvel.utility.UserPictureChanger;
import com.orvel.utility.WebviewMgr;
import java.io.UncheckedIOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.attribute.PosixFilePermissions;
import java.util.concurrent.TimeUnit;

/** Tests the host's classes together with the library in one Java virtual machine, while the frame loop runs. */
public final class HostTest {
    private static int faults;

    private static void expect(Object expected, Object actual) {
        if (expected.equals(actual)) return;
        faults++;
        System.out.println("line " + new Throwable().getStackTrace()[1].getLineNumber() + ": expected " + expected + ", got " + actual);
    }

    public static void main(String[] words) throws Exception {
        Path home = Files.createTempDirectory("sorvanta-host");
        for (String word : words) expect(true, Desktop.readOptions(word));
        expect(true, Desktop.readOptions("home=" + home));
        System.load(Desktop.option("library"));

        filesAreTheUsersAlone(home);
        failedWritesAreRepeated(home);
        Thread frames = new Thread(null, () -> Engine.run(home + "/", home + "/", false), "frames", 16 << 20);
        frames.start();
        libraryCallsBack();  // first, because it waits until the frames run, as the next lines require
        expect(false, Engine.run(home + "/", home + "/", false));
        libraryAnswers();
        Engine.end();
        frames.join(20_000);
        expect(false, frames.isAlive());
        expect(false, Files.readString(home.resolve("Preferences.json")).contains("LoginMode"));
        expect("", CPlusConnect.GetConfigValue("nobody answers any more"));
        expect(false, Engine.run(home + "/", home + "/", false));
        System.exit(faults == 0 ? 0 : 1);
    }

    private static void filesAreTheUsersAlone(Path home) throws Exception {
        SecretStore.save("AccountPassword", "密碼 = 😀\n");
        expect("密碼 = 😀\n", SecretStore.load("AccountPassword"));
        Home.writeChanged();
        expect("rw-------", PosixFilePermissions.toString(Files.getPosixFilePermissions(home.resolve("secrets"))));
        SecretStore.remove("AccountPassword");
        expect("", SecretStore.load("AccountPassword"));
        expect(UrlConnect.getDeviceID(), UrlConnect.getDeviceID());
        expect("rwx------", PosixFilePermissions.toString(Files.getPosixFilePermissions(Path.of(UniqueIdManager.GetAppPath()))));

        expect("0", CacheFile.getImagePath("../secrets"));
        expect("0", CacheFile.getImagePath("x.png").substring(0, 1));
        Files.writeString(home.resolve("cache/x.png"), "x");
        expect("1" + home + "/cache/x.png", CacheFile.getImagePath("x.png"));
    }

    private static void failedWritesAreRepeated(Path home) throws Exception {
        expect("", Home.get("orders", "1"));  // reads the file, before a folder in its place prevents writing
        Path obstacle = Files.createDirectory(home.resolve("orders"));
        Home.putSoon("orders", "1", "gems");
        try {
            Home.put("other", "1", "coins");
            expect("an exception", "none");
        } catch (UncheckedIOException e) {
            expect(true, Files.isRegularFile(home.resolve("other")));
        }
        Files.delete(obstacle);
        Home.put("orders", "1", "gems");  // writes the file although the value is the same, since the first attempt failed
        expect(true, Files.isRegularFile(home.resolve("orders")));
    }

    private static void libraryAnswers() {
        expect(10, GameConfig.GetGameKind());
        expect(1057, GameConfig.GetClientType());
        expect(2, DefaultConfig.GetSystemEnvironment());
        expect("", DefaultConfig.GetPvConfigUrl());
        expect("External", UrlConnect.GetEnvironmentStr());
        // This string table doesn't exist, so the key itself is returned.
        expect("鍵 😀", MultiLanguage.GetLocalizedStringWithCPlus("鍵 😀", "CommonResource/Locale/Absent"));
    }

    private static void libraryCallsBack() throws Exception {
        CPlusConnect.LoadPayWebWithUrl("https://x/?name=中😀");
        expect("frames https://x/?name=中😀 true", WebviewMgr.said.poll(20, TimeUnit.SECONDS));
        CPlusConnect.PostPayWebData("https://x/", "a=b");
        expect("https://x/ a=b", WebviewMgr.said.poll(20, TimeUnit.SECONDS));

        for (int size : new int[] {Integer.MIN_VALUE, 0, 3, Integer.MAX_VALUE}) UserPictureChanger.PictoTexture(new byte[3], size);
        UserPictureChanger.PictoTexture(null, 1);
        BillingManager.CallPurchaseResponse(0, null, "product", "", "");
        Yahoo.LoginFinish(null);
        UrlConnect.SetIsAutoLoginFromLobby(null, null);  // must not change how the player signs in
        expect("", CPlusConnect.GetConfigValue("no such key"));  // answers only after the calls above have been handled
    }
}

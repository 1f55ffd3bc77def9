package com.orvel.host;

import com.orvel.utility.BillingManager;
import com.orvel.utility.CPlusConnect;
import com.orvel.utility.SecretStore;
import java.io.IOException;
import java.io.UncheckedIOException;
import java.net.URI;

/**
 * Replaces the phone's store. A purchase stays open until the player pays or declines it, on its `Sheet` or with a command of `Script`. When
 * it is paid, the host app sends an order to the platform, and repeats it until the platform confirms it. The platform credits each order
 * number only once.
 */
public final class Store {
    private static final int PAID = 0, DECLINED = 1;
    private static final String ORDERS = "orders";  // file with products by order number; their login codes are in `SecretStore`
    private static final long RESEND_PAUSE = 5000;

    private record Purchase(String loginCode, String product) {}

    private static final Sheet SHEET = new Sheet(new Sheet.Owner() {
        @Override
        public void choose(int choice) {
            if (choice == 0) {
                pay();
            } else {
                decline();
            }
        }
        @Override
        public void close() { decline(); }
    });

    private static Purchase open;

    public static synchronized boolean open(String loginCode, String product) {
        if (loginCode.isEmpty() || open != null) return false;
        open = new Purchase(loginCode, product);
        System.err.println("Host: the store offers " + product + ": pay, or decline");
        SHEET.show("商店", "要購買「" + product + "」嗎？", "付款", "取消");
        return true;
    }

    /** Returns false if no purchase is open. */
    static boolean pay() {
        Purchase purchase = take();
        if (purchase == null) return false;
        String number = Home.uuid();
        SecretStore.save(secretOf(number), purchase.loginCode);
        keep(number, purchase.product);
        Desktop.inBackground("store", () -> {
            send(number);
            BillingManager.CallPurchaseResponse(PAID, "paid", purchase.product, number, "");
        });
        return true;
    }

    /** Returns false if no purchase is open. */
    static boolean decline() {
        Purchase purchase = take();
        if (purchase == null) return false;
        Desktop.inBackground("store", () -> BillingManager.CallPurchaseResponse(DECLINED, "declined", purchase.product, "", ""));
        return true;
    }

    static void keepSending() throws InterruptedException {
        while (true) {
            Thread.sleep(RESEND_PAUSE / Desktop.speed());
            for (String number : Home.keys(ORDERS)) send(number);
        }
    }

    private static synchronized Purchase take() {
        Purchase taken = open;
        open = null;
        SHEET.hide();
        return taken;
    }

    private static void send(String number) throws InterruptedException {
        String product = Home.get(ORDERS, number), site = CPlusConnect.GetConfigValue("AndroidPayUrl");
        if (product.isEmpty() || site.isEmpty()) return;
        String form = Web.form("lc", SecretStore.load(secretOf(number)), "product", product, "order", number);
        try {
            if (Web.fetchSafely(URI.create(site + "store/order"), form).statusCode() != 200) return;
        } catch (IOException | IllegalArgumentException e) {
            return;  // `keepSending` tries again
        }
        // If the order stays on the disk, the next start sends it again, and needs its login code.
        if (keep(number, null)) SecretStore.remove(secretOf(number));
        System.err.println("Host: the platform has confirmed " + product);
    }

    /** Saves an order, or removes it if `product` is null. Returns false if not everything could be saved: `Home` tries again. */
    private static boolean keep(String number, String product) {
        try {
            Home.put(ORDERS, number, product);
            return true;
        } catch (UncheckedIOException e) {
            System.err.println("Host: not everything could be saved: " + e.getCause());
            return false;
        }
    }

    private static String secretOf(String number) { return "order-" + number; }

    private Store() {}
}

package com.orvel.utility;

import com.orvel.host.Home;

/** Stores passwords, check keys and other secrets in a file that only the user can read. */
public final class SecretStore {
    private static final String FILE = "secrets";

    public static void save(String key, String secret) { Home.putSoon(FILE, key, secret.isEmpty() ? null : secret); }
    public static String load(String key) { return Home.get(FILE, key); }
    public static void remove(String key) { Home.putSoon(FILE, key, null); }
}

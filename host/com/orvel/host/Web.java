package com.orvel.host;

import java.io.IOException;
import java.net.URI;
import java.net.URLEncoder;
import java.net.http.HttpClient;
import java.net.http.HttpRequest;
import java.net.http.HttpResponse;
import java.nio.charset.StandardCharsets;
import java.time.Duration;
import java.util.Set;
import java.util.StringJoiner;

/** Web requests of the host app itself. They follow redirects. */
final class Web {
    private static final HttpClient CLIENT =
            HttpClient.newBuilder().version(HttpClient.Version.HTTP_1_1).followRedirects(HttpClient.Redirect.NORMAL).build();
    private static final Set<String> THIS_MACHINE = Set.of("127.0.0.1", "localhost");

    /** Sends a GET request, or a POST request with `form` if it isn't null. */
    static HttpResponse<String> fetch(URI address, String form) throws IOException, InterruptedException {
        if (!Desktop.isOnline()) throw new IOException("offline");
        HttpRequest.Builder request = HttpRequest.newBuilder(address).timeout(Duration.ofSeconds(20));
        if (form != null) request.header("Content-Type", "application/x-www-form-urlencoded").POST(HttpRequest.BodyPublishers.ofString(form));
        return CLIENT.send(request.build(), HttpResponse.BodyHandlers.ofString());
    }

    /** For forms with a login code: refuses addresses without https, except on this machine. */
    static HttpResponse<String> fetchSafely(URI address, String form) throws IOException, InterruptedException {
        if (!"https".equals(address.getScheme()) && !THIS_MACHINE.contains(String.valueOf(address.getHost()))) throw new IOException("no https");
        return fetch(address, form);
    }

    static String form(String... namesAndValues) {
        StringJoiner form = new StringJoiner("&");
        for (int i = 0; i < namesAndValues.length; i += 2) {
            form.add(namesAndValues[i] + "=" + URLEncoder.encode(namesAndValues[i + 1], StandardCharsets.UTF_8));
        }
        return form.toString();
    }

    private Web() {}
}

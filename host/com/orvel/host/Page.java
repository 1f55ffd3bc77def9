package com.orvel.host;

import java.net.URI;
import java.util.regex.Matcher;
import java.util.regex.Pattern;
import java.util.stream.Stream;

/** The parts of a web page that a `Sheet` can show: its title, its text and the button of its form. */
record Page(URI address, String html) {
    private static final Pattern TITLE = Pattern.compile("(?is)<title>(.*?)</title>");
    private static final Pattern BUTTON = Pattern.compile("(?is)<form.*?<button[^>]*>(.*?)</button>");
    private static final Pattern FIELD = Pattern.compile("<input[^>]* name=\"([^\"]*)\" value=\"([^\"]*)\"");
    private static final String UNSEEN = "(?is)<(title|style|script|button)\\b.*?</\\1>";
    private static final String LINE_START = "(?i)<(/?(p|h\\d|div|tr|ol|ul)|br)\\b[^>]*>";

    String title() { return group(TITLE); }

    /** Returns the text, with a line for each paragraph. If it begins with the title, the title is left out. */
    String words() {
        String lines = html.replaceAll(UNSEEN, "").replaceAll("\\s+", " ").replaceAll(LINE_START, "\n");
        String text = plain(lines.replaceAll("(?i)<li\\b[^>]*>", "\n・"));
        return text.startsWith(title()) ? text.substring(title().length()).strip() : text;
    }

    /** Returns the text on the form's button, or an empty text if there is none. */
    String button() { return group(BUTTON); }

    /** Returns the data that the form's button sends. */
    String form() {
        var fields = FIELD.matcher(html).results().flatMap(field -> Stream.of(plain(field.group(1)), plain(field.group(2))));
        return Web.form(fields.toArray(String[]::new));
    }

    private String group(Pattern pattern) {
        Matcher matcher = pattern.matcher(html);
        return matcher.find() ? plain(matcher.group(1)) : "";
    }

    private static String plain(String html) {
        return html.replaceAll("<[^>]*>", "").replace("&nbsp;", " ").replace("&lt;", "<").replace("&gt;", ">").replace("&quot;", "\"")
                .replace("&#39;", "'").replace("&amp;", "&").replaceAll("\\s*\n\\s*", "\n").strip();
    }
}

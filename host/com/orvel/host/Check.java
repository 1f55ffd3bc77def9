package com.orvel.host;

import java.io.IOException;
import java.lang.invoke.MethodType;
import java.lang.reflect.Method;
import java.lang.reflect.Modifier;
import java.nio.file.Path;
import java.util.Arrays;
import java.util.Set;
import java.util.TreeSet;
import java.util.jar.JarFile;

/** Compares what the library calls with what these classes offer, and what they call with what the library exports. */
public final class Check {
    /** Class, method and signature in one text; those that a host may leave out stand behind a "?". */
    private static native String[] hostMethods();
    private static native boolean exports(String function);

    public static void main(String[] words) throws Exception {
        if (!Desktop.readOptions(words)) throw new IllegalArgumentException(String.join(" ", words));
        System.load(Path.of(Desktop.option("library")).toAbsolutePath().toString());
        Set<String> called = new TreeSet<>(Arrays.asList(hostMethods()));
        Set<String> faults = new TreeSet<>();
        for (Class<?> type : bridgeClasses()) {
            for (Method method : type.getDeclaredMethods()) {
                if (!Modifier.isPublic(method.getModifiers()) || !Modifier.isStatic(method.getModifiers())) continue;
                if (Modifier.isNative(method.getModifiers())) {
                    String function = "Java_" + type.getName().replace('.', '_') + "_" + method.getName();
                    if (!exports(function)) faults.add("the library lacks " + function);
                } else {
                    String name = type.getName().replace('.', '/') + "." + method.getName()
                            + MethodType.methodType(method.getReturnType(), method.getParameterTypes()).toMethodDescriptorString();
                    if (!called.remove(name) && !called.remove("?" + name)) faults.add("nobody calls " + name);
                }
            }
        }
        called.removeIf(name -> name.startsWith("?"));
        for (String name : called) faults.add("the host lacks " + name);
        faults.forEach(System.out::println);
        System.exit(faults.isEmpty() ? 0 : 1);
    }

    private static Set<Class<?>> bridgeClasses() throws IOException, ClassNotFoundException {
        Set<Class<?>> found = new java.util.LinkedHashSet<>();
        try (JarFile jar = new JarFile(Check.class.getProtectionDomain().getCodeSource().getLocation().getPath())) {
            for (var entry : (Iterable<java.util.jar.JarEntry>) jar.stream()::iterator) {
                String name = entry.getName();
                if (!name.endsWith(".class") || name.startsWith("com/orvel/host/")) continue;
                found.add(Class.forName(name.substring(0, name.length() - ".class".length()).replace('/', '.')));
            }
        }
        return found;
    }

    private Check() {}
}

package com.orvel.host;

import java.io.IOException;
import java.lang.invoke.MethodType;
import java.lang.reflect.Method;
import java.lang.reflect.Modifier;
import java.nio.file.Path;
import java.util.Arrays;
import java.util.Set;
import java.util.TreeSet;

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
        for (String name : Desktop.classNames()) {
            if (!name.startsWith("com.orvel.host.")) found.add(Class.forName(name));
        }
        return found;
    }

    private Check() {}
}

package com.orvel.host;

import java.io.IOException;
import java.lang.invoke.MethodType;
import java.lang.reflect.Method;
import java.lang.reflect.Modifier;
import java.nio.file.Path;
import java.util.Arrays;
import java.util.Set;
import java.util.TreeSet;

/** A test: the host app must have exactly the methods that the library calls, and the library must export the host's native methods. */
public final class Check {
    /** Returns the methods that the library calls, each with class, name and signature in one text. Optional methods begin with "?". */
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

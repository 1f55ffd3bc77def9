/*
 * Runs the engine's bridge to Java against a real virtual machine, loaded once into the test
 * process, and checks how values, failures and native threads pass through it. The tests of the
 * fixture share that machine. The last test needs none: a C++ function answers in place of Java
 * until it is forgotten.
 */
#include "engine/system/JavaHost.h"

#include <dlfcn.h>
#include <gtest/gtest.h>
#include <jni.h>

#include <thread>

using engine::HostValue;
using engine::JavaHost;

namespace {

constexpr std::string_view kProbe = "com/orvel/probe/Probe";

// Set as soon as the machine exists and never cleared, because the suite detaches from the machine
// but doesn't destroy it.
bool s_runsJava = false;

/// A real Java machine in this process, with the class `Probe`.
class JavaMachine : public testing::Test {
protected:
    static void SetUpTestSuite() {  // a process can only have one virtual machine
        void* library = dlopen(TEST_JVM, RTLD_NOW);
        ASSERT_TRUE(library) << dlerror();
        // Looked up at run time, so the program needn't be linked with the Java library;
        // `decltype` takes the function's type from the header.
        const auto create = reinterpret_cast<decltype(&JNI_CreateJavaVM)>(dlsym(library, "JNI_CreateJavaVM"));
        std::string classPath = "-Djava.class.path=" TEST_PROBE_JAR;
        JavaVMOption options[] = {{classPath.data(), nullptr}};
        JavaVMInitArgs arguments{JNI_VERSION_1_8, std::size(options), options, JNI_FALSE};
        JavaVM* machine = nullptr;
        JNIEnv* java = nullptr;
        ASSERT_EQ(create(&machine, reinterpret_cast<void**>(&java), &arguments), JNI_OK);
        s_runsJava = true;
        JavaHost::Attach(machine, java->FindClass("com/orvel/probe/Probe"));
    }
    static void TearDownTestSuite() { JavaHost::Detach(); }

    static HostValue Call(std::string_view name, std::string_view signature, const std::vector<HostValue>& arguments = {},
                          HostValue otherwise = {}) {
        return JavaHost::Call({kProbe, name, signature}, arguments, std::move(otherwise));
    }
    // A failed call gives "none", so it can't pass for an empty text.
    static std::string Text(std::string_view name, std::string_view signature, const std::vector<HostValue>& arguments = {}) {
        return std::get<std::string>(Call(name, signature, arguments, "none"));
    }
};

constexpr char kTextToText[] = "(Ljava/lang/String;)Ljava/lang/String;";

}

/// The leak sanitizer calls this at the end. It can't check a process in which a Java virtual machine runs.
extern "C" int __lsan_is_turned_off() { return s_runsJava; }

TEST_F(JavaMachine, TextsAndNumbersReachJavaAndComeBackUnchanged) {
    // The last text holds a zero byte, so its length 3 must be given; otherwise the string would
    // end after `a`.
    for (const std::string& text :
         {std::string(), std::string("plain"), std::string("撲克大亂鬥"), std::string("a😀中"), std::string("a\0b", 3)})
        EXPECT_EQ(Text("echo", kTextToText, {text}), text);
    // Java counts UTF-16 units, and this character takes two.
    EXPECT_EQ(Call("units", "(Ljava/lang/String;)I", {"😀"}), HostValue(2));
    EXPECT_EQ(Text("smile", "()Ljava/lang/String;"), "😀中");
    EXPECT_EQ(Text("nothing", "()Ljava/lang/String;"), "");
    EXPECT_EQ(Text("broken", "()Ljava/lang/String;"), "ab");
    // The byte FF never occurs in UTF-8 and is left out. The literal is split because `b` would
    // otherwise count as a hexadecimal digit of the escape.
    EXPECT_EQ(Text("echo", kTextToText,
                   {"a\xff"
                    "b"}),
              "ab");
    // 2^40 doesn't fit in 32 bits, and 200 is -56 as a signed Java byte, so a value that is cut or
    // changes its sign would show.
    const std::vector<HostValue> all = {true, -7, std::int64_t(1) << 40, 2.5f, std::vector<std::uint8_t>{1, 2, 200}, "x"};
    EXPECT_EQ(Call("all", "(ZIJF[BLjava/lang/String;)Z", all), HostValue(true));
    EXPECT_EQ(Call("big", "()J"), HostValue(-(std::int64_t(1) << 40)));
}

TEST_F(JavaMachine, MissingAndThrowingMethodsReturnTheDefault) {
    EXPECT_EQ(Call("fail", "()I", {}, -1), HostValue(-1));
    EXPECT_EQ(Call("absent", "()I", {}, -1), HostValue(-1));
    EXPECT_EQ(Call("fail", "()J", {}, std::int64_t(5)), HostValue(std::int64_t(5)));
    EXPECT_EQ(JavaHost::Call({"com/orvel/probe/Absent", "x", "()I"}, {}, 3), HostValue(3));
    EXPECT_EQ(Call("units", "(Ljava/lang/String;)I", {7}, -1), HostValue(-1)) << "an argument of the wrong type";
    EXPECT_FALSE(JavaHost::Has({kProbe, "units", "()I"}));
    EXPECT_TRUE(JavaHost::Has({kProbe, "units", "(Ljava/lang/String;)I"}));
    // JNI forbids most calls while an exception is pending, so this shows that the failures above
    // left none behind.
    EXPECT_EQ(Text("echo", kTextToText, {"still"}), "still");
}

TEST_F(JavaMachine, NativeThreadsCallOftenAndLeaveNoReference) {
    const auto work = [] {
        for (int i = 0; i < 5000; ++i) ASSERT_EQ(Text("note", kTextToText, {"中"}), "中!");
    };
    work();
    const HostValue threads = Call("threads", "()I");
    std::thread native(work);
    native.join();
    EXPECT_EQ(Call("threads", "()I"), threads) << "a thread must detach from Java before it ends, or a phone ends the app";
    // Two runs of 5000 calls make 10000, and `noted` must report two for each call.
    EXPECT_EQ(Call("noted", "()I"), HostValue(20000));
    EXPECT_EQ(Call("held", "()I"), HostValue(0));
}

TEST(JavaHost, FunctionsAnswerInPlaceOfJava) {
    // The function is registered by class and name; no signature is given.
    JavaHost::Answer(kProbe, "units", [](const std::vector<HostValue>& arguments) -> HostValue {
        return static_cast<std::int32_t>(std::get<std::string>(arguments.at(0)).size());
    });
    const engine::HostMethod units{kProbe, "units", "(Ljava/lang/String;)I"};
    EXPECT_EQ(JavaHost::Call(units, {"four"}, -1), HostValue(4));
    JavaHost::ForgetAnswers();
    EXPECT_EQ(JavaHost::Call(units, {"four"}, -1), HostValue(-1));
}

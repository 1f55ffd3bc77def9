/*
 * Runs Lua snippets against a few bound native types and checks what crosses the border between
 * the two sides: values, errors, object lifetimes, files and the state itself. Nearly every test
 * creates a Headless, calls Register to bind the Test namespace where it needs one, and evaluates
 * text with Eval or ErrorOf, which bring the outcome back as a string through the script global
 * `result`. The bindings share static variables: GetInstance hands s_counter to scripts, so a test
 * has to set it before a script asks for it, and s_living follows the counters that scripts
 * constructed.
 */
#include <gtest/gtest.h>
#include <filesystem>
#include <fstream>

#include "engine/script/Binding.h"
#include "engine/script/ScriptEngine.h"
#include "engine/system/Files.h"
#include "engine/tree/Node.h"
#include "tests/support/Headless.h"
#include "tests/support/Script.h"
#include "tests/support/TraceLines.h"

using namespace engine;

namespace {

/// A class that scripts can use, with a state of its own.
struct Counter : Object {
    // The count changes only if `living` is given. The script constructor passes &s_living, while
    // the tests' own `new Counter` passes nothing, so s_living covers just the counters that
    // scripts made.
    explicit Counter(int* living = nullptr) : living(living) {
        if (living) ++*living;
    }
    ~Counter() override {
        if (living) --*living;
    }
    int Add(int by) { return sum += by; }
    int sum = 0;
    int* living;
};

// Its default constructor leaves `living` null, so a BigCounter doesn't show up in s_living.
struct BigCounter : Counter {};

// Not an Object, so it has no reference count; the bindings return it by value.
struct Price {
    std::string text;
};

// These keep their values from one test to the next. No test resets s_calls, so a test that lets
// Touch succeed would upset the one that expects 0.
int s_living = 0, s_calls = 0;
Counter* s_counter = nullptr;

void Register() {
    const ScriptNamespace space("Test");
    space.Class<Price>("Price").Has({
        Static("Of", [](const std::string& text) { return Price{text}; }),
        {"Text", [](Price& price) { return price.text; }},
    });
    // Touch has no parameters but must still be called on a counter; the test of wrong types
    // relies on that. Take turns null into -1, which can't be confused with the sum 0 of a new
    // counter.
    space.Class<Counter>("Counter").Has({
        Constructor([] { return Strong<Counter>::Adopt(new Counter(&s_living)); }),
        Static("GetInstance", [] { return s_counter; }),
        {"Add", &Counter::Add},
        {"Sum", [](Counter& counter) { return counter.sum; }},
        {"Touch", [] { ++s_calls; }},
        {"Throw", [] { throw std::runtime_error("no money"); }},
        {"Take", [](Counter* other) { return other ? other->sum : -1; }},
        {"SumAfter",
         [](Counter& counter, const ScriptValue& call) {
             // The script function may release the last native reference to the counter. Reading
             // the sum afterwards is what shows that the counter is kept alive during the call.
             call.Call();
             return counter.sum;
         }},
    });
    // Naming Counter as the base lets scripts call its methods on a BigCounter, as in
    // Test.BigCounter():Add(3).
    space.Class<BigCounter, Counter>("BigCounter").Has({Constructor<BigCounter>()});
    space.Has({
        {"Text", [](const std::string& text) { return "<" + text + ">"; }},
        {"Small", [](std::uint8_t number) { return number; }},
        {"Long", [](std::int64_t number) { return number; }},
        {"Real", [](float number) { return number; }},
        {"Flag", [](bool flag) { return flag; }},
        {"Point", [](Vec2 point) { return point * 2; }},
        {"Maybe", [](std::optional<int> number) { return number.value_or(-1); }},
        {"List", [](const std::vector<int>& numbers) { return numbers; }},
        {"PriceText", [](const Price& price) { return price.text; }},
    });
}

std::string Eval(const std::string& expression) {
    // If the text fails to compile or to run, the assignment below never happens and Eval returns
    // "failed" instead of the result of an earlier call.
    ScriptEngine::SetGlobal("result", "failed");
    // The text stays on one line, which is why the expected errors begin with "eval.lua:1: ". If
    // the expression has several results, tostring uses the first.
    ScriptEngine::RunText("result = tostring(" + expression + ")", "eval.lua");
    return ScriptEngine::Global("result").ToText();
}

/// The error that the script gets.
std::string ErrorOf(const std::string& code) { return Eval("select(2, pcall(function() " + code + " end))"); }

}

TEST(Scripts, ValuesCrossBothWays) {
    Headless app;
    Register();
    // Expected texts are what Lua's tostring gives. -9007199254740992 is -2^53, which a double
    // holds exactly, but tostring prints 14 significant digits: -9.007199254741e+15. Zero counts
    // as true in Lua, so Flag(0) is true. The first case compares inside the script, so the zero
    // byte in the text needn't survive the way back.
    const struct {
        const char *expression, *result;
    } cases[] = {
        {"Test.Text('a\\0b') == '<a\\0b>'", "true"},
        {"Test.Text(5)", "<5>"},
        {"Test.Text(nil)", "<>"},
        {"Test.Small(7.9)", "7"},
        {"Test.Small('12')", "12"},
        {"Test.Long(-9007199254740992)", "-9.007199254741e+15"},
        {"Test.Real('0.5')", "0.5"},
        {"Test.Flag(0)", "true"},
        {"Test.Flag(nil)", "false"},
        {"Test.Point({x = 1, y = '2'}).y", "4"},
        {"Test.Maybe()", "-1"},
        {"#Test.List({4, 5, 6})", "3"},
        {"Test.PriceText(Test.Price.Of('9.99'))", "9.99"},
        {"Test.Price.Of('1'):Text()", "1"},
    };
    for (const auto& c : cases) EXPECT_EQ(Eval(c.expression), c.result) << c.expression;
}

TEST(Scripts, ArgumentsOfTheWrongTypeNeverReachNativeCode) {
    Headless app;
    Register();
    // The local owns the counter and releases it at the end of the test. s_counter only borrows it
    // and must not be used after that.
    const Strong<Counter> counter = Strong<Counter>::Adopt(s_counter = new Counter);
    // With a dot instead of a colon, the first argument takes the place of the object, so Touch(1)
    // tries a number as the receiver. 0/0 is NaN, which no integer can represent. The last case
    // gives a plain table the metatable of the class, which must not turn it into an object.
    const char* cases[] = {
        "Test.Text({})",
        "Test.Small('abc')",
        "Test.Small(0/0)",
        "Test.Point(3)",
        "Test.Point({x = 1})",
        "Test.PriceText('9.99')",
        "Test.PriceText(Test.Counter())",
        "Test.Counter.GetInstance().Touch(1)",
        "Test.Counter.GetInstance().Touch(Test.Price.Of('1'))",
        "Test.Counter.GetInstance().Touch(engine.Node.Create())",
        "Test.Counter.GetInstance():Take(engine.Node.Create())",
        "Test.Counter.GetInstance().Touch(io.stdout)",
        "Test.Counter.Touch()",
        "Test.BigCounter.Touch(setmetatable({}, getmetatable(Test.BigCounter)))",
    };
    // If the code raised no error, pcall would return just true, select(2, ...) would leave
    // nothing for tostring, and Eval would give "failed", which doesn't match this prefix.
    for (const char* code : cases) EXPECT_TRUE(ErrorOf(code).starts_with("eval.lua:1: ")) << code << " gives " << ErrorOf(code);
    EXPECT_EQ(s_calls, 0);
    EXPECT_EQ(ErrorOf("Test.Text({})"), "eval.lua:1: Text: a text is needed, not a table");
    EXPECT_EQ(Eval("Test.BigCounter():Add(3)"), "3");  // derived classes pass
    // A new BigCounter has the sum 0. A result of -1 would mean that it arrived as null.
    EXPECT_EQ(Eval("Test.Counter.GetInstance():Take(Test.BigCounter())"), "0");
}

TEST(Scripts, ObjectsBelongToTheSideThatCreatedThem) {
    Headless app;
    Register();
    // The counters become garbage as soon as the loop drops them. The loop itself forces no
    // collection, so some are expected to be alive until the next step asks for one.
    Eval("(function() for i = 1, 100 do Test.Counter():Add(1) end end)()");
    EXPECT_GT(s_living, 0);
    Eval("collectgarbage()");
    EXPECT_EQ(s_living, 0);

    s_counter = new Counter;
    EXPECT_EQ(Eval("Test.Counter.GetInstance() == Test.Counter.GetInstance()"), "true");
    // The global `kept` survives the collection, yet the count below must be 1: a script's hold on
    // an object that native code created doesn't add a lasting reference.
    Eval("(function() kept = Test.Counter.GetInstance() end)()");
    Eval("collectgarbage()");
    EXPECT_EQ(s_counter->ReferenceCount(), 1u);
    // This destroys the counter while `kept` still refers to it. Its use must end in a script
    // error, not in an access to freed memory.
    s_counter->Release();
    EXPECT_EQ(ErrorOf("kept:Touch()"), "eval.lua:1: Test.Counter:Touch: the object is gone");

    // A new object may be created at the address of a destroyed one.
    for (int i = 0; i < 100; ++i) {
        const Strong<Counter> next = Strong<Counter>::Adopt(s_counter = new Counter);
        // `kept` still stands for the first counter. If the new one were mistaken for it, the
        // script would get an error here and not the sum 0.
        EXPECT_EQ(Eval("Test.Counter.GetInstance():Sum()"), "0");
    }
}

// Iterating over the weak table brings back objects that are already finalized. Ten rounds with a
// Counter and a Price each make 20 entries, and the final assert fails if fewer are found, since
// the checks inside the loop would then have tested too little.
TEST(Scripts, CollectedObjectsCanNoLongerBeUsed) {
    Headless app;
    Register();
    // After the garbage collection, a table with weak keys still contains the collected objects.
    RunLua(R"(
        notes, found = setmetatable({}, {__mode = "k"}), 0
        for i = 1, 10 do
            notes[Test.Counter()] = i
            notes[Test.Price.Of("9.99")] = i
        end
        collectgarbage()
        for object in pairs(notes) do
            found = found + 1
            assert(not pcall(function() return object:Sum() end) and not pcall(function() return object:Text() end))
            assert(not pcall(Test.PriceText, object) and not pcall(Test.Counter.Touch, object))
        end
        assert(found == 20))");
}

TEST(Scripts, ArgumentsLiveUntilTheCallEnds) {
    Headless app;
    Register();
    // Release sets s_counter to null before it drops the reference, so the test can tell
    // afterwards that it ran. SumAfter exists here as a plain function and in Register as a
    // method, which covers the counter both as an argument and as the receiver.
    ScriptNamespace("Test").Has({
        {"Release", [] { std::exchange(s_counter, nullptr)->Release(); }},
        {"SumAfter",
         [](Counter* counter, const ScriptValue& call) {
             call.Call();
             return counter->sum;
         }},
        {"SumOf", [](const std::vector<Counter*>& counters) { return counters.front()->sum; }},
    });
    // The counter is released while the call is still under way. In the third text the list has a
    // hole at position 2: reading it runs __index, which releases the counter after it was taken
    // from position 1 and before SumOf reads it.
    for (const char* sum : {
             "Test.SumAfter(Test.Counter.GetInstance(), Test.Release)",
             "Test.Counter.GetInstance():SumAfter(Test.Release)",
             "Test.SumOf(setmetatable({Test.Counter.GetInstance(), nil, Test.Counter()}, {__index = function() Test.Release() end}))",
         }) {
        s_counter = new Counter;
        s_counter->sum = 7;
        EXPECT_EQ(Eval(sum), "7");
        // Without this check, a Release that never ran would also give 7.
        EXPECT_FALSE(s_counter);
    }
}

TEST(Scripts, ErrorsPassBetweenScriptsAndNativeCodeWithTheirLine) {
    Headless app;
    Register();
    const Strong<Counter> counter = Strong<Counter>::Adopt(s_counter = new Counter);
    EXPECT_EQ(ErrorOf("Test.Counter.GetInstance():Throw()"), "eval.lua:1: Test.Counter:Throw: no money");

    // The faulty `t.x` stands on the third line of the text, hence "page.lua:3: " below.
    ASSERT_TRUE(ScriptEngine::RunText("function bad()\n  local t = nil\n  return t.x\nend\nfunction empty() error() end", "page.lua"));
    try {
        ScriptEngine::Global("bad").Call(1, "2", nullptr, true);
        FAIL();
    } catch (const ScriptError& error) {
        EXPECT_TRUE(std::string(error.what()).starts_with("page.lua:3: ")) << error.what();
        EXPECT_NE(error.Calls().find("page.lua:3: in function"), std::string::npos) << error.Calls();
    }
    // The inner handler checks the message and throws again, so that EXPECT_THROW notices if Call
    // didn't throw. error() without an argument raises nil, for which what() needs a substitute
    // text.
    EXPECT_THROW(
        {
            try {
                ScriptEngine::Global("empty").Call();
            } catch (const ScriptError& error) {
                EXPECT_STREQ(error.what(), "missing error");
                throw;
            }
        },
        ScriptError);

    TraceLines lines;
    // Unlike Call, TryCall writes the error to the trace and returns nil.
    EXPECT_TRUE(ScriptEngine::Global("bad").TryCall().IsNil());
    EXPECT_TRUE(lines.Has("page.lua:3: "));
    EXPECT_FALSE(ScriptEngine::RunText("x = = 1", "broken.lua"));
    EXPECT_TRUE(lines.Has("broken.lua:1: "));

    // A coroutine calls native code, which calls a script again.
    ScriptNamespace("Test").Has({{"Through", [](const ScriptValue& function) { return function.Call(1); }}});
    // resume returns true and then the results, so select(2, ...) picks the 1 + 1 that came back
    // through Through.
    EXPECT_EQ(Eval("select(2, coroutine.resume(coroutine.create(function() return Test.Through(function(x) return x + 1 end) end)))"), "2");
    // The error passes through native code twice and must keep the place where it arose, not that
    // of an outer call.
    const std::string error = ErrorOf("Test.Through(function() Test.Through(bad) end)");
    EXPECT_TRUE(error.starts_with("page.lua:3: ")) << error;
    // An endless recursion through scripts and native code ends as a script error.
    EXPECT_NE(ErrorOf("local function f() return Test.Through(f) end f()"), "");
}

TEST(Scripts, FilesAreFoundDecryptedAndRequired) {
    std::filesystem::create_directories("package/Lua");
    std::filesystem::create_directories("written/Lua");
    Files::SetWritablePath(std::filesystem::absolute("written").string());
    Files::AddSearchPath(std::filesystem::absolute("package").string());
    std::ofstream("package/Lua/Page.lua") << "who = 'packaged'";
    EXPECT_TRUE(ScriptEngine::Run("Lua/Page.lua"));
    EXPECT_EQ(Eval("who"), "packaged");
    // The file in the writable folder now hides the packaged one of the same name. The temporary
    // stream closes at the end of the statement, so the text is on disk before Run reads it.
    std::ofstream("written/Lua/Page.lua") << "who = 'downloaded' return {list = true}";
    EXPECT_TRUE(ScriptEngine::Run("Lua/Page.lua"));
    EXPECT_EQ(Eval("who"), "downloaded");
    EXPECT_EQ(Eval("require('Lua.Page').list"), "true");
    // Two tables are equal in Lua only if they are the same one, so the second require must return
    // the stored result and not run the file again.
    EXPECT_EQ(Eval("require('Lua.Page') == require('Lua.Page')"), "true");
    EXPECT_NE(ErrorOf("require('Lua.Nobody')").find("Lua/Nobody.lua"), std::string::npos);
    EXPECT_FALSE(ScriptEngine::Run("Lua/Nobody.lua"));

    // "answer = 42\n", encrypted by another program with the first 16 bytes of the key.
    const unsigned char bytes[] = {0x44, 0xf5, 0x82, 0x15, 0xf3, 0x9a, 0x65, 0xbf, 0x96, 0x6f, 0xad, 0xb1, 0x91, 0xa9, 0xbc, 0xeb};
    // The marker in front matches the one given to SetDecryption. The explicit length is needed
    // because the array has no terminating zero.
    std::ofstream("written/secret.lua", std::ios::binary) << "MARK" << std::string(reinterpret_cast<const char*>(bytes), sizeof bytes);
    ScriptEngine::SetDecryption("a key of 18 chars!", "MARK");
    EXPECT_TRUE(ScriptEngine::Run("secret.lua"));
    EXPECT_EQ(Eval("answer"), "42");
    ScriptEngine::SetDecryption("another key", "MARK");
    EXPECT_FALSE(ScriptEngine::Run("secret.lua"));
}

TEST(Scripts, ValuesInNativeCodeMayOutliveTheState) {
    Headless app;
    Register();
    ScriptEngine::RunText("t = {a = 1} function f() return 5 end owned = Test.Counter()", "x.lua");
    ScriptValue table = ScriptEngine::Global("t"), function = ScriptEngine::Global("f"), copy = table;
    EXPECT_EQ(copy.Get("a").ToInt(), 1);
    // Closing the state destroys `owned` too. The three handles remain in native code and must act
    // as nil from here on.
    ScriptEngine::Close();
    EXPECT_EQ(s_living, 0);
    EXPECT_TRUE(table.IsNil());
    EXPECT_TRUE(function.Call().IsNil());
    copy = {};
    EXPECT_TRUE(ScriptEngine::Global("t").IsNil());  // creates a new state
    // This handle comes from the closed state but is dropped while a new one exists. The
    // evaluation below checks that the new state still works.
    function = {};
    EXPECT_EQ(Eval("1 + 1"), "2");
}

TEST(Scripts, StartNoProgramsAndKeepToTheAppsFiles) {
    Files::MakeFolder("own");
    Files::SetWritablePath(std::filesystem::absolute("own/"));
    Files::Write("outside.txt", "return 1");
    ScriptEngine::SetGlobal("outside", std::filesystem::absolute("outside.txt").string());
    // Each text must evaluate to nil or false. A call that raises an error fails the test as well,
    // because RunText then returns false; a refused io.open, for example, has to return nil.
    for (const char* forbidden :
         {"os.execute", "os.exit", "os.getenv", "io.popen", "package.loadlib", "package.preload.ffi", "newproxy", "getmetatable(io.stdout)",
          "io.stdout.__index", "debug.getregistry", "require('debug').getupvalue", "loadstring(string.dump(function() end))",
          "load(string.dump(function() end), 'x', 'b')", "io.open(outside)", "io.open('../outside.txt', 'w')", "loadfile(outside)",
          "os.remove(outside)", "os.rename(outside, 'mine')"})
        EXPECT_TRUE(ScriptEngine::RunText(std::string("assert(not ") + forbidden + ")", "test")) << forbidden;
    // The counterpart: what scripts may still do. The "!" asks for UTC, so second 0 falls in 1970
    // in every time zone.
    EXPECT_TRUE(ScriptEngine::RunText(R"(
        local file = io.open("note.lua", "w")
        file:write([[return os.date('!%Y', 0)]])
        file:close()
        assert(os.rename("note.lua", "year.lua") and dofile("year.lua") == "1970" and loadstring("return 2")() == 2 and debug.traceback())
    )",
                                      "test"));
    // There is no Headless in this test, so it closes the script state itself.
    ScriptEngine::Close();
}

#include "engine/script/ScriptEngine.h"

#include <array>
#include <thread>

#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/script/LuaState.h"
#include "engine/script/Sandbox.h"
#include "engine/script/Xxtea.h"
#include "engine/script/module/Module.h"
#include "engine/system/Backend.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

constexpr int kDeepest = 100;

struct Engine {
    lua_State* main = nullptr;
    lua_State* current = nullptr;
    std::atomic<int> number = 0;  // number of the open state; 0 if none is open
    int opened = 0;               // how many states have been opened
    int depth = 0;                // number of nested calls from native code to scripts
    int onError = LUA_NOREF;      // reference to `NoteCalls` in Lua's registry
    std::string calls;            // call stack of the last script error
    std::thread::id thread;
    std::string key, mark;
};

// Never destroyed, because script values may be destroyed as late as at process exit.
Engine& All() {
    static auto& engine = *new Engine;
    return engine;
}

int NoteCalls(lua_State* state) {
    luaL_traceback(state, state, nullptr, 1);
    All().calls = lua_tostring(state, -1);
    lua_pop(state, 1);
    return 1;
}

int OnPanic(lua_State* state) {
    const char* text = lua_tostring(state, -1);
    Velkor::Trace::WriteError("ScriptEngine: unprotected error: %s", text ? text : "missing error");
    return 0;
}

void Load(lua_State* state, std::string_view text, const std::string& name) {
    Engine& all = All();
    std::string plain;
    if (!all.mark.empty() && text.starts_with(all.mark)) {
        auto decrypted = DecryptXxtea(text.substr(all.mark.size()), all.key);
        if (!decrypted) throw ScriptError(name + ": can't be decrypted");
        text = plain = std::move(*decrypted);
    }
    // "t" accepts only source text. Lua doesn't check compiled scripts, so a damaged one could crash the app.
    if (luaL_loadbufferx(state, text.data(), text.size(), ("@" + name).c_str(), "t") == 0) return;
    const std::string error = lua::ValueAt(state, -1).ToText();
    lua_pop(state, 1);
    throw ScriptError(error);
}

// Loads a module for `require`. Scripts may call it "Lua/Common/List", "Lua.Common.List" or "Lua/Common/List.lua". Returns the module's
// main function, or a text for the error message if there is no such file.
ScriptValue FindModule(const std::string& name) {
    std::string path = name;
    if (!path.ends_with(".lua")) {
        std::replace(path.begin(), path.end(), '.', '/');
        path += ".lua";
    }
    const auto text = Files::Read(path);
    if (!text) return "\n\tno file '" + path + "'";
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    Load(state, *text, path);
    return lua::ValueAt(state, -1);
}

void Print() {
    const ScriptCall& call = ScriptCall::Current();
    const ScriptValue toText = ScriptEngine::Global("tostring");
    std::string line;
    for (int slot = 1; slot <= call.Count(); ++slot) line += (slot > 1 ? "\t" : "") + toText.Call(call.Value(slot)).ToText();
    Velkor::Trace::WriteInfo(line);
}

void OpenState() {
    Engine& all = All();
    all.main = all.current = luaL_newstate();
    if (!all.main) throw ScriptError("no memory for scripts");
    all.number = ++all.opened;
    all.thread = std::this_thread::get_id();
    lua_atpanic(all.main, OnPanic);

    // The library `ffi` is left out: a mistake in its use can crash the app, and scripts don't need it.
    static constexpr luaL_Reg kLibraries[] = {
        {"", luaopen_base},
        {LUA_LOADLIBNAME, luaopen_package},
        {LUA_TABLIBNAME, luaopen_table},
        {LUA_IOLIBNAME, luaopen_io},
        {LUA_OSLIBNAME, luaopen_os},
        {LUA_STRLIBNAME, luaopen_string},
        {LUA_MATHLIBNAME, luaopen_math},
        {LUA_DBLIBNAME, luaopen_debug},
        {LUA_BITLIBNAME, luaopen_bit},
        {LUA_JITLIBNAME, luaopen_jit},
    };
    for (const luaL_Reg& library : kLibraries) {
        lua_pushcfunction(all.main, library.func);
        lua_pushstring(all.main, library.name);
        lua_call(all.main, 1, 0);
    }
    // Turn the JIT compiler off: scripts mostly call native code, which it can't make faster, and compiling would make frames long. A
    // script that needs it can call `jit.on()`.
    luaJIT_setmode(all.main, 0, LUAJIT_MODE_ENGINE | LUAJIT_MODE_OFF);
    lua_pushcfunction(all.main, NoteCalls);
    all.onError = luaL_ref(all.main, LUA_REGISTRYINDEX);

    lua::OpenClasses(all.main);
    const ScriptValue loaders = ScriptEngine::Global("package").Get("loaders");
    for (int i = 2; i <= 4; ++i) loaders.Set(i, nullptr);
    lua::PushFunction(all.main, Static("require", &FindModule));
    loaders.Set(2, lua::ValueAt(all.main, -1));
    lua_pop(all.main, 1);
    lua::PushFunction(all.main, Static("print", &Print));
    lua_setglobal(all.main, "print");
    lua::CloseSandbox();
    module::Register();
    AtShutDown(ScriptEngine::Close);
}

}

namespace lua {

lua_State* Current() {
    if (!All().main) OpenState();
    return All().current;
}

bool IsOpen(int number) { return All().number == number; }

void Drop(int reference, int number) {
    Engine& all = All();
    if (!IsOpen(number)) return;
    if (std::this_thread::get_id() != all.thread) return Loop::Post([=] { Drop(reference, number); });
    luaL_unref(all.main, LUA_REGISTRYINDEX, reference);
}

Entered::Entered(lua_State* state) : m_before(std::exchange(All().current, state)) {}
Entered::~Entered() { All().current = m_before; }

void Call(lua_State* state, int arguments, int results) {
    Engine& all = All();
    if (all.depth >= kDeepest) throw ScriptError("native code and scripts call each other without end");
    const int function = lua_gettop(state) - arguments;
    lua_rawgeti(state, LUA_REGISTRYINDEX, all.onError);
    lua_insert(state, function);
    all.calls.clear();
    ++all.depth;
    const int failure = lua_pcall(state, arguments, results, function);
    --all.depth;
    lua_remove(state, function);
    if (failure == 0) return;
    const char* text = lua_type(state, -1) == LUA_TSTRING ? lua_tostring(state, -1) : nullptr;
    const ScriptError error(text ? text : "missing error", std::exchange(all.calls, {}));
    lua_pop(state, 1);
    throw error;
}

}

bool ScriptEngine::Run(const std::string& file) {
    const auto text = Files::Read(file);
    if (!text) {
        Velkor::Trace::WriteWarning("ScriptEngine::Run: no file %s", file);
        return false;
    }
    return RunText(*text, file);
}

bool ScriptEngine::RunText(std::string_view text, const std::string& name) {
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    try {
        Load(state, text, name);
        lua::Call(state, 0, 0);
        return true;
    } catch (const ScriptError& error) {
        Velkor::Trace::Report("WARNING", "ScriptEngine::Run", error.what()).Info("%s", error.Calls());
        return false;
    }
}

void ScriptEngine::SetDecryption(std::string key, std::string mark) {
    All().key = std::move(key);
    All().mark = std::move(mark);
}

ScriptValue ScriptEngine::Global(std::string_view name) {
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    lua_pushlstring(state, name.data(), name.size());
    lua_rawget(state, LUA_GLOBALSINDEX);
    return lua::ValueAt(state, -1);
}

void ScriptEngine::SetGlobal(std::string_view name, const ScriptValue& value) {
    lua_State* state = lua::Current();
    const lua::StackGuard guard(state);
    lua_pushlstring(state, name.data(), name.size());
    lua::Push(state, value);
    lua_rawset(state, LUA_GLOBALSINDEX);
}

void ScriptEngine::Close() {
    Engine& all = All();
    if (!all.main) return;
    // This destroys the objects that scripts own. Their destructors may still use the state, so it is reset afterwards.
    lua_close(all.main);
    all.main = all.current = nullptr;
    all.number = 0;
    lua::CloseClasses();
}

int ScriptEngine::Open() {
    lua::Current();
    return All().number;
}

}

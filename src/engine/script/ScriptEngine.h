#pragma once
#include <string>
#include <string_view>

#include "engine/script/ScriptValue.h"

namespace engine {

/// Runs the program's Lua scripts. There is one Lua state, which is opened at the first use. Main thread only.
/// Scripts, and the modules that they `require`, are files that `Files` finds by their names.
class ScriptEngine {
public:
    /// Returns false if there is no such file or the script fails. An error is logged with its file and line.
    static bool Run(const std::string& file);
    /// Runs the text of a script. Error messages contain `name` instead of a file.
    static bool RunText(std::string_view text, const std::string& name);

    /// Scripts that start with `mark` are decrypted with `key` before they run. If `mark` is empty, none is decrypted.
    static void SetDecryption(std::string key, std::string mark);

    /// Returns nil if there is no global variable of this name.
    static ScriptValue Global(std::string_view name);
    static void SetGlobal(std::string_view name, const ScriptValue& value);

    /// Opens the Lua state if it isn't open, and returns its number. After `Close`, the next state has a new number, which tells
    /// code that has registered something in the old state to register it again.
    static int Open();
    /// Closes the Lua state and frees everything that scripts own. Tables, functions and objects that native code still holds become nil.
    /// The loop calls it when it ends.
    static void Close();
};

}

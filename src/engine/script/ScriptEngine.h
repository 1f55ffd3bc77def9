#pragma once
#include <string>
#include <string_view>

#include "engine/script/ScriptValue.h"

namespace engine {

/// The scripts of the program: one Lua state, opened by its first use. Main thread only.
/// Scripts are files by name, as `Files` finds them; so is what they `require`.
class ScriptEngine {
public:
    /// False when there is no such file, or it failed: that is traced, with file and line.
    static bool Run(const std::string& file);
    /// The same with a script's text; `name` stands for the file in messages.
    static bool RunText(std::string_view text, const std::string& name);

    /// Files that begin with the mark are decrypted first. Empty: none is.
    static void SetDecryption(std::string key, std::string mark);

    /// Nil when there is none of that name.
    static ScriptValue Global(std::string_view name);
    static void SetGlobal(std::string_view name, const ScriptValue& value);

    /// Opens the state unless it is open, and gives its number: every state has another one, for those who put something into each.
    static int Open();
    /// Frees what scripts own. Values that native code still holds become nil. The end of the loop does it.
    static void Close();
};

}

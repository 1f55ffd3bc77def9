#pragma once
#include <gtest/gtest.h>

#include "engine/script/ScriptEngine.h"

/// Runs a script's text. Its errors, those of `assert` too, fail the test.
inline void RunLua(const std::string& text) { EXPECT_TRUE(engine::ScriptEngine::RunText(text, "test")) << text; }

inline engine::ScriptValue AskLua(const std::string& expression) {
    RunLua("testAnswer = " + expression);
    return engine::ScriptEngine::Global("testAnswer");
}

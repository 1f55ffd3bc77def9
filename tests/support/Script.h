#pragma once
#include <gtest/gtest.h>

#include "engine/script/ScriptEngine.h"
#include "tests/support/TraceLines.h"

/// Runs a script's text. Its errors, those of `assert` too, fail the test.
inline void RunLua(const std::string& text) {
    const TraceLines warnings(Velkor::Trace::Warning);
    EXPECT_TRUE(engine::ScriptEngine::RunText(text, "test")) << text << testing::PrintToString(warnings.All());
}

inline engine::ScriptValue AskLua(const std::string& expression) {
    RunLua("testAnswer = " + expression);
    return engine::ScriptEngine::Global("testAnswer");
}

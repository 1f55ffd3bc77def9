#pragma once

namespace engine::lua {

/// Removes everything from a new Lua state that would let a script start programs, load native or compiled code, or open files outside the
/// app's own folders.
void CloseSandbox();

}

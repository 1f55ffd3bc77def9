#pragma once

namespace engine::lua {

/// Takes from a fresh state what would let a script start programs, load native or compiled code, or reach files beyond the app's own.
void CloseSandbox();

}

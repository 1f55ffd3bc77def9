#pragma once

namespace PvMobile {

/// Fills the rows of `LuaBridges()` whose classes stand above `src/script`. Before the first script runs.
void FillLuaBridges();

}

#pragma once

namespace PvMobile {

/// Sets the rows of `LuaBridges()` whose classes are in layers above `src/script`. Call this before the first script runs.
void FillLuaBridges();

}

#pragma once

namespace PvMobile {

/// `LuaBridges()` lists native classes that scripts can use. This function sets the rows of those that `src/script` can't include. Call
/// it before the first script runs.
void FillLuaBridges();

}

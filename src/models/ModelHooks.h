#pragma once

namespace Pv2 {

/// Sets the functions by which `src/app` and `src/net` create the models for a joined game's rankings and roulette. Those folders can't
/// include the models themselves. Called once at start-up.
void FillModelHooks();

}

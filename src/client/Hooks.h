#pragma once

namespace PvMobile {

/// Connects lower layers with higher ones, once at start-up: sets hooks, and registers native games and the classes for scripts.
void FillHooks();

}

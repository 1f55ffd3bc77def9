#pragma once

namespace PvMobile {

/// Fills in what lower folders ask of those above them, once at start-up: hooks, native games, and the classes that scripts know.
void FillHooks();

}

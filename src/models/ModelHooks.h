#pragma once

namespace Pv2 {

/// Lets lower layers make the models that belong to a joined game. Called once at start-up.
void FillModelHooks();

}

#pragma once

namespace Pv2 {

/// Tells the folders below how to make the models that belong to a joined game. Once, at start-up.
void FillModelHooks();

}

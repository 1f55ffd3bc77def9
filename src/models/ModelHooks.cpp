#include "models/ModelHooks.h"

namespace Pv2 {

void FillModelHooks() {}

}

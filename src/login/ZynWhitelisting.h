#pragma once

namespace PvMobile {

/// Asks the platform which players get the features that only some may see. Until it has answered: none.
void RequestZynWhitelistingJson();

}

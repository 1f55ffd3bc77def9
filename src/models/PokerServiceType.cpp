#include "models/PokerServiceType.h"

#include "models/PokerServiceModels.h"

namespace Pv2 {

std::string Translate(PokerServiceType type) {
    const char* const name = FindPokerService(type).name;
    return name ? name : "此項目";
}

}

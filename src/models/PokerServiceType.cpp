/*
 * Gives a service's name from the table of services, or a text with its number if the row or the
 * name is missing.
 */
#include "models/PokerServiceType.h"

#include "core/text/Format.h"
#include "models/PokerServiceModels.h"

namespace Pv2 {

std::string Translate(PokerServiceType type) {
    const char* const name = FindPokerService(type).name;
    return name ? name : Velkor::Sprintf("%u (unknown value)", type);
}

}

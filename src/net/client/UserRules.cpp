/*
 * Sorts users by how their name begins, using the prefix test of CainString; no name meets two
 * rules, since no prefix here begins another.
 */
#include "net/client/UserRules.h"

#include "core/text/CainString.h"

namespace Pv2 {

bool UserNameRule::IsMaster(const std::string& userName) { return Velkor::CainString(userName).StartsWith("gm"); }

bool UserNameRule::IsRobot(const std::string& userName) {
    const Velkor::CainString name(userName);
    return name.StartsWith("automation") || name.StartsWith("orvelrobot");
}

bool UserNameRule::IsPuppet(const std::string& userName) { return Velkor::CainString(userName).StartsWith("ORVELPuppet"); }

}

#pragma once
#include <string>

#include "core/Alive.h"

namespace PvMobile {

/// The telecom knows its members by their connection. The platform is told the telephone number of one who is on its 4G plan.
class TelecomMember {
public:
    void Check(const std::string& userName);

private:
    Velkor::Alive m_alive;
};

}

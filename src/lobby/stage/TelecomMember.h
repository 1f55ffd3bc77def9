#pragma once
#include <string>

#include "core/Alive.h"

namespace PvMobile {

/// Asks a telecom company whether the player is one of its 4G customers, whom it recognises by their connection. If so, reports their
/// telephone number to the platform.
class TelecomMember {
public:
    void Check(const std::string& userName);

private:
    Velkor::Alive m_alive;
};

}

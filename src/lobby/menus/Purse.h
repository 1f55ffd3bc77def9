#pragma once

namespace engine {
class Node;
}
namespace Pv2 {
class IUserClient;
}

namespace PvMobile {

/// Writes the player's coins and diamonds into two texts: "1,234,567".
void WritePurse(const Pv2::IUserClient& user, engine::Node* money, engine::Node* diamonds);

}

#pragma once
#include <cstdint>

/// The lobby hides some features, such as news and items, from players who have deposited little money and signed in only a few times.
/// `IsOpen` tells whether the local player is one of them. The login stage stores the limits. Main thread only.
namespace PvMobile::Whitelisting {

inline constexpr std::int32_t kUnknown = -1;

// What the platform reports about the player
void SetDepositValue(std::int32_t value);
void SetLoginCount(std::int32_t count);

bool HasData();  // true if the deposit value and the login count are known, or if this installation doesn't need them
bool IsOpen();   // true if features are hidden for this player

}

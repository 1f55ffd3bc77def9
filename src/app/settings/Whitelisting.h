#pragma once
#include <cstdint>

/// Tells for which players the lobby hides some features, such as news and items: those whose deposits and logins don't exceed the limits
/// that the login stage has stored. Main thread only.
namespace PvMobile::Whitelisting {

inline constexpr std::int32_t kUnknown = -1;

// What the platform reports about the player
void SetDepositValue(std::int32_t value);
void SetLoginCount(std::int32_t count);

bool HasData();  // true if both values are known, or if this installation doesn't need them
bool IsOpen();   // true if features are hidden for this player

}

#pragma once
#include <cstdint>

/// Some features are open only to players whose deposits and logins don't exceed the limits that the login stage has stored.
/// Main thread only.
namespace PvMobile::Whitelisting {

inline constexpr std::int32_t kUnknown = -1;

// What the platform has reported of the player.
void SetDepositValue(std::int32_t value);
void SetLoginCount(std::int32_t count);

bool HasData();  // both are known, or this build doesn't ask for them
bool IsOpen();

}

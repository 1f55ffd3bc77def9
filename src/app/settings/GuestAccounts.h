#pragma once
#include <string>

namespace PvMobile {

/// The guest account that one of the company's products has created on this device. If two products have created one, the player chooses
/// between the two.
struct GuestAccount {
    std::string account, nickname;
};
/// Saves the guest account of the product that the player chose last.
void SaveGuestAccountData(const std::string& account, const std::string& nickname);
GuestAccount GetGuestAccountData(const std::string& product);  // `product`: "Mj" or "Ruv2"; empty texts if this product has no account

}

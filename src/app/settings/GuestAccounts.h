#pragma once
#include <string>

namespace PvMobile {

/// What the guest is called that a product has made on this device. Who has one in each of two products chooses between them.
struct GuestAccount {
    std::string account, nickname;
};
void SaveGuestAccountData(const std::string& account, const std::string& nickname);  // of the product chosen last
GuestAccount GetGuestAccountData(const std::string& product);                        // "Mj", "Ruv2"; empty when unknown

}

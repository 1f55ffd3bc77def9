#pragma once
#include <string>

// Calls to the host's store.
void setUserLC(const std::string& loginCode);          // the store and the host's payment pages know the player by this code
bool sendRequestPurchase(const std::string& product);  // starts a purchase; `AppHooks::storeAnswered` gets the result later

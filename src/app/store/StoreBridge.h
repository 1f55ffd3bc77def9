#pragma once
#include <string>

// The host's store.
void setUserLC(const std::string& loginCode);          // the host uses the code for its payment pages
bool sendRequestPurchase(const std::string& product);  // starts a purchase; `AppHooks::storeAnswered` gets the result later

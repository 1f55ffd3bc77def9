#pragma once
#include <string>

// The store. The host keeps the login code for its payment pages; a started purchase is answered later.
void setUserLC(const std::string& loginCode);
bool sendRequestPurchase(const std::string& product);

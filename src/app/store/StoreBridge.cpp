/*
 * Passes login codes and purchase requests to the host's `UrlConnect`; only the purchase request
 * returns an answer.
 */
#include "app/store/StoreBridge.h"

#include "app/device/HostMethods.h"

using PvMobile::CallHost;

void setUserLC(const std::string& loginCode) { CallHost("UrlConnect.setUserLC", loginCode); }
bool sendRequestPurchase(const std::string& product) { return CallHost<bool>("UrlConnect.sendRequestPurchase", product); }

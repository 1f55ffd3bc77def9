#pragma once
#include <array>
#include <mutex>
#include <string>
#include <vector>

#include "lobby/store/StoreCallbacks.h"
#include "models/base/Listeners.h"

namespace PvMobile {

struct AppStoreRequestEntry {
    std::array<char, 7000> receipt = {};
    std::int32_t receiptLength = 0;
    std::array<char, 256> key = {};  // "purchase name,product id"
};

}

/// Where a store's bridge tells the screens of a purchase, and keeps its receipts. Main thread only, but for the receipts.
class AppStoreProvider {
public:
    AppStoreProvider() = delete;

    static void AddStoreCallback(PvMobile::IStoreCallbacks* listener) { s_storeCallbackSet.Add(listener); }
    static void RemoveStoreCallback(const PvMobile::IStoreCallbacks* listener) { s_storeCallbackSet.Remove(listener); }

    static void UserCancelPurchase() { s_storeCallbackSet.Tell(&PvMobile::IStoreCallbacks::OnUserCancelPurchase); }
    static void NotifyRechargeLoading() { s_storeCallbackSet.Tell(&PvMobile::IStoreCallbacks::OnNotifyRechargeLoading); }
    static void UnlockLobbyButton() { s_storeCallbackSet.Tell(&PvMobile::IStoreCallbacks::OnUnlockLobbyButton); }
    static void PurchaseResponds() { s_storeCallbackSet.Tell(&PvMobile::IStoreCallbacks::PurchaseResponds); }
    static void BuyProductComplete(const char* text);
    static void TransactionsResult(int, const char*) {}

    /// Keeps one receipt for each product of the purchase in progress. What doesn't fit an entry is refused.
    static void PrepareReceipt(const char* key, const char* receipt, int keyLength, int receiptLength);

    static void GetPurchaseName(char* out);
    static void GetPurchaseProductId(char* out);  // leaves it alone when there is none
    static void GetPurchaseAccountId(int& out) { out = s_accountId; }

    // The purchase in progress, as the bridge sets it
    static inline std::string s_purchaseName, s_productId;
    static inline int s_accountId = 0;

    static inline std::recursive_mutex s_receiptMutex;
    static inline std::vector<PvMobile::AppStoreRequestEntry> s_receiptTable;

private:
    static inline Pv2::Listeners<PvMobile::IStoreCallbacks> s_storeCallbackSet;
};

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

/// Passes an app store's reports about purchases to the screens, and keeps the receipts. This is for stores that report by themselves. The
/// present host app has no such store, so only tests send reports. Main thread only, except for the receipts.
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

    /// Keeps one receipt for each product of the current purchase. Refuses a key or a receipt that is too long for an entry.
    static void PrepareReceipt(const char* key, const char* receipt, int keyLength, int receiptLength);

    static void GetPurchaseName(char* out);
    static void GetPurchaseProductId(char* out);  // doesn't write to `out` if there is no product
    static void GetPurchaseAccountId(int& out) { out = s_accountId; }

    // The current purchase. Code that connects an app store to this class must set these values. Nothing in the app does.
    static inline std::string s_purchaseName, s_productId;
    static inline int s_accountId = 0;

    static inline std::recursive_mutex s_receiptMutex;
    static inline std::vector<PvMobile::AppStoreRequestEntry> s_receiptTable;

private:
    static inline Pv2::Listeners<PvMobile::IStoreCallbacks> s_storeCallbackSet;
};

/*
 * Tells the registered callbacks that a purchase is complete and files receipts in a static table
 * under a mutex. A receipt is stored only if its key names the current purchase and no entry with
 * the same name and product id exists, so `s_purchaseName` has to be set before receipts arrive.
 */
#include "lobby/store/AppStoreProvider.h"

#include <algorithm>
#include <cstring>

#include "core/text/AnsiString.h"
#include "core/trace/Trace.h"

using PvMobile::AppStoreRequestEntry;

namespace {

/// The purchase's name and the product's id.
std::vector<std::string> KeyParts(const AppStoreRequestEntry& entry) {
    // The view ends at the first zero byte, which exists because `PrepareReceipt` demands a key
    // shorter than the zero-filled array.
    std::vector<std::string> parts = Velkor::AnsiString::Split(std::string_view(entry.key.data()), ',');
    // Without a comma the product id is empty, and parts after a second comma are dropped.
    parts.resize(2);
    return parts;
}

}

void AppStoreProvider::BuyProductComplete(const char* text) {
    Velkor::Trace::WriteInfo("BuyProductComplete!! : %s", text);
    s_storeCallbackSet.Tell(&PvMobile::IStoreCallbacks::BuyProductComplete);
}

void AppStoreProvider::PrepareReceipt(const char* key, const char* receipt, int keyLength, int receiptLength) {
    const std::lock_guard lock(s_receiptMutex);
    AppStoreRequestEntry entry;
    // A key may have up to 255 bytes, which leaves room for its terminator. A receipt may fill all
    // 7000, because its length is stored beside it.
    if (keyLength < 0 || keyLength >= std::ssize(entry.key) || receiptLength < 0 || receiptLength > std::ssize(entry.receipt))
        return Velkor::Trace::WriteWarning("AppStoreProvider::PrepareReceipt : refused, %d and %d bytes", keyLength, receiptLength);
    std::copy_n(key, keyLength, entry.key.begin());
    std::copy_n(receipt, receiptLength, entry.receipt.begin());
    entry.receiptLength = receiptLength;

    const std::vector<std::string> parts = KeyParts(entry);
    if (parts.front() == s_purchaseName && std::ranges::count(s_receiptTable, parts, KeyParts) == 0) s_receiptTable.push_back(entry);
}

void AppStoreProvider::GetPurchaseName(char* out) { std::strcpy(out, s_purchaseName.c_str()); }

void AppStoreProvider::GetPurchaseProductId(char* out) {
    if (!s_productId.empty()) std::strcpy(out, s_productId.c_str());
}

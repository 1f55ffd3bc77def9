/*
 * Keeps expired items as a stack, with a flag that tells when to look.
 */
#include "lobby/notices/TimeOutItems.h"

#include <vector>

#include "core/trace/Trace.h"

namespace PvMobile {
namespace {

std::vector<ItemTimeOut> s_items;
bool s_mayHaveItems = false;

}

void SetTimeOutItem(const std::string& itemMsg, int itemValue, int itemKind) {
    Velkor::Trace::WriteInfo("itemMsg = %s", itemMsg);
    s_mayHaveItems = true;
    s_items.push_back({itemMsg, itemValue, itemKind});
}

bool GetTimeOutItemFlags() { return s_mayHaveItems; }

ItemTimeOut GetTimeOutItem() {
    // The flag is set before the item is taken, so it stays true after the last one. Only the next
    // call, which finds nothing, clears it.
    s_mayHaveItems = !s_items.empty();
    if (s_items.empty()) return {};
    const ItemTimeOut item = s_items.back();
    s_items.pop_back();
    Velkor::Trace::WriteInfo("itemInfo = %s", item.itemMsg);
    return item;
}

}

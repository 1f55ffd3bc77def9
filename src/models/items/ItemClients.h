#pragma once
#include <memory>

namespace PvMobile {

class FinanceClient;
class InventoryClient;

/// What the signed-in player may claim, and what he owns. Empty before the first login; the application object makes and steps them.
struct ItemClients {
    std::shared_ptr<FinanceClient> finance;
    std::shared_ptr<InventoryClient> inventory;
};
inline ItemClients& GetItemClients() {
    static ItemClients& clients = *new ItemClients;
    return clients;
}

}

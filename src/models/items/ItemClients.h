#pragma once
#include <memory>

namespace PvMobile {

class FinanceClient;
class InventoryClient;

/// The clients for the signed-in player's prizes and items. May be null while the player isn't connected to the platform. The application
/// object creates them, and calls their `Process` regularly while the player is in the lobby.
struct ItemClients {
    std::shared_ptr<FinanceClient> finance;
    std::shared_ptr<InventoryClient> inventory;
};
inline ItemClients& GetItemClients() {
    static ItemClients& clients = *new ItemClients;
    return clients;
}

}

// Opens the treasure box with 519 items, which fill a depot with all its storage boxes. For comparison also with 19 items, which fit
// without storage boxes. Both should take the same time, because only the visible rows are built.
#include <benchmark/benchmark.h>

#include "lobby/finance/FinanceLayer.h"
#include "models/items/FinanceClient.h"
#include "models/items/InventoryClient.h"
#include "models/items/ItemClients.h"
#include "practice/Hub.h"
#include "practice/services/items/Inventory.h"
#include "tests/support/InLobby.h"

namespace {

using namespace PvMobile;

void OpenTheTreasureBox(benchmark::State& state) {
    const auto stacks = static_cast<std::size_t>(state.range(0));
    InLobby player({.user = "bob", .checksArt = false});
    player.platform.Run([&](practice::Hub& hub) {
        practice::Depot& depot = hub.Find<practice::Inventory>()->DepotOf(hub.GetPlayer("bob"));
        depot.boxes = practice::Depot::kMostBoxes;
        for (std::size_t i = 0; i < stacks; ++i) depot.PutApart(static_cast<std::uint32_t>(1 + i % 12), 1);
    });
    const ItemClients& clients = GetItemClients();
    std::vector<Pv2::VitemData> held;
    clients.inventory->RequestPlayerItemData();
    if (!player.Await([&] { return clients.inventory->GetPlayerItemData(held), held.size() == stacks; }))
        return state.SkipWithError("the depot didn't come");

    for (auto _ : state) {
        const engine::FramePool pool;
        FinanceLayer::create(player.user.GetUserClient(), clients.finance, clients.inventory, true)->Show();
    }
}
BENCHMARK(OpenTheTreasureBox)->Arg(19)->Arg(519)->Iterations(50)->Unit(benchmark::kMillisecond);

}

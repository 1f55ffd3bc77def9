#pragma once
#include <map>
#include <set>

#include "models/base/OpenClaim.h"
#include "models/base/Outstanding.h"
#include "models/base/ServiceChannel.h"
#include "models/items/IInventoryClient.h"
#include "net/CommandTable.h"
#include "net/SequenceCommand.h"

namespace PvMobile {

/// The player's depot, in which the platform keeps their items. This class also fills `VitemManager`. Main thread only.
class InventoryClient final : public std::enable_shared_from_this<InventoryClient>, public IInventoryClient {
public:
    static constexpr std::uint32_t kPatience = 3000;  // ms until a request is repeated for the first time

    explicit InventoryClient(std::shared_ptr<Pv2::IUserClient> userClient) : m_userClient(std::move(userClient)) {}

    void Start();
    void Stop() { m_service.Close(); }
    void OnCommand(const Pv2::Command& command) { m_service.Push(command); }  // any thread
    void Process();  // called regularly, but only in the lobby; handles all commands that have arrived

    void RequestPlayerItemData() override;
    void RequestUserDepot() override;
    void RequestSynthesisItemData() override;
    void RequestVitemAttributes(const std::vector<std::uint32_t>& ids);  // skips items that `VitemManager` knows
    bool RequestCompose(std::uint32_t recipeId) override;
    void RequestMove(const Pv2::RequestVitemMove& move);
    bool SellPlayerVitem(int slot, std::uint32_t vitemId, int tag) override;
    void AddPlayerVitem(std::uint32_t vitemId, std::uint32_t amount);  // call this after the platform has put the item into the depot

    // For trades that another class sends.
    void BeginTrade(const ItemTrade& trade) { m_trades.Sent(trade); }
    bool EndTrade(const ItemTrade& trade) { return m_trades.Answered(trade); }  // returns false if the depot's data may already include it

    bool CanTrade(const ItemTrade& trade) const override { return IsDepotReady() && !m_trades.IsOpen(trade); }
    bool IsDepotReady() const override;
    bool IsDataReady() const override;
    void GetPlayerItemData(std::vector<Pv2::VitemData>& out) const override { out = m_items; }
    std::uint8_t GetPlayerDepotSize() const override { return m_depotSize; }
    void GetSynthesisItemData(std::vector<SynthesisItemData>& out) const override { out = m_synthesis; }

    void SetNotifyCallback(NotifyCallback callback) override { m_notify = std::move(callback); }
    void DetachCallbacks() override { m_notify = nullptr; }

private:
    static const Pv2::CommandTable<InventoryClient> kCommands;

    void CommandProcess(const Pv2::Command& command);
    void OnItemPart(Velkor::MemoryReader& part);
    void OnDepot(const Pv2::DepotSize& size);
    void OnAttributePart(Velkor::MemoryReader& part);
    void OnRecipePart(Velkor::MemoryReader& part);
    void OnComposed(const Pv2::ComposeVitemResult& result);
    void OnSold(Pv2::VitemSellResult result);
    template <class... Unused>
    void Drop(const Unused&...) {}

    void Ask(Pv2::Outstanding& request, const Pv2::Command& question);
    bool Send(const ItemTrade& trade, const Pv2::Command& command);
    void AskForTables();
    void RequestPendingAttributes();
    bool AreNamesAwaited() const { return !m_pendingAttributeIds.empty() || m_attributesRequest.IsFresh(); }
    Pv2::VitemData* FindStackWithRoom(std::uint32_t vitemId, std::uint32_t amount);
    void AddComposeItem(const Pv2::ComposeItemData& item);
    void ReduceMaterialAmount(std::uint32_t recipeId);
    void ReduceItem(std::uint32_t vitemId, int amount);
    void Notify(InventoryNotifyResultType type, int value);

    const std::shared_ptr<Pv2::IUserClient> m_userClient;
    Pv2::ServiceChannel m_service{Pv2::ServiceType::Inventory, "InventoryClient"};
    Pv2::SequenceCommandReceiver<Pv2::VitemData> m_itemParts;
    Pv2::SequenceCommandReceiver<Pv2::VitemAttribute> m_attributeParts;
    Pv2::SequenceCommandReceiver<Pv2::RecipeData> m_recipeParts;

    std::vector<Pv2::VitemData> m_items;
    std::uint8_t m_depotSize = 0;
    std::vector<SynthesisItemData> m_synthesis;
    std::set<std::uint32_t> m_pendingAttributeIds;  // items whose attributes will be requested together
    std::set<std::uint32_t> m_askedAttributeIds;    // items whose attributes were requested, but haven't arrived
    NotifyCallback m_notify;
    Pv2::OpenClaims<ItemTrade> m_trades;
    std::map<std::uint32_t, Pv2::VitemSellData> m_sales;  // each item's last sale, since the answer doesn't name the stack

    Pv2::Outstanding m_itemsRequest{kPatience}, m_depotRequest{kPatience}, m_recipesRequest{kPatience}, m_attributesRequest{kPatience};
    bool m_isDepotNew = false;  // new data has arrived, but the callback hasn't been called yet
};

}

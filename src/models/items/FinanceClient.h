#pragma once
#include <map>
#include <optional>

#include "models/base/OpenClaim.h"
#include "models/base/Outstanding.h"
#include "models/base/ServiceChannel.h"
#include "models/items/IFinanceClient.h"
#include "net/CommandTable.h"
#include "net/SequenceCommand.h"

namespace PvMobile {

class InventoryClient;

/// `FinanceClient::Process` calls these when the platform has credited money to the player.
class FinanceClientCallbacks {
public:
    virtual void OnAttainTotalIcoin(int /*amount*/, const std::string& /*text*/) {}
    virtual void OnAttainTotalMoney(unsigned /*kind: 0 coins, 1 diamonds*/, int /*amount*/, const std::string& /*text*/) {}

protected:
    ~FinanceClientCallbacks() = default;
};

/// The prizes that the platform keeps until the player claims them. This class claims coins and diamonds by itself, and leaves items to the
/// player. Main thread only.
class FinanceClient final : public std::enable_shared_from_this<FinanceClient>, public IFinanceClient {
public:
    FinanceClient(std::shared_ptr<Pv2::IUserClient> userClient, std::shared_ptr<InventoryClient> inventory, std::uint32_t autoGetFlag);

    void Start();
    void Stop();
    void SetCallbacks(FinanceClientCallbacks* callbacks) { m_callbacks = callbacks; }
    void OnCommand(const Pv2::Command& command) { m_service.Push(command); }  // any thread
    void Process();                                                           // called regularly, but only in the lobby

    void Renew() override;
    bool GetVItemList(std::vector<Pv2::PrizeItemContent>& list) override;
    bool GetAlreadyGotVitemList(std::vector<Pv2::PrizeItemContent>& list) override;
    bool GetPrizeItem(const Pv2::ReqPrizeIds& ids) override;
    bool IsClaimOpen(std::uint32_t prizeId) const override { return m_claims.IsOpen(prizeId); }
    void SetGetItemCallback(GetItemCallback callback) override { m_getItem = std::move(callback); }
    void SetNotifyCallback(NotifyCallback callback) override { m_notify = std::move(callback); }
    void DetachCallbacks() override;
    std::int64_t GetMoneyBeforeAttain() const { return m_moneyBeforeAttain; }  // no screen uses it

private:
    static constexpr std::uint32_t kPatience = 30000, kListPatience = 5000;

    /// Coins or diamonds that are still to be claimed.
    struct EXCHANGE_ITEM_DATA {
        Pv2::PrizeItemContent prize;  // its `awardTime` is the time when the list of prizes arrived
        std::uint64_t notBefore = 0;  // tick clock; after a refusal, the prize isn't claimed again before this time
    };
    /// How much of one currency an answer has credited.
    struct Total {
        std::int64_t amount = 0;
        std::string text;
    };
    using Totals = std::array<Total, 2>;
    using Prizes = std::map<std::uint32_t, Pv2::PrizeItemContent>;

    static const Pv2::CommandTable<FinanceClient> kCommands;
    void CommandProcess(const Pv2::Command& command);
    void OnWaitingType(const Pv2::HAS_NOT_GOTTON_PRIZEITEM_TYPE& waiting);
    void OnPrizePart(Velkor::MemoryReader& part);
    void OnResults(const Pv2::PrizeResults& results);
    void OnMoneyResult(const Pv2::PrizeResult& result, Totals& totals);
    void OnItemResult(const Pv2::PrizeResult& result, bool isInTime);
    void OnIcoinAttained(const Pv2::AttainIcoin& attained);
    void OnMoneyAttained(const Pv2::AttainMoney& attained);
    void OnMoneySynchronised();

    bool IsListReady() const { return !m_listWanted || m_list.IsAnswered(); }
    void SendFirstRequest();
    void SendReqPacket();
    void ClaimPending();
    void AskForList();
    void AskAnew();
    void KeepClaimed(Pv2::PrizeItemContent prize);
    void UpdateUnclaimedFlag() const;

    const std::shared_ptr<Pv2::IUserClient> m_userClient;
    const std::shared_ptr<InventoryClient> m_inventory;
    std::uint8_t m_autoGetFlag = 0;
    Pv2::ServiceChannel m_service{Pv2::ServiceType::Finance, "FinanceClient"};
    Pv2::SequenceCommandReceiver<Pv2::PrizeItemContent> m_prizeParts;

    std::map<std::uint32_t, EXCHANGE_ITEM_DATA> m_pending;
    Prizes m_unclaimed;  // items that the player can claim
    Prizes m_claimed;

    bool m_firstRequestSent = false;
    std::optional<Pv2::HAS_NOT_GOTTON_PRIZEITEM_TYPE> m_listWanted;
    Pv2::Outstanding m_list{kListPatience};
    Pv2::Outstanding m_claim{kPatience};         // the request for coins and diamonds
    Pv2::OpenClaims<std::uint32_t> m_claims;     // the claims of items, by prize id
    std::optional<Pv2::AttainIcoin> m_attained;  // the credited coins, until `FINANCE_S2U_MONEY_SYNCHRONISED` arrives
    std::int64_t m_moneyBeforeAttain = 0;

    GetItemCallback m_getItem;
    NotifyCallback m_notify;
    FinanceClientCallbacks* m_callbacks = nullptr;
};

}

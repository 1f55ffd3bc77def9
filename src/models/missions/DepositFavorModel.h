#pragma once
#include <memory>
#include <string>
#include <vector>

#include "app/gateway/LoginCode.h"
#include "app/store/StorePurchase.h"
#include "core/Singleton.h"
#include "models/base/Listeners.h"
#include "models/base/ServiceChannel.h"
#include "models/wire/missions/DepositFavorRecords.h"
#include "net/CommandTable.h"

namespace Pv2 {

class DepositFavorModelCallbacks : public Velkor::Watched {
public:
    virtual void FavorTimeStart() {}
    virtual void FavorTimeNoAct() {}
    virtual void FavorTimeEnd() {}
    virtual void FavorResultOK() {}
    virtual void RequestCloseMsg() {}

protected:
    ~DepositFavorModelCallbacks() = default;
};

/// The store's offer for a limited time, and the way to every purchase in the host's store: a login code first, then the product.
/// The platform credits the money by itself, whatever happens here afterwards. Main thread only.
class DepositFavorModel : public HasCallback<DepositFavorModelCallbacks> {
public:
    static DepositFavorModel* Instance() { return Velkor::Singleton<DepositFavorModel>::Instance(); }

    void Init(std::shared_ptr<IUserClient> userClient);  // nothing while it is initialised
    void End();                                          // the offer stays; a purchase that hasn't begun doesn't
    void Process();                                      // every frame

    // The offer
    void ReqFavorInfo();
    void ClearFavorData();
    bool IsAllow() const;  // it runs
    const PlayerFavorDetailData& GetPlayerFavorDetailData() const { return m_offer; }
    std::int32_t GetRemainTime() const;  // milliseconds; the largest number before the first offer
    void CheckDepositFavorNoAct();
    void RequestCloseMsg() { m_listener.Tell(&DepositFavorModelCallbacks::RequestCloseMsg); }

    // Buying. Without a login code after ten seconds nothing is bought.
    /// The offer, if one runs, and as long as the asker keeps what he gets here.
    [[nodiscard]] PvMobile::LoginCode ReqPurchase(engine::Callback<void()> onNoCode);
    void ReqProduct(const std::string& productId);
    void OnGooglePlayResult(int code, const std::string& text, const GoogleRequestPurchase& purchase);

private:
    /// What tells one offer from another. Its end is between these ticks: the seconds left were counted on the answer's way.
    struct Made {
        std::uint32_t accountId = 0;
        std::string productId;
        std::uint64_t earliestEnd = 0, latestEnd = 0;
    };
    bool IsPaid(const Made& made) const;

    static const CommandTable<DepositFavorModel> kCommands;
    void SendCommand(const Command& command) const;
    void OnPlayerFavorDetailData(const PlayerFavorDetailData& offer);
    void CheckDepositeFavor();  // announces the first one after `ClearFavorData`
    void CheckFavorTimer();
    void OnFavorTimeUp();
    void EndOffer();

    bool RequestGooglePlayPurchase(const std::string& productId) const;
    void OnResultOK();

    std::shared_ptr<IUserClient> m_userClient;  // null unless initialised
    ServiceChannel m_service{ServiceType::PokerOperation, "DEPOSIT_FAVOR_MODEL"};

    PlayerFavorDetailData m_offer;
    std::uint64_t m_askedTick = 0, m_endTick = 0;
    bool m_hadOffer = false;
    bool m_isAnnounced = false;
    // These outlive the lobby, as an order may take its time.
    Made m_last, m_ordered;  // shown; asked for in the host's store
    std::vector<Made> m_paid;

    PvMobile::LoginCode m_loginCode;  // for a product other than the offer's
};

}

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

/// The special offer that ends at a certain time. All other purchases in the host's store go through this class, too: it requests a login
/// code, and then opens the store with the product. The platform credits a purchase by itself, whatever the app does afterwards.
/// Main thread only.
class DepositFavorModel : public HasCallback<DepositFavorModelCallbacks> {
public:
    static DepositFavorModel* Instance() { return Velkor::Singleton<DepositFavorModel>::Instance(); }

    void Init(std::shared_ptr<IUserClient> userClient);  // does nothing if already initialised
    void End();                                          // keeps the offer, but cancels a purchase that waits for its login code
    void Process();                                      // called every 0.1 s; handles at most one command

    // The special offer
    void ReqFavorInfo();
    void ClearFavorData();
    bool IsAllow() const;  // true while there is an offer and the player is in the lobby
    const PlayerFavorDetailData& GetPlayerFavorDetailData() const { return m_offer; }
    std::int32_t GetRemainTime() const;  // milliseconds; INT32_MAX before the first offer
    void CheckDepositFavorNoAct();
    void RequestCloseMsg() { m_listener.Tell(&DepositFavorModelCallbacks::RequestCloseMsg); }

    // Purchases. If no login code arrives within ten seconds, nothing is bought.
    /// Buys the offer, if there is one. The caller must keep the returned object until the store opens; destroying it cancels the purchase.
    [[nodiscard]] PvMobile::LoginCode ReqPurchase(engine::Callback<void()> onNoCode);
    void ReqProduct(const std::string& productId);
    void OnGooglePlayResult(int code, const std::string& text, const GoogleRequestPurchase& purchase);

private:
    /// Identifies an offer. Its exact end isn't known, because the platform sends the seconds that are left, and the answer takes a while.
    /// Apart from rounding to seconds, the end is between these two ticks.
    struct Made {
        std::uint32_t accountId = 0;
        std::string productId;
        std::uint64_t earliestEnd = 0, latestEnd = 0;
    };
    bool IsPaid(const Made& made) const;

    static const CommandTable<DepositFavorModel> kCommands;
    void SendCommand(const Command& command) const;
    void OnPlayerFavorDetailData(const PlayerFavorDetailData& offer);
    void CheckDepositeFavor();  // announces the first offer after `ClearFavorData`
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
    // These are kept when the player leaves the lobby, because an order may take a while.
    Made m_last, m_ordered;  // the offer that was shown last, and the one that was ordered last in the host's store
    std::vector<Made> m_paid;

    PvMobile::LoginCode m_loginCode;  // for buying a product other than the special offer's
};

}

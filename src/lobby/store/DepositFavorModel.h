#pragma once
#include <memory>
#include <string>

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

    void Init(std::shared_ptr<IUserClient> userClient, std::int16_t gameKind);  // nothing while it is initialised
    void End();                                                                 // the offer stays; a purchase that hasn't begun doesn't
    void Process();                                                             // every frame

    // The offer
    void ReqFavorInfo();
    void ClearFavorData();
    bool IsAllow() const;  // it runs
    const PlayerFavorDetailData& GetPlayerFavorDetailData() const { return m_offer; }
    std::int32_t GetRemainTime() const;  // milliseconds; the largest number before the first offer
    void CheckDepositFavorNoAct();
    void RequestCloseMsg() { m_listener.Tell(&DepositFavorModelCallbacks::RequestCloseMsg); }

    // Buying. A request whose login code is empty, or hasn't come after ten seconds, ends without a purchase.
    bool ReqPurchase();    // of the offer; false: none runs
    void ForgoPurchase();  // of the offer, unless the host's store is open already
    void ReqProduct(const std::string& productId);
    void OnReplyLcEncode(const std::string& loginCode);
    bool HasLoginCodeFailed() const { return m_loginCodeState == LoginCode::Failed; }  // of the last request
    void OnGooglePlayResult(int code, const std::string& text, const GoogleRequestPurchase& purchase);

private:
    enum class LoginCode { Idle, Asked, Received, Failed };

    static const CommandTable<DepositFavorModel> kCommands;
    void SendCommand(const Command& command) const;
    void OnPlayerFavorDetailData(const PlayerFavorDetailData& offer);
    void CheckDepositeFavor();
    void CheckFavorTimer();
    void OnFavorTimeUp();
    void EndOffer();

    void QueryLcEncode();
    void CheckLoginCodeTimer();
    void EndRequest(LoginCode state);
    void StartPurchase();
    bool RequestGooglePlayPurchase(const std::string& productId) const;
    void OnResultOK();

    std::shared_ptr<IUserClient> m_userClient;  // null unless initialised
    std::uint8_t m_gameKind = 0;
    ServiceChannel m_service{ServiceType::PokerOperation, "DEPOSIT_FAVOR_MODEL"};

    PlayerFavorDetailData m_offer;
    std::uint64_t m_endTick = 0;
    bool m_hadOffer = false;
    bool m_isAnnounced = false;

    LoginCode m_loginCodeState = LoginCode::Idle;
    std::uint64_t m_askedAt = 0;
    std::string m_loginCode;
    std::string m_pendingProduct;  // is bought in place of the offer
};

}

#pragma once
#include <unordered_map>

#include "models/base/PokerServiceModel.h"
#include "models/wire/player/AvatarRecords.h"
#include "net/SequenceCommand.h"

namespace Pv2 {

class AvatarChangerModelCallbacks : public Velkor::Watched {
public:
    virtual void OnRecvOwnAvatarInfo(OwnAvatarInfo) {}
    virtual void OnRecvCurrentAvatarId(std::uint32_t) {}
    virtual void OnRecvMultiPlayerAvatar(const std::vector<PlayerAvatar>&) {}
    virtual void OnRecvFbInfo(const std::vector<PlayerFBInfo>&) {}
    virtual void OnRecvChangeAvatarResult(const bool& /*changed*/, const std::uint32_t& /*currentAvatarId*/) {}
    virtual void OnRecvPurchaseAvatarResult(const bool& /*bought*/) {}
    virtual void OnRecvLoginPrize(const AvatarLoginPrzieInfo&) {}

protected:
    ~AvatarChangerModelCallbacks() = default;
};

/// The avatars of the player, of others and of the shop.
class AvatarChangerModel : public PokerServiceModel {
public:
    using PokerServiceModel::PokerServiceModel;
    void Stop() override { m_listeners.Clear(); }
    void ProcessCommand() override;
    void SetCallback(AvatarChangerModelCallbacks* listener) { m_listeners.Add(listener); }
    void RemoveCallback(const AvatarChangerModelCallbacks* listener) { m_listeners.Remove(listener); }

    void RequestAvatarSellSetitng();
    void RequestPurchaseAvatar(std::uint32_t avatarId, CurrencyType currency);
    void RequestFbInfoList(const std::vector<std::uint32_t>& accountIds);
    /// With `useCache`, only requests avatars that `GetRankAvatarId` doesn't know yet, and keeps the answers for it.
    void RequestPlayersAvatarId(const std::vector<std::uint32_t>& accountIds, bool useCache);
    // The service has no commands for the following requests. It sends the data by itself. `RequestChangeAvatar` only notes the avatar that
    // becomes the current one if the service reports a change.
    void RequestChangeAvatar(std::uint32_t avatarId) { m_pendingAvatarId = avatarId; }
    void RequestCurrentAvatarId() {}
    void RequestOwnAvatar() {}
    void RequestLoginPrize() {}

    bool IsRunning() const { return IsServiceAvailable(); }
    std::uint32_t GetCurrentAvatarId() const { return m_currentAvatarId; }
    void SetCurrentAvatarId(std::uint32_t avatarId) { m_currentAvatarId = avatarId; }

    bool GetRankAvatarId(std::uint32_t accountId, std::uint32_t& avatarId) const;
    bool GetRankFbId(std::uint32_t accountId, std::string& fbId) const;
    bool GetOwnAvatar(std::uint32_t avatarId, OwnAvatar& out) const;
    bool GetAvatarSellSetting(std::uint32_t avatarId, AvatarSellSetting& out) const;  // returns false for avatars without a price

    std::uint32_t GetAccountId() const;
    std::int32_t GetDiamond() const;
    std::uint32_t GetGender() const;

    // For `AvatarController`, which nothing in the app creates.
    bool isBusy = false;
    bool isLocked = false;
    int lockCount = 0;
    int avatarKind = 0;
    std::string avatarFile;

private:
    template <class T>
    using ById = std::unordered_map<std::uint32_t, T>;

    static const CommandTable<AvatarChangerModel> kCommands;
    void SendAvatarCommand(const Command& command);
    void OnPlayersAvatars(const std::vector<PlayerAvatar>& players);
    void OnCurrent(std::uint32_t avatarId);
    void OnOwned(const OwnAvatarInfo& info);
    void OnChanged(bool changed);
    void OnSellPart(Velkor::MemoryReader& part);
    void OnPurchased(bool bought);
    void OnLoginPrize(const AvatarLoginPrzieInfo& prize);
    void OnFbInfo(const std::vector<PlayerFBInfo>& players);

    Listeners<AvatarChangerModelCallbacks> m_listeners;
    std::uint32_t m_currentAvatarId = 0;
    std::uint32_t m_pendingAvatarId = 0;
    ById<OwnAvatar> m_owned;
    SequenceCommandReceiver<AvatarSellSetting> m_sellParts;
    ById<AvatarSellSetting> m_onSale;
    ById<std::uint32_t> m_avatarIds;  // by account
    ById<std::string> m_fbIds;        // by account
    bool m_useCache = false;          // the `useCache` of the last request
};

}

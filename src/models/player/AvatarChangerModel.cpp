/*
 * Keeps what the service reports about avatars: the player's own, those on sale, and those of
 * other accounts. Requests go out through SendAvatarCommand, and the answers come back through
 * ProcessCommand to the On... handlers, which update the maps and tell the listeners. The getters
 * only read what has been stored, so they fail for entries that haven't arrived. Prices are the
 * exception to the reporting, as their arrival isn't announced.
 */
#include "models/player/AvatarChangerModel.h"

#include "app/gateway/ServerTime.h"
#include "models/base/Lookup.h"
#include "net/IUserClient.h"
#include "net/records/UserRecords.h"

namespace Pv2 {

using Callbacks = AvatarChangerModelCallbacks;

const CommandTable<AvatarChangerModel> AvatarChangerModel::kCommands = {
    {AVATAR_OF_PLAYERS, &AvatarChangerModel::OnPlayersAvatars},
    {AVATAR_CURRENT, &AvatarChangerModel::OnCurrent},
    {AVATAR_OWNED, &AvatarChangerModel::OnOwned},
    {AVATAR_CHANGE_RESULT, &AvatarChangerModel::OnChanged},
    {AVATAR_SELL_SETTING, &AvatarChangerModel::OnSellPart},
    {AVATAR_PURCHASE, &AvatarChangerModel::OnPurchased},
    {AVATAR_LOGIN_PRIZE, &AvatarChangerModel::OnLoginPrize},
    {AVATAR_FB_INFO, &AvatarChangerModel::OnFbInfo},
};

void AvatarChangerModel::ProcessCommand() { ProcessNext(kCommands); }

void AvatarChangerModel::RequestAvatarSellSetitng() { SendAvatarCommand(Command(AVATAR_SELL_SETTING)); }

void AvatarChangerModel::RequestPurchaseAvatar(std::uint32_t avatarId, CurrencyType currency) {
    SendAvatarCommand(Command(AVATAR_PURCHASE, AvatarPurchase{avatarId, currency}));
}

void AvatarChangerModel::RequestFbInfoList(const std::vector<std::uint32_t>& accountIds) {
    SendAvatarCommand(Command(AVATAR_FB_INFO, accountIds));
}

// With the cache, unknown accounts are requested in groups of ten. For 25 accounts of which 2 are
// known, the remaining 23 go out as commands with 10, 10 and 3 ids. Without the cache, a single
// command has all the ids.
void AvatarChangerModel::RequestPlayersAvatarId(const std::vector<std::uint32_t>& accountIds, bool useCache) {
    constexpr std::size_t kBatch = 10;
    m_useCache = useCache;
    std::vector<std::uint32_t> batch;
    for (const std::uint32_t id : accountIds) {
        if (!useCache || !m_avatarIds.contains(id)) batch.push_back(id);
        // The exchange sends the full batch and leaves an empty one for the next ids.
        if (useCache && batch.size() == kBatch) SendAvatarCommand(Command(AVATAR_OF_PLAYERS, std::exchange(batch, {})));
    }
    // Sends the rest. If all accounts were known, nothing is left and no command goes out.
    if (!batch.empty()) SendAvatarCommand(Command(AVATAR_OF_PLAYERS, batch));
}

void AvatarChangerModel::SendAvatarCommand(const Command& command) { SendWhileAvailable(command, "AvatarChanger not Running %d"); }

bool AvatarChangerModel::GetRankAvatarId(std::uint32_t accountId, std::uint32_t& avatarId) const {
    return CopyEntry(m_avatarIds, accountId, avatarId);
}
bool AvatarChangerModel::GetRankFbId(std::uint32_t accountId, std::string& fbId) const { return CopyEntry(m_fbIds, accountId, fbId); }
bool AvatarChangerModel::GetOwnAvatar(std::uint32_t avatarId, OwnAvatar& out) const { return CopyEntry(m_owned, avatarId, out); }
bool AvatarChangerModel::GetAvatarSellSetting(std::uint32_t avatarId, AvatarSellSetting& out) const {
    return CopyEntry(m_onSale, avatarId, out);
}

// This and the next two getters return 0 if there is no user client, which callers can't tell from
// a real 0.
std::uint32_t AvatarChangerModel::GetAccountId() const {
    const auto user = GetUserClient();
    return user ? user->GetAccountId() : 0;
}
std::int32_t AvatarChangerModel::GetDiamond() const {
    const auto user = GetUserClient();
    return user ? user->GetDiamond() : 0;
}
std::uint32_t AvatarChangerModel::GetGender() const {
    const auto user = GetUserClient();
    return user ? user->GetUserProfile().gender : 0;
}

void AvatarChangerModel::OnPlayersAvatars(const std::vector<PlayerAvatar>& players) {
    if (m_useCache) {
        // A stored avatar stays until a later answer for the same account replaces it, and cached
        // requests skip that account from then on.
        for (const PlayerAvatar& player : players) m_avatarIds[player.accountId] = player.avatarId;
    }
    m_listeners.Tell(&Callbacks::OnRecvMultiPlayerAvatar, players);
}

void AvatarChangerModel::OnCurrent(std::uint32_t avatarId) {
    m_currentAvatarId = avatarId;
    m_listeners.Tell(&Callbacks::OnRecvCurrentAvatarId, avatarId);
}

void AvatarChangerModel::OnOwned(const OwnAvatarInfo& info) {
    // An empty list doesn't set the server time.
    if (!info.avatars.empty()) PvMobile::ServerTime::Instance()->SetTime(info.time);
    // Listeners are told before m_owned is refilled. During this call they must use the record
    // they are given, because GetOwnAvatar still answers from the previous list.
    m_listeners.Tell(&Callbacks::OnRecvOwnAvatarInfo, info);
    m_owned.clear();
    for (const OwnAvatar& avatar : info.avatars) m_owned[avatar.avatarId] = avatar;
}

void AvatarChangerModel::OnChanged(bool changed) {
    // Either answer uses up the avatar noted by RequestChangeAvatar. After a refusal, the
    // listeners get the avatar that is still the current one.
    const std::uint32_t wanted = std::exchange(m_pendingAvatarId, 0);
    if (changed) m_currentAvatarId = wanted;
    m_listeners.Tell(&Callbacks::OnRecvChangeAvatarResult, changed, m_currentAvatarId);
}

void AvatarChangerModel::OnSellPart(Velkor::MemoryReader& part) {
    // The list comes in parts. Until Receive returns true, the previous prices stay in use.
    if (!m_sellParts.Receive(part)) return;
    m_onSale.clear();
    for (const AvatarSellSetting& setting : m_sellParts.Take()) {
        // Settings without details are left out, which is why GetAvatarSellSetting returns false
        // for them.
        if (!setting.details.empty()) m_onSale[setting.avatarId] = setting;
    }
}

void AvatarChangerModel::OnPurchased(bool bought) { m_listeners.Tell(&Callbacks::OnRecvPurchaseAvatarResult, bought); }
void AvatarChangerModel::OnLoginPrize(const AvatarLoginPrzieInfo& prize) { m_listeners.Tell(&Callbacks::OnRecvLoginPrize, prize); }

void AvatarChangerModel::OnFbInfo(const std::vector<PlayerFBInfo>& players) {
    for (const PlayerFBInfo& player : players) m_fbIds[player.accountId] = player.fbId;
    m_listeners.Tell(&Callbacks::OnRecvFbInfo, players);
}

}

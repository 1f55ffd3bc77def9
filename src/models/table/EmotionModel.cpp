/*
 * Moves emotes between a table's game and its view. Received commands wait in m_channel until
 * ProcessCommand takes out at most one per call and dispatches it on the calling thread. The roles
 * and the payments come in two separate replies; the SendEmotiom functions consult both on the
 * device before anything goes out.
 */
#include "models/table/EmotionModel.h"

#include "models/base/Lookup.h"

namespace Pv2 {
namespace {

constexpr std::size_t kMostQueued = 20;

}

// clang-format off
const CommandTable<EmotionModel> EmotionModel::kCommands = {
    {EmotionCode::Roles,     &EmotionModel::OnRoles},
    {EmotionCode::PaidRoles, &EmotionModel::OnPaidRoles},
    {EmotionCode::ToAll,     &EmotionModel::OnEmotion},
    {EmotionCode::ToSomeone, &EmotionModel::OnEmotion},
    {EmotionCode::ToGroup,   &EmotionModel::OnEmotion},
    {EmotionCode::Refused,   &EmotionModel::OnRefused},
};
// clang-format on

EmotionModel::EmotionModel(IUserClient* userClient, IGameClient* gameClient)
    : m_channel(PassType::Emotion, kMostQueued, userClient ? gameClient : nullptr) {}

void EmotionModel::Init() {
    // Listening starts first, so that the reply to the request finds the channel open.
    m_channel.Listen();
    RequestRoleInfo();
}

void EmotionModel::ProcessCommand() {
    if (Command command; m_channel.TryPop(command)) kCommands.Dispatch(*this, command);
}

void EmotionModel::SendEmotiomToAll(std::uint8_t roleId, std::uint8_t facialId) const {
    if (CanUseTheRole(roleId)) SendEmotionCommand(Command(EmotionCode::ToAll, EmotionRequest{roleId, facialId}));
}

void EmotionModel::SendEmotiomToGroup(std::uint8_t roleId, std::uint8_t facialId) const {
    if (CanUseTheRole(roleId)) SendEmotionCommand(Command(EmotionCode::ToGroup, EmotionRequest{roleId, facialId}));
}

void EmotionModel::SendEmotiomToSomeone(std::uint8_t roleId, std::uint8_t facialId, std::uint32_t accountId) const {
    if (CanUseTheRole(roleId)) SendEmotionCommand(Command(EmotionCode::ToSomeone, EmotionToSomeone{accountId, roleId, facialId}));
}

bool EmotionModel::IsPaidRole(std::uint8_t roleId) const {
    // The comparison is strict: a payment that ends at this very moment no longer counts.
    return std::any_of(m_paid.begin(), m_paid.end(),
                       [&](const RolePaidInfo& paid) { return paid.roleId == roleId && paid.paidUntil > Velkor::DateTime::Now(); });
}

// payTime ends the period in which the role costs something. An id that isn't in m_roles also
// gives false, so CanUseTheRole accepts it, as it does with any id before the first list has
// arrived.
bool EmotionModel::IsNeedToPay(std::uint8_t roleId) const {
    return std::any_of(m_roles.begin(), m_roles.end(), [&](const NewRoleData& role) {
        return role.roleId == roleId && role.cost > 0 && role.payTime > Velkor::DateTime::Now();
    });
}

NewRoleData EmotionModel::GetRoleData(std::uint8_t roleId) const {
    const auto* const role = FindBy(m_roles, &NewRoleData::roleId, roleId);
    return role ? *role : NewRoleData();
}

RolePaidInfo EmotionModel::GetRolePaidInfo(std::uint8_t roleId) const {
    const auto* const paid = FindBy(m_paid, &RolePaidInfo::roleId, roleId);
    return paid ? *paid : RolePaidInfo();
}

void EmotionModel::OnRoles(const std::vector<NewRoleData>& roles) {
    m_roles = roles;
    // The payments are requested anew after each role list. Until they arrive, m_paid holds the
    // former ones, so the listener told below may see new roles beside old payments.
    RequestPaidRoleInfo();
    m_listener.Tell(&EmotionModelCallbacks::OnEmotionRoleInfo, roles);
}

void EmotionModel::OnPaidRoles(const std::vector<RolePaidInfo>& paid) {
    m_paid = paid;
    m_listener.Tell(&EmotionModelCallbacks::OnEmotionPaidRoleInfo, paid);
}

}

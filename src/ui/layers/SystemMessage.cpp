#include "ui/layers/SystemMessage.h"

#include "app/text/MultiLanguage.h"

namespace PvMobile {
namespace {

template <class Code>
struct Message {
    Code code;
    const char* key;
};

using Pv2::AccessDenyReason;
constexpr Message<AccessDenyReason> kDenied[] = {
    {AccessDenyReason::UserNameNotFound, "STRING_ACCESS_DENY_USER_NAME_NOT_FOUND"},
    {AccessDenyReason::DuplicateLogin, "STRING_ACCESS_DENY_DUPLICATE_LOGIN"},
    {AccessDenyReason::PasswordIncorrect, "STRING_ACCESS_DENY_PASSWORD_INCORRECT"},
    {AccessDenyReason::InvalidProtocolVersion, "STRING_ACCESS_DENY_INVALID_PROTOCOL_VERSION"},
    {AccessDenyReason::AccountBanned, "STRING_ACCESS_DENY_ACCOUNT_BANNED"},
    {AccessDenyReason::UserNameEmpty, "STRING_ACCESS_DENY_USER_NAME_IS_EMPTY"},
    {AccessDenyReason::RejectedByFirstTier, "STRING_ACCESS_DENY_L1_REJECT"},
    {AccessDenyReason::NoBaseServer, "STRING_ACCESS_DENY_NO_BASE"},
    {AccessDenyReason::VerificationNumberError, "STRING_ACCESS_DENY_VERIFY_NUMBER_ERROR"},
    {AccessDenyReason::NoNickname, "STRING_ACCESS_DENY_NO_NICKNAME"},
};

constexpr Message<Pv2::UserJoinGameResult> kNotJoined[] = {
    {Pv2::USER_JOIN_GAME_INVALID_THEME_NAME, "STRING_USER_JOIN_GAME_INVALID_THEME_NAME"},
    {Pv2::USER_JOIN_GAME_THEME_NOT_ACTIVE, "STRING_USER_JOIN_GAME_THEME_NOT_ACTIVE"},
    {Pv2::USER_JOIN_GAME_GAME_SERVER_TIMEOUT, "STRING_USER_JOIN_GAME_GAME_SERVER_TIMEOUT"},
    {Pv2::USER_JOIN_GAME_USER_IP_NOT_ALLOWED, "STRING_USER_JOIN_GAME_USER_IP_NOT_ALLOWED"},
    {Pv2::USER_JOIN_GAME_VERSION_NOT_MATCHED, "STRING_USER_JOIN_GAME_VERSION_NOT_MATCHED"},
    {Pv2::USER_JOIN_GAME_THEME_IS_FULL, "STRING_USER_JOIN_GAME_THEME_IS_FULL"},
    {Pv2::USER_JOIN_GAME_USER_IS_DUPLICATE, "STRING_USER_JOIN_GAME_USER_IS_DUPLICATE"},
    {Pv2::USER_JOIN_GAME_GAME_SERVER_IS_SHUTTINGDOWN, "STRING_USER_JOIN_GAME_GAME_SERVER_IS_SHUTTINGDOWN"},
    {Pv2::USER_JOIN_GAME_MONEY_IS_BELOW_MINIMUM, "STRING_USER_JOIN_GAME_MONEY_IS_BELOW_MINIMUM"},
    {Pv2::USER_JOIN_GAME_MONEY_IS_ABOVE_MAXIMUM, "STRING_USER_JOIN_GAME_MONEY_IS_ABOVE_MAXIMUM"},
    {Pv2::USER_JOIN_GAME_LEVEL_IS_BELOW_MINIMUM, "STRING_USER_JOIN_GAME_LEVEL_IS_BELOW_MINIMUM"},
    {Pv2::USER_JOIN_GAME_REPEATED_DISCONNECT, "STRING_USER_JOIN_GAME_REPEATED_DISCONNECT"},
};

using Pv2::LeaveGameReason;
constexpr Message<LeaveGameReason> kLeft[] = {
    {LeaveGameReason::UserRequest, "STRING_LEAVE_GAME_USER_REQUEST"},
    {LeaveGameReason::GameServerDisconnected, "STRING_LEAVE_GAME_GAME_DISCONNECT"},
    {LeaveGameReason::GameLinkLost, "STRING_LEAVE_GAME_BASE_DISCONNECT"},
    {LeaveGameReason::KickedByAdmin, "STRING_LEAVE_GAME_MASTER_KICK"},
    {LeaveGameReason::GameTimeout, "STRING_GAME_TIME_OUT"},
    {LeaveGameReason::MoneyBelowMinimum, "STRING_USER_JOIN_GAME_MONEY_IS_BELOW_MINIMUM"},
    {LeaveGameReason::MoneyAboveMaximum, "STRING_USER_JOIN_GAME_MONEY_IS_ABOVE_MAXIMUM"},
    {LeaveGameReason::LevelBelowMinimum, "STRING_USER_JOIN_GAME_LEVEL_IS_BELOW_MINIMUM"},
    {LeaveGameReason::LevelAboveMaximum, "STRING_USER_JOIN_GAME_LEVEL_IS_BELOW_MINIMUM"},  // on purpose: both limits share a text
    {LeaveGameReason::RepeatedDisconnect, "STRING_USER_JOIN_GAME_REPEATED_DISCONNECT"},
};

template <class Code, std::size_t N>
std::string Text(const Message<Code> (&messages)[N], Code code, const char* otherwise) {
    for (const auto& message : messages) {
        if (message.code == code) return MultiLanguage::SystemInfoString(message.key);
    }
    return MultiLanguage::SystemInfoString(otherwise);
}

}

std::string SystemMessage::GetAccessDenyReason(AccessDenyReason reason) { return Text(kDenied, reason, "STRING_ACCESS_DENY_DEFAULT"); }
std::string SystemMessage::GetJoinResult(Pv2::UserJoinGameResult result) {
    return Text(kNotJoined, result, "STRING_USER_JOIN_GAME_DEFAULT");
}
std::string SystemMessage::GetLeaveReason(LeaveGameReason reason) { return Text(kLeft, reason, "STRING_LEAVE_GAME_DEFAULT"); }

std::string SystemMessage::GetDisconnectReason(Pv2::UserDisconnectReason) {
    return MultiLanguage::SystemInfoString("STRING_USER_DISCONNECT_DEFAULT");
}

}

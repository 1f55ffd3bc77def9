#pragma once
#include <cstdint>
#include <string>

#include "engine/Events.h"

namespace PvMobile {

enum ActivityType : std::int32_t { ACTIVITY_TYPE_LOBBY = 0, ACTIVITY_TYPE_GAME = 1 };

/// Events that show and hide the tabs and buttons of the mission pages. The app doesn't send the last four.
namespace ActivityEvent {
inline constexpr engine::Event<> kPrizeActivityOpen{"ACTIVITY_PRIZEACTIVITY_OPEN"};
inline constexpr engine::Event<> kPrizeActivityClose{"ACTIVITY_PRIZEACTIVITY_CLOSE"};
inline constexpr engine::Event<> kBoxMissionOpen{"ACTIVITY_BOXMISSION_OPEN"};
inline constexpr engine::Event<> kBoxMissionClose{"ACTIVITY_BOXMISSION_CLOSE"};
inline constexpr engine::Event<> kRefillMissionOpen{"ACTIVITY_REFILLMISSION_OPEN"};
inline constexpr engine::Event<> kRefillMissionClose{"ACTIVITY_REFILLMISSION_CLOSE"};
inline constexpr engine::Event<> kLimitedMissionOpen{"ACTIVITY_LIMITEDMISSION_OPEN"};
inline constexpr engine::Event<> kLimitedMissionClose{"ACTIVITY_LIMITEDMISSION_CLOSE"};
}

namespace Mission {

bool IsVip();  // true if the player has a VIP title
/// Returns the picture's name, or for VIPs the name of its VIP version ("…_Vip.png").
std::string ForTitle(std::string picture);

inline constexpr char kRunningBadge[] = "CommonResource/Activity/Activity_Progress_Normal.png";
inline constexpr char kCompleteBadge[] = "CommonResource/Activity/Activity_Complete_Normal.png";
inline constexpr char kClaimButton[] = "/CommonResource/Activity/IMG_ACTIVITY_AWARD_BTN_NORMAL.png";
inline constexpr char kLine[] = "/CommonResource/CommonUI/LobbyGame/CommonUI_LobbyGame_Simple_Line.png";

constexpr bool IsCountedInPieces(std::uint32_t awardKind) { return awardKind == 2 || awardKind == 5; }

}
}

#pragma once
#include <cstdint>
#include <string>

namespace Pv2 {

/// The lobby's services. Most have a model in this folder, the others belong to scripts. Scripts may also bring services without a name
/// here.
enum class PokerServiceType : std::uint8_t {
    None = 0,
    BoxMission = 1,
    PrizeActivity = 2,
    ContestRanking = 3,
    Slot = 4,
    PassMessage = 5,  // contests
    RefillWheel = 6,
    TitleSystem = 8,
    ShoppingCenter = 9,
    GodSend = 10,
    ScratchTicket = 11,
    AvatarChanger = 12,
    DepositFavor = 13,
    VerifyBonus = 14,
    DepositActivity = 16,
    LimitedDeposit = 17,
    RatingPrize = 18,
    DiamondVip = 19,
    Broadcast = 20,
    SignIn = 21,
};

std::string Translate(PokerServiceType type);

}

#pragma once
#include "games/niuniu/wire/Records.h"
#include "games/table/views/Idioms.h"

// Places and depths that several views use. Places are fractions of the screen.
namespace NiuNiu {

using Table::OnScreen;

struct SeatPlaces {
    engine::Vec2 avatar, facing;  // `facing` is the avatar's place while a round opens
    engine::Vec2 cards, chips;
    engine::Vec2 amount;  // place of the bet, and later of the result; the banner at the end of the round doesn't cover it
};

/// By screen seat: the local player's, and then around the table, beginning on the right.
// clang-format off
inline constexpr SeatPlaces kSeatPlaces[kSeats] = {
    {{0.338f, 0.335f}, {0.50f, 0.33f}, {0.500f, 0.315f}, {0.645f, 0.340f}, {0.690f, 0.255f}},
    {{0.941f, 0.540f}, {0.82f, 0.36f}, {0.778f, 0.530f}, {0.740f, 0.405f}, {0.836f, 0.365f}},
    {{0.815f, 0.790f}, {0.66f, 0.80f}, {0.643f, 0.795f}, {0.575f, 0.670f}, {0.920f, 0.790f}},
    {{0.185f, 0.790f}, {0.34f, 0.80f}, {0.357f, 0.795f}, {0.425f, 0.670f}, {0.080f, 0.790f}},
    {{0.059f, 0.540f}, {0.18f, 0.36f}, {0.218f, 0.530f}, {0.255f, 0.405f}, {0.159f, 0.365f}},
};
// clang-format on

inline constexpr engine::Vec2 kBannerPlace{0.5f, 0.55f};
inline constexpr engine::Vec2 kRankingIconPlace{0.872f, 0.93f}, kActivityIconPlace{0.225f, 0.9325f}, kEmoticonIconPlace{0.045f, 0.25f};

/// The z-order of `NiuNiuLayer`'s children.
enum Depth {
    kQuestionZ = 5,
    kResultZ = 6,
    kCloseUpZ = 6,
    kIconsZ = 10,
    kBackButtonZ = 20,
    kStickersZ = 30,
    kHelpButtonZ = 35,
    kActivityZ = 36,
    kOddsTableZ = 40,
    kHelpZ = 41,
    kPanelsZ = 50,
};

}

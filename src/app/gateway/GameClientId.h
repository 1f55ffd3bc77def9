#pragma once

namespace PvMobile {

/// The app's own number of a game, 0 to 254. Numbers without a name here belong to games that scripts draw.
/// This is a separate type so that nobody mixes it up with a game's two other numbers: the platform's, and that of its page in the lobby.
enum class GameClientId : int {};

namespace GameClient {
inline constexpr GameClientId DragonGate{1};
inline constexpr GameClientId VideoPoker{2};
inline constexpr GameClientId BullBull{3};
inline constexpr GameClientId Blackjack{4};
inline constexpr GameClientId ThirteenCards{5};
inline constexpr GameClientId Fantan{8};
inline constexpr GameClientId Mahjong{9};
inline constexpr GameClientId BigTwo{10};
inline constexpr GameClientId FriendTables{13};
inline constexpr GameClientId None{255};
}

}

#pragma once
#include <optional>

#include "core/records/Fields.h"
#include "engine/Events.h"
#include "games/mahjong/data/Game.h"

namespace engine {
class Sprite;
}

namespace PvMobile {

/// A prop that players can buy in the mall.
struct PropsInfo {
    enum MainType : std::uint8_t { Points = 1, Tai = 2 };
    static constexpr std::uint8_t kTimed = 1;  // a value of `propsType`; props of other types last one game

    std::uint16_t propsId = 0;
    std::uint8_t mainType = 0;
    std::uint8_t propsType = 0;
    std::uint8_t score = 0;  // points or tai that the prop adds to a win
    std::uint16_t value = 0;
    std::uint32_t priceDiamond = 0;
    std::uint32_t priceiCoin = 0;
    std::string propsName;

    void Fields(Velkor::FieldVisitor& v);
};

}

// What several views show about the players.
namespace LumoMJ {

/// Returns the local player's record, or the first record if no player has screen seat 0 yet.
tagPLAYER_ori& OwnPlayer();
/// Returns true if a player has declared a ready hand, or has won in bloody mode.
bool IsAnybodyReady();
std::string ShownName(const std::wstring& nickname);

/// Asks the mall's script. Returns nothing if the script doesn't know the item.
std::optional<PvMobile::PropsInfo> FindProp(int itemNumber);
std::string GetIconPic(int mainType, int propType, int score);  // empty for an unknown `mainType`
inline std::string GetIconPic(const PvMobile::PropsInfo& prop) { return GetIconPic(prop.mainType, prop.propsType, prop.score); }

/// Returns the path of the picture for a player's title. An unknown title gets the picture of the first one.
std::string TitlePicture(int title);
std::string WindPicture(int wind);  // returns the path of a picture that shows the wind as a large character

/// Loads the photos of the four players, and shows them on the sprites that `SetPlace` was called with. The `index` of `SetPlace`
/// is a server seat for the order `BySeat`, and a screen seat for `ByView`.
class SeatPhotos {
public:
    enum Order { BySeat, ByView };

    SeatPhotos(const char* event, Order order) : m_event(event), m_order(order) {}
    void SetPlace(int index, engine::Sprite* place) { m_places[index] = place; }
    void RequestPhoto();

private:
    void OnLoadedFinishHandler(int index, bool found, const std::string& file);

    const char* m_event;
    Order m_order;
    std::array<engine::Weak<engine::Sprite>, kSeats> m_places;
    engine::Subscription m_loaded;
};

}

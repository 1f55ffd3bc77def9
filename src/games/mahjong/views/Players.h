#pragma once
#include <optional>

#include "core/records/Fields.h"
#include "engine/Events.h"
#include "games/mahjong/data/Game.h"

namespace engine {
class Sprite;
}

namespace PvMobile {

/// A prop of the store's catalogue.
struct PropsInfo {
    enum MainType : std::uint8_t { Points = 1, Tai = 2 };
    static constexpr std::uint8_t kTimed = 1;  // a prop type; the others last one game

    std::uint16_t propsId = 0;
    std::uint8_t mainType = 0;
    std::uint8_t propsType = 0;
    std::uint8_t score = 0;  // what a win gets more
    std::uint16_t value = 0;
    std::uint32_t priceDiamond = 0;
    std::uint32_t priceiCoin = 0;
    std::string propsName;

    void Fields(Velkor::FieldVisitor& v);
};

}

// What several views show of a player.
namespace LumoMJ {

/// The record at view 0, or the first while there is none.
tagPLAYER_ori& OwnPlayer();
/// Has somebody declared a ready hand, or won in bloody mode?
bool IsAnybodyReady();
std::string ShownName(const std::wstring& nickname);

/// Asks the store's script. None: it doesn't know the item.
std::optional<PvMobile::PropsInfo> FindProp(int itemNumber);
std::string GetIconPic(int mainType, int propType, int score);  // empty for other main types
inline std::string GetIconPic(const PvMobile::PropsInfo& prop) { return GetIconPic(prop.mainType, prop.propsType, prop.score); }

/// The first picture for a title without one.
std::string TitlePicture(int title);
std::string WindPicture(int wind);  // the large character

/// The four players' own photos in one view.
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

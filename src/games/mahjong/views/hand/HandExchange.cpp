/*
 * Keeps the tiles that the player has picked for the exchange, and raises them in the hand. Both
 * pick methods go through `Toggle`, which changes `m_selection` and the height of the tile
 * together, so that the two agree. `HandIn` then takes the picked tiles out of the hand's record
 * and returns them. While `m_active` is set, `HandTouch` treats touches as picks and not as
 * discards.
 */
#include "games/mahjong/views/hand/HandExchange.h"

#include "core/trace/Trace.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/views/TableScene.h"
#include "games/mahjong/views/hand/ChangeThreeCard.h"
#include "games/mahjong/views/hand/TouchMj.h"

namespace LumoMJ {

using namespace engine;
namespace Trace = Velkor::Trace;

namespace {

constexpr char kPicker[] = "ChangeCardControl";
constexpr int kOfOneSuit = 3;

}

void HandExchange::StartBloodyChangeThreeCard() {
    m_active = true;
    m_selection.clear();
}

// Unlike `StartBloodyChangeThreeCard`, this keeps the tiles picked so far.
void HandExchange::setIsBloodyChangeThreeCard(bool on) {
    Trace::WriteInfo("StartBloodyChangeThreeCard = %d", on);
    m_active = on;
}

void HandExchange::PickOfAnySuit(int slot) {
    constexpr int kRoom = std::tuple_size_v<decltype(Mj::MjChangeCardData::tiles)>;
    Trace::WriteInfo("[%s]目前已决定的数量 %d", kPicker, m_selection.size());
    // The upper limit keeps `HandIn` within the array that it fills. The lower one matters to
    // `Toggle`: with a limit of 0, it would look for the oldest pick in an empty list.
    Toggle({m_hand.TileAt(slot), slot}, std::clamp(PlayDataMgr::Instance()->getUserChangeCard(), 1, kRoom));
    TouchMj::PlayPickSound();
    Events::Send(PlayEvent::kPickCount, static_cast<int>(m_selection.size()));
}

void HandExchange::PickOfOneSuit(int slot, bool automatic) {
    const Tile tile = m_hand.TileAt(slot);
    const int held = CountOfSuit(tile.Suit());
    if (!tile.IsNumber() || held < kOfOneSuit) return;
    Trace::WriteInfo("[%s]目前已决定的数量 %d", kPicker, m_selection.size());

    // All three tiles must be of one suit, so a tile of another suit starts the selection again.
    if (!m_selection.empty() && m_selection.front().tile.Suit() != tile.Suit()) {
        m_hand.ResetMjXY();
        m_selection.clear();
    }
    // With exactly three tiles in the suit there is nothing to choose, so one touch picks all.
    // Automatic picks are excluded: a caller that goes tile by tile would take the second and
    // third back again.
    if (m_selection.empty() && !automatic && held == kOfOneSuit) {
        for (int each = 0; each < TouchMj::kSlots; ++each) {
            if (m_hand.TileAt(each).Suit() == tile.Suit()) Toggle({m_hand.TileAt(each), each}, kOfOneSuit);
        }
    } else {
        Toggle({tile, slot}, kOfOneSuit);
    }
    if (ChangeThreeCard* layer = m_hand.Table().getChangeThreeCard()) layer->setDetermineOpen(m_selection.size() == kOfOneSuit);
}

int HandExchange::CountOfSuit(int suit) const { return static_cast<int>(std::ranges::count(m_hand.Record().hand, suit, &Tile::Suit)); }

void HandExchange::Toggle(const BloodyCTC& pick, std::size_t most) {
    // Tile and slot must both match, so an equal tile in another slot is a pick of its own.
    if (std::erase(m_selection, pick)) return m_hand.SetMultiSelectMJY(pick.slot, 0);
    // With a limit of 3 and slots 1, 4, 6 picked, picking 8 lowers 1 and leaves 4, 6, 8.
    if (m_selection.size() >= most) {
        Trace::WriteInfo("[%s]自动替换掉最旧的 index %d", kPicker, m_selection.front().slot);
        m_hand.SetMultiSelectMJY(m_selection.front().slot, 0);
        m_selection.erase(m_selection.begin());
    }
    m_hand.SetMultiSelectMJY(pick.slot, TouchMj::kPickLift);
    m_selection.push_back(pick);
    Trace::WriteInfo("[%s]新增新的  %d", kPicker, pick.slot);
}

Mj::MjChangeCardData HandExchange::HandIn(const char* caller) {
    constexpr float kFade = 0.3f;
    Mj::MjChangeCardData given;
    for (const BloodyCTC& pick : m_selection) {
        Trace::WriteInfo("[%s] 0xffff index %d ", caller, pick.slot);
        given.tiles.at(given.count++) = pick.tile;
        // Empties the slot in the record at once, while the sprite is still fading out.
        m_hand.Record().hand[pick.slot] = {};
        if (Node* sprite = m_hand.SpriteAt(pick.slot)) sprite->RunAction(Together({MoveBy(kFade, {0, 60}), FadeOut(kFade)}));
    }
    return given;
}

}

/*
 * Lets a test sit down at a mahjong table against the practice dealer, play by taps and wait for
 * what it needs. The constructor describes the world, Begin lays the tiles and sits down, and the
 * Until functions run the game up to a condition before Choose or Throw acts. Meanwhile Tick
 * compares the tiles on the screen with those the dealer holds, once in each pause of the table.
 * `m_isCompared` carries that state from tick to tick, and after a failure no more comparisons are
 * made.
 */
#include "tests/games/mahjong/stage/AtTable.h"

#include "games/mahjong/room/CommandMgr.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/results/FinalResultLayer.h"
#include "games/mahjong/views/results/ResultLayer.h"
#include "games/mahjong/views/tiles/SeaCard.h"
#include "games/mahjong/views/tiles/SpriteWithHue.h"
#include "games/mahjong/views/tiles/SquatCard.h"
#include "games/mahjong/views/tiles/TilePictures.h"
#include "practice/Hub.h"
#include "practice/games/mahjong/MahjongDealer.h"

namespace test {

using namespace LumoMJ;
using engine::Node;
namespace server = practice::mahjong;

namespace {

// A copy of what the dealer knows, taken inside platform.Run so that it can be compared after that
// call has ended.
struct DealersTiles {
    std::array<server::Hand, kSeats> hands;
    std::size_t wall = 0;
    Tile loose;
};

/// Finds out whether there are commands from the dealer that the table hasn't handled yet. The table takes them one by one.
struct Inbox : CommandMgr {
    // No Inbox is ever created. Deriving from CommandMgr gives access to its queue through a
    // member pointer, which then works on the registered manager itself. A manager must be
    // registered when this is called.
    static bool HasCommands(PvMobile::UserApplication& gateway) {
        CommandMgr& manager = *Registered();
        // Commands still waiting in the gateway are handed to the manager, so they are queued for
        // the table and not lost by being looked at.
        for (Pv2::Command command; gateway.CommandProcess(manager.GetGameClientId(), command);) manager.OnCommand(command);
        return !(manager.*&Inbox::m_commandQueue).IsEmpty();
    }
};

// Settings in `own` replace the default botArrival and aren't merged with it. `more` goes behind
// the list of games, so unless it is empty it must begin with a comma.
std::string World(const std::string& theme, const std::string& own, int seed, const std::string& more) {
    return R"({"seed": )" + std::to_string(seed) + R"(, "games": [{"name": "LumoMJ", "themes": [{"name": ")" + theme + R"(", "own": {)" +
           (own.empty() ? R"("botArrival": 300)" : own) + "}}]}]" + more + "}";
}

/// Returns the name of the picture that a tile shows; empty if the tile is hidden, and "?" if it has no picture.
std::string PictureOf(const Node* tile) {
    if (!tile || !tile->IsVisible()) return {};
    // Some tiles show their face on a child named "Icon"; the others are the face themselves.
    const auto* face = dynamic_cast<const engine::Sprite*>(tile->Child("Icon") ? tile->Child("Icon") : tile);
    return face && face->Frame() ? face->Frame()->Name() : "?";
}

// A multiset ignores the order of the sprites but keeps the number of equal tiles. Hidden tiles
// are left out, while a visible one without a picture stays in as "?" and makes the comparison
// fail.
template <class Sprites>
std::multiset<std::string> Shown(const Sprites& sprites) {
    std::multiset<std::string> pictures;
    for (const Node* tile : sprites) {
        if (const std::string picture = PictureOf(tile); !picture.empty()) pictures.insert(picture);
    }
    return pictures;
}

std::multiset<std::string> Pictures(int view, CardMode mode, const server::Tiles& tiles) {
    std::multiset<std::string> pictures;
    for (const Tile tile : tiles) pictures.insert(MjCardIconConverFile(view, mode, tile));
    return pictures;
}

void ExpectSeat(TableScene& table, const tagPLAYER_ori& player, const server::Hand& hand, Tile loose) {
    SCOPED_TRACE("view " + std::to_string(player.view) + ", draw " + std::to_string(gp->drawCount));
    const TileSprites& sprites = table.SpritesOf(player);
    // A ready player's drawn tile shows in a place of its own.
    const bool hidesDrawn =
        player.view == 0 && player.declaredReady && player.hand[kDrawnSlot] && PictureOf(sprites.hPlayMJ[kDrawnSlot]).empty();
    std::multiset<std::string> held = Shown(sprites.hPlayMJ);
    // The dealer counts the drawn tile among the concealed ones, so it is added here when its
    // usual place is empty.
    if (hidesDrawn) held.insert(MjCardIconConverFile(0, CardMode::Standing, player.hand[kDrawnSlot]));
    // The player's own tiles are compared one by one; for the other seats just their number is.
    if (player.view == 0)
        EXPECT_EQ(held, Pictures(0, CardMode::Standing, server::Sorted(hand.concealed)));
    else
        EXPECT_EQ(std::ssize(held), server::Total(hand.concealed));
    EXPECT_EQ(Shown(sprites.flowers), Pictures(player.view, CardMode::Flower, hand.flowers));

    std::multiset<std::string> melds = Shown(sprites.melds);
    std::size_t covered = 0;
    for (const Meld meld : hand.melds) {
        const server::Tiles tiles = server::TilesOf(meld);
        for (std::size_t i = 0; i < tiles.size(); ++i) {
            // Of a concealed kong the player sees the fourth tile, and the other seats show none.
            // Covered tiles aren't looked up but counted.
            const bool isCovered = meld.GetKind() == Meld::ConcealedKong && (i < 3 || player.view != 0);
            const auto found = melds.find(MjCardIconConverFile(player.view, i < 3 ? CardMode::Open : CardMode::KongTile, tiles[i]));
            covered += isCovered;
            EXPECT_TRUE(isCovered || found != melds.end()) << tiles[i].Text();
            if (!isCovered && found != melds.end()) melds.erase(found);
        }
    }
    // Matched tiles have been erased, so just the covered ones may remain. A chow and a concealed
    // kong of one's own show 7 tiles: 4 are matched and 3 are left.
    EXPECT_EQ(melds.size(), covered);

    for (std::size_t slot = 0; slot < SeaCard::kSeaSlots; ++slot) {
        const std::string picture = PictureOf(table.getSeaCard()->GetMJSprite(player.view, static_cast<int>(slot)));
        // A discard that the dealer still holds loose isn't in its list yet, but the table may
        // show it one place after the list's end. Any later place has to be empty.
        const Tile tile = slot < hand.sea.size() ? hand.sea[slot] : slot == hand.sea.size() && !picture.empty() ? loose : Tile();
        EXPECT_EQ(picture, MjCardIconConverFile(player.view, CardMode::Sea, tile)) << "discard " << slot;
    }
}

}

// World reads `theme` while the base class is built, which comes before the members, so moving it
// into `m_theme` afterwards does no harm.
AtTable::AtTable(std::string theme, const std::string& own, int seed, const std::string& more)
    : AtGame({.changes = World(theme, own, seed, more)}, 0.1f, 2), MahjongFinger(static_cast<InLobby&>(*this)), m_theme(std::move(theme)) {
    // The same seed goes into the practice world and into the client's chance, so that a test can
    // be repeated.
    Chance() = Velkor::Random(static_cast<std::uint32_t>(seed));
}

void AtTable::Sit() {
    static const std::map<std::string, const char*> kCells = {
        {"MJ_303", "room1"}, {"MJ_Contest", "room2"}, {"MJ_Gold", "room3"}, {"MJ_Rich", "room4"}};
    if (PageType() != PvMobile::LOBBY_LAYER_LUMO_MJ_MAIN) Open(PvMobile::LOBBY_LAYER_LUMO_MJ_MAIN);
    // An unknown theme throws out_of_range here.
    Tap(kCells.at(m_theme));
    Until("the table", [] { return Table() != nullptr; });
}

void AtTable::Begin(const std::string& hand) {
    Lay("dice: 123; idle: right across left; " + hand);
    Sit();
}

// --- Waiting

void AtTable::Tick() {
    AtGame::Tick();
    // Leaving the state of rest allows the next comparison, so each pause is checked once and not
    // in every frame.
    if (!IsAtRest()) m_isCompared = false;
    if (IsAtRest() && !m_isCompared && !testing::Test::HasFailure()) CompareWithDealer();
}

void AtTable::Sleep(Seconds time) {
    // Time passes in whole ticks and without calling Tick, so it may run slightly over and nothing
    // is compared on the way.
    for (float passed = 0; passed < time.count(); passed += TickSeconds()) {
        Velkor::TickClock::Advance(static_cast<std::uint64_t>(TickSeconds() * 1000));
        AwaitPlatform();
    }
    // If the table is idle, its tiles may be out of date now. Don't compare them before it has begun to show what has happened.
    m_isCompared = true;
}

void AtTable::UntilTurn() { Until("the player's turn", MayDiscard); }

void AtTable::UntilOffered(MenuAction action) {
    Until("the button of menu action " + std::to_string(action), [=] { return IsOffered(action); });
}

void AtTable::UntilResult() {
    Until("the result", [] { return Table()->getResultLayer() && Table()->getResultLayer()->IsVisible(); });
    Tick();
}

void AtTable::PlayUntil(const std::string& what, const std::function<bool()>& condition) {
    // The condition is tested before each move. If it fails, the comma expression makes a move and
    // yields false, so the wait goes on, with an hour as its limit.
    Until(what, [&] { return condition() || (Move(), false); }, 3600s);
}

void AtTable::PlayToFinalResult() {
    PlayUntil("the final result", [this] { return ShowsFinalResult(); });
    Pass(1s);
}

void AtTable::Leave() {
    Tap("leaveGame");
    // This runs short frames, so that the table's last requests are answered before the stage changes.
    ASSERT_TRUE(Await([this] { return Menu() != nullptr; })) << "the lobby must open after the final result";
    EXPECT_TRUE(AwaitPage(PageType()));
}

// --- Acting and looking

void AtTable::Choose(MenuAction action) {
    UntilOffered(action);
    Press(action);
}

void AtTable::Throw(std::string_view tile) {
    // The slot must be looked up after the turn has come, since drawing and sorting change where
    // tiles are.
    UntilTurn();
    TapOut(SlotOf(tile));
}

int AtTable::SlotOf(std::string_view tile) {
    const Hand& hand = OwnPlayer().hand;
    // With several equal tiles the first slot is taken.
    const auto found = std::ranges::find(hand, TileOf(tile));
    if (found == hand.end()) throw std::runtime_error("the player doesn't hold " + std::string(tile) + ": " + TilesText(hand));
    return static_cast<int>(found - hand.begin());
}

std::string AtTable::OwnMelds() {
    std::string text;
    for (const Meld meld : Filled(OwnPlayer().melds)) text += "(" + TilesText(server::TilesOf(meld)) + ")";
    return text;
}

bool AtTable::ShowsFinalResult() const { return Table() && Table()->getFinalResultLayer() && Table()->getFinalResultLayer()->IsVisible(); }

bool AtTable::ResultSays(const std::string& part) const {
    // The final result takes precedence over the result of a single hand. The cast gives both
    // branches the common type Node. Without a final result the table itself must exist.
    const Node* layer = ShowsFinalResult() ? static_cast<Node*>(Table()->getFinalResultLayer()) : Table()->getResultLayer();
    return std::ranges::any_of(Texts(layer), [&](const std::string& text) { return text.find(part) != std::string::npos; });
}

// --- The dealer's tiles

bool AtTable::IsAtRest() const { return IsTableIdle() && gp->playing && gp->drawCount > 0; }

void AtTable::CompareWithDealer() {
    // This stays empty if no dealer of this theme is playing, and then nothing is compared.
    std::optional<DealersTiles> tiles;
    platform.Run([&](practice::Hub& hub) {
        for (const auto& dealer : practice::TableRoom::Of(hub, m_theme).Dealers()) {
            // The cast relies on the rooms of these themes having mahjong dealers.
            const auto& mahjong = static_cast<const server::MahjongDealer&>(*dealer);
            if (!dealer->IsPlaying()) continue;
            tiles = {{}, mahjong.GetWall().Rest().size(), mahjong.LooseTile()};
            for (int seat = 0; seat < kSeats; ++seat) tiles->hands[seat] = mahjong.HandOf(seat);
        }
    });
    AwaitPlatform();
    // Unhandled commands mean that the table is behind the dealer, and a difference would prove
    // nothing. `m_isCompared` stays false in that case, so the next tick at rest tries again.
    if (!tiles || Inbox::HasCommands(user)) return;
    m_isCompared = true;
    ++comparisons;
    for (int seat = 0; seat < kSeats; ++seat) ExpectSeat(*Table(), Player[seat], tiles->hands[seat], tiles->loose);
    std::size_t wall = 0;
    int darkened = 0;
    // The wall is checked by number: the visible tiles must be as many as the dealer has left, and
    // those with a changed hue as many as are never drawn.
    for (int i = 0; i < server::Wall::kSize; ++i) {
        const Node* tile = Table()->getSquatCard()->GetSquatMJ(SquatCard::NameOf(i));
        const auto* marked = dynamic_cast<const SpriteWithHue*>(tile);
        wall += tile->IsVisible();
        darkened += tile->IsVisible() && marked && marked->getHue() > 0;
    }
    EXPECT_EQ(wall, tiles->wall);
    EXPECT_EQ(darkened, server::Wall::kNeverDrawn);
    if (testing::Test::HasFailure()) Picture("not the dealer's tiles");
}

}

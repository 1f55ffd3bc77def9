/*
 * Draws the players' records on the table. For hands, melds and flowers, it copies template nodes,
 * moves the copies to the player's seat and keeps them in `SpritesOf(player)`, where a new copy
 * replaces the old one. Hands slide by noting the old places, redrawing, and then moving the new
 * sprites from the old places to their own. Discards and the wall use nodes that already exist in
 * `SeaCard` and `SquatCard`. A discard's flight goes on after its function has returned, and
 * `gp->seaDone` tells when it is over.
 */
#include "games/mahjong/views/tiles/TileDrawing.h"

#include "core/trace/Trace.h"
#include "engine/scenes/SceneFile.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Players.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/tiles/SeaCard.h"
#include "games/mahjong/views/tiles/SquatCard.h"
#include "games/mahjong/views/tiles/TileTemplates.h"
#include "games/table/views/Idioms.h"
#include "ui/layout/DisplayFix.h"
#include "ui/layout/SceneNodes.h"

namespace LumoMJ {

using namespace engine;
namespace Trace = Velkor::Trace;

namespace {

// The first number is the screen seat and the second the tile's place, so view 1 and place 3 give
// "Player1OpenMj03". The fourth tile of a kong has the suffix "_0".
constexpr char kOpen[] = "Player%dOpenMj%02d", kCovered[] = "Player%dCloseMj%02d", kFlower[] = "Player%dOpenMj2nd%02d";
constexpr char kOpenKong[] = "Player%dOpenMj%02d_0", kCoveredKong[] = "Player%dCloseMj%02d_0";

// By screen seat.
constexpr Vec2 kLyingOffsets[] = {{}, {}, {}, {10, 13}};
constexpr Vec2 kMeldOffsets[] = {{-10, 0}, {10, -13}, {5, 0}, {12, 16}};
constexpr float kSeaScales[] = {0.7f, 0.6f, 0.5f, 0.6f};

/// Which template is copied for a tile, and where the copy is placed.
struct Spot {
    const TileTemplates* templates;
    const char* pattern;
    int number;
    int z;
    Vec2 offset = {};
};

/// Replaces the sprite by a copy of the template. If there is no such template, returns null and changes nothing.
Node* PutCopy(TableScene& table, Strong<Node>& sprite, int view, const Spot& spot) {
    Node* copy = SceneFile::Copy(spot.templates ? spot.templates->Template(spot.pattern, view, spot.number) : nullptr);
    if (!copy) return nullptr;
    Table::Remove(sprite);
    sprite = copy;
    // The copy still has its template's position, which is relative to the seat's anchor.
    copy->SetPosition(SeatAnchor(view) + copy->Position() + spot.offset);
    copy->SetVisible(true);
    table.AddChild(copy, spot.z);
    return copy;
}

/// `picture` is only used if the tile lies face up.
void PutMeldTile(TableScene& table, const tagPLAYER_ori& player, int number, const std::string& picture, bool faceUp) {
    const int view = player.view;
    // Numbers from `kFirstKongTile` on are the fourth tiles of kongs, counted by meld.
    // `kFirstKongTile + 2` belongs to the third meld, and the remainder 2 selects its template.
    const bool isFourth = number >= TileSprites::kFirstKongTile;
    Spot spot{table.getOpenCard(), isFourth ? kOpenKong : kOpen, number % TileSprites::kFirstKongTile, GetOpenPriority(view, number),
              kMeldOffsets[view]};
    if (!faceUp) {
        spot.templates = table.getBackCard();
        spot.pattern = isFourth ? kCoveredKong : kCovered;
    }
    Node* tile = PutCopy(table, table.SpritesOf(player).melds[number], view, spot);
    if (tile && faceUp) MjWordAddMjUnit(*tile, picture);
}

/// Puts a sprite at `from` and runs the action `move`, which must take it back to its place.
void SlideIn(Node* sprite, Vec2 from, const std::function<Action*(Vec2 place)>& move) {
    if (!sprite || sprite->Position() == from) return;
    // The resting place must be read before the sprite is moved away, since the action needs it as
    // its goal.
    const Vec2 place = sprite->Position();
    sprite->SetPosition(from);
    sprite->RunAction(move(place));
}

/// Returns the normal positions of the sprites in the first `slots` slots. Slots without a sprite are left out.
std::vector<Vec2> RestingPlaces(TableScene& table, const tagPLAYER_ori& player, int slots) {
    std::vector<Vec2> places;
    for (int slot = 0; slot < slots; ++slot) {
        const Node* sprite = table.SpritesOf(player).hPlayMJ[slot];
        // Uses the slot's normal place, so a sprite that is still sliding doesn't pass on a
        // position from halfway. Without a template, its current position has to do.
        if (sprite) places.push_back(StandingPlace(table, player.view, slot).value_or(sprite->Position()));
    }
    return places;
}

/// Lets the hand's sprites slide from these positions to their places. The sprite in the slot `except` doesn't take part.
void SlideHandIn(TableScene& table, const tagPLAYER_ori& player, const std::vector<Vec2>& from, int except,
                 const std::function<Action*(Vec2)>& move) {
    // Positions and sprites are paired in order, not by slot. If the old sprites were in slots 0,
    // 1 and 3, the third sprite now present starts from the place of slot 3. The excepted sprite
    // uses up no position, and sprites beyond the last position stay where they are.
    auto next = from.begin();
    for (int slot = 0; slot < kDrawnSlot && next != from.end(); ++slot) {
        Node* sprite = table.SpritesOf(player).hPlayMJ[slot];
        if (sprite && slot != except) SlideIn(sprite, *next++, move);
    }
}

// Tells whether the hand has changed since it was drawn, by looking for a tile without a sprite.
// The slot of the drawn tile isn't checked.
bool LacksSprite(TableScene& table, const tagPLAYER_ori& player) {
    for (int slot = 0; slot < kDrawnSlot; ++slot) {
        if (player.hand[slot] && !table.SpritesOf(player).hPlayMJ[slot]) return true;
    }
    return false;
}

void MjImgChangeImage(SquatCard& wall, int index) {
    Trace::WriteInfo("[%s] squatMj%03d", "MjImgChangeImage", index);
    wall.SetTailSquatMJ(SquatCard::NameOf(index));
}

}

// --- Hands, melds and flowers

void PlayerShowMjCard(TableScene& table, tagPLAYER_ori& player, int slot, int shade, int hidden) {
    const int view = player.view;
    Strong<Node>& sprite = table.SpritesOf(player).hPlayMJ.at(slot);
    // A `hidden` of 4 covers the four slots before `kDrawnSlot` and the drawn tile itself. Their
    // sprites are kept, merely invisible.
    if (hidden > 0 && slot >= kDrawnSlot - hidden) {
        if (sprite) sprite->SetVisible(false);
        return Trace::WriteInfo("PlayerShowMjCard 玩家 %d, 停止显示第%d张牌( %d >= %d)", view, slot, slot, 17 - hidden);
    }
    const Tile tile = player.hand[slot];
    if (!tile) return Table::Remove(sprite);

    const int number = GetSeat(slot), z = GetHandPriority(view, slot);
    switch (player.display) {
        case HandDisplay::Standing:
            // `sprite` refers to the table's own entry, so after `PutCopy` it is the new copy. The
            // other players' standing tiles get no face. Without a template, the old sprite stays
            // as it was.
            if (!PutCopy(table, sprite, view, {table.getStandCard(), StandCard::kPattern, number, z}) || view != 0) break;
            MjWordAddMjUnit(*sprite, MjCardIconConverFile(view, CardMode::Standing, tile), shade);
            sprite->SetColour({static_cast<std::uint8_t>(shade), static_cast<std::uint8_t>(shade), static_cast<std::uint8_t>(shade)});
            break;
        case HandDisplay::FaceUp:
            if (PutCopy(table, sprite, view, {table.getOpenCard(), kOpen, number, z, kLyingOffsets[view]}))
                MjWordAddMjUnit(*sprite, MjCardIconConverFile(view, CardMode::Open, tile));
            break;
        case HandDisplay::Covered:
            PutCopy(table, sprite, view, {table.getBackCard(), kCovered, number, z, kLyingOffsets[view]});
            break;
    }
}

void PlayerShowAllMjCards(TableScene& table, tagPLAYER_ori& player, int shade) {
    for (int slot = 0; slot < std::ssize(player.hand); ++slot) PlayerShowMjCard(table, player, slot, shade);
}

void PlayerShowOpenCard(TableScene& table, tagPLAYER_ori& player, bool faceUp) {
    // Raised before each use, so the first tile gets number 0. Afterwards it is the number of the
    // last tile, not counting the fourth ones of kongs: 5 after two melds of three tiles, and -1
    // without melds.
    player.meldTileCounter = -1;
    int place = 0;
    for (const Meld meld : Filled(player.melds)) {
        const bool isOpen = meld.GetKind() != Meld::ConcealedKong;
        for (const Tile tile : ShownTiles(meld))
            PutMeldTile(table, player, ++player.meldTileCounter, MjCardIconConverFile(player.view, CardMode::Open, tile), isOpen);
        if (meld.IsKong()) {
            const std::string picture = MjCardIconConverFile(player.view, CardMode::KongTile, meld.GetTile());
            // The fourth tile of a concealed kong is turned up for the local player, or for
            // everybody if `faceUp` is set. Its other three tiles stay covered.
            PutMeldTile(table, player, TileSprites::kFirstKongTile + place, picture, isOpen || player.view == 0 || faceUp);
        }
        ++place;
    }
}

void PlayerShowFMjCard(TableScene& table, tagPLAYER_ori& player) {
    for (int slot = 0; slot < std::ssize(player.flowers); ++slot) {
        Strong<Node>& sprite = table.SpritesOf(player).flowers[slot];
        if (!player.flowers[slot])
            Table::Remove(sprite);
        else if (PutCopy(table, sprite, player.view, {table.getOpenCard(), kFlower, slot, GetFlowerPriority(player.view, slot)}))
            MjWordAddMjUnit(*sprite, MjCardIconConverFile(player.view, CardMode::Flower, player.flowers[slot]));
    }
}

void PlayerClearShowMJ(TableScene& table, tagPLAYER_ori& player) {
    // The hand's data stays, so `LacksSprite` then reports its tiles as missing, and the next
    // check draws them again. Melds and flowers keep their sprites.
    std::ranges::for_each(table.SpritesOf(player).hPlayMJ, Table::Remove<Node>);
    player.meldTileCounter = 0;
}

void CheckSelfMJCard(TableScene& table, tagPLAYER_ori& player) {
    if (!LacksSprite(table, player)) return;
    PlayerResortMJ(player.hand);
    PlayerShowAllMjCards(table, player, kDimShade);
}

// The place comes from the standing template even if the hand lies on the table, and is the same
// sum as in `PutCopy` without an offset.
std::optional<Vec2> StandingPlace(TableScene& table, int view, int slot) {
    const Node* tile = table.getStandCard() ? table.getStandCard()->Template(StandCard::kPattern, view, GetSeat(slot)) : nullptr;
    return tile ? std::optional(SeatAnchor(view) + tile->Position()) : std::nullopt;
}

void PlayerShowMJCardAction(TableScene& table, tagPLAYER_ori& player) {
    if (!LacksSprite(table, player)) return;
    // Must come before the redraw, which replaces the sprites. The extra slot includes the drawn
    // tile, whose place can then be the start of a slide.
    const std::vector<Vec2> before = RestingPlaces(table, player, kDrawnSlot + 1);
    PlayerShowAllMjCards(table, player);
    SlideHandIn(table, player, before, -1, [](Vec2 place) { return Sequence({Delay(0.35f), EaseIn(MoveTo(0.1f, place), 5)}); });
}

void PlayerSelfShowMJCardAction(TableScene& table, tagPLAYER_ori& player) {
    // Must be read before the hand is rearranged, because the tile may then be in another slot.
    const Tile drawn = player.hand[kDrawnSlot];
    const std::vector<Vec2> before = RestingPlaces(table, player, kDrawnSlot);
    PlayerResortMJ(player.hand);
    PlayerShowAllMjCards(table, player);
    // Searches from the end, so among equal tiles the last one counts as the drawn one.
    const auto found = std::ranges::find(player.hand.rbegin(), player.hand.rend(), drawn);
    const std::optional<Vec2> drawnPlace = StandingPlace(table, player.view, kDrawnSlot);
    if (!drawn || found == player.hand.rend() || !drawnPlace) return;

    // Turns the reverse iterator into a slot. If equal tiles are in slots 4 and 5, the search
    // stops at 5, where `rend() - found` is 6, and 6 - 1 gives 5.
    const int slot = static_cast<int>(player.hand.rend() - found) - 1;
    SlideHandIn(table, player, before, slot, [](Vec2 place) { return EaseOut(MoveTo(0.08f, place), 3); });
    SlideIn(table.SpritesOf(player).hPlayMJ[slot], *drawnPlace, [](Vec2 place) {
        Action* settle = EaseOut(MoveTo(0.2f, place), 3);
        // The tile either slides straight to its place, or waits 0.2 seconds, jumps to 20 above
        // its place, and sinks into it after another 0.15 seconds.
        if (PlayDataMgr::Instance()->getIsNeedAlongsideCard()) return settle;
        return Sequence({Delay(0.2f), Place(place + Vec2{0, 20}), Delay(0.15f), settle});
    });
}

void PlayerShowMjGray(TableScene& table, const tagPLAYER_ori& player, int shade) {
    if (player.view != 0) return;
    const auto level = static_cast<std::uint8_t>(shade);
    for (Node* sprite : table.SpritesOf(player).hPlayMJ) {
        if (!sprite) continue;
        // The body and its face are separate nodes, so both need the tint.
        for (Node* part : {sprite, sprite->Child("Icon")}) {
            if (part) part->RunAction(TintTo(0.15f, {level, level, level}));
        }
    }
}

void PlayerShowMjCardConerMark(TableScene& table, const tagPLAYER_ori& player, int slot, bool show, int count) {
    Node* sprite = table.SpritesOf(player).hPlayMJ.at(slot);
    Node* mark = sprite && player.hand[slot] ? sprite->Child("corner_new") : nullptr;
    if (!mark) return;
    if (show) PvMobile::WriteText(*mark, "huNum", std::to_string(count));
    mark->SetTag(111);
    mark->SetVisible(show);
}

bool HasCornerMark(const Node* tile) {
    const Node* mark = tile ? tile->Child("corner_new") : nullptr;
    return mark && mark->IsVisible();
}

// --- The discards

void ShowCardRunSea(TableScene& table, tagPLAYER_ori& player, Tile tile, std::optional<int> seaSlot) {
    constexpr float kFlight = 0.3f;
    // Fixed now and captured by value, so a change of `seaCount` during the flight doesn't move
    // the landing place.
    const int slot = seaSlot.value_or(player.seaCount);
    const Node* target = table.getSeaCard() ? table.getSeaCard()->GetMJSprite(player.view, slot) : nullptr;
    gp->claimOffered = false;
    // Without a place to fly to, the discard counts as done at once, so that code waiting for
    // `seaDone` doesn't wait for a landing that never comes.
    gp->seaDone = !target;
    if (!target) return;

    const DiscardDisplay& display = table.Discard(player.view);
    // Runs when the flight ends, 0.3 seconds later, so the table, the player and the display,
    // which are held by reference, must still exist then. The glow went out halfway and is
    // switched on again for the next discard.
    const auto land = [&table, &player, &display, slot, tile] {
        display.Hide();
        PlaySound(Res::Sound("sound_26.mp3"));
        ShowSea(table, player, slot, tile);
        gp->seaDone = true;
        display.glow->SetVisible(true);
    };
    display.frame->RunAction(Sequence({
        Together({
            EaseIn(MoveTo(kFlight, PvMobile::DisplayFix::Center() + target->Position()), 4),
            EaseIn(ScaleTo(kFlight, kSeaScales[player.view]), 4),
            Sequence({Delay(kFlight / 2), Call({&table, [&display] { display.glow->SetVisible(false); }})}),
        }),
        Call({&table, land}),
    }));
}

void ShowSea(TableScene& table, const tagPLAYER_ori& player, int seaSlot, Tile tile) {
    SeaCard* seas = table.getSeaCard();
    Node* place = seas ? seas->GetMJSprite(player.view, seaSlot) : nullptr;
    // After a flight this is checked on landing, so a claim made in the meantime keeps the tile
    // out of the discards.
    if (gp->claimMade || !place) return;
    MjWordAddMjUnit(*place, MjCardIconConverFile(player.view, CardMode::Sea, tile));
    const Vec2 offset{player.view == 1 || player.view == 2 ? -1.0f : 2.0f, 10};
    seas->PlayArrow(place->NodeToWorld(NodeIn(*place, "Icon")->Position() + offset), IsAnybodyReady());
    if (TouchMj* hand = table.getTouchMj()) hand->showTinCard();
}

// --- The wall

void PlayFreeTakeMJ(TableScene& table, int index) {
    SquatCard* wall = table.getSquatCard();
    // If the tile is already hidden or doesn't exist, the next one is taken instead. With 144
    // tiles, the one after 143 is 0.
    if (wall && !wall->ShowSquatMJ(SquatCard::NameOf(index), false)) wall->ShowSquatMJ(SquatCard::NameOf((index + 1) % mt->TotalMJ), false);
}

void PlaySetTailColor(TableScene& table) {
    constexpr int kMarked = 20;
    SquatCard* wall = table.getSquatCard();
    if (!wall) return;
    if (gp->cntGet < 0) return Trace::WriteInfo("[%s] gp->cntGet < 0 ", "PlaySetTailColor");
    BeforeIndex = -1;
    const int first = gp->iHeadGet + gp->cntGet;
    Trace::WriteInfo("[%s] BEGIN squatMjd", "PlaySetTailColor");
    // Counts places, not visible tiles: places already empty are passed over, so fewer than
    // `kMarked` tiles may be darkened.
    for (int i = 0; i < kMarked; ++i) {
        // The sum may go past the end of the wall. With 144 tiles, a `first` of 140 and an `i` of
        // 8 give tile 4.
        const int index = (first + i) % mt->TotalMJ;
        const Node* tile = wall->GetSquatMJ(SquatCard::NameOf(index));
        // A missing tile ends the marking, but the tiles before it stay marked.
        if (!tile) return Trace::WriteInfo("GG squatMj");
        if (tile->IsVisible()) MjImgChangeImage(*wall, index);
    }
    Trace::WriteInfo("[%s] END squatMj", "PlaySetTailColor");
}

}

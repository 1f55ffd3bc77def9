/*
 * Holds the shared state of a mahjong table and the functions that reset, deal to and seat its
 * players. A deal builds on earlier calls: `MJInit` picks the sizes, `MJStartInit` empties the
 * hands and refills the stock, `MJAssignMJ` fills the hands, and `MJAssignMJ2` then handles the
 * flowers. Dealing treats a player whose `view` is 0 as the local one, so the screen seats must be
 * set before it. `ReplacementViewtypeChange` derives them from the stored seat draw and `GameID`.
 */
#include "games/mahjong/data/Game.h"

#include "core/trace/Trace.h"

namespace LumoMJ {

namespace Trace = Velkor::Trace;

namespace {

constexpr int kDefaultRole = 301;

PLAYDATA g_playData;

// Returns false if no copy is left.
bool TakeFromStock(Tile tile) {
    if (!tile.IsTile()) return false;
    std::uint8_t& left = infoMJ[tile.Suit()].left[tile.Rank()];
    if (left == 0) return false;
    --left;
    return true;
}

Tile TakeByChance() {
    const auto isSpent = [](const SuitStock& suit) { return suit.left == decltype(suit.left){}; };
    // Without this refill, the loop below would never end once all counts are 0.
    if (std::ranges::all_of(infoMJ, isSpent)) infoMJ = kFullStock;  // several deals without `MJStartInit` use up all tiles
    for (;;) {
        const auto suit = Chance().NextUint(0, mt->suitRows - 1);
        const Tile tile = Tile::Of(static_cast<int>(suit), static_cast<int>(Chance().NextUint(0, infoMJ[suit].ranks - 1)));
        // Suit and rank are picked without regard to how many copies are left, so a pick may be
        // spent; then the loop tries again.
        if (TakeFromStock(tile)) return tile;
    }
}

void ClearTiles(tagPLAYER_ori& player) {
    player.hand = {};
    player.melds = {};
    player.flowers = {};
    player.sea = {};
    player.seaCount = 0;
}

int ReplaceOwnFlowers(tagPLAYER_ori& own) {
    int count = 0;
    // Stops after eight replacements and leaves the drawn tile's slot alone. The first flower from
    // the left gets `replacements[0]`, the next one `replacements[1]`, and so on.
    for (int slot = 0; slot < kDrawnSlot && count < std::ssize(gp->replacements); ++slot) {
        Tile& tile = own.hand[slot];
        if (!tile.IsFlower()) continue;
        PlayerAddFlowerMJ(own.flowers, tile);
        tile = gp->replacements[count++].Plain();
        // Keeps this copy from being dealt to an opponent as a placeholder later.
        TakeFromStock(tile);
        Trace::WriteInfo("Index : %d , Value : %d , Type : %d , No : %d ", slot, tile.value, tile.Suit(), tile.Rank());
    }
    return count;
}

int LastSeatWith(std::uint32_t tagPLAYER_ori::* member, std::uint32_t id) {
    // Searches downwards, so the highest seat wins if several match.
    for (int seat = kSeats - 1; seat >= 0; --seat) {
        if (Player[seat].*member == id) return seat;
    }
    return -1;
}

}

std::uint32_t GameID = 0;
PLAYDATA* const gp = &g_playData;
Players Player;
const TypeMJ* mt = &typeMJ[MJKIND_16];
TileStock infoMJ = kFullStock;
Mj::MJ_GAME_REPLACEMENT g_RPMData;
bool ReplacementDataReady = false;
std::array<ViewSeat, kSeats> VT;
int BeforeIndex = -1;

Velkor::Random& Chance() {
    static Velkor::Random random;
    return random;
}

void PlayerClear() {
    for (tagPLAYER_ori& player : Player) {
        // Members that aren't copied back below return to their defaults, including the ids and
        // `view`. As every `view` is then 0, `GetPlayerByView(0)` finds seat 0 until the screen
        // seats are set again.
        const tagPLAYER_ori old = std::exchange(player, {});
        player.hand = old.hand;
        player.melds = old.melds;
        player.flowers = old.flowers;
        player.sea = old.sea;
        player.seaCount = old.seaCount;
        player.lastPon = old.lastPon;
        player.bFirstDiu = old.bFirstDiu;
        player.declaredReady = old.declaredReady;
        player.display = old.display;
        player.meldTileCounter = old.meldTileCounter;
        player.gameProp = old.gameProp;
    }
}

void PlayerPlayInit() {
    PlayerPlayInitReconnect();
    for (tagPLAYER_ori& player : Player) {
        ClearTiles(player);
        player.declaredReady = false;
        // If these stayed true, the tips of later rounds would include the tai for a win or a ready hand in the first turn.
        player.bSListen = player.bServerFirstHu = false;
    }
}

void PlayerPlayInitReconnect() {
    for (tagPLAYER_ori& player : Player) {
        player.lastPon = {};
        player.display = HandDisplay::Standing;
        player.meldTileCounter = 0;
        player.bFirstDiu = true;
        player.madeExposedKong = false;
    }
}

void MJInit(MJKIND kind) {
    // `GetSeat` reads `gp->kind` while the deal reads `mt`, so both must change together.
    gp->kind = kind;
    mt = &typeMJ[kind];
}

void MJStartInit() {
    Trace::WriteInfo("[%s]", "MJStartInit");
    infoMJ = kFullStock;
    for (tagPLAYER_ori& player : Player) ClearTiles(player);
}

void MJAssignMJ() {
    Trace::WriteInfo("处理发牌资料中 ...");
    for (tagPLAYER_ori& player : Player) {
        // Sixteen tiles fill slots 0 to 15, thirteen fill slots 3 to 15. Either way the hand is
        // right-aligned and slot 16 stays free for the drawn tile.
        for (int i = 0; i < mt->handSize; ++i) player.hand[mt->firstSlot + i] = player.view == 0 ? gp->dealt[i].Plain() : TakeByChance();
    }
}

int MJAssignMJ2() {
    Trace::WriteInfo("处理补花资料中 ...");
    int count = 0;
    for (int seat = 0; seat < kSeats; ++seat) {
        // The local player's flowers are found in the hand itself, so `MJAssignMJ` must have run.
        // Opponents hold placeholders, so their flowers come from `gp->flowers` and their hands
        // stay as they are.
        if (Player[seat].view == 0) {
            count += ReplaceOwnFlowers(Player[seat]);
            continue;
        }
        for (const Tile flower : Filled(gp->flowers[seat])) {
            PlayerAddFlowerMJ(Player[seat].flowers, flower);
            ++count;
        }
    }
    return count;
}

void RecountStock() {
    infoMJ = kFullStock;
    for (const tagPLAYER_ori& player : Player) {
        // The result is ignored on purpose: an empty slot, or a placeholder whose copies are used
        // up, takes nothing.
        for (int i = 0; i < mt->handSize; ++i) TakeFromStock(player.hand[mt->firstSlot + i]);
        for (const Tile flower : Filled(player.flowers)) TakeFromStock(flower);
    }
}

void calculateTailGet() {
    // The wall is a row of stacks of two tiles. The upper tile of the last stack goes first, then the one below it, then the stack before.
    const int step = !gp->tailDrawn ? -2 : gp->iTailGet % 2 != 0 ? -3 : 1;
    // With 144 tiles and a start at 0, the positions are 142, 143, 140, 141. Adding `TotalMJ`
    // keeps the sum from going negative before the remainder. The parity test relies on an even
    // start.
    gp->iTailGet = (gp->iTailGet + mt->TotalMJ + step) % mt->TotalMJ;
    gp->tailDrawn = true;
}

int GetPlayerIndex(std::uint32_t id) {
    // A `userId` at any seat takes precedence over a matching `secondId`.
    const int seat = LastSeatWith(&tagPLAYER_ori::userId, id);
    return seat >= 0 ? seat : LastSeatWith(&tagPLAYER_ori::secondId, id);
}

int GetSelfIndex() {
    const tagPLAYER_ori* own = GetPlayerByView(0);
    return own ? static_cast<int>(own - Player.data()) : -1;
}

tagPLAYER_ori* GetPlayerByView(int view) {
    const auto found = std::ranges::find(Player, view, &tagPLAYER_ori::view);
    return found == Player.end() ? nullptr : &*found;
}

int PlayGetClothesNo(int view) {
    const tagPLAYER_ori* player = GetPlayerByView(view);
    return player ? player->roleNumber : kDefaultRole;
}

// In the thirteen-tile game slot 3 becomes 0 and slot 16 becomes 13; with sixteen tiles the number
// is unchanged.
int GetSeat(int slot) { return slot - typeMJ[gp->kind].firstSlot; }

void SetReplacementData(const Mj::MJ_GAME_REPLACEMENT& draw) {
    g_RPMData = draw;
    const auto& ids = draw.userIds;
    Trace::WriteInfo("Room(x) 抓位後: 東(%d), 南(%d), 西(%d), 北(%d)", ids[0], ids[1], ids[2], ids[3]);
    ReplacementDataReady = true;
}

bool ReplacementViewtypeChange() {
    const int own = ReplacementPlayerIndex(GameID);
    std::array<int, kSeats> seats;
    std::ranges::transform(g_RPMData.userIds, seats.begin(), GetPlayerIndex);
    // An unknown id gives -1 and a repeated player gives the same seat twice; both fail here,
    // before any seat has been changed.
    if (own < 0 || !std::ranges::is_permutation(seats, std::array{0, 1, 2, 3})) return false;

    for (int view = 0; view < kSeats; ++view) {
        // Counts on from the local player's place. If that is 2 (west), views 0 to 3 show places
        // 2, 3, 0 and 1.
        const int wind = (own + view) % kSeats;
        Player[seats[wind]].view = view;
        VT[view] = {seats[wind], g_RPMData.userIds[wind]};
    }
    Trace::WriteInfo("Room(x) 抓位後: 東(%d), 南(%d), 西(%d), 北(%d)", Player[seats[0]].view, Player[seats[1]].view, Player[seats[2]].view,
                     Player[seats[3]].view);
    return true;
}

int ReplacementPlayerIndex(std::uint32_t id) {
    const auto& ids = g_RPMData.userIds;
    const auto found = std::ranges::find(ids, id);
    return found == ids.end() ? -1 : static_cast<int>(found - ids.begin());
}

// Throws `std::out_of_range` for a place outside 0 to 3, so check for the -1 of
// `ReplacementPlayerIndex` first.
std::uint32_t ReplacementPlayerID(int index) { return g_RPMData.userIds.at(index); }

void ReplacementLostLink(std::uint32_t oldId, std::uint32_t newId) {
    // Changes the draw alone; `Player` and `VT` keep their ids. An `oldId` that isn't in the draw
    // is ignored.
    if (const int index = ReplacementPlayerIndex(oldId); index >= 0) g_RPMData.userIds[index] = newId;
}

Tile IMG_TO_Mj_CODE(int picture) { return {static_cast<Mj::MJWORD>(Tile::FromPicture(picture).value | 0xFF00)}; }

// Checks the suit but not the rank, which the caller must keep in range.
std::string GetCardString(int rank, int suit) { return suit >= 0 && suit < Mj::Honours ? Tile::Of(suit, rank).Text() : ""; }

}

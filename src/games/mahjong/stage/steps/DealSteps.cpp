/*
 * Plays the opening of a round: dice, seat draw, walls, deal, sorting, gold cards and the exchange
 * of flowers. A step describes its course as a table of sub-steps, with the work to run, the wait
 * and the number of the next row; the work itself can change that course with GoTo, Hold or
 * DoWait. The steps share gp and the Player array, and the deal only shows tiles that are already
 * in player.hand. m_nextState names the state that follows, and some steps change or clear it in
 * their last rows.
 */
#include "games/mahjong/stage/steps/DealSteps.h"

#include <numeric>

#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/stage/table/BaseMJ.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Players.h"
#include "games/mahjong/views/Scene.h"
#include "games/mahjong/views/Sender.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/hud/TableProperty.h"
#include "games/mahjong/views/tiles/SquatCard.h"
#include "games/mahjong/views/tiles/TileDrawing.h"
#include "ui/layout/DisplayFix.h"

namespace LumoMJ {

using engine::Node, engine::Sprite, engine::Vec2;
using PvMobile::DisplayFix;
using Velkor::Sprintf, Velkor::Trace::WriteInfo;

namespace {

constexpr const char* kClack = Res::Sound("sound_27.mp3");

// The drawing functions get no display mode as an argument, so it has to be stored in the player
// before they are called.
void ShowAllHands(TableScene& table, HandDisplay display) {
    for (tagPLAYER_ori& player : Player) {
        player.display = display;
        PlayerShowAllMjCards(table, player);
        PlayerShowOpenCard(table, player);
    }
}

}

// --- Dice

StateProcessObj::Rows PROCESS_THROW_DICE::SubSteps() const {
    using S = PROCESS_THROW_DICE;
    // clang-format off
    static const SubStep kRows[] = {
        // number, work, wait, next
        {0, &S::Throw,      0.2f, 1},
        {1, &S::Rattle,     2,    2},
        {2, &S::ShowTriple, 0,    3},
        {3, nullptr,        0,    kEnd},
    };
    // clang-format on
    return kRows;
}

// Builds one die per point and hangs it into the holder node of the same number. The point chooses
// the face and the tumble chooses the animation: point 5 with tumble 2 loads Node_Nub05_02.csb.
void PROCESS_THROW_DICE::Throw() {
    const std::string file = GameFile("Csd/Play/Dice/Node_DicePath01.csb");
    m_scene = &LoadScene(file);
    std::vector<std::uint32_t> tumbles;
    for (const std::uint8_t point : m_points) {
        std::uint32_t tumble = Chance().NextUint(1, 3);
        // As soon as the first two animations match, the third is derived from them and its random
        // value is dropped: 1, 1 gives 3; 2, 2 gives 1; 3, 3 gives 2.
        if (tumbles.size() == 2 && tumbles[0] == tumbles[1]) tumble = tumbles[0] == 1 ? 3 : tumbles[0] - 1;  // never three equal animations
        tumbles.push_back(tumble);

        // The holders count from 1, so the size is read after the push. The scene must have a
        // holder for every point, because the result is dereferenced unchecked.
        Node& holder = *NodeIn(*m_scene, Sprintf("Node_Nub0%d", tumbles.size()));
        const std::string dieFile = GameFile(Sprintf("Csd/Play/Dice/Node_Nub0%d_0%d.csb", point, tumble));
        const Animated die(LoadScene(dieFile), dieFile);
        holder.RemoveAllChildren();
        holder.AddChild(&*die);
        die.PlayClip("play");
    }
    m_scene->SetPosition(DisplayFix::Center() + Vec2{20, 31});
    Table().AddChild(m_scene, 267, "dice");
    Animated(*m_scene, file).PlayClip("RunDice");
}

// The points aren't compared here: a positive gp->diceMultiplier marks the triple, so it must be
// set before Rattle runs. The next state tells this throw from the other one that uses the same
// class.
bool PROCESS_THROW_DICE::IsTriple() const { return m_nextState == PS_THROW_DICE_END && gp->diceMultiplier > 0 && !IsBloody(); }

void PROCESS_THROW_DICE::Rattle() {
    PlaySound(Res::Sound("sound_28.mp3"));
    if (IsTriple()) DoWait(1.1f);
}

// Reports the first point for all three dice, which holds only because IsTriple has passed.
void PROCESS_THROW_DICE::ShowTriple() {
    if (!IsTriple()) return;
    WriteInfo("門骰豹子 %d，本局輸贏 %d 倍", m_points.front(), gp->diceMultiplier);
    Hud().openDiceAndGoldTips(true);
    Hud().ZoomInDice(m_points.front(), gp->diceMultiplier);
    DoWait(1);
}

// The dice stay on the table until the step ends. The scene is still null if the step is stopped
// before Throw has run.
void PROCESS_THROW_DICE::OnStopped() {
    if (m_scene) m_scene->RemoveFromParent();
}

// --- The seat draw

PROCESS_REPLACEMENT::PROCESS_REPLACEMENT() : StateProcessObj("PROCESS_REPLACEMENT", PS_WAIT_PLAY) {
    SetPosition(engine::Screen::VisibleOrigin());
    SetLocalZ(1);
}

StateProcessObj::Rows PROCESS_REPLACEMENT::SubSteps() const {
    using S = PROCESS_REPLACEMENT;
    // clang-format off
    static const SubStep kRows[] = {
        {0,  nullptr,         0,    1},
        {1,  &S::FadeBanner,  0.1f, 2},
        {2,  &S::HideBanner,  0,    3},
        {3,  &S::LayTiles,    0.3f, 4},
        {4,  &S::TurnTile,    0,    8},
        {8,  &S::Clack,       0.5f, 9},
        {9,  &S::RemoveTiles, 0,    10},
        {10, &S::Seat,        0,    kEnd},
    };
    // clang-format on
    return kRows;
}

void PROCESS_REPLACEMENT::FadeBanner() { Table().GetBanners().FadeSeatDraw(); }
void PROCESS_REPLACEMENT::HideBanner() { Table().GetBanners().HideSeatDraw(); }
void PROCESS_REPLACEMENT::Clack() { PlaySound(kClack); }
void PROCESS_REPLACEMENT::Seat() { Table().TakeSeats(); }

// The places follow the order left, opposite, right, local player. TurnTile takes them from the
// back and derives the wind from the index, so a new order here would give the players other
// winds.
void PROCESS_REPLACEMENT::LayTiles() {
    for (const Vec2 place : {Vec2{-234, -50}, Vec2{0, 84}, Vec2{234, -50}, Vec2{0, -208}}) {
        Sprite* tile = Sprite::Create(Res::TILE_COVERED);
        tile->SetPosition(DisplayFix::Center() + place);
        tile->SetOpacity(0);
        tile->RunAction(engine::FadeIn(0.1f));
        AddChild(tile, 271 + static_cast<int>(m_covered.size()));
        m_covered.push_back(tile);
    }
}

// Turns one tile per run, beginning with the local player's, and holds the step at this row until
// no covered tile is left.
void PROCESS_REPLACEMENT::TurnTile() {
    constexpr int kEast = 27;  // picture number of this tile
    // A copy of the reference, because pop_back destroys the element in the vector.
    const engine::Strong<Sprite> tile = m_covered.back();
    m_covered.pop_back();
    // The size after the pop is the index of the removed tile: 3 for the local player, then 2, 1
    // and 0. For place 3 the sum below is the player's index plus 4, so the local player's wind
    // equals their index. A negative index counts as 0.
    const int place = static_cast<int>(m_covered.size());
    // On these tiles the winds go clockwise, although turns go counterclockwise. That is intended.
    const int wind = (std::max(0, ReplacementPlayerIndex(GameID)) + 1 + place) % kSeats;
    tile->SetPicture(Res::TILE_STANDING);
    Sprite* face = Sprite::Create(Sprintf(Res::TILE_FACE, kEast + wind));
    face->SetPosition(tile->Position() - Vec2{0, 5.5f});
    // Covered tiles use the layers 271 to 274, so each face lies above all of them.
    AddChild(face, 275 + place);
    if (!m_covered.empty()) Hold();
}

// --- The walls

StateProcessObj::Rows PROCESS_SQUAT_MJ::SubSteps() const {
    using S = PROCESS_SQUAT_MJ;
    // clang-format off
    static const SubStep kRows[] = {
        {0,  nullptr,      0.5f,  4},
        {4,  &S::Shuffle,  0,     5},
        {5,  &S::ShowSome, 0.03f, 20},
        {20, nullptr,      0.1f,  21},
        {21, nullptr,      0,     kEnd},
    };
    // clang-format on
    return kRows;
}

// Fills the list with the numbers 0 to TotalMJ - 1 and mixes them. ShowSome then takes tiles from
// its back, so no tile appears twice.
void PROCESS_SQUAT_MJ::Shuffle() {
    m_order.resize(mt->TotalMJ);
    std::iota(m_order.begin(), m_order.end(), 0);
    std::ranges::shuffle(m_order, Chance());
}

// Shows 50 tiles in the first batch and up to 10 in each of the 14 others, 190 at most. With 144
// tiles, the eleventh batch shows the last 4 and the remaining four batches show none.
void PROCESS_SQUAT_MJ::ShowSome() {
    constexpr int kBatches = 15, kHeardBatches = 8, kFirstBatch = 50, kBatch = 10;
    if (m_batch < kHeardBatches) PlaySound(kClack);
    for (int count = m_batch == 0 ? kFirstBatch : kBatch; count > 0 && !m_order.empty(); --count) {
        Table().getSquatCard()->ShowSquatMJ(SquatCard::NameOf(m_order.back()), true);
        m_order.pop_back();
    }
    // Overrides the table's next row, 20, and so repeats this row until 15 batches have run, even
    // if the tiles run out sooner.
    if (++m_batch < kBatches) GoTo(5);
}

// --- The deal

StateProcessObj::Rows PROCESS_DEAL_MJ::SubSteps() const {
    using S = PROCESS_DEAL_MJ;
    // clang-format off
    static const SubStep kRows[] = {
        {0, &S::MarkTail, 0.5f,  1},
        {1, &S::DealTwo,  0,     2},
        {2, &S::Advance,  0.03f, 1},
        {3, &S::Report,   0,     kEnd},
    };
    // clang-format on
    return kRows;
}

void PROCESS_DEAL_MJ::MarkTail() {
    if (!IsBloody()) PlaySetTailColor(Table());
}

// Shows the next two slots of every player. With an odd hand size the last round shows only one:
// for 13 tiles, the round at position 12 stops before slot 13. The sound comes with every second
// round, at positions 0, 4, 8 and so on.
void PROCESS_DEAL_MJ::DealTwo() {
    if (m_position % 4 == 0) PlaySound(Res::Sound("sound_26.mp3"));
    for (tagPLAYER_ori& player : Player) {
        player.display = HandDisplay::Standing;
        for (int i = m_position; i < std::min<int>(m_position + 2, mt->handSize); ++i) {
            // An empty slot must not take a tile from the wall, or the wall would shrink by more
            // tiles than the players get.
            if (!player.hand[mt->firstSlot + i]) continue;
            PlayerShowMjCard(Table(), player, mt->firstSlot + i);
            Table().TakeWallTile(false);
        }
        PlayerShowOpenCard(Table(), player);
    }
}

// The table leads back to DealTwo; only this jump ends the loop. With 16 tiles it comes after the
// eighth round, when the position reaches 16.
void PROCESS_DEAL_MJ::Advance() {
    m_position += 2;
    if (m_position >= mt->handSize) GoTo(3);
}

void PROCESS_DEAL_MJ::Report() {
    WriteInfo("[%s] 还剩%d张牌", "update", gp->cntGet);
    WriteInfo("gp->iHeadGet %d, gp->iTailGet %d ", gp->iHeadGet, gp->iTailGet);
}

// --- Sorting

StateProcessObj::Rows PROCESS_SORT_MJ::SubSteps() const {
    using S = PROCESS_SORT_MJ;
    // clang-format off
    static const SubStep kRows[] = {
        {0, nullptr,   0.5f, 1},
        {1, &S::Cover, 0.5f, 2},
        {2, &S::Sort,  0,    3},
        {3, &S::Raise, 0.5f, 4},
        {4, &S::Begin, 0,    kEnd},
    };
    // clang-format on
    return kRows;
}

void PROCESS_SORT_MJ::Cover() {
    ShowAllHands(Table(), HandDisplay::Covered);
    PlaySound(kClack);
}

// Runs between Cover and Raise, so the tiles change places while they lie face down. Raise then
// draws the hands again in their new order.
void PROCESS_SORT_MJ::Sort() {
    for (tagPLAYER_ori& player : Player) PlayerSortMJ(&player.hand, nullptr);
}

void PROCESS_SORT_MJ::Raise() {
    ShowAllHands(Table(), HandDisplay::Standing);
    PlaySound(kClack);
}

// The local hand is set up only now, after sorting. In a bloody game the next state is cleared, so
// this step doesn't choose what follows.
void PROCESS_SORT_MJ::Begin() {
    OwnHand().InitPlayerMjInfo(&OwnPlayer());
    if (IsBloody()) m_nextState.reset();
    gp->playing = true;
}

// --- Gold cards

StateProcessObj::Rows PROCESS_GOLD_CARD::SubSteps() const {
    // clang-format off
    static const SubStep kRows[] = {
        {0, nullptr,                  3, 1},
        {1, &PROCESS_GOLD_CARD::Show, 2, 2},
        {2, nullptr,                  0, kEnd},
    };
    // clang-format on
    return kRows;
}

// Can be called from outside before the table gets here. Whichever call comes first shows the
// cards, and the flag keeps the effect from playing twice.
void PROCESS_GOLD_CARD::Show() {
    if (std::exchange(m_isShown, true)) return;
    std::vector<Tile> tiles;
    // Pictures that don't convert to a tile are dropped, so the list can be shorter than the
    // packet's, or empty.
    for (const std::uint16_t picture : m_cards.pictures) {
        if (const Tile tile = IMG_TO_Mj_CODE(picture).Plain(); tile.IsTile()) tiles.push_back(tile);
    }
    PlayDataMgr::Instance()->setGoldCardTai(static_cast<int>(m_cards.tai));
    Hud().openDiceAndGoldTips(true);
    Hud().ZoomInGoldCards(tiles);
    OwnHand().TaiCounter().settings.goldCards = tiles;
}

// --- Flowers

StateProcessObj::Rows PROCESS_FLOWER_MJ::SubSteps() const {
    using S = PROCESS_FLOWER_MJ;
    // clang-format off
    static const SubStep kRows[] = {
        {0, &S::AnnouncePrize, 0,    1},
        {1, &S::ShowBanner,    1,    2},
        {2, &S::Cover,         0.5f, 3},
        {3, &S::Replace,       0.3f, 4},
        {4, &S::AnnounceProps, 0,    5},
        {5, &S::Arrive,        0,    kEnd},
    };
    // clang-format on
    return kRows;
}

// Cover hides the banner too; this covers a step that is stopped between ShowBanner and Cover.
void PROCESS_FLOWER_MJ::OnStopped() { Table().GetBanners().HideFlowers(); }
void PROCESS_FLOWER_MJ::AnnouncePrize() { Table().Bounce().ShowHopLarkEffect(BounceEvent::Announcement); }

void PROCESS_FLOWER_MJ::ShowBanner() {
    Table().GetBanners().FlashFlowers();
    PlaySound(Res::Sound("sound_29.mp3"));
}

void PROCESS_FLOWER_MJ::Cover() {
    Table().GetBanners().HideFlowers();
    ShowAllHands(Table(), HandDisplay::Covered);
    PlaySound(kClack);
}

// Order matters: the new tiles are assigned first, then hands and flowers are sorted, and only
// then are the hands drawn standing. The wall loses one tile for each flower that MJAssignMJ2
// counts.
void PROCESS_FLOWER_MJ::Replace() {
    const int flowers = MJAssignMJ2();
    for (int i = 0; i < flowers; ++i) Table().TakeWallTile(true);
    WriteInfo("[%s] 还剩%d张牌", "update", gp->cntGet);
    if (flowers > 0) PlaySetTailColor(Table());

    for (tagPLAYER_ori& player : Player) {
        PlayerSortMJ(&player.hand, &player.flowers);
        PlayerShowFMjCard(Table(), player);
        // MoveStep::OfferClaims reads this flag to recognise a win or a ready hand that is offered
        // at the first discard.
        player.bFirstDiu = true;
    }
    ShowAllHands(Table(), HandDisplay::Standing);
    PlaySound(kClack);
    RecountStock();
    gp->winnerMarker = -1;
    gp->currentSeat = gp->dealerSeat;
    gp->kongBloom = false;
}

// The wait depends on what is shown: 2.3 seconds with a prop and a card change, 1.8 with a prop
// only, 1 with a card change only and 0.5 with neither. If Show returns false, no wait is set.
void PROCESS_FLOWER_MJ::AnnounceProps() {
    if (!Table().getTableProperty()->Show()) return;
    const bool hasProp = std::ranges::any_of(Player, [](const tagPLAYER_ori& player) { return player.gameProp >= 1; });
    DoWait((hasProp ? 1.3f : 0) + (PlayDataMgr::Instance()->getUserChangeCard() != 0 ? 1 : 0.5f));
}

// With a card change pending, the step goes to PS_CHANGE_CARD and doesn't report the arrival.
// Otherwise it sends the arrival and keeps the waiting state from the constructor.
void PROCESS_FLOWER_MJ::Arrive() {
    if (PlayDataMgr::Instance()->getUserChangeCard() != 0) {
        m_nextState = PS_CHANGE_CARD;
        return WriteInfo("[%s] PS_CHANGE_CARD", "update");
    }
    Table().SendArrival();
    WriteInfo("[%s] PS_ACT_STATE", "update");
}

}

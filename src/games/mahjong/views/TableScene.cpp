/*
 * Builds the table from separate views and keeps them in step with the shared `Player` records.
 * The `Build` methods create the parts, add them at fixed z-orders and store pointers to those
 * needed later. Their order matters: the hand needs the alarm, and the exchange is given the
 * hand's touch handler. The update methods copy the records to the views, addressing them by
 * screen seat, and skip a view that isn't built yet. `ClearViews` empties the table for the next
 * round but keeps the views.
 */
#include "games/mahjong/views/TableScene.h"

#include "core/time/DateTime.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/effects/Effect.h"
#include "games/mahjong/views/effects/Lichi.h"
#include "games/mahjong/views/effects/WindRound.h"
#include "games/mahjong/views/hand/ChangeThreeCard.h"
#include "games/mahjong/views/hand/MjNotify.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/hud/AlarmControl.h"
#include "games/mahjong/views/hud/Clock.h"
#include "games/mahjong/views/hud/EmotionIconGameLayer.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/hud/TableInfoView.h"
#include "games/mahjong/views/hud/TableProperty.h"
#include "games/mahjong/views/hud/UserNotifiedMessage.h"
#include "games/mahjong/views/results/FinalResultLayer.h"
#include "games/mahjong/views/results/ResultLayer.h"
#include "games/mahjong/views/results/ResultTiles.h"
#include "games/mahjong/views/tiles/SeaCard.h"
#include "games/mahjong/views/tiles/SquatCard.h"
#include "games/mahjong/views/tiles/TileDrawing.h"
#include "games/mahjong/views/tiles/TileTemplates.h"
#include "games/table/views/Idioms.h"
#include "ui/layout/DisplayFix.h"

namespace LumoMJ {

using engine::Make;
using engine::Sprite;
using PvMobile::DisplayFix;
namespace Trace = Velkor::Trace;

namespace {

// clang-format off
/// The z-order of the table's children. Tiles have z-orders from 102 to 244, unless they are being dragged.
namespace Z {
// The wall is split around the discards: its far side (207) lies under `Seas` (209), the rest
// (210) over them. The values above 200000 are for parts that must cover everything in the
// ordinary range.
enum {
    Ground = 0, Cloth = 1,
    FarWall = 207, Seas = 209, Walls = 210, Arrow = 219, WinLight = 220,
    Message = 245, ReadyCircles = 245, Exchange = 246, Tips = 247, EffectMask = 248, Hud = 251, Effects = 253, Discards = 254,
    Props = 265, WindBanner = 280, Results = 282, Clock = 283,
    OverTable = 200007, SeatPanels = 200008, TableInfo = 200009,
};
}
// clang-format on

template <class T>
T* AddView(engine::Node& table, T* view, int z, const char* name) {
    table.AddChild(view, z, name);
    return view;
}

template <class T>
T* AddHidden(engine::Node& table, int z, const char* name) {
    T* view = AddView(table, Make<T>(), z, name);
    view->SetVisible(false);
    return view;
}

void TraceSeats(const char* pattern, const char* caller, auto value) {
    Trace::WriteInfo(pattern, caller, std::invoke(value, Player[0]), std::invoke(value, Player[1]), std::invoke(value, Player[2]),
                     std::invoke(value, Player[3]));
}

void Tint(engine::Node* tile, bool selected) {
    if (tile) tile->SetColour(selected ? SELECT_CARD_COLOR : NORMAL_CARD_COLOR);
}

}

// Puts the frame back at its stored position, as an animation may have moved it. The face shows
// only if `TileFace` gives a path and the picture loads; otherwise the frame appears without one.
void DiscardDisplay::Show(int view, Tile discard, float scale, const char* caller) const {
    const std::string picture = TileFace(discard);
    Trace::WriteInfo("%s  玩家 %d, 展示牌mjName: %s", caller, view, picture);
    frame->SetScale(scale);
    frame->SetPosition(position);
    frame->SetVisible(true);
    tile->SetVisible(!picture.empty() && tile->SetPicture(picture));
}

void DiscardDisplay::Hide() const {
    frame->SetVisible(false);
    tile->SetVisible(false);
}

TableScene::TableScene() {
    m_tileSheet.Add(GameFile("Img/Play/Card/MaIcon.plist"));
    // Fills the displays with empty nodes, so that `ClearViews` can use them without a null check
    // before `BuildDiscardDisplays` has run. That method replaces the frame and the glow but keeps
    // the tile sprite.
    for (DiscardDisplay& display : m_discards) display = {Node::Create(), Node::Create(), Sprite::Create(), {}};
}

TableScene::~TableScene() = default;

void TableScene::OnExit() {
    for (tagPLAYER_ori& player : Player) PlayerClearShowMJ(*this, player);
}

// --- Building

void TableScene::BuildCloth() {
    Sprite* ground = AddView(*this, Sprite::Create(GameFile("Img/Play/BG_Morning.png")), Z::Ground, "BG");
    ground->SetAnchor(0.5f, 1);
    ground->SetPosition(DisplayFix::Top());
    ground->SetScale(2.1f);

    const unsigned hour = Velkor::DateTime::Now().Hour();
    // Night runs from 18:00 to 5:59. The flag is also the index: hour 17 gives picture 0, hour 18
    // gives picture 1.
    const bool isNight = hour < 6 || hour >= 18;
    Sprite* cloth = AddView(*this, Sprite::Create(Res::TABLE_CLOTHS[isNight]), Z::Cloth, "table");
    cloth->SetAnchor(0.5f, 1);
    cloth->SetPosition(DisplayFix::Top() + engine::Vec2{0, -187});
}

void TableScene::BuildHud() {
    m_tableInfo = AddView(*this, Make<TableInfoView16>(), Z::TableInfo, "m_TableInfoView");
    m_gameItem = AddView(*this, Make<GameItem16>(), Z::Hud, "m_gameItem");
    m_windRound = AddHidden<WindRound>(*this, Z::WindBanner, "m_windRound");
}

void TableScene::BuildClock() {
    m_clock = AddView(*this, Make<Clock>(), Z::Clock, "m_alarmEffect");
    m_alarm = AddView(*this, Make<AlarmControl>(m_clock.Get()), Z::Clock, "m_alarm");
}

void TableScene::BuildStandCard() { m_standCard = AddView(*this, Make<StandCard16>(), Z::Ground, "m_standCard"); }
void TableScene::BuildBackCard() { m_backCard = AddView(*this, Make<BackCard16>(), Z::Ground, "m_backCard"); }
void TableScene::BuildOpenCard() { m_openCard = AddView(*this, Make<OpenCard16>(), Z::Ground, "m_openCard"); }

// Needs `BuildClock` to have run, because `m_alarm` is handed on and finally called here. The menu
// and the touch handler refer to each other: the menu is created first, the handler gets it, and
// only then can the menu get the handler.
void TableScene::BuildHand() {
    m_mjNotify = AddView(*this, Make<MjNotify>(), Z::Tips, "m_mjNotify");
    m_touchMenu = AddView(*this, Make<TouchModeMenu16>(), Z::Ground, "m_touchMenu");
    m_touchMenu->InitModeMenu(this);
    m_touchMenu->InitData(m_alarm);

    m_touchMj = AddView(*this, Make<TouchMj16>(this), Z::Ground, "m_touchMj");
    m_touchMj->OpenTouch(false, false);
    m_touchMj->InitTouchModeMenu(m_touchMenu);
    m_touchMj->InitData(this, m_alarm);
    // Passes the address of a record, and `OwnPlayer` falls back to the first one while no player
    // has screen seat 0, so the seats have to be assigned before.
    m_touchMj->InitPlayerMjInfo(&OwnPlayer());

    m_touchMenu->InitTouchMj(m_touchMj);
    m_alarm->SetTimeOutFun(m_touchMenu, m_touchMj);
}

void TableScene::BuildEmotes() { m_emotes = AddView(*this, Make<EmotionIconGameLayer>(), Z::OverTable, "m_emotes"); }

// Moves these parts from the HUD to the table itself. Z-orders count only among siblings, so
// inside the HUD they couldn't rise above views that lie over it. The loop starts at 1: the local
// player's panel stays in the HUD.
void TableScene::RaiseHudParts() {
    reAddChild(m_gameItem->getTouchRoleMask(), Z::OverTable);
    reAddChild(m_gameItem->getLagErrorNode(), Z::OverTable);
    for (int view = 1; view < kSeats; ++view) reAddChild(m_gameItem->GetSeatPanel(view), Z::SeatPanels);
}

void TableScene::BuildWall() {
    m_squatCard = AddView(*this, Make<SquatCard>(m_gameType), Z::Walls, "m_squatCard");
    // The far side needs a layer of its own, as a child of the wall view couldn't lie under the
    // discards while the rest of the wall lies over them.
    engine::Layer* far = AddView(*this, engine::Layer::Create(), Z::FarWall, "topSquat");
    far->SetAnchor(0.5f, 0.5f);
    far->SetPosition(DisplayFix::Center());
    m_squatCard->setTopSquatNode(far);
}

void TableScene::BuildExchange() {
    m_changeThreeCard = AddView(*this, Make<ChangeThreeCard16>(GameID, m_touchMj.Get()), Z::Exchange, "m_ChangeThreeCard");
    m_changeThreeCard->setChangeCardAmount(PlayDataMgr::Instance()->getUserChangeCard());
}

void TableScene::BuildSea() {
    m_seaCard = AddView(*this, Make<SeaCard>(), Z::Seas, "m_seaCard");
    m_seaCard->setUpHuLightNode(AddView(*this, Node::Create(), Z::WinLight, "huLightEffect"));
    reAddChild(m_seaCard->GetArrowNode(), Z::Arrow);
}

void TableScene::BuildEffects() {
    m_notifyMessage = AddView(*this, Make<UserNotifiedMessage>(), Z::Message, "m_notifyMessage");
    BuildDiscardDisplays();
    m_playEffect = AddView(*this, Make<Effect16>(), Z::Effects, "m_PlayEffect");
    // The mask becomes a child of the table at 248, so it covers the tiles but lies under the HUD
    // at 251 and the effects at 253.
    reAddChild(m_playEffect->getMaskBG(), Z::EffectMask);
    m_lichi = AddView(*this, Make<Lichi>(), Z::ReadyCircles, "m_lichi");
}

void TableScene::BuildDiscardDisplays() {
    Node& layer = LoadScene(GameFile("Csd/Play/ThrowCard/ThrowLayer.csb"));
    // Raises the frames by half of the window height beyond 640: a height of 720 gives 40.
    const float raise = (engine::Screen::WindowSize().height - 640) * 0.5f;
    for (int view = 0; view < kSeats; ++view) {
        DiscardDisplay& display = m_discards[view];
        display.frame = NodeIn(layer, Velkor::Sprintf("ThrowNode%d", view));
        display.glow = NodeIn(*display.frame, "DiuMJEffect");
        display.position = display.frame->Position() + engine::Vec2{0, raise};
        NodeIn(*display.frame, "cardNode")->AddChild(display.tile);
        display.glow->SetVisible(true);
        display.frame->SetPosition(display.position);
        display.Hide();
        // Moves the frame out of the loaded layer, so the lookup in `layer` has to come before it.
        reAddChild(display.frame, Z::Discards);
    }
}

void TableScene::BuildResult() { m_result = AddHidden<ResultLayer>(*this, Z::Results, "m_Result"); }
void TableScene::BuildFinalResult() { m_finalResult = AddHidden<FinalResultLayer>(*this, Z::Results, "m_finalResult"); }
void TableScene::BuildProperty() { m_tableProperty = AddView(*this, Make<TableProperty>(), Z::Props, "m_tableProperty"); }

// --- The seats

void TableScene::PlayerInfoUpdate() {
    if (!m_gameItem) return;
    m_gameItem->RequestPhoto();
    // `Player` is ordered by server seat, whereas the panels are addressed by screen seat, hence
    // `player.view` in each call.
    for (const tagPLAYER_ori& player : Player) {
        m_gameItem->setNickName(player.view, player.nickname);
        m_gameItem->setLevel(player.view, player.level);
        m_gameItem->setMoney(player.view, player.money);
        m_gameItem->SetTitle(player.view, player.title);
    }
    TraceSeats("%s 位置: %d, %d, %d, %d", "PlayerInfoUpdate", &tagPLAYER_ori::view);
    TraceSeats("%s 財產: %d, %d, %d, %d", "PlayerInfoUpdate", &tagPLAYER_ori::money);
    const auto name = [](int seat) { return Velkor::NarrowString(Player[seat].nickname); };
    Trace::WriteVerbose("%s 暱稱: %s, %s, %s, %s", "PlayerInfoUpdate", name(0), name(1), name(2), name(3));
}

void TableScene::PlayerInfoWindUpdate() {
    if (!m_gameItem) return;
    for (const tagPLAYER_ori& player : Player) m_gameItem->PlayerInfoWind(player.view, player.seatWind);
    TraceSeats("%s 位置: %d, %d, %d, %d", "PlayerInfoWindUpdate", &tagPLAYER_ori::view);
    TraceSeats("%s wind: %d, %d, %d, %d", "PlayerInfoWindUpdate", &tagPLAYER_ori::seatWind);
}

void TableScene::hidePlayerInfo(bool delayed) {
    if (!m_gameItem) return;
    if (!delayed) return m_gameItem->PlayerInfoClose(false);
    RunLater(*this, 1.3f, {this, [this] { m_gameItem->PlayerInfoClose(true); }});
}

// A `seat` of -1 means the last direction again, which is why it is kept in a member. A new seat
// is stored even when the arrow is being hidden.
void TableScene::PlayerArrowShow(bool show, int seat) {
    if (!m_clock) return;
    if (seat != -1) m_arrowDirection = seat;
    show ? m_clock->PlayDirctionStart(m_arrowDirection) : m_clock->PlayDirctionEnd();
}

void TableScene::ToggleEmotePanel() {
    if (m_emotes) m_emotes->Toggle();
}

// --- The open tiles

void TableScene::RefreshSeaMJ() {
    if (!m_seaCard) return;
    for (const tagPLAYER_ori& player : Player) {
        for (int slot = 0; slot < SeaCard::kSeaSlots; ++slot) {
            Node* place = m_seaCard->GetMJSprite(player.view, slot);
            if (!place) continue;
            if (player.sea[slot])
                MjWordAddMjUnit(*place, MjCardIconConverFile(player.view, CardMode::Sea, player.sea[slot]));
            else
                place->SetVisible(false);
        }
    }
}

void TableScene::CheckSeaCardTheSameHandCrad(Tile tile) { TintOpenTiles(tile.Plain()); }
void TableScene::ResetSeaCard() { TintOpenTiles({}); }

// Sets the colour of matching and other tiles alike, so a new call also undoes the last one. For
// an empty `tile` the first test is false for each discard, which returns them to the normal
// colour.
void TableScene::TintOpenTiles(Tile tile) {
    for (const tagPLAYER_ori& player : Player) {
        for (int slot = 0; m_seaCard && slot < SeaCard::kSeaSlots; ++slot)
            Tint(m_seaCard->GetMJSprite(player.view, slot), tile && player.sea[slot].Plain() == tile);

        auto& sprites = SpritesOf(player).melds;
        int place = 0;
        for (const Meld meld : Filled(player.melds)) {
            const auto shown = ShownTiles(meld);
            // Meld number `place` owns the sprites `3 * place` to `3 * place + 2`, plus one from
            // `kFirstKongTile` on: the second meld has 3, 4, 5 and `kFirstKongTile + 1`. A kong is
            // tinted only at that extra tile.
            for (int i = 0; i < 3; ++i) Tint(sprites[3 * place + i], !meld.IsKong() && shown[i] == tile);
            // An opponent's concealed kong stays untinted, because the colour would reveal which
            // tile it holds.
            const bool isKnown = meld.GetKind() == Meld::ExposedKong || player.view == 0;
            Tint(sprites[TileSprites::kFirstKongTile + place++], isKnown && meld.GetTile() == tile);
        }
    }
}

void TableScene::setMarkPai(int number, int suit) {
    if (m_touchMj) m_touchMj->Tips().MarkPai(number, suit);
}

// Starts again from zero, so repeated calls don't add up. Without `all`, it counts what the local
// player can see: their own hand, the discards and the melds, except the concealed kongs of
// opponents.
void TableScene::CountSeenTiles(bool all) {
    if (!m_touchMj) return;
    m_touchMj->Tips().resetMjCardCount();
    const auto mark = [this](Tile tile) { setMarkPai(tile.Rank(), tile.Suit()); };
    for (const tagPLAYER_ori& player : Player) {
        const bool seesHand = all || player.view == 0;
        if (seesHand) std::ranges::for_each(player.hand, mark);
        std::ranges::for_each(Filled(player.sea), mark);
        for (const Meld meld : Filled(player.melds)) {
            if (meld.GetKind() == Meld::ConcealedKong && !seesHand) continue;
            std::ranges::for_each(ShownTiles(meld), mark);
            // `ShownTiles` gives three tiles, so a kong needs its fourth counted here: 3 + 1 = 4.
            if (meld.IsKong()) mark(meld.GetTile());
        }
    }
}

// The null checks allow a call while only some of the views are built. The sprites of hands,
// flowers and melds are removed, while the views themselves stay and are only reset.
void TableScene::ClearViews() {
    for (int seat = 0; seat < kSeats; ++seat) {
        if (m_alarm) m_alarm->Close(seat);
        if (m_lichi) m_lichi->End(seat);
        Player[seat].meldTileCounter = 0;
        for (auto& sprite : m_sprites[seat].hPlayMJ) Table::Remove(sprite);
        for (auto& sprite : m_sprites[seat].flowers) Table::Remove(sprite);
        for (auto& sprite : m_sprites[seat].melds) Table::Remove(sprite);

        // Stop the animation: a discard that is still flying would land among the next round's discards.
        m_discards[seat].frame->StopAllActions();
        // Switches the glow on again for the next discard; it stays unseen for now because `Hide`
        // hides its frame.
        m_discards[seat].glow->SetVisible(true);
        m_discards[seat].Hide();
        // The loop's `seat` serves as a screen seat here; as it runs through all of them, the
        // order doesn't matter.
        for (int slot = 0; m_seaCard && slot < SeaCard::kSeaSlots; ++slot) {
            if (Node* place = m_seaCard->GetMJSprite(seat, slot)) place->SetVisible(false);
        }
    }
    gp->seaDone = true;
    Win_Card = {};
    for (int index = 0; m_squatCard && index < mt->TotalMJ; ++index) m_squatCard->ShowSquatMJ(SquatCard::NameOf(index), false);
    if (m_seaCard) m_seaCard->CloseArrow();

    // One check covers `m_touchMenu` too, as `BuildHand` creates both; the same holds for
    // `m_gameItem` and `m_tableInfo` in `BuildHud`.
    if (m_touchMj) {
        m_touchMj->setTinCancel();
        m_touchMj->TaiCounter().settings.goldCards.clear();
        m_touchMenu->setMenuTinCheck(false);
    }
    if (m_gameItem) {
        m_gameItem->ClearLostLink();
        m_gameItem->openDiceAndGoldTips(false);
        m_gameItem->ClearGamePropsIcon();
        m_tableInfo->closeTableInfo();
    }
    if (m_playEffect) m_playEffect->showMaskBG(false);
    if (m_notifyMessage) m_notifyMessage->showTips(false, "");
    m_cue = CUE_NONE;
    if (m_clock) m_clock->PlayDirctionReady();
}

}

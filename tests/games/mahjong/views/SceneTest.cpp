/*
 * Checks mahjong views by reading the scene tree rather than comparing images: which pictures are
 * visible, where they lie, how they are tinted and what the labels say. The fixture inherits a
 * serverless table from ViewsAlone and adds a command manager whose room data the tests can edit.
 * A test sets the global round state (gp, Player, Win_Card, PlayDataMgr) and only then calls the
 * view that reads it. Button tests go through Click, and TakeSent returns the commands those
 * clicks caused.
 */
#include "engine/widgets/ListView.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/Room.h"
#include "games/mahjong/views/ViewsAlone.h"
#include "games/mahjong/views/hud/EmotionIconGameLayer.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/hud/TableInfoView.h"
#include "games/mahjong/views/hud/TableProperty.h"
#include "games/mahjong/views/results/FinalResultLayer.h"
#include "games/mahjong/views/results/ResultLayer.h"
#include "games/mahjong/views/results/ResultTiles.h"
#include "games/mahjong/views/tiles/SeaCard.h"
#include "games/mahjong/views/tiles/SpriteWithHue.h"
#include "lobby/hosted/CrossGame.h"
#include "support/Script.h"

namespace {

using namespace LumoMJ;
using namespace std::chrono_literals;
using engine::Node;
using engine::Rect;
using engine::Sprite;

/// A command manager that only knows its room.
struct RoomHolder : PvMobile::ICommandMgr, PvMobile::ThemeHolder {
    bool Init() { return true; }
    PvMobile::BasicThemeData getThemeData() const override { return room; }
    void OnFoundThemes(const std::vector<Pv2::ThemeInfo>&) override {}
    void OnJoinFailed(Pv2::UserJoinGameResult) override {}
    void OnLeft(Pv2::LeaveGameReason) override {}
    void Clear() override {}

    // Tests write to this directly. getThemeData returns it by value, so a view sees a change only
    // when it asks again.
    PvMobile::BasicThemeData room;
};

class MahjongViews : public ViewsAlone {
protected:
    // The manager already exists here, because members are initialised before the constructor's
    // body runs. The base class has built the table even earlier, so views can find this room only
    // in calls made after construction.
    MahjongViews() { PvMobile::CrossGame::Instance()->AddCommandMgr(PvMobile::GameClient::Mahjong, manager); }

    // Gives each seat the same tiles, so expected counts are mostly four times what one seat
    // holds. The copies exceed a real set (four kongs of 7z, for example), which is harmless for
    // counting pictures but matters when reading the expected numbers.
    void LayFullTable() {
        for (int view = 0; view < kSeats; ++view) {
            table.LayMeld(view, Meld::Chow, "3m", 2);
            table.LayMeld(view, Meld::Pon, "5p");
            table.LayMeld(view, Meld::ConcealedKong, "7z");
            table.LayHand(view, "1279p 16s 6z", "9m");
            table.LayFlowers(view, "1234567f");
            table.LaySea(view, "123456789p 123456789s 123456z");
        }
        table.LayWall(0, 144);
    }

    // Stops at a hidden node, so a sprite that is itself visible under a hidden parent doesn't
    // count. Sprites without a frame are left out, which lets Shown ask each frame for its name
    // without a check.
    static void CollectShown(Node& node, std::vector<Sprite*>& sprites) {
        if (!node.IsVisible()) return;
        if (auto* sprite = dynamic_cast<Sprite*>(&node); sprite && sprite->Frame()) sprites.push_back(sprite);
        for (const auto& child : node.Children()) CollectShown(*child, sprites);
    }

    /// Returns the visible sprites whose pictures have `part` in their names.
    static std::vector<Sprite*> Shown(Node& root, std::string_view part) {
        std::vector<Sprite*> sprites;
        CollectShown(root, sprites);
        // An empty part is found in every name, so Shown(root, "") keeps all visible sprites that
        // have a picture.
        std::erase_if(sprites, [part](Sprite* sprite) { return sprite->Frame()->Name().find(part) == std::string::npos; });
        return sprites;
    }

    static Rect WorldBox(const Node& node) { return node.ToWorld().Apply(Rect({}, node.ContentSize())); }

    engine::Strong<RoomHolder> manager = engine::Make<RoomHolder>();
};

// Per seat, the chow and pon show 6 faces, the flowers 7 and the discards 9 + 9 + 6 = 24. The
// local hand adds 7 tiles and the drawn one, and the kong one more: 4 * 37 + 8 + 1 = 157.
TEST_F(MahjongViews, OnAFullTableEveryFaceIsOnTheScreenAndNoTileLiesOnIt) {
    LayFullTable();
    const auto faces = Shown(table, "Card_000"), bodies = Shown(table, "Tile/");
    // The open melds, flowers and discards of all players, the local player's hand, and one tile of the local player's kong.
    EXPECT_EQ(faces.size(), 4 * (6 + 7 + 24) + 8 + 1u);
    for (Sprite* face : faces) {
        // Only the inner part of a face must stay uncovered, since neighbours may overlap its
        // edges. For a box of 100 by 100 this is the area from 15 to 85 across and from 20 to 80
        // in height.
        const Rect box = WorldBox(*face), middle{box.origin + box.size.At(0.15f, 0.2f), {box.size.width * 0.7f, box.size.height * 0.6f}};
        EXPECT_TRUE(box.MinX() >= 0 && box.MinY() >= 0 && box.MaxX() <= 1136 && box.MaxY() <= 640);
        for (const auto* others : {&faces, &bodies}) {
            for (Sprite* other : *others) {
                // A larger DrawPlace means drawn later, hence on top. A face's own body lies
                // beneath it and passes, and a face compared with itself passes because its place
                // isn't greater than its own.
                if (WorldBox(*other).Intersects(middle) && other->DrawPlace() > face->DrawPlace())
                    ADD_FAILURE() << other->Name() << " covers " << face->Name() << " of " << face->Parent()->Name();
            }
        }
    }
}

TEST_F(MahjongViews, EqualTilesAreTintedAndCountedButNotAnothersConcealedKong) {
    LayFullTable();
    // Selects a tile, then counts the visible faces in the selection colour. The exact counts of
    // successive calls also prove that the previous selection's tint is gone: the 16 faces of 5p
    // must not linger when 5m expects 4.
    const auto tinted = [&](const char* tile) {
        table.CheckSeaCardTheSameHandCrad(TileOf(tile));
        return std::ranges::count(Shown(table, "Card_000"), SELECT_CARD_COLOR, &Node::ShownColour);
    };
    // Each seat shows 5p three times in its pon and once among its discards. The 7z below is
    // counted once, because only the local player's concealed kong shows a face.
    EXPECT_EQ(tinted("5p"), 4 * (3 + 1));
    EXPECT_EQ(tinted("5m"), 4);
    EXPECT_EQ(tinted("7z"), 1);
    // The claimed tile is in the middle of the chow.
    EXPECT_EQ(table.SpritesOf(Own()).melds[1]->ChildOf<Sprite>("Icon")->Frame()->Name(), TileFace(TileOf("5m")));

    // This count knows only what the local player can see: one 9m in the own hand leaves 3.
    // RefreshCheckAllCard also counts the other three hands, each with a 9m, which leaves 0.
    table.RefreshTinCard();
    EXPECT_EQ(hand.Tips().Remaining(TileOf("7z")), 0);
    EXPECT_EQ(hand.Tips().Remaining(TileOf("9m")), 3);
    table.RefreshCheckAllCard();
    EXPECT_EQ(hand.Tips().Remaining(TileOf("9m")), 0);
}

TEST_F(MahjongViews, NothingOfARoundStaysOnTheTable) {
    LayFullTable();
    // The tail begins at 130 + 10 = 140 and wraps around the wall of 144 tiles, so 140 to 143 and
    // 0 to 15 are marked, 20 tiles in all. The checks look at both sides of each end.
    gp->iHeadGet = 130;
    gp->cntGet = 10;
    PlaySetTailColor(table);
    const auto isMarked = [&](int index) {
        const auto* tile = dynamic_cast<SpriteWithHue*>(table.getSquatCard()->GetSquatMJ(SquatCard::NameOf(index)));
        return tile && tile->IsVisible() && tile->getHue() > 0;
    };
    EXPECT_EQ(std::tuple(isMarked(139), isMarked(140), isMarked(15), isMarked(16)), std::tuple(false, true, true, false));
    PlayDataMgr::Instance()->setGoldCardTai(1);
    table.getGameItem()->openDiceAndGoldTips(true);
    table.getGameItem()->ZoomInGoldCards(table.Tiles("1m 2m 3m"));
    app.Run(0.7s);
    EXPECT_EQ(Shown(*table.getGameItem(), "Card_000").size(), 1u);  // the other gold cards aren't turned up yet
    Player[1].seaCount = 0;
    // No frame runs between this call and ClearViews, so the discard is cleared while its run has
    // barely begun. The round must still end with seaDone set.
    ShowCardRunSea(table, Player[1], TileOf("1m"));

    table.ClearViews();
    // Opening the tips again and running on for two seconds gives leftover gold cards or delayed
    // actions the chance to appear, which the count of zero then rules out.
    table.getGameItem()->openDiceAndGoldTips(true);
    app.Run(2s);
    EXPECT_EQ(Shown(table, "Card_000").size() + Shown(table, "Tile/").size(), 0u);
    EXPECT_TRUE(gp->seaDone);
    table.LayWall(0, 144);
    // The wall is laid anew, and tile 140 must not keep the hue of the earlier tail.
    EXPECT_FALSE(isMarked(140));
}

TEST_F(MahjongViews, TheResultAddsUpHidesARobbedTileAndForgetsItsLines) {
    ResultLayer& result = *table.getResultLayer();
    table.LayMeld(1, Meld::ExposedKong, "8s");
    PlayerSaveEatPonGun(Player[2], Meld::ConcealedKong, {}, 0);  // a kong whose tile the app doesn't know
    const auto show = [&](int multiplier, Tile winning) {
        gp->diceMultiplier = multiplier;
        Win_Card = winning;
        // Closing before each filling is part of what is tested: after two fillings the list must
        // hold 2 lines and the total must be 1 + 8 = 9, not 4 lines and 18.
        result.CloseResult();
        result.SetVisible(true);
        result.SetHuList({"自摸", "清一色"}, {1, 8});
        result.SetResultPlayer(0, 900, RESULT_SELF_DRAWN);
        result.PlayerResultShowMJ();
        const auto* back = engine::SpriteFrames::FrameOrFile(Res::RESULT_FACING_BODIES[1])->GetTexture();
        // The four tiles of the unknown kong have no face and are recognised by the texture of
        // their backs.
        EXPECT_EQ(std::ranges::count(Shown(result, ""), back, [](Sprite* tile) { return tile->Frame()->GetTexture(); }), 4);
        return std::tuple(Shown(result, "Card_000").size(), result.Need("trippleDiceFrame")->IsVisible());
    };
    // Winning with the 8s of player 1's exposed kong hides one of its four faces, so 3 remain.
    // Without a winning tile all 4 are shown.
    EXPECT_EQ(show(2, TileOf("8s")), std::tuple(3u, true));
    EXPECT_EQ(show(0, {}), std::tuple(4u, false));
    EXPECT_EQ(TextOf(result, "m_taiTotal"), "9");
    EXPECT_EQ(result.FindOf<engine::ListView>("ListStyle")->Items().size(), 2u);
    result.ShowOkButton();
    Click("ok");
    EXPECT_TRUE(result.m_ok);
}

TEST_F(MahjongViews, TheResultNamesNoMoneyOfAPropThatGivesPoints) {
    RunLua(R"(MallModel = {GetPropsInfoByItemNumberNew = function(_, kind)
        return ('{"PropsInfo": {"mainType": %d, "propsType": 1, "score": 1, "propsName": "x"}}'):format(kind)
    end})");
    ResultLayer& result = *table.getResultLayer();
    gp->taiValue = 20;
    for (const auto& [kind, money] :
         {std::pair(PvMobile::PropsInfo::Points, 900), {PvMobile::PropsInfo::Tai, 0}, {PvMobile::PropsInfo::Tai, 900}}) {
        Own().gameProp = kind;
        result.SetResultPlayer(0, money, RESULT_SELF_DRAWN);
        EXPECT_EQ(result.Need("GodItemBg")->IsVisible(), kind == PvMobile::PropsInfo::Tai && money > 0);
    }
    EXPECT_EQ(TextOf(result, "GodItemText"), "x 贈 20 i幣");
}

TEST_F(MahjongViews, APropWithoutItsIconIsNotAnnounced) {
    RunLua(R"(MallModel = {GetPropsInfoByItemNumberNew = function(_, score)
        return ('{"PropsInfo": {"mainType": 1, "propsType": 1, "score": %d}}'):format(score)
    end})");
    TableProperty& props = *table.getTableProperty();
    // The item number is returned as the score here, so one number selects both the item and the
    // picture it needs.
    for (const std::uint32_t score : {99, 1}) {
        props.SetPropertyStatus({.items = {{{Own().userId, score}}}});
        EXPECT_EQ(props.Show(), score == 1);
    }
}

TEST_F(MahjongViews, TheTableNamesItsWindsWhereEachCounts) {
    for (const auto& [rules, isNamed] : {std::pair(0, false), {Mj::RuleOption::WindByWind, true}}) {
        TableInfo info;
        info.flags = static_cast<std::uint8_t>(rules);
        PlayDataMgr::Instance()->setTableInfo(info);
        table.getTableInfoView()->setTableInfo();
        EXPECT_EQ(TextOf(*table.getTableInfoView(), "TableInfoText").find("東風東") != std::string::npos, isNamed);
    }
}

TEST_F(MahjongViews, TheFinalResultOffersWhatMoneyAndRoomAllow) {
    // The rows probe the edges: 5000 already reaches the maximum, 499 is just below the minimum,
    // and 239 and 240 lie on either side of what another game needs. In the friends' room the
    // minimum doesn't stop a player with no money, but an owner's notice of 0 does.
    const struct {
        std::uint32_t money;
        int minMoney;
        const wchar_t* room;
        std::int8_t ownerNotice;
        const char* words;
        bool mayGoOn, leavesByItself;
    } kEnds[] = {
        {5000, 100, L"一般", -1, "ｉ幣超過限制，即將離開牌局！", false, true},
        {499, 500, L"一般", -1, "ｉ幣不足，即將離開牌局！！", false, true},
        {239, 0, L"一般", -1, "離開回大廳！", false, true},
        {240, 0, L"一般", -1, "繼續再來一局？", true, false},
        {0, 500, L"好友廳", -1, "是否再玩一局？", true, false},
        {0, 500, L"好友廳", 0, "桌長已離開，回到大廳", false, false},
    };
    FinalResultLayer& result = *table.getFinalResultLayer();
    // Declared before the subscription, so it outlives the listener that writes to it.
    bool left = false;
    const auto listening = engine::Events::Listen(PlayEvent::kIsOkBackLobby, [&] { left = true; });
    Own().nickname = L"WWWWWWWWWWWWWW";
    manager->room.maxMoney = 5000;
    manager->room.dei = 100;
    manager->room.score = 20;
    for (const auto& end : kEnds) {
        SCOPED_TRACE(end.words);
        left = false;
        Own().money = end.money;
        gp->ownerNotice = end.ownerNotice;
        manager->room.minMoney = end.minMoney;
        manager->room.themeInfo.themeTitle = end.room;
        result.ClearFinalResult();
        result.InitOrderData({{0, 7, 0, 0, 0}, {1, -7, 3, 2, 1}, {2, 0, 0, 0, 2}, {3, 0, 0, 0, 3}});
        result.SetVisible(true);
        result.FinalResultHandler();
        EXPECT_EQ(TextOf(result, "BDepictionLabel"), end.words);
        EXPECT_EQ(result.Need("Continue")->IsWholeChainVisible(), end.mayGoOn);
        // Runs 112 * 0.1 = 11.2 seconds of the app's time, enough for the automatic departure in
        // the rows that expect one.
        for (int step = 0; step < 112; ++step) app.Step(0.1f);
        EXPECT_EQ(left, end.leavesByItself);
    }
    // The label combines the third and fourth values of seat 1's row, {1, -7, 3, 2, 1}.
    EXPECT_EQ(TextOf(*result.Need("hBPlayerState1"), "BContestScoreLabel"), "＋3(+2)");
    Node& own = *result.Need("hBPlayerState0");
    EXPECT_LT(own.Need("BNameLabel")->BoundingBox().size.width, own.Need("BG")->ContentSize().width);
    // This needs the last row to be one that doesn't leave by itself. Otherwise left would already
    // be true and the click would prove nothing.
    Click("ContinueNosec");
    EXPECT_TRUE(left);
    EXPECT_EQ(TakeSent(), Sent{"113"});
}

TEST_F(MahjongViews, AnEmoteIsSentFromThePanelAndASenselessOneShowsNothing) {
    table.ToggleEmotePanel();
    Click("emote3");
    EXPECT_EQ(TakeSent(), Sent{"118"});
    EXPECT_FALSE(table.getEmoteLayer()->IsOpen());
    // The child's tag is 10 plus the seat: 10 for the local player's emote, 12 for seat 2, which
    // must stay empty after the four senseless codes.
    EXPECT_TRUE(table.getEmoteLayer()->Child(10));
    for (const int code : {0, 7, 20, 251}) table.getEmoteLayer()->ShowEmote(2, code);
    EXPECT_FALSE(table.getEmoteLayer()->Child(12));
}

}

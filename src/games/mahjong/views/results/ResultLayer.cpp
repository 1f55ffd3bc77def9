/*
 * Fills the panel that ends a round: the list of patterns and its total, the winds, and for each
 * seat the money, state, name and prop. `Init` looks up the nodes and finishes with `CloseResult`,
 * so the layer starts in the state to which it returns after a round. The setters mostly switch
 * parts on, so `CloseResult` has to run between two results or parts of the old one would remain.
 * A drawn round shares the mask but plays its own animation, which a tagged delayed call ends.
 * `SetResultPlayer` shows the mask and the root but not the layer itself, which `CloseResult`
 * hides.
 */
#include "games/mahjong/views/results/ResultLayer.h"

#include "core/text/Format.h"
#include "engine/pictures/Sprite.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/LookItem.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Room.h"
#include "games/mahjong/views/results/ResultTiles.h"
#include "ui/layers/MaskLayer.h"
#include "ui/layout/DisplayFix.h"
#include "ui/layout/SceneNodes.h"
#include "ui/texts/TextFit.h"

namespace LumoMJ {

using namespace engine;
using PvMobile::WriteText;
namespace ui = PvMobile::ui;

namespace {

// The parts of a seat's panel that `CloseResult` hides. A part that the setters show must be
// listed here, or it would still be visible in the next round.
constexpr const char* kSeatParts[] = {"ResultOtherFrame", "avatar",  "gameProps", "ResultTipBg", "Zuang", "state", "name", "money",
                                      "tipLabel",         "coinIcon"};
constexpr Rgb kGain{255, 247, 0}, kOwnName{206, 39, 34}, kOtherName{35, 80, 113};
constexpr int kDrawnHandTag = 1;

// clang-format off
const ui::Rows kOkButton{GameFile("Img/Play/MjResult/"), {
    {"okCircle", ui::Picture,  "ResultOkCircle.png", "", {}, {.offset = {350, -240}, .hidden = true}},
    {"ok",       ui::MenuItem, "ResultOk.png",       "", {}, {.offset = {350, -240}, .hidden = true}},
}};
// clang-format on

void ShowText(Node& panel, const char* name, const std::string& text, Rgb colour = kWhite) {
    Node* node = NodeIn(panel, name);
    WriteText(node, text);
    node->SetColour(colour);
    node->SetVisible(true);
}

// An empty name hides the sprite without calling `SetPicture`, and a picture that can't be set
// hides it too. So a player with `RESULT_NOTHING`, for whom `PictureOf` returns "", has no state
// picture.
void ShowPicture(Node& panel, const char* name, const std::string& picture) {
    Sprite* sprite = NodeIn<Sprite>(panel, name);
    sprite->SetVisible(!picture.empty() && sprite->SetPicture(picture));
}

const char* PictureOf(Result_State state) {
    return state == RESULT_WINNER       ? Res::RESULT_WON
           : state == RESULT_SELF_DRAWN ? Res::RESULT_SELF_DRAWN
           : state == RESULT_SHOOTER    ? Res::RESULT_SHOT
                                        : "";
}

}

// The header only declares `MaskLayer`. Both are defined here, where the type is complete, because
// `m_mask` holds a strong reference to it.
ResultLayer::ResultLayer() = default;
ResultLayer::~ResultLayer() = default;

bool ResultLayer::Init() {
    m_mask = MaskLayer::CreateMaskLayer({0, 0, 0, 210});
    AddChild(m_mask, -1);
    m_tiles = Node::Create();
    m_mask->AddChild(m_tiles, 1, "resultTiles");

    m_root = &AddCentredScene(*this, GameFile("Csd/Play/MjResult/MjResult.csb"));
    m_root->SetPosition(m_root->Position() + PvMobile::DisplayFix::Points(Vec2{0, 35}));
    m_view.Build(*m_root, kOkButton);
    Sprite* pressed = Sprite::Create(Res::RESULT_OK);
    pressed->SetColour({150, 150, 150});
    m_view.MenuItem("ok").SetPressed(pressed);
    m_view.OnClick("ok", {this, &ResultLayer::OnResultOk});

    for (int seat = 0; seat < kSeats; ++seat) {
        m_panels[seat] = NodeIn(*m_root, "playerBg" + std::to_string(seat));
        m_photos.SetPlace(seat, NodeIn<Sprite>(*m_panels[seat], "avatar"));
    }
    // The model item is a child of the list, so it must be looked up before the list is emptied.
    auto& list = m_view.Get<ListView>("ListStyle");
    list.SetItemModel(NodeIn<Widget>(list, "ItemModel0"));
    list.RemoveAllItems();
    m_waiting = Animated(*m_root, "m_matchPlayerLabel", GameFile("Csd/Play/Tips/WaitMatchingTip.csb"));
    m_winds = Animated(*m_root, "WindStatus", GameFile("Csd/Play/MjResult/ResultWind.csb"));
    m_winds->SetVisible(false);
    m_drawnHand = Animated(AddCentredScene(*this, Res::DRAWN_HAND_SCENE), Res::DRAWN_HAND_SCENE);
    // Must stay last, since it uses the mask, the panels and the animations created above.
    CloseResult();
    return true;
}

void ResultLayer::SetHuList(const std::vector<std::string>& names, const std::vector<int>& tai) {
    auto& list = m_view.Get<ListView>("ListStyle");
    list.RemoveAllItems();
    int total = 0;
    // The shorter list sets the number of rows. The total also counts a row for which the list
    // gave no item: tai of 2 and 1 make 3 either way.
    for (std::size_t i = 0; i < std::min(names.size(), tai.size()); ++i) {
        total += tai[i];
        Node* item = list.PushModelItem();
        if (!item) continue;
        WriteText(*item, "name", names[i]);
        WriteText(*item, "Num", std::to_string(tai[i]));
    }
    list.JumpToPercent(0);
    ShowText(*m_root, "m_taiTotal", std::to_string(total));
    if (gp->diceMultiplier > 0) {
        m_view.Show("trippleDiceFrame");
        m_view.Write("trippleLabel", Velkor::Sprintf("骰出豹子贏錢 Ｘ %d 倍！", gp->diceMultiplier));
    }
    ShowWinds();
    RequestPhoto();
}

void ResultLayer::ShowWinds() {
    const bool playsRounds = CurrentRoom().roundNum != 0;
    if (playsRounds) {
        NodeIn<Sprite>(*m_winds, "PlayWind")->SetPicture(WindPicture(gp->roundWind));
        NodeIn<Sprite>(*m_winds, "PlaySubWind")->SetPicture(WindPicture(gp->handWind));
    }
    m_winds.Rest(playsRounds ? 5 : 0);
    m_winds->SetVisible(true);
}

void ResultLayer::SetResultPlayer(int seat, int money, Result_State state) {
    const tagPLAYER_ori& player = Player.at(seat);
    Node& panel = *m_panels[seat];
    m_mask->ShowMaskLayer(true);
    m_root->SetVisible(true);
    ShowText(panel, "money", std::to_string(money), money > 0 ? kGain : kWhite);
    // The text must be written before this call, because its width decides how far it has to
    // shrink.
    PvMobile::ShrinkBeside(*NodeIn(panel, "money"), *NodeIn(panel, "coinIcon"));
    ShowPicture(panel, "state", PictureOf(state));
    ShowPicture(panel, "ResultOtherFrame", Res::RESULT_OTHER_FRAME);
    ShowText(panel, "name", ShownName(player.nickname), player.userId == GameID ? kOwnName : kOtherName);
    // The frame's picture is set before its width is read here. In a frame 200 wide, the name may
    // take up 190.
    PvMobile::ShrinkToWidth(*NodeIn(panel, "name"), 0.95f * NodeIn(panel, "ResultOtherFrame")->ContentSize().width);
    if (seat == gp->dealerSeat) ShowBanker(panel);
    NodeIn(panel, "coinIcon")->SetVisible(!IsFriendsRoom(CurrentRoom()));
    ShowProp(panel, player, money);
}

void ResultLayer::ShowBanker(Node& panel) {
    ShowPicture(panel, "Zuang", Res::RESULT_BANKER);
    m_view.Write("ContinueMaster", std::to_string(gp->cycleCounter));
    m_view.Show("Smallmark", gp->cycleCounter != 0);
}

void ResultLayer::ShowProp(Node& panel, const tagPLAYER_ori& player, int money) {
    const auto prop = player.gameProp > 0 ? FindProp(player.gameProp) : std::nullopt;
    if (!prop) return;
    ShowPicture(panel, "gameProps", GetIconPic(*prop));
    // The prop's icon is shown for any player who has one, but the bonus only for the local
    // player, and only if they have won money with a prop of the kind `Tai`. With a score of 2 and
    // a `taiValue` of 50, the texts say +2 and 100.
    if (player.view != 0 || money <= 0 || prop->mainType != PvMobile::PropsInfo::Tai) return;
    ShowText(panel, "tipLabel", Velkor::Sprintf("台數+%d", int{prop->score}));
    NodeIn(panel, "ResultTipBg")->SetVisible(true);
    m_view.Write("GodItemText", Velkor::Sprintf("%s 贈 %d i幣", prop->propsName, prop->score * gp->taiValue));
    m_view.Show("GodItemBg");
}

void ResultLayer::PlayerResultShowMJ() {
    // `ShowResultMj` only adds sprites, so without this a second call would lay the tiles twice.
    m_tiles->RemoveAllChildren();
    for (const tagPLAYER_ori& player : Player) ShowResultMj(player);
}

void ResultLayer::ShowResultMj(const tagPLAYER_ori& player) {
    // `LayResultTiles` uses the view as an index without checking it, so a player without a valid
    // screen seat must be left out here.
    if (player.view >= 0 && player.view < kSeats) LayResultTiles(*m_tiles, player);
}

void ResultLayer::SetStreamBureau() {
    SetVisible(true);
    m_mask->ShowMaskLayer(true);
    m_drawnHand->SetVisible(true);
    if (Timeline* moves = m_drawnHand.GetTimeline()) moves->PlayFrames(0, 50, false);
    // The tag lets `CloseResult` cancel this call if the next round comes sooner.
    RunLater(*this, 3, {this, &ResultLayer::HintEffectCallBack}, kDrawnHandTag);
}

void ResultLayer::HintEffectCallBack() {
    SetVisible(false);
    m_drawnHand.HideAndRest();
    m_mask->ShowMaskLayer(false);
}

void ResultLayer::ShowOkButton() {
    m_view.Show("ok");
    Node& circle = m_view.Node("okCircle");
    circle.SetVisible(true);
    // Without this, a second call would add another endless rotation and the circle would turn
    // faster than once in three seconds.
    circle.StopAllActions();
    circle.RunAction(Forever(RotateBy(3, 360)));
}

void ResultLayer::HideOkButton() {
    m_view.Hide("ok");
    m_view.Hide("okCircle");
    m_view.Node("okCircle").StopAllActions();
    m_waiting.ShowAndPlay(true);
}

void ResultLayer::OnResultOk() {
    // The press is only recorded here. `CloseResult` clears the flag, so it has to be read before
    // that.
    m_ok = true;
    PlaySound(Res::Sound("sound_30.mp3"));
}

void ResultLayer::CloseResult() {
    m_ok = false;
    // Cancel the delayed call before doing its work directly. If it stayed pending, it would hide
    // the layer in the middle of whatever is shown next.
    StopActionByTag(kDrawnHandTag);
    HintEffectCallBack();
    m_root->SetVisible(false);
    for (const auto& panel : m_panels) {
        for (const char* name : kSeatParts) NodeIn(*panel, name)->SetVisible(false);
    }
    for (const char* name : {"m_taiTotal", "trippleDiceFrame", "GodItemBg", "Smallmark"}) m_view.Hide(name);
    m_tiles->RemoveAllChildren();
    HideOkButton();
    // `HideOkButton` has just started the waiting animation, so it has to be stopped after that
    // call, not before.
    m_waiting.HideAndRest();
}

}

/*
 * Shows how the four players ended the game, and finds out whether the local player goes on.
 * `InitOrderData` fills the slots, starts the celebration and, away from friends' tables, a
 * countdown. `FinalResultHandler` then offers a choice or announces that the player must leave.
 * The buttons and the end of the countdown lead to `ContinueGame` or `FinalResultOK`, which close
 * the clock and pass the choice on as an event. `ClearFinalResult` puts everything back for the
 * next result.
 */
#include "games/mahjong/views/results/FinalResultLayer.h"

#include "app/SoundController.h"
#include "app/settings/UserPreferences.h"
#include "core/text/Format.h"
#include "engine/pictures/Sprite.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/views/IndexButton.h"
#include "games/mahjong/views/Room.h"
#include "games/mahjong/views/Sender.h"
#include "games/mahjong/wire/MoveRecords.h"
#include "models/PokerServiceManager.h"
#include "models/StarAgent.h"
#include "models/offers/RatingPrizeModel.h"
#include "ui/Sounds.h"
#include "ui/layout/SceneNodes.h"
#include "ui/texts/TextFit.h"

namespace LumoMJ {

using namespace engine;
using PvMobile::WriteText;
namespace ui = PvMobile::ui;

namespace {

constexpr char kClock[] = "CountSec";
constexpr int kAnswerSeconds = 30, kLeaveSeconds = 10;
constexpr char kOwnerGone[] = "桌長已離開，回到大廳";
constexpr Rgb kOwnName{69, 32, 9};
constexpr int kNormalPose = 1, kLosingPose = 7, kWinningPose = 11;

const ui::Rows kLeaveButton{GameFile("Img/Play/MjFinalResult/"),
                            {{"leaveGame", ui::MenuItem, "FinalResultNoGoOn{1,2}.png", "", {}, {.offset = {208, -240}, .z = 200500}}}};

bool IsAmongFriends() { return PlayDataMgr::Instance()->getTableInfo().IsFriendsTable(); }
bool IsOwnerPresent() { return gp->ownerNotice != 0; }

// Uses full-width signs, and a full-width space for 0 so that the digits line up: -500 gives
// "－500". The absolute value is taken in 64 bits because the lowest `int` has no positive
// counterpart in 32.
std::string Signed(int amount) {
    return Velkor::Sprintf(amount > 0 ? "＋%d" : amount < 0 ? "－%d" : "　%d", std::abs(std::int64_t{amount}));
}

const char* WhyLeave(PlayOn verdict) {
    if (verdict == PlayOn::OverLimit) return "ｉ幣超過限制，即將離開牌局！";
    return verdict == PlayOn::UnderLimit ? "ｉ幣不足，即將離開牌局！！" : "離開回大廳！";
}

// The first reason that applies wins: a bankruptcy is named even if a player has also lost the
// connection.
const char* PlayOnQuestion() {
    if (gp->endKind == Mj::EndKind::Bankrupt) return "有玩家破產，繼續再來一局？";
    if (gp->endKind == Mj::EndKind::ShortOfMoney) return "有玩家財產不足，繼續再來一局？";
    return std::ranges::any_of(Player, &tagPLAYER_ori::lostLink) ? "有玩家斷線，繼續再來一局？" : "繼續再來一局？";
}

void Write(Node& panel, const char* name, const std::string& text, Rgb colour = kWhite) {
    Node* node = NodeIn(panel, name);
    WriteText(node, text);
    // The colour is set on each write because the slots are reused: a score that was yellow for a
    // winner has to turn white again for a loser.
    node->SetColour(colour);
}

/// Returns the panel's mark for its player, such as "bankrupt". The mark's node is named like the panels, but without a number.
Sprite* StateMark(Node& panel) { return NodeIn<Sprite>(panel, "hBPlayerState"); }

}

bool FinalResultLayer::Init() {
    m_root = &AddCentredScene(*this, GameFile("Csd/Play/MjFinalResult/MjFinalResult.csb"));
    NodeIn<Sprite>(*m_root, "BG")->SetPicture(Res::BACKGROUNDS[0]);
    for (int slot = 0; slot < kSeats; ++slot) BuildSlot(slot);
    BuildButtons();
    m_experience.Build(*m_root);
    // Has to come last, as it touches the slots, the buttons and the experience texts built above.
    ClearFinalResult();
    return true;
}

void FinalResultLayer::BuildSlot(int index) {
    Slot& slot = m_slots[index];
    slot.panel = NodeIn(*m_root, "hBPlayerState" + std::to_string(index));
    slot.money = Animated(*slot.panel, "ScoreLabel", GameFile("Csd/Play/MjFinalResult/MoneyAction.csb"));
    slot.role = Animated(*slot.panel, "RoleNode", GameFile("Csd/Play/MjFinalResult/PlayerFrame.csb"));
    slot.winIcon = Animated(*slot.panel, "WinIcon", GameFile("Csd/Play/MjFinalResult/WinIcon.csb"));
    // The sound hangs on a named frame of the animation, so it stays in step with the picture.
    // Without a timeline there is no sound.
    if (Timeline* moves = slot.winIcon.GetTimeline()) {
        moves->OnNamedFrame([](const std::string& name) {
            if (name == "OnPlaySound") PlaySound(Res::GUN_SOUND);
        });
    }
    m_photos.SetPlace(index, NodeIn<Sprite>(*slot.panel, "photo"));
}

void FinalResultLayer::BuildButtons() {
    m_view.Build(*m_root, kLeaveButton);
    m_view.OnClick("leaveGame", {this, &FinalResultLayer::FinalResultOK});
    m_view.Node("sec").SetLocalZ(200700);
    const engine::Slot onClick{this, &FinalResultLayer::OnClickMenu};
    m_continue = InitBtn(*m_root, "Continue", Continue, GameFile("Csd/Play/MjFinalResult/ContinueSec.csb"), onClick);
    m_acknowledge = InitBtn(*m_root, "ContinueNosec", Leave, GameFile("Csd/Play/MjFinalResult/Continue.csb"), onClick);
    for (const auto& button : {m_continue, m_acknowledge}) ShowStatesAsFrames(*button, {.disabled = 15});
}

void FinalResultLayer::OnExit() { EndTimer(kClock); }

// --- The players

void FinalResultLayer::InitOrderData(const std::vector<FinalResultOrder>& orders) {
    // A shorter list is dropped whole and leaves the layer as it was. From a longer one, only the
    // first `kSeats` entries are used.
    if (orders.size() < kSeats) return;
    const bool amongFriends = IsAmongFriends();
    // `Book` returns early if there is no career record or no experience condition, and would then
    // leave the numbers of the last game. Games among friends don't count towards the career.
    m_experience.Clear();
    if (!amongFriends) m_experience.Book();
    m_root->SetVisible(true);

    const std::span players(orders.data(), kSeats);
    for (const FinalResultOrder& order : players) {
        FillSlot(order, amongFriends);
        CheckRatingPrize(order);
    }
    // Gains of 300, 0, -100 and -200 celebrate the slot with 300. If nobody has gained, -1 means
    // no winner. On a tie, the first of the players is chosen.
    const auto top = std::ranges::max_element(players, {}, &FinalResultOrder::money);
    Celebrate(top->money > 0 ? top->slot : -1);
    // Friends may take as long as they like to answer, so their table gets no countdown here.
    if (!amongFriends) OpenClock(true, kAnswerSeconds);
    RequestPhoto();
}

void FinalResultLayer::FillSlot(const FinalResultOrder& order, bool amongFriends) {
    const tagPLAYER_ori& player = Player.at(order.playerIndex);
    const Slot& slot = m_slots.at(order.slot);
    Node& panel = *slot.panel;
    const bool isOwn = player.userId == GameID;
    if (isOwn) NodeIn<Sprite>(panel, "BG")->SetPicture(Res::FINAL_OWN_ROW);
    NodeIn(panel, "iconimages")->SetVisible(!amongFriends);
    Write(panel, "BNameLabel", ShownName(player.nickname), isOwn ? kOwnName : kWhite);
    PvMobile::ShrinkToWidth(*NodeIn(panel, "BNameLabel"), 0.9f * NodeIn(panel, "BG")->ContentSize().width);
    Write(panel, "BScoreLabel", Signed(order.money), order.money > 0 ? kYellow : kWhite);
    // The distance from the score's position to the right edge of the coin. A text centred there
    // can be twice as wide before it touches the coin: with the score at 100 and the coin ending
    // at 40, that is 120.
    const float besideCoin = slot.money->Position().x - NodeIn(panel, "iconimages")->BoundingBox().MaxX();
    PvMobile::ShrinkToWidth(*NodeIn(panel, "BScoreLabel"), 2 * besideCoin);
    Write(panel, "BContestScoreLabel", Signed(order.contestScore) + (order.bonus > 0 ? Velkor::Sprintf("(+%d)", order.bonus) : ""));
    NodeIn<Sprite>(panel, "BTitleSpritePoint")->SetPicture(TitlePicture(player.title));

    const PvMobile::StarAgent& stars = *PvMobile::StarAgent::Instance();
    const int clothes = PlayGetClothesNo(order.slot);
    // The figure's pose follows the sign of the money, and the same pose picks both its picture
    // and its offset, so the two must be changed together.
    const int pose = order.money > 0 ? kWinningPose : order.money < 0 ? kLosingPose : kNormalPose;
    Sprite* figure = NodeIn<Sprite>(panel, "BResultRole");
    figure->SetPicture(stars.getPacketFileName(clothes, pose, 1, 0));
    figure->SetPosition(stars.getRoleDiffByAction(clothes, pose, 0) + Vec2{0, 190});
    slot.role.ShowAndPlay();
}

/// Notes a large win, after which the player could be offered the prize for rating the app. Nothing shows the offer at present: see
/// `RatingPrizeModel`.
void FinalResultLayer::CheckRatingPrize(const FinalResultOrder& order) {
    const auto model = Pv2::PokerServiceManager::Instance()->GetRatingPrizeModel();
    if (!model || order.money <= 0 || Player[order.playerIndex].userId != GameID) return;
    // With a multiple of 5, a tai value of 20 and a base of 100, `stakes` is 100 and `fineWin`
    // 200. Whoever won the last hand must have gained more than 200, and anyone else more than
    // 300.
    const std::int64_t stakes = std::int64_t{model->winMultiple} * gp->taiValue, fineWin = gp->base + stakes;
    // `winnerMarker` is one higher than the player's index.
    const bool wonLastHand = gp->winnerMarker == order.playerIndex + 1;
    if (order.money <= (wonLastHand ? fineWin : fineWin + stakes)) return;
    if (!model->prizeInfo.IsOfferedAtPlayEnd()) return;
    model->ShowRatingPrizeForPlayEnd();
    m_hasRatingPrize = true;
}

void FinalResultLayer::Celebrate(int topSlot) {
    EnableButtons(false);
    RunLater(*this, 0.8f, {this, [this] { EnableButtons(true); }});
    if (topSlot >= 0) {
        RunLater(*this, 0.8f, {this, [this, topSlot] { m_slots[topSlot].winIcon.ShowAndPlay(); }});
        RunLater(*this, 1.6f, {this, &FinalResultLayer::ShowGains});
    }
    // A change of 0 gets the losing music too.
    const char* music = OwnPlayer().tableMoneyChange > 0 ? Res::WIN_MUSIC : Res::LOSE_MUSIC;
    RunLater(*this, 2, {this, [music] { PvMobile::PlayMusic(music); }});
}

void FinalResultLayer::ShowGains() {
    for (const tagPLAYER_ori& player : Player) {
        // More than one player can gain, so each of them is animated, not just the top one. The
        // slot is picked by view here but by `order.slot` in `FillSlot`, so the two numbers have
        // to agree.
        if (player.tableMoneyChange > 0) m_slots[player.view].money.Play();
    }
    PlaySound(Res::STOP_ROLL_SOUND);
}

void FinalResultLayer::SetPlayerState(int playerIndex, const std::string& picture) {
    // An index outside the seats is ignored, so callers may pass -1 for "no player".
    if (playerIndex < 0 || playerIndex >= kSeats) return;
    Sprite* mark = StateMark(*m_slots[Player[playerIndex].view].panel);
    mark->SetPicture(picture);
    mark->SetVisible(true);
}

// --- Playing on

void FinalResultLayer::FinalResultHandler() {
    const PvMobile::BasicThemeData room = CurrentRoom();
    // Among friends, only the presence of the table's owner decides. The player's money isn't
    // judged, and the music goes on because this returns before it is stopped.
    if (IsFriendsRoom(room) || IsAmongFriends()) return IsOwnerPresent() ? Ask("是否再玩一局？") : TellAndLeave(kOwnerGone);

    if (const PlayOn verdict = JudgePlayOn(OwnPlayer().money, room); verdict != PlayOn::May) {
        TellAndLeave(WhyLeave(verdict));
        // Nobody sees this countdown, but it still runs, so a player who doesn't touch the button
        // is taken to `FinalResultTimeOut`.
        OpenClock(false, kLeaveSeconds);
    } else if (!m_continue->IsVisible()) {
        Ask(PlayOnQuestion());
    }
    SoundController::Instance()->StopBackGroundMusic();
}

void FinalResultLayer::Ask(const std::string& question) {
    SetDepictionText(question);
    SetButtonVisible(true, true, false);
}

void FinalResultLayer::TellAndLeave(const std::string& text) {
    SetDepictionText(text);
    SetButtonVisible(false, false, true);
}

void FinalResultLayer::SetDepictionText(const std::string& text) { m_view.Write("BDepictionLabel", text); }

// The countdown follows the continue button, so whoever is only told to leave doesn't see it.
void FinalResultLayer::SetButtonVisible(bool leave, bool playOn, bool acknowledge) {
    m_view.Show("leaveGame", leave);
    m_continue->SetVisible(playOn);
    m_view.Show("sec", playOn);
    m_acknowledge->SetVisible(acknowledge);
}

void FinalResultLayer::EnableButtons(bool on) {
    for (const auto& button : {m_continue, m_acknowledge}) {
        button->SetEnabled(on);
        button->goToFrame(0);
    }
}

// The acknowledge button carries the index `Leave`, so it ends up in `FinalResultOK` like the
// leave button.
void FinalResultLayer::OnClickMenu(Object* sender) { ButtonIndex(sender) == Continue ? ContinueGame() : FinalResultOK(); }

void FinalResultLayer::ContinueGame() {
    // Checked again because the owner may have left since the question was asked. The player then
    // gets the notice with its single button, and no event is sent.
    if (IsAmongFriends() && !IsOwnerPresent()) return TellAndLeave(kOwnerGone);
    SetButtonVisible(false, false, false);
    CloseClock();
    Events::Send(PlayEvent::kFinalResultContinue);
}

void FinalResultLayer::FinalResultOK() {
    const auto rating = Pv2::PokerServiceManager::Instance()->GetRatingPrizeModel();
    // The offer needs a large win noted by `CheckRatingPrize` and a player who hasn't turned it
    // down before.
    if (m_hasRatingPrize && rating && !PvMobile::UserPreferences::Instance()->HasRejectCommentedApp()) {
        rating->ShowRatingPrizeForPlayEnd();
        rating->showNow = true;
        rating->AskHasRatingPrize();
    }
    // Leaving sends its answer from here before the lobby event. `ContinueGame` sends only its
    // event.
    SendOxMsgProtocol(false);
    SetButtonVisible(false, false, false);
    CloseClock();
    Events::Send(PlayEvent::kIsOkBackLobby);
}

void FinalResultLayer::SendOxMsgProtocol(bool playOn) {
    // Marks that an answer was given, since `stayAnswer` alone can't tell a refusal from no answer
    // yet.
    OwnPlayer().stayAnswered = true;
    OwnPlayer().stayAnswer = playOn;
    SendData({Mj::ClientCode::Continue, PvMobile::tagRequest{playOn}});
}

// --- The countdown

void FinalResultLayer::OpenClock(bool visible, int seconds) {
    // Removes the last number, which would otherwise stand there until the first tick a second
    // later.
    m_view.Write("sec", "");
    m_view.Show("sec", visible);
    m_seconds = seconds;
    Every(kClock, 1, {this, &FinalResultLayer::CountSec});
}

void FinalResultLayer::CountSec() {
    // From 30, the first tick writes "(29)" and the 30th "(0)". The next one ends the countdown,
    // so the player has a full second at 0.
    if (m_seconds > 0) return m_view.Write("sec", "(" + std::to_string(--m_seconds) + ")");
    // Stops the timer first, so that it can't tick on while `FinalResultTimeOut` waits for an
    // answer.
    CloseClock();
    FinalResultTimeOut();
}

void FinalResultLayer::CloseClock() {
    EndTimer(kClock);
    m_seconds = kAnswerSeconds;
    m_view.Write("sec", "");
}

void FinalResultLayer::FinalResultTimeOut() {
    SetButtonVisible(false, false, false);
    // Hands over the same two functions that the buttons call, so a late answer takes the same
    // path as a touch.
    AskAgainOrLeave({this, &FinalResultLayer::ContinueGame}, {this, &FinalResultLayer::FinalResultOK});
}

void FinalResultLayer::ClearFinalResult() {
    // An offer that wasn't used must not carry over to the next game.
    m_hasRatingPrize = false;
    StopAllActions();
    m_experience.Clear();
    m_root->SetVisible(false);
    for (const Slot& slot : m_slots) {
        StateMark(*slot.panel)->SetVisible(false);
        slot.money.Rest();
        slot.role.HideAndRest();
        slot.winIcon.HideAndRest();
    }
    SetDepictionText("");
    SetButtonVisible(false, false, false);
    CloseClock();
}

}

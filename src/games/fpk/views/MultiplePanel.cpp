/*
 * Lets the player guess the height, colour or suit of a card, and shows how the guess ends. A
 * click on a guess sends it to the server and changes the state from `Choosing` to `Waiting`. The
 * result turns the card up, and `ShowCardEnd` then offers what is possible: nothing after a loss,
 * taking or doubling again after a win, and only taking if the game has stopped. Doubling again
 * waits for a new history, which starts the next guess. `FPKLayer` passes the server's answers in
 * and goes on once the state is `Ended`.
 */
#include "games/fpk/views/MultiplePanel.h"

#include "engine/motion/Action.h"
#include "engine/tree/ClippingNode.h"
#include "engine/widgets/LookItem.h"
#include "games/fpk/room/Events.h"
#include "games/fpk/views/Assets.h"
#include "games/fpk/views/FPKCard.h"
#include "games/table/arcade/CornerButtons.h"
#include "games/table/arcade/Machine.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"

namespace FPK {

using namespace engine;
using PvMobile::DisplayFix;
namespace ui = PvMobile::ui;

namespace {

// Has to stand above `kRows`, which uses it: the constants of a file are constructed from top to
// bottom.
const std::string kFolder = GameFile("Double/");
// Shared by the card, the burst and the mark, so that the effects stay centred on the card.
constexpr Vec2 kCardPlace{0.5f, 0.552f};
constexpr ui::Look kPool{.colour = {239, 230, 230}, .outline = Rgb{21, 35, 77}},
    kMax{.colour = {91, 241, 255}, .outline = Rgb{34, 14, 137}},
    kCaption{.size = 32, .colour = {255, 255, 232}, .outline = Rgb{13, 50, 104}};

// The index is the `FPK_DU_CHOICE_TYPE` that is sent to the server, so the order must match that
// enum. The names must match the buttons in `kRows`.
constexpr const char* kChoices[FPK_DU_NONE] = {"big", "small", "red", "black", "spade", "heart", "diamond", "club"};

// clang-format off
const ui::Rows kRows{kFolder, {
    {"sign",       ui::Picture,  "FPK_Sig.png",             "",         {0.5f, 0.78f}},
    {"poolTitle",  ui::Text,     "比倍保險：",              "sign",     {0.37f, 0.71f}, kPool},
    {"pool",       ui::Text,     "0",                       "sign",     {0.77f, 0.71f}, kPool},
    {"maxTitle",   ui::Text,     "保險上限：",              "sign",     {0.37f, 0.26f}, kMax},
    {"poolMax",    ui::Text,     "0",                       "sign",     {0.77f, 0.26f}, kMax},

    {"twice",      ui::Mirrored, "FPK_DoubleBG.png",        "",         {0.83f, 0.54f}},
    {"x2",         ui::Picture,  "FPK_X2.png",              "twice",    {0.65f, 0.85f}},
    {"byHeight",   ui::Text,     "比大小",                  "twice",    {0.5f, 0.76f},  kCaption},
    {"big",        ui::MenuItem, "FPK_7UP{,_d,_dis}.png",   "twice",    {0.33f, 0.6f}},
    {"small",      ui::MenuItem, "FPK_7Down{,_d,_dis}.png", "twice",    {0.68f, 0.6f}},
    {"byColour",   ui::Text,     "選顏色",                  "twice",    {0.5f, 0.44f},  kCaption},
    {"black",      ui::MenuItem, "FPK_Black{,_d,_dis}.png", "twice",    {0.33f, 0.28f}},
    {"red",        ui::MenuItem, "FPK_Red{,_d,_dis}.png",   "twice",    {0.68f, 0.28f}},

    {"fourfold",   ui::Mirrored, "FPK_DoubleBG.png",          "",         {0.17f, 0.54f}},
    {"x4",         ui::Picture,  "FPK_X4.png",                "fourfold", {0.35f, 0.85f}},
    {"bySuit",     ui::Text,     "猜花色",                    "fourfold", {0.5f, 0.76f},  kCaption},
    {"spade",      ui::MenuItem, "FPK_Spades{,_d,_dis}.png",  "fourfold", {0.5f, 0.6f}},
    {"heart",      ui::MenuItem, "FPK_Heart{,_d,_dis}.png",   "fourfold", {0.69f, 0.44f}},
    {"diamond",    ui::MenuItem, "FPK_Diamond{,_d,_dis}.png", "fourfold", {0.31f, 0.44f}},
    {"club",       ui::MenuItem, "FPK_Club{,_d,_dis}.png",    "fourfold", {0.5f, 0.28f}},

    {"history",    ui::Picture,  "FPK_HistoryBg.png",       "",         {0.5f, 0.3125f}},
    {"leftSign",   ui::Picture,  "FPK_Sig_F.png",           "history",  {0.03f, 0.5f},  {.z = 1}},
    {"rightSign",  ui::Picture,  "FPK_Sig_F.png",           "history",  {0.97f, 0.5f},  {.z = 1}},
    {"burst",      ui::Picture,  "",                        "",         kCardPlace,     {.z = 1, .hidden = true}},
    {"mark",       ui::Picture,  "",                        "",         kCardPlace,     {.z = 1, .hidden = true}},
}};
// clang-format on

}

bool MultiplePanel::Init(CommandMgr* commandMgr) {
    m_commandMgr = commandMgr;
    m_view.Build(*this, kRows);
    for (std::uint8_t i = 0; i < FPK_DU_NONE; ++i)
        m_view.OnClick(kChoices[i], {this, [this, i] { OnClickDoubleUp(FPK_DU_CHOICE_TYPE{i}); }});
    Table::AddCornerButtons(m_view, *this,
                            {{"takePool", Table::Corner::kRedRight, "Str_Score.png", {this, &MultiplePanel::OnClickTake}},
                             {"doubleAgain", Table::Corner::kBlueLeft, "Str_Multiple.png", {this, &MultiplePanel::OnClickMultiple}}});
    // There is nothing to take or to double until a guess has been judged.
    EnableCorners(false, false);

    // Added after the pictures of `kRows`. The burst and the mark still cover the card, because
    // they have a z of 1.
    AddChild(m_card = Table::CardNode::CreateBack());
    m_card->SetPosition(DisplayFix::Percent(kCardPlace));
    // The rectangle reaches equally far to both sides of its origin, so the cards inside can be
    // placed around 0. Whatever sticks out is cut off.
    m_history = ClippingRectNode::Create({DisplayFix::Points(Vec2{-140, -44}), DisplayFix::Points(Size{280, 88})});
    m_history->SetPosition(DisplayFix::Center(&m_view.Node("history")));
    m_view.Node("history").AddChild(m_history);
    return true;
}

void MultiplePanel::SwitchAll(bool on) {
    for (const char* name : kChoices) m_view.MenuItem(name).SetEnabled(on);
}

void MultiplePanel::EnableCorners(bool take, bool again) {
    m_view.MenuItem("takePool").SetEnabled(take);
    m_view.MenuItem("doubleAgain").SetEnabled(again);
}

// --- The guess

void MultiplePanel::InitDoubleUp() {
    // Enables only the eight guesses. The corner buttons are switched separately, because they
    // belong to the time after a guess.
    SwitchAll(true);
    m_state = Choosing;
    PvMobile::PlayMusic(GameFile("Sound/Music/HalcyFPK_Music_Dup.mp3"));
}

// Comes before the first guess and again after each `OnClickMultiple`. It clears away the last
// guess, and its `InitDoubleUp` makes clicks count again.
void MultiplePanel::OnDoubleUpHistory(const FPK_DOUBLE_UP_HISTORY& history) {
    EnableCorners(false, false);
    SetWinUpPool(history.pool);
    InitDoubleUp();
    InitHsitoryCard(history.history);
}

void MultiplePanel::InitHsitoryCard(const Hand& history) {
    // The card may still be turning, or show the face of the last guess. Stopping it also drops a
    // pending call of `ShowCardEnd`.
    m_card->StopAllActions();
    m_card->SetTurn(1, 1);
    m_card->ShowBack();
    m_card->SetScale(FPKCard::kBackScale);
    m_view.Hide("mark");
    m_view.Hide("burst");

    m_history->RemoveAllChildren();
    const float step = 0.175f * m_view.Node("history").ContentSize().width;
    for (int i = 0; i < kHandSize; ++i) {
        const auto face = FPKCard::TransCard(history[i]);
        Node* card = face ? Table::CardNode::Create(*face) : Table::CardNode::CreateBack();
        card->SetScale(0.4f);
        // Puts the third card in the middle. The outer ones are two steps away, which is 0.35 of
        // the width of the background.
        card->SetPosition(static_cast<float>(i - 2) * step, 0);
        m_history->AddChild(card);
    }
}

void MultiplePanel::OnClickDoubleUp(FPK_DU_CHOICE_TYPE choice) {
    // Allows one guess per history: the first click leaves `Choosing`, and further clicks do
    // nothing.
    if (m_state != Choosing) return;
    m_state = Waiting;
    SwitchAll(false);
    EnableCorners(false, false);
    m_view.MenuItem(kChoices[choice]).SetEnabled(true);  // so that the chosen button stays bright
    PvMobile::PlayClick();
    m_commandMgr->RequestDoubleUpChoice(choice);
}

// --- The card

void MultiplePanel::OnDoubleUpResult(const FPK_DOUBLE_UP_RESULT& result) {
    // Kept for `ShowCardEnd`, which only runs when the card has been turned and seen for half a
    // second.
    m_result = result;
    m_state = Turning;
    PlayTurnSound();
    const auto face = FPKCard::TransCard(result.card);
    m_card->StopAllActions();
    m_card->RunAction(Sequence(
        {face ? m_card->TurnUp(*face, 0.2f, FPKCard::kFaceScale) : nullptr, Delay(0.5f), Call({this, &MultiplePanel::ShowCardEnd})}));
}

void MultiplePanel::ShowCardEnd() {
    // Only a loss ends the panel by itself. After the other results, the state stays `Turning`
    // until the player clicks a corner button, so `FPKLayer` keeps waiting.
    switch (m_result.result) {
        case DoubleUp::Lost:
            ShowEffect(false);
            SetWinUpPool(m_result.pool);
            End();
            return PlayOwnSound("HalcyFPK_Sound_DupLose.mp3");
        case DoubleUp::Won:
            ShowEffect(true);
            EnableCorners(true, true);
            PlayOwnSound("HalcyFPK_Sound_DupWin.mp3");
            return PlayOwnSound("Voice/Halcy5PK_Voice_DupWin.mp3");
        case DoubleUp::Stopped:
            SetWinUpPool(m_result.pool);
            return EnableCorners(true, false);
    }
}

void MultiplePanel::ShowEffect(bool isWin) {
    // The same two pictures serve every guess, so whatever the last animation left behind is
    // reset. They start transparent, because both fade in.
    const auto prepare = [this](const char* name, const std::string& picture, float scale) -> Node& {
        Sprite& sprite = m_view.Picture(name);
        sprite.StopAllActions();
        sprite.SetPicture(picture);
        sprite.SetVisible(true);
        sprite.SetOpacity(0);
        sprite.SetScale(scale);
        return sprite;
    };
    const std::string name = kFolder + (isWin ? "Double_O" : "Double_X");
    // The burst grows and is gone after 1.1 s. The mark shrinks to its normal size and stays until
    // `InitHsitoryCard` hides it.
    prepare("burst", name + "2.png", 1)
        .RunAction(Sequence({Delay(0.1f), Together({FadeIn(0.5f), ElasticOut(ScaleTo(0.5f, 1.6f))}), FadeOut(0.5f)}));
    prepare("mark", name + ".png", 1.6f).RunAction(Together({FadeIn(0.5f), ElasticOut(ScaleTo(0.5f, 1))}));
}

// --- After the guess

void MultiplePanel::OnClickMultiple() {
    EnableCorners(false, false);
    // The guesses look available again at once, but `OnClickDoubleUp` ignores them in the state
    // `Waiting`, until the new history has arrived.
    SwitchAll(true);
    m_commandMgr->RequestDoubleUp();
    m_state = Waiting;
    PvMobile::PlayClick();
}

void MultiplePanel::OnClickTake() {
    End();
    PvMobile::PlayClick();
    // Tells the room about the take by an event, and sends no command itself. The state `Ended`
    // lets `AwaitDoubleUpEnd` move the game on.
    Events::Send(RoomEvent::kTakeMoney);
}

// Used after a loss and for taking the pool. It disables every button first, so that no further
// request can follow from a click.
void MultiplePanel::End() {
    SwitchAll(false);
    EnableCorners(false, false);
    m_state = Ended;
}

}

/*
 * Builds the slot machine from two tables of widgets and shows on it whatever the caller hands
 * over: amounts, bet, rounds, diamonds, the reels' symbols and effects. Init has to come first,
 * because the display methods find their nodes by the names in those tables. A spin is StartReels,
 * then StopReels with the result, then polling AreReelsStopped, since the reels roll on for a
 * while after StopReels returns. Only one effect exists at a time, in m_effect, so WriteOnEffect
 * writes on the one that PlayEffect started last, until RemoveEffect takes it away.
 */
#include "lobby/slot/SlotMachine.h"

#include <algorithm>

#include "core/Random.h"
#include "core/text/Format.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/scenes/Timeline.h"
#include "engine/widgets/LookItem.h"
#include "lobby/slot/SlotRollSprite.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/AnimationCreater.h"
#include "ui/motion/AnimationSpriteFrames.h"
#include "ui/texts/RollNumber.h"
#include "ui/texts/TextFit.h"

namespace PvMobile {
namespace {

using namespace engine;

constexpr char kJackPotFont[] = "CommonResource/BMFont/PvMobileJP.fnt";
constexpr char kRodFrames[] = "Pull_Rod%02d.png";
// In world coordinates: x from 890 to 1030 and y from 240 to 520. IsTouchedPullRod compares the
// touch with it directly, so it has to be changed by hand if the rod's row in kMachine moves.
constexpr Rect kRodArea{890, 240, 140, 280};
constexpr float kReelDistance = 180, kLateStop = 1.5f, kPurseWidth = 140;
constexpr float kBarStep = 72;
constexpr Rgb kGold{255, 217, 102};

struct EffectRow {
    const char* scene;
    const char* sound;
    Vec2 place;
};

// clang-format off
constexpr EffectRow kEffects[] = {  // by Effect
    {"CommonResource/SlotEffect/SlotJP.csb",      "CommonResource/SlotEffect/SlotJP.mp3",      {0.475f, 0.5f}},
    {"CommonResource/SlotEffect/SlotGetBox.csb",  "CommonResource/SlotEffect/SlotGetBox.mp3",  {0.5f, 0.5f}},
    {"CommonResource/SlotEffect/SlotOpenBox.csb", "CommonResource/SlotEffect/SlotOpenBox.mp3", {0.5f, 0.5f}},
    {"CommonResource/SlotEffect/SlotScore.csb",   "CommonResource/Sound/Slot/SlotWin.mp3",     {0.5f, 0.6f}},
};

// The names are the keys for the later lookups, here and in OnClick, so a renamed row needs its
// lookups renamed too. The fourth column is the parent's name, and a parent stands above its
// children; empty means the machine itself. Braces list the endings of a button's pictures.
const ui::Rows kMachine{"CommonResource/Slot/", {
    {"",            ui::Picture,  "Slot_Bg.png",                     "", ui::kCentre},
    {"cabinet",     ui::Picture,  "Spin_Background.png",             "", {0.5f, 0.585f}},
    {"jackPot",     ui::Picture,  "Slot_JG_Number.png",              "cabinet", {0.5f, 0.84f}},
    {"reels",       ui::Node,     "",                                "cabinet", {0.5f, 0.45f}, {.z = 1}},
    {"message",     ui::Text,     "",                                "cabinet", {0.5f, 0.12f}, {.size = 32, .colour = kGold}},
    {"bar",         ui::Node,     "",                                "", {0.14f, 0.56f}, {.box = {120, 340}}},
    {"",            ui::Picture,  "Slot_Bar_Bg.png",                 "bar", ui::kCentre},
    {"",            ui::Picture,  "Slot_Bar_Box.png",                "bar", {0.5f, 0.83f}},
    {"rod",         ui::Node,     "",                                "", {0.845f, 0.594f}},
    {"rodTip",      ui::Picture,  "SlotRodTip.png",                  "", {0.935f, 0.7f}},
    {"betSmall",    ui::MenuItem, "Bet_Button_Left{,,_Disable}.png",  "", {0.12f, 0.145f}},
    {"betBig",      ui::MenuItem, "Bet_Button_Right{,,_Disable}.png", "", {0.26f, 0.145f}},
    {"multiple1",   ui::Picture,  "SlotMultiply1.png",               "", {0.495f, 0.165f}, {.hidden = true}},
    {"multiple2",   ui::Picture,  "SlotMultiply2.png",               "", {0.495f, 0.165f}, {.hidden = true}},
    {"rounds",      ui::Node,     "",                                "", {0.665f, 0.145f}, {.box = {170, 116}}},
    {"",            ui::Picture,  "Round_Bg.png",                    "rounds", ui::kCentre},
    {"",            ui::Text,     "自動玩",                          "rounds", {0.3f, 0.74f}, {.size = 24}},
    {"roundCount",  ui::Text,     "0",                               "rounds", {0.3f, 0.34f}, {.size = 40, .colour = kGold}},
    {"endless",     ui::Text,     "∞",                               "rounds", {0.3f, 0.34f}, {.size = 48, .colour = kGold, .hidden = true}},
    {"moreRounds",  ui::MenuItem, "Round_Button_Top_{Normal,Selected}.png",    "rounds", {0.77f, 0.74f}},
    {"fewerRounds", ui::MenuItem, "Round_Button_Bottom_{Normal,Selected}.png", "rounds", {0.77f, 0.26f}},
    {"spin",        ui::MenuItem, "Spin_Button{,_Down,_Down}.png",   "", {0.875f, 0.145f}},
    {"slotAwards",  ui::MenuItem, "Slot_Reward_Icon_{Normal,Push}.png", "", {0.955f, 0.925f}},
}};
const ui::Rows kEdge{"CommonResource/", {
    {"slotBack",     ui::MenuItem, "CommonUI/CommonUI_Back_{Normal,Selected}.png",            "", {0.045f, 0.925f}},
    {"slotActivity", ui::MenuItem, "Activity/IMG_PLAY_COMMON_BTN_ACTIVITY_{NORMAL,PUSH}.png", "", {0.88f, 0.925f}, {.hidden = true}},
    {"slotRank",     ui::MenuItem, "PokerRanking/RankButton_{Normal,Light}.png",              "", {0.88f, 0.925f}, {.scale = 0.86f, .hidden = true}},
    {"coinPanel",    ui::Picture,  "CommonUI/UserInfo/CommonUI_Property_Background.png",      "", {0.157f, 0.957f}, {.scale = 0.86f}},
    {"",             ui::Picture,  "CommonUI/UserInfo/CommonUI_User_Coin.png",                "coinPanel",    {0.1f, 0.5f}},
    {"coins",        ui::Text,     "",                                                        "coinPanel",    {0.93f, 0.5f}, {.anchor = ui::kRight, .size = 26, .colour = kGold}},
    {"diamondPanel", ui::Picture,  "CommonUI/UserInfo/CommonUI_Property_Background.png",      "", {0.157f, 0.891f}, {.scale = 0.86f}},
    {"",             ui::Picture,  "CommonUI/UserInfo/CommonUI_User_Diamond.png",             "diamondPanel", {0.1f, 0.5f}},
    {"diamonds",     ui::Text,     "",                                                        "diamondPanel", {0.93f, 0.5f}, {.anchor = ui::kRight, .size = 26}},
}};
// clang-format on

/// Returns the index of the reel whose stop is delayed, or the number of reels if none is.
std::size_t LateReel(const SlotMachine::Symbols& symbols) {
    const auto equals = [&](std::size_t reel) { return std::ranges::count(symbols, symbols[reel]); };
    if (equals(0) == Pv2::kSlotReels) return Velkor::GenRandomUint(0, Pv2::kSlotReels);
    // With exactly one pair, the odd reel is the late one. {7, 4, 4} gives the counts 1, 2, 2 and
    // returns 0; {4, 4, 7} returns 2, because the modulo makes reel 0 the neighbour of the last
    // reel. Three different symbols match nowhere, and the result is the number of reels.
    for (std::size_t reel = 0; reel < symbols.size(); ++reel) {
        if (equals(reel) == 1 && equals((reel + 1) % symbols.size()) == 2) return reel;
    }
    return symbols.size();
}

}

SlotMachine::SlotMachine() = default;
SlotMachine::~SlotMachine() = default;

bool SlotMachine::Init(bool showsDiamonds) {
    SetContentSize(Screen::VisibleSize());
    m_view.Build(*this, kMachine);
    m_view.Build(*this, kEdge);
    m_view.Show("diamondPanel", showsDiamonds);
    CreateDiamondBar();

    for (std::size_t i = 0; i < m_reels.size(); ++i) {
        // For i = 0, 1, 2 this gives -180, 0 and 180, so the reels are centred if there are three
        // of them; another number of reels needs another formula.
        const Vec2 place{(static_cast<float>(i) - 1) * kReelDistance, 0};
        m_view.Build(*this, {kMachine.folder, {{"", ui::Picture, "Slot_Reel_Bg.png", "reels", {}, {.offset = place}}}});
        m_reels[i] = SlotRollSprite::create();
        m_reels[i]->SetPosition(DisplayFix::Points(place));
        m_view.Node("reels").AddChild(m_reels[i]);
    }

    m_jackPot = RollNumber::Create();
    m_jackPot->Init(kJackPotFont, "0", AlignX::Centre);
    m_jackPot->SetScale(0.75f);
    m_jackPot->SetPosition(DisplayFix::Percent(&m_view.Node("jackPot"), {0.62f, 0.5f}));
    m_view.Node("jackPot").AddChild(m_jackPot);

    m_rod = AnimationSpriteFrames::Create();
    m_rod->LoadSpriteFramesWithFile("CommonResource/Slot/PullRod/Pull_Rod.plist", "CommonResource/Slot/PullRod/Pull_Rod.png");
    m_rod->AddSpriteFrames(kRodFrames, 1, 1);
    m_rod->PlayAnimation(AnimationSpriteFrames::PLAY_AT_ONCE, 30, ui::kCentre, {}, 0, false, 0, false);
    m_view.Node("rod").AddChild(m_rod);
    return true;
}

// Fills m_bar with one block of kSlotDiamonds pictures after the other, both on the same places:
// entries i and i + kSlotDiamonds lie on top of each other. AnimeBarScale relies on this order.
void SlotMachine::CreateDiamondBar() {
    for (const char* picture : {"SlotLight01.png", "SlotLight02.png"}) {
        for (std::uint32_t i = 0; i < Pv2::kSlotDiamonds; ++i) {
            const Vec2 offset{0, kBarStep * static_cast<float>(i)};
            m_view.Build(*this, {kMachine.folder, {{"mark", ui::Picture, picture, "bar", {0.5f, 0.15f}, {.offset = offset}}}});
            m_bar.emplace_back(&m_view.Node("mark"));
        }
    }
    AnimeBarScale(0);
}

// --- Touches

bool SlotMachine::IsTouchedPullRod(Vec2 world) { return kRodArea.Contains(world); }

// The touch areas of "moreRounds" and "fewerRounds" are larger than the buttons, but only a little on the sides that face each other.
bool SlotMachine::IsNear(std::string_view name, Vec2 world, bool isTop) {
    constexpr float kBeside = 40, kInner = 10, kOuter = 80;
    const Node& button = m_view.Node(name);
    const Rect box = button.BoundingBox();
    const Rect area{box.origin.x - kBeside, box.origin.y - (isTop ? kInner : kOuter), box.size.width + 2 * kBeside,
                    box.size.height + kInner + kOuter};
    return area.Contains(button.Parent()->WorldToNode(world));
}

// --- Displays

void SlotMachine::ShowMoney(int coins, int diamonds) {
    for (const auto& [name, amount] : {std::pair("coins", coins), std::pair("diamonds", diamonds)}) {
        m_view.Write(name, std::to_string(amount));
        ShrinkToWidth(m_view.Node(name), Screen::Points(kPurseWidth));
    }
}

void SlotMachine::ShowMessage(const std::string& text) {
    m_view.Write("message", text);
    ShrinkToWidth(m_view.Node("message"), m_view.Node("cabinet").ContentSize().width * 0.9f);
}

void SlotMachine::ShowMode(Pv2::PokerSlotMode mode) {
    m_view.MenuItem("betSmall").SetEnabled(mode != Pv2::PokerSlotMode::Small);
    m_view.MenuItem("betBig").SetEnabled(mode != Pv2::PokerSlotMode::Big);
}

// "endless" and "roundCount" share one place, so exactly one of them is visible: -1 shows the
// endless sign, 0 and above the number.
void SlotMachine::ShowRounds(int rounds) {
    m_view.Show("endless", rounds < 0);
    m_view.Show("roundCount", rounds >= 0);
    m_view.Write("roundCount", std::to_string(rounds));
}

void SlotMachine::ShowActivityButton(bool show) {
    m_view.Show("slotActivity", show);
    // The rank button's place depends on whether the activity button is visible, so it is placed
    // again with its own visibility unchanged.
    ShowRankButton(m_view.Node("slotRank").IsVisible());
}

void SlotMachine::ShowRankButton(bool show) {
    const Node& activity = m_view.Node("slotActivity");
    // With the activity button 100 wide at x = 1000, the rank button goes to 882; with it hidden,
    // to 1000.
    m_view.Node("slotRank").SetX(activity.Position().x - (activity.IsVisible() ? activity.ContentSize().width * 1.18f : 0));
    m_view.Show("slotRank", show);
}

void SlotMachine::AnimeBarScale(std::uint32_t diamonds) {
    if (diamonds > Pv2::kSlotDiamonds) return Log(Velkor::Sprintf("SlotLayer::AnimeBarScale BoxAmount Error:%d", diamonds));
    // A window of kSlotDiamonds entries slides over both blocks, so each place shows either its
    // empty or its full picture. With three places and one diamond, entries 1, 2 and 3 are
    // visible: the two upper places empty, the lowest full.
    for (std::size_t i = 0; i < m_bar.size(); ++i) m_bar[i]->SetVisible(diamonds <= i && i < diamonds + Pv2::kSlotDiamonds);
}

void SlotMachine::SetMultipleLight(bool on) {
    for (const auto& [name, delay] : {std::pair("multiple1", 0.0f), std::pair("multiple2", 0.5f)}) {
        Node& light = m_view.Node(name);
        // Stopping comes first: a blink cut off halfway could leave the light hidden, and a second
        // call with true would run two blinks at once.
        light.StopAllActions();
        light.SetVisible(on);
        // The second light starts half a second after the first, so the two alternate. An endless
        // blink never finishes as a step of a sequence, so a call starts it as an action of its
        // own.
        if (on) light.RunAction(Sequence({Delay(delay), Call([](Node* node) { node->RunAction(Forever(Blink(1, 1))); })}));
    }
}

// --- A spin

void SlotMachine::PullRod() {
    m_rod->ClearSpriteFrames();
    m_rod->AddSpriteFrames(kRodFrames, 1, 10);
    // The way back skips frames, so the rod returns faster than it went down, and it ends on frame
    // 1, its position at rest.
    for (const int frame : {9, 8, 6, 4, 1}) m_rod->AddSpriteFrames(kRodFrames, frame, frame);
    m_rod->PlayAnimation(AnimationSpriteFrames::PLAY_AT_ONCE, 30, ui::kCentre, {}, 0, false, 0, false);
    m_view.Hide("rodTip");
}

void SlotMachine::StartReels() {
    PullRod();
    // Each reel gets its own step of 0.1 to at most 0.15 seconds, so that they don't all roll in
    // time with each other; a random 3 gives 0.13.
    for (const auto& reel : m_reels) reel->Run(0.1f + static_cast<float>(Velkor::GenRandomUint(0, 5)) * 0.01f);
    m_view.MenuItem("spin").SetEnabled(false);
}

void SlotMachine::StopReels(const Symbols& symbols) {
    const std::size_t late = LateReel(symbols);
    for (std::size_t i = 0; i < m_reels.size(); ++i) {
        SlotRollSprite* reel = m_reels[i];
        // Until the delayed call sets its symbol, the late reel has no target and rolls on. The
        // delay runs on the reel itself, so SlotRollSprite::Run cancels it if a new spin starts
        // before it is over.
        if (i == late)
            reel->RunAction(Sequence({Delay(kLateStop), Call([reel, symbol = symbols[i]] { reel->AnchorSymbol(symbol); })}));
        else
            reel->AnchorSymbol(symbols[i]);
    }
    m_view.MenuItem("spin").SetEnabled(true);
}

bool SlotMachine::AreReelsStopped() const {
    return std::ranges::all_of(m_reels, [](const auto& reel) { return reel->IsStopped(); });
}

// --- Effects

void SlotMachine::PlayEffect(Effect effect) {
    RemoveEffect();
    const EffectRow& row = kEffects[static_cast<int>(effect)];
    PlaySound(row.sound);
    m_effect = MossCreater::GetMossView(row.scene);
    // The sound has already started, so a scene that can't be loaded still gives an audible
    // effect; m_effect stays null and WriteOnEffect does nothing.
    if (!m_effect) return;
    m_effect->SetAnchor(ui::kCentre);
    m_effect->SetPosition(DisplayFix::Percent(this, row.place));
    AddChild(m_effect, 1, "slotEffect");
    if (Node* ground = m_effect->Find("BG")) ground->SetVisible(false);
    Timeline* timeline = Timeline::Create(row.scene);
    if (!timeline) return;
    m_effect->RunAction(timeline);
    if (effect == Effect::JackPot) timeline->OnNamedFrame([] { Log("END!!!!!!!"); });
    timeline->PlayFrom(0, false);
}

void SlotMachine::WriteOnEffect(std::uint32_t amount) {
    if (!m_effect) return;
    Node* text = ui::Make({"jackPotWon", ui::BitmapText, std::to_string(amount), "", {}, {.anchor = ui::kBottom, .font = kJackPotFont}});
    text->SetPosition(DisplayFix::Points(Vec2{20, 100}));
    m_effect->AddChild(text);
}

void SlotMachine::RemoveEffect() {
    // The member is cleared before the node leaves the tree; the reference taken from it keeps the
    // node alive until RemoveFromParent has returned.
    if (m_effect) std::exchange(m_effect, nullptr)->RemoveFromParent();
}

}

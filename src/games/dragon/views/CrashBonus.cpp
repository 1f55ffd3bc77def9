/*
 * Shows the cards collected from crashes on a strip, and the award when the collection is
 * complete. ShowCrashBounsEffect starts a chain of states that MainLoop steps through: the dealt
 * card flies out, a copy flies into its slot, and with an award the box opens over a darkened
 * table. The player data and the award must be set before the effect starts, as they decide which
 * card flies and whether the box follows. The owner then asks IsFinish until it returns true.
 */
#include "games/dragon/views/CrashBonus.h"

#include <algorithm>

#include "core/text/Format.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Particles.h"
#include "games/dragon/rules/Rules.h"
#include "games/dragon/views/Assets.h"
#include "games/table/views/Idioms.h"
#include "games/table/views/Sounds.h"
#include "ui/layers/MaskLayer.h"
#include "ui/layout/DisplayFix.h"

namespace DragonShoot {

using namespace engine;
using PvMobile::DisplayFix;
namespace ui = PvMobile::ui;

namespace {

const std::string kFolder = GameFile("CrashBonus/");
constexpr char kSmallFont[] = "CommonResource/BMFont/PvMobileSmallNumber.fnt",
               kBigFont[] = "CommonResource/BMFont/PvMobileBiggerNumber.fnt";
constexpr Vec2 kBoxPlace{0.5f, 3.35f}, kHandTypePlace{0.5f, 2.1f}, kBasePlace{0.315f, 1.425f};
constexpr int kMaskZ = 300, kBurstFrames = 6;

// clang-format off
const ui::Rows kStrip{kFolder, {
    {"crashStrip", ui::Picture,    "CrashBonus_BG.png",            "",           {0.015f, 0.245f}, {.anchor = ui::kLeftBottom}},
    {"smallBox",   ui::Picture,    "CrashBonus_BoxClose.png",      "crashStrip", {0.51f, 0.65f}},
    {"crashPlate", ui::Picture,    "CrashBonus_MoneyBG.png",       "crashStrip", {0.51f, 1.025f},  {.hidden = true}},
    {"crashMoney", ui::BitmapText, "",                             "crashPlate", ui::kCentre,      {.font = kSmallFont, .scale = 0.9f}},
    {"lowerLight", ui::Picture,    "CrashBonus_BoxLight_Down.png", "crashStrip", kBoxPlace,        {.hidden = true}},
    {"upperLight", ui::Picture,    "CrashBonus_BoxLight_Up.png",   "lowerLight", ui::kCentre},
    {"openBox",    ui::Picture,    "CrashBonus_BoxOpen.png",       "crashStrip", kBoxPlace,        {.z = 1, .hidden = true}},
}};
// These rows are built into the mask, so hiding the mask hides the whole award.
const ui::Rows kAward{kFolder, {
    {"award",      ui::Mirrored,   "CrashBonus_AwardBG.png",       "",           {0.5f, 0.225f}},
    {"awardBack",  ui::Fill,       "",                             "award",      {0.5f, 1.7f},     {.colour = {22, 18, 48}, .box = {464, 250}, .z = -2}},
    {"awardTitle", ui::Text,       "龍柱寶盒獎金",                 "award",      {0.5f, 0.27f},    {.size = 34}},
    {"awardMoney", ui::BitmapText, "",                             "award",      {0.5f, 0.725f},   {.font = kBigFont, .scale = 1.3f}},
    {"handType",   ui::Picture,    "",                             "award",      kHandTypePlace},
    {"basePlate",  ui::Picture,    "CrashBonus_MoneyBG.png",       "award",      kBasePlace,       {.scale = 1.5f}},
    {"baseMoney",  ui::BitmapText, "",                             "basePlate",  {0.5f, 0.525f},   {.font = kSmallFont}},
    {"multiple",   ui::Text,       "",                             "basePlate",  {0.95f, 0.525f},  {.anchor = ui::kLeft, .size = 32, .shadow = kBlack}},
}};
// clang-format on

Sprite* MakeCard(CardData card) {
    // A card outside the deck gives an empty sprite instead of null, so callers can scale and
    // place the result without a test.
    const auto face = FaceOf(card);
    return face ? Sprite::Create(face->SmallPicture()) : Sprite::Create();
}

// The node starts beside its final place, to the right for a positive distance and to the left for
// a negative one, and bounces in.
void SlideIn(Node& node, Vec2 place, float from) {
    const Vec2 home = DisplayFix::Percent(node.Parent(), place);
    node.SetPosition(home + Vec2{from, 0});
    node.RunAction(BounceIn(MoveTo(0.35f, home)));
}

}

// clang-format off
const Table::StateRow<CrashBonus> CrashBonus::kStates[] = {
    {},
    {"STATE_CRASH",          &CrashBonus::FlyOutCard},
    {"STATE_CRASH_SHOW",     nullptr,                           &CrashBonus::AwaitCard},
    {"STATE_CRASH_COMPLETE"},
    {"STATE_AWARD",          &CrashBonus::OpenCrashBonusBox,    &CrashBonus::AwaitBox},
    {"STATE_AWARD_RESLT",    &CrashBonus::ShowCrashBonusResult, &CrashBonus::AwaitResult},
    {"STATE_AWARD_COMPLETE", &CrashBonus::Reset},
};
// clang-format on

CrashBonus::CrashBonus() = default;
CrashBonus::~CrashBonus() = default;

// The strip and the mask become children of the host, not of this object. The mask lies above the
// strip until ShowCrashBonusResult raises the strip.
bool CrashBonus::Init(Node* host) {
    m_view.Build(*host, kStrip);
    Node& strip = m_view.Node("crashStrip");
    for (std::size_t i = 0; i < kBoxSlots; ++i) {
        m_slots[i] = ui::Make({"lockedSlot", ui::Picture, "CrashBonus_LockedCard.png", "", {}, {.scale = 0.95f}}, kFolder);
        // The slots are spread evenly around the middle of the strip: slot 0 is at 0.155, slot 1
        // at 0.3275 and slot 2 at 0.5.
        m_slots[i]->SetPosition(DisplayFix::Percent(&strip, {0.155f + 0.1725f * static_cast<float>(i), 0.245f}));
        strip.AddChild(m_slots[i]);
    }

    m_mask = MaskLayer::CreateMaskLayer({0, 0, 0, 130});
    m_mask->SetVisible(false);
    host->AddChild(m_mask, kMaskZ);
    m_view.Build(*m_mask, kAward);

    m_coins = Particles::Create("Lua/CrossCommonResource/CoinBurst3.plist");
    m_coins->SetScale(0.35f);
    m_coins->Set().speed.value *= 2.75f;
    m_coins->Set().gravity = m_coins->Set().gravity * 3;
    const Node& box = m_view.Node("openBox");
    // The coins share the strip as parent with the open box, so the box's position can be used
    // directly. Their z of 2 puts them in front of the box, which has 1.
    m_coins->SetPosition(box.Position() + Vec2{0, box.ContentSize().height / 2.75f});
    // The coins stay stopped and hidden until ShowCrashBonusResult restarts them.
    m_coins->Stop();
    m_coins->SetVisible(false);
    strip.AddChild(m_coins, 2);
    return true;
}

// --- The strip

void CrashBonus::InitCardList(const BonusPlayerData& data) {
    // The data is stored first because AddCard reads the money from it. Empty data leaves just the
    // locked slots and hides the plate with the money, which is how Reset clears the strip.
    m_playerData = data;
    RemoveCards();
    for (const BonusCard& card : data.cards) AddCard(card);
    SetCrashMoney(data.money);
}

void CrashBonus::AddCard(const BonusCard& card) {
    Strong<Node>& shown = m_cards[card.slot];
    // A slot holds one card, so an earlier one is taken off the strip before its pointer is
    // replaced.
    if (shown) shown->RemoveFromParent();
    shown = MakeCard(card.card);
    shown->SetScale(0.71f);
    shown->SetPosition(m_slots[card.slot]->Position());
    m_slots[card.slot]->SetVisible(false);
    m_view.Node("crashStrip").AddChild(shown, 0, "crashCard");
    // The money is written when the card is added, so during the effect it changes as the card
    // lands and not when the data arrives.
    SetCrashMoney(m_playerData.money);
}

// The locked slots were only hidden under their cards, so they are shown again and not made anew.
void CrashBonus::RemoveCards() {
    for (Strong<Node>& card : m_cards) Table::Remove(card);
    for (const auto& slot : m_slots) slot->SetVisible(true);
}

void CrashBonus::SetCrashMoney(std::uint32_t money) {
    m_view.Show("crashPlate", money != 0);
    // Five digits at least, so 340 is shown as 00340.
    m_view.Write("crashMoney", Velkor::Sprintf("%05d", money));
}

// --- A post hit

bool CrashBonus::HasNewCard() const { return !m_award.cards.empty() || (!m_playerData.cards.empty() && !m_cards[GetLastCrashCard().slot]); }

// The dealt card must stay alive while it flies out, because the second half of the effect is
// called from its own actions.
void CrashBonus::ShowCrashBounsEffect(Node& dealtCard) {
    m_dealtCard = &dealtCard;
    m_state = STATE_CRASH;
}

void CrashBonus::MainLoop() { Table::StepStates(*this, m_state, kStates, " ======= CrashBonus::%s ======= "); }

// Returns true once per effect, because it resets the state. The owner must act on that first
// answer, as the next call returns false.
bool CrashBonus::IsFinish() {
    if (m_state != STATE_CRASH_COMPLETE && m_state != STATE_AWARD_COMPLETE) return false;
    m_state = STATE_NONE;
    return true;
}

void CrashBonus::FlyOutCard() {
    // The pointer is given up as soon as the actions have been started, so it doesn't outlive the
    // card.
    std::exchange(m_dealtCard, nullptr)
        ->RunAction(Sequence({Delay(0.3f), Table::Sound(Table::CommonSound("SoundFlyCard.mp3")),
                              Together({FadeTo(0.1f, 100), MoveBy(0.1f, {0, 200}), ScaleTo(0.1f, 0.1f, 1)}),
                              Together({FadeTo(0.1f, 0), ScaleTo(0.1f, 0.1f, 5)}), Delay(0.3f),
                              Call({this, [this, card = GetLastCrashCard()] { FlyInCard(card); }})}));
    m_state = STATE_CRASH_SHOW;
}

// The flying card is a sprite of its own that comes from 800 above the slot and removes itself.
// BurstCard is called just before that, so the lasting card is already in place.
void CrashBonus::FlyInCard(const BonusCard& card) {
    const Node& slot = *m_slots[card.slot];
    Sprite* flying = MakeCard(card.card);
    flying->SetPosition(slot.Position() + Vec2{0, 800});
    m_view.Node("crashStrip").AddChild(flying);
    const Vec2 target = slot.Position() + slot.ContentSize().At(0, 0.5f);
    flying->RunAction(
        Sequence({Delay(0.3f), Together({MoveTo(0.15f, target), ScaleTo(0.15f, 0.5f), BounceIn(RotateBy(0.15f, -1080))}),
                  Table::Sound(Table::CommonSound("SoundBurst.mp3")), Call({this, [this, card] { BurstCard(card); }}), RemoveSelf()}));
}

void CrashBonus::BurstCard(const BonusCard& card) {
    // This fills the slot in m_cards, which is what AwaitCard waits for.
    AddCard(card);
    m_burstFrames.Return();
    m_burstFrames.Add(GameFile("CrashBonus/Burst/CrashBonus_Burst.plist"));
    Sprite* burst = Sprite::Create();
    burst->SetPosition(m_slots[card.slot]->Position());
    m_view.Node("crashStrip").AddChild(burst);
    std::vector<Action*> steps;
    // Six pictures, numbered 0 to 5, at 0.1 s each make a burst of 0.6 s, after which the sprite
    // removes itself.
    for (int frame = 0; frame < kBurstFrames; ++frame) {
        steps.push_back(Call({burst, [burst, frame] { burst->SetPicture(Velkor::Sprintf("CrashBonus_Burst%d.png", frame)); }}));
        steps.push_back(Delay(0.1f));
    }
    steps.push_back(RemoveSelf());
    burst->RunAction(Sequence(steps));
}

// Waits until the time is over and the card has reached the strip. The time alone isn't enough: after the app was in the background, the
// clock is ahead of the animation, and the dealt card could be removed on its way to the strip.
void CrashBonus::AwaitCard() {
    // Without an award the effect is complete here. With one, the states go on to the box.
    if (m_state.Elapsed() > 2000 && m_cards[GetLastCrashCard().slot]) m_state = m_award.cards.empty() ? STATE_CRASH_COMPLETE : STATE_AWARD;
}

// --- The award

void CrashBonus::OpenCrashBonusBox() {
    // The figures are written while the mask still hides them, so the award appears complete.
    SetCrashBonusResult();
    ChangeOpenBox("CrashBonus_BoxClose_Light.png", 1);
    // The box shakes by 5 degrees to both sides without end, until ChangeOpenBox stops it.
    m_view.Node("smallBox")
        .RunAction(Forever(Sequence({RotateTo(0.005f, 5), RotateTo(0.005f, 0), RotateTo(0.005f, -5), RotateTo(0.005f, 0)})));
    Once("OpenSmallBox2", 0.3f, {this, &CrashBonus::OpenSmallBox2});
}

void CrashBonus::SetCrashBonusResult() {
    // An unknown hand type falls back to 0, so a picture and a rate are still looked up.
    const int handType = m_award.cardType < kNoHandType ? m_award.cardType : 0;
    m_view.Picture("handType").SetPicture(GameFile(Velkor::Sprintf("CrashBonus/CardType/CrashBonus_CardType%02d.png", handType)));
    const auto rate = std::ranges::find(m_setting.rates, handType, &BonusRate::cardType);
    // The multiple is in hundredths, and 100 leaves the award unchanged. It also stands in for a
    // missing or zero rate, which would otherwise cause a division by zero.
    const std::uint32_t multiple = rate == m_setting.rates.end() || rate->multiple == 0 ? 100 : rate->multiple;
    // The award already contains the multiple, so the base is worked out backwards: 1500 at 150
    // gives 1000, and fractions are dropped. 64 bits are needed because an award of 50000000 times
    // 100 no longer fits into 32.
    m_view.Write("baseMoney", std::to_string(std::uint64_t{m_award.award} * 100 / multiple));
    m_view.Write("multiple", MultipleText(multiple));
    m_view.Write("awardMoney", std::to_string(m_award.award));
}

// The box starts opening after 0.3 s and takes 0.35 s more, so it is done before AwaitBox moves on
// at 750 ms. The last call stops the actions of the box, so nothing may follow it in the sequence.
void CrashBonus::OpenSmallBox2() {
    ChangeOpenBox("CrashBonus_BoxOpen_Light.png", 0.65f);
    m_view.Node("smallBox")
        .RunAction(Sequence({Table::Sound(OwnSound("Sound_Chest.mp3")), ScaleTo(0.15f, 0.85f), Delay(0.125f), ScaleTo(0.075f, 0.65f),
                             Call({this, [this] { ChangeOpenBox("CrashBonus_BoxOpen.png", 0.65f); }})}));
}

void CrashBonus::ChangeOpenBox(const char* picture, float scale) {
    Sprite& box = m_view.Picture("smallBox");
    // The actions must stop before the angle and size are set, or the endless shaking would tilt
    // the box again.
    box.StopAllActions();
    box.SetPicture(kFolder + picture);
    box.SetRotation(0);
    box.SetScale(scale);
}

void CrashBonus::AwaitBox() {
    if (m_state.Elapsed() > 750) m_state = STATE_AWARD_RESLT;
}

void CrashBonus::ShowCrashBonusResult() {
    m_mask->SetVisible(true);
    m_view.Node("crashStrip").SetLocalZ(kMaskZ + 1);  // the five cards and the box stay bright
    // The upper light isn't listed because it is a child of the lower one and appears and grows
    // with it.
    for (const char* name : {"lowerLight", "openBox"}) {
        Node& node = m_view.Node(name);
        node.SetVisible(true);
        node.SetScale(0.1f);
        node.RunAction(ScaleTo(0.35f, 1));
    }
    SlideIn(m_view.Node("handType"), kHandTypePlace, 1000);
    SlideIn(m_view.Node("basePlate"), kBasePlace, -1000);
    m_coins->SetVisible(true);
    m_coins->Restart();
    // The lights begin to turn when they have reached full size after 0.35 s. The upper one also
    // follows the turning of its parent, so it turns faster than the lower one.
    Once("OpenBox2", 0.35f, {this, [this] {
                                 m_view.Node("upperLight").RunAction(Forever(RotateBy(0.07f, 5)));
                                 m_view.Node("lowerLight").RunAction(Forever(RotateBy(0.12f, 7)));
                             }});
}

void CrashBonus::AwaitResult() {
    if (m_state.Elapsed() > 2000) m_state = STATE_AWARD_COMPLETE;
}

// Brings the strip back to empty, closed and below the mask. It runs on entering the last state,
// so it is done by the time the owner starts the next round, and the strip stays empty until
// InitCardList is called with a new collection.
void CrashBonus::Reset() {
    Velkor::Trace::WriteInfo(" ======= CrashBonus::Reset() ======= ");
    // A timer still waiting could otherwise set the lights turning again after they have been
    // stopped.
    EndAllTimers();
    InitCardList({});
    // With both the award and the cards gone, HasNewCard returns false until new data arrives.
    m_award = {};
    m_mask->SetVisible(false);
    m_view.Node("crashStrip").SetLocalZ(0);
    ChangeOpenBox("CrashBonus_BoxClose.png", 1);
    // The lights turn without end, so hiding them isn't enough to stop their actions.
    for (const char* name : {"upperLight", "lowerLight"}) m_view.Node(name).StopAllActions();
    m_view.Hide("lowerLight");
    m_view.Hide("openBox");
    m_coins->Stop();
    m_coins->SetVisible(false);
}

}

/*
 * Builds a hidden panel with six emote buttons and a list of packets, sends the emote that the
 * player picks, and plays emotes beside the seats. A row chosen in the list comes back through
 * ChangeTheme, which remembers it in m_row and puts that packet's pictures on the buttons. A click
 * on a button then goes to SelectEmote, which turns row and button into one code, sends it, plays
 * it at view 0 and closes the panel. Packets count from 1 in picture names but from 0 in a code,
 * so the two must not be mixed.
 */
#include "games/mahjong/views/hud/EmotionIconGameLayer.h"

#include "core/text/Format.h"
#include "engine/pictures/Sprite.h"
#include "engine/widgets/ImageWidget.h"
#include "engine/widgets/LookItem.h"
#include "games/mahjong/data/Game.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/views/Sender.h"
#include "games/mahjong/wire/MoveRecords.h"
#include "models/StarAgent.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/AnimationCreater.h"

namespace LumoMJ {

using engine::Events;
using engine::Vec2;
using PvMobile::DisplayFix;
using PvMobile::StarAgent;
namespace ui = PvMobile::ui;

namespace {

// An emote's number takes the last decimal digit of its code, so this can't go above 9. kPanel
// needs one button for each.
constexpr int kEmotes = 6;                          // in a packet, as a set of emotes is called
constexpr engine::Rect kHudButton{5, 173, 83, 83};  // the HUD handles touches on this button
// Fills all six buttons until ChangeTheme replaces the pictures, and stays there if the list of
// packets is empty.
constexpr char kFirstEmote[] = "/Lua/StarAgentResource/EmotionIcon/EmotionIcon_Packet1_1.png";

// clang-format off
const ui::Rows kPanel{"CommonResource/Emoticon/", {
    {"heading", ui::Picture,  "Emotionicon_Selecttheme.png", "", {}, {.offset = {100, 290}}},
    {"across",  ui::Picture,  "Lobby_line.png",              "", {}, {.anchor = ui::kLeft, .offset = {20, 250}}},
    {"down",    ui::Picture,  "Lobby_line2.png",             "", {}, {.anchor = ui::kTop, .offset = {200, 333}}},
    {"emote1",  ui::MenuItem, kFirstEmote,                   "", {}, {.offset = {280, 243}, .scale = 0.7f}},
    {"emote2",  ui::MenuItem, kFirstEmote,                   "", {}, {.offset = {420, 243}, .scale = 0.7f}},
    {"emote3",  ui::MenuItem, kFirstEmote,                   "", {}, {.offset = {560, 243}, .scale = 0.7f}},
    {"emote4",  ui::MenuItem, kFirstEmote,                   "", {}, {.offset = {280, 97},  .scale = 0.7f}},
    {"emote5",  ui::MenuItem, kFirstEmote,                   "", {}, {.offset = {420, 97},  .scale = 0.7f}},
    {"emote6",  ui::MenuItem, kFirstEmote,                   "", {}, {.offset = {560, 97},  .scale = 0.7f}},
}};

// An emote's position is the screen's centre, plus an offset for the screen seat, plus an offset for the emote. The first two packets have
// an offset for each of their emotes.
constexpr Vec2 kSeatOffsets[] = {{155, -20}, {285, 150}, {-205, 230}, {-415, 150}};
constexpr Vec2 kEmoteOffsets[] = {{0, 0},   {-200, 58}, {5, -60},   {-50, -10}, {-3, 20},  {8, -60},
                                  {0, -60}, {-45, -10}, {-48, -40}, {3, -52},   {-62, 15}, {7, -50}};
constexpr Vec2 kLaterEmoteOffset{3, -50};
// clang-format on

std::string EmoteName(int number) { return "emote" + std::to_string(number); }

}

bool EmotionIconGameLayer::Init() {
    if (!Layer::Init()) return false;
    auto* panel = engine::ImageWidget::Create("CommonResource/Emoticon/GameInfoTable.png");
    panel->SetSliced(true);
    panel->SetContentSize({640, 340});
    panel->SetPosition(DisplayFix::Center());
    panel->SetTouchEnabled(true);  // touches on the panel don't close it
    panel->SetVisible(false);
    AddChild(panel, 0, "panel");

    m_view.Build(*panel, kPanel);
    m_view.Node("across").SetScaleX(18);
    // With the panel's height of 340 this gives (340 - 20) / 20 = 16, so the line follows the
    // panel if its height changes.
    m_view.Node("down").SetScaleY((panel->ContentSize().height - 20) / 20);
    for (int number = 1; number <= kEmotes; ++number) m_view.OnClick(EmoteName(number), {this, [this, number] { SelectEmote(number); }});
    m_packets = engine::Make<EmotionIconSelectLayer>(engine::Callback<void(int)>{this, &EmotionIconGameLayer::ChangeTheme});
    panel->AddChild(m_packets, 101);
    // Comes after the buttons and the list are built, because it fills the list and then changes
    // the buttons' pictures.
    SetFocus(0);

    // Touches still reach what lies under this layer. OnTouchBegan accepts each one, so that
    // OnTouchEnded hears of its end and can close the panel.
    SetSwallowsTouches(false);
    SetTakesTouches(true);
    return true;
}

// The HUD's emote button follows these events, so the panel should be shown or hidden only through
// here, or the button's look no longer matches it.
void EmotionIconGameLayer::Toggle() {
    const bool opens = !IsOpen();
    Events::Send(opens ? PlayEvent::kEmotionOpen : PlayEvent::kEmotionClose);
    m_view.Show("panel", opens);
}

void EmotionIconGameLayer::Close() {
    if (IsOpen()) Toggle();
}

void EmotionIconGameLayer::OnTouchEnded(engine::Touch& touch) {
    // A release on the HUD's button is left alone. If it closed the panel here, a toggle from that
    // button would find it closed and open it again.
    if (!kHudButton.Contains(touch.location)) Close();
}

void EmotionIconGameLayer::SetFocus(int index) {
    // The list must be loaded first, since ChangeTheme checks the row against it.
    m_packets->setData();
    ChangeTheme(StarAgent::Instance()->GetEmotionIconPacketIndexByIndex(index));
}

void EmotionIconGameLayer::ChangeTheme(int index) {
    const auto& packets = m_packets->Packets();
    // A negative row or one past the end falls back to the first. With an empty list m_row is 0 as
    // well, and SelectEmote then refuses clicks because 0 isn't below the size.
    m_row = index >= 0 && index < std::ssize(packets) ? index : 0;
    if (packets.empty()) return;
    m_packets->MarkRow(m_row);
    for (int number = 1; number <= kEmotes; ++number) {
        const auto picture =
            Velkor::Sprintf("Lua/StarAgentResource/EmotionIcon/EmotionIcon_Packet%d_%d.png", packets[m_row].packetId, number);
        m_view.MenuItem(EmoteName(number)).SetNormal(engine::Sprite::Create(picture));
    }
}

void EmotionIconGameLayer::SelectEmote(int number) {
    const auto& packets = m_packets->Packets();
    if (m_row >= packets.size() || !packets[m_row].enabled) return;
    // Button 2 of packet 3 gives (3 - 1) * 10 + 2 = 22. The byte has room for all emotes up to
    // packet 25, whose last code is 246.
    const auto code = static_cast<std::uint8_t>((packets[m_row].packetId - 1) * 10 + number);
    SendData({Mj::ClientCode::Emote, Tw16::MjClientEmote{GameID, code}});
    // Plays at once at the player's own seat, without waiting for an answer.
    ShowEmote(0, code);
    Close();
}

// Splits the code again, so 22 is packet 2, counted from 0, and emote 2. A last digit of 0 or
// above 6 changes nothing. The array's at() throws for a view outside the four seats, before
// kSeatOffsets is read.
void EmotionIconGameLayer::ShowEmote(int view, int code) {
    const int packet = code / 10, number = code % 10;
    if (number < 1 || number > kEmotes) return;
    auto& playing = m_playing.at(view);
    // A seat plays one emote at a time. The old one goes even if the new one turns out to have no
    // file.
    if (playing) playing->RemoveFromParent();

    const std::string file = "Lua/StarAgentResource/EmotionIcon/" + StarAgent::GetFlickByEmotionIconPacketIndexAndNumber(packet, number);
    playing = StarAgent::IsFileExist(file) ? PvMobile::AnimationCreater::GetFlick(file) : nullptr;
    if (!playing) return;
    // Code 12 gives 1 * 6 + 2 - 1 = 7, the offset {-45, -10}. Code 21 gives 12, which is past the
    // table, so it takes kLaterEmoteOffset.
    const int index = packet * kEmotes + number - 1;
    playing->SetScale(0.5f);
    playing->SetAnchor(0, 0);
    playing->SetPosition(DisplayFix::Center() + kSeatOffsets[view] +
                         (index < std::ssize(kEmoteOffsets) ? kEmoteOffsets[index] : kLaterEmoteOffset));
    playing->OnFinished({this, &EmotionIconGameLayer::onAnimationFinishedPlayDelegate});
    playing->Start();
    AddChild(playing, 0, 10 + view);
}

// A finished emote is only hidden. It stays a child of the layer until the next emote at the same
// seat removes it.
void EmotionIconGameLayer::onAnimationFinishedPlayDelegate(engine::FlickAnimation* animation) { animation->SetVisible(false); }

}

/*
 * Shows one button for each chow or kong that the player can choose, and sends events that raise
 * or lower the matching tiles while the mouse moves over the buttons. `Build` must run first,
 * since the other methods use the nodes and buttons without a null check. `ShowChows` and
 * `ShowKongs` then draw a button's tiles, store the tile to raise in `hovered` and tag the button
 * with its choice. Neither hides buttons that an earlier call left visible; that is the task of
 * `Hide`.
 */
#include "games/mahjong/views/hand/ChoicePanel.h"

#include "core/trace/Trace.h"
#include "engine/pictures/Sprite.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/views/IndexButton.h"
#include "games/mahjong/views/Scene.h"
#include "games/mahjong/views/tiles/TilePictures.h"

namespace LumoMJ {

using engine::Events;
using engine::Node;
using State = PvMobile::MouseObj::State;

namespace {

constexpr float kHeight = 405;

// clang-format off
constexpr struct {
    // One bit of the `options` that `ShowChows` gets, where several can be set at once.
    std::uint8_t type;
    // With a discard of 5, -2 gives the run 3 4 5, -1 gives 4 5 6 and 0 gives 5 6 7.
    int lowest;  // the run's lowest tile, counted from the discard
    // A tile of the run, also counted from the discard. While the mouse is over the run's button, the hand raises its tiles for the first
    // run with this tile.
    int hovered;
    const char* trace;
} kRuns[] = {
    {Mj::ChowType::Highest, -2, -2, "吃 x x MJ"},
    {Mj::ChowType::Middle,  -1,  1, "吃 x MJ x"},
    {Mj::ChowType::Lowest,   0,  2, "吃 MJ x x"},
};
// clang-format on

}

void ChoicePanel::Build(Node& parent, int z, const engine::Slot& onClick) {
    Node& root = LoadScene(GameFile("Csd/Play/PlayBtnInfo/EatGonChoice.csb"));
    parent.AddChild(&root, z);
    m_eatNode = NodeIn(root, "EatNode");
    m_gonNode = NodeIn(root, "GonNode");
    // The index completes the name of a button in the scene: `EatChoice0` to `EatChoice2` here,
    // `GonChoice0` to `GonChoice3` below.
    for (std::size_t i = 0; i < m_chows.size(); ++i) BuildChoice(m_chows[i], root, "EatChoice" + std::to_string(i), Chow, onClick);
    for (std::size_t i = 0; i < m_kongs.size(); ++i) BuildChoice(m_kongs[i], root, "GonChoice" + std::to_string(i), Kong, onClick);
}

void ChoicePanel::BuildChoice(Choice& choice, Node& root, const std::string& name, MenuIndex kind, const engine::Slot& onClick) {
    const char* look = kind == Chow ? "Csd/Play/PlayBtnInfo/ChoiceEatBtn.csb" : "Csd/Play/PlayBtnInfo/ChoiceGonBtn.csb";
    choice.button = InitBtn(root, name, kind, GameFile(look), onClick);
    choice.button->SetVisible(false);
    // The handler keeps a reference to an element of `m_chows` or `m_kongs`, so the panel must
    // stay at its address after `Build`. It reads `hovered` only when it runs, and thus sees the
    // tile of the latest choice.
    choice.button->OnStateChange({m_alive, [&choice, kind](engine::Object*, State state) { OnBtnStateChange(choice, kind, state); }});
}

void ChoicePanel::OnBtnStateChange(const Choice& choice, MenuIndex kind, State state) {
    // A hidden or disabled button must not move tiles in the hand.
    if (!choice.button->IsEnabled() || !choice.button->IsVisible()) return;
    ShowState(choice.button, state, {.hover = 5});
    if (state == State::Normal) Events::Send(PlayEvent::kChoiceCancel);
    if (state == State::Hover) Events::Send(kind == Chow ? PlayEvent::kChowHovered : PlayEvent::kKongHovered, choice.hovered.value);
}

void ChoicePanel::ShowTile(const Choice& choice, int place, Mj::Tile tile, float scale) {
    NodeIn(*choice.button, "card" + std::to_string(place))->SetScale(scale);
    NodeIn<engine::Sprite>(*choice.button, "MaIcon" + std::to_string(place))->SetPicture(TileFace(tile));
}

void ChoicePanel::ShowChows(std::uint8_t options, Mj::Tile discard) {
    std::size_t shown = 0;
    for (const auto& run : kRuns) {
        if (!(options & run.type)) continue;
        // The runs fill the buttons from the left of the array, without gaps: if only Highest and
        // Lowest are possible, they get buttons 0 and 1. The tag, not the index, therefore tells
        // the type.
        Choice& choice = m_chows[shown++];
        // The place where `lowest + place` is 0 holds the discard itself, drawn smaller. For
        // Middle, that is place 1.
        for (int place = 0; place < 3; ++place)
            ShowTile(choice, place, discard + run.lowest + place, run.lowest + place == 0 ? 0.85f : 0.95f);
        // With a discard of 5, Middle sends 6, not 4: the hand looks for the first run with the
        // tile, and 4 would find 3 4 5 if that is possible too.
        choice.hovered = discard + run.hovered;
        choice.button->SetTag(run.type);
        choice.button->goToFrame(0);
        choice.button->SetVisible(true);
        Velkor::Trace::WriteInfo(run.trace);
    }
    m_eatNode->SetPosition(shown == 2 ? 400 : 200, kHeight);
}

void ChoicePanel::ShowKongs(std::span<const Mj::Tile> kongs) {
    Velkor::Trace::WriteInfo("gonCnt %d", kongs.size());
    m_gonNode->SetPosition(kongs.size() == 3 ? 200 : kongs.size() == 2 ? 400 : 0, kHeight);
    // Kongs beyond the number of buttons are left out.
    for (std::size_t i = 0; i < std::min(kongs.size(), m_kongs.size()); ++i) {
        Choice& choice = m_kongs[i];
        for (int place = 0; place < 4; ++place) ShowTile(choice, place, kongs[i], 1);
        choice.hovered = kongs[i];
        choice.button->SetTag(static_cast<int>(i));
        choice.button->goToFrame(0);
        choice.button->SetVisible(true);
    }
}

void ChoicePanel::Hide() {
    for (const Choice& choice : m_chows) choice.button->SetVisible(false);
    for (const Choice& choice : m_kongs) choice.button->SetVisible(false);
}

}

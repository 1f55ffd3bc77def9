/*
 * Draws a waiting screen from a scene file and keeps it in step with the number of players at the
 * table. `Init` fails unless all required nodes and timelines are found, which is why the other
 * methods use them without null checks. `UpdatePendingNumber` either shows how many players are
 * missing or starts the opening, which is delayed and can be called off by `EndOpening`. `Show`
 * and `Hide` both reset state, so the screen can be used repeatedly.
 */
#include "games/mahjong/room/WaitJoinLayer.h"

#include "core/Random.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/pictures/Particles.h"
#include "engine/scenes/SceneFile.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/data/Resources.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/MxCommonAction.h"

namespace LumoMJ {

using engine::Node;
using PvMobile::DisplayFix;
using Velkor::Sprintf;

namespace {

// About half of the full opacity, 255, which `Open` gives the bar.
constexpr int kDimmed = 127;
constexpr int kOthers = 3;

void Pulse(Node* node) { PvMobile::MxCommonAction::RunScaleLoop(node, 0.5f, 1.1f, 1, 0.1f); }

}

bool WaitJoinLayer::Init() {
    if (!Layer::Init()) return false;
    // The number is padded to two digits, so 1 gives WaitJoinLayer01.csb. Whichever scene is drawn
    // must contain all the nodes named below.
    m_root = engine::SceneFile::Load(Sprintf("%sWaitJoinLayer%02d.csb", Res::PLAY_SCENE_FOLDER, Velkor::GenRandomUint(1, 2)));
    if (!m_root) return false;
    m_root->SetAnchor(0.5f, 0.5f);
    m_root->SetPosition(DisplayFix::Center());
    AddChild(m_root);

    bool isWhole = (m_bar = m_root->Need("WaitJoin_Bg_Bar")) && (m_leave = m_root->Need("WaitJoin_Leave"));
    for (int i = 0; i <= kOthers; ++i) {
        Place& place = m_places[i] = {m_root->Need(Sprintf("WaitJoin_Star0%d", i)),
                                      {AddMoves(Sprintf("SpotLight_%d", i), "table_spotlightLight_under.csb"),
                                       AddMoves(Sprintf("UnderLight_%d", i), "table_spotlightLight_upper.csb")}};
        isWhole = isWhole && place.star && place.lights[0] && place.lights[1];
    }
    // The order is reversed: `m_numbers[0]` is WaitJoin_Num03 and `m_numbers[2]` is
    // WaitJoin_Num01. With one player, index 0 thus shows that three are missing.
    for (int i = 0; i < kOthers; ++i) isWhole = (m_numbers[i] = m_root->Need(Sprintf("WaitJoin_Num0%d", kOthers - i))) && isWhole;
    m_open = AddOpening("WaitJoin_Play", "table_Words_open", "table_opentable.csb");
    m_pk = AddOpening("WaitJoin_PK", "table_Words_PK", "table_StarPK.csb");
    if (!isWhole || !m_open.caption || !m_pk.caption) return false;
    m_bar->SetOpacity(kDimmed);
    return true;
}

WaitJoinLayer::Moves WaitJoinLayer::AddMoves(const std::string& nodeName, const char* file) {
    Node* node = m_root->Need(nodeName);
    engine::Timeline* moves = engine::Timeline::Create(Sprintf("%sWaitJoin/%s", Res::PLAY_SCENE_FOLDER, file));
    if (!node || !moves) return nullptr;
    for (const char* name : {"Particle", "Particle_0", "Particle_1", "Particle_2"}) {
        // The cast gives null for a name that isn't found or isn't a particle node, and such names
        // are skipped.
        if (auto* particles = dynamic_cast<engine::Particles*>(node->Find(name))) particles->SetPositionsFree(true);
    }
    node->SetVisible(true);
    node->RunAction(moves);
    // The timeline is attached to its node but held at the first frame until `Light` or `Open`
    // plays it.
    moves->ShowFrame(0);
    return moves;
}

WaitJoinLayer::Opening WaitJoinLayer::AddOpening(const char* nodeName, const char* caption, const char* file) {
    const Moves moves = AddMoves(nodeName, file);
    // If there are moves, `AddMoves` has found the node, so the result of `Find` can be used
    // directly. A caption therefore implies moves, and `Init` needs to check only the caption.
    return {moves ? m_root->Find(nodeName)->Need(caption) : nullptr, moves};
}

void WaitJoinLayer::Show() {
    m_root->SetPosition(DisplayFix::Center());
    m_root->SetVisible(true);
    // All stars must be dark first, since `Light` does nothing for a star that is already visible
    // and the local player's light would not play again.
    for (const Place& place : m_places) Light(place, false);
    SetVisible(true);
    UpdatePendingNumber(1);
    Light(m_places.front(), true);
}

void WaitJoinLayer::Hide() {
    SetVisible(false);
    // This also cancels an opening that is still in its delay, which would otherwise start on the
    // hidden screen.
    EndOpening();
    m_root->SetVisible(false);
    const engine::Size screen = engine::Screen::VisibleSize();
    m_root->SetPosition(-screen.width, -screen.height);
    m_pendingNumber = 0;
    for (const Moves& light : m_places.front().lights) light->ShowFrame(0);
}

void WaitJoinLayer::EndOpening() {
    // The delay of `ShowFull` runs on the layer itself, so this stops it before it calls `Open`.
    StopAllActions();
    m_bar->SetOpacity(kDimmed);
    for (const Opening& opening : {m_open, m_pk}) {
        opening.caption->StopAllActions();
        opening.moves->ShowFrame(0);
    }
}

void WaitJoinLayer::UpdatePendingNumber(int players) {
    m_pendingNumber = players;
    if (players >= 0 && players <= kOthers) {
        EndOpening();  // the opening still plays if a player has left a full table
        m_leave->SetVisible(true);
        // The local player's place is left out, as `Show` has lit it. With 2 players, only place 1
        // is lit and `ShowNumber(1)` shows that two are missing. With 0, the index is -1 and no
        // number is shown.
        for (int i = 1; i <= kOthers; ++i) Light(m_places[i], i < players);
        ShowNumber(players - 1);
    } else if (m_open.caption->RunningActions() == 0) {
        ShowFull();
    }
    Velkor::Trace::WriteInfo("[%s]", "UpdatePendingNumber");
}

void WaitJoinLayer::Light(const Place& place, bool on) {
    // A star that is lit already keeps its animation; otherwise each update would start it from
    // the beginning.
    if (on && place.star->IsVisible()) return;
    place.star->SetVisible(on);
    for (const Moves& light : place.lights) on ? light->PlayFrom(0, false) : light->ShowFrame(0);
}

void WaitJoinLayer::ShowNumber(int index) {
    for (int i = 0; i < kOthers; ++i) {
        Node* number = m_numbers[i];
        number->SetVisible(i == index);
        if (i != index)
            number->StopAllActions();
        else if (number->RunningActions() == 0)
            Pulse(number);
    }
}

void WaitJoinLayer::ShowFull() {
    m_leave->SetVisible(false);
    m_bar->SetOpacity(0);
    for (int i = 1; i <= kOthers; ++i) Light(m_places[i], true);
    ShowNumber(-1);
    // The bar stays invisible for a second while the last star lights up, then `Open` brings it
    // back with the caption.
    RunAction(engine::Sequence({engine::Delay(1), engine::Call({this, &WaitJoinLayer::Open})}));
}

void WaitJoinLayer::Open() {
    m_bar->SetOpacity(255);
    const Opening& opening = PlayDataMgr::Instance()->getIsPKGame() ? m_pk : m_open;
    // The caption's old actions are stopped so that two pulses never run at once.
    opening.caption->StopAllActions();
    Pulse(opening.caption);
    opening.moves->PlayFrom(0, false);
}

}

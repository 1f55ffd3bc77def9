/*
 * Drives a step frame by frame: Run adds the step to the table, and OnFrame then lets time pass
 * until the current wait is over, asks Prepare, and runs the sub-step's work. A sub-step leaves
 * its choices in m_next and m_waitUntil, which the next frames read. Finish, StopAtState and
 * removal from the table all lead to Stop, which runs the ending code once.
 */
#include "games/mahjong/stage/steps/StateProcessObj.h"

#include "core/trace/Trace.h"
#include "games/mahjong/stage/table/BaseMJ.h"
#include "games/mahjong/views/tiles/TileDrawing.h"

namespace LumoMJ {

namespace Trace = Velkor::Trace;

StateProcessObj::StateProcessObj(const char* name, std::optional<PLAYSTATE> nextState) : m_nextState(nextState) {
    SetName(name);
    SetTag(kTag);
}

void StateProcessObj::Run(BaseMJ& table) {
    m_table = &table;
    m_packet = table.getMjGP();
    table.AddChild(this, LocalZ());
    WantFrames();
}

void StateProcessObj::OnFrame(float dt) {
    // Finish removes the step from its parent, which may drop the last other reference, so this
    // one keeps the object alive until the method returns.
    const engine::Strong<StateProcessObj> self = this;
    m_frameTime = dt;
    if (m_isStopped || !TickProcess(dt) || !Prepare()) return;

    const auto rows = SubSteps();
    const auto row = std::ranges::find(rows, m_subStep, &SubStep::number);
    if (row == rows.end()) {
        Trace::WriteInfo("防错case");
        return Finish();
    }
    // The row's defaults are set before work runs, so that GoTo, DoWait and Hold can replace them.
    m_next = row->next;
    m_hasWait = false;
    if (row->work) (this->*row->work)();
    if (m_isStopped) return;
    if (m_next == kEnd) return Finish();
    if (!m_hasWait && row->wait > 0) DoWait(row->wait);
    m_subStep = m_next;
}

bool StateProcessObj::TickProcess(float dt) {
    m_elapsed += dt;
    return m_elapsed >= m_waitUntil;
}

void StateProcessObj::DoWait(float seconds, bool skippable) {
    m_hasWait = true;
    // At 2.0 seconds elapsed, a wait of 0.5 sets 2.5. A skipped wait sets 0, which has already
    // passed, so the next sub-step can run in the next frame.
    m_waitUntil = !skippable || m_table->GetEffectiveDowait() ? m_elapsed + seconds : 0;
}

void StateProcessObj::Hold() {
    m_next = m_subStep;
    m_hasWait = true;
}

// --- Ending

void StateProcessObj::StopAtState(const std::string& why) {
    Trace::WriteWarning("[%s][%s]-%s", "StopAtState", getClass(), Velkor::Sprintf("[state:%d]:%s", m_subStep, why));
    Finish();
}

void StateProcessObj::Finish() {
    if (m_nextState) m_table->SetPlayState(*m_nextState);
    StopAndRelease();
}

void StateProcessObj::StopAndRelease() {
    Stop();
    RemoveFromParent();
}

void StateProcessObj::Stop() {
    // RemoveFromParent also gets here through OnExit, so the flag keeps OnStopped from running
    // twice.
    if (std::exchange(m_isStopped, true)) return;
    WantFrames(false);
    if (m_table) OnStopped();
}

// --- Parts of the table. All of them exist as soon as the first round's wall is shown.

WaitHit& StateProcessObj::Walk() const { return m_table->GetWaitHit(); }
TouchMj& StateProcessObj::OwnHand() const { return *m_table->getTouchMj(); }
TouchModeMenu& StateProcessObj::Menu() const { return *m_table->getTouchModelMenu(); }
AlarmControl& StateProcessObj::Alarm() const { return *m_table->getAlarmControl(); }
GameItem& StateProcessObj::Hud() const { return *m_table->getGameItem(); }
SeaCard& StateProcessObj::Sea() const { return *m_table->getSeaCard(); }
Effect& StateProcessObj::Effects() const { return *m_table->getPlayEffect(); }
bool StateProcessObj::IsBloody() const { return m_table->getGameType() == 1; }

void StateProcessObj::ShowHand(tagPLAYER_ori& player) const {
    PlayerShowAllMjCards(Table(), player);
    PlayerShowOpenCard(Table(), player);
}

}

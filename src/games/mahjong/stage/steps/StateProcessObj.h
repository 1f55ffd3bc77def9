#pragma once
#include <optional>
#include <span>

#include "games/mahjong/stage/table/MjGamePacket.h"
#include "games/mahjong/stage/table/PlayState.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/TableScene.h"

namespace LumoMJ {

class BaseMJ;
class WaitHit;

/// A step: shows one event of the game, such as a discard. It runs through a list of sub-steps, at most one in each frame, with waits
/// between them. Until it ends, it is a child node of the table. It keeps a copy of the event's packet, because the table may already take
/// the next one.
class StateProcessObj : public engine::Node {
public:
    static constexpr int kTag = 11111;

    /// Creates a step and starts it.
    template <class Step, class... Arguments>
    static Step* Start(BaseMJ& table, Arguments&&... arguments) {
        Step* step = new Step(std::forward<Arguments>(arguments)...);
        step->ReleaseLater();
        step->Run(table);
        return step;
    }

    const std::string& getClass() const { return Name(); }
    void StopAndRelease();  // leaves the table's play state as it is
    void OnTimeOut() { m_hasTimedOut = true; }

protected:
    static constexpr int kEnd = -1;

    /// A sub-step: the step calls `work`, waits `wait` seconds, and continues with the sub-step `next`. `work` can choose another wait with
    /// `DoWait`, and another sub-step with `GoTo`.
    struct SubStep {
        template <class Step>
        SubStep(int number, void (Step::*work)(), float wait, int next)
            : number(number), work(static_cast<void (StateProcessObj::*)()>(work)), wait(wait), next(next) {}
        SubStep(int number, std::nullptr_t, float wait, int next) : number(number), wait(wait), next(next) {}

        int number;
        void (StateProcessObj::*work)() = nullptr;
        float wait;
        int next;
    };
    using Rows = std::span<const SubStep>;

    /// `nextState` is the play state that the table gets when the step ends, unless the step is removed before. It is empty if the table
    /// doesn't wait for the step.
    StateProcessObj(const char* name, std::optional<PLAYSTATE> nextState);
    virtual Rows SubSteps() const = 0;
    virtual bool Prepare() { return true; }  // called before each sub-step; returns false if the sub-step must wait, or the step has ended
    virtual void OnStopped() {}              // called once when the step ends, for whatever reason

    // Called by the `work` of sub-steps
    void DoWait(float seconds, bool skippable = true);  // a skippable wait is left out while the table is behind the server
    void GoTo(int subStep) { m_next = subStep; }
    void Hold();  // repeats this sub-step in the next frame
    /// Ends the step early, for example because its packet doesn't fit the table. `Prepare` may call this, too.
    /// `why` is for the log.
    void StopAtState(const std::string& why);

    BaseMJ& Table() const { return *m_table; }
    WaitHit& Walk() const;
    TouchMj& OwnHand() const;
    TouchModeMenu& Menu() const;
    AlarmControl& Alarm() const;
    GameItem& Hud() const;
    SeaCard& Sea() const;
    Effect& Effects() const;
    bool IsBloody() const;
    void ShowHand(tagPLAYER_ori& player) const;  // also shows the melds

    MjGamePacket m_packet;
    std::optional<PLAYSTATE> m_nextState;
    float m_frameTime = 0;

private:
    void Run(BaseMJ& table);
    void OnFrame(float dt) override;
    bool TickProcess(float dt);  // returns true if the wait is over
    void OnExit() override { Stop(); }
    void Stop();
    void Finish();

    engine::Weak<BaseMJ> m_table;
    int m_subStep = 0, m_next = 0;
    float m_elapsed = 0, m_waitUntil = 0;
    bool m_hasWait = false;  // the `work` of the current sub-step has chosen the wait
    bool m_isStopped = false;
    bool m_hasTimedOut = false;  // not used
};

}

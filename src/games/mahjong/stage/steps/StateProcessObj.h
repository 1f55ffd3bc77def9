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

/// Shows one thing that happens at the table, by a table of sub-steps: at most one a frame, with waits between them. It is a child of
/// the table until it has ended, and keeps the packet that was the table's when it began.
class StateProcessObj : public engine::Node {
public:
    static constexpr int kTag = 11111;

    /// Makes the step and lets it run.
    template <class Step, class... Arguments>
    static Step* Start(BaseMJ& table, Arguments&&... arguments) {
        Step* step = new Step(std::forward<Arguments>(arguments)...);
        step->ReleaseLater();
        step->Run(table);
        return step;
    }

    const std::string& getClass() const { return Name(); }
    void StopAndRelease();  // without a word to the table
    void OnTimeOut() { m_hasTimedOut = true; }

protected:
    static constexpr int kEnd = -1;

    /// A row: after the work the step waits so many seconds, and goes on with `next`. The work may say otherwise.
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

    /// `nextState`: where the table goes when the step ends. None: it has moved on already.
    StateProcessObj(const char* name, std::optional<PLAYSTATE> nextState);
    virtual Rows SubSteps() const = 0;
    virtual bool Prepare() { return true; }  // before each sub-step. False: not in this frame
    virtual void OnStopped() {}              // once, however it ends

    // For the work
    void DoWait(float seconds, bool skippable = true);  // skippable: not while the table is behind
    void GoTo(int subStep) { m_next = subStep; }
    void Hold();  // the same sub-step in the next frame
    /// The packet doesn't fit the table, which goes on with the next one.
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
    void ShowHand(tagPLAYER_ori& player) const;  // with its melds

    MjGamePacket m_packet;
    std::optional<PLAYSTATE> m_nextState;
    float m_frameTime = 0;

private:
    void Run(BaseMJ& table);
    void OnFrame(float dt) override;
    bool TickProcess(float dt);  // whether its wait is over
    void OnExit() override { Stop(); }
    void Stop();
    void Finish();

    engine::Weak<BaseMJ> m_table;
    int m_subStep = 0, m_next = 0;
    float m_elapsed = 0, m_waitUntil = 0;
    bool m_hasWait = false;  // the work has set one
    bool m_isStopped = false;
    bool m_hasTimedOut = false;  // no step asks for it
};

}

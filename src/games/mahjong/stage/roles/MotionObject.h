#pragma once

namespace MMJ {

/// A timed motion in the one list that `MotionProcess` steps. Main thread only.
class MotionObject {
public:
    MotionObject() = default;
    MotionObject(const MotionObject&) = delete;
    MotionObject& operator=(const MotionObject&) = delete;
    virtual ~MotionObject() { MotionFree(); }

    bool Active();  // false: it is listed already, or the list is full
    void MotionFree();
    virtual void Pause() { SetRunning(false); }
    virtual void Resume() { SetRunning(true); }

    static bool MotionProcess(float dt);  // whether a motion that locks is still running
    static void FreeAll() { Free(false); }
    static void FreeAllAutoDelete() { Free(true); }

protected:
    virtual void DoMotion(float dt) = 0;
    virtual bool IsFinish() { return true; }
    virtual void OnFinish() {}
    virtual bool IsAutoDelete() { return true; }  // it was made by `new`, and the list deletes it
    virtual bool IsMotionLock() { return false; }
    virtual void OnActive() {}

private:
    static void Free(bool onlyAutoDelete);
    void SetRunning(bool running);

    int m_index = -1;
};

/// Locks for a time.
class WaitMotion : public MotionObject {
public:
    explicit WaitMotion(float seconds) : m_duration(seconds) {}

protected:
    void DoMotion(float dt) override { m_elapsed += dt; }
    bool IsFinish() override { return m_elapsed >= m_duration; }
    bool IsMotionLock() override { return true; }

private:
    const float m_duration;
    float m_elapsed = 0;
};

}

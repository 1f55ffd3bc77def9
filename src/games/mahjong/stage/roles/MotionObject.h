#pragma once

namespace MMJ {

/// A timed motion. `Active` adds it to a list, whose motions advance with each call of `MotionProcess`. Main thread only. The app doesn't
/// use it at present.
class MotionObject {
public:
    MotionObject() = default;
    MotionObject(const MotionObject&) = delete;
    MotionObject& operator=(const MotionObject&) = delete;
    virtual ~MotionObject() { MotionFree(); }

    bool Active();      // returns false if the motion is in the list already, or the list is full
    void MotionFree();  // removes the motion from the list
    virtual void Pause() { SetRunning(false); }
    virtual void Resume() { SetRunning(true); }

    static bool MotionProcess(float dt);  // returns true while a motion with `IsMotionLock` is running
    static void FreeAll() { Free(false); }
    static void FreeAllAutoDelete() { Free(true); }

protected:
    virtual void DoMotion(float dt) = 0;
    virtual bool IsFinish() { return true; }
    virtual void OnFinish() {}
    virtual bool IsAutoDelete() { return true; }  // true if the list must delete the motion when it has ended
    virtual bool IsMotionLock() { return false; }
    virtual void OnActive() {}

private:
    static void Free(bool onlyAutoDelete);
    void SetRunning(bool running);

    int m_index = -1;
};

/// A pause. `MotionProcess` returns true until it is over.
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

#pragma once
#include <set>

#include "engine/motion/Scheduler.h"

/// Shows a picture that was drawn once, and lost when the device takes the screen away.
class RenderTextureObject {
public:
    virtual ~RenderTextureObject() = default;
    virtual void UpdateRenderTexture() = 0;  // draws it again
};

/// All of them. `Velkor::Singleton<RenderTextureMgr>`
class RenderTextureMgr {
public:
    void AddRenderToMgr(RenderTextureObject* object) { m_objects.insert(object); }
    void RemoveRenderFromMgr(RenderTextureObject* object) { m_objects.erase(object); }
    void UpdateRenderTexture();  // soon, and once for several calls; whenever the app is back in the foreground

private:
    void UpdateRenderTextureFromSet();

    std::set<RenderTextureObject*> m_objects;
    engine::Timers m_timers;
    Velkor::Alive m_alive;
};

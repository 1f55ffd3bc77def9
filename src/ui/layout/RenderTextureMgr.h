#pragma once
#include <set>

#include "engine/motion/Scheduler.h"

/// Base of nodes that show a picture which they have drawn themselves, and don't draw again in every frame. The device may discard the
/// picture while the app is in the background.
class RenderTextureObject {
public:
    virtual ~RenderTextureObject() = default;
    virtual void UpdateRenderTexture() = 0;  // draws the picture again
};

/// The list of all `RenderTextureObject`s. Use it through `Velkor::Singleton<RenderTextureMgr>`.
class RenderTextureMgr {
public:
    void AddRenderToMgr(RenderTextureObject* object) { m_objects.insert(object); }
    void RemoveRenderFromMgr(RenderTextureObject* object) { m_objects.erase(object); }
    /// Draws all pictures again after 0.1 s; several calls in that time count as one. Called when the app returns to the foreground.
    void UpdateRenderTexture();

private:
    void UpdateRenderTextureFromSet();

    std::set<RenderTextureObject*> m_objects;
    engine::Timers m_timers;
    Velkor::Alive m_alive;
};

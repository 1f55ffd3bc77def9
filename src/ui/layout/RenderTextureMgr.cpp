#include "ui/layout/RenderTextureMgr.h"

void RenderTextureMgr::UpdateRenderTexture() {
    m_timers.Once("RenderTextureMgr::UpdateRenderTextureFromSet", 0.1f, {m_alive, [this] { UpdateRenderTextureFromSet(); }});
}

void RenderTextureMgr::UpdateRenderTextureFromSet() {
    const std::set<RenderTextureObject*> objects = m_objects;
    for (RenderTextureObject* object : objects) {
        if (m_objects.contains(object)) object->UpdateRenderTexture();
    }
}

#pragma once
#include <vector>

#include "engine/tree/Node.h"

namespace Zavir13 {

/// Shakes pictures, such as the warning that an arrangement is fouled.
class ShockManager : public engine::Node {
public:
    enum Mode {
        Gentle = 0,  // the pictures shake until `StopShockObject` is called
        Strong = 1,  // the pictures shake more, and stop by themselves
    };

    static ShockManager* Create() { return engine::Make<ShockManager>(); }

    void AddShockObject(engine::Node* picture, bool hide);
    void ClearAllObjects() { m_shockObjects.clear(); }  // the pictures stay children of this node

    void PlayShockEffect(Mode mode);
    void StopShockObject(bool fadeOut);
    bool IsShocking() const;

private:
    struct Shaken {
        engine::Strong<engine::Node> picture;
        engine::Vec2 rest;
    };

    void Shock();
    void Resume();
    void BackupPosition();

    std::vector<Shaken> m_shockObjects;
    Mode m_shockMode = Gentle;
    int m_shockCount = 0;
};

}

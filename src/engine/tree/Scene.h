#pragma once
#include "engine/tree/Node.h"

namespace engine {

/// The root of what is on screen; as large as the design area.
class Scene : public Node {
public:
    static Scene* Create();
    bool Init() override;
};

}

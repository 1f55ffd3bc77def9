#pragma once
#include "engine/tree/Node.h"

namespace engine {

/// The root of a tree of nodes that `Loop::RunScene` can show. It is as large as the design area.
class Scene : public Node {
public:
    static Scene* Create();
    bool Init() override;
};

}

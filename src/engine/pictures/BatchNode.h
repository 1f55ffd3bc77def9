#pragma once
#include "engine/pictures/Texture.h"
#include "engine/tree/Node.h"

namespace engine {

/// Sprites on it share its texture.
class BatchNode : public Node {
public:
    static BatchNode* Create(const std::string& picture, int capacity = 29);
    bool Init(const std::string& picture);
    using Node::Init;
    Texture* GetTexture() const { return m_texture; }

private:
    Strong<Texture> m_texture;
};

}

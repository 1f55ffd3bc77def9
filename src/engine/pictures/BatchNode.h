#pragma once
#include "engine/pictures/Texture.h"
#include "engine/tree/Node.h"

namespace engine {

/// A parent for sprites that show parts of one texture. It only loads the texture: all sprites are drawn in batches anyway.
class BatchNode : public Node {
public:
    static BatchNode* Create(const std::string& picture, int capacity = 29);  // `capacity` has no effect
    bool Init(const std::string& picture);
    using Node::Init;
    Texture* GetTexture() const { return m_texture; }

private:
    Strong<Texture> m_texture;
};

}

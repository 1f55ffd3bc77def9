#include "engine/pictures/BatchNode.h"

#include "core/trace/Trace.h"

namespace engine {

BatchNode* BatchNode::Create(const std::string& picture, int) { return Make<BatchNode>(picture); }

bool BatchNode::Init(const std::string& picture) {
    m_texture = Textures::Load(picture);
    if (!m_texture) Velkor::Trace::WriteWarning("BatchNode::Init: no picture %s", picture);
    return Node::Init();
}

}

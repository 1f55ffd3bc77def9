/*
 * Loads the node's texture and reports a picture that fails to load, but initialises the node
 * either way.
 */
#include "engine/pictures/BatchNode.h"

#include "engine/system/Missing.h"

namespace engine {

BatchNode* BatchNode::Create(const std::string& picture, int) { return Make<BatchNode>(picture); }

bool BatchNode::Init(const std::string& picture) {
    m_texture = Textures::Load(picture);
    if (!m_texture) ReportMissing("picture", picture);
    return Node::Init();
}

}

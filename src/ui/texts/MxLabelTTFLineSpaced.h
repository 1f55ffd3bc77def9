#pragma once
#include <string>

namespace engine {
class Node;
}

namespace PvMobile {

/// Creates a text whose lines have a fixed height and can break between any two characters. The node is as high as its lines together, but
/// only the first line is inside it, at the bottom: the others are below the node.
class MxLabelTTFLineSpaced {
public:
    static engine::Node* createNode(const std::string& text, const std::string& font, float fontSize, float lineHeight, float maxWidth) {
        return createNodeWithIndent(text, font, fontSize, lineHeight, maxWidth, 0);
    }
    static engine::Node* createNodeWithIndent(const std::string& text, const std::string& font, float fontSize, float lineHeight,
                                              float maxWidth, float indent);  // `indent` is for all lines except the first
};

}

#pragma once
#include <string>

namespace engine {
class Node;
}

namespace PvMobile {

/// A text in lines of a fixed height, broken between any two characters. The node is as high as its lines; the first one lies at its
/// bottom and the others below it.
class MxLabelTTFLineSpaced {
public:
    static engine::Node* createNode(const std::string& text, const std::string& font, float fontSize, float lineHeight, float maxWidth) {
        return createNodeWithIndent(text, font, fontSize, lineHeight, maxWidth, 0);
    }
    static engine::Node* createNodeWithIndent(const std::string& text, const std::string& font, float fontSize, float lineHeight,
                                              float maxWidth, float indent);  // of all lines but the first
};

}

/*
 * Parses XML text into a tree of XmlNode values and looks up children and attributes in that tree.
 * Parse lets rapidxml build its nodes over a private buffer, and Copy then turns the first element
 * into strings that outlive both. Nesting is limited twice, by stack use while rapidxml runs and
 * by level while Copy recurses. Both limits throw TooDeep, which Parse turns into an empty result,
 * just like a syntax error.
 */
#include "core/files/Xml.h"

#include <rapidxml/rapidxml.hpp>

namespace Velkor {
namespace {

constexpr int kDeepest = 100;

struct TooDeep {};

// The parser is recursive and doesn't limit the depth. It allocates memory every few hundred nodes; there we measure how much stack it
// has used, and stop it before the stack overflows.
thread_local const char* t_stackAtStart = nullptr;

void* AllocateUnlessDeep(std::size_t size) {
    constexpr std::ptrdiff_t kMostStack = 384 << 10;
    // The stack grows towards lower addresses, so the difference is the number of bytes used since
    // Parse began. Above 384 << 10 = 393216 bytes, parsing ends.
    if (t_stackAtStart - static_cast<const char*>(__builtin_frame_address(0)) > kMostStack) throw TooDeep();
    return ::operator new(size);
}

bool IsBlank(std::string_view text) { return text.find_first_not_of(" \t\r\n") == std::string_view::npos; }

XmlNode Copy(const rapidxml::xml_node<>& from, int depth = 1) {
    // The root has depth 1, so level 100 is still copied and level 101 throws.
    if (depth > kDeepest) throw TooDeep();
    XmlNode node;
    node.name.assign(from.name(), from.name_size());
    for (auto* a = from.first_attribute(); a; a = a->next_attribute()) {
        // If a name occurs twice, emplace keeps the first value.
        node.attributes.emplace(std::string(a->name(), a->name_size()), std::string(a->value(), a->value_size()));
    }
    for (auto* child = from.first_node(); child; child = child->next_sibling()) {
        if (child->type() == rapidxml::node_element) {
            node.children.push_back(Copy(*child, depth + 1));
        } else if (child->type() == rapidxml::node_data || child->type() == rapidxml::node_cdata) {
            const std::string_view piece(child->value(), child->value_size());
            // Pieces around child elements are joined: "a<b/> c" gives "a c".
            if (child->type() == rapidxml::node_cdata || !IsBlank(piece)) node.text += piece;
        }
    }
    return node;
}

}

std::optional<XmlNode> XmlNode::Parse(std::string_view xml) {
    t_stackAtStart = static_cast<const char*>(__builtin_frame_address(0));
    std::string buffer(xml);  // the parser writes into it
    try {
        rapidxml::xml_document<> document;
        document.set_allocator(AllocateUnlessDeep, [](void* block) { ::operator delete(block); });
        document.parse<rapidxml::parse_validate_closing_tags>(buffer.data());
        for (auto* node = document.first_node(); node; node = node->next_sibling()) {
            // Copy must finish before `document` and `buffer` go away, because rapidxml's names
            // and values point into them.
            if (node->type() == rapidxml::node_element) return Copy(*node);
        }
    } catch (const rapidxml::parse_error&) {
    } catch (const TooDeep&) {}
    return std::nullopt;
}

const XmlNode* XmlNode::Child(std::string_view wanted) const {
    for (const XmlNode& child : children) {
        if (child.name == wanted) return &child;
    }
    return nullptr;
}

std::string XmlNode::ChildText(std::string_view wanted) const {
    const XmlNode* child = Child(wanted);
    // A missing child and a child without text both give an empty string; Child tells them apart.
    return child ? child->text : std::string();
}

std::string XmlNode::Attribute(std::string_view wanted) const {
    const auto found = attributes.find(wanted);
    return found == attributes.end() ? std::string() : found->second;
}

}

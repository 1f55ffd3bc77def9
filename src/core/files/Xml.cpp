#include "core/files/Xml.h"

#include <rapidxml/rapidxml.hpp>

namespace Velkor {
namespace {

constexpr int kDeepest = 100;

std::size_t Behind(std::string_view xml, std::string_view mark, std::size_t from) {
    const std::size_t at = xml.find(mark, from);
    return at == std::string_view::npos ? xml.size() : at + mark.size();
}

// The parser calls itself for every level, so the depth is looked at before it runs.
bool IsShallow(std::string_view xml) {
    int depth = 0;
    for (std::size_t i = 0; i < xml.size();) {
        if (xml[i] != '<') {
            ++i;
        } else if (xml.substr(i).starts_with("<!--")) {
            i = Behind(xml, "-->", i);
        } else if (xml.substr(i).starts_with("<![CDATA[")) {
            i = Behind(xml, "]]>", i);
        } else if (xml.substr(i).starts_with("<?")) {
            i = Behind(xml, "?>", i);
        } else if (xml.substr(i).starts_with("<!")) {
            i += 2;
        } else if (xml.substr(i).starts_with("</")) {
            --depth;
            i += 2;
        } else {
            char quote = 0;
            for (++i; i < xml.size() && (quote || xml[i] != '>'); ++i) {
                if (quote) {
                    if (xml[i] == quote) quote = 0;
                } else if (xml[i] == '"' || xml[i] == '\'') {
                    quote = xml[i];
                }
            }
            if (xml[i - 1] != '/' && ++depth > kDeepest) return false;
        }
    }
    return true;
}

bool IsBlank(std::string_view text) { return text.find_first_not_of(" \t\r\n") == std::string_view::npos; }

XmlNode Copy(const rapidxml::xml_node<>& from) {
    XmlNode node;
    node.name.assign(from.name(), from.name_size());
    for (auto* a = from.first_attribute(); a; a = a->next_attribute()) {
        node.attributes.emplace(std::string(a->name(), a->name_size()), std::string(a->value(), a->value_size()));
    }
    for (auto* child = from.first_node(); child; child = child->next_sibling()) {
        if (child->type() == rapidxml::node_element) {
            node.children.push_back(Copy(*child));
        } else if (child->type() == rapidxml::node_data || child->type() == rapidxml::node_cdata) {
            const std::string_view piece(child->value(), child->value_size());
            if (child->type() == rapidxml::node_cdata || !IsBlank(piece)) node.text += piece;
        }
    }
    return node;
}

}

std::optional<XmlNode> XmlNode::Parse(std::string_view xml) {
    if (!IsShallow(xml)) return std::nullopt;
    std::string buffer(xml);  // the parser writes into it
    try {
        rapidxml::xml_document<> document;
        document.parse<rapidxml::parse_validate_closing_tags>(buffer.data());
        for (auto* node = document.first_node(); node; node = node->next_sibling()) {
            if (node->type() == rapidxml::node_element) return Copy(*node);
        }
    } catch (const rapidxml::parse_error&) {}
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
    return child ? child->text : std::string();
}

std::string XmlNode::Attribute(std::string_view wanted) const {
    const auto found = attributes.find(wanted);
    return found == attributes.end() ? std::string() : found->second;
}

}

#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Velkor {

/// One element of an XML text, with its children in order.
struct XmlNode {
    std::string name;
    std::string text;  // of the element itself, entities resolved; nothing for white space between elements
    std::map<std::string, std::string, std::less<>> attributes;
    std::vector<XmlNode> children;

    /// The root element; nothing when the text is no XML or nests deeper than 100 levels.
    static std::optional<XmlNode> Parse(std::string_view xml);

    const XmlNode* Child(std::string_view name) const;  // the first of that name, or null
    std::string ChildText(std::string_view name) const;
    std::string Attribute(std::string_view name) const;
};

}

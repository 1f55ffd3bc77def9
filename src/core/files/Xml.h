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
    std::string text;  // the element's own text, with entities resolved; parts that are only white space are left out, except CDATA
    std::map<std::string, std::string, std::less<>> attributes;
    std::vector<XmlNode> children;

    /// Returns the root element, or nothing if the text isn't XML or has more than 100 nested levels.
    static std::optional<XmlNode> Parse(std::string_view xml);

    const XmlNode* Child(std::string_view name) const;  // first child with that name, or null
    std::string ChildText(std::string_view name) const;
    std::string Attribute(std::string_view name) const;
};

}

/*
 * Turns XML into a tree of `PropertyValue`, or reports it to an `XmlHandler` piece by piece. Both
 * ways parse the whole document first, so malformed XML gives an empty value or `false`, without a
 * single call to the handler.
 */
#include <cstdlib>

#include "core/files/Xml.h"
#include "engine/system/Files.h"

namespace engine {
namespace {

PropertyValue FromXml(const Velkor::XmlNode& node) {
    PropertyValue value;
    if (node.name == "dict") {
        // Children are read as pairs of key and value. Of five children, the last is a key without
        // a value and is ignored. If a key occurs twice, the later value wins.
        for (std::size_t i = 0; i + 1 < node.children.size(); i += 2) {
            value.entries.insert_or_assign(node.children[i].text, FromXml(node.children[i + 1]));
        }
    } else if (node.name == "array") {
        for (const Velkor::XmlNode& child : node.children) value.list.push_back(FromXml(child));
    } else if (node.name == "true" || node.name == "false") {
        value.text = node.name;
    } else {
        value.text = node.text;
    }
    return value;
}

// Goes depth first: a node's text is reported before its children, and its end after them.
void Walk(const Velkor::XmlNode& node, XmlHandler& handler) {
    handler.OnStart(node.name, node.attributes);
    if (!node.text.empty()) handler.OnText(node.text);
    for (const Velkor::XmlNode& child : node.children) Walk(child, handler);
    handler.OnEnd(node.name);
}

}

PropertyValue PropertyValue::Parse(std::string_view xml) {
    const auto root = Velkor::XmlNode::Parse(xml);
    return root && root->name == "plist" && !root->children.empty() ? FromXml(root->children.front()) : PropertyValue();
}

PropertyValue PropertyValue::Load(const std::string& path) {
    const auto xml = Files::Read(path);
    return xml ? Parse(*xml) : PropertyValue();
}

// The result points into this value, so it mustn't be used after the value is gone.
const PropertyValue* PropertyValue::Find(std::string_view key) const {
    const auto found = entries.find(key);
    return found == entries.end() ? nullptr : &found->second;
}

std::string PropertyValue::Text(std::string_view key, std::string_view otherwise) const {
    const PropertyValue* value = Find(key);
    return value ? value->text : std::string(otherwise);
}

// `otherwise` is only for a missing key. Text that doesn't start with a number gives 0.
double PropertyValue::Number(std::string_view key, double otherwise) const {
    const PropertyValue* value = Find(key);
    return value ? std::atof(value->text.c_str()) : otherwise;
}

bool ReadXml(std::string_view xml, XmlHandler& handler) {
    const auto root = Velkor::XmlNode::Parse(xml);
    if (root) Walk(*root, handler);
    return root.has_value();
}

bool ReadXmlFile(const std::string& path, XmlHandler& handler) {
    const auto xml = Files::Read(path);
    return xml && ReadXml(*xml, handler);
}

}

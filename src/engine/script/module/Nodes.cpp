/*
 * Gives scripts the node tree and the nodes that show something, such as sprites, labels and
 * colour layers, plus a few functions about the screen, the running scene and files. Member
 * functions whose parameters already suit scripts are bound directly. Lambdas adapt the others:
 * they join two numbers into a point or size, choose an overload or fill in defaults. A class is
 * registered after the one it names as its base, so `Node` comes first and `Layer` precedes
 * `ColourLayer`.
 */
#include "engine/Loop.h"
#include "engine/pictures/NineSlice.h"
#include "engine/pictures/Progress.h"
#include "engine/pictures/Sprite.h"
#include "engine/script/module/Module.h"
#include "engine/system/Files.h"
#include "engine/text/Label.h"
#include "engine/tree/ClippingNode.h"
#include "engine/tree/Layer.h"
#include "engine/tree/Scene.h"

namespace engine::module {
namespace {

using Number = std::optional<float>;

// Values out of range are clamped: 300 gives 255 and -5 gives 0, whereas a plain cast to a byte
// would turn 300 into 44. Without `a`, alpha is 255.
Rgba Colour(int r, int g, int b, std::optional<int> a) {
    const auto byte = [](int value) { return static_cast<std::uint8_t>(std::clamp(value, 0, 255)); };
    return {byte(r), byte(g), byte(b), byte(a.value_or(255))};
}

// `nameOrTag` is the child's name (a text), its tag (a number) or nil.
void AddChild(Node& node, Required<Node> child, std::optional<int> z, const ScriptValue& nameOrTag) {
    // Without `z`, the child keeps the local z it already has, and isn't reset to 0.
    const int place = z.value_or(child->LocalZ());
    // The kind of the Lua value decides, not its content: 7 is a tag, but the text "7" is a name.
    // A value that `ToText` can't convert raises a ScriptError, and the child isn't added.
    if (nameOrTag.IsNil())
        node.AddChild(child, place);
    else if (nameOrTag.GetKind() == ScriptValue::Kind::Number)
        node.AddChild(child, place, nameOrTag.ToInt());
    else
        node.AddChild(child, place, nameOrTag.ToText());
}

}

void RegisterNodes() {
    // `Children` returns a list of its own, so a script can remove children while it goes through
    // the result. `SetScale` with one number uses it for both axes. `SetColour` passes on only
    // red, green and blue, as opacity has its own functions.
    Space().Class<Node>("Node").Has({
        Creator("Create", &Node::Create),
        {"AddChild", &AddChild},
        {"RemoveChild", [](Node& node, Required<Node> child) { node.RemoveChild(child); }},
        {"RemoveAllChildren", [](Node& node) { node.RemoveAllChildren(); }},
        {"RemoveFromParent", [](Node& node) { node.RemoveFromParent(); }},
        {"Parent", &Node::Parent},
        {"Children", [](Node& node) { return std::vector<Node*>(node.Children().begin(), node.Children().end()); }},
        {"Find",
         [](Node& node, const ScriptValue& nameOrTag) {
             // Follows the same rule as `AddChild`: a number is looked up as a tag, anything else
             // as a name.
             return nameOrTag.GetKind() == ScriptValue::Kind::Number ? node.Find(nameOrTag.ToInt()) : node.Find(nameOrTag.ToText());
         }},
        {"Need", [](Node& node, const std::string& name) { return node.Need(name); }},
        {"Name", &Node::Name},
        {"SetName", &Node::SetName},
        {"Tag", &Node::Tag},
        {"SetTag", &Node::SetTag},
        {"LocalZ", &Node::LocalZ},
        {"SetLocalZ", &Node::SetLocalZ},
        {"Position", &Node::Position},
        {"SetPosition", [](Node& node, float x, float y) { node.SetPosition(x, y); }},
        {"SetAnchor", [](Node& node, float x, float y) { node.SetAnchor(x, y); }},
        {"ContentSize", [](Node& node) { return node.ContentSize(); }},
        {"SetContentSize", [](Node& node, float width, float height) { node.SetContentSize({width, height}); }},
        {"SetScale", [](Node& node, float x, Number y) { node.SetScale(x, y.value_or(x)); }},
        {"SetRotation", &Node::SetRotation},
        {"IsVisible", &Node::IsVisible},
        {"SetVisible", &Node::SetVisible},
        {"Opacity", &Node::Opacity},
        {"SetOpacity", &Node::SetOpacity},
        {"SetPassesOpacity", &Node::SetPassesOpacity},
        {"SetColour", [](Node& node, int r, int g, int b) { node.SetColour(Colour(r, g, b, {}).Colour()); }},
    });

    // For an empty name, `Create` uses the overload without a picture and doesn't look for a file.
    Space().Class<Sprite, Node>("Sprite").Has({
        Creator("Create", [](const std::string& picture) { return picture.empty() ? Sprite::Create() : Sprite::Create(picture); }),
        {"SetPicture", [](Sprite& sprite, const std::string& picture) { return sprite.SetPicture(picture); }},
        {"SetFlipped", &Sprite::SetFlipped},
    });
    Space()
        .Class<NineSlice, Node>("NineSlice")
        .Has({
            Creator("Create", [](const std::string& picture) { return NineSlice::Create(picture); }),
        });
    // `Create` takes a sprite that the script has already made, not the name of a picture.
    Space()
        .Class<Progress, Node>("Progress")
        .Has({
            Creator("Create", [](Required<Sprite> sprite) { return Progress::Create(sprite); }),
            {"SetPercent", &Progress::SetPercent},
        });

    // In scripts: Label.Create(text, font size, width of the box, alignment), with alignment 0 for left, 1 for centre and 2 for right.
    Space().Class<Label, Node>("Label").Has({
        Creator("Create",
                [](const std::string& text, float size, Number width, std::optional<AlignX> align) {
                    // A script can choose only the width of the box. The height is passed as 0,
                    // and so is a width that was left out.
                    return Label::Create(text, "", size, {width.value_or(0), 0}, align.value_or(AlignX::Left));
                }),
        {"Text", &Label::Text},
        {"SetText", &Label::SetText},
        {"SetTextColour", [](Label& label, int r, int g, int b, std::optional<int> a) { label.SetTextColour(Colour(r, g, b, a)); }},
        {"SetOutline", [](Label& label, int width, int r, int g, int b) { label.SetOutline(Colour(r, g, b, {}), width); }},
        {"SetShadow", [](Label& label, float x, float y) { label.SetShadow({0, 0, 0}, {x, y}); }},
    });

    Space().Class<Layer, Node>("Layer").Has({Creator("Create", &Layer::Create)});
    Space()
        .Class<ColourLayer, Layer>("ColourLayer")
        .Has({
            Creator("Create",
                    [](int r, int g, int b, std::optional<int> a, Number width, Number height) {
                        // Each missing measure is filled in separately: with a width of 100 and no
                        // height, the layer is 100 wide and as high as the design size.
                        const Size window = Screen::DesignSize();
                        return ColourLayer::Create(Colour(r, g, b, a), {width.value_or(window.width), height.value_or(window.height)});
                    }),
        });
    Space()
        .Class<ClippingNode, Node>("ClippingNode")
        .Has({
            Creator("Create", &ClippingNode::Create),
            {"SetStencil", &ClippingNode::SetStencil},
        });

    // These are called on the module itself, without a node. `RunningScene` is cast to `Node*`
    // because `Scene` isn't registered as a class here, so scripts use the scene as a plain node.
    Space().Has({
        {"RunningScene", [] { return static_cast<Node*>(Loop::RunningScene()); }},
        {"DesignSize", &Screen::DesignSize},
        {"FileExists", [](const std::string& name) { return Files::Exists(name); }},
    });
}

}

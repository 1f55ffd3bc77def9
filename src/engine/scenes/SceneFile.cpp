#include "engine/scenes/SceneFile.h"

#include "core/trace/Trace.h"
#include "engine/pictures/NineSlice.h"
#include "engine/pictures/Particles.h"
#include "engine/pictures/Sprite.h"
#include "engine/scenes/SceneRoot.h"
#include "engine/text/BitmapText.h"
#include "engine/text/Label.h"
#include "engine/tree/Layer.h"
#include "engine/widgets/Widget.h"

namespace engine {

Node* SceneFile::Load(const std::string& path) {
    constexpr int kMostLevels = 20;
    static int levels = 0;  // depth of files inside files; too many levels mean that a file contains itself
    if (levels >= kMostLevels) {
        Velkor::Trace::WriteWarning("SceneFile::Load: %s holds itself", path);
        return nullptr;
    }
    auto data = SceneData::Load(path);
    if (!data) return nullptr;
    ++levels;
    Node* root = SceneRoot::Create(std::move(data));
    --levels;
    return root;
}

namespace {

/// Returns a new node of the same kind, with the same picture or text. `Copy` adds the rest. Classes that aren't listed
/// here become plain nodes.
Node* CopyAlone(Node& node) {
    if (auto* sprite = dynamic_cast<Sprite*>(&node)) {
        auto* copy = Sprite::Create();
        copy->CopyFrom(*sprite);
        return copy;
    }
    if (auto* label = dynamic_cast<Label*>(&node)) {
        auto* copy = Label::Create({}, {}, label->FontSize());
        copy->CopyFrom(*label);
        return copy;
    }
    if (auto* slices = dynamic_cast<NineSlice*>(&node)) {
        auto* copy = NineSlice::Create(slices->Frame(), slices->Middle());
        copy->CopyFrom(*slices);
        return copy;
    }
    if (auto* text = dynamic_cast<BitmapText*>(&node)) {
        auto* copy = Make<BitmapText>();
        copy->CopyFrom(*text);
        return copy;
    }
    if (auto* particles = dynamic_cast<Particles*>(&node)) {
        auto* copy = Particles::Create({});
        copy->CopyFrom(*particles);
        return copy;
    }
    if (dynamic_cast<ColourLayer*>(&node)) return ColourLayer::Create({}, node.ContentSize());
    if (dynamic_cast<SceneRoot*>(&node)) return SceneRoot::Create();
    if (typeid(node) != typeid(Node)) Velkor::Trace::WriteWarning("SceneFile::Copy: %s is copied as a plain node", node.Name());
    return Node::Create();
}

}

Node* SceneFile::Copy(Node* node) {
    if (!node) return nullptr;
    if (auto* widget = dynamic_cast<Widget*>(node)) return widget->Clone();
    Node* copy = CopyAlone(*node);
    copy->TakeFrom(*node);
    const std::vector<Strong<Node>> children = node->Children();
    for (const auto& child : children) copy->AddChild(Copy(child));
    // Do this last: the copied root looks for its nodes in the complete copy.
    if (auto* root = dynamic_cast<SceneRoot*>(node)) static_cast<SceneRoot*>(copy)->BecomeCopyOf(*root);
    return copy;
}

void SceneFile::ForgetAll() { SceneData::ForgetAll(); }

}

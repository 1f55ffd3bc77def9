#pragma once
#include <functional>
#include <string>

#include "engine/text/Label.h"
#include "engine/tree/Node.h"

namespace gallery {

/// One page of the gallery. It registers itself:
///   static const Page sprites("Sprites", [](engine::Node& page) { page.AddChild(…); });
/// `build` gets an empty node that is as large as the screen. With `--shots`, the picture is taken after `seconds`.
struct Page {
    using Build = std::function<void(engine::Node& page)>;
    Page(std::string name, Build build, float seconds = 0);

    std::string name;
    Build build;
    float seconds;
};

/// Adds a node to the page, and an optional caption below it.
template <class T>
T* Show(engine::Node& page, T* node, engine::Vec2 at, const std::string& caption = {}) {
    node->SetPosition(at);
    page.AddChild(node);
    if (!caption.empty()) {
        auto* label = engine::Label::Create(caption, "", 14);
        label->SetAnchor(0.5f, 1);
        const engine::Rect box = node->BoundingBox();
        label->SetPosition(box.Centre().x, box.MinY() - 6);
        page.AddChild(label);
    }
    return node;
}

}

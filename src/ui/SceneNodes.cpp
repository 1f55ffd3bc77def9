/*
 * Replaces nodes in a scene tree and writes text into named nodes of several kinds.
 */
#include "ui/SceneNodes.h"

#include "engine/Label.h"

namespace PvMobile {

void PutInPlace(engine::Node& old, engine::Node& fresh, bool takeLook) {
    engine::Node* parent = old.Parent();
    if (!parent) return;
    // The old node is removed last, since its look and z are read first.
    if (takeLook) fresh.TakeFrom(old);
    parent->AddChild(&fresh, old.LocalZ());
    old.RemoveFromParent();
}

bool WriteText(engine::Node& root, std::string_view name, const std::string& text) {
    // The comma makes this true after writing; a null node gives false, so the next kind is tried.
    const auto write = [&](auto* node) { return node && (node->SetText(text), true); };
    engine::Node* node = root.Find(name);
    return write(dynamic_cast<engine::TextWidget*>(node)) || write(dynamic_cast<engine::BitmapTextWidget*>(node)) ||
           write(dynamic_cast<engine::Label*>(node)) || write(dynamic_cast<engine::BitmapText*>(node));
}

}

#include "ui/layout/SceneNodes.h"

#include <algorithm>

#include "engine/text/BitmapText.h"
#include "engine/text/Label.h"
#include "engine/widgets/BitmapTextWidget.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/TextWidget.h"

namespace PvMobile {

void AddOnTop(engine::Node& parent, engine::Node& node) {
    int highest = 0;
    for (const auto& child : parent.Children()) highest = std::max(highest, child->LocalZ());
    parent.AddChild(&node, highest);
}

void PutInPlace(engine::Node& old, engine::Node& fresh, bool takeLook) {
    engine::Node* parent = old.Parent();
    if (!parent) return;
    if (takeLook) fresh.TakeFrom(old);
    if (engine::ListView::ReplaceItem(&old, dynamic_cast<engine::Widget*>(&fresh))) return;
    parent->AddChild(&fresh, old.LocalZ());
    old.RemoveFromParent();
}

bool WriteText(engine::Node* node, const std::string& text) {
    const auto write = [&](auto* kind) { return kind && (kind->SetText(text), true); };
    return write(dynamic_cast<engine::TextWidget*>(node)) || write(dynamic_cast<engine::BitmapTextWidget*>(node)) ||
           write(dynamic_cast<engine::Label*>(node)) || write(dynamic_cast<engine::BitmapText*>(node));
}

}

#include "ui/layout/SceneNodes.h"

#include <algorithm>

#include "engine/text/BitmapText.h"
#include "engine/text/Label.h"
#include "engine/widgets/BitmapTextWidget.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/TextWidget.h"
#include "ui/texts/ExText.h"
#include "ui/texts/LabelOutline.h"
#include "ui/texts/LabelShadow.h"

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
    const auto writeOwn = [&](auto* kind) { return kind && (kind->setString(text), true); };
    return writeOwn(dynamic_cast<ExText*>(node)) || writeOwn(dynamic_cast<LabelOutline*>(node)) ||
           writeOwn(dynamic_cast<LabelShadow*>(node)) || write(dynamic_cast<engine::TextWidget*>(node)) ||
           write(dynamic_cast<engine::BitmapTextWidget*>(node)) || write(dynamic_cast<engine::Label*>(node)) ||
           write(dynamic_cast<engine::BitmapText*>(node));
}

}

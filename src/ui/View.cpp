#include "ui/View.h"

#include "app/MultiLanguage.h"
#include "core/Trace.h"
#include "engine/Layer.h"
#include "engine/Loop.h"
#include "engine/Menu.h"
#include "engine/Widget.h"
#include "ui/DisplayFix.h"

namespace PvMobile::ui {
namespace {

constexpr char kMenuName[] = "RowMenu";

engine::Node* MakeArea(const Row& row) {
    const engine::Size box = DisplayFix::Points(row.look.box);
    if (row.kind == Kind::Fill)
        return engine::ColourLayer::Create(row.look.colour, box == engine::Size() ? engine::Screen::WindowSize() : box);
    auto* node = engine::Node::Create();
    node->SetContentSize(box);
    return node;
}

engine::Node* MakePicture(const Row& row) {
    const engine::Size box = DisplayFix::Points(row.look.box);
    if (row.kind == Kind::NineSlice) {
        auto* slices = engine::NineSlice::Create(row.source);
        if (row.look.box != engine::Size()) slices->SetContentSize(box);
        slices->SetFlipped(row.look.flipX, row.look.flipY);
        return slices;
    }
    auto* sprite = engine::Sprite::Create(row.source);
    sprite->SetFlipped(row.look.flipX, row.look.flipY);
    return sprite;
}

engine::Node* MakeBitmapText(const Row& row) {
    return engine::BitmapText::Create(TextOf(row.source), row.look.font, engine::Screen::Points(row.look.box.width), row.look.align);
}

engine::Node* MakeOfKind(const Row& row) {
    switch (row.kind) {
        case Kind::Node:
        case Kind::Fill:
            return MakeArea(row);
        case Kind::Picture:
        case Kind::NineSlice:
            return MakePicture(row);
        case Kind::Text:
            return MakeText(TextOf(row.source), row.look);
        case Kind::BitmapText:
            return MakeBitmapText(row);
        case Kind::Button:
            return engine::Button::Create(row.source, row.look.pressed, row.look.disabled);
        case Kind::MenuItem:
            return engine::LookItem::CreateFromFiles(row.source, row.look.pressed, row.look.disabled);
    }
    return engine::Node::Create();
}

void Stretch(engine::Node& node, const Row& row) {
    const engine::Size own = node.ContentSize(), box = DisplayFix::Points(row.look.box);
    const bool stretches = row.kind == Kind::Picture || row.kind == Kind::Button || row.kind == Kind::MenuItem;
    const auto factor = [&](float wanted, float present) { return stretches && wanted && present ? wanted / present : 1; };
    node.SetScale(row.look.scale * factor(box.width, own.width), row.look.scale * factor(box.height, own.height));
}

/// Items of one parent and z share a menu.
engine::Node& MenuOf(engine::Node& parent, int z) {
    for (const auto& child : parent.Children()) {
        if (child->Name() == kMenuName && child->LocalZ() == z) return *child;
    }
    auto* menu = engine::Menu::Create();
    menu->SetPassesOpacity(true);
    parent.AddChild(menu, z, kMenuName);
    return *menu;
}

}

std::string TextOf(const std::string& textOrKey) {
    return textOrKey.starts_with("STRING_") ? MultiLanguage::SystemInfoString(textOrKey) : textOrKey;
}

engine::Label* MakeText(const std::string& text, const Look& look) {
    auto* label =
        engine::Label::Create(text, look.font, engine::Screen::Points(look.size), DisplayFix::Points(look.box), look.align, look.alignY);
    label->SetTextColour(look.colour);
    if (look.outline) label->SetOutline(*look.outline, look.outlineWidth);
    if (look.shadow) label->SetShadow(*look.shadow, {look.shadowOffset.x, look.shadowOffset.y});
    return label;
}

engine::Node* Make(const Row& row) {
    engine::Node* node = MakeOfKind(row);
    const Look& look = row.look;
    node->SetAnchor(row.anchor);
    Stretch(*node, row);
    if (look.rotation) node->SetRotation(look.rotation);
    if (row.kind != Kind::Text && row.kind != Kind::Fill && look.colour != kWhite) node->SetColour(look.colour);
    if (look.opacity != 255) node->SetOpacity(look.opacity);
    node->SetVisible(!look.hidden);
    node->SetTag(look.tag);
    node->SetName(row.name);
    return node;
}

void View::Build(engine::Node& root, std::span<const Row> rows) {
    m_root = &root;
    for (const Row& row : rows) {
        engine::Node* parent = *row.parent ? Find(row.parent) : &root;
        if (!parent) {
            Velkor::Trace::WriteError("View::Build : %s has no parent %s", row.name, row.parent);
            parent = &root;
        }
        engine::Node* node = Make(row);
        const bool onScreen = parent == &root && root.ContentSize() == engine::Size();
        node->SetPosition(DisplayFix::Percent(onScreen ? nullptr : parent, row.place) + DisplayFix::Points(row.look.offset));
        if (row.kind == Kind::MenuItem)
            MenuOf(*parent, row.look.z).AddChild(node);
        else
            parent->AddChild(node, row.look.z);
        m_nodes.insert_or_assign(row.name, node);
    }
}

engine::Node* View::Find(std::string_view name) {
    if (const auto node = m_nodes.find(name); node != m_nodes.end()) return node->second;
    engine::Node* node = m_root ? m_root->Find(name) : nullptr;
    if (node && node != m_root.Get()) m_nodes.emplace(name, node);
    return node;
}

engine::Node* View::Stranger(std::string_view name) const {
    const auto node = m_strangers.find(name);
    return node == m_strangers.end() ? nullptr : node->second.Get();
}

engine::Node& View::KeepStranger(std::string_view name, engine::Node* fresh) {
    Velkor::Trace::WriteError("View::Get : there is no such %s", std::string(name));
    return *(m_strangers[std::string(name)] = engine::Strong<engine::Node>::Adopt(fresh));
}

engine::Sprite& View::Picture(std::string_view name) { return Get<engine::Sprite>(name); }
engine::Button& View::Button(std::string_view name) { return Get<engine::Button>(name); }
engine::LookItem& View::MenuItem(std::string_view name) { return Get<engine::LookItem>(name); }

void View::OnClick(std::string_view name, engine::Slot onClick) {
    if (auto* item = dynamic_cast<engine::MenuItem*>(Find(name))) return item->OnClick(std::move(onClick));
    Get<engine::Widget>(name).OnClick(std::move(onClick));
}

void View::Show(std::string_view name, bool on) { Node(name).SetVisible(on); }

}

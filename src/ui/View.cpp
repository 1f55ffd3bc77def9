/*
 * Turns tables of rows into nodes and finds these nodes again by name. For each row in turn,
 * `BuildRow` looks up the parent, lets `Make` create and style the node, then positions it,
 * attaches it and records it in `m_nodes`. The accessors go through `Find`, which tries `m_nodes`
 * first and then searches below the root of the latest `Build`. Where no node of the wanted kind
 * turns up, `Get` falls back on a dummy from `m_strangers`, so that callers needn't check for
 * null.
 */
#include "ui/View.h"

#include "app/text/MultiLanguage.h"
#include "app/web/WebSprite.h"
#include "core/text/TypeName.h"
#include "engine/Loop.h"
#include "engine/pictures/NineSlice.h"
#include "engine/pictures/Sprite.h"
#include "engine/system/Missing.h"
#include "engine/text/BitmapText.h"
#include "engine/tree/Layer.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "engine/widgets/TextWidget.h"
#include "engine/widgets/Widget.h"
#include "ui/layout/DisplayFix.h"
#include "ui/layout/SceneNodes.h"

namespace PvMobile::ui {
namespace {

constexpr char kMenuName[] = "RowMenu";
constexpr int kUnderChildren = -1;

engine::Node* MakeArea(const Row& row) {
    const engine::Size box = DisplayFix::Points(row.look.box);
    if (row.kind == Kind::Fill)
        return engine::ColourLayer::Create(row.look.colour, box == engine::Size() ? engine::Screen::WindowSize() : box);
    auto* node = engine::Node::Create();
    node->SetContentSize(box);
    return node;
}

/// Paths of the normal, pressed and disabled pictures; empty if the source doesn't name one.
using Pictures = std::array<std::string, 3>;

// Expands the braces of a source. In the folder "Result/", "Close{,_Down}.png" gives
// "Result/Close.png", "Result/Close_Down.png" and an empty third path. A source without braces
// only fills the first path.
Pictures PicturesOf(std::string_view source, std::string_view folder) {
    if (source.empty()) return {};
    const std::string path = source.starts_with('/') ? std::string(source.substr(1)) : std::string(folder).append(source);
    const std::size_t open = path.find('{'), close = path.find('}');
    if (open == path.npos || close == path.npos) return {path};
    Pictures pictures;
    std::size_t from = open + 1;
    for (std::string& picture : pictures) {
        // Not `>=`: after a comma just before the brace, `from` equals `close`, and this last,
        // empty entry still counts. Once the entry that ends at the brace has been read, `from` is
        // `close + 1`.
        if (from > close) break;
        const std::size_t to = std::min(path.find(',', from), close);
        picture = path.substr(0, open) + path.substr(from, to - from) + path.substr(close + 1);
        from = to + 1;
    }
    return pictures;
}

engine::Node* MakeSprite(const std::string& picture, const Look& look) {
    auto* sprite = engine::Sprite::Create(picture);
    sprite->SetFlipped(look.flipX, look.flipY);
    return sprite;
}

engine::Node* MakeMirrored(const std::string& picture, const Look& look) {
    auto* whole = engine::Node::Create();
    // The parent draws nothing itself, so a tint or opacity set on it must reach the two halves.
    whole->SetPassesOpacity(true);
    whole->SetPassesColour(true);
    for (const bool right : {false, true}) {
        // The right half is flipped the opposite way from the left one. With `flipX`, the left
        // half is the flipped one, so the whole picture is mirrored.
        engine::Node* half = MakeSprite(picture, {.flipX = right != look.flipX, .flipY = look.flipY});
        const engine::Size size = half->ContentSize();
        // With this anchor, the halves meet exactly at x = `size.width`, and the whole is twice as
        // wide as one picture.
        half->SetAnchor(kLeftBottom);
        half->SetPosition(right ? size.width : 0, 0);
        whole->AddChild(half, kUnderChildren);
        whole->SetContentSize({2 * size.width, size.height});
    }
    return whole;
}

engine::Node* MakeWebPicture(const std::string& placeholder, const Look& look) {
    WebSprite* sprite = WebSprite::Create();
    if (look.box != engine::Size()) sprite->SetTextureRect({{}, DisplayFix::Points(look.box) * look.scale}, ResolutionPolicy::Stretch);
    if (!placeholder.empty()) sprite->SetTextureWithFile(placeholder);
    return sprite;
}

engine::Node* MakeNineSlice(const std::string& picture, const Look& look) {
    auto* slices = engine::NineSlice::Create(picture);
    if (look.box != engine::Size()) slices->SetContentSize(DisplayFix::Points(look.box));
    slices->SetFlipped(look.flipX, look.flipY);
    return slices;
}

engine::Node* MakeOfKind(const Row& row, std::string_view folder) {
    const Look& look = row.look;
    // This also runs for texts, whose cases ignore the result and read `row.source` themselves.
    const auto [normal, pressed, disabled] = PicturesOf(row.source, folder);
    switch (row.kind) {
        case Kind::Node:
        case Kind::Fill:
            return MakeArea(row);
        case Kind::Picture:
            // A row without a source gives an empty sprite, which can get its picture later.
            return normal.empty() ? engine::Sprite::Create() : MakeSprite(normal, look);
        case Kind::Mirrored:
            return MakeMirrored(normal, look);
        case Kind::WebPicture:
            return MakeWebPicture(normal, look);
        case Kind::NineSlice:
            return MakeNineSlice(normal, look);
        case Kind::Text:
            return MakeText(TextOf(std::string(row.source)), look);
        case Kind::BitmapText:
            return engine::BitmapText::Create(TextOf(std::string(row.source)), look.font, engine::Screen::Points(look.box.width),
                                              look.align);
        case Kind::Button:
            return engine::Button::Create(normal, pressed, disabled);
        case Kind::MenuItem:
            return engine::LookItem::CreateFromFiles(normal, pressed, disabled);
    }
    // Each kind returns above, so only a value outside the enum gets here.
    return engine::Node::Create();
}

// Sets the scale that brings a picture or button to its box. With scale 1, a picture of 200 x 50
// in a box of 100 x 0 gets 0.5 across and 1 down, because a 0 in the box leaves that direction
// alone. Areas, nine-slices and texts got their box when they were created, so only `look.scale`
// applies to them.
void Stretch(engine::Node& node, const Row& row) {
    const engine::Size own = node.ContentSize(), box = DisplayFix::Points(row.look.box);
    const bool stretches = row.kind == Kind::Picture || row.kind == Kind::WebPicture || row.kind == Kind::Mirrored ||
                           row.kind == Kind::Button || row.kind == Kind::MenuItem;
    // Testing `present` also prevents a division by zero for a sprite that has no picture yet.
    const auto factor = [&](float wanted, float present) { return stretches && wanted && present ? wanted / present : 1; };
    node.SetScale(row.look.scale * factor(box.width, own.width), row.look.scale * factor(box.height, own.height));
}

/// Returns the menu for items with this parent and z. Creates it for the first item.
engine::Node& MenuOf(engine::Node& parent, int z) {
    for (const auto& child : parent.Children()) {
        // The z must match too: items are drawn at the z of their menu, so items with different z
        // need separate menus.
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

// Applies the properties that all kinds share. The position and z are left out, because they
// depend on the parent.
engine::Node* Make(const Row& row, std::string_view folder) {
    engine::Node* node = MakeOfKind(row, folder);
    const Look& look = row.look;
    node->SetAnchor(look.anchor);
    Stretch(*node, row);
    if (look.rotation) node->SetRotation(look.rotation);
    // Texts and areas received their colour on creation. Setting it here as well would tint them a
    // second time.
    if (row.kind != Kind::Text && row.kind != Kind::Fill && look.colour != kWhite) node->SetColour(look.colour);
    if (look.opacity != 255) node->SetOpacity(look.opacity);
    node->SetVisible(!look.hidden);
    node->SetTag(look.tag);
    node->SetName(std::string(row.name));
    return node;
}

void View::Build(engine::Node& root, const Rows& table) {
    m_root = &root;
    for (const Row& row : table.rows) BuildRow(root, row, table.folder);
    for (const Row& row : table.more) BuildRow(root, row, table.folder);
}

// Rows must come after the row of their parent, because the parent is looked up at once. If it
// isn't found, the node goes to the root, so a wrong name leads to a misplaced node and a warning.
void View::BuildRow(engine::Node& root, const Row& row, const std::string& folder) {
    engine::Node* parent = row.parent.empty() ? &root : Find(row.parent);
    if (!parent) {
        engine::ReportMissing("node", std::string(row.parent) + ", the parent of " + std::string(row.name));
        parent = &root;
    }
    engine::Node* node = Make(row, folder);
    // `Percent` gets null in place of a parent that has no size to take fractions of.
    const bool onScreen = parent == &root && root.ContentSize() == engine::Size();
    node->SetPosition(DisplayFix::Percent(onScreen ? nullptr : parent, row.place) + DisplayFix::Points(row.look.offset));
    if (row.kind == Kind::MenuItem)
        MenuOf(*parent, row.look.z).AddChild(node);
    else
        parent->AddChild(node, row.look.z);
    // Replaces an earlier entry of the same name, so that later rows with this parent go below the
    // newest node.
    m_nodes.insert_or_assign(std::string(row.name), node);
}

// Nodes found below the root are remembered, which saves the next search and keeps them alive. A
// remembered node is still returned after it has left the tree.
engine::Node* View::Find(std::string_view name) {
    if (const auto node = m_nodes.find(name); node != m_nodes.end()) return node->second;
    engine::Node* node = m_root ? m_root->Find(name) : nullptr;
    // The root isn't stored: the view is usually a member of it, and a strong reference would then
    // keep the root alive through its own member.
    if (node && node != m_root.Get()) m_nodes.emplace(name, node);
    return node;
}

engine::Node* View::Stranger(std::string_view name) const {
    const auto node = m_strangers.find(name);
    return node == m_strangers.end() ? nullptr : node->second.Get();
}

// Logs the missing name and keeps the dummy for it. Later calls of `Get` for the same kind find
// the dummy through `Stranger`, so they don't log again.
engine::Node& View::KeepStranger(std::string_view name, engine::Node* fresh) {
    std::string missing(name);
    // If the name exists but has another type, the warning names both types, which tells a wrong
    // accessor from a wrong name.
    if (const engine::Node* other = Find(name))
        missing += " as " + Velkor::TypeName(typeid(*fresh)) + " (it is " + Velkor::TypeName(typeid(*other)) + ")";
    engine::ReportMissing("node", missing);
    return *(m_strangers[std::string(name)] = engine::Strong<engine::Node>::Adopt(fresh));
}

// A text widget isn't a label itself but holds one, so it is tried first.
engine::Label& View::Text(std::string_view name) {
    auto* widget = dynamic_cast<engine::TextWidget*>(Find(name));
    return widget ? *widget->GetLabel() : Get<engine::Label>(name);
}

void View::Write(std::string_view name, const std::string& text) {
    if (!WriteText(Find(name), text)) Text(name).SetText(text);
}

engine::Sprite& View::Picture(std::string_view name) { return Get<engine::Sprite>(name); }
WebSprite& View::WebPicture(std::string_view name) { return Get<WebSprite>(name); }
engine::Button& View::Button(std::string_view name) { return Get<engine::Button>(name); }
engine::LookItem& View::MenuItem(std::string_view name) { return Get<engine::LookItem>(name); }

// Menu items and widgets take their handlers through different classes, hence the two attempts. If
// the name fits neither, the handler goes to a dummy widget and isn't called by any click on the
// screen.
void View::OnClick(std::string_view name, engine::Slot onClick) {
    if (auto* item = dynamic_cast<engine::MenuItem*>(Find(name))) return item->OnClick(std::move(onClick));
    Get<engine::Widget>(name).OnClick(std::move(onClick));
}

void View::Show(std::string_view name, bool on) { Node(name).SetVisible(on); }

}

#pragma once
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Callback.h"
#include "engine/Geometry.h"
#include "engine/text/BitmapText.h"
#include "engine/text/Label.h"

namespace engine {
class Button;
class LookItem;
class NineSlice;
class Sprite;
}

namespace PvMobile {
class WebSprite;
}

namespace PvMobile::ui {

using engine::kBlack, engine::kWhite, engine::kYellow, engine::kRed;

/// What a row makes.
enum Kind : std::uint8_t {
    Node,        // an empty node; `box` is its size
    Fill,        // an area of one colour; `box` or else the whole window
    Picture,     // a sprite; a `box` stretches it
    Mirrored,    // the left half of a picture, and its mirror image beside it
    WebPicture,  // shows the row's picture, if any, until `LoadWebPicture` has brought its own; a `box` stretches both
    NineSlice,   // a picture whose middle stretches to `box`
    Text,        // a text or its key
    BitmapText,  // `font` is the ".fnt" file
    Button,      // a widget
    MenuItem,    // in the parent's menu
};

inline constexpr engine::Vec2 kCentre{0.5f, 0.5f}, kLeft{0, 0.5f}, kRight{1, 0.5f}, kTop{0.5f, 1}, kBottom{0.5f, 0}, kLeftTop{0, 1},
    kRightTop{1, 1}, kLeftBottom{0, 0}, kRightBottom{1, 0};

/// What a row may say beyond its place. Lengths are design pixels. Name what you need, in this order.
struct Look {
    engine::Vec2 anchor = kCentre;
    engine::Vec2 offset = {};  // added to the place
    float size = 24;           // of the font
    const char* font = "STHeitiTC-Medium";
    engine::Rgb colour = kWhite;  // of a text or area; tints a picture
    std::optional<engine::Rgb> outline = {};
    int outlineWidth = 2;
    std::optional<engine::Rgb> shadow = {};
    engine::Vec2 shadowOffset = {0, -2};
    engine::Size box = {};  // height 0 in a text's box: grows with its lines
    engine::AlignX align = engine::AlignX::Left;
    engine::AlignY alignY = engine::AlignY::Top;
    float scale = 1;
    float rotation = 0;
    bool flipX = false, flipY = false;
    int opacity = 255;
    int z = 0;
    int tag = -1;
    bool hidden = false;
};

struct Row {
    std::string_view name;
    Kind kind;
    /// A picture, a text, or a text's key ("STRING_…") in the table "SystemInfo".
    /// A button names its normal, pressed and disabled pictures in one: "Close_{Normal,Push}.png".
    std::string_view source = {};
    std::string_view parent = {};  // a row above, or a node of the tree that is built on; "": its root
    engine::Vec2 place = {};       // fractions of the parent, or of the visible screen on a root without a size
    Look look = {};
};

/// Rows, and the folder of their pictures. A picture that lies elsewhere begins with "/" and counts from the top of the resources.
struct Rows {
    std::string folder;
    std::vector<Row> rows;
};

/// A screen made of rows, and its nodes by name:
///     const ui::Rows kResult{"Result/", {
///         {"board", ui::Picture,  "Board.png",           "",      ui::kCentre},
///         {"title", ui::Text,     "STRING_ROUND_RESULT", "board", {0.50f, 0.90f}, {.size = 38, .outline = ui::kBlack}},
///         {"close", ui::MenuItem, "Close{,_Down}.png",   "board", ui::kRightTop,  {.anchor = ui::kRightTop}},
///     }};
///     m_view.Build(*this, kResult);
/// A member of the screen. It also finds the nodes of a scene file below the root, and keeps those that it gave out.
class View {
public:
    /// Again, with the same or another root: adds to what is there. A name that comes twice means the later node.
    void Build(engine::Node& root, const Rows& rows);

    // A name or kind that isn't there is traced, and gives a node that nobody sees.
    engine::Node& Node(std::string_view name) { return Get<engine::Node>(name); }
    engine::Sprite& Picture(std::string_view name);
    WebSprite& WebPicture(std::string_view name);
    engine::Label& Text(std::string_view name);  // of a scene file's text too; `Write` keeps that one's size right
    engine::BitmapText& BitmapText(std::string_view name) { return Get<engine::BitmapText>(name); }
    engine::Button& Button(std::string_view name);
    engine::LookItem& MenuItem(std::string_view name);
    template <class T>
    T& Get(std::string_view name) {
        if (T* node = dynamic_cast<T*>(Find(name))) return *node;
        if (T* node = dynamic_cast<T*>(Stranger(name))) return *node;
        return static_cast<T&>(KeepStranger(name, new T));
    }
    engine::Node* Find(std::string_view name);  // null when there is none

    void Write(std::string_view name, const std::string& text);  // into a text of any kind
    void OnClick(std::string_view name, engine::Slot onClick);   // of a button, menu item or other widget
    void Show(std::string_view name, bool on = true);
    void Hide(std::string_view name) { Show(name, false); }

private:
    using Nodes = std::map<std::string, engine::Strong<engine::Node>, std::less<>>;
    engine::Node* Stranger(std::string_view name) const;
    engine::Node& KeepStranger(std::string_view name, engine::Node* fresh);

    engine::Weak<engine::Node> m_root;
    Nodes m_nodes, m_strangers;
};

/// One node as a row describes it, without a parent or a place. For what is made at run time.
engine::Node* Make(const Row& row, std::string_view folder = {});
engine::Label* MakeText(const std::string& text, const Look& look = {});
/// The text of a key ("STRING_…") in the player's language; anything else as it is.
std::string TextOf(const std::string& textOrKey);

}

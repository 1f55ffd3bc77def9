#pragma once
#include <initializer_list>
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

/// The kind of node that a row creates.
enum Kind : std::uint8_t {
    Node,        // an empty node; `box` is its size
    Fill,        // an area of one colour; without a `box`, it is as large as the design area
    Picture,     // a sprite; a `box` stretches it
    Mirrored,    // a picture with its mirror image to the right
    WebPicture,  // a picture for `LoadWebPicture`; until it has been downloaded, `source` shows. A `box` stretches both
    NineSlice,   // a picture whose middle stretches to `box`
    Text,        // a label
    BitmapText,  // `font` is the ".fnt" file
    Button,      // a button that isn't in a menu
    MenuItem,    // a button in a menu; items with the same parent and z share one menu
};

inline constexpr engine::Vec2 kCentre{0.5f, 0.5f}, kLeft{0, 0.5f}, kRight{1, 0.5f}, kTop{0.5f, 1}, kBottom{0.5f, 0}, kLeftTop{0, 1},
    kRightTop{1, 1}, kLeftBottom{0, 0}, kRightBottom{1, 0};

/// Optional properties of a row. Lengths are in pixels. Set only those that you need, in this order.
struct Look {
    engine::Vec2 anchor = kCentre;
    engine::Vec2 offset = {};  // added to the row's place
    float size = 24;           // font size
    const char* font = "STHeitiTC-Medium";
    engine::Rgb colour = kWhite;  // colour of a text or area; tints a picture
    std::optional<engine::Rgb> outline = {};
    int outlineWidth = 2;
    std::optional<engine::Rgb> shadow = {};
    engine::Vec2 shadowOffset = {0, -2};
    engine::Size box = {};  // if the height is 0, a text is as high as its lines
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
    /// A picture file, a text, or the key of a text ("STRING_…") in the string table "SystemInfo".
    /// Buttons list their normal, pressed and disabled pictures in braces: "Close_{Normal,Push}.png".
    std::string_view source = {};
    std::string_view parent = {};  // name of an earlier row, or of a node that is already below the root; empty means the root
    engine::Vec2 place = {};       // fractions of the parent's size; on a root without a size, of the visible screen
    Look look = {};
};

/// Rows, and the folder of their pictures. For a picture in another folder, write "/" and its path from the top of the resources.
struct Rows {
    std::string folder;
    /// Not a vector: the compiler would then report a mistake in one row as an error of the whole table.
    /// Doesn't own the rows, so a copy of the table must not outlive the original. A function that returns a table must put its rows into
    /// `more`.
    std::initializer_list<Row> rows;
    std::vector<Row> more = {};  // rows made at run time; built after `rows`
};

/// Creates the nodes of a screen from rows, and finds them by their names:
///     const ui::Rows kResult{"Result/", {
///         {"board", ui::Picture,  "Board.png",           "",      ui::kCentre},
///         {"title", ui::Text,     "STRING_ROUND_RESULT", "board", {0.50f, 0.90f}, {.size = 38, .outline = ui::kBlack}},
///         {"close", ui::MenuItem, "Close{,_Down}.png",   "board", ui::kRightTop,  {.anchor = ui::kRightTop}},
///     }};
///     m_view.Build(*this, kResult);
/// Make the view a member of the screen. The view also finds nodes of scene files below the root, and keeps alive what it has created or
/// found.
class View {
public:
    /// Creates the nodes of the rows below `root`. Further calls add more nodes, also below another root. If several rows have the same
    /// name, the last one is found.
    void Build(engine::Node& root, const Rows& rows);

    // Return the node with this name. If there is none of this kind, a warning is logged, and the result is a dummy that isn't on the
    // screen.
    engine::Node& Node(std::string_view name) { return Get<engine::Node>(name); }
    engine::Sprite& Picture(std::string_view name);
    WebSprite& WebPicture(std::string_view name);
    /// Also finds the label inside a text widget. Change the text with `Write`, which also adapts the widget's size.
    engine::Label& Text(std::string_view name);
    engine::BitmapText& BitmapText(std::string_view name) { return Get<engine::BitmapText>(name); }
    engine::Button& Button(std::string_view name);
    engine::LookItem& MenuItem(std::string_view name);
    template <class T>
    T& Get(std::string_view name) {
        if (T* node = dynamic_cast<T*>(Find(name))) return *node;
        if (T* node = dynamic_cast<T*>(Stranger(name))) return *node;
        return static_cast<T&>(KeepStranger(name, new T));
    }
    engine::Node* Find(std::string_view name);  // null if there is none

    void Write(std::string_view name, const std::string& text);  // changes the text of any text node
    void OnClick(std::string_view name, engine::Slot onClick);   // for buttons, menu items and other widgets
    void Show(std::string_view name, bool on = true);
    void Hide(std::string_view name) { Show(name, false); }

private:
    using Nodes = std::map<std::string, engine::Strong<engine::Node>, std::less<>>;
    void BuildRow(engine::Node& root, const Row& row, const std::string& folder);
    engine::Node* Stranger(std::string_view name) const;
    engine::Node& KeepStranger(std::string_view name, engine::Node* fresh);

    engine::Weak<engine::Node> m_root;
    Nodes m_nodes, m_strangers;  // strangers are the dummies that `Get` returns
};

/// Creates the node of a single row, for nodes that are made at run time. The caller positions it and adds it to a parent.
engine::Node* Make(const Row& row, std::string_view folder = {});
engine::Label* MakeText(const std::string& text, const Look& look = {});
/// Returns the text of a key ("STRING_…") in the player's language, and any other text unchanged.
std::string TextOf(const std::string& textOrKey);

}

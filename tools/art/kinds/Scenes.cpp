/*
 * Makes a scene file from a row and its parts, along with a sheet of the pictures they need.
 * `MakeScene` runs a `SceneMaker`, which turns each part into a JSON node, hangs it below its
 * parent and gives nodes at the top level the movements of the clips. On the way, `Frame` collects
 * the pictures in `m_sheet`, so the sheet can only be made once all nodes exist.
 */
#include <set>

#include "kinds/Clips.h"
#include "kinds/Kinds.h"
#include "roles/Look.h"

// src/engine/scenes/SceneFiles.md describes the format of scene files.
namespace {

using Json::Value;

// clang-format off
const std::set<std::string_view> kKinds = {"sprite", "image", "button", "slider", "text", "number", "part", "particles", "fill", "list"};
// `Node` keeps the values of these options as texts, so "12" doesn't become a number and commas
// don't split a sentence.
const std::set<std::string_view> kTexts = {"text", "number", "title", "font", "part", "name"};
const std::set<std::string_view> kEntries = {
    "flipped", "fontSize", "font", "textColour", "outline", "align", "sliced", "title", "titleSize", "titleColour", "progress", "ball", "percent",
    "gap", "bounces", "touch", "name", "tag", "z", "at", "anchor", "size", "scale", "rotation", "skew", "opacity", "colour", "hidden", "share",
    "sizeShare", "margins", "cycle"};
// `Node` accepts these words without a complaint, although they aren't options and needn't
// describe a picture.
const std::set<std::string_view> kNodeWords = {"sprite", "image", "slider", "node", "touch", "list", "hidden", "still"};
// clang-format on

/// Converts an option to JSON. It may be "true", "12", a text, several of these with commas between them, or "left:10,top:5".
Value ValueOf(const std::string& text) {
    // The test for a colon must come first, because "left:10,top:5" has a comma too. It becomes an
    // object with the numbers 10 and 5, while "0.5,1" becomes an array.
    const auto items = Split(text, ',');
    Value value;
    if (text.find(':') != text.npos) {
        for (const std::string& item : items) value[item.substr(0, item.find(':'))] = ValueOf(item.substr(item.find(':') + 1));
    } else if (items.size() > 1) {
        for (const std::string& item : items) value.append(ValueOf(item));
    } else if (const auto number = NumberIn(text)) {
        // Whole numbers are stored as integers, even if they are written as "2.0".
        value = *number == std::round(*number) ? Value(static_cast<Json::Int64>(*number)) : Value(*number);
    } else if (text != "null") {
        value = text == "true" || text == "false" ? Value(text == "true") : Value(text);
    }
    return value;
}

// Good for a single call of `Make`, because the sheet and the pens keep what earlier nodes added.
class SceneMaker {
public:
    explicit SceneMaker(const Row& row) : m_row(row), m_clips(row, row.Option("clips")) { m_sheet.name = WithEnding(row.name, ".plist"); }

    Files Make() {
        const auto [width, height] = m_row.NeededSize();
        Value scene;
        scene["size"] = List({width, height});
        if (!m_clips.Empty()) scene["clips"] = m_clips.Table();
        for (const char* key : {"named", "rate"})
            if (!m_row.Option(key).empty()) scene[key] = ValueOf(m_row.Option(key));
        if (!m_row.Option("sheets").empty())
            for (const std::string& sheet : Split(m_row.Option("sheets"), ',')) scene["sheets"].append(sheet);

        // `Without` also drops the parts, so this row describes only a picture of the scene's own.
        Row whole = m_row.Without({"clips", "named", "rate", "sheets", "empty"});
        // A row without a role still gets a picture if it has no parts, unless it says `empty`.
        if (HasRole(whole) || (m_row.parts.empty() && !m_row.Has("empty"))) {
            whole.name = m_row.BaseName();
            Value node;
            node["name"] = whole.name;
            node["sprite"] = Frame(whole, "");
            node["at"] = List({width / 2.0, height / 2.0});
            Move(node);
            scene["children"].append(node);
        }
        for (const Row& part : m_row.parts) {
            Value* parent = &scene;
            const auto names = Split(part.name, '/');
            // For "panel/box/title" this walks from the scene to "panel" and then to "box". Both
            // must be listed before this part, or `ChildOf` complains.
            for (std::size_t i = 0; i + 1 < names.size(); ++i) parent = &ChildOf(*parent, names[i], part);
            Value node = Node(part, *parent);
            // A part inside another one gets no movements of its own.
            if (parent == &scene && !part.Has("still")) Move(node);
            (*parent)["children"].append(node);
        }

        Files files;
        if (!m_sheet.parts.empty()) {
            scene["sheets"].append("./" + FileName(m_sheet.name));
            files = MakeSheet(m_sheet);
        }
        // This must follow `MakeSheet`, whose result replaces the whole map.
        files[m_row.name] = JsonText(scene);
        return files;
    }

private:
    static Value& ChildOf(Value& parent, const std::string& name, const Row& part) {
        for (Value& child : parent["children"])
            if (child["name"] == name) return child;
        part.Complain("has no parent above it");
    }

    void Move(Value& node) const {
        const auto resting = [&node](const char* key, double otherwise) {
            // `get` leaves the node as it is, whereas `[]` on a missing key would add a null
            // entry. A node with `scale=0.5` gets a loop of 0.5, 0.525 and 0.5.
            return node.get(key, Value()).isNumeric() ? node[key].asDouble() : otherwise;
        };
        const Value moves = m_clips.Moves(resting("scale", 1), resting("opacity", 255));
        if (!moves.empty()) node["moves"] = moves;
    }

    /// Returns the name of a picture's frame in the scene's sheet. Adds the picture, unless the sheet has one that looks the same.
    std::string Frame(Row picture, const std::string& state) {
        if (!state.empty()) {
            // Takes out a state that the row names itself, so that each picture has just the one
            // asked for.
            picture = picture.Without({"normal", "pressed", "disabled", "chosen"});
            picture.words.push_back(state);
        }
        // Pictures are compared by their words alone, in order, so the rows of a series can share
        // a frame. What belongs to only one of them is dropped.
        picture.items.clear();
        for (const Row& known : m_sheet.parts)
            if (known.words == picture.words) return known.name;
        // The number is the count of pictures so far: the fourth one of "ui/Shop.csb", for a part
        // "gold", is "ui/Shop.csb/gold#3".
        picture.name =
            m_row.name + "/" + picture.name + "#" + std::to_string(m_sheet.parts.size());  // a frame's name must be unique among all sheets
        return m_sheet.parts.emplace_back(picture).name;
    }

    void AddPictures(const Row& part, Size size, Value& node) {
        const Row picture = PictureWords(part);
        // Uses only a size and a role, so sliders of the same size share their frames.
        const auto drawn = [&](int width, int height, const char* role) {
            return Frame({part.name, {std::to_string(width) + "x" + std::to_string(height), role}, {}, part.source}, "");
        };
        if (part.Has("slider")) {
            node["slider"] = drawn(size.width, size.height, "inset");
            node["progress"] = drawn(size.width, size.height, "progress");
            node["ball"] = drawn(size.height + 24, size.height + 24, "knob");
        } else if (part.Has("button") && !part.Has("sprite") && !part.Has("image")) {
            // The order is normal, pressed, disabled. With the word `sprite` or `image`, a button
            // is drawn as one plain picture instead.
            node["button"] = List({Frame(picture, ""), Frame(picture, "pressed"), Frame(picture, "disabled")});
        } else {
            node[part.Has("image") ? "image" : "sprite"] = Frame(picture, "");
        }
        if (part.Has("sliced") && !node.isMember("sprite")) node["sliced"] = true;
    }

    Value Node(const Row& part, const Value& parent) {
        Value node;
        node["name"] = FileName(part.name);
        // A node that has a kind gets no picture from `AddPictures`. A `touch` without a role is
        // such a node: an area with nothing drawn.
        bool hasKind = part.Has("node") || part.Has("list") || (part.Has("touch") && !HasRole(part));
        for (const std::string& word : part.words) {
            const std::string key(KeyOf(word));
            // Only words with "=" are copied into the node; a plain "button" is left to
            // `AddPictures`.
            if (key != word && (kKinds.contains(key) || kEntries.contains(key))) {
                node[key] = kTexts.contains(key) ? Value(part.Option(key)) : ValueOf(part.Option(key));
                hasKind |= kKinds.contains(key);
            } else if (!IsPictureWord(word) && !kNodeWords.contains(word) && key != "step") {
                part.Complain("nobody knows the word \"" + word + "\"");
            }
        }
        const auto size = part.FindSize();
        if (!hasKind && (size || HasRole(part))) AddPictures(part, part.NeededSize(), node);
        if (size) node["size"] = List({size->width, size->height});
        for (const char* flag : {"hidden", "touch"})
            if (part.Has(flag)) node[flag] = true;
        if (part.Has("list")) node["list"] = "down";
        // `FreePlace` moves its pen at each call, so it is called only for nodes that need a
        // place.
        if (!node.isMember("at") && !node.isMember("share") && !node.isMember("margins"))
            node["at"] = FreePlace(part.name, parent, size.value_or(Size{}));
        // `isArray` is asked first because a text can't be indexed. A single number, as in
        // `step=140`, is refused.
        if (const Value step = ValueOf(part.Option("step", "0,0")); !step.isArray() || !step[0].isNumeric() || !step[1].isNumeric())
            part.Complain("needs its step as 140,0");
        else if (!part.Option("step").empty())
            for (const int axis : {0, 1}) node["at"][axis] = node["at"][axis].asDouble() + part.index * step[axis].asDouble();
        return node;
    }

    /// Returns a place for a node that has none: beside the previous one, in rows from the top left.
    Value FreePlace(const std::string& name, const Value& parent, Size size) {
        const int width = parent["size"].isArray() ? parent["size"][0].asInt() : 200;
        const int height = parent["size"].isArray() ? parent["size"][1].asInt() : 200;
        // Each parent has its own pen, found by the path up to the last slash; it is empty for
        // nodes at the top level.
        Pen& pen = m_pens[name.substr(0, name.rfind('/') + 1)];
        const int wide = std::max(size.width, 40), high = std::max(size.height, 30);
        // A node that is too wide even for an empty row stays there, since a new row wouldn't
        // help.
        if (pen.x + wide > width && pen.x > 0) pen = {0, pen.y + pen.high, 0};
        // The place is the node's centre, with y counted from the bottom. In a parent of 300x200,
        // two nodes of 160x60 get 80,170 and, in the next row, 80,110.
        const Value place = List({pen.x + wide / 2, height - pen.y - high / 2});
        pen.x += wide;
        pen.high = std::max(pen.high, high);
        return place;
    }

    struct Pen {
        int x = 0, y = 0, high = 0;
    };
    // Only a reference, so the row must outlive the maker.
    const Row& m_row;
    const Clips m_clips;
    Row m_sheet;
    std::map<std::string, Pen> m_pens;
};

}

// Values of the wrong type, such as a text where `asInt` needs a number, make jsoncpp throw. The
// row's complaint adds the list and line to that message.
Files MakeScene(const Row& row) try { return SceneMaker(row).Make(); } catch (const Json::Exception& error) {
    row.Complain(error.what());
}

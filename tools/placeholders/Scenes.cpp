/*
 * Turns rows into JSON for scenes and flick animations and makes the pictures that these show.
 * SceneMaker hangs a node for each part below the parent named by its path, finds it a place if it
 * brings none, and gathers parts that need a picture into one row for MakeSheet. Parts are taken
 * in the order of the list: a parent has to come before its children, and the places depend on
 * what came earlier. MakeFlick instead draws one picture and cuts its two moving pieces from it.
 * Both read their stretches of time through Clips.
 */
#include <json/value.h>

#include "Makers.h"
#include "core/files/Json.h"

// Scene files and flick animations; src/engine/scenes/SceneFiles.md describes them.
namespace {

using Json::Value;

// Gives at least one piece, even for an empty text, and keeps empty ones between two separators.
// The last piece of a part's name is therefore its own name.
std::vector<std::string> Split(const std::string& text, char at) {
    std::vector<std::string> parts;
    std::size_t start = 0;
    for (std::size_t end; (end = text.find(at, start)) != text.npos; start = end + 1) parts.push_back(text.substr(start, end - start));
    parts.push_back(text.substr(start));
    return parts;
}

Value List(std::initializer_list<Value> entries) {
    Value list(Json::arrayValue);
    for (const Value& entry : entries) list.append(entry);
    return list;
}

/// "1,2,3": clips of one frame; "in:0-20,loop:20-60": longer ones.
Value Clips(const Row& row, const std::string& text) {
    Value clips(Json::objectValue);
    // The frame after the clip before: "idle,in:5-20,out" gives idle 0, in [5, 20] and out 21.
    int next = 0;
    if (text.empty()) return clips;
    for (const std::string& clip : Split(text, ',')) {
        const std::size_t colon = clip.find(':');
        int first = next, last = next;
        if (colon != clip.npos && std::sscanf(clip.c_str() + colon, ":%d-%d", &first, &last) != 2)
            Complain(row, "needs its clips as in:0-20,loop:20-60");
        // Without a colon substr takes the whole clip as the name. A clip of one frame becomes a
        // bare number, and Moves and MakeFlick tell the two forms apart by isArray.
        clips[clip.substr(0, colon)] = first == last ? Value(first) : List({first, last});
        next = last + 1;
    }
    return clips;
}

/// "true", "12", "10,20" or a text.
Value ValueOf(const std::string& text) {
    Value value;
    // The brackets make a list of "10,20"; a single value is taken out of them again. What doesn't
    // parse stays a text.
    if (Velkor::ParseJson("[" + text + "]", value) && !value.empty()) return value.size() == 1 ? value[0] : value;
    return text;
}

std::optional<std::pair<int, int>> SizeWord(const Row& row) {
    // A word that begins with a digit obliges the row to have a valid size, or SizeOf complains.
    // Without such a word, having no size is fine.
    for (const std::string& word : row.words)
        if (std::isdigit(static_cast<unsigned char>(word[0]))) return SizeOf(row);
    return std::nullopt;
}

/// A picture for each state or stretch of time, so that one sees which clip shows.
Value Moves(const Value& clips) {
    // Sorted by frame, since the clips come in the order of their names and not of their times.
    std::map<int, Value> keys;
    float size = 1;
    for (const std::string& name : clips.getMemberNames()) {
        const Value& clip = clips[name];
        if (clip.isArray()) {
            keys[clip[0].asInt()] = List({clip[0], 0.8, "out"});
            // A start overwrites, an end gives way: with in:0-20 and loop:20-60, frame 20 keeps
            // the start of loop, whichever clip is met first.
            keys.try_emplace(clip[1].asInt(), List({clip[1], 1, "stay"}));
        } else {
            keys[clip.asInt()] = List({clip, size, "stay"});
            // Makes clips of one frame differ to the eye: scales 1, 1.06, 1.12 and so on.
            size += 0.06f;
        }
    }
    Value moves(Json::objectValue);
    for (const auto& [frame, key] : keys) moves["scale"].append(key);
    return moves;
}

class SceneMaker {
public:
    SceneMaker(const Row& row, std::string path) : m_row(row), m_path(std::move(path)) {}

    void Make() {
        const auto [width, height] = SizeOf(m_row);
        Value scene(Json::objectValue);
        scene["size"] = List({width, height});
        const Value clips = Clips(m_row, m_row.Option("clips"));
        if (!clips.empty()) scene["clips"] = clips;
        if (m_row.parts.empty() && !m_row.Has("empty")) {  // a picture of the whole
            Row whole = m_row;
            whole.name = whole.BaseName();
            // Options such as clips= belong to the scene; Part would copy them into the node.
            std::erase_if(whole.words, [](const std::string& word) { return word.find('=') != word.npos; });
            scene["children"].append(Part(whole, scene));
        }
        for (const Row& part : m_row.parts) {
            Value* parent = &scene;
            std::vector<std::string> names = Split(part.name, '/');
            // Stops before the last piece: for "panel/title" it steps down to the child "panel",
            // and Part then makes "title" below it.
            for (std::size_t i = 0; i + 1 < names.size(); ++i) parent = &ChildOf(*parent, names[i], part);
            const Value child = Part(part, *parent);
            (*parent)["children"].append(child);
        }
        // Reaches the direct children of the scene, not deeper ones, and replaces moves that a row
        // gave itself.
        if (!clips.empty())
            for (Value& child : scene["children"]) child["moves"] = Moves(clips);
        if (!m_sheet.parts.empty()) {
            const std::string list = WithEnding(m_path, ".plist");
            scene["sheets"].append("./" + list.substr(list.rfind('/') + 1));
            MakeSheet(m_sheet, list);
        }
        WriteFile(m_path, Velkor::StyledJsonText(scene));
    }

private:
    // The first child of that name is taken, so a later one of the same name can't get children.
    // The reference leads into the tree itself, so what is appended to it lands in the scene.
    static Value& ChildOf(Value& parent, const std::string& name, const Row& part) {
        for (Value& child : parent["children"])
            if (child["name"] == name) return child;
        Complain(part, "has no parent above it");
    }

    Value Part(const Row& part, const Value& parent) {
        static const std::set<std::string, std::less<>> kPictures = {"sprite", "image", "button", "slider"}, kTexts = {"text", "number"};
        Value node(Json::objectValue);
        node["name"] = part.name.substr(part.name.rfind('/') + 1);
        const auto size = SizeWord(part);
        // A size alone makes a sprite; the words below may change that, the last one winning.
        std::string kind = size ? "sprite" : "";
        for (const std::string& word : part.words) {
            const std::size_t equals = word.find('=');
            if (equals != word.npos) {
                const std::string key = word.substr(0, equals);
                const bool isText = kPictures.contains(key) || kTexts.contains(key) || key == "part" || key == "font" || key == "title";
                // Texts are kept as they stand: number=12 stays "12", where ValueOf would make it
                // a number.
                node[key] = isText ? Value(word.substr(equals + 1)) : ValueOf(word.substr(equals + 1));
                // An option like sprite=NAME or text=WORDS already says what the node shows, so no
                // picture is drawn for it. font= and title= merely add to the node, so "button
                // title=Play" still gets its picture.
                if (isText && key != "font" && key != "title") kind.clear();
            } else if (word == "hidden") {
                node["hidden"] = true;
            } else if (kPictures.contains(word) || word == "touch" || word == "node" || word == "list") {
                kind = word;
            }
        }
        if (kPictures.contains(kind)) {
            Row picture = part;
            picture.name = m_row.name + "/" + part.name;  // frames of all sheets share their names
            // MakeSheet writes this same name as the key of the frame, so the two must not drift
            // apart.
            node[kind] = picture.name;
            m_sheet.parts.push_back(picture);
        }
        if (size) node["size"] = List({size->first, size->second});
        if (kind == "touch") node["touch"] = true;
        if (kind == "list") node["list"] = "down";
        // A part with a place of its own doesn't move the pen, so it leaves no gap among the
        // others.
        if (!node.isMember("at") && !node.isMember("share")) node["at"] = FreePlace(part.name, parent, size.value_or(std::pair(0, 0)));
        return node;
    }

    /// Side by side from the top left, in rows.
    Value FreePlace(const std::string& name, const Value& parent, std::pair<int, int> size) {
        const int width = parent["size"].isArray() ? parent["size"][0].asInt() : 200;
        const int height = parent["size"].isArray() ? parent["size"][1].asInt() : 200;
        // One pen for each parent's path: "panel/a" and "panel/b" share "panel/", while names
        // without a slash share the empty one.
        Pen& pen = m_pens[name.substr(0, name.rfind('/') + 1)];
        const int wide = std::max(size.first, 40), high = std::max(size.second, 30);
        // The test for pen.x > 0 keeps a part wider than its parent at the start of the row,
        // instead of leaving an empty row above it.
        if (pen.x + wide > width && pen.x > 0) pen = {0, pen.y + pen.high, 0};
        // The middle of the part, with y counted from the lower edge: the first part of 40x30 in a
        // parent of 200x200 gets 20, 185.
        const Value place = List({pen.x + wide / 2, height - pen.y - high / 2});
        pen.x += wide;
        pen.high = std::max(pen.high, high);
        return place;
    }

    struct Pen {
        int x = 0, y = 0, high = 0;
    };
    // A reference, so the row has to outlive the maker, as it does in MakeScene.
    const Row& m_row;
    std::string m_path;
    Row m_sheet;
    std::map<std::string, Pen> m_pens;
};

}

void MakeScene(const Row& row, const std::string& path) { SceneMaker(row, path).Make(); }

/// Its name, swaying, and a mark that runs along the lower edge as the time goes.
void MakeFlick(const Row& row, const std::string& path) {
    constexpr int kMark = 12;
    const auto [width, height] = SizeOf(row);
    const Value sequences = Clips(row, row.Option("sequences"));
    int frames = row.Option("frames").empty() ? 24 : std::stoi(row.Option("frames"));
    // Stretches the animation to the end of its last sequence: frames=10 with loop:20-60 gives 60.
    for (const Value& sequence : sequences) frames = std::max(frames, (sequence.isArray() ? sequence[1] : sequence).asInt());

    // The mark gets a strip of its own below the picture, so both pieces can be cut from one PNG.
    Canvas canvas(width, height + kMark);
    DrawPicture(canvas, row, 0, 0, width, height);
    canvas.Shape(0, height, kMark, kMark, {255, 255, 255, 255}, true);
    WriteFile(WithEnding(path, ".png"), canvas.Picture().EncodePng());

    Value flick(Json::objectValue), body(Json::objectValue), mark(Json::objectValue);
    flick["size"] = List({width, height});
    flick["rate"] = row.Option("rate").empty() ? 24 : std::stoi(row.Option("rate"));
    if (!sequences.empty()) flick["clips"] = sequences;
    flick["pictures"]["body"] = List({0, 0, width, height});
    flick["pictures"]["mark"] = List({0, height, kMark, kMark});
    body["sprite"] = "body";
    body["at"] = List({width / 2, height / 2});
    // Ends at the angle it began with, so that it can repeat without a jump.
    body["moves"]["rotation"] = List({List({0, -4, "both"}), List({frames / 2, 4, "both"}), List({frames, -4})});
    mark["sprite"] = "mark";
    // With a width of 100 the mark runs from x 12 to 88 at a height of 12.
    mark["moves"]["at"] = List({List({0, List({kMark, kMark})}), List({frames, List({width - kMark, kMark})})});
    flick["children"] = List({body, mark});
    WriteFile(path, Velkor::StyledJsonText(flick));
}

/*
 * Turns JSON text into a tree of `NodeData`, using tables that pair the key of an entry with a
 * function that reads its value. Reading a kind or property checks the value at once and returns a
 * closure, which does its work on a node later, when a tree is built. `Parse` collects the named
 * picture parts first, then lets `Reader` take out the entries about the whole file, and reads
 * what is left of the same object as the root node. The small converters throw on a wrong value;
 * `Reader::Guarded` catches this and traces it with the place of the entry.
 */
#include <json/value.h>

#include <set>

#include "core/files/Json.h"
#include "core/trace/Trace.h"
#include "engine/pictures/Particles.h"
#include "engine/pictures/Sprite.h"
#include "engine/scenes/SceneData.h"
#include "engine/scenes/SceneFile.h"
#include "engine/text/Label.h"
#include "engine/tree/Layer.h"
#include "engine/widgets/BitmapTextWidget.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ImageWidget.h"
#include "engine/widgets/ListView.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/TextWidget.h"

// Reads the text of a scene file into `SceneData`. Wrong entries are traced and left out, so that a wrong value costs one property, not
// the whole screen.
namespace engine {
namespace {

using Json::Value;
using Apply = std::function<void(Node&)>;
using Maker = std::function<Node*()>;

// Throws instead of returning an error, so that converters can be nested in one expression. Call
// it only where a `Guarded` or another `catch` is further up.
void Need(bool holds, std::string_view what) {
    if (!holds) throw std::runtime_error(std::string(what));
}

float Number(const Value& v) { return Need(v.isNumeric(), "needs a number"), v.asFloat(); }
// JsonCpp also takes a number such as 3.0 as an int, so it passes here, while 3.5 throws.
int Whole(const Value& v) { return Need(v.isInt(), "needs a whole number"), v.asInt(); }
bool Flag(const Value& v) { return Need(v.isBool(), "needs true or false"), v.asBool(); }
std::string Text(const Value& v) { return Need(v.isString(), "needs a text"), v.asString(); }
// Both limits are inclusive. Returns `v` itself, so that a caller can check the list and index it
// in one expression.
const Value& List(const Value& v, Json::ArrayIndex least, Json::ArrayIndex most) {
    if (v.isArray() && v.size() >= least && v.size() <= most) return v;
    throw std::runtime_error("needs a list of " + std::to_string(least) + " or more entries");
}
// Braces evaluate from left to right, so `List` has checked the length before `v[1]` is read. Keep
// the check in the first element; `RectOf` relies on the same order.
Vec2 Pair(const Value& v) { return {Number(List(v, 2, 2)[0]), Number(v[1])}; }
Vec2 OneOrTwo(const Value& v) { return v.isNumeric() ? Vec2{v.asFloat(), v.asFloat()} : Pair(v); }
Size SizeOf(const Value& v) {
    const Vec2 pair = Pair(v);
    return {pair.x, pair.y};
}
Rect RectOf(const Value& v) { return {Number(List(v, 4, 4)[0]), Number(v[1]), Number(v[2]), Number(v[3])}; }

// Alpha stays 255 if the text has only three parts: "#FF8000" gives 255, 128, 0, 255. The length
// must be 2 * read + 1, that is 7 for three parts and 9 for four. This refuses "#12345", where
// sscanf also reads three parts, the last from a single digit.
Rgba Colour(const Value& v) {
    const std::string text = Text(v);
    unsigned parts[4] = {0, 0, 0, 255};
    const int read = std::sscanf(text.c_str(), "#%2x%2x%2x%2x", &parts[0], &parts[1], &parts[2], &parts[3]);
    Need(read >= 3 && text.size() == static_cast<std::size_t>(2 * read + 1), "needs a colour, #RRGGBB or #RRGGBBAA");
    const auto part = [&](int i) { return static_cast<std::uint8_t>(parts[i]); };
    return {part(0), part(1), part(2), part(3)};
}

/// What the entries of one file share.
struct Context {
    std::string path, folder;
    // Filled before any node is read, because `Picture` looks names up here while it reads the
    // entries.
    std::map<std::string, Rect, std::less<>> pieces;  // parts of a flick animation's picture, by name
    std::string piecesPicture;

    std::string Path(const Value& v) const {  // "./" stands for the file's own folder
        const std::string name = Text(v);
        return name.starts_with("./") ? folder + name.substr(2) : name;
    }
    // A name in `pieces` wins over a picture of that name and becomes a rectangle within
    // `piecesPicture`. The lookup comes after "./" has been replaced by the folder.
    PictureName Picture(const Value& v) const {
        const std::string name = Path(v);
        const auto piece = pieces.find(name);
        return piece == pieces.end() ? PictureName{name, {}} : PictureName{piecesPicture, piece->second};
    }
    /// Reads one picture or a list of up to three. The others stay empty.
    std::array<PictureName, 3> Looks(const Value& v) const {
        // The place in the list decides the use: a button takes them as normal, pressed and
        // disabled. A single text fills only the first.
        std::array<PictureName, 3> looks;
        if (!v.isArray()) return looks[0] = Picture(v), looks;
        for (Json::ArrayIndex i = 0; i < List(v, 1, 3).size(); ++i) looks[i] = Picture(v[i]);
        return looks;
    }
    void Complain(const std::string& where, const std::string& what) const {
        Velkor::Trace::WriteWarning("SceneData::Parse: %s: %s: %s", path, where, what);
    }
};

/// Makes a setter that only applies to nodes of class T.
template <class T, class F>
Apply For(F set) {
    // On a node of another class the setter does nothing and traces nothing, so a `title` on a
    // sprite is dropped in silence. Classes derived from T are served too.
    return [set = std::move(set)](Node& node) {
        if (auto* own = dynamic_cast<T*>(&node)) set(*own);
    };
}

AlignX Alignment(const Value& v) {
    const std::string word = Text(v);
    Need(word == "left" || word == "centre" || word == "right", "is left, centre or right");
    return word == "left" ? AlignX::Left : word == "centre" ? AlignX::Centre : AlignX::Right;
}

// `read` runs once for the file, but the maker it returns runs for each tree that is built. Makers
// must therefore capture copies, not the `Value` or the `Context`, both of which are gone by then.
struct Kind {
    const char* key;
    Maker (*read)(const Value&, const Context&);
};

// Switches touch on while the node is made. The `touch` property is set later, so a file can still
// switch it off with false.
template <class W>
Node* Touched(W* widget) {
    widget->SetTouchEnabled(true);
    return widget;
}

// The first row whose key the node has, and whose value can be read, decides the class. Pictures
// are looked up with `Find` in the maker rather than here, since `SceneRoot::Create` adds the
// sheets only after the file has been read.
const Kind kKinds[] = {
    {"sprite",
     [](const Value& v, const Context& c) -> Maker { return [picture = c.Picture(v)] { return Sprite::Create(picture.Find()); }; }},
    {"text", [](const Value& v, const Context&) -> Maker { return [text = Text(v)] { return TextWidget::Create(text); }; }},
    {"number", [](const Value& v, const Context&) -> Maker { return [text = Text(v)] { return BitmapTextWidget::Create(text); }; }},
    {"image",
     [](const Value& v, const Context& c) -> Maker {
         return [picture = c.Picture(v)] {
             auto* image = ImageWidget::Create();
             image->SetPicture(picture.Find());
             return image;
         };
     }},
    {"button",
     [](const Value& v, const Context& c) -> Maker {
         return [looks = c.Looks(v)] {
             auto* button = Button::Create();
             button->SetNormalPicture(looks[0].Find());
             // The pressed and disabled pictures are optional: if `Find` gives null, the setter
             // isn't called and the button keeps what it had.
             if (SpriteFrame* pressed = looks[1].Find()) button->SetPressedPicture(pressed);
             if (SpriteFrame* disabled = looks[2].Find()) button->SetDisabledPicture(disabled);
             return Touched(button);
         };
     }},
    {"slider",
     [](const Value& v, const Context& c) -> Maker {
         return [bar = c.Path(v)] {
             auto* slider = Slider::Create();
             slider->SetBar(bar);
             return Touched(slider);
         };
     }},
    {"list",
     [](const Value& v, const Context&) -> Maker {
         const std::string way = Text(v);
         // Checked before the closure is made, so a wrong word is traced when the file is read,
         // and the maker holds just the direction.
         Need(way == "down" || way == "across", "is down or across");
         return [direction = way == "down" ? ListView::Down : ListView::Across] {
             auto* list = ListView::Create();
             list->SetDirection(direction);
             return Touched(list);
         };
     }},
    {"fill", [](const Value& v, const Context&) -> Maker { return [colour = Colour(v)] { return ColourLayer::Create(colour); }; }},
    {"particles", [](const Value& v, const Context& c) -> Maker { return [list = c.Path(v)] { return Particles::Create(list); }; }},
    {"part",
     [](const Value& v, const Context& c) -> Maker {
         // The inner file is loaded when the node is made, not while the outer file is parsed. A
         // file that contains itself thus ends at the limit on levels in `SceneFile::Load`.
         return [file = c.Path(v)] {
             Node* part = SceneFile::Load(file);
             // `SceneRoot::Fill` dereferences what a maker returns. The plain node also gives this
             // entry's properties and children something to go on if the inner file can't be
             // loaded.
             return part ? part : Node::Create();
         };
     }},
    // This must be the last row, since other widgets take `touch` as a property.
    {"touch",
     [](const Value& v, const Context&) -> Maker {
         return [on = Flag(v)] {
             auto* area = Widget::Create();
             area->SetTouchEnabled(on);
             return area;
         };
     }},
};

// Works in the same two steps as `Kind`: `read` checks the value, and the setter it returns is
// kept in `NodeData::properties` and runs for each new tree.
struct Property {
    const char* key;
    Apply (*read)(const Value&, const Context&);
};

// In the order in which they must be set.
const Property kProperties[] = {
    {"tag", [](const Value& v, const Context&) -> Apply { return [tag = Whole(v)](Node& n) { n.SetTag(tag); }; }},
    {"font",
     [](const Value& v, const Context& c) -> Apply {
         // Both text classes share this key, so it tests for each of them instead of using `For`,
         // which knows one class.
         return [font = c.Path(v)](Node& n) {
             if (auto* text = dynamic_cast<TextWidget*>(&n)) text->SetFont(font);
             if (auto* number = dynamic_cast<BitmapTextWidget*>(&n)) number->SetFontFile(font);
         };
     }},
    {"fontSize", [](const Value& v, const Context&) { return For<TextWidget>([size = Number(v)](auto& t) { t.SetFontSize(size); }); }},
    {"textColour", [](const Value& v, const Context&) { return For<TextWidget>([c = Colour(v)](auto& t) { t.SetTextColour(c); }); }},
    {"outline",
     [](const Value& v, const Context&) {
         return For<TextWidget>(
             [colour = Colour(List(v, 2, 2)[0]), width = Whole(v[1])](auto& t) { t.GetLabel()->SetOutline(colour, width); });
     }},
    {"align",
     [](const Value& v, const Context&) {
         // `SetAlign` takes both axes, so the present vertical alignment is read back and passed
         // on unchanged.
         return For<TextWidget>([x = Alignment(v)](auto& t) { t.GetLabel()->SetAlign(x, t.GetLabel()->GetAlignY()); });
     }},
    {"title", [](const Value& v, const Context&) { return For<Button>([title = Text(v)](auto& b) { b.SetTitle(title); }); }},
    {"titleSize", [](const Value& v, const Context&) { return For<Button>([size = Number(v)](auto& b) { b.SetTitleFont("", size); }); }},
    {"titleColour", [](const Value& v, const Context&) { return For<Button>([c = Colour(v)](auto& b) { b.SetTitleColour(c.Colour()); }); }},
    {"sliced",
     [](const Value& v, const Context&) -> Apply {
         // Takes true, false or a list of four numbers. A list switches slicing on and also gives
         // the middle.
         const bool on = v.isArray() || Flag(v);
         return [on, middle = v.isArray() ? RectOf(v) : Rect{}](Node& n) {
             const auto slice = [&](auto& widget) {
                 widget.SetSliced(on);
                 // A bare true or false leaves `middle` empty, and then the widget's own middle
                 // isn't touched.
                 if (middle.size != Size{}) widget.SetMiddle(middle);
             };
             if (auto* button = dynamic_cast<Button*>(&n)) slice(*button);
             if (auto* image = dynamic_cast<ImageWidget*>(&n)) slice(*image);
             if (auto* slider = dynamic_cast<Slider*>(&n)) slider->SetSliced(on);
         };
     }},
    {"progress", [](const Value& v, const Context& c) { return For<Slider>([name = c.Path(v)](auto& s) { s.SetProgress(name); }); }},
    {"ball",
     [](const Value& v, const Context& c) {
         return For<Slider>([looks = c.Looks(v)](auto& s) { s.SetBall(looks[0].name, looks[1].name, looks[2].name); });
     }},
    {"gap", [](const Value& v, const Context&) { return For<ListView>([gap = Number(v)](auto& l) { l.SetItemsMargin(gap); }); }},
    {"bounces", [](const Value& v, const Context&) { return For<ListView>([on = Flag(v)](auto& l) { l.SetBounces(on); }); }},
    {"size", [](const Value& v, const Context&) -> Apply { return [size = SizeOf(v)](Node& n) { GiveSize(n, size); }; }},
    {"percent", [](const Value& v, const Context&) { return For<Slider>([percent = Whole(v)](auto& s) { s.SetPercent(percent); }); }},
    {"flipped",
     [](const Value& v, const Context&) {
         // Looks for the letters x and y anywhere in the text: "xy" flips both axes, "x" only the
         // first. An axis that isn't named is set to not flipped.
         const std::string axes = Text(v);
         return For<Sprite>([x = axes.find('x') != axes.npos, y = axes.find('y') != axes.npos](auto& s) { s.SetFlipped(x, y); });
     }},
    {"anchor", [](const Value& v, const Context&) -> Apply { return [anchor = Pair(v)](Node& n) { n.SetAnchor(anchor); }; }},
    {"at", [](const Value& v, const Context&) -> Apply { return [at = Pair(v)](Node& n) { n.SetPosition(at); }; }},
    {"scale", [](const Value& v, const Context&) -> Apply { return [s = OneOrTwo(v)](Node& n) { n.SetScale(s.x, s.y); }; }},
    {"rotation", [](const Value& v, const Context&) -> Apply { return [angle = Number(v)](Node& n) { n.SetRotation(angle); }; }},
    {"skew", [](const Value& v, const Context&) -> Apply { return [skew = Pair(v)](Node& n) { n.SetSkew(skew.x, skew.y); }; }},
    {"opacity", [](const Value& v, const Context&) -> Apply { return [opacity = Whole(v)](Node& n) { n.SetOpacity(opacity); }; }},
    {"colour", [](const Value& v, const Context&) -> Apply { return [c = Colour(v).Colour()](Node& n) { n.SetColour(c); }; }},
    {"hidden", [](const Value& v, const Context&) -> Apply { return [hidden = Flag(v)](Node& n) { n.SetVisible(!hidden); }; }},
    {"touch", [](const Value& v, const Context&) { return For<Widget>([on = Flag(v)](auto& w) { w.SetTouchEnabled(on); }); }},
};

// Unlike a `Property`, a move is read into plain numbers, one `KeyTrack::Value` for each key,
// which `ReadTrack` collects.
struct Move {
    const char* key;
    KeyTrack::Property property;
    KeyTrack::Value (*read)(const Value&);
};

// Pads a pair with a zero, since a `KeyTrack::Value` has room for the three parts of a colour.
constexpr KeyTrack::Value Two(Vec2 v) { return {v.x, v.y, 0}; }

// Colours become three floats from 0 to 255, and alpha is dropped. `hidden` is turned round,
// because the track holds visibility: true becomes 0 and false becomes 1. The `picture` row gives
// an empty value, which `ReadTrack` replaces by an index.
const Move kMoves[] = {
    {"at", KeyTrack::Property::Place, [](const Value& v) { return Two(Pair(v)); }},
    {"scale", KeyTrack::Property::Scale, [](const Value& v) { return Two(OneOrTwo(v)); }},
    {"rotation", KeyTrack::Property::Rotation, [](const Value& v) { return KeyTrack::Value{Number(v)}; }},
    {"skew", KeyTrack::Property::Skew, [](const Value& v) { return Two(Pair(v)); }},
    {"size", KeyTrack::Property::Size, [](const Value& v) { return Two(Pair(v)); }},
    {"opacity", KeyTrack::Property::Opacity, [](const Value& v) { return KeyTrack::Value{Number(v)}; }},
    {"colour", KeyTrack::Property::Colour,
     [](const Value& v) {
         const Rgba c = Colour(v);
         return KeyTrack::Value{static_cast<float>(c.r), static_cast<float>(c.g), static_cast<float>(c.b)};
     }},
    {"hidden", KeyTrack::Property::Visible, [](const Value& v) { return KeyTrack::Value{Flag(v) ? 0.0f : 1.0f}; }},
    {"picture", KeyTrack::Property::Picture, [](const Value&) { return KeyTrack::Value{}; }},
};

using Curve = float (*)(float);
const std::pair<const char*, Curve> kCurves[] = {
    {"in", [](float t) { return t * t; }},
    {"out", [](float t) { return t * (2 - t); }},
    {"both", [](float t) { return t * t * (3 - 2 * t); }},
    {"stay", nullptr},
};

// Frames are later stored as floats, which hold whole numbers of this size exactly. Raising the
// limit beyond 2^24 would make neighbouring frames equal.
int Frame(const Value& v) {
    constexpr int kMost = 1'000'000;
    const int frame = Whole(v);
    Need(frame >= 0 && frame <= kMost, "is no frame");
    return frame;
}

/// A list of [frame, value] or [frame, value, curve].
KeyTrack ReadTrack(const Move& move, const Value& keys, const Context& context) {
    KeyTrack track{move.property, {}, {}};
    // Visibility and pictures have no values in between, so their keys carry no curve, whatever
    // the file says.
    const bool jumps = move.property == KeyTrack::Property::Visible || move.property == KeyTrack::Property::Picture;
    for (const Value& entry : List(keys, 1, 10'000)) {
        KeyTrack::Key key;
        key.frame = static_cast<float>(Frame(List(entry, 2, 3)[0]));
        key.value = move.read(entry[1]);
        if (move.property == KeyTrack::Property::Picture) {
            // Store the index before adding the picture: the size is then the place that the new
            // picture gets, so the third key holds 2.
            key.value[0] = static_cast<float>(track.pictures.size());
            track.pictures.push_back(context.Picture(entry[1]));
        }
        if (!jumps) key.curve = [](float t) { return t; };
        if (entry.size() == 3) {
            // The name is looked up even for a property that jumps, so a misspelt curve is refused
            // there as well, although the result isn't used.
            const auto* curve = std::find_if(std::begin(kCurves), std::end(kCurves), [&](const auto& c) { return entry[2] == c.first; });
            Need(curve != std::end(kCurves), "its third part is in, out, both or stay");
            key.curve = jumps ? nullptr : curve->second;
        }
        // Frames must rise strictly. After a key at frame 10, another at 10 throws, and the caller
        // then leaves out the whole track. `ReadMoves` relies on the last key having the greatest
        // frame.
        Need(track.keys.empty() || track.keys.back().frame < key.frame, "needs its frames in order");
        track.keys.push_back(key);
    }
    return track;
}

// Serves three keys: `margins` is an object with sides, while `share` and `sizeShare` are pairs.
// It writes straight into `rule`, so values read before a wrong one stay set.
void ReadRule(LayOutRule& rule, const std::string& key, const Value& v) {
    if (key == "margins") {
        const std::pair<const char*, std::optional<float>*> sides[] = {
            {"left", &rule.left}, {"right", &rule.right}, {"top", &rule.top}, {"bottom", &rule.bottom}};
        Need(v.isObject(), "needs left, right, top or bottom");
        for (const auto& [side, margin] : sides)
            if (v.isMember(side)) *margin = Number(v[side]);
        return;
    }
    const bool isPlace = key == "share";
    List(v, 2, 2);
    // A null leaves its axis without a rule: `share` with [0.5, null] sets only `shareX`.
    if (!v[0].isNull()) (isPlace ? rule.shareX : rule.shareWidth) = Number(v[0]);
    if (!v[1].isNull()) (isPlace ? rule.shareY : rule.shareHeight) = Number(v[1]);
}

// Fills the scene it is given. Call `File` before `Read` on the same object, or `Read` reports
// entries such as `clips` as unknown.
class Reader {
public:
    Reader(SceneData& scene, const Context& context) : m_scene(scene), m_context(context) {}

    /// Reads the entries that concern the whole file, and removes them from `v`.
    void File(Value& v) {
        // The entry is removed before it is read, so a wrong value is traced once here and isn't
        // reported again by `Read`.
        const auto entry = [&](const char* key, auto&& read) {
            Value value;
            if (v.removeMember(key, &value)) Guarded(key, [&] { read(value); });
        };
        entry("rate", [&](const Value& value) {
            const float rate = Number(value);
            // If this throws, the scene keeps the rate that `SceneData` starts with.
            Need(rate > 0 && rate <= 1000, "is frames a second");
            m_scene.framesPerSecond = rate;
        });
        entry("clips", [&](const Value& value) {
            for (const std::string& name : Object(value).getMemberNames()) {
                const Value& clip = value[name];
                // A clip is [first, last] or a single frame: 12 gives a clip from 12 to 12.
                // `first` must be declared before `last`, because its `List` call checks the
                // length before `clip[1]` is read.
                const int first = Frame(clip.isArray() ? List(clip, 2, 2)[0] : clip), last = clip.isArray() ? Frame(clip[1]) : first;
                Need(first <= last, name + " ends before it begins");
                m_scene.clips[name] = {first, last};
                Reaches(last);
            }
        });
        entry("named", [&](const Value& value) {
            for (const std::string& name : Object(value).getMemberNames()) {
                const Value& frames = value[name];
                // One name can stand for several frames: "step" with [5, 20] adds two entries.
                for (Json::ArrayIndex i = 0; i < (frames.isArray() ? frames.size() : 1); ++i)
                    m_scene.namedFrames.push_back({Frame(frames.isArray() ? frames[i] : frames), name});
            }
            // The sort puts the greatest frame at the back, where the next step takes it from.
            // Names on the same frame stay in the order in which they were added.
            std::stable_sort(m_scene.namedFrames.begin(), m_scene.namedFrames.end(),
                             [](const auto& a, const auto& b) { return a.frame < b.frame; });
            if (!m_scene.namedFrames.empty()) Reaches(m_scene.namedFrames.back().frame);
        });
        entry("sheets", [&](const Value& value) {
            for (const Value& sheet : List(value, 0, 1000)) m_scene.sheets.push_back(m_context.Path(sheet));
        });
    }

    // Reads one node and, by recursion, those below it. `v` must be an object, which the callers
    // check. `cycle` is the parent's loop, which holds here too unless the node gives its own.
    NodeData Read(const Value& v, float cycle) {
        NodeData node;
        node.name = v["name"].isString() ? v["name"].asString() : "";
        node.cycle = cycle;
        // The names that no step has claimed yet. Whatever is still here at the end is traced as
        // unknown.
        std::set<std::string> left;
        for (const std::string& key : v.getMemberNames()) left.insert(key);
        const auto entry = [&](const char* key, auto&& read) {
            // Erasing comes before reading, so an entry with a wrong value counts as known and
            // isn't reported twice.
            if (left.erase(key)) Guarded(node.name + "." + key, [&] { read(v[key]); });
        };

        left.erase("name");
        // Once a maker is found, the remaining kinds are passed over and their keys stay in
        // `left`. That is how `touch` on a button reaches the properties, while `text` on a sprite
        // ends up as unknown. A kind with a wrong value leaves `make` empty, so the search goes
        // on.
        for (const Kind& kind : kKinds) {
            if (!node.make) entry(kind.key, [&](const Value& value) { node.make = kind.read(value, m_context); });
        }
        if (!node.make) node.make = [] { return Node::Create(); };
        // Goes through the table rather than the file's entries, so the setters are stored in the
        // table's order, however the file is written.
        for (const Property& property : kProperties)
            entry(property.key, [&](const Value& value) { node.properties.push_back(property.read(value, m_context)); });
        entry("z", [&](const Value& value) { node.z = Whole(value); });
        for (const char* key : {"margins", "share", "sizeShare"}) entry(key, [&](const Value& value) { ReadRule(node.rule, key, value); });
        // Must come before `moves` and `children`, which both use the cycle. A 0 takes the node
        // and those below it out of the parent's loop.
        entry("cycle", [&](const Value& value) { node.cycle = static_cast<float>(Frame(value)); });
        entry("moves", [&](const Value& value) { ReadMoves(node, value); });
        // The number is given after the rule and the moves are known, and before the children are
        // read. A parent therefore has a lower slot than its children, on which
        // `SceneRoot::LayOut` depends.
        if (!node.tracks.empty() || !node.rule.IsEmpty()) node.slot = m_scene.slots++;
        entry("children", [&](const Value& value) {
            // Each child has its own guard, so an entry that isn't an object is left out while its
            // siblings are still read.
            for (const Value& child : List(value, 0, 10'000))
                Guarded(node.name + ".children", [&] { node.children.push_back(Read(Object(child), node.cycle)); });
        });
        for (const std::string& key : left) m_context.Complain(node.name + "." + key, "nobody knows this entry");
        return node;
    }

private:
    static const Value& Object(const Value& v) { return Need(v.isObject(), "needs an object in { }"), v; }
    void Reaches(int frame) { m_scene.lastFrame = std::max(m_scene.lastFrame, frame); }

    void ReadMoves(NodeData& node, const Value& moves) {
        for (const std::string& key : Object(moves).getMemberNames()) {
            Guarded(node.name + ".moves." + key, [&] {
                const auto* move = std::find_if(std::begin(kMoves), std::end(kMoves), [&](const Move& m) { return key == m.key; });
                Need(move != std::end(kMoves), "can't move");
                node.tracks.push_back(ReadTrack(*move, moves[key], m_context));
                // Only moves outside a loop lengthen the timeline. With a cycle of 30, keys up to
                // frame 30 leave `lastFrame` as it is. There is a last key, since `ReadTrack`
                // refuses an empty list.
                if (node.cycle == 0) Reaches(static_cast<int>(node.tracks.back().keys.back().frame));
            });
        }
    }

    // Runs `work` and turns an exception into a trace, after which reading goes on with the next
    // entry. What `work` had already stored isn't undone.
    template <class F>
    void Guarded(const std::string& where, F work) const {
        try {
            work();
        } catch (const std::exception& error) {
            m_context.Complain(where, error.what());
        }
    }

    // Both are references, so the scene and the context must outlive the reader.
    SceneData& m_scene;
    const Context& m_context;
};

}

std::shared_ptr<const SceneData> SceneData::Parse(std::string_view text, const std::string& path) {
    Value root;
    std::string errors;
    if (!Velkor::ParseJson(text, root, &errors) || !root.isObject()) {
        Velkor::Trace::WriteWarning("SceneData::Parse: %s is no scene file: %s", path, errors);
        return nullptr;
    }
    auto scene = std::make_shared<SceneData>();
    scene->path = path;
    // The folder keeps its slash: "ui/menu.json" gives "ui/". Without a slash, `rfind` returns
    // npos, adding 1 wraps to 0, and the folder is empty.
    Context context{path, path.substr(0, path.rfind('/') + 1), {}, {}};
    Value pieces;
    // Taken out here because the pieces must be complete before `Reader` gets the context, and so
    // that `Read` doesn't meet the entry.
    if (root.removeMember("pictures", &pieces) && pieces.isObject()) {
        // The picture lies beside the file under the same name: "fx/smoke.json" uses
        // "fx/smoke.png".
        context.piecesPicture = path.substr(0, path.rfind('.')) + ".png";
        for (const std::string& name : pieces.getMemberNames()) {
            try {
                // The right side is evaluated first, so a wrong rectangle throws before an empty
                // piece is added under that name.
                context.pieces[name] = RectOf(pieces[name]);
            } catch (const std::exception& error) {
                context.Complain("pictures." + name, error.what());
            }
        }
    }
    Reader reader(*scene, context);
    reader.File(root);
    // The top object is itself the root node's entry. The 0 means that it starts outside any loop.
    scene->root = reader.Read(root, 0);
    return scene;
}

}

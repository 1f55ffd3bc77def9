/*
 * Turns a row of words into a picture. DrawPicture checks the words and finds the role, and then
 * Placed turns or mirrors what Piece cuts out of what Paint draws. Paint looks the role up in
 * kRoles, gathers the row's settings in a Look and calls the role's function. Slanting and fading
 * come last, on the finished canvas. IsPictureWord and PictureWords use the same tables to tell a
 * picture's words from the others in a row, so a new word must be added there to be accepted.
 */
#include <map>
#include <set>
#include <stdexcept>

#include "roles/Roles.h"

namespace {

/// What it means for a role's picture if its name ends in "Push" or "Selected": nothing, that it is pressed, or that it is chosen.
enum class Touch { None, Presses, Chooses };

// Links a role's word to the function that draws it, the tone it has unless the row names a
// colour, and what its name's ending means. With takesValue the word may have a value, as in
// icon=🎁.
struct Role {
    roles::Role* paint;
    Tone tone;
    Touch touch = Touch::None;
    bool takesValue = false;
};

constexpr Tone kWarmLight = Flat(Rgb(0xffe08a));

// clang-format off
const std::map<std::string, Role, std::less<>> kRoles = {
    {"ground",   {roles::Ground,     kGround}},
    {"table",    {roles::Table,      kFelt}},
    {"felt",     {roles::Felt,       kFelt}},
    {"panel",    {roles::Panel,      kPanel}},
    {"bar",      {roles::Bar,        kBar}},
    {"inset",    {roles::Inset,      Flat(kBlack.Faint(0.45))}},
    {"plate",    {roles::Plate,      kPlate}},
    {"paper",    {roles::Paper,      kIvory}},
    {"cell",     {roles::Cell,       kPurple,    Touch::Presses}},
    {"frame",    {roles::Frame,      kEdge}},
    {"ring",     {roles::Ring,       kEdge}},
    {"line",     {roles::Line,       kEdge}},
    {"fill",     {roles::Fill,       Flat(kPanel.light)}},
    {"shade",    {roles::Fill,       Flat(kBlack.Faint(0.6))}},
    {"clear",    {roles::Fill,       Flat(kBlack.Faint(0))}},
    {"mask",     {roles::Mask,       Flat(kWhite)}},
    {"bubble",   {roles::Bubble,     kIvory}},
    {"button",   {roles::Button,     kPlain,     Touch::Presses}},
    {"tab",      {roles::Tab,        kGold,      Touch::Chooses}},
    {"tickbox",  {roles::TickBox,    kGreen,     Touch::Chooses}},
    {"tick",     {roles::Tick,       kGreen}},
    {"switch",   {roles::Switch,     kGreen}},
    {"progress", {roles::Progress,   kGold}},
    {"knob",     {roles::Knob,       kGold,      Touch::Presses}},
    {"lever",    {roles::Lever,      kRed,       Touch::None,    true}},
    {"arrow",    {roles::Arrow,      kGold,      Touch::Presses, true}},
    {"disc",     {roles::Disc,       kAvatar}},
    {"badge",    {roles::Badge,      kRed}},
    {"ribbon",   {roles::Ribbon,     kRed}},
    {"banner",   {roles::Banner,     kBar}},
    {"stamp",    {roles::Stamp,      kRed}},
    {"title",    {roles::TitleWords, kTitle}},
    {"words",    {roles::Words,      Flat(kWhite)}},
    {"digits",   {roles::Digits,     kTitle,     Touch::None,    true}},
    {"icon",     {roles::Icon,       kAvatar,    Touch::Presses, true}},
    {"avatar",   {roles::Avatar,     kAvatar,    Touch::None,    true}},
    {"figure",   {roles::Figure,     kAvatar,    Touch::None,    true}},
    {"wheel",    {roles::Wheel,      kRed,       Touch::None,    true}},
    {"dial",     {roles::Dial,       kIvory}},
    {"light",    {roles::Light,      kWarmLight}},
    {"rays",     {roles::Rays,       kWarmLight}},
    {"beam",     {roles::Beam,       kWarmLight}},
    {"spark",    {roles::Spark,      kWarmLight}},
    {"halo",     {roles::Halo,       kWarmLight}},
    {"card",     {roles::Card,       kRed,       Touch::None,    true}},
    {"suit",     {roles::Suit,       kRed,       Touch::None,    true}},
    {"chip",     {roles::Chip,       kRed,       Touch::None,    true}},
    {"die",      {roles::Die,        kIvory,     Touch::None,    true}},
    {"coin",     {roles::Coin,       kGold}},
    {"heap",     {roles::Heap,       kGold,      Touch::None,    true}},
    {"tile",     {roles::Tile,       kTileBack,  Touch::None,    true}},
};

// The map is sorted, so if a row has several of these words, StateOf takes the first by alphabet:
// "chosen" before "disabled", "normal" and "pressed".
const std::map<std::string, State, std::less<>> kStates = {
    {"normal", State::Normal}, {"pressed", State::Pressed}, {"disabled", State::Disabled}, {"chosen", State::Chosen}};
// Words that stand alone. "half" and "strip" are also among the options below, since they work
// with and without a value.
const std::set<std::string_view> kWords = {
    "high", "low", "left", "right", "round", "square", "half", "quarter", "strip", "sliced", "flipped", "slanted", "lying", "face", "inlaid"};
const std::set<std::string_view> kOptions = {"says", "note", "sign", "letters", "ink", "half", "strip", "turned", "alpha", "edge", "tail", "corner", "head", "foot", "wells", "sheet", "inside"};
// clang-format on

const Role* RoleIn(const std::string& word) {
    const auto role = kRoles.find(KeyOf(word));
    // A word with a value is a role only if the role takes one: "button=x" gives null, while both
    // "icon" and "icon=🎁" are found.
    return role != kRoles.end() && (role->second.takesValue || role->first == word) ? &role->second : nullptr;
}

State StateOf(const Row& row, Touch touch) {
    // A state written in the row wins over the names' endings. For a role that is chosen,
    // "pressed" means chosen.
    for (const auto& [word, state] : kStates)
        if (row.Has(word)) return state == State::Pressed && touch == Touch::Chooses ? State::Chosen : state;
    // In the name of an arrow that points down, "down" is the direction and not the state.
    const bool namesItsWay = row.Has("arrow=down") && Lower(row.BaseName()).ends_with("down");
    if (touch == Touch::None || namesItsWay) return State::Normal;
    // The row's items count as well as its base name; one of them with a matching ending is
    // enough.
    std::vector<std::string> names = row.items;
    names.push_back(row.BaseName());
    const auto endsIn = [&names](std::initializer_list<const char*> endings) {
        for (const std::string& name : names)
            for (const char* ending : endings)
                if (Lower(name).ends_with(ending)) return true;
        return false;
    };
    // Misspelt endings that occur in names are accepted too. Disabled is tested first, so it wins
    // if the names disagree.
    if (endsIn({"disable", "disabled", "diable"})) return State::Disabled;
    if (!endsIn({"push", "psuh", "press", "pressed", "down", "select", "selected"})) return State::Normal;
    return touch == Touch::Chooses ? State::Chosen : State::Pressed;
}

std::string WithBreaks(std::string text) {
    // Replaces a backslash followed by an "n", as typed in a row, by a real line break.
    for (std::size_t at; (at = text.find("\\n")) != text.npos;) text.replace(at, 2, "\n");
    return text;
}

Canvas Paint(const Row& row, const std::string& roleWord, Size size) {
    // `roleWord` must be a word that RoleIn knows; DrawPicture makes sure of it.
    const Role& role = *RoleIn(roleWord);
    Canvas canvas(size);
    Look look{row,
              canvas.Whole(),
              row.Option(KeyOf(roleWord)),
              role.tone,
              false,
              StateOf(row, role.touch),
              WithBreaks(row.Option("says")),
              WithBreaks(row.Option("note")),
              row.Option("sign")};
    for (const std::string& word : row.words)
        if (const auto tone = ToneNamed(word)) look.tone = *tone, look.ownTone = true;
    role.paint(canvas, look);
    // These states recolour the whole finished picture, so the roles needn't draw them. A role
    // that is chosen by its name draws that state itself, and so the last recolouring leaves it
    // out.
    if (look.state == State::Pressed) canvas.Recolour(0, 0.74);
    if (look.state == State::Disabled) canvas.Recolour(1, 0.72);
    if (look.Chosen() && role.touch == Touch::Presses) canvas.Recolour(0, 1.15);
    return canvas;
}

/// Draws a long picture, and fills the strip by repeating the picture's middle line of pixels.
Canvas Strip(const Row& row, const std::string& roleWord, Size size) {
    const bool down = row.Option("strip") == "down";
    // The picture is long enough that the ends keep clear of the middle. A strip 20 high is taken
    // from a picture of 104 x 20, and its column 52 is the one repeated.
    const Canvas whole = Paint(row, roleWord, down ? Size{size.width, 2 * size.width + 64} : Size{2 * size.height + 64, size.height});
    Canvas strip(size);
    for (int i = 0; i < (down ? size.height : size.width); ++i) {
        const Canvas::Saved saved(strip);
        strip.Rectangle(down ? Box{0, 1.0 * i, 1.0 * size.width, 1} : Box{1.0 * i, 0, 1, 1.0 * size.height}).Clip();
        // Moves the picture so that its middle line falls on line i, the only one that the clip
        // lets through.
        strip.Draw(whole, down ? whole.Whole().Moved(0, i - whole.Whole().h / 2) : whole.Whole().Moved(i - whole.Whole().w / 2, 0));
    }
    return strip;
}

Canvas Piece(const Row& row, const std::string& roleWord, Size size) {
    if (row.Has("strip") || !row.Option("strip").empty()) return Strip(row, roleWord, size);
    // A bare "half" means the left half.
    const std::string half = row.Option("half", row.Has("half") ? "left" : "");
    // "quarter" doubles both sides and shows the top left corner, unless half= moves it to the
    // right or to the bottom.
    const bool wider = half == "left" || half == "right" || row.Has("quarter"),
               higher = half == "top" || half == "bottom" || row.Has("quarter");
    if (!wider && !higher && !half.empty()) throw std::runtime_error("a half is left, right, top or bottom");
    if (!wider && !higher) return Paint(row, roleWord, size);
    const Canvas whole = Paint(row, roleWord, {size.width * (wider ? 2 : 1), size.height * (higher ? 2 : 1)});
    Canvas piece(size);
    // Shifts the larger picture so that the wanted part lies on the canvas. For half=right and a
    // size of 100 x 50, a picture of 200 x 50 moves left by 100.
    piece.Draw(whole, whole.Whole().Moved(half == "right" ? -size.width : 0, half == "bottom" ? -size.height : 0));
    return piece;
}

// Makes the picture look as if it leant back: it gets narrower towards the top, line by line,
// while its height stays.
Canvas Slanted(const Canvas& upright, Size size) {
    Canvas slanted(size);
    for (int y = 0; y < size.height; ++y) {
        const Canvas::Saved saved(slanted);
        slanted.Rectangle({0, 1.0 * y, 1.0 * size.width, 1}).Clip();
        // The top line is inset by 9% of the width on both sides, and the inset shrinks evenly
        // towards the bottom. At a width of 200 the picture is 164 wide at the top and 182 halfway
        // down.
        slanted.Draw(upright, slanted.Whole().Inset(0.09 * size.width * (size.height - y) / size.height, 0));
    }
    return slanted;
}

Canvas Placed(const Row& row, const std::string& roleWord, Size size) {
    const double degrees = KeyOf(roleWord) == "tile" ? 0 : row.Number("turned", 0);  // for a tile, only the face is turned
    if (degrees == 0 && !row.Has("flipped")) return Piece(row, roleWord, size);
    // For a quarter turn, as by 90 or 270 degrees, the picture is drawn with its sides swapped,
    // and so fills the canvas once it is turned.
    const bool onItsSide = std::abs(std::fmod(degrees, 180)) == 90;
    const Canvas upright = Piece(row, roleWord, onItsSide ? Size{size.height, size.width} : size);
    Canvas canvas(size);
    const Canvas::Saved saved(canvas);
    // Cairo applies the transformation set last to the drawing first, so the picture is turned and
    // then mirrored. The shift by the width brings the mirrored picture back onto the canvas.
    if (row.Has("flipped")) {
        cairo_translate(canvas.Get(), size.width, 0);
        cairo_scale(canvas.Get(), -1, 1);
    }
    canvas.Turn(canvas.Whole().At(0.5, 0.5), degrees);
    const Box own = upright.Whole();
    const double cos = std::abs(std::cos(degrees / 360 * kTurn)), sin = std::abs(std::sin(degrees / 360 * kTurn));
    // The sums are the width and height that the turned picture takes up, and the scale makes them
    // fit. A square of 100 turned by 45 degrees takes up 141, so it is scaled to 0.71.
    const double scale = std::min(size.width / (own.w * cos + own.h * sin), size.height / (own.w * sin + own.h * cos));
    canvas.Draw(upright, Box::Around(size.width / 2.0, size.height / 2.0, own.w * scale, own.h * scale));
    return canvas;
}

}

Box BoxIn(const std::string& text) {
    std::vector<double> numbers;
    for (const std::string& part : Split(text, ','))
        if (const auto number = NumberIn(part)) numbers.push_back(*number);
    if (numbers.size() != 4) throw std::runtime_error("\"" + text + "\" is no place: left,top,width,height");
    return {numbers[0], numbers[1], numbers[2], numbers[3]};
}

bool HasRole(const Row& row) { return std::any_of(row.words.begin(), row.words.end(), RoleIn); }

bool IsPictureWord(const std::string& word) {
    // KeyOf cuts off the value, so a shorter key means that the word has one. Such a word is
    // looked up among the options and a bare one among the words: "says" alone is unknown, and so
    // is "high=3".
    const bool isOption = KeyOf(word).size() < word.size();
    return RoleIn(word) || SizeIn(word) || ToneNamed(word) || kStates.contains(word) ||
           (isOption ? kOptions : kWords).contains(KeyOf(word));
}

Row PictureWords(const Row& row) {
    // Works on a copy, so the row of the scene file keeps its other words.
    Row picture = row.Without({});
    std::erase_if(picture.words, [](const std::string& word) { return !IsPictureWord(word); });
    // If a row of a scene file has another role, too, "button" only says that its node is a button.
    if (std::count_if(picture.words.begin(), picture.words.end(), RoleIn) > 1) std::erase(picture.words, "button");
    return picture;
}

Canvas DrawPicture(const Row& row) {
    Size size = row.NeededSize();
    std::string role;
    for (const std::string& word : row.words) {
        // Complain ends the function by throwing; the catch below relies on this too, as it
        // returns nothing after it.
        if (!IsPictureWord(word)) row.Complain("nobody knows the word \"" + word + "\"");
        if (RoleIn(word) && !role.empty()) row.Complain("has two roles, " + role + " and " + word + "; a sign on it is sign=");
        if (RoleIn(word)) role = word;
    }
    if (role.empty()) row.Complain("needs a role");
    // The row gives the size of one digit. A size of 40 x 60 with the ten usual digits becomes 400
    // x 60, which roles::Digits divides again.
    if (KeyOf(role) == "digits") size.width *= static_cast<int>(Characters(row.Option("digits", "0123456789")).size());
    try {
        const std::string part = row.Option("inside");
        // With inside=, the picture is drawn at the size of that place and put there, and the rest
        // of the canvas stays empty.
        Canvas canvas = part.empty() ? Placed(row, role, size) : Canvas(size);
        if (!part.empty()) {
            const Box inside = BoxIn(part);
            canvas.Draw(Placed(row, role, {static_cast<int>(inside.w), static_cast<int>(inside.h)}), inside);
        }
        // Slanting applies to the whole canvas, including the empty part around a picture that has
        // inside=.
        if (row.Has("slanted")) canvas = Slanted(canvas, size);
        if (const double alpha = row.Number("alpha", 1); alpha < 1) canvas.Fade(alpha);
        return canvas;
    } catch (const std::exception& error) {
        // A message that already starts with the row's source is passed on as it is, so that the
        // source isn't named twice.
        if (std::string_view(error.what()).starts_with(row.source)) throw;
        row.Complain(error.what());
    }
}

// Gives the radius of the corners: "square" wins over "round", that over corner=, and `usual` is
// what the role would take by itself.
double Look::Corner(double usual) const {
    const double radius = row.Has("square") ? 0 : row.Has("round") ? box.Least() / 2 : row.Number("corner", usual);
    // A sliced picture is stretched in its middle, so a corner must stay within the outer third,
    // with 3 pixels to spare. For a shorter side of 60 the limit is 17.
    return row.Has("sliced") ? std::min(radius, box.Least() / 3 - 3) : radius;
}

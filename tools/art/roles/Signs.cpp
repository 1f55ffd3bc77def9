/*
 * Turns the text of a sign into a picture. DrawSign passes a single thing to DrawThing, which
 * tries the known kinds in a fixed order and finally writes the sign as text. Several things
 * joined by "+" become a Group, which lays them out in units of its own and then calls DrawThing
 * for each one. RatioOf builds the same layout without drawing it, so callers can reserve a box of
 * the shape that DrawSign will fill.
 */
#include <map>
#include <stdexcept>

#include "roles/Roles.h"

namespace {

// DrawThing and RatioOf must use the same ratios, or the space reserved for a card or tile
// wouldn't match its picture.
constexpr double kCardRatio = 0.72, kTileRatio = 0.68;

/// Each mark consists of lines between points in a square of ten by ten: "2282" is a line from 2,2 to 8,2.
// clang-format off
const std::map<std::string, std::string_view, std::less<>> kMarks = {
    {"close", "2288 8228"}, {"back", "613569"},  {"next", "417549"},   {"up", "175397"},         {"down", "135793"},
    {"plus", "1595 5159"},  {"minus", "1595"},   {"tick", "154892"},   {"menu", "1292 1595 1898"}, {"pause", "3238 7278"},
    {"play", "3285383255"}, {"signal1", "1916"}, {"signal2", "1916 5953"}, {"signal3", "1916 5953 9990"},
};
const std::map<std::string, char, std::less<>> kSuits = {{"spade", 's'}, {"heart", 'h'}, {"diamond", 'd'}, {"club", 'c'}};
// clang-format on

void DrawMark(Canvas& canvas, std::string_view lines, Box box, const Lettering& lettering) {
    // Old path points must go, or they would be stroked along with the mark. Each new sub-path
    // makes the next cairo_line_to act as a move, so separate lines aren't joined. "154892" goes
    // from 0.1,0.5 through 0.4,0.8 to 0.9,0.2 of the box. Digits are read in fours, two for each
    // point, so every line needs an even number.
    cairo_new_path(canvas.Get());
    for (const std::string& line : Split(lines, ' ')) {
        cairo_new_sub_path(canvas.Get());
        for (std::size_t i = 0; i < line.size(); i += 2) {
            const Point point = box.At((line[i] - '0') / 10.0, (line[i + 1] - '0') / 10.0);
            cairo_line_to(canvas.Get(), point.x, point.y);
        }
    }
    // A wider dark line under the mark shows 1.25 on each side. It is strong for a rim and faint
    // for a mere shadow.
    if (lettering.rim || lettering.shadow) canvas.Stroke(kBlack.Faint(lettering.rim ? 0.7 : 0.2), box.w * 0.17 + 2.5);
    canvas.Stroke(Paint::Down(box, lettering.tone), box.w * 0.17);
    // The triangle is the one mark that encloses an area, and its stroke alone would leave a hole.
    if (lines == kMarks.at("play")) canvas.Fill(Paint::Down(box, lettering.tone));
}

// The back of a card is "cardback" here, because "back" is the name of an arrow. DrawThing
// translates it for DrawCard.
bool IsCardSign(const std::string& thing) {
    return thing == "cardback" || thing.ends_with("joker") || (thing.size() <= 3 && IsCard(thing));
}
bool IsTileSign(const std::string& thing) { return thing == "tileback" || IsTile(thing); }

/// Draws a gem that is cut like a diamond.
void DrawGem(Canvas& canvas, Box box, Tone tone) {
    const Box gem = box.Scaled(0.92);
    const auto at = [&gem](double across, double down) { return gem.At(across, down); };
    const Point left = at(0, 0.36), right = at(1, 0.36), top = at(0.22, 0.08), top2 = at(0.78, 0.08), foot = at(0.5, 0.96);
    canvas.Polygon({top, top2, right, foot, left})
        .Shadow(box.w * 0.03)
        .Fill(Paint::Down(gem, tone))
        .Stroke(tone.dark.Darker(0.35), box.w * 0.03);
    const Point inner = at(0.32, 0.36), inner2 = at(0.68, 0.36), middle = at(0.5, 0.08);
    // The facets are tints over the gradient, brighter on the left and darkened on the right, as
    // if light came from the left. The two outer facets at the top and the large one in the middle
    // keep the plain gradient.
    canvas.Polygon({top, middle, inner}).Fill(kWhite.Faint(0.5));
    canvas.Polygon({middle, top2, inner2}).Fill(kWhite.Faint(0.16));
    canvas.Polygon({middle, inner2, inner}).Fill(kWhite.Faint(0.32));
    canvas.Polygon({left, inner, foot}).Fill(kWhite.Faint(0.22));
    canvas.Polygon({inner2, right, foot}).Fill(kBlack.Faint(0.2));
}

// The order decides what a sign means: "h5" is a card and never text, and "chip500" is a chip with
// the value "500". `lettering` is a copy, so the changes for text below don't reach the caller.
void DrawThing(Canvas& canvas, const std::string& thing, Box box, Lettering lettering) {
    const Box square = box.Fitted();
    if (IsCardSign(thing)) return DrawCard(canvas, box.Fitted(kCardRatio), thing == "cardback" ? "back" : thing);
    if (IsTileSign(thing)) return DrawStandingTile(canvas, box.Fitted(kTileRatio), thing == "tileback" ? "back" : thing);
    if (thing.starts_with("chip")) return DrawChip(canvas, square, thing.substr(4));
    if (thing.starts_with("die")) return DrawDie(canvas, square, thing.substr(3));
    if (thing.starts_with("gem")) {
        const auto tone = ToneNamed(thing.substr(3));
        if (!tone) throw std::runtime_error("a gem has a colour, as in gemred");
        return DrawGem(canvas, square, *tone);
    }
    if (thing == "coin") return DrawCoin(canvas, square);
    // A star with five points reaches a full radius above its centre but only about 0.81 below it,
    // so it is moved down a little to look centred. The fill comes last and hides the inner half
    // of the rim.
    if (thing == "star")
        return void(canvas.Star(square.Scaled(0.96).Moved(0, square.h * 0.04), 5, 0.5)
                        .Stroke(kRim, square.w * 0.06)
                        .Fill(Paint::Down(square, kGold)));
    if (const auto suit = kSuits.find(thing); suit != kSuits.end()) return DrawSuit(canvas, square, suit->second);
    if (const auto mark = kMarks.find(thing); mark != kMarks.end()) return DrawMark(canvas, mark->second, square.Scaled(0.8), lettering);
    if (IsEmoji(thing)) return DrawEmoji(canvas, thing, box);
    // Three or more lower-case letters are taken for a misspelled name, so the mistake is reported
    // instead of drawn. "ok", "VIP" and "x2" still become text.
    if (thing.size() > 2 && thing.find_first_not_of("abcdefghijklmnopqrstuvwxyz") == thing.npos)
        throw std::runtime_error("nobody knows the sign \"" + thing + "\"");
    lettering.size = box.h;
    lettering.align = 0.5;
    Write(canvas, thing, box.Scaled(0.86), lettering);
}

/// A group of things: cards in a fan, tiles in a row, and everything else in front of them. Its coordinates have their origin near the
/// middle of the group, and are scaled when it is drawn.
class Group {
public:
    // Places cards first, then tiles, then the rest. This is also the order of drawing, so later
    // kinds cover earlier ones, whatever their order in the sign.
    explicit Group(const std::string& sign) {
        std::vector<std::string> cards, tiles, rest;
        for (const std::string& thing : Split(sign, '+')) (IsCardSign(thing) ? cards : IsTileSign(thing) ? tiles : rest).push_back(thing);
        // The signed distance from the middle of a row: three things get -1, 0 and 1, four get
        // -1.5 to 1.5.
        const auto fromMiddle = [](std::size_t i, const std::vector<std::string>& all) {
            return static_cast<double>(i) - static_cast<double>(all.size() - 1) / 2;
        };
        for (std::size_t i = 0; i < cards.size(); ++i) {
            // The cards turn around a point 110 below the middle one. Up to four are 15 degrees
            // apart; more move closer, so that the fan stays under 60 degrees. Six cards are 10
            // apart, from -25 to 25.
            const double step = fromMiddle(i, cards), degrees = step * std::min(15.0, 60.0 / static_cast<double>(cards.size()));
            Add(cards[i], Box::Around(std::sin(degrees / 360 * kTurn) * 110, (1 - std::cos(degrees / 360 * kTurn)) * 110, 72, 100),
                degrees);
        }
        for (std::size_t i = 0; i < tiles.size(); ++i) {
            // In front of cards, tiles are smaller and sit lower, so the fan stays visible. The
            // middle tile of an odd number is raised a little.
            const double step = fromMiddle(i, tiles), scale = cards.empty() ? 1 : 0.7;
            Add(tiles[i], Box::Around(step * 53 * scale, (cards.empty() ? 0 : 48) - (step == 0 ? 10 : 0) * scale, 52 * scale, 76 * scale),
                0);
        }
        // Both values must be taken before the loop, because Add changes the list and the bounds.
        const bool alone = m_things.empty();
        const Point corner{m_right - 12, m_bottom - 12};
        for (std::size_t i = 0; i < rest.size(); ++i) {
            const double step = fromMiddle(i, rest), rank = static_cast<double>(i / 2);
            // Alone, the things overlap in a row, with every second one raised. Otherwise they go
            // to the lower corners, right and left in turn, and each further pair sits 30 closer
            // to the middle and 8 lower.
            Add(rest[i],
                alone ? Box::Around(step * 50, i % 2 ? -12 : 0, 64, 64)
                      : Box::Around((corner.x - rank * 30) * (i % 2 ? -1 : 1), corner.y + rank * 8, 46, 46),
                0);
        }
    }

    double Ratio() const { return (m_right - m_left) / (m_bottom - m_top); }

    void Draw(Canvas& canvas, Box box, const Lettering& lettering) const {
        // The box now has the shape of the group, so one scale serves both directions.
        box = box.Fitted(Ratio());
        const double scale = box.w / (m_right - m_left);
        for (const auto& [thing, at, degrees] : m_things) {
            // Ends each thing's turn before the next one is drawn; otherwise the angles would add
            // up.
            const Canvas::Saved saved(canvas);
            const Box place{box.x + (at.x - m_left) * scale, box.y + (at.y - m_top) * scale, at.w * scale, at.h * scale};
            canvas.Turn(place.At(0.5, 0.5), degrees);
            DrawThing(canvas, thing, place, lettering);
        }
    }

private:
    void Add(const std::string& thing, Box box, double degrees) {
        m_things.push_back({thing, box, degrees});
        // The bounds must hold the turned box. A card of 72 by 100 at 15 degrees needs about 95 by
        // 115. The cosine needs no absolute value, since the fan stays below 30 degrees to each
        // side.
        const double sin = std::abs(std::sin(degrees / 360 * kTurn)), cos = std::cos(degrees / 360 * kTurn);
        const Box around = Box::Around(box.CentreX(), box.CentreY(), box.w * cos + box.h * sin, box.w * sin + box.h * cos);
        m_left = std::min(m_left, around.x), m_right = std::max(m_right, around.Right());
        m_top = std::min(m_top, around.y), m_bottom = std::max(m_bottom, around.Bottom());
    }

    struct Placed {
        std::string thing;
        Box box;
        double degrees;
    };
    std::vector<Placed> m_things;
    // The bounds of all things placed so far. They start at 0, so they always include the origin.
    double m_left = 0, m_right = 0, m_top = 0, m_bottom = 0;
};

}

// Needs a "+" that is neither the first nor the last character, so "+50" and "50+" remain texts.
// The size is tested first, because `size() - 1` would wrap around for an empty sign.
bool IsGroup(const std::string& sign) { return sign.size() > 2 && sign.find('+', 1) < sign.size() - 1; }

// Texts, emoji, marks and other single things count as square.
double RatioOf(const std::string& sign) {
    if (IsGroup(sign)) return Group(sign).Ratio();
    return IsCardSign(sign) ? kCardRatio : IsTileSign(sign) ? kTileRatio : 1;
}

void DrawSign(Canvas& canvas, const std::string& sign, Box box, const Lettering& lettering) {
    IsGroup(sign) ? Group(sign).Draw(canvas, box, lettering) : DrawThing(canvas, sign, box, lettering);
}

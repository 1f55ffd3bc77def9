/*
 * Paints cards, suits, chips, dice, coins and heaps of things. The functions in `roles` take their
 * settings from a Look and, except for the heap, hand them to a Draw function that needs only a
 * box and a few values. DrawSign reaches the same Draw functions, so a card in a sign looks like a
 * card drawn by its role. Heap goes the other way and calls DrawSign for each thing it stacks.
 * Sizes are mostly fractions of the box, and later steps paint over earlier ones, so their order
 * matters. Unknown suits, card codes and die values throw std::runtime_error.
 */
#include <map>
#include <stdexcept>

#include "roles/Roles.h"

namespace {

// "\ufe0e" selects the plain character instead of the emoji.
const std::map<char, std::string> kSuitSigns = {{'c', "♣\ufe0e"}, {'d', "♦\ufe0e"}, {'h', "♥\ufe0e"}, {'s', "♠\ufe0e"}};

Colour InkOf(char suit) { return suit == 'd' || suit == 'h' ? kRedInk : kBlackInk; }

/// Returns the rank as it is written on the card. Empty if `code` isn't a suit and a rank.
std::string RankOf(const std::string& code) {
    static const std::map<std::string, std::string> kCourt = {{"J", "J"},  {"Q", "Q"},  {"K", "K"},  {"A", "A"}, {"1", "A"},
                                                              {"11", "J"}, {"12", "Q"}, {"13", "K"}, {"14", "A"}};
    // The first character must be a lower-case suit. "h12" gives "Q", "s1" gives "A" and "d10"
    // gives "10", while "h", "hq" and "x5" give an empty string.
    if (code.size() < 2 || !kSuitSigns.contains(code[0])) return {};
    const std::string rank = code.substr(1);
    if (const auto court = kCourt.find(rank); court != kCourt.end()) return court->second;
    return rank == "10" || (rank.size() == 1 && rank[0] >= '2' && rank[0] <= '9') ? rank : "";
}

void DrawBack(Canvas& canvas, Box card, Tone tone) {
    const Box field = card.Inset(card.w * 0.06);
    canvas.Rounded(field, card.w * 0.05).Fill(Paint::Down(field, {tone.dark, tone.dark.Darker(0.38)}));
    {
        // The clip uses the outline of the field, which is still the current path after the fill.
        // It ends with this block, so that the frame and the suit below are drawn without it.
        const Canvas::Saved saved(canvas);
        canvas.Clip();
        // Each line runs down and sideways by the height of the field. The loop starts one height
        // before the edge, because such a line ends exactly in the lower corner; starting at 0
        // would leave a triangle without stripes.
        for (double x = -field.h; x < field.w; x += field.w / 6) {
            canvas.Line({{field.x + x, field.y}, {field.x + x + field.h, field.Bottom()}}).Stroke(kWhite.Faint(0.07), card.w * 0.012);
            canvas.Line({{field.Right() - x, field.y}, {field.Right() - x - field.h, field.Bottom()}})
                .Stroke(kWhite.Faint(0.07), card.w * 0.012);
        }
    }
    canvas.Rounded(field.Inset(card.w * 0.05), card.w * 0.03).Stroke(kEdge.light.Faint(0.55), card.w * 0.012);
    DrawSuit(canvas, card.Fitted().Scaled(0.38), 'd', Tone{kEdge.light, kTitle.dark});
}

void DrawJoker(Canvas& canvas, Box card, bool big) {
    const Tone ink = Flat(big ? kRedInk : kBlackInk);
    double y = 0.05;
    for (const char* letter : {"J", "O", "K", "E", "R"}) {
        Write(canvas, letter, card.Part(0.05, y, 0.22, 0.13), {.tone = ink});
        y += 0.155;
    }
    canvas.Star(card.Part(0.34, 0.1, 0.58, 0.42).Fitted(), 5, 0.48).Fill(Paint::Down(card.Part(0, 0.1, 1, 0.4), big ? kGold : kGrey));
    Write(canvas, big ? "大" : "小", card.Part(0.38, 0.55, 0.5, 0.34), {.tone = ink, .serif = true});
}

// Writes 1500 as "1.5K", 2000000 as "2M" and 50 as "50". "%g" drops trailing zeros and keeps six
// significant digits.
std::string ShortAmount(double value) {
    const auto [unit, letter] = value >= 1e6 ? std::pair(1e6, "M") : value >= 1e3 ? std::pair(1e3, "K") : std::pair(1.0, "");
    char text[32];
    std::snprintf(text, sizeof text, "%g%s", value / unit, letter);
    return text;
}

/// Returns a chip's colour. Neighbours in the table have different colours, because players see them side by side.
Tone ChipTone(double value) {
    // clang-format off
    static const std::map<double, Tone> kFrom = {
        {0, kGrey},      {5, kPink},      {10, kTeal},    {20, kOrange},   {50, kGreen},   {100, kBlue},   {200, kPurple}, {300, kTeal},
        {400, kOrange},  {500, kRed},     {1e3, kCoal},   {2e3, kGreen},   {3e3, kPink},   {5e3, kPurple}, {1e4, kOrange}, {2e4, kTeal},
        {3e4, kBlue},    {5e4, kPink},    {1e5, kGold},   {2e5, kGreen},   {5e5, kRed},    {1e6, kBronze}, {2e6, kBlue},   {5e6, kPurple}};
    // clang-format on
    return std::prev(kFrom.upper_bound(std::max(0.0, value)))->second;
}

}

// Accepts only a suit with a rank. Words that DrawCard also knows, such as "back", "blank" or
// "joker", aren't cards here.
bool IsCard(const std::string& code) { return !RankOf(code).empty(); }

// Without a tone, the suit gets its usual ink. The outline of the sign must still be the current
// path on return, because roles::Suit strokes and fills it again.
void DrawSuit(Canvas& canvas, Box box, char suit, std::optional<Tone> tone) {
    if (!kSuitSigns.contains(suit)) throw std::runtime_error("a suit is c, d, h or s");
    Write(canvas, kSuitSigns.at(suit), box, {.tone = tone.value_or(Flat(InkOf(suit))), .squeeze = 1});
}

// `code` is a suit and rank such as "h12", or one of "slot", "blank", "back", "joker" and
// "smalljoker". `back` colours only the back. The margin of at least one unit leaves room for the
// shadow and the edge.
void DrawCard(Canvas& canvas, Box box, const std::string& code, Tone back) {
    const double margin = std::max(1.0, box.w * 0.018);
    const Box card = box.Inset(margin);
    canvas.Rounded(card, card.w * 0.085);
    // An empty place gets a faint fill and an outline, but no shadow. It has to be handled before
    // the next line paints the ivory face.
    if (code == "slot") return void(canvas.Fill(kBlack.Faint(0.28)).Stroke(kEdge.light.Faint(0.5), margin));
    canvas.Shadow(margin).Fill(Paint::Down(card, kIvory)).Stroke(Rgb(0x9a9484), std::max(0.8, card.w * 0.008));
    if (code == "blank") return;
    if (code == "back") return DrawBack(canvas, card, back);
    if (code == "joker" || code == "smalljoker") return DrawJoker(canvas, card, code == "joker");
    const std::string rank = RankOf(code);
    if (rank.empty()) throw std::runtime_error("\"" + code + "\" is no card");
    // On small cards, the rank and suit in the corner take a larger part of the width.
    const double corner = card.w < 70 ? 0.4 : 0.31, size = card.w * corner * 1.18, middle = card.x + card.w * (0.04 + corner / 2);
    const Lettering lettering{.size = size, .tone = Flat(InkOf(code[0]))};
    const double wide = WidthOf(rank, lettering), top = card.y + card.w * 0.08;
    {
        // The rank is written around x = 0 after moving the origin to the middle of the corner, so
        // scaling squeezes it evenly from both sides. On a card 100 wide, a rank wider than 32.9
        // is squeezed, which helps "10"; narrower ones aren't stretched. The block ends the
        // scaling before the suits are drawn.
        const Canvas::Saved saved(canvas);
        cairo_translate(canvas.Get(), middle, 0);
        cairo_scale(canvas.Get(), std::min(1.0, card.w * corner * 1.06 / wide), 1);
        WriteAt(canvas, rank, {-wide / 2, top + size * 0.74}, lettering);
    }
    DrawSuit(canvas, Box::Around(middle, top + size * 1.3, size * 0.68, size * 0.68), code[0]);
    // The limit by height keeps the large suit out of the corner's way on cards that are cut
    // short.
    const double large = std::min(card.w * 0.54, card.h * 0.42);
    DrawSuit(canvas, {card.Right() - large - card.w * 0.08, card.Bottom() - large - card.w * 0.1, large, large}, code[0]);
}

void DrawChip(Canvas& canvas, Box box, const std::string& value, std::optional<Tone> own) {
    const auto number = NumberIn(value);
    // A colour given by the caller wins. Otherwise ChipTone takes the highest entry that isn't
    // above the number, so 250 gets the colour of 200, and negative numbers that of 0. Text that
    // isn't a number makes a red chip.
    const Tone tone = own.value_or(number ? ChipTone(*number) : kRed);
    const Box chip = box.Scaled(0.94);
    const Colour body = tone.dark.Toward(tone.light, 0.12);
    canvas.Oval(chip).Shadow(box.w * 0.03).Fill(body);
    // Eight wedges reach in from the rim, each filling 0.34 of its eighth. On a very light body
    // they are blue, as white would hardly show.
    for (int i = 0; i < 8; ++i) canvas.Wedge(chip, (i - 0.17) / 8, (i + 0.17) / 8).Fill(body.Brightness() > 0.8 ? kBlueInk : kWhite);
    // Covers the inner part of the wedges, so that only marks along the rim remain.
    canvas.Oval(chip.Scaled(0.76)).Fill(body);
    canvas.Oval(chip).Fill(Paint::Down(chip, {{0, kWhite.Faint(0.14)}, {1, kBlack.Faint(0.14)}})).Stroke(body.Darker(0.35), 1);
    canvas.Oval(chip.Scaled(0.63)).Fill(Paint::Down(chip, kIvory));
    Write(canvas, number ? ShortAmount(*number) : value, chip.Scaled(0.53),
          {.size = chip.w * 0.32, .tone = Flat(body.Darker(0.25)), .squeeze = 0.82});
}

void DrawDie(Canvas& canvas, Box box, const std::string& value) {
    // The dots of each side: fields of a square of three by three, numbered from 0.
    static const std::map<std::string, std::string_view> kPips = {{"1", "4"},    {"2", "26"},    {"3", "246"},
                                                                  {"4", "0268"}, {"5", "02468"}, {"6", "023568"}};
    // This check also protects the call of `at` below, and rejects an empty value.
    if (!kPips.contains(value)) throw std::runtime_error("a die shows 1 to 6");
    const Box die = box.Scaled(0.92);
    canvas.Rounded(die, die.w * 0.2).Shadow(box.w * 0.035).Fill(Paint::Down(die, kIvory)).Stroke(Rgb(0xa8a290), 1);
    for (const char pip : kPips.at(value)) {
        // The remainder by 3 is the column and the quotient is the row. Field 6 is column 0 in row
        // 2, so its dot is at 0.26 across and 0.74 down.
        const Point at = die.At(0.26 + (pip - '0') % 3 * 0.24, 0.26 + (pip - '0') / 3 * 0.24);
        const double size = die.w * (value == "1" ? 0.36 : 0.19);
        canvas.Oval(Box::Around(at.x, at.y, size, size)).Fill(value == "1" || value == "4" ? kRedInk : kBlackInk);
    }
}

void DrawCoin(Canvas& canvas, Box box, Tone tone, const std::string& says) {
    const Box coin = box.Scaled(0.94), face = coin.Scaled(0.76);
    canvas.Oval(coin)
        .Shadow(box.w * 0.03)
        .Fill(Paint::Down(coin, {tone.light.Lighter(0.45), tone.dark}))
        .Stroke(tone.dark.Darker(0.3), std::max(0.8, box.w * 0.015));
    canvas.Oval(face).Fill(Paint::Down(face, {tone.Middle(), tone.light})).Stroke(tone.dark.Darker(0.1), box.w * 0.025);
    // A light copy slightly below the dark letters makes them look stamped into the metal. It must
    // come first, or it would cover them.
    Write(canvas, says, face.Scaled(0.68).Moved(0, box.w * 0.018), {.tone = Flat(tone.light.Lighter(0.6))});
    Write(canvas, says, face.Scaled(0.68), {.tone = Flat(tone.dark.Darker(0.2))});
}

void roles::Card(Canvas& canvas, const Look& look) {
    DrawCard(canvas, look.box, look.value, look.tone);
    // The line is 4 wide around a path 2.5 inside the box, so it covers 0.5 to 4.5 from the edge
    // and isn't cut off.
    if (look.Chosen()) canvas.Rounded(look.box.Inset(2.5), look.box.w * 0.08).Stroke(kGold.light, 4);
    DrawContent(canvas, look, look.box.Scaled(0.74), look.value == "blank" ? WordsOn(kIvory, look.box.w * 0.4) : Title(look.box.w * 0.36));
}

void roles::Suit(Canvas& canvas, const Look& look) {
    // Only the first letter counts. An empty value becomes '?', which DrawSuit rejects with its
    // error.
    const char suit = look.value.empty() ? '?' : look.value[0];
    const Box box = look.box.Fitted().Scaled(0.84);
    // The red part of the ink tells the two kinds of suit apart. This needs kRedInk above 0.5 and
    // kBlackInk at or below it.
    const Tone tone = look.ownTone ? look.tone : InkOf(suit).r > 0.5 ? Tone{kRed.light, kRedInk} : kCoal;
    DrawSuit(canvas, box, suit, tone);
    // A light edge, for black suits on dark grounds.
    canvas.Stroke(look.Chosen() ? kGold.light : kIvory.dark, std::max(2.0, box.w * 0.08)).Fill(Paint::Down(box, tone));
}

void roles::Chip(Canvas& canvas, const Look& look) {
    // The words replace the value completely, so a number in them also chooses the colour of the
    // chip.
    DrawChip(canvas, look.box, look.says.empty() ? look.value : look.says, look.ownTone ? std::optional(look.tone) : std::nullopt);
    if (look.Chosen()) DrawGoldRing(canvas, look.box, look.box.w * 0.05, kGold);
}

void roles::Die(Canvas& canvas, const Look& look) { DrawDie(canvas, look.box.Fitted(), look.value); }

void roles::Coin(Canvas& canvas, const Look& look) { DrawCoin(canvas, look.box, look.tone, look.says.empty() ? "$" : look.says); }

void roles::Heap(Canvas& canvas, const Look& look) {
    constexpr double kAcross = 0.8, kUp = 0.46;  // distances between neighbours, relative to their size
    // A missing or unreadable number and values below 1 give one thing. Fractions are cut off, so
    // 7.9 gives 7.
    const int count = static_cast<int>(std::max(1.0, NumberIn(look.value).value_or(1)));
    std::vector<int> rows;  // how many things each row has, from the lowest row up
    int lowest = 1;
    while (lowest * (lowest + 1) / 2 < count) ++lowest;
    // Each row takes one thing less than the row below it, and the top row takes what is left. For
    // 5, `lowest` is 3 and the rows are 3 and 2; for 4 they are 3 and 1.
    for (int left = count, most = lowest; left > 0; left -= most--) rows.push_back(std::min(left, most));

    // The extent of the heap in sizes of one thing. Rows of 3 and 2 are 1.46 high and 2.6 wide.
    const double high = 1 + kUp * static_cast<double>(rows.size() - 1), wide = 1 + kAcross * (lowest - 1);
    // The first limit keeps small heaps from filling the box: a single coin gets 0.6 of the
    // height. The other two make the heap fit. Five coins in a box of 100 by 100 are limited by
    // the width, to 38.5.
    const double size = std::min({look.box.h * (0.36 + 0.24 / std::sqrt(count)), look.box.h / high, look.box.w / wide});
    // The centre of the lowest row, chosen so that the whole heap is centred vertically.
    const double bottom = look.box.CentreY() + high * size / 2 - size / 2;
    // Goes from the top row down, so that lower rows overlap the ones above and seem to stand in
    // front. The test comes before the decrement because the index is unsigned.
    for (std::size_t row = rows.size(); row-- > 0;)
        for (int i = 0; i < rows[row]; ++i) {
            const double x = look.box.CentreX() + (i - (rows[row] - 1) / 2.0) * kAcross * size;
            DrawSign(canvas, look.sign.empty() ? "coin" : look.sign,
                     Box::Around(x, bottom - kUp * size * static_cast<double>(row), size, size), {});
        }
}

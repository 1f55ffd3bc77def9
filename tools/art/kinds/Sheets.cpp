/*
 * Turns rows into files: a sheet that packs the pictures of a row's parts, with a property list
 * telling where each one lies, or the settings of a particle emitter. MakeSheet passes emitter
 * rows on to MakeEmitter; for the others, Packed draws, sorts and places the parts. Both return
 * file contents keyed by file name. The text helpers build the XML from the inside out, so plain
 * text has to be escaped once, where it enters.
 */
#include <numeric>

#include "kinds/Kinds.h"
#include "kinds/Packed.h"
#include "roles/Look.h"

namespace {

std::string PropertyList(const std::string& entries) {
    return "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n<dict>\n" + entries + "</dict>\n</plist>\n";
}

std::string Escaped(const std::string& text) {
    std::string out;
    for (char c : text) c == '&' ? out += "&amp;" : c == '<' ? out += "&lt;" : out += c;
    return out;
}

// Only the key is escaped here. The value may hold nested entries, so callers must escape plain
// text themselves.
std::string Entry(const std::string& key, const std::string& type, const std::string& value) {
    return "<key>" + Escaped(key) + "</key><" + type + ">" + value + "</" + type + ">";
}

std::string Pair(double first, double second) {
    return "{" + std::to_string(std::lround(first)) + "," + std::to_string(std::lround(second)) + "}";
}

}

// Puts the pictures into rows, the highest ones first. Aims at a sheet that is as wide as it is high.
Packed::Packed(const std::vector<Row>& rows) {
    constexpr double kGap = 2;
    std::vector<Canvas> pictures;
    double area = 0, widest = 0;
    for (const Row& row : rows) {
        // Places keep the order of the rows, whatever the sorting below does; MakeSheet relies on
        // that to match them with names.
        places.push_back(pictures.emplace_back(DrawPicture(row)).Whole());
        area += (places.back().w + kGap) * (places.back().h + kGap);
        widest = std::max(widest, places.back().w + kGap);
    }
    std::vector<std::size_t> order(rows.size());
    std::iota(order.begin(), order.end(), 0);
    // With falling heights, the first picture of a line determines the line's height. Equal
    // heights keep the order of the rows.
    std::stable_sort(order.begin(), order.end(), [this](std::size_t a, std::size_t b) { return places[a].h > places[b].h; });
    // The 5 percent make up for space lost at the ends of lines. Four pictures of 30x30 take 32x32
    // each with their gaps: the area is 4096, its root 64, and the width 68, so two fit in a line
    // and the sheet becomes 68x64. `widest` ensures that every picture fits in an empty line.
    const double width = std::max(widest, std::ceil(std::sqrt(area) * 1.05));
    double x = 0, y = 0, bottom = 0;
    for (const std::size_t i : order) {
        if (x + places[i].w + kGap > width) x = 0, y = bottom;
        places[i] = places[i].Moved(x + kGap / 2, y + kGap / 2);
        x += places[i].w + kGap;
        bottom = std::max(bottom, y + places[i].h + kGap);
    }
    Canvas sheet({static_cast<int>(width), static_cast<int>(bottom)});
    // The edges of the pictures are continued into the gaps. Otherwise, pictures that the program stretches would fade at their ends.
    for (std::size_t i = 0; i < rows.size(); ++i) {
        // Setting the source creates a new pattern, so the extend mode must be set again for each
        // picture.
        cairo_set_source_surface(sheet.Get(), cairo_get_target(pictures[i].Get()), places[i].x, places[i].y);
        cairo_pattern_set_extend(cairo_get_source(sheet.Get()), CAIRO_EXTEND_PAD);
        // The negative inset adds one pixel on each side, which fills the picture's half of the
        // gap.
        cairo_fill(sheet.Rectangle(places[i].Inset(-kGap / 2)).Get());
    }
    png = sheet.Png();
}

Files MakeSheet(const Row& row) {
    if (row.Has("emitter") || !row.Option("emitter").empty()) return MakeEmitter(row);
    if (row.parts.empty()) row.Complain("needs frames in indented rows below it, or the word emitter");
    const Packed packed(row.parts);
    std::string frames = "\n";
    for (std::size_t i = 0; i < row.parts.size(); ++i) {
        const Box place = packed.places[i];
        const std::string size = Pair(place.w, place.h);
        // The frame reads like "{{1,1},{30,30}}". Pictures are placed untrimmed and upright, hence
        // the zero offset and a source size equal to the frame's.
        frames += Entry(row.parts[i].name, "dict",
                        Entry("frame", "string", "{" + Pair(place.x, place.y) + "," + size + "}") + Entry("offset", "string", "{0,0}") +
                            "<key>rotated</key><false/>" + Entry("sourceSize", "string", size)) +
                  "\n";
    }
    const std::string picture = WithEnding(row.name, ".png");
    const std::string about = Entry("metadata", "dict", Entry("textureFileName", "string", Escaped(FileName(picture))));
    return {{picture, packed.png}, {row.name, PropertyList(Entry("frames", "dict", frames) + "\n" + about + "\n")}};
}

Files MakeEmitter(const Row& row) {
    struct Manner {
        const char* name;
        double particles, duration, life, angle, spread, speed, gravity, wide, high;
    };
    // clang-format off
    static constexpr Manner kManners[] = {
        {"fountain", 60, -1,  1.5,  90,  30, 220, -260, 10,  0},
        {"burst",    50, 0.2, 0.9,  90, 180, 260, -160, 6,   6},
        {"rain",     70, -1,  2.5, -90,  10, 160, -120, 568, 0},
        {"twinkle",  16, -1,  1.0,  90, 180, 12,   0,   90,  50},
    };
    // clang-format on
    Manner manner = kManners[0];
    // Without a known name the first manner stays. If a row names several, the last one in the
    // table wins.
    for (const Manner& named : kManners)
        if (row.Has(named.name)) manner = named;
    Files files;
    std::string picture = row.Option("emitter");
    if (picture.empty()) {
        // The emitter's own words are taken out, so that DrawPicture gets only those that describe
        // the picture.
        files[WithEnding(row.name, ".png")] = DrawPicture(row.Without({"emitter", manner.name})).Png();
        // The picture is the only entry so far. This must happen before the property list is
        // added, as that could sort first.
        picture = FileName(files.begin()->first);
    }
    // Only the width counts. With the default of 32, particles start at 32, give or take 8, and
    // end at 16.
    const double size = row.FindSize().value_or(Size{32, 32}).width;
    // clang-format off
    const std::pair<const char*, double> numbers[] = {
        {"maxParticles", manner.particles}, {"duration", manner.duration}, {"gravityy", manner.gravity},
        {"particleLifespan", manner.life},  {"particleLifespanVariance", manner.life / 3},
        {"angle", manner.angle},            {"angleVariance", manner.spread},
        {"speed", manner.speed},            {"speedVariance", manner.speed / 3},
        {"startParticleSize", size},        {"startParticleSizeVariance", size / 4}, {"finishParticleSize", size / 2},
        {"sourcePositionVariancex", manner.wide}, {"sourcePositionVariancey", manner.high}, {"rotationEnd", 180},
        {"startColorRed", 1},  {"startColorGreen", 1},  {"startColorBlue", 1},  {"startColorAlpha", 1},
        {"finishColorRed", 1}, {"finishColorGreen", 1}, {"finishColorBlue", 1}, {"finishColorAlpha", 0},
    };
    // clang-format on
    std::string entries = Entry("textureFileName", "string", Escaped(picture)) + "\n";
    for (const auto& [key, value] : numbers) entries += Entry(key, "real", std::to_string(value)) + "\n";
    files[row.name] = PropertyList(entries);
    return files;
}

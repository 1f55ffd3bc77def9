/*
 * Writes property lists of two kinds: a particle emitter with fixed values, or a sheet, which is
 * one PNG holding a picture for each part of the row and a list of where these stand. A sheet
 * first gives all frames their places, since the canvas needs its final size before anything is
 * drawn. The same places then serve for drawing and for the list, which keeps the two in step. An
 * emitter merely names its picture and draws none.
 */
#include "Makers.h"

namespace {

// Opens the outer dict, which kTail closes; what goes between them has to be pairs of a key and a
// value.
constexpr char kHead[] =
    "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n"
    "<plist version=\"1.0\">\n<dict>\n";
constexpr char kTail[] = "</dict>\n</plist>\n";

// Replaces the two characters that would begin markup in text between tags. Use it once on raw
// text: a second pass would turn &amp; into &amp;amp;.
std::string Escaped(const std::string& text) {
    std::string out;
    for (char c : text) c == '&' ? out += "&amp;" : c == '<' ? out += "&lt;" : out += c;
    return out;
}

/// A small fountain of the picture named by `emitter=`.
void MakeEmitter(const Row& row, const std::string& path) {
    std::string list = kHead;
    // Appends to the list at once, so the entries stand in the order of the calls. Values are
    // numbers unless a type is given.
    const auto entry = [&list](const std::string& key, const std::string& value, const char* type = "real") {
        list += "<key>" + key + "</key><" + type + ">" + Escaped(value) + "</" + type + ">\n";
    };
    entry("textureFileName", row.Option("emitter"), "string");
    for (const auto& [key, value] : {std::pair("maxParticles", "60"),
                                     {"duration", "-1"},
                                     {"particleLifespan", "1.5"},
                                     {"particleLifespanVariance", "0.5"},
                                     {"angle", "90"},
                                     {"angleVariance", "30"},
                                     {"speed", "120"},
                                     {"speedVariance", "30"},
                                     {"gravityy", "-80"},
                                     {"startParticleSize", "32"},
                                     {"startParticleSizeVariance", "8"},
                                     {"finishParticleSize", "8"},
                                     {"sourcePositionVariancex", "10"},
                                     {"rotationEnd", "180"},
                                     {"startColorAlpha", "1"},
                                     {"finishColorAlpha", "0"}})
        entry(key, value);
    WriteFile(path, list + kTail);
}

}

void MakeSheet(const Row& row, const std::string& path) {
    if (!row.Option("emitter").empty()) return MakeEmitter(row, path);
    if (row.parts.empty()) Complain(row, "needs frames in indented rows below it, or emitter=PICTURE");

    struct Place {
        // Points into row.parts, which doesn't change while the sheet is made. Sorting moves the
        // places, not the rows.
        const Row* part;
        int x, y, width, height;
    };
    std::vector<Place> places;
    int area = 0, widest = 0;
    for (const Row& part : row.parts) {
        const auto [width, height] = SizeOf(part);
        places.push_back({&part, 0, 0, width, height});
        // The 2 is a border of one pixel on all sides, which leaves two pixels between neighbours.
        area += (width + 2) * (height + 2);
        widest = std::max(widest, width + 2);
    }
    // Rows of falling height, in a sheet about as wide as high.
    std::stable_sort(places.begin(), places.end(), [](const Place& a, const Place& b) { return a.height > b.height; });
    // The root of the area is the side of a square, and 5% more allows for gaps at the ends of
    // rows. Four frames of 30x30 give an area of 4096 and a width of 67: two frames of 32 fit in a
    // row, the third begins the next. With widest as the least width, a frame always fits into an
    // empty row.
    const int sheetWidth = std::max(widest, static_cast<int>(std::sqrt(static_cast<float>(area)) * 1.05f));
    int x = 0, y = 0, rowHeight = 0;
    for (Place& place : places) {
        if (x + place.width + 2 > sheetWidth) {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        place.x = x + 1;
        place.y = y + 1;
        x += place.width + 2;
        // As heights fall, the first frame of a row decides its height and the later ones fit
        // beside it.
        rowHeight = std::max(rowHeight, place.height + 2);
    }

    // y is still the top of the last row, so that row's height is added here.
    Canvas canvas(sheetWidth, y + rowHeight);
    std::string list = std::string(kHead) + "<key>frames</key><dict>\n";
    for (const Place& place : places) {
        DrawPicture(canvas, *place.part, place.x, place.y, place.width, place.height);
        const std::string size = "{" + std::to_string(place.width) + "," + std::to_string(place.height) + "}";
        list += "<key>" + Escaped(place.part->name) + "</key><dict><key>frame</key><string>{{" + std::to_string(place.x) + "," +
                std::to_string(place.y) + "}," + size + "}</string><key>offset</key><string>{0,0}</string><key>rotated</key><false/>" +
                "<key>sourceSize</key><string>" + size + "</string></dict>\n";
    }
    const std::string picture = WithEnding(path, ".png");
    WriteFile(picture, canvas.Picture().EncodePng());
    // The picture is named without its folder, as it lies beside the list.
    WriteFile(path, list + "</dict>\n<key>metadata</key><dict><key>textureFileName</key><string>" +
                        Escaped(picture.substr(picture.rfind('/') + 1)) + "</string></dict>\n" + kTail);
}

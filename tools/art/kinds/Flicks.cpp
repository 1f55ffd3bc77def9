#include "kinds/Clips.h"
#include "kinds/Kinds.h"
#include "kinds/Packed.h"

using Json::Value;

namespace {

/// The scale of a spark that lights up at most once in each clip. The greater `share` is, the later it does so.
Value Twinkle(const Clips& clips, double share) {
    Value keys = List({List({0, 0, "stay"})});
    int free = 1;
    for (const auto& clip : clips.All()) {
        const int length = clip.last - clip.first, start = clip.first + 1 + static_cast<int>(length * share * 0.55),
                  end = start + length * 4 / 10;
        if (length < 6 || start < free || clip.manner == "out" || clip.manner == "still") continue;
        for (const Value& key : {List({start, 0, "out"}), List({(start + end) / 2, 1, "in"}), List({end, 0, "stay"})}) keys.append(key);
        free = end + 1;
    }
    return keys;
}

}

/// Makes a flick animation of the row's picture, and adds sparks. The row's option `sequences` lists its clips, each with a movement such
/// as "flash" (see `Clips`).
Files MakeFlick(const Row& row) {
    const auto [width, height] = row.NeededSize();
    const std::string sequences = row.Option("sequences");
    const Clips clips(row, sequences.empty() ? "loop:0-" + row.Option("frames", "24") : sequences);
    const std::string spark = std::to_string(std::clamp(std::min(width, height) / 4, 12, 64));

    std::vector<Row> pictures = {row.Without({"sequences", "frames", "rate"}), {"spark", {spark + "x" + spark, "spark"}}};
    pictures.insert(pictures.end(), row.parts.begin(), row.parts.end());
    const Packed packed(pictures);

    Value flick, body;
    flick["size"] = List({width, height});
    flick["rate"] = row.Number("rate", 24);
    if (!sequences.empty()) flick["clips"] = clips.Table();
    for (std::size_t i = 0; i < pictures.size(); ++i) {
        const Box place = packed.places[i];
        flick["pictures"][i ? pictures[i].name : "body"] = List({place.x, place.y, place.w, place.h});
    }
    body["sprite"] = "body";
    body["at"] = List({width / 2.0, height / 2.0});
    body["moves"] = clips.Moves();
    for (const Row& part : row.parts)
        if (!flick["clips"].isMember(part.name)) part.Complain("is none of the sequences");
    int free = 0;
    for (const auto& clip : clips.All()) {
        if (!row.parts.empty())
            body["moves"]["picture"].append(List({std::max(free, clip.first), flick["pictures"].isMember(clip.name) ? clip.name : "body"}));
        free = clip.last + 1;
    }
    // Even a body that stays still gets keys for the first and the last frame.
    if (body["moves"].empty()) body["moves"]["scale"] = List({List({0, 1}), List({free - 1, 1})});
    flick["children"].append(body);

    double share = 0;
    for (const Point at : {Point{0.14, 0.76}, {0.86, 0.3}, {0.76, 0.82}}) {
        Value& star = flick["children"].append(Value());
        star["sprite"] = "spark";
        star["at"] = List({at.x * width, at.y * height});
        star["moves"]["scale"] = Twinkle(clips, share);
        share += 0.4;
    }
    return {{WithEnding(row.name, ".png"), packed.png}, {row.name, JsonText(flick)}};
}

/*
 * Turns the clips that a row lists into frame ranges and into keys that move a node through them.
 * The constructor parses, checks and sorts the clips. From these, `Table` gives the ranges as
 * JSON, while `Moves` puts the poses of each clip's manner on one timeline and writes it as
 * tracks. Because the constructor rejects manners that `kManners` lacks, `Moves` can look them up
 * with `at`.
 */
#include "kinds/Clips.h"

#include <json/writer.h>

#include <algorithm>
#include <cmath>
#include <map>

namespace {

struct Pose {
    double share;  // the time of the pose, as a fraction of the clip's length
    // Scale and opacity are factors of the node's own values. The defaults mean rest: `Moves`
    // omits a track if all its poses have them.
    double scale = 1, opacity = 1, rotation = 0;
    const char* curve = "both";
};

// clang-format off
const std::map<std::string, std::vector<Pose>> kManners = {
    {"in",    {{0, 0.4, 0, 0, "out"}, {0.45, 1.1}, {0.7}, {1}}},
    {"loop",  {{0}, {0.5, 1.05}, {1}}},
    {"out",   {{0, 1, 1, 0, "in"}, {1, 0.6, 0}}},
    {"flash", {{0, 0.4, 0, 0, "out"}, {0.18, 1.1}, {0.28}, {0.82, 1, 1, 0, "in"}, {1, 1.2, 0}}},
    {"spin",  {{0, 1, 1, 0, nullptr}, {1, 1, 1, 360}}},
    {"shake", {{0}, {0.2, 1, 1, -8}, {0.4, 1, 1, 8}, {0.6, 1, 1, -6}, {0.8, 1, 1, 4}, {1}}},
    {"still", {{0}, {1}}},
    {"dim",   {{0, 0.92, 0.4}, {1, 0.92, 0.4}}},
};
// clang-format on

std::string MannerOf(const std::string& name) {
    const auto has = [lower = Lower(name)](std::initializer_list<const char*> words) {
        return std::any_of(words.begin(), words.end(), [&](const char* word) { return lower.find(word) != lower.npos; });
    };
    // The words may be anywhere in the name, and the first group that matches wins: "lightout"
    // loops.
    return has({"loop", "idle", "wait", "light"}) ? "loop" : has({"out", "end", "close", "hide"}) ? "out" : "in";
}

}

Json::Value List(std::initializer_list<Json::Value> entries) {
    Json::Value list(Json::arrayValue);
    for (const Json::Value& entry : entries) list.append(entry);
    return list;
}

std::string JsonText(const Json::Value& value) {
    Json::StreamWriterBuilder writer;
    writer["emitUTF8"] = true;
    writer["precision"] = 6;
    writer["commentStyle"] = "None";
    return Json::writeString(writer, value) + "\n";
}

Clips::Clips(const Row& row, const std::string& text) {
    if (text.empty()) return;
    int next = 0;
    for (const std::string& written : Split(text, ',')) {
        const auto fields = Split(written, ':');
        // Without a range, a clip gets the one frame after the clip listed before it: "1,2,3"
        // takes frames 0, 1 and 2.
        Clip clip{fields[0], next, next, fields.size() > 2 ? fields[2] : MannerOf(fields[0])};
        const int numbers = fields.size() > 1 ? std::sscanf(fields[1].c_str(), "%d-%d", &clip.first, &clip.last) : 2;
        if (numbers == 1) clip.last = clip.first;
        if (numbers < 1 || clip.last < clip.first || !kManners.contains(clip.manner))
            row.Complain("needs its clips as in:0-20,loop:20-60,play:60-90:flash");
        next = clip.last + 1;
        m_clips.push_back(clip);
    }
    // `Moves` relies on this order to know which clip came first on a shared frame.
    std::stable_sort(m_clips.begin(), m_clips.end(), [](const Clip& a, const Clip& b) { return a.first < b.first; });
}

Json::Value Clips::Table() const {
    Json::Value table(Json::objectValue);
    for (const Clip& clip : m_clips) table[clip.name] = clip.first == clip.last ? Json::Value(clip.first) : List({clip.first, clip.last});
    return table;
}

Json::Value Clips::Moves(double scale, double opacity) const {
    std::map<int, Pose> poses;
    for (const Clip& clip : m_clips) {
        if (clip.first == clip.last) {
            Pose pose = clip.manner == "dim" ? kManners.at("dim").front() : Pose{0, clip.name == "2" ? 1.04 : clip.name == "3" ? 0.94 : 1};
            pose.curve = "stay";
            // `try_emplace` keeps the pose of an earlier clip that already has this frame.
            poses.try_emplace(clip.first, pose);
            continue;
        }
        // If two clips share a frame, it shows the end of the earlier clip.
        const int first = clip.first + static_cast<int>(poses.count(clip.first));
        for (Pose pose : kManners.at(clip.manner)) {
            if (pose.share == 1) pose.curve = "stay";
            // With "in:0-20,loop:20-60", the loop starts on frame 21, has its middle on 21 +
            // lround(19.5) = 41 and ends on 60. In a very short clip several poses can round to
            // one frame, and the last of them stays.
            poses[first + static_cast<int>(std::lround(pose.share * (clip.last - first)))] = pose;
        }
    }
    Json::Value moves(Json::objectValue);
    const auto track = [&](const char* name, double Pose::* value, double unit) {
        // This also holds if there are no clips, so the result is then an empty object.
        if (std::all_of(poses.begin(), poses.end(), [&](const auto& key) { return key.second.*value == Pose{}.*value; })) return;
        for (const auto& [frame, pose] : poses) {
            Json::Value& key = moves[name].append(List({frame, pose.*value * unit}));
            if (pose.curve) key.append(pose.curve);
        }
    };
    track("scale", &Pose::scale, scale);
    track("opacity", &Pose::opacity, opacity);
    track("rotation", &Pose::rotation, 1);
    return moves;
}

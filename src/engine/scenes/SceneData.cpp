/*
 * Loads scene files, reusing a parsed scene while its file is unchanged, and fits nodes into their
 * parent by layout rules. `PlaceOf` measures the node's current size, so `Stretch` has to run
 * before it.
 */
#include "engine/scenes/SceneData.h"

#include "engine/ReadAhead.h"
#include "engine/system/Backend.h"
#include "engine/system/Files.h"
#include "engine/system/Missing.h"
#include "engine/tree/Node.h"

namespace engine {
namespace {

struct Read {
    FileState file;
    std::shared_ptr<const SceneData> data;
};

auto& AllRead() {
    static auto& read = *new std::unordered_map<std::string, Read>;  // by full path
    return read;
}

}

std::shared_ptr<const SceneData> SceneData::Load(const std::string& path) {
    const std::optional<FileState> file = Files::Find(path);
    if (!file) {
        ReportMissing("scene file", path);
        return nullptr;
    }
    // The paths of a scene's pictures depend on the path by which its file was read. So use the scene that was read ahead only if its path
    // is the same.
    if (auto ahead = ReadAhead::Scene(*file); ahead && ahead->path == path) return ahead;
    if (AllRead().empty()) AtShutDown(ForgetAll);
    Read& read = AllRead()[file->path];
    // A scene that failed to parse is stored as null, and so is tried again at the next call.
    if (read.data && read.file == *file) return read.data;
    const auto text = Files::Read(file->path);
    read = {*file, text ? Parse(*text, path) : nullptr};
    return read.data;
}

void SceneData::ForgetAll() { AllRead().clear(); }

bool LayOutRule::IsEmpty() const { return !left && !right && !top && !bottom && !shareX && !shareY && !shareWidth && !shareHeight; }

void LayOutRule::Stretch(Node& node, Size parent) const {
    // A share takes precedence over margins. With margins of 20 and 60 in a parent of 480, 400
    // remain; at a scale of 2, the unscaled length is 200. A single margin leaves the length
    // alone.
    const auto length = [](float now, float scale, float whole, const auto& share, const auto& low, const auto& high) {
        if (share) return whole * *share;
        return low && high && scale != 0 ? std::max(0.0f, whole - *low - *high) / std::abs(scale) : now;
    };
    const Size now = node.ContentSize();
    const Size size{length(now.width, node.ScaleX(), parent.width, shareWidth, left, right),
                    length(now.height, node.ScaleY(), parent.height, shareHeight, bottom, top)};
    // `GiveSize` stops a widget from following its picture's size, so it is called only for a real
    // change.
    if (size != now) GiveSize(node, size);
}

LayOutRule::Place LayOutRule::PlaceOf(const Node& node, Size parent) const {
    // Gives the position of the anchor point, or nothing if no rule applies. A length of 100 with
    // anchor 0.5 and a high margin of 20 in 480 lands at 410. If both margins are set, the low one
    // decides.
    const auto place = [](float length, float anchor, float whole, const auto& share, const auto& low, const auto& high) {
        if (share) return std::optional(whole * *share);
        if (low) return std::optional(*low + length * anchor);
        if (high) return std::optional(whole - *high - length * (1 - anchor));
        return std::optional<float>();
    };
    const Size size = node.ContentSize();
    const Vec2 anchor = node.IsPlacedByAnchor() ? node.Anchor() : Vec2{};
    return {place(size.width * std::abs(node.ScaleX()), anchor.x, parent.width, shareX, left, right),
            place(size.height * std::abs(node.ScaleY()), anchor.y, parent.height, shareY, bottom, top)};
}

}

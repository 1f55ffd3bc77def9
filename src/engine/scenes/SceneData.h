#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/scenes/KeyTrack.h"
#include "engine/scenes/Timeline.h"

namespace engine {

/// What a node keeps when its parent's size changes. Without any of these it stays at its place, counted from the lower left corner.
struct LayOutRule {
    std::optional<float> left, right, top, bottom;  // margins; both of a pair: it stretches
    std::optional<float> shareX, shareY;            // its place as a share of the parent's size
    std::optional<float> shareWidth, shareHeight;

    bool IsEmpty() const;
    void Stretch(Node& node, Size parent) const;
    /// Where the node belongs; nothing for an axis on which it stays.
    struct Place {
        std::optional<float> x, y;
    };
    Place PlaceOf(const Node& node, Size parent) const;
};

/// One node of a scene file, ready to be made.
struct NodeData {
    static constexpr std::size_t kNoSlot = static_cast<std::size_t>(-1);

    std::function<Node*()> make;
    std::vector<std::function<void(Node&)>> properties;  // in the order in which they must be set
    std::string name;
    int z = 0;
    LayOutRule rule;
    std::vector<KeyTrack> tracks;
    float cycle = 0;             // its moves begin anew after so many frames; 0: they follow the whole
    std::size_t slot = kNoSlot;  // numbers the nodes that move or are laid out
    std::vector<NodeData> children;
};

/// A scene file or flick animation as read. Trees and timelines share it.
struct SceneData {
    struct NamedFrame {
        int frame = 0;
        std::string name;
    };

    std::string path;
    NodeData root;
    float framesPerSecond = 60;
    int lastFrame = 0;
    std::map<std::string, Timeline::Clip, std::less<>> clips;
    std::vector<NamedFrame> namedFrames;  // in order
    std::vector<std::string> sheets;      // frame lists that its pictures come from
    std::size_t slots = 0;

    bool HasMoves() const { return lastFrame > 0 || !clips.empty(); }

    /// From memory while the file on disk stays as it is. Null and a log line when it is missing or broken.
    static std::shared_ptr<const SceneData> Load(const std::string& path);
    static void ForgetAll();
    /// Null when the text is no scene. Single wrong entries are traced and left out.
    static std::shared_ptr<const SceneData> Parse(std::string_view text, const std::string& path);
};

}

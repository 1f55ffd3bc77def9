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

/// What a node keeps when the program changes the size of the scene's root. Without any of these, it keeps its position
/// relative to the parent's lower left corner.
struct LayOutRule {
    std::optional<float> left, right, top, bottom;  // margins; with both left and right, or both top and bottom, the node stretches
    std::optional<float> shareX, shareY;            // position as a fraction of the parent's size
    std::optional<float> shareWidth, shareHeight;   // size as a fraction of the parent's size

    bool IsEmpty() const;
    void Stretch(Node& node, Size parent) const;
    /// The node's new position. Empty for an axis on which it stays.
    struct Place {
        std::optional<float> x, y;
    };
    Place PlaceOf(const Node& node, Size parent) const;
};

/// What a scene file says about one node.
struct NodeData {
    static constexpr std::size_t kNoSlot = static_cast<std::size_t>(-1);

    std::function<Node*()> make;
    std::vector<std::function<void(Node&)>> properties;  // in the order in which they must be set
    std::string name;
    int z = 0;
    LayOutRule rule;
    std::vector<KeyTrack> tracks;
    /// Length of the node's own loop, in frames. It only repeats while the timeline plays in a loop. 0 if the node has no loop of its own.
    float cycle = 0;
    std::size_t slot = kNoSlot;  // index among the nodes that move or are laid out
    std::vector<NodeData> children;
};

/// The content of a scene file or flick animation. Trees and timelines that are made from the file share it.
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
    std::vector<NamedFrame> namedFrames;  // in the order of their numbers
    std::vector<std::string> sheets;      // property lists of the sheets that the scene's pictures come from
    std::size_t slots = 0;

    bool HasMoves() const { return lastFrame > 0 || !clips.empty(); }

    /// The content is cached until the file changes. Null if the file is missing or broken, which is also traced.
    static std::shared_ptr<const SceneData> Load(const std::string& path);
    static void ForgetAll();
    /// Null if the text isn't a scene file. Single wrong entries are traced and left out.
    static std::shared_ptr<const SceneData> Parse(std::string_view text, const std::string& path);
};

}

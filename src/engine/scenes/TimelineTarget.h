#pragma once
#include <vector>

#include "engine/scenes/SceneRoot.h"

namespace engine {

/// The nodes that a timeline moves: those of a tree loaded from its file, or else those of the same names below a node.
class TimelineTarget {
public:
    TimelineTarget(const SceneData& data, Node& target);

    /// Shows a frame. Without `anew` what hasn't changed since the last one is left alone, so that the program may set it meanwhile.
    void Show(double frame, bool looped, bool anew);

private:
    struct Mover {
        Weak<Node> node;
        const NodeData* data;
        std::vector<KeyTrack::Value> shown;
        bool lost = false;  // taken out, and nothing came in its place
    };
    void Find(const SceneData& scene, const NodeData& data, Node& target, const SceneRoot* root);

    std::vector<Mover> m_movers;
    Weak<SceneRoot> m_root;
    Weak<Node> m_target;
    float m_contentScale;  // that its pictures were made for
};

}

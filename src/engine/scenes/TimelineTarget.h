#pragma once
#include <vector>

#include "engine/scenes/SceneRoot.h"

namespace engine {

/// The nodes that a timeline moves. If the target is a tree loaded from the timeline's file, they are its nodes. Otherwise they are found
/// by their names below the target.
class TimelineTarget {
public:
    TimelineTarget(const SceneData& data, Node& target);

    /// Shows a frame. If `anew` is false, only sets the properties whose values differ from the last frame, so that the program can set the
    /// others itself.
    void Show(double frame, bool looped, bool anew);

private:
    struct Mover {
        Weak<Node> node;
        const NodeData* data;
        std::vector<KeyTrack::Value> shown;
        bool lost = false;  // true if the node was removed and no other node has its name
    };
    void Find(const SceneData& scene, const NodeData& data, Node& target, const SceneRoot* root);

    std::vector<Mover> m_movers;
    Weak<SceneRoot> m_root;
    Weak<Node> m_target;
    float m_contentScale;  // the content scale when this object was made; `Show` loads pictures at this scale
};

}

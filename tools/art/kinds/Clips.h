#pragma once
#include <json/value.h>

#include "Row.h"

Json::Value List(std::initializer_list<Json::Value> entries);
std::string JsonText(const Json::Value& value);

/// The clips of a scene or the sequences of an animation, and the moves that go with their names.
class Clips {
public:
    /// "1,2,3": single frames; "in:0-20,loop:20-60,play:60-90:flash": longer ones.
    Clips(const Row& row, const std::string& text);

    bool Empty() const { return m_clips.empty(); }
    Json::Value Table() const;
    /// For a node that stands at this scale and opacity when it rests.
    Json::Value Moves(double scale = 1, double opacity = 255) const;

    struct Clip {
        std::string name;
        int first, last;
        std::string manner;
    };
    const std::vector<Clip>& All() const { return m_clips; }

private:
    std::vector<Clip> m_clips;  // by their first frame
};

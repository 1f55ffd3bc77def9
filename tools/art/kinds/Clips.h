#pragma once
#include <json/value.h>

#include "Row.h"

Json::Value List(std::initializer_list<Json::Value> entries);
std::string JsonText(const Json::Value& value);

/// The clips of a scene file or a flick animation. Rows of scene files list them as `clips=…`, and those of flick animations as
/// `sequences=…`. Each clip has a movement, which depends on its name unless the row names another one.
class Clips {
public:
    /// `text` lists the names of clips with one frame each, as in "1,2,3", or longer clips, as in "in:0-20,loop:20-60,play:60-90:flash".
    Clips(const Row& row, const std::string& text);

    bool Empty() const { return m_clips.empty(); }
    Json::Value Table() const;
    /// The movements of a node that has this scale and opacity when it doesn't move.
    Json::Value Moves(double scale = 1, double opacity = 255) const;

    struct Clip {
        std::string name;
        int first, last;
        std::string manner;  // the movement, such as "flash"
    };
    const std::vector<Clip>& All() const { return m_clips; }

private:
    std::vector<Clip> m_clips;  // sorted by their first frame
};

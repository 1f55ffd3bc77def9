#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Geometry.h"

namespace engine {

class Node;
class SpriteFrame;

/// A picture as a scene file names it: a sheet's frame, a file, or a piece of the file's own sheet.
struct PictureName {
    std::string name;
    Rect piece;  // pixels from the top left; empty: the whole picture

    SpriteFrame* Find() const;  // null and a trace line when it is missing
};

/// How one property of a node changes over the frames of a file.
struct KeyTrack {
    enum class Property : std::uint8_t { Place, Scale, Rotation, Skew, Size, Opacity, Colour, Visible, Picture };
    using Value = std::array<float, 3>;
    struct Key {
        float frame = 0;
        Value value{};                    // of a picture: its index
        float (*curve)(float) = nullptr;  // on the way to the next key; null: it stays and then jumps
    };

    Property property = Property::Place;
    std::vector<Key> keys;  // at least one, in order
    std::vector<PictureName> pictures;

    Value At(double frame) const;
    /// `moved` is how far the lay-out has taken the node from the place in its file.
    void Show(Node& node, const Value& value, Vec2 moved) const;
};

/// Also for widgets that were as large as their picture.
void GiveSize(Node& node, Size size);
/// Shows a picture on whatever kind of node takes one.
void ShowPicture(Node& node, SpriteFrame* frame);

}

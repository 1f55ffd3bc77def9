#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Geometry.h"

namespace engine {

class Node;
class SpriteFrame;

/// A picture as a scene file names it: a frame of a sheet, a file, or a part of a flick animation's picture.
struct PictureName {
    std::string name;
    Rect piece;  // pixels from the top left; empty: the whole picture

    SpriteFrame* Find() const;  // null if there is no name; null and a trace line if the picture is missing
};

/// How one property of a node changes over the frames of a scene file.
struct KeyTrack {
    enum class Property : std::uint8_t { Place, Scale, Rotation, Skew, Size, Opacity, Colour, Visible, Picture };
    using Value = std::array<float, 3>;
    struct Key {
        float frame = 0;
        Value value{};                    // for the property `Picture`: the index in `pictures`
        float (*curve)(float) = nullptr;  // the easing up to the next key; null if the value stays until then and jumps
    };

    Property property = Property::Place;
    std::vector<Key> keys;  // at least one, in the order of their frames
    std::vector<PictureName> pictures;

    Value At(double frame) const;
    /// Sets the property of the node. `moved` is added to a position. It is the distance by which the layout has moved the node because the
    /// program has changed the size of the scene's root.
    void Show(Node& node, const Value& value, Vec2 moved) const;
};

/// Sets the node's size. A widget that takes its size from its picture stops doing so.
void GiveSize(Node& node, Size size);
/// Shows the picture if the node is a sprite, an image widget or a button.
void ShowPicture(Node& node, SpriteFrame* frame);

}

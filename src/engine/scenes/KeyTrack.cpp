/*
 * Works out the value of an animated property at a given frame, and applies it to a node. `At`
 * blends the two keys around the frame, and `Show` hands the result to the setter for the
 * property, looking up pictures by their index.
 */
#include "engine/scenes/KeyTrack.h"

#include <cmath>

#include "engine/pictures/Sprite.h"
#include "engine/system/Missing.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ImageWidget.h"
#include "engine/widgets/Widget.h"

namespace engine {

SpriteFrame* PictureName::Find() const {
    if (name.empty()) return nullptr;
    SpriteFrame* frame = nullptr;
    if (piece.size == Size{})
        frame = SpriteFrames::FrameOrFile(name);
    else if (Texture* texture = Textures::Load(name))
        frame = SpriteFrame::Create(texture, piece);
    if (!frame) ReportMissing("picture", name);
    return frame;
}

void ShowPicture(Node& node, SpriteFrame* frame) {
    if (auto* sprite = dynamic_cast<Sprite*>(&node))
        sprite->SetPicture(frame);
    else if (auto* image = dynamic_cast<ImageWidget*>(&node))
        image->SetPicture(frame);
    else if (auto* button = dynamic_cast<Button*>(&node))
        button->SetNormalPicture(frame);
}

void GiveSize(Node& node, Size size) {
    if (auto* widget = dynamic_cast<Widget*>(&node)) widget->SetIgnoresContentSize(false);
    node.SetContentSize(size);
}

KeyTrack::Value KeyTrack::At(double frame) const {
    // Finds the first key after `frame`, so a key counts from its own frame on. If two keys share
    // a frame, the later one applies, and the division below is never by 0.
    const auto next = std::upper_bound(keys.begin(), keys.end(), frame, [](double f, const Key& key) { return f < key.frame; });
    if (next == keys.begin()) return next->value;
    const Key& from = *std::prev(next);
    if (next == keys.end() || !from.curve) return from.value;
    // With keys of 0 at frame 10 and 100 at frame 20, frame 15 is half way. A curve that returns
    // 0.5 for this gives 50.
    const float way = from.curve(static_cast<float>((frame - from.frame) / (next->frame - from.frame)));
    Value value = from.value;
    for (std::size_t i = 0; i < value.size(); ++i) value[i] += (next->value[i] - value[i]) * way;
    return value;
}

void KeyTrack::Show(Node& node, const Value& value, Vec2 moved) const {
    // A curve that goes beyond 1 can push a value out of range. Without the limits, 260 would wrap
    // to 4 instead of becoming 255.
    const auto part = [&](std::size_t i) { return static_cast<std::uint8_t>(std::clamp(std::lround(value[i]), 0L, 255L)); };
    switch (property) {
        case Property::Place:
            return node.SetPosition(Vec2{value[0], value[1]} + moved);
        case Property::Scale:
            return node.SetScale(value[0], value[1]);
        case Property::Rotation:
            return node.SetRotation(value[0]);
        case Property::Skew:
            return node.SetSkew(value[0], value[1]);
        case Property::Size:
            return GiveSize(node, {value[0], value[1]});
        case Property::Opacity:
            return node.SetOpacity(part(0));
        case Property::Colour:
            return node.SetColour({part(0), part(1), part(2)});
        case Property::Visible:
            return node.SetVisible(value[0] != 0);
        case Property::Picture:
            // The cast cuts off fractions, so keys for pictures should have no curve: blending
            // from 0 to 2 would show picture 1 in between.
            return ShowPicture(node, pictures[static_cast<std::size_t>(value[0])].Find());
    }
}

}

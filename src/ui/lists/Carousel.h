#pragma once
#include <vector>

#include "engine/tree/Layer.h"

namespace PvMobile {

/// Layers on an ellipse that is seen from above. The one in front is large and bright. The player turns the ellipse by a drag or fling, or
/// by tilting the device. The node's position is the centre of the ellipse.
class Carousel : public engine::Layer {
public:
    using Items = std::vector<engine::Strong<engine::Layer>>;
    static Carousel* CarouselCircleWithLayer(const Items& layers, float radiusX, float radiusY);
    using Layer::Init;
    bool Init(const Items& layers, float radiusX, float radiusY);

    // Turn the ellipse to an angle in degrees, or to an item. At 0 degrees, the first item is in front. The angle grows as the items move
    // to the right.
    void UpdateCarouseCircle(float angle, float duration);
    void UpdateCarouseCircleById(int index, float duration);
    void UpdateCarouseCircledDelay(float target, float seconds);  // the items follow the ellipse instead of moving straight
    int FrontIndex() const { return m_front; }

    void SetAccelerometerEnabled(bool on);  // a touch turns it off again
    void SetSkewed(bool on) { m_skewed = on; }
    // Touches are ignored between `CircleActionOn` and `CircleActionOff`, and while the items move.
    void CircleActionOn() { m_refusesTouches = true; }
    void CircleActionOff() { m_refusesTouches = false; }

protected:
    void OnExit() override { SetAccelerometerEnabled(false); }
    void OnFrame(float) override;
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;
    void OnTouchCancelled(engine::Touch& touch) override { OnTouchEnded(touch); }
    void OnTilt(float x, float y, float z) override;

private:
    enum class Mode { Still, Pressed, Dragged, Released };
    struct Spot;

    Spot SpotOf(int index, int front, float offset) const;
    void PlaceItem(engine::Layer& item, const Spot& spot, float duration);
    float ItemAngle() const { return 360 / static_cast<float>(m_items.size()); }
    int IndexInFront(float angle) const;
    bool IsInTouchArea(const engine::Touch& touch) const;
    bool IsTurning() const;  // true during `UpdateCarouseCircledDelay`
    bool IsMoving() const;
    void SampleSpeed(float x);
    void LetGo(float x);
    void Snap(float angle);

    Items m_items;
    float m_radiusX = 0, m_radiusY = 0;
    float m_angle = 0;
    int m_front = 0;
    Mode m_mode = Mode::Still;
    bool m_skewed = false, m_refusesTouches = false, m_touching = false;

    float m_lastX = 0;                 // last x of the touch, in world coordinates
    float m_sampleX = 0, m_speed = 0;  // `m_speed` is in points per millisecond
    std::uint64_t m_sampleTime = 0;
    float m_tilt = 0;
    bool m_takesTilt = false, m_tilted = false;
};

}

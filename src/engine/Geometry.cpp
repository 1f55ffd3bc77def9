#include "engine/Geometry.h"

#include <algorithm>
#include <cmath>

namespace engine {

float Vec2::Length() const { return std::hypot(x, y); }

Rect Affine::Apply(const Rect& r) const {
    const Vec2 corners[] = {Apply(r.origin), Apply({r.MaxX(), r.MinY()}), Apply({r.MaxX(), r.MaxY()}), Apply({r.MinX(), r.MaxY()})};
    Vec2 low = corners[0], high = corners[0];
    for (const Vec2 corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low, {high.x - low.x, high.y - low.y}};
}

Affine Affine::Inverse() const {
    const float determinant = a * d - b * c;
    // With a scale of 0 there is no inverse. Map every point far away, so that no touch hits the node.
    if (determinant == 0) return {0, 0, 0, 0, -1e30f, -1e30f};
    const float f = 1 / determinant;
    return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
}

}

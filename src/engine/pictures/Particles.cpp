/*
 * Simulates particles and draws one quad for each. The settings come from a property list or from
 * code, and may change while particles are alive. `Emit` picks a particle's random values once and
 * turns start and end values into changes per second, so `OnFrame` mostly just adds them up. Each
 * frame first emits what the rate has earned, then moves and ages the particles, and last drops
 * those whose life is over. Stopping only ends the emission, while restarting also clears the
 * present particles.
 */
#include "engine/pictures/Particles.h"

#include <numbers>
#include <random>

#include "engine/ReadAhead.h"
#include "engine/pictures/FrameMap.h"
#include "engine/system/Missing.h"

namespace engine {

// One living particle. `life` is the time left in seconds, while `growth`, `turn`, `circling`,
// `widening` and `change` are changes per second. `spin` is in degrees, but `angle` and `circling`
// are in radians.
struct Particles::Particle {
    // `source` is the emitter's world position when the particle started, or 0 if particles move along with the emitter. `place` is
    // relative to it.
    Vec2 place, source, speed;
    float life = 0;
    float size = 0, growth = 0, spin = 0, turn = 0;
    float radial = 0, tangential = 0;
    float angle = 0, circling = 0, radius = 0, widening = 0;
    std::array<float, 4> colour{}, change{};
};

namespace {

constexpr float kRadians = std::numbers::pi_v<float> / 180;

/// Returns a number from -1 to 1. A simple generator is good enough for particles.
float Random() {
    // One generator serves all emitters and starts from its default seed, so the sequence is the
    // same in each run. The remainder is 0 to 20000: 15000, for example, gives 15000 / 10000 - 1 =
    // 0.5.
    static std::minstd_rand generator;
    return static_cast<float>(generator() % 20001) / 10000 - 1;
}

// The variance reaches to both sides: 20 with a variance of 5 gives 15 to 25.
float Pick(const Particles::Varied& varied) { return varied.value + varied.variance * Random(); }

// Without a `varianceKey`, the key gets the ending "Variance", so "speed" goes with
// "speedVariance".
Particles::Varied ReadVaried(const PropertyValue& list, const std::string& key, const std::string& varianceKey = {}) {
    return {static_cast<float>(list.Number(key)), static_cast<float>(list.Number(varianceKey.empty() ? key + "Variance" : varianceKey))};
}

}

Particles* Particles::Create(const std::string& list) {
    auto* node = Make<Particles>();
    const auto values = ReadAhead::List(list);
    // The folder keeps its slash: "a/b.plist" gives "a/". Without a slash, `rfind` returns `npos`,
    // and adding 1 makes it 0, so the folder is empty. An empty name is a request for a blank
    // emitter and isn't reported.
    if (!values->IsEmpty())
        node->Read(*values, list.substr(0, list.rfind('/') + 1));
    else if (!list.empty())
        ReportMissing("emitter", list);
    return node;
}

// Both are defined here because the vector's element type `Particle` is complete only in this
// file.
Particles::Particles() = default;
Particles::~Particles() = default;

void Particles::Read(const PropertyValue& list, const std::string& folder) {
    const auto number = [&list](std::string_view key, double otherwise = 0) { return static_cast<float>(list.Number(key, otherwise)); };
    Settings& s = m_settings;
    s.total = static_cast<int>(std::lround(number("maxParticles")));
    s.duration = number("duration", -1);
    s.life = ReadVaried(list, "particleLifespan");
    // 100 particles that live 2 seconds give 50 per second. A lifespan of 0 would divide by zero;
    // the rate is 0 instead, and `OnFrame` then emits nothing.
    s.emissionRate = s.life.value > 0 ? static_cast<float>(s.total) / s.life.value : 0;
    s.angle = ReadVaried(list, "angle");
    s.speed = ReadVaried(list, "speed");
    s.startSize = ReadVaried(list, "startParticleSize");
    s.endSize = ReadVaried(list, "finishParticleSize");
    s.startSpin = ReadVaried(list, "rotationStart");
    s.endSpin = ReadVaried(list, "rotationEnd");
    s.radialAcceleration = ReadVaried(list, "radialAcceleration", "radialAccelVariance");
    s.tangentialAcceleration = ReadVaried(list, "tangentialAcceleration", "tangentialAccelVariance");
    s.positionVariance = {number("sourcePositionVariancex"), number("sourcePositionVariancey")};
    s.gravity = {number("gravityx"), number("gravityy")};
    s.orbits = number("emitterType") == 1;
    // An orbit begins at the maximum radius and ends at the minimum, so particles usually spiral
    // inwards.
    s.startRadius = ReadVaried(list, "maxRadius");
    s.endRadius = ReadVaried(list, "minRadius");
    // The list has degrees, the settings have turns: 90 becomes 0.25. `Emit` converts them back.
    s.turnsPerSecond = {number("rotatePerSecond") / 360, number("rotatePerSecondVariance") / 360};
    constexpr std::array kParts{"Red", "Green", "Blue", "Alpha"};
    for (std::size_t i = 0; i < kParts.size(); ++i) {
        const std::string part = kParts[i];
        s.startColour[i] = number("startColor" + part, 1);
        s.startColourVariance[i] = number("startColorVariance" + part);
        s.endColour[i] = number("finishColor" + part, 1);
        s.endColourVariance[i] = number("finishColorVariance" + part);
    }
    // The defaults suit the premultiplied colours that `Draw` produces.
    m_blend = {static_cast<std::uint32_t>(std::lround(number("blendFuncSource", kBlendOne))),
               static_cast<std::uint32_t>(std::lround(number("blendFuncDestination", kBlendOneMinusSourceAlpha)))};
    const std::string picture = list.Text("textureFileName");
    // A known frame of that name comes first; otherwise the name is a file next to the list.
    if (!picture.empty()) SetPicture(SpriteFrames::Find(picture) ? picture : folder + picture);
}

void Particles::SetPicture(const std::string& frameOrFile) {
    // A failed search also drops the former frame, and `Draw` then shows nothing.
    m_frame = SpriteFrames::FrameOrFile(frameOrFile);
    if (!m_frame) ReportMissing("picture", frameOrFile);
}

// The elapsed time and the emission debt stay as they are, like the present particles.
void Particles::CopyFrom(const Particles& other) {
    m_settings = other.m_settings;
    m_frame = other.m_frame;
    m_blend = other.m_blend;
    m_active = other.m_active;
    m_removesItself = other.m_removesItself;
    m_free = other.m_free;
}

void Particles::Stop() { m_active = false; }

void Particles::Restart() {
    m_particles.clear();
    m_elapsed = m_debt = 0;
    m_active = true;
}

int Particles::Count() const { return static_cast<int>(m_particles.size()); }

void Particles::OnEnter() {
    Node::OnEnter();
    WantFrames();
}

void Particles::Emit() {
    const Settings& s = m_settings;
    Particle p;
    // The lower limit matters because the changes below are divided by the life, and a large
    // variance could make it 0 or negative.
    p.life = std::max(0.01f, Pick(s.life));
    const Vec2 from{s.positionVariance.x * Random(), s.positionVariance.y * Random()};
    p.source = m_free ? NodeToWorld({}) : Vec2{};
    p.place = from;
    const float angle = Pick(s.angle) * kRadians, speed = Pick(s.speed);
    p.speed = {std::cos(angle) * speed, std::sin(angle) * speed};
    p.radial = Pick(s.radialAcceleration);
    p.tangential = Pick(s.tangentialAcceleration);
    // From size 20 to 10 in 2 seconds, the growth is -5 per second.
    p.size = std::max(0.0f, Pick(s.startSize));
    // An end size below 0 means that particles keep their size.
    p.growth = s.endSize.value < 0 ? 0 : (std::max(0.0f, Pick(s.endSize)) - p.size) / p.life;
    p.spin = Pick(s.startSpin);
    p.turn = (Pick(s.endSpin) - p.spin) / p.life;
    // For orbits, `OnFrame` computes the place from angle and radius alone, so the start offset,
    // speed and accelerations picked above have no effect.
    if (s.orbits) {
        p.angle = angle;
        p.circling = Pick(s.turnsPerSecond) * 360 * kRadians;
        p.radius = Pick(s.startRadius);
        p.widening = (Pick(s.endRadius) - p.radius) / p.life;
    }
    // Both ends are clamped before the difference is taken, so the colour stays in range for the
    // particle's whole life.
    for (std::size_t i = 0; i < 4; ++i) {
        p.colour[i] = std::clamp(s.startColour[i] + s.startColourVariance[i] * Random(), 0.0f, 1.0f);
        p.change[i] = (std::clamp(s.endColour[i] + s.endColourVariance[i] * Random(), 0.0f, 1.0f) - p.colour[i]) / p.life;
    }
    m_particles.push_back(p);
}

void Particles::OnFrame(float dt) {
    const Settings& s = m_settings;
    if (m_active && s.emissionRate > 0) {
        m_elapsed += dt;
        // The debt carries fractions from frame to frame. At 50 per second and frames of 0.016
        // seconds, it is 0.8 after the first, which emits nothing, and 1.6 after the second, which
        // emits one and keeps 0.6. The limit stops it from growing without end while the emitter
        // is full.
        m_debt = std::min(m_debt + dt * s.emissionRate, static_cast<float>(s.total));
        for (; m_debt >= 1 && Count() < s.total; --m_debt) Emit();
        // Checked after emitting, so that even a first frame longer than the duration still
        // produces its burst.
        if (s.duration >= 0 && m_elapsed >= s.duration) Stop();
    }
    for (Particle& p : m_particles) {
        p.life -= dt;
        if (s.orbits) {
            p.angle += p.circling * dt;
            p.radius += p.widening * dt;
            // The minus puts a particle with angle 0 on the side of negative x.
            p.place = Vec2{std::cos(p.angle), std::sin(p.angle)} * -p.radius;
        } else {
            // A particle exactly at the centre has no outward direction. It gets only gravity,
            // which avoids a division by zero.
            const float distance = p.place.Length();
            const Vec2 outwards = distance > 0 ? p.place / distance : Vec2{};
            // The sideways direction is the outward one turned by 90 degrees: (1, 0) becomes (0,
            // 1). The new speed already counts for this frame's movement.
            p.speed += (outwards * p.radial + Vec2{-outwards.y, outwards.x} * p.tangential + s.gravity) * dt;
            p.place += p.speed * dt;
        }
        p.size = std::max(0.0f, p.size + p.growth * dt);
        p.spin += p.turn * dt;
        for (std::size_t i = 0; i < 4; ++i) p.colour[i] += p.change[i] * dt;
    }
    // Runs after the loop, since erasing moves the remaining elements.
    std::erase_if(m_particles, [](const Particle& p) { return p.life <= 0; });
    // Waits for the last particle, so that a stopped emitter can fade out before its node goes.
    if (!m_active && m_particles.empty() && m_removesItself) RemoveFromParent();
}

void Particles::Draw(Renderer& renderer) {
    if (!m_frame || m_particles.empty() || !renderer.IsDrawing()) return;
    const FrameMap map(*m_frame, false, false);
    const Affine& world = renderer.World();
    // `source` is in world coordinates, but the quads are drawn with the node's transform, so it
    // must be brought back into the node's space.
    const Affine toNode = m_free ? world.Inverse() : Affine{};
    const float opacity = static_cast<float>(ShownOpacity()) / 255;
    for (const Particle& p : m_particles) {
        // If positions are free, particles stay behind when the emitter moves, but its scale and rotation still apply to them.
        const Vec2 at = p.place + (m_free ? toNode.Apply(p.source) : Vec2{});
        // The last step of a life can carry a colour slightly past its end value, and the cast
        // needs a number within 0 to 255.
        const auto part = [&p](std::size_t i) { return static_cast<std::uint8_t>(std::clamp(p.colour[i], 0.0f, 1.0f) * 255); };
        const Rgba colour = Premultiplied({part(0), part(1), part(2)}, static_cast<std::uint8_t>(static_cast<float>(part(3)) * opacity));
        // Half the size is already part of both factors, so `right` and `up` reach from the middle
        // to the edges. Size 10 without spin gives (5, 0) and (0, 5), and the corners lie 5 away
        // in x and y.
        const float half = p.size / 2, cosine = std::cos(p.spin * kRadians) * half, sine = std::sin(p.spin * kRadians) * half;
        const Vec2 right{cosine, -sine}, up{sine, cosine};
        renderer.Quad(m_frame->GetTexture(),
                      {map.At({0, 0}, at - right - up, colour), map.At({1, 0}, at + right - up, colour),
                       map.At({1, 1}, at + right + up, colour), map.At({0, 1}, at - right + up, colour)},
                      world, m_blend);
    }
}

}

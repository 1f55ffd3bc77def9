#pragma once
#include <string>

#include "engine/pictures/Sprite.h"
#include "engine/tree/Node.h"

namespace engine {

struct PropertyValue;

/// Particle emitter. Its settings can come from a ".plist" file.
class Particles : public Node {
public:
    static Particles* Create(const std::string& list);              // an empty emitter when the list is missing
    static Particles* CreateSun(const std::string& picture);        // a steady glow
    static Particles* CreateExplosion(const std::string& picture);  // one burst in all directions
    Particles();
    ~Particles() override;

    /// A value with its variance.
    struct Varied {
        float value = 0, variance = 0;
    };
    struct Settings {
        int total = 0;
        float duration = -1;  // seconds; below 0: for ever
        float emissionRate = 0;
        Varied life, angle, speed, startSize, endSize, startSpin, endSpin, radialAcceleration, tangentialAcceleration;
        Vec2 positionVariance, gravity;
        float startColour[4]{1, 1, 1, 1}, startColourVariance[4]{}, endColour[4]{1, 1, 1, 1}, endColourVariance[4]{};
        bool orbits = false;  // particles circle the emitter instead of flying away
        Varied startRadius, endRadius, turnsPerSecond;
    };
    Settings& Set() { return m_settings; }
    void SetPicture(const std::string& frameOrFile);
    void SetBlend(Blend blend) { m_blend = blend; }
    /// Copies the settings, but not the present particles. `Node::TakeFrom` copies what every node has, such as the position.
    void CopyFrom(const Particles& other);

    void Stop();  // emits no more particles; the present ones live on to their end
    void Restart();
    bool IsActive() const { return m_active; }
    int Count() const;
    void SetRemovedWhenFinished(bool on) { m_removesItself = on; }
    /// Whether particles stay where they are when the emitter moves. On by default.
    void SetPositionsFree(bool on) { m_free = on; }

protected:
    void OnEnter() override;
    void OnFrame(float dt) override;
    void Draw(Renderer& renderer) override;

private:
    struct Particle;
    void Read(const PropertyValue& list, const std::string& folder);
    void Emit();

    Settings m_settings;
    std::vector<Particle> m_particles;
    Strong<SpriteFrame> m_frame;
    Blend m_blend;
    float m_elapsed = 0, m_debt = 0;
    bool m_active = true, m_removesItself = false, m_free = true;
};

}

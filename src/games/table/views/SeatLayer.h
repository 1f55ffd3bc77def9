#pragma once
#include "engine/tree/Layer.h"
#include "games/table/views/SeatMarks.h"
#include "games/table/wire/Records.h"
#include "lobby/avatar/FramedAvatar.h"

namespace Table {

struct SeatLook {
    const char* owner;                        // begins the trace lines
    std::array<engine::Vec2, kSeats> places;  // of the avatars during play, as fractions of the screen
    std::array<float, kSeats> scales;
    int avatarZ = 0;
    float hourglassScale = 1.2f;
    int dimOpacity = 150;
    float fadeOutSeconds = 0.7f;
};

/// Base of the layer that shows the four players: their avatars and marks, and the look at everybody's figures while a finger is held on
/// another player's avatar. A game adds its panels, and says which of them belong to that look.
class SeatLayer : public engine::Layer {
public:
    using Layer::Init;
    bool Init(const SeatLook& look);

    PvMobile::FramedAvatar& Avatar(int seat) const { return *m_avatars.at(seat); }
    SeatMarks& Marks() { return m_marks; }

    void SetPlayingPosition(int seat);
    /// Into the rows of a result; places in the world, by seat. The own avatar shows there too.
    void MoveAvatars(const std::vector<engine::Vec2>& places, float scale);

    /// The look comes at once and goes slowly; `quick`: either in 0.4 seconds.
    virtual void SetFadeEffect(bool fadeIn, bool quick);
    void SetPeekEnabled(bool on);              // off unless set
    bool IsTouched(engine::Vec2 world) const;  // on another player's avatar

protected:
    /// It fades with the look, with all that is on it. The own avatar does anyway.
    void AddToPeek(engine::Node& node);
    void HideDim();
    virtual void OnPeekBegan() {}
    virtual void OnSetFadeEffectEnd() {}  // it has faded out

    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;
    void OnTouchCancelled(engine::Touch& touch) override { OnTouchEnded(touch); }

private:
    SeatLook m_look{};
    std::array<engine::Strong<PvMobile::FramedAvatar>, kSeats> m_avatars;
    SeatMarks m_marks;
    engine::Strong<engine::ColourLayer> m_dimLayer;
    std::vector<engine::Weak<engine::Node>> m_fading;
    bool m_peekEnabled = false, m_peeking = false;
};

}

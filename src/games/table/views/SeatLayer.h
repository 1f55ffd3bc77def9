#pragma once
#include "engine/tree/Layer.h"
#include "games/table/views/SeatMarks.h"
#include "games/table/wire/Records.h"
#include "lobby/avatar/FramedAvatar.h"

namespace Table {

struct SeatLook {
    const char* owner;                        // name at the beginning of the trace lines
    std::array<engine::Vec2, kSeats> places;  // the avatars' places during play, as fractions of the screen
    std::array<float, kSeats> scales;
    int avatarZ = 0;
    float hourglassScale = 1.2f;
    int dimOpacity = 150;
    float fadeOutSeconds = 0.7f;
};

/// Base of the layer that shows the four players with their avatars and marks. While the player holds a finger on an opponent's avatar, the
/// layer also shows more about all players: this is called a peek. A game adds its own panels, and passes those that belong to the peek to
/// `AddToPeek`.
class SeatLayer : public engine::Layer {
public:
    using Layer::Init;
    bool Init(const SeatLook& look);

    PvMobile::FramedAvatar& Avatar(int seat) const { return *m_avatars.at(seat); }
    SeatMarks& Marks() { return m_marks; }

    void SetPlayingPosition(int seat);
    /// Moves the avatars into the rows of a result, also the local player's. `places` has a position in world coordinates for each seat, or
    /// (0, 0) if the player has no row.
    void MoveAvatars(const std::vector<engine::Vec2>& places, float scale);

    /// Starts or ends the peek, which shows more about all players. It appears at once and fades out slowly. With `quick`, both take 0.4 s.
    virtual void SetFadeEffect(bool fadeIn, bool quick);
    void SetPeekEnabled(bool on);              // false by default
    bool IsTouched(engine::Vec2 world) const;  // true if the point is on an opponent's avatar

protected:
    /// From now on, `SetFadeEffect` fades the node and its children in and out, as it does with the local player's avatar.
    void AddToPeek(engine::Node& node);
    void HideDim();  // hides the layer that darkens the table, without fading it out
    virtual void OnPeekBegan() {}
    virtual void OnSetFadeEffectEnd() {}  // called when `SetFadeEffect` has faded everything out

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

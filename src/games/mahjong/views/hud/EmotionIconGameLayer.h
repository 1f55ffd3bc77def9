#pragma once
#include <array>

#include "engine/scenes/FlickAnimation.h"
#include "engine/tree/Layer.h"
#include "games/mahjong/views/hud/EmotionIconSelectLayer.h"
#include "ui/View.h"

namespace LumoMJ {

/// The panel from which a player sends an emote, and the emotes that play beside the seats. Emotes come in sets of six, called packets.
class EmotionIconGameLayer : public engine::Layer {
public:
    bool Init() override;

    bool IsOpen() { return m_view.Node("panel").IsVisible(); }
    void Toggle();
    void Close();
    /// Reloads the list of packets that the player owns. `index` is always 0, which shows the first one.
    void SetFocus(int index);
    void ChangeTheme(int index);  // shows the packet in this row of the list

    /// `code` is ten times the number of the emote's packet, counted from 0, plus the emote's number from 1 to 6.
    void ShowEmote(int view, int code);

protected:
    bool OnTouchBegan(engine::Touch&) override { return true; }
    void OnTouchEnded(engine::Touch& touch) override;

private:
    void SelectEmote(int number);
    void onAnimationFinishedPlayDelegate(engine::FlickAnimation* animation);

    PvMobile::ui::View m_view;
    engine::Strong<EmotionIconSelectLayer> m_packets;
    std::size_t m_row = 0;
    std::array<engine::Strong<engine::FlickAnimation>, 4> m_playing;  // by screen seat
};

}

#pragma once
#include <optional>

#include "app/gateway/GameClientId.h"
#include "engine/tree/Node.h"
#include "ui/View.h"
#include "ui/layout/BasePanel.h"

class RankingPanel;

namespace PvMobile {
class BroadcastView;
class SystemMenu;
}

namespace Table {

/// Places are fractions of the screen.
struct FrameLook {
    PvMobile::GameClientId gameClientId = PvMobile::GameClient::None;
    std::uint16_t gameId = 0;
    const char* clickSound = "CommonResource/Sound/System/SoundButton.mp3";  // for taps on the system button
    int systemZ = 0;
    int networkZ = 0;
    std::optional<engine::Vec2> networkPlace;  // by default, left of the system button
    int rankingIconZ = 0, rankingPanelZ = 0;
    std::optional<engine::Vec2> rankingPlace;  // by default, in the upper left corner
    int broadcastZ = 0;
};

/// Adds the menu below the system button. `onLeave` is called when the player taps its last item.
PvMobile::SystemMenu* AddSystemMenu(engine::Node& root, engine::LookItem& button, int z, engine::Slot onLeave);
PvMobile::BroadcastView* AddBroadcastLine(engine::Node& root, std::uint16_t gameId, int z);  // adds the marquee at the top of the screen

/// The controls around a card table: the system button with its menu, the icons for network quality and ranking, and the marquee. The play
/// stage has it as a member. A table that needs only some of them can use `AddSystemMenu` and `AddBroadcastLine`.
class TableFrame {
public:
    TableFrame();
    ~TableFrame();

    /// `onLeave` is called when the player taps the menu's last item. The ranking is added to `panels`; call `panels.SetContainer` before.
    void Build(engine::Node& root, PvMobile::BasePanelManager& panels, const FrameLook& look, engine::Slot onLeave);

    /// Call it regularly. It also processes the commands of the platform's services, as the lobby's stage does.
    void Process(bool showsBroadcasts);

    void ShowSystemButton(bool on);
    void ShowNetworkIcon(bool on) { m_view.Show("network", on); }
    void CloseSystemMenu();
    void ResetBroadcast();  // ends the marquee's current message
    RankingPanel& Ranking() const { return *m_ranking; }

private:
    void UpdateNetworkQuality();

    PvMobile::ui::View m_view;
    engine::Strong<PvMobile::SystemMenu> m_systemMenu;
    engine::Strong<RankingPanel> m_ranking;
    engine::Strong<PvMobile::BroadcastView> m_broadcast;
    std::uint32_t m_netQuality = 2;
};

}

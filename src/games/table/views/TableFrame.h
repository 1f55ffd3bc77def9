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

/// Places are fractions of the screen; without one, a thing has its usual place.
struct FrameLook {
    PvMobile::GameClientId gameClientId = PvMobile::GameClient::None;
    std::uint16_t gameId = 0;
    const char* clickSound = "CommonResource/Sound/System/SoundButton.mp3";  // of the system button
    int systemZ = 0;
    int networkZ = 0;
    std::optional<engine::Vec2> networkPlace;  // left of the system button
    int rankingIconZ = 0, rankingPanelZ = 0;
    std::optional<engine::Vec2> rankingPlace;  // in the upper left corner
    int broadcastZ = 0;
};

/// Two pieces of the frame, for the tables that have no whole one. The menu hangs below its button, and its last item leaves.
PvMobile::SystemMenu* AddSystemMenu(engine::Node& root, engine::LookItem& button, int z, engine::Slot onLeave);
PvMobile::BroadcastView* AddBroadcastLine(engine::Node& root, std::uint16_t gameId, int z);  // at the top of the screen

/// What stands around every card table: the system button with its menu, the icons of network and ranking, and the broadcast line.
/// A member of the play stage.
class TableFrame {
public:
    TableFrame();
    ~TableFrame();

    /// `onLeave` is the menu's last item. The ranking goes into `panels`, whose container the stage has set.
    void Build(engine::Node& root, PvMobile::BasePanelManager& panels, const FrameLook& look, engine::Slot onLeave);

    /// Every frame. It also lets the platform's services work, as the lobby does while it shows.
    void Process(bool showsBroadcasts);

    void ShowSystemButton(bool on);
    void ShowNetworkIcon(bool on) { m_view.Show("network", on); }
    void CloseSystemMenu();
    void ResetBroadcast();  // one that shows goes at once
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

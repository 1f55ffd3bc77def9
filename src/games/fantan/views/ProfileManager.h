#pragma once
#include <memory>
#include <span>

#include "games/table/views/SeatLayer.h"
#include "models/wire/contests/RankingRecords.h"
#include "ui/View.h"

namespace Fantan {

class PlayerManager;
class TableInfo;

/// The four players around the table with their panels, the text about the table, and the arrow that points at the player whose turn it is.
class ProfileManager : public Table::SeatLayer {
public:
    /// While the player holds a finger on an opponent's avatar, the layer shows the panels of all players: this is called a peek. `onPeek`
    /// is called with true when a peek begins, and with false when it has faded out.
    static ProfileManager* Create(std::shared_ptr<const PlayerManager> players, engine::Callback<void(bool)> onPeek);
    ProfileManager();
    ~ProfileManager() override;
    bool Init() override;

    static engine::Vec2 GetAvatarPlace(int view);  // place of the avatar during play, as a fraction of the screen

    // Functions for a whole game
    void Reset();
    void Initialize();  // call this when the players have their seats
    TableInfo& GetTableInfo() const { return *m_tableInfo; }
    void UpdatePlayerRank(std::span<const Pv2::RankOrderInfo> ranks, bool isContest);

    // Functions for one round
    void SetPlayPosition();
    void ShowTargetAndWaiting(int view);
    void SetShowTargetIsVisible(bool on) { m_view.Show("turnArrow", on); }
    void ShowFTSuccess(int view);  // lights the icons of the rows that the player has finished

    // Move the avatars into the rows of a result. `places` are world coordinates by view, or (0, 0) if the player has no row. In a final
    // result, the avatars stand half an avatar's width to the right of these places.
    void SetResultPosition(const std::vector<engine::Vec2>& places);
    void SetFinalResultPosition(std::vector<engine::Vec2> places, float scale = 0.5f);
    void SetFakeFinalResult(std::vector<engine::Vec2> places) { SetFinalResultPosition(std::move(places), 0.9f); }

private:
    void CreatePlayerInfo(int view);
    void UpdatePlayerInfo(bool shows);
    void UpdatePlayerMoney();
    void OnPeekBegan() override { m_onPeek(true); }
    void OnSetFadeEffectEnd() override { m_onPeek(false); }

    std::shared_ptr<const PlayerManager> m_playerManager;
    engine::Callback<void(bool)> m_onPeek;
    PvMobile::ui::View m_view;
    std::array<PvMobile::ui::View, Table::kSeats> m_panels;
    engine::Strong<TableInfo> m_tableInfo;
    bool m_isInitialised = false, m_isContest = false;
};

}

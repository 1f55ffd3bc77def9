#pragma once
#include "games/ruv2/views/Assets.h"
#include "games/ruv2/wire/PlayRecords.h"
#include "games/ruv2/wire/RoomRecords.h"
#include "games/table/views/SeatLayer.h"
#include "models/wire/contests/RankingRecords.h"
#include "models/wire/player/TitleRecords.h"

class OrderObjectNode;

namespace Ruv2 {

class PokerCounter;

/// The four players, and how many cards each one has left. Before each deal, and while the player holds a finger on an opponent's avatar
/// (the peek), it also shows the money of all four, what each one has won or lost, the room's rules and the card counter. All functions
/// except `GetAvatarPosition` ignore a seat that doesn't exist.
class PlayerInformation : public Table::SeatLayer {
public:
    /// Moves this layer to the front during the peek, and back afterwards.
    using ChangeZorder = engine::Callback<void(bool front)>;
    static PlayerInformation* Create(ChangeZorder changeZorder) { return engine::Make<PlayerInformation>(std::move(changeZorder)); }
    PlayerInformation();
    ~PlayerInformation() override;
    using SeatLayer::Init;
    bool Init(ChangeZorder changeZorder);

    // Data about the table and its players
    void Initialize(const std::array<UserInfo, kSeats>& bySeat, const RoomBasicInfo& room);
    void Reset();
    void UpdateRoundInfo(const std::string& roundText);
    void UpdateMagnification(bool show, int times);
    void UpdateWindLimit(bool show, std::int64_t limit);
    void UpdatePlayerRank(const std::vector<Pv2::RankOrderInfo>& ranks, bool rankMode);
    void UpdateTitle(const std::vector<Pv2::TitleInfo>& titles);  // shows pictures from the web instead of the levels

    // Functions for use during a round
    void SetPlayPosition();
    void SetRemind(int seat, int count);  // shows the number of remaining cards; if it is 1, also adds a mark
    void SetReminds(int count);
    void RemoveLast();  // removes the marks for the last card
    void PlayPauseEffect(int seat);
    void HidePauseEffect();
    engine::Vec2 GetAvatarPosition(int seat) const { return Avatar(seat).Position(); }
    PokerCounter& Counter() const { return *m_pokerCounter; }
    bool IsSelfLastCardShown() const { return m_lastCardMarks[0]; }

    // The results of rounds and games. `places` are world coordinates for the avatars, by screen seat.
    void UpdateRoundResult(int seat, const RoundResultUserInfo& result);
    void SetRoundResultPosition(const std::vector<engine::Vec2>& places);
    void SetResultPosition(std::vector<engine::Vec2> places);

    void SetFadeEffect(bool fadeIn, bool quick) override;

private:
    enum ThemeInfoType { THEME_INFO_ROUND, THEME_INFO_ROOM, THEME_INFO_MAGNIFICATION, THEME_INFO_WIN_LIMIT, THEME_INFO_COUNT };

    void OnPeekBegan() override;
    void OnSetFadeEffectEnd() override;

    void BuildSeat(int seat);
    void UpdatePlayerInfo(int seat, const UserInfo& user);
    void SetPlayerNickName(int seat, const std::wstring& nickname);
    void SetPlayerLevel(int seat, int level);
    void SetFigures(int seat, std::int32_t money, std::int32_t score);
    void SetRoomInfo(const RoomBasicInfo& room);
    OrderObjectNode& WriteRow(ThemeInfoType type, bool show, const char* before, const std::string& value, const char* after);
    void UpdateThemeInfoPos();
    void ShowFigures(bool on);
    void ShowLastAction(int seat);

    ChangeZorder m_changeZorder;
    ui::View m_view;
    std::array<ui::View, kSeats> m_seats;
    std::array<engine::Strong<OrderObjectNode>, THEME_INFO_COUNT> m_themeInfoRows;
    std::array<engine::Strong<engine::Node>, kSeats> m_lastCardMarks;
    engine::Strong<PokerCounter> m_pokerCounter;
    bool m_initialized = false;
};

}

#pragma once
#include <memory>

#include "games/niuniu/views/Places.h"
#include "games/niuniu/views/ResultPanel.h"
#include "games/niuniu/views/StatusView.h"
#include "lobby/avatar/FramedAvatar.h"

namespace Pv2 {
class IUserClient;
}

namespace NiuNiu {

/// Everything on the table except the cards: the players, their bets and results, and the banners in the middle.
class GameInfo : public engine::Layer {
public:
    static GameInfo* Create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Node* host) {
        return engine::Make<GameInfo>(std::move(userClient), host);
    }
    using Layer::Init;
    bool Init(std::shared_ptr<Pv2::IUserClient> userClient, engine::Node* host);

    // The steps of a round, in their usual order
    void Matching();
    void OnRoomInfo(const RoomInfo& room);  // `room` must contain the local player
    void OnFBInfo(const FBInfoList& list);
    void Betting() { m_status->ShowBanner("請選擇押注金額"); }
    void ShowLimiting() { m_status->ShowLimiting(); }
    void Thinking() { m_status->ShowBanner(m_isBanker ? "等待閒家押注" : "等待其他玩家"); }
    void OnPlayerBetResult(const PlayerBetResult& bet);
    void ClearState() { m_status->ClearState(); }
    void OnGameResult(const GameResult& result) { m_result = result; }
    void ShowResult();
    void HideResult();
    void Reset();

private:
    struct Seat {
        engine::Strong<PvMobile::FramedAvatar> avatar;
        engine::Strong<engine::Label> name;
        engine::Strong<engine::Node> chips;
        engine::Strong<engine::Node> amount;  // shows the bet, then the money won or lost
    };

    void InitAvatar();
    void SeatPlayer(const GamePlayerInfo& player);
    void HideAvatar();
    void OpenRound();
    void MoveAvatars(engine::Vec2 SeatPlaces::* place);
    void ShowBanker();
    std::string GetFbId(std::uint32_t accountId) const;
    engine::Node* CreateChips(std::uint32_t money) const;
    void ShowAmount(int seat, engine::Node* amount);
    int Relative(SeatIndex seat) const { return RelativeSeat(seat, m_ownSeat); }

    std::shared_ptr<Pv2::IUserClient> m_userClient;
    std::array<Seat, kSeats> m_seats;  // by screen seat
    engine::Strong<engine::Node> m_bankerMark;
    engine::Strong<StatusView> m_status;
    engine::Strong<ResultPanel> m_resultPanel;

    SeatIndex m_ownSeat{};            // server seat of the local player
    std::optional<int> m_bankerSeat;  // screen seat of the banker
    bool m_isBanker = false;
    std::uint64_t m_largestBet = 0;
    FBInfoList m_fbIds;
    GameResult m_result;
};

}

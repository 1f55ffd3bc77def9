#pragma once
#include "practice/services/contests/Contests.h"

namespace practice {

/// Sends the lobby the contests and jackpots of all rooms. The app doesn't use the jackpots that it gets here.
class ContestService : public ServicePart, private ContestWatcher {
public:
    explicit ContestService(Hub& hub) : ServicePart(hub, {Pv2::ServiceType::Poker, 55}) {}

    void Push(const Message& command) const;  // sends a command to all players who have sent this service a request in this session

    void OnOpened() override;
    void OnGone(Player& player) override { m_listening.erase(&player); }
    void OnCommand(Player& player, const Message& command) override;

private:
    static const Pv2::CommandTable<ContestService, Player&> kCommands;

    void OnAskList(Player& player) { OnAskListOfGame(player, 0); }
    void OnAskListOfGame(Player& player, std::uint16_t gameId);
    void OnAskStanding(Player& player, std::uint32_t id);
    template <Pv2::ContestCode::Answer answer, auto list>
    void OnAskLines(Player& player, std::uint32_t id);
    void OnAskJackPots(Player& player);
    void OnAskJackPot(Player& player, std::uint32_t id);

    void OnScored(const Contest& contest, Player& player) override;
    void OnEnded(const Contest& contest) override;

    Contests* m_contests = nullptr;
    std::set<Player*> m_listening;
};

}

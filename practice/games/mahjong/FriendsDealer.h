#pragma once
#include "practice/games/mahjong/MahjongDealer.h"

namespace practice::mahjong {

/// A friends' table. After a game, its players can stay for another one, as long as the owner plays on.
class FriendsDealer : public MahjongDealer {
public:
    FriendsDealer(MahjongRoom& room, const Terms& terms, std::uint32_t key, const Player& owner)
        : MahjongDealer(room, terms), m_key(key), m_owner(owner.account.id) {}

    std::uint32_t Key() const { return m_key; }
    Mj::FriendStakes Stakes() const { return {GetTerms().server->dei, GetTerms().server->tai, GetTerms().rounds}; }

private:
    enum class Phase { Gathering, Playing, Deciding, Refilling };

    void OnSat(Chair& chair) override;
    void OnStood(int index) override;
    void OnLeft(Chair& chair) override;
    void OnCommand(Chair& chair, const Message& command) override;
    void Announce() override;
    void OnGameOver() override;
    bool CostsToLeave(const Chair&) const override { return false; }

    void PlayAgain();
    void Admit(Chairs chairs);
    void BeginWhenFull();
    void Close();
    void TellNames();

    const std::uint32_t m_key;
    std::uint32_t m_owner;  // account id; 0 if the owner has left
    Phase m_phase = Phase::Gathering;
    Chairs m_newcomers = 0;  // players who have sat down since the last game began; their clients still show the lobby
    Chairs m_playsOn = 0;    // players who want the next game
};

}

#pragma once
#include <vector>

#include "games/mahjong/stage/steps/StateProcessObj.h"

// The steps from the seat draw to the first turn, in their order.
namespace LumoMJ {

/// The dice of the seat draw, and the dice that decide where the wall is opened.
class PROCESS_THROW_DICE : public StateProcessObj {
public:
    PROCESS_THROW_DICE(std::span<const std::uint8_t> points, PLAYSTATE nextState)
        : StateProcessObj("PROCESS_THROW_DICE", nextState), m_points(points.begin(), points.end()) {}

private:
    Rows SubSteps() const override;
    void OnStopped() override;
    bool IsTriple() const;  // true if these are three equal dice that multiply the amounts of this round
    void Throw();
    void Rattle();
    void ShowTriple();

    const std::vector<std::uint8_t> m_points;
    engine::Strong<engine::Node> m_scene;
};

/// The seat draw: four wind tiles are turned up.
class PROCESS_REPLACEMENT : public StateProcessObj {
public:
    PROCESS_REPLACEMENT();

private:
    Rows SubSteps() const override;
    void FadeBanner();
    void HideBanner();
    void LayTiles();
    void TurnTile();
    void Clack();
    void RemoveTiles() { RemoveAllChildren(); }
    void Seat();

    std::vector<engine::Strong<engine::Sprite>> m_covered;  // face-down tiles of the left, opposite, right and local player
};

/// The tiles of the walls appear, in random order.
class PROCESS_SQUAT_MJ : public StateProcessObj {
public:
    PROCESS_SQUAT_MJ() : StateProcessObj("PROCESS_SQUAT_MJ", PS_THROW_DICE) {}

private:
    Rows SubSteps() const override;
    void Shuffle();
    void ShowSome();

    std::vector<int> m_order;
    int m_batch = 0;
};

/// Everybody gets two tiles at a time.
class PROCESS_DEAL_MJ : public StateProcessObj {
public:
    PROCESS_DEAL_MJ() : StateProcessObj("PROCESS_DEAL_MJ", PS_SORT_MJ) {}

private:
    Rows SubSteps() const override;
    void MarkTail();
    void DealTwo();
    void Advance();
    void Report();

    int m_position = 0;
};

class PROCESS_SORT_MJ : public StateProcessObj {
public:
    PROCESS_SORT_MJ() : StateProcessObj("PROCESS_SORT_MJ", PS_FLOWER_MJ) {}

private:
    Rows SubSteps() const override;
    void Cover();
    void Sort();
    void Raise();
    void Begin();
};

/// Shows the gold cards. Starts together with the step that sorts the players' tiles, and takes longer.
class PROCESS_GOLD_CARD : public StateProcessObj {
public:
    explicit PROCESS_GOLD_CARD(const Tw16::MjGoldMjCard& cards) : StateProcessObj("PROCESS_GOLD_CARD", std::nullopt), m_cards(cards) {}

    void Show();  // does nothing after the first call

private:
    Rows SubSteps() const override;

    const Tw16::MjGoldMjCard m_cards;
    bool m_isShown = false;
};

/// The players lay the flowers of the deal open, and get other tiles for them.
class PROCESS_FLOWER_MJ : public StateProcessObj {
public:
    PROCESS_FLOWER_MJ() : StateProcessObj("PROCESS_FLOWER_MJ", PS_UNKOWN_WAIT) {}

private:
    Rows SubSteps() const override;
    void OnStopped() override;
    void AnnouncePrize();
    void ShowBanner();
    void Cover();
    void Replace();
    void AnnounceProps();
    void Arrive();
};

}

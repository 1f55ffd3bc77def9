#pragma once
#include <map>

#include "engine/tree/Node.h"
#include "games/ruv2/views/Assets.h"

// Small views that show the state of the game.
namespace Ruv2 {

/// The picture of the table, with the room's name and the round. In a contest, it also shows the player's rank, and whether they have risen
/// or fallen.
class RoundInfo : public engine::Node {
public:
    enum RoundType { ROUND_NORMAL, ROUND_CONTEST };
    static RoundInfo* Create() { return engine::Make<RoundInfo>(); }
    bool Init() override;

    void UpdateRoundInfo(const std::string& title, int rounds);
    void UpdateRound(unsigned round, RoundType type);
    void UpdateRoundRank(unsigned round, int rank, const std::string& title);  // does nothing outside a contest
    const std::string& GetRoundText() const { return m_roundText; }            // the round and the number of rounds, such as "3 / 8"

private:
    void UpdateRoundDisplay();
    void ShowArrow(const char* name, bool show, float dy);

    ui::View m_view;
    RoundType m_roundType = ROUND_NORMAL;
    int m_roundTotal = 0, m_lastRank = 0;
    std::string m_roundText;
};

/// An arrow that points at the player whose turn it is.
class TurnArrow : public engine::Node {
public:
    static TurnArrow* Create() { return engine::Make<TurnArrow>(); }
    bool Init() override;

    void ShowArrowBy(int seat);
    void HideArrow();
    void setFirstArrow() { m_isFirstArrow = true; }  // next time, the arrow doesn't move to its place, but appears there

private:
    engine::Strong<engine::Sprite> m_arrow;
    engine::Vec2 m_position;
    bool m_isFirstArrow = true;
};

/// A hint for the player, for example about what they must play. It disappears by itself.
class PlayHint : public engine::Node {
public:
    static PlayHint* Create() { return engine::Make<PlayHint>(); }
    bool Init() override;

    void Show(int hint);  // a `PLAY_RUV2_HINT`; any other number shows nothing
    void Hide();

private:
    ui::View m_view;
};

/// The round's multiplier, during the deal.
class MagnificationHint : public engine::Node {
public:
    static MagnificationHint* Create() { return engine::Make<MagnificationHint>(); }
    bool Init() override;

    void Show(bool show, int value);  // does nothing if `show` is false
    void Hide() { SetVisible(false); }

private:
    ui::View m_view;
};

/// The card counter: the whole deck, without the cards that have been played.
class PokerCounter : public engine::Node {
public:
    static PokerCounter* create() { return engine::Make<PokerCounter>(); }
    bool Init() override;

    void Reset();
    void SetDiscard(const Cards& cards);

private:
    std::map<std::string, engine::Strong<engine::Node>> m_cards;
};

}

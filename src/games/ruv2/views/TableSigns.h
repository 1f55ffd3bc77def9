#pragma once
#include <map>

#include "engine/tree/Node.h"
#include "games/ruv2/views/Assets.h"

// The small things that tell the player where the game stands.
namespace Ruv2 {

/// The table itself, with the room's name and the round; in a contest the player's rank, and which way it has gone.
class RoundInfo : public engine::Node {
public:
    enum RoundType { ROUND_NORMAL, ROUND_CONTEST };
    static RoundInfo* Create() { return engine::Make<RoundInfo>(); }
    bool Init() override;

    void UpdateRoundInfo(const std::string& title, int rounds);
    void UpdateRound(unsigned round, RoundType type);
    void UpdateRoundRank(unsigned round, int rank, const std::string& title);  // only in a contest
    const std::string& GetRoundText() const { return m_roundText; }            // "3 / 8"

private:
    void UpdateRoundDisplay();
    void ShowArrow(const char* name, bool show, float dy);

    ui::View m_view;
    RoundType m_roundType = ROUND_NORMAL;
    int m_roundTotal = 0, m_lastRank = 0;
    std::string m_roundText;
};

/// Points at whose turn it is.
class TurnArrow : public engine::Node {
public:
    static TurnArrow* Create() { return engine::Make<TurnArrow>(); }
    bool Init() override;

    void ShowArrowBy(int seat);
    void HideArrow();
    void setFirstArrow() { m_isFirstArrow = true; }  // the next one jumps to its seat

private:
    engine::Strong<engine::Sprite> m_arrow;
    engine::Vec2 m_position;
    bool m_isFirstArrow = true;
};

/// A line about what the player may or must do, for two seconds.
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

    void Show(bool show, int value);  // false changes nothing
    void Hide() { SetVisible(false); }

private:
    ui::View m_view;
};

/// The whole deck, from which the played cards disappear.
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

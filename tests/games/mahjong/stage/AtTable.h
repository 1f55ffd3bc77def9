#pragma once
#include <gtest/gtest.h>

#include "games/mahjong/views/Players.h"
#include "tests/games/mahjong/Hands.h"
#include "tests/support/AtGame.h"
#include "tests/support/MahjongFinger.h"

namespace test {

using namespace std::chrono_literals;

/// The player "ana" at a mahjong table. While `Until…` and `Pass` run frames, the tiles on the screen are compared with the dealer's
/// whenever the table has nothing left to show.
class AtTable : public AtGame, public MahjongFinger {
public:
    /// `own` and `more` are JSON that changes the practice world: `own` has members of the room's object "own", and `more` has further
    /// members of the world itself, each with a comma in front.
    explicit AtTable(std::string theme = "MJ_303", const std::string& own = {}, int seed = 1, const std::string& more = {});

    void Lay(const std::string& hand) { platform.Lay(m_theme, hand); }
    void Sit();  // goes from the main page or the rooms to a table
    /// Presets a round with these tiles and sits down. The dice don't double the result, and the opponents discard what they draw.
    void Begin(const std::string& hand);

    void Sleep(Seconds time);  // the platform goes on while the app runs no frames
    void UntilTurn();
    void UntilOffered(LumoMJ::MenuAction action);
    void UntilResult();                                                               // waits for the result of the round
    void PlayUntil(const std::string& what, const std::function<bool()>& condition);  // makes sensible moves until the condition is true
    void PlayToFinalResult();
    void Leave();  // goes from the final result to the lobby

    void Choose(LumoMJ::MenuAction action);  // waits until the action is offered
    void Throw(std::string_view tile);       // waits for the player's turn
    static int SlotOf(std::string_view tile);
    static std::string OwnMelds();

    bool ShowsFinalResult() const;
    bool ResultSays(const std::string& part) const;
    int comparisons = 0;

private:
    void Tick() override;  // called five times a second
    bool IsAtRest() const;
    void CompareWithDealer();

    const std::string m_theme;
    bool m_isCompared = false;
};

}

#pragma once
#include <gtest/gtest.h>

#include "games/mahjong/views/Players.h"
#include "tests/games/mahjong/Hands.h"
#include "tests/support/AtGame.h"
#include "tests/support/MahjongFinger.h"

namespace test {

using namespace std::chrono_literals;

/// "ana" at a mahjong table of the practice platform, in long frames. Whenever the table has nothing left to show, what is on the screen
/// is compared with the dealer's tiles.
class AtTable : public AtGame, public MahjongFinger {
public:
    /// `own`: members of the room's own settings. `more`: further members of the world, each with a comma before it.
    explicit AtTable(std::string theme = "MJ_303", const std::string& own = {}, int seed = 1, const std::string& more = {});

    void Lay(const std::string& hand) { platform.Lay(m_theme, hand); }
    void Sit();  // from the main page or the rooms
    /// Sits down to this hand, with dice that count nothing and opponents who throw what they draw.
    void Begin(const std::string& hand);

    void Sleep(Seconds time);  // the platform goes on without a frame
    void UntilTurn();
    void UntilOffered(LumoMJ::MenuAction action);
    void UntilResult();                                                               // of the hand
    void PlayUntil(const std::string& what, const std::function<bool()>& condition);  // with sensible moves
    void PlayToFinalResult();
    void Leave();  // from there

    void Choose(LumoMJ::MenuAction action);  // when it is offered
    void Throw(std::string_view tile);       // when it is her turn
    static int SlotOf(std::string_view tile);
    static std::string OwnMelds();

    bool ShowsFinalResult() const;
    bool ResultSays(const std::string& part) const;
    int comparisons = 0;

private:
    void Tick() override;  // five times a second
    bool IsAtRest() const;
    void CompareWithDealer();

    const std::string m_theme;
    bool m_isCompared = false;
};

}

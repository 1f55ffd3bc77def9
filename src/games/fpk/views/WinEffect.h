#pragma once
#include "engine/tree/Node.h"
#include "games/fpk/wire/Records.h"

namespace FPK {

/// Announces a winning hand with an effect across the screen, and with a voice. Five jokers only get a jingle here: outside
/// free games, `FPKLayer` also shows the jackpot's effect.
class WinEffect : public engine::Node {
public:
    static WinEffect* Create() { return engine::Make<WinEffect>(); }

    void ShowWinEffect(const FPK_WIN_INFO& win);
    bool IsIdle() const { return ChildCount() == 0; }

private:
    // The effects for different groups of hands. They return their duration in seconds.
    float ShowOnBand(FPK_KIND_OF_ODDS kind);
    float ShowOfAKind(const FPK_WIN_INFO& win);
    float ShowFlush(const FPK_WIN_INFO& win);

    engine::Node& Add(const std::string& picture, engine::Vec2 place);
    engine::Node& AddBand();  // adds a band as wide as the screen
    void CoverScreen();
    engine::Node& AddTitle(FPK_KIND_OF_ODDS kind, engine::Vec2 place);  // the title's height is 0 at first
    void HideWinEffect();
};

}

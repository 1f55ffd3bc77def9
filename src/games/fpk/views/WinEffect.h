#pragma once
#include "engine/tree/Node.h"
#include "games/fpk/wire/Records.h"

namespace FPK {

/// Announces a winning hand over the whole screen, with its voice. Five jokers get only the jingle: theirs is the jackpot's effect.
class WinEffect : public engine::Node {
public:
    static WinEffect* Create() { return engine::Make<WinEffect>(); }

    void ShowWinEffect(const FPK_WIN_INFO& win);
    bool IsIdle() const { return ChildCount() == 0; }

private:
    // The families. Each gives how long it lasts.
    float ShowOnBand(FPK_KIND_OF_ODDS kind);
    float ShowOfAKind(const FPK_WIN_INFO& win);
    float ShowFlush(const FPK_WIN_INFO& win);

    engine::Node& Add(const std::string& picture, engine::Vec2 place);
    engine::Node& AddBand();  // as wide as the screen
    void CoverScreen();
    engine::Node& AddTitle(FPK_KIND_OF_ODDS kind, engine::Vec2 place);  // flat
    void HideWinEffect();
};

}

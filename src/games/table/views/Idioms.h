#pragma once
#include "app/names/SharedNames.h"
#include "ui/View.h"
#include "ui/layout/DisplayFix.h"

// Small helpers that the tables share, mostly for texts and animations.
namespace Table {

inline constexpr char kLeaveInRound[] = "離開後系統將不退回已發牌的押注金，是否要退出遊戲?";

// Fonts for numbers, with drawn digits
inline constexpr char kGoldFont[] = "CommonResource/BMFont/GoldNum.fnt", kBlueFont[] = "CommonResource/BMFont/BlueNum.fnt";
inline constexpr char kWinFont[] = "CommonResource/BMFont/Art_Num_0.fnt";

/// A text style that several games use.
constexpr PvMobile::ui::Look Bold(float size, engine::Rgb colour = PvMobile::ui::kWhite, std::optional<engine::Rgb> outline = {},
                                  int outlineWidth = 2, engine::Vec2 anchor = PvMobile::ui::kCentre) {
    return {
        .anchor = anchor, .size = size, .font = PvMobile::FONT_BOLD, .colour = colour, .outline = outline, .outlineWidth = outlineWidth};
}

/// Returns "+5", "0" or "-3".
std::string SignedText(std::int64_t amount);

/// Writes the text, and scales it down if it is wider than `width`.
void WriteToFit(PvMobile::ui::View& view, std::string_view name, const std::string& text, float width);
/// Writes the nickname. If it has more than `characters` characters, it is scaled down to the width of that many.
void WriteNickname(engine::Label& label, const std::wstring& nickname, std::size_t characters);
/// Writes the amount into the view's node "money", and scales it down if it would reach the node "coin".
void WriteMoney(PvMobile::ui::View& view, std::int64_t money);

inline engine::Vec2 OnScreen(engine::Vec2 fractions) { return PvMobile::DisplayFix::Percent(fractions); }

/// True if the finger moves up, to play the card that it holds, and not sideways, to choose another card.
inline bool GoesUp(engine::Vec2 way) { return way.y > std::abs(way.x); }

/// Returns an action that moves a node by `way` and back again. Each direction takes `seconds`.
engine::Action* ToAndFro(float seconds, engine::Vec2 way);
/// Scales the node from 1 to `factor` and back. Each direction takes `seconds`.
void Pulse(engine::Node& node, float factor, float seconds);

/// Lets a stamp hit the table. The stamp must have a scale above 1. It is invisible during the delay, and then shrinks to 1 quickly.
void StampIn(engine::Node& stamp, float delay, engine::Callback<void()> onHit = {});

/// Removes the view from its parent, and sets the reference to null. Does nothing if it is null already.
template <class View>
void Remove(engine::Strong<View>& view) {
    if (view) std::exchange(view, nullptr)->RemoveFromParent();
}

}

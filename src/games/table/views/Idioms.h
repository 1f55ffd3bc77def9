#pragma once
#include "app/names/SharedNames.h"
#include "ui/View.h"
#include "ui/layout/DisplayFix.h"

// The small things that every table does alike.
namespace Table {

inline constexpr char kLeaveInRound[] = "離開後系統將不退回已發牌的押注金，是否要退出遊戲?";

// Figures as pictures
inline constexpr char kGoldFont[] = "CommonResource/BMFont/GoldNum.fnt", kBlueFont[] = "CommonResource/BMFont/BlueNum.fnt";
inline constexpr char kWinFont[] = "CommonResource/BMFont/Art_Num_0.fnt";

/// The letters of the tables.
constexpr PvMobile::ui::Look Bold(float size, engine::Rgb colour = PvMobile::ui::kWhite, std::optional<engine::Rgb> outline = {},
                                  int outlineWidth = 2, engine::Vec2 anchor = PvMobile::ui::kCentre) {
    return {
        .anchor = anchor, .size = size, .font = PvMobile::FONT_BOLD, .colour = colour, .outline = outline, .outlineWidth = outlineWidth};
}

/// "+5", "0", "-3"
std::string SignedText(std::int64_t amount);

void WriteToFit(PvMobile::ui::View& view, std::string_view name, const std::string& text, float width);
/// One of more characters than that is scaled down to their room.
void WriteNickname(engine::Label& label, const std::wstring& nickname, std::size_t characters);
/// Into the view's "money", which keeps clear of its "coin".
void WriteMoney(PvMobile::ui::View& view, std::int64_t money);

inline engine::Vec2 OnScreen(engine::Vec2 fractions) { return PvMobile::DisplayFix::Percent(fractions); }

/// Does a finger mean to play what it holds, and not to look along the hand?
inline bool GoesUp(engine::Vec2 way) { return way.y > std::abs(way.x); }

/// There in that time, and back.
engine::Action* ToAndFro(float seconds, engine::Vec2 way);
void Pulse(engine::Node& node, float factor, float seconds);

/// Hides a stamp that is larger than it shall be, and lets it hit the table after the delay.
void StampIn(engine::Node& stamp, float delay, engine::Callback<void()> onHit = {});

/// Takes a view that may not be there off the screen, and lets go of it.
template <class View>
void Remove(engine::Strong<View>& view) {
    if (view) std::exchange(view, nullptr)->RemoveFromParent();
}

}

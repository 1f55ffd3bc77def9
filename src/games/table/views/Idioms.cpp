/*
 * Fits texts into narrow places by writing them and then scaling the label, and builds short
 * animations that are either returned for the caller to run or started on the node at once.
 */
#include "games/table/views/Idioms.h"

#include "core/text/Unicode.h"
#include "engine/motion/Action.h"
#include "models/PokerCommon.h"
#include "ui/texts/TextFit.h"

namespace Table {

using namespace engine;

std::string SignedText(std::int64_t amount) { return (amount > 0 ? "+" : "") + std::to_string(amount); }

void WriteToFit(PvMobile::ui::View& view, std::string_view name, const std::string& text, float width) {
    view.Write(name, text);
    PvMobile::ShrinkToWidth(view.Node(name), width);
}

void WriteNickname(Label& label, const std::wstring& nickname, std::size_t characters) {
    // `needed` is never below `characters`, so a short name keeps scale 1, while a size of 12 with
    // a limit of 8 gives 8 / 12, about 0.67.
    const std::size_t needed = std::max(Pv2::Poker::PokerCommon::GetStringSize(nickname), characters);
    label.SetText(Velkor::NarrowString(nickname));
    label.SetScale(static_cast<float>(characters) / static_cast<float>(needed));
}

void WriteMoney(PvMobile::ui::View& view, std::int64_t money) {
    view.Write("money", std::to_string(money));
    PvMobile::ShrinkBeside(view.Node("money"), view.Node("coin"));
}

Action* ToAndFro(float seconds, Vec2 way) { return Sequence({MoveBy(seconds, way), MoveBy(seconds, -way)}); }

void Pulse(Node& node, float factor, float seconds) {
    // This ends all actions on the node, not just an earlier pulse. The reset to 1 then clears the
    // scale at which an interrupted pulse stopped.
    node.StopAllActions();
    node.SetScale(1);
    node.RunAction(Sequence({ScaleTo(seconds, factor), ScaleTo(seconds, 1)}));
}

void StampIn(Node& stamp, float delay, Callback<void()> onHit) {
    stamp.SetOpacity(0);
    stamp.RunAction(Sequence({Delay(delay), Together({FadeIn(0.2f), ExponentialIn(ScaleTo(0.2f, 1))}), Call([onHit] { onHit(); })}));
}

}

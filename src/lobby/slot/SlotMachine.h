#pragma once
#include <array>

#include "engine/tree/Node.h"
#include "models/wire/chance/SlotRecords.h"
#include "ui/View.h"

class AnimationSpriteFrames;

namespace PvMobile {

class RollNumber;
class SlotRollSprite;

/// The slot machine itself, with its buttons, amounts and effects. `SlotLayer` decides what it shows, and when.
class SlotMachine : public engine::Node {
public:
    using Symbols = std::array<Pv2::SlotSymbol, Pv2::kSlotReels>;
    enum class Effect { JackPot, GetBox, OpenBox, Score };

    static SlotMachine* Create(bool showsDiamonds) { return engine::Make<SlotMachine>(showsDiamonds); }
    SlotMachine();
    ~SlotMachine() override;
    using Node::Init;
    bool Init(bool showsDiamonds);

    /// The buttons are "slotBack", "slotAwards", "slotRank", "slotActivity", "spin", "betSmall" and "betBig".
    void OnClick(std::string_view button, engine::Slot onClick) { m_view.OnClick(button, std::move(onClick)); }
    static bool IsTouchedPullRod(engine::Vec2 world);
    bool IsTouchedTopAutoPlay(engine::Vec2 world) { return IsNear("moreRounds", world, true); }
    bool IsTouchedBottomAutoPlay(engine::Vec2 world) { return IsNear("fewerRounds", world, false); }

    void ShowMoney(int coins, int diamonds);
    void ShowMessage(const std::string& text);
    void ShowMode(Pv2::PokerSlotMode mode);
    void ShowRounds(int rounds);  // a negative number means endless
    void ShowRodTip() { m_view.Show("rodTip"); }
    void ShowActivityButton(bool show);
    void ShowRankButton(bool show);
    void AnimeBarScale(std::uint32_t diamonds);
    void SetMultipleLight(bool on);
    RollNumber& JackPotCounter() const { return *m_jackPot; }

    void StartReels();  // also plays the rod's animation
    /// Stops the reels at these symbols. If at least two symbols are the same, one reel usually stops later than the others.
    void StopReels(const Symbols& symbols);
    bool AreReelsStopped() const;

    void PlayEffect(Effect effect);  // replaces the previous effect
    void WriteOnEffect(std::uint32_t amount);
    void RemoveEffect();

private:
    void CreateDiamondBar();
    void PullRod();
    bool IsNear(std::string_view button, engine::Vec2 world, bool isTop);

    ui::View m_view;
    std::array<engine::Strong<SlotRollSprite>, Pv2::kSlotReels> m_reels;
    std::vector<engine::Strong<engine::Node>> m_bar;  // first the three empty places for diamonds, then the three diamonds
    engine::Strong<RollNumber> m_jackPot;
    engine::Strong<AnimationSpriteFrames> m_rod;
    engine::Strong<engine::Node> m_effect;
};

}

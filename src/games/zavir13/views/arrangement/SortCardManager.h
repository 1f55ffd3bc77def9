#pragma once
#include <optional>

#include "engine/tree/Layer.h"
#include "games/zavir13/rules/Suggestions.h"
#include "games/zavir13/views/CardManager.h"
#include "ui/View.h"

namespace PvMobile {
class CountDownBar;
}

namespace Zavir13 {

class ArrangeRow;
class ShockManager;
class Trick;

/// The board on which thirteen cards are laid into three piles against the clock. It covers the whole table.
class SortCardManager : public engine::Layer {
public:
    struct Calls {
        engine::Callback<void(const DEALLPUTCARD&)> arranged;  // once
        engine::Callback<void()> extended;                     // once at most
    };

    static SortCardManager* Create(const Hand& hand, int seconds, Calls calls) {
        return engine::Make<SortCardManager>(hand, seconds, std::move(calls));
    }
    SortCardManager();
    ~SortCardManager() override;
    using Layer::Init;
    bool Init(const Hand& hand, int seconds, Calls calls);

    const Trick& Slot(int index) const { return *m_slots.at(index); }
    const ArrangeRow& HandRow() const { return *m_handRow; }

    // For its slots and its hand row
    bool CheckRange(const CardEntry& entry, int firstSlot, bool force);  // does a slot from this one on take the card?
    void PutPoker(int index, const CardEntry& entry);
    void RecycleCard(const CardEntry& entry);
    void CheckAndResetSlot();  // all cards belong to the row again, but stay where they are
    void Exchange();           // when two are marked
    void ResetExchange();      // a marked card goes back onto its place
    void CheckAndShowSendCardPanel();
    void CheckChoiceSet();   // the row has other cards now
    void CheckChoiceSlot();  // other cards are raised, or other slots free

private:
    static constexpr int kPageSize = 3, kNumberedGroups = 9, kTypeButtons = 8;

    // Building (SortCardManagerLayout.cpp)
    void BuildTopPanel(int seconds);
    void BuildSuggestions();
    void BuildStrip(const Hand& hand);
    void BuildPile(int pile);
    void BuildBottom();
    engine::Strong<ShockManager> AddWarning(const char* name, const char* picture);
    engine::LookItem& Button(const char* kind, int index);

    // Help
    void SetSortCardsBtnLabel();
    void SortCardCallback(int button);
    void SortFlushCallback();
    void OnChoiceSetCallback(int button);
    void OnChoiceSetToSlotCallback(int pile);
    void EnableChoiceSlotButton(int raised);
    void DisableAllChoiceSlotButton();
    void RecycleCardsCallback();
    void EnableSendCardPanel(bool show);
    int EmptySlots(int pile) const;

    // Sending
    void SendCardCallback();
    void SendCard();
    void Warn(ShockManager& warning);
    void DoSendCardData(const DEALLPUTCARD& arrangement);
    void OnSortCardTimeUp();
    void ExtraPeriodCallback();

    Calls m_calls;
    PvMobile::ui::View m_view;
    engine::Strong<ArrangeRow> m_handRow;
    std::array<engine::Strong<Trick>, kHandSize> m_slots;
    engine::Strong<ShockManager> m_foulShock, m_dumpShock;
    engine::Strong<PvMobile::CountDownBar> m_countdown;

    std::optional<Suggestions> m_suggestions;
    int m_pageStart = 0;
    std::array<std::size_t, kPageSize> m_groupCursors{};    // the member that was shown last
    std::array<std::size_t, kTypeButtons> m_typeCursors{};  // the combination to raise next
    eCARD_PACK m_choiceMode = PACK_NONE;                    // of the type button that raised the cards
    bool m_canExtend = true, m_sent = false;
};

}

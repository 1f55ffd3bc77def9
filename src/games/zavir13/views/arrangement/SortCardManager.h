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

/// The board on which the player arranges their thirteen cards in three piles, within a time limit. It covers the whole table. Its
/// suggestion buttons fill all piles, its type buttons raise cards that form a pile of this type, and its pile buttons put the raised cards
/// into this pile.
class SortCardManager : public engine::Layer {
public:
    struct Calls {
        engine::Callback<void(const DEALLPUTCARD&)> arranged;  // called once at most
        engine::Callback<void()> extended;                     // called once at most, when the player takes more time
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

    // Functions for the slots and the hand row
    /// Offers the card to the slots from `firstSlot` on, and returns true if one of them takes it. Without `force`, only slots near the
    /// card take it.
    bool CheckRange(const CardEntry& entry, int firstSlot, bool force);
    void PutPoker(int index, const CardEntry& entry);
    void RecycleCard(const CardEntry& entry);  // puts a card from a slot back into the row
    void CheckAndResetSlot();                  // gives all cards back to the row, but doesn't move them yet
    void Exchange();                           // if the player has tapped two cards in slots, swaps them
    void ResetExchange();                      // moves a tapped card back to its slot
    void CheckAndShowSendCardPanel();          // shows the send button if all cards are in slots
    void CheckChoiceSet();                     // updates the type buttons; call it when the row's cards have changed
    void CheckChoiceSlot();                    // updates the pile buttons; call it when other cards are raised or other slots are free

private:
    static constexpr int kPageSize = 3, kNumberedGroups = 9, kTypeButtons = 8;

    // Building the board (SortCardManagerLayout.cpp)
    void BuildTopPanel(int seconds);
    void BuildSuggestions();
    void BuildStrip(const Hand& hand);
    void BuildPile(int pile);
    void BuildBottom();
    engine::Strong<ShockManager> AddWarning(const char* name, const char* picture);
    engine::LookItem& Button(const char* kind, int index);

    // Suggestions, type buttons and pile buttons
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

    // Sending the arrangement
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
    std::array<std::size_t, kPageSize> m_groupCursors{};    // by suggestion button: index of the arrangement that it showed last
    std::array<std::size_t, kTypeButtons> m_typeCursors{};  // by type button: index of the combination that it raises next
    eCARD_PACK m_choiceMode = PACK_NONE;  // type of the type button that was tapped last; `PACK_NONE` after `DisableAllChoiceSlotButton`
    bool m_canExtend = true, m_sent = false;
};

}

/*
 * Runs the board while the player arranges cards: it moves cards between the hand row and the
 * slots, steps through suggestions and combinations, and sends the result. The buttons are
 * recomputed from the cards in the row and the slots, so a change to the cards has to come before
 * the button updates. Sending ends in `DoSendCardData`, whose flag `m_sent` lets just the first
 * arrangement through, whether the player or the countdown caused it.
 */
#include "games/zavir13/views/arrangement/SortCardManager.h"

#include <algorithm>

#include "app/device/DeviceCross.h"
#include "app/settings/UserPreferences.h"
#include "core/Random.h"
#include "core/trace/Trace.h"
#include "engine/widgets/LookItem.h"
#include "games/zavir13/rules/Checks.h"
#include "games/zavir13/views/Assets.h"
#include "games/zavir13/views/arrangement/ArrangeRow.h"
#include "games/zavir13/views/arrangement/ShockManager.h"
#include "games/zavir13/views/arrangement/Trick.h"
#include "ui/effects/CountDownBar.h"

namespace Zavir13 {

namespace Trace = Velkor::Trace;
using std::to_string;

namespace {

constexpr float kExtensionSeconds = 15, kWarningSeconds = 0.9f;
constexpr int kLargestPile = 5;

constexpr const char* kChoiceNames[] = {
    "CHOICE_SET_MODE_PAIRS",       "CHOICE_SET_MODE_TWO_PAIRS",  "CHOICE_SET_MODE_TRIPLES",        "CHOICE_SET_MODE_STRAIGHT",
    "CHOICE_SET_MODE_SAME_FLOWER", "CHOICE_SET_MODE_FULL_HOUSE", "CHOICE_SET_MODE_FOUR_OF_A_KIND", "CHOICE_SET_MODE_GRAND_STRAIGHT",
};

// The type buttons, `kChoiceNames` and the pictures in the layout have to keep the order of
// `eCARD_PACK` from `PACK_PAIRS` on, because a button's number is simply added to it.
eCARD_PACK TypeOfButton(int button) { return static_cast<eCARD_PACK>(PACK_PAIRS + button); }

}

SortCardManager::SortCardManager() = default;

SortCardManager::~SortCardManager() {
    Trace::WriteInfo("SortCardManager::~SortCardManager");
    Trace::WriteInfo("SortCardManager::Finalize");
}

// --- The slots

bool SortCardManager::CheckRange(const CardEntry& entry, int firstSlot, bool force) {
    return std::any_of(m_slots.begin() + firstSlot, m_slots.end(), [&](const auto& slot) { return slot->CheckAndPutPoker(entry, force); });
}

void SortCardManager::PutPoker(int index, const CardEntry& entry) { m_slots.at(index)->PutPoker(entry); }

void SortCardManager::RecycleCard(const CardEntry& entry) {
    m_handRow->RecycleCard(entry, true);
    CheckChoiceSet();
    EnableSendCardPanel(false);
}

void SortCardManager::CheckAndResetSlot() {
    for (const auto& slot : m_slots) {
        if (slot->IsCardOnSlot()) m_handRow->RecycleCard(slot->TakeCard(), false);
    }
}

void SortCardManager::RecycleCardsCallback() {
    for (const auto& slot : m_slots) {
        if (slot->IsCardOnSlot()) m_handRow->RecycleCard(slot->TakeCard(), true);
    }
    EnableSendCardPanel(false);
    CheckChoiceSet();
    DisableAllChoiceSlotButton();
    PlayClick();
}

void SortCardManager::Exchange() {
    std::vector<Trick*> marked;
    for (const auto& slot : m_slots) {
        if (slot->IsMarked()) marked.push_back(slot);
    }
    if (marked.size() != 2) return;
    // Both slots are emptied before either gets its new card; `first` holds one card in the
    // meantime.
    const CardEntry first = marked[0]->TakeCard();
    marked[0]->ExchangePutPoker(marked[1]->TakeCard());
    marked[1]->ExchangePutPoker(first);
}

void SortCardManager::ResetExchange() {
    for (const auto& slot : m_slots) {
        if (slot->IsMarked()) slot->ResetExchange();
    }
}

int SortCardManager::EmptySlots(int pile) const {
    const auto slots = std::span(m_slots).subspan(kPileStart[pile], PK13_PILE_SIZE[pile]);
    return static_cast<int>(std::ranges::count_if(slots, [](const auto& slot) { return !slot->IsCardOnSlot(); }));
}

void SortCardManager::CheckAndShowSendCardPanel() {
    if (m_handRow->Entries().empty()) EnableSendCardPanel(true);
}

void SortCardManager::EnableSendCardPanel(bool show) {
    m_view.Show("sendPanel", show);
    m_view.Show("typeButtons", !show);
    m_view.Show("pileButtons", !show);
}

// --- Suggestions

void SortCardManager::SetSortCardsBtnLabel() {
    const auto& groups = m_suggestions->Groups();
    for (int k = 0; k < kPageSize; ++k) {
        // On the page that starts at 3, button 1 stands for group 4, and its piles write to
        // `typeName3` to `typeName5`. A group's first arrangement supplies the three type names.
        const int group = m_pageStart + k;
        const bool isThere = group < std::ssize(groups);
        Button("suggestion", k).SetEnabled(isThere);
        for (int pile = 0; pile < kPiles; ++pile)
            m_view.Write("typeName" + to_string(k * kPiles + pile),
                         isThere ? PK13_HAND_NAMES.at(groups[group].front().piles[pile].type) : "");
    }
    for (int group = 0; group < kNumberedGroups; ++group)
        m_view.Show("number" + to_string(group), group / kPageSize == m_pageStart / kPageSize);
}

void SortCardManager::SortCardCallback(int button) {
    if (m_countdown->GetLeftTime() == 0 || m_pageStart + button >= std::ssize(m_suggestions->Groups())) return;
    Trace::WriteInfo("the select index is : %d", button);
    EnableSendCardPanel(true);
    const Arrangements& group = m_suggestions->Groups()[m_pageStart + button];
    std::size_t& cursor = m_groupCursors[button];
    // The cursor belongs to the button, not to the group, so it can be left over from another
    // page. The modulo brings it into range: after 2, a group of two arrangements gives (2 + 1) %
    // 2 = 1.
    cursor = (cursor + 1) % group.size();
    m_handRow->PutCardsToSlots(group[cursor]);
}

void SortCardManager::SortFlushCallback() {
    m_pageStart += kPageSize;
    if (m_pageStart >= std::ssize(m_suggestions->Groups())) m_pageStart = 0;
    SetSortCardsBtnLabel();
    PlayClick();
}

// --- Type and pile buttons

void SortCardManager::CheckChoiceSet() {
    const CardGen left(m_handRow->Codes());
    for (int button = 0; button < kTypeButtons; ++button) Button("type", button).SetEnabled(!left.FindTypeBy(TypeOfButton(button)).empty());
    // The cursors count through combinations of the old cards, so they start again when the row
    // changes.
    m_typeCursors = {};
}

void SortCardManager::OnChoiceSetCallback(int button) {
    Trace::WriteInfo(kChoiceNames[button]);
    const eCARD_PACK type = TypeOfButton(button);
    const CardGen left(m_handRow->Codes());
    const Candidates combinations = type == PACK_TWO_PAIRS ? left.TwoPairsOne() : left.FindTypeBy(type);
    if (combinations.empty()) return;

    m_choiceMode = type;
    const int count = type == PACK_TWO_PAIRS ? kLargestPile : CardGen::GetTypeSize(type);
    Trace::WriteInfo("選取張數是 : %d", count);
    // Repeated taps step through the combinations and wrap around: with three of them, 0, 1, 2, 0.
    const Cards cards = Cards(combinations[m_typeCursors[button]++ % combinations.size()].cards).first(count);
    for (const Card card : cards) Trace::WriteInfo("點選的牌是 :  flower : %d, number : %d", card.Suit(), card.Number());
    m_handRow->SelectSpecialCardSet(cards);
    EnableChoiceSlotButton(count);
}

void SortCardManager::EnableChoiceSlotButton(int raised) {
    const bool isSmallType = m_choiceMode == PACK_PAIRS || m_choiceMode == PACK_TRIPLES;
    // A pile button shows only if the pile has this many free slots. For pairs and triples that is
    // at least the type's size, even if fewer cards are raised. In the other cases it is the
    // raised count, limited to 1 to 5: seven raised cards ask for five free slots, so an empty
    // pile of five still qualifies.
    const int needed = isSmallType ? std::max(raised, CardGen::GetTypeSize(m_choiceMode)) : std::clamp(raised, 1, kLargestPile);
    for (int pile = 0; pile < kPiles; ++pile) Button("pile", pile).SetVisible(EmptySlots(pile) >= needed);
}

void SortCardManager::CheckChoiceSlot() {
    const int raised = m_handRow->CheckHandCardNumber();
    raised > 0 ? EnableChoiceSlotButton(raised) : DisableAllChoiceSlotButton();
}

void SortCardManager::DisableAllChoiceSlotButton() {
    for (int pile = 0; pile < kPiles; ++pile) Button("pile", pile).SetVisible(false);
    m_choiceMode = PACK_NONE;
}

void SortCardManager::OnChoiceSetToSlotCallback(int pile) {
    constexpr const char* kLines[kPiles] = {"Put to slot1", "Put to slot2", "Put to slot3"};
    Trace::WriteInfo(kLines[pile]);
    m_handRow->PutSelectedCardsToSlots(kPileStart[pile], PK13_PILE_SIZE[pile]);
    DisableAllChoiceSlotButton();
}

// --- Sending

void SortCardManager::SendCardCallback() {
    SendCard();
    PlayClick();
}

void SortCardManager::SendCard() {
    if (m_sent) return Trace::WriteInfo("已經送過卡囉!");
    Hand places;
    for (int index = 0; index < kHandSize; ++index) {
        if (!m_slots[index]->IsCardOnSlot()) return;
        places[index] = m_slots[index]->GetCardEntry().m_cardInfo.Code();
    }
    const DEALLPUTCARD arrangement = ReadArrangement(places);
    // A refused arrangement isn't marked as sent, so the player can rearrange the cards and try
    // again. The foul check comes first, and its warning is the only one shown if both apply.
    if (CheckCardError(arrangement)) return Warn(*m_foulShock);
    if (CheckUnlaunderError(arrangement, *m_suggestions)) return Warn(*m_dumpShock);
    DoSendCardData(arrangement);
}

void SortCardManager::Warn(ShockManager& warning) {
    if (PvMobile::UserPreferences::Instance()->IsShockOn()) PvMobile::DeviceCross::Instance()->VibrateMobile();
    warning.PlayShockEffect(ShockManager::Gentle);
    // The old timer has to go first. If a second warning came 0.5 seconds after the first, that
    // timer would stop the new shake after 0.4 seconds.
    warning.EndTimer("warned");
    warning.Once("warned", kWarningSeconds, {&warning, [&warning] { warning.StopShockObject(true); }});
}

void SortCardManager::DoSendCardData(const DEALLPUTCARD& arrangement) {
    // The flag is set before the callback runs, so a callback that leads back here can't send
    // twice.
    if (!std::exchange(m_sent, true)) m_calls.arranged(arrangement);
}

void SortCardManager::OnSortCardTimeUp() {
    if (m_sent) return;
    // The player's own arrangement has priority. If it goes through, `m_sent` makes the later
    // `DoSendCardData` do nothing; if slots are empty or a check fails, the first arrangement of a
    // random group is sent instead.
    SendCard();
    m_handRow->m_touchLocked = true;
    const auto& groups = m_suggestions->Groups();
    if (!groups.empty()) DoSendCardData(groups[Velkor::GenRandomUint(0, static_cast<std::uint32_t>(groups.size()) - 1)].front());
}

void SortCardManager::ExtraPeriodCallback() {
    // The time is tested first, so a tap at zero doesn't use up the extension.
    if (m_countdown->GetLeftTime() != 0 && std::exchange(m_canExtend, false)) {
        m_view.MenuItem("extend").SetEnabled(false);
        m_countdown->Extend(kExtensionSeconds);
        m_calls.extended();
    }
    PlayOwnSound("SoundFold.mp3");
}

}

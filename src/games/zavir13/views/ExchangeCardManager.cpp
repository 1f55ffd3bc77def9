/*
 * Runs the exchange as a chain of steps, which MainProcess advances once the current step's delay
 * is over. The player's answer or the server's data ends the choice; the chosen cards fly out and
 * turn over, and the chain waits for the data before it opens the new ones. The answer and the
 * data may come in either order, because the data is only stored until a step looks for it. At the
 * end the final hand goes to the finished callback.
 */
#include "games/zavir13/views/ExchangeCardManager.h"

#include "core/trace/Trace.h"
#include "games/table/views/Idioms.h"
#include "games/zavir13/views/Assets.h"

namespace Zavir13 {

namespace Trace = Velkor::Trace;

bool ExchangeCardManager::Init(Calls calls) {
    const std::string folder = "CommonResource/CommonGameUI/ChangeCard/";
    m_calls = std::move(calls);
    // clang-format off
    m_panel = QuestionPanel::Create({"exchange", 0.56f, folder + "IMG_CHANGE_CARD_NO.png", folder + "IMG_CHANGE_CARD_YES.png"}, {folder, {
        {"title",    ui::Picture, "IMG_CHANGE_CARD_LABEL.png", "frame", {0.5f, 0.75f}},
        {"question", ui::Text,    "請選擇0~3張牌交換",         "frame", {0.5f, 0.48f}, Bold(36, {255, 220, 54}, engine::Rgb{39, 26, 17}, 3)},
    }});
    // clang-format on
    m_panel->Yes().OnClick({this, &ExchangeCardManager::SendChangeCardYes});
    m_panel->No().OnClick({this, &ExchangeCardManager::SendChangeCardNo});
    AddChild(m_panel);
    return true;
}

void ExchangeCardManager::Clear() {
    Table::Remove(m_handCards);
    m_panel->Close();
    m_assignData.reset();
    GoTo(Step::Done);
}

// Leaves m_assignData alone, as the data may already be here. Data left from an earlier exchange
// would therefore end the new choice at once, so call Clear between exchanges.
void ExchangeCardManager::Initialize(const Hand& hand) {
    if (m_handCards) m_handCards->RemoveFromParent();
    m_handCards = ExchangeRow::Create(hand, &m_panel->Yes());
    AddChild(m_handCards);
    m_choiceSent = false;
    m_panel->Ask(kSeconds, {this, &ExchangeCardManager::OnChangeCardTimeUp});
    GoTo(Step::Begin);
}

void ExchangeCardManager::SendChangeCardYes() {
    // A click and the end of the time can both lead here, but only the first may send an answer.
    if (m_choiceSent) return Trace::WriteInfo("SendChangeCard twice!");
    EndChoice();
    m_calls.chosen(m_handCards->GetExchangeCard());
}

void ExchangeCardManager::SendChangeCardNo() {
    // Sends an empty choice. After an answer has been sent the selection must stay, because the
    // animation still uses it.
    if (!m_choiceSent) m_handCards->CancelAllSelected();
    SendChangeCardYes();
}

void ExchangeCardManager::EndChoice() {
    m_choiceSent = true;
    m_panel->Close();
    m_panel->Yes().SetEnabled(false);
    // From here on the row works with the selected indices, so touches must no longer change them.
    m_handCards->m_touchLocked = true;
    GoTo(Step::Chosen);
}

void ExchangeCardManager::GoTo(Step step, std::uint32_t afterMilliseconds) {
    m_exchangeState = step;
    m_timer.Start(afterMilliseconds);
}

void ExchangeCardManager::MainProcess() {
    if (!m_timer.IsDue()) return;
    switch (m_exchangeState) {
        case Step::Begin:
            PlayOwnSound("ExchangeCard.mp3");
            return GoTo(Step::Choosing);
        case Step::Choosing:
            // Data during the choice means that the server has decided. The chosen callback is
            // then not called, so no answer goes out.
            if (!m_assignData) return;
            m_handCards->ForceExchange();
            EndChoice();
            return m_calls.takenOver();
        case Step::Chosen:
            // The 300 ms cover the flight of 0.25 s. With no card chosen there is nothing to turn
            // over, so the chain goes straight to waiting.
            return m_handCards->Exchange() ? GoTo(Step::Flying, 300) : GoTo(Step::AwaitingData);
        case Step::Flying:
            m_handCards->CloseCard();
            return GoTo(Step::AwaitingData);
        case Step::AwaitingData:
            if (!m_assignData) return;
            Trace::WriteInfo("Change state to CHANGE_CARD_STATE_RECEIVE_DATA");
            // Gives the cards time to turn face down: the third starts after 0.7 s and takes 0.25
            // s.
            return GoTo(Step::Opening, 1000);
        case Step::Opening:
            m_handCards->OpenCard(*m_assignData);
            return GoTo(Step::Showing, 2000);
        case Step::Showing:
            m_handCards->RecycleExchange();
            return GoTo(Step::ClosingUp, 1000);
        case Step::ClosingUp:
            return SetExchangeDataToPoker();
        case Step::Done:
            return;
    }
}

void ExchangeCardManager::SetExchangeDataToPoker() {
    // Set before the callback, so that a new exchange started from within it isn't overwritten.
    GoTo(Step::Done);
    m_calls.finished(m_handCards->GetFinalCard());
}

}

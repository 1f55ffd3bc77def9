/*
 * Runs the table's side of the tile exchange: marks at the opponents' seats, the buttons, and the
 * events that carry the local player's choice. The picks themselves live in the Exchange of the
 * hand, and kPickCount events report their number to CheckBtnStautus. In the sixteen-tile class,
 * ShowText opens the choice, a click sends kChangeCardEnd with or without tiles, and CloseText
 * hides the views. Init must come first, as it builds the views that the others use.
 */
#include "games/mahjong/views/hand/ChangeThreeCard.h"

#include "core/trace/Trace.h"
#include "engine/pictures/Sprite.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/views/IndexButton.h"
#include "games/mahjong/views/hand/TouchMj.h"

namespace LumoMJ {

using engine::Events;

namespace {

// Frames of the buttons.
constexpr int kReady = 0, kWaitsForPick = 5, kClosed = 15;

bool IsOver() { return PlayDataMgr::Instance()->getisChangeCardEnd(); }

}

ChangeThreeCard::ChangeThreeCard() = default;
ChangeThreeCard::~ChangeThreeCard() = default;

bool ChangeThreeCard::Init(std::uint32_t userId, TouchMj* hand) {
    m_userId = userId;
    m_hand = hand;
    m_root = &AddScreenScene(*this, GameFile("Csd/Play/ChangeCard/ChangeCard.csb"));
    m_bar = NodeIn(*m_root, "13BtnNode");
    // View 0 is skipped here and in the loops below, so m_marks[0] stays without a scene.
    for (int view = 1; view < kSeats; ++view)
        m_marks[view] = Animated(*m_root, Velkor::Sprintf("Player%d_mark", view), GameFile("Csd/Play/ChangeCard/ChangeTitle.csb"));
    // The qualified name keeps this to the base version. ChangeThreeCard16's own CloseText uses
    // m_text, which is not built until this Init has returned.
    ChangeThreeCard::CloseText();
    return true;
}

void ChangeThreeCard::OnEnter() { m_picked = Events::Listen(PlayEvent::kPickCount, {this, &ChangeThreeCard::CheckBtnStautus}); }

void ChangeThreeCard::ShowText() {
    for (int view = 1; view < kSeats; ++view)
        NodeIn<engine::Sprite>(*m_marks[view], "Exchange_0")->SetPicture(GameFile("Img/Play/ChangeCard/choiceWord1.png"));
    ShowMarks();
}

void ChangeThreeCard::ShowMarks() {
    m_bar->SetVisible(true);
    for (int view = 1; view < kSeats; ++view) m_marks[view].ShowAndPlay(true);
}

void ChangeThreeCard::setDetermineOpen(bool open) {
    // m_choose is null until initBtn has run.
    if (!m_choose) return;
    m_choose->SetEnabled(open);
    m_choose->goToFrame(open ? kReady : kClosed);
}

void ChangeThreeCard::SendSelectMjCard() {
    if (IsOver() || !m_hand) return;
    PlayEvent::BloodChange change{m_userId, {}};
    const auto& picks = m_hand->Exchange().Selection();
    // The smaller size is the limit: with fewer picks the remaining tiles keep their initial
    // value, and surplus picks are left out.
    for (std::size_t i = 0; i < std::min(picks.size(), change.tiles.size()); ++i) change.tiles[i] = picks[i].tile;
    Events::Send(PlayEvent::kBloodChange, change);
}

void ChangeThreeCard::AutoSendSelectMjCard() { Events::Send(PlayEvent::kAutoSelectChangeCard); }

void ChangeThreeCard::CloseOtherText(int view) {
    // Views outside the opponents' range are ignored, so a caller may pass the local player's view
    // 0.
    if (view >= 1 && view < kSeats) m_marks[view].HideAndRest();
}

void ChangeThreeCard::CloseText() {
    m_bar->SetVisible(false);
    for (int view = 1; view < kSeats; ++view) CloseOtherText(view);
}

// --- Sixteen tiles

bool ChangeThreeCard16::Init(std::uint32_t userId, TouchMj* hand) {
    if (!ChangeThreeCard::Init(userId, hand)) return false;
    Animated(*m_bar, GameFile("Csd/Play/ChangeCard/BtnNode.csb")).Rest(5);
    m_text = Animated(*m_root, "ChangeCardText", GameFile("Csd/Play/ChangeCard/ChangeCardText.csb"));
    initBtn();
    return true;
}

void ChangeThreeCard16::initBtn() {
    const engine::Slot onClick{this, &ChangeThreeCard16::OnClickMenu};
    // Both buttons share one slot. The number given here, Choose or NoChoice, is what OnClickMenu
    // reads back through ButtonIndex.
    m_choose = InitBtn(*m_bar, "ChangeCardChoice", Choose, GameFile("Csd/Public/Btn/ChangeCardChoice.csb"), onClick);
    m_noChoice = InitBtn(*m_bar, "ChangeCardNoChoice", NoChoice, GameFile("Csd/Public/Btn/ChangeCardNoChoice.csb"), onClick);
    for (const auto& button : {m_choose, m_noChoice}) ShowStatesAsFrames(*button, {.disabled = kClosed});
}

void ChangeThreeCard16::ShowText() {
    setTouchEnable(true);
    ShowMarks();
    // A new exchange starts without picks, so the choice button waits for the first one, while
    // declining is possible at once.
    CheckBtnStautus(0);
    m_noChoice->SetEnabled(true);
    m_noChoice->goToFrame(kReady);
}

void ChangeThreeCard16::CheckBtnStautus(int picks) {
    m_choose->SetEnabled(picks > 0);
    m_choose->goToFrame(picks > 0 ? kReady : kWaitsForPick);
}

void ChangeThreeCard16::OnClickMenu(Object* sender) {
    const bool gives = ButtonIndex(sender) == Choose;
    // Once the exchange is over, or without a hand, a click just logs and plays its sound.
    if (!IsOver() && m_hand) {
        gives ? SendSelectMjCard() : NoChoiceMjCard();
        setTouchEnable(false);
        m_hand->setIsBloodyChangeThreeCard(false);
    }
    Velkor::Trace::WriteInfo(gives ? "BtnDetermine" : "BtnNODETREMINE");
    PlayButtonClick();
}

void ChangeThreeCard16::SendSelectMjCard() {
    // Needs m_hand, which OnClickMenu checks before the call.
    if (!IsOver()) Events::Send(PlayEvent::kChangeCardEnd, m_hand->Exchange().HandIn("SendSelectMjCard"));
}

void ChangeThreeCard16::NoChoiceMjCard() {
    // The selection is emptied before the tiles' positions are reset, and the event then goes out
    // without tiles to say that the player gives none.
    m_hand->Exchange().ClearSelection();
    m_hand->ResetMjXY();
    Events::Send(PlayEvent::kChangeCardEnd, {});
}

void ChangeThreeCard16::CloseText() {
    ChangeThreeCard::CloseText();
    m_text.Rest();
}

}

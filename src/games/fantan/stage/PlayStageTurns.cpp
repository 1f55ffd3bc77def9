/*
 * Plays out the turns of a round, one play at a time. `PlayCard` is the step that is repeated: it
 * points at the player whose turn it is, shows the next queued play, and starts the turn's clocks
 * if none is waiting. A play goes through the rules first, then its sound and effect, and then to
 * the cards on the table. The local player's turn offers the playable cards and ends by sending
 * one, which returns through the same queue. The result, or a time limit once the game is over,
 * ends the turns.
 */
#include "games/fantan/stage/PlayStage.h"
#include "games/fantan/stage/PlayerManager.h"
#include "games/fantan/views/Assets.h"
#include "games/fantan/views/ParticleManager.h"
#include "games/fantan/views/PlayCardManager.h"
#include "games/fantan/views/ProfileManager.h"
#include "games/fantan/wire/Codes.h"
#include "ui/effects/CountDownBar.h"

namespace Fantan {

namespace Trace = Velkor::Trace;

namespace {

constexpr engine::Vec2 kOwnClockPlace{0.85f, 0.35f};  // the opponents' clocks are at their avatars
constexpr int kTimeoutsUntilAutomatic = 3;
constexpr int kSlack = 10;  // seconds that a play may take to arrive

/// Feats and their effects. If a play has several feats, only the first one in this list is announced. Its index in the list is the number
/// of its sound. The effect of a finished row depends on the suit.
constexpr std::pair<Feat, int> kFeats[] = {
    {FEAT_ROW, 0},
    {FEAT_CLEAR, EFFECT_CLEAR},
    {FEAT_ALL_COVERED, EFFECT_ALL_COVERED},
    {FEAT_SEVEN_CLEAR, EFFECT_SEVEN_CLEAR},
};

}

void PlayStage::PlayCard() {
    if (!m_hand.isDealDone || !m_hand.areAllReady || m_playCardMgr->IsBusy()) return;
    // Done even if a play is already queued, so that the marker and the clock move to the player
    // before the card is shown.
    if (!m_hand.isTurnStarted) PointAtTurn();
    while (!m_hand.plays.empty()) {
        const tagFT_SERVER_THROW_CARDS play = m_hand.plays.front();
        m_hand.plays.pop_front();
        // A dropped play shows nothing, so the next one is tried at once. With one bad and two
        // good plays queued, this call drops the first, shows the second and leaves the third for
        // later.
        if (ReceivePlayThrow(play)) return;
    }
    // Checked only when the queue is empty, so the last plays are shown before the result.
    if (m_hand.hasResult) return EndTurns();
    // True only once per turn; the next accepted play clears the flag again.
    if (!std::exchange(m_hand.isTurnStarted, true)) {
        // In milliseconds. With 15 seconds per turn, the limit is 25 seconds plus the extension,
        // whether or not the extension is used.
        m_hand.longestTurn.Start((m_game.table->seconds + kExtensionSeconds + kSlack) * 1000);
        if (m_playerMgr->GetNowTurn() == kOwnSeat) StartOwnTurn();
    }
    // The server may announce the end of the game during a round. The players then finish the round. If no more plays arrive, its result
    // was lost.
    if (!m_hand.longestTurn.IsOver() || !m_game.IsOver()) return;
    // `EndTurns` goes to `PS_SCORE`, so the change to `PS_FINAL_SCORE` has to come after it. The
    // round's score is skipped, as there is no result to show.
    EndTurns();
    ClearHand();
    GoTo(PS_FINAL_SCORE, "To PS_FINAL_SCORE");
}

void PlayStage::PointAtTurn() {
    const int view = m_playerMgr->GetNowTurn();
    if (view == PlayerManager::kNoSeat) return;
    m_profileMgr->ShowTargetAndWaiting(view);
    m_countDown->SetLocalZ(view == kOwnSeat ? kOwnClockZ : kClockZ);
    // An opponent's clock has no callback, because only the local player's timeout leads to an
    // action here. The own clock starts in `DiscardCountDown`, since some own turns need none.
    if (view != kOwnSeat) m_countDown->Start(view, m_game.table->seconds, ProfileManager::GetAvatarPlace(view), {}, false);
}

void PlayStage::EndTurns() {
    GoTo(PS_SCORE);
    m_countDown->Stop();
    m_view.Hide("extend");
    m_view.Hide("coverMessage");
    m_profileMgr->SetShowTargetIsVisible(false);
    m_profileMgr->SetPeekEnabled(false);
}

// --- A play

bool PlayStage::ReceivePlayThrow(const tagFT_SERVER_THROW_CARDS& play) {
    Trace::WriteInfo("=============================PlayStage::ReceivePlayThrow=============================");
    const int view = m_playerMgr->GetView(play.id);
    // An opponent's covered card isn't revealed, so its rank isn't checked below.
    const bool showsFace = view == kOwnSeat || !IsCovered(play.card);
    // All checks come before the first change, so a dropped play leaves the turn and the cards as
    // they were.
    if (view == PlayerManager::kNoSeat || (showsFace && RankOf(play.card) > kKing) || m_cardGen->GetCardsLeft(view) <= 0) {
        Trace::WriteWarning("PlayStage::ReceivePlayThrow : the card %d of %d is dropped", int{play.card}, play.id);
        return false;
    }
    m_hand.isTurnStarted = m_hand.isFirstTurn = false;
    m_playerMgr->DecideTurn(play.nextId);
    Trace::WriteInfo("收到玩家: %d 已經出牌", play.id);
    if (!IsCovered(play.card)) Trace::WriteInfo("玩家: %d 出牌到海底 [%d][%d]", play.id, SuitOf(play.card), RankOf(play.card));
    TakeIntoRules(play.card, view);
    // Has to come before `GetIsFT` below, because it may credit the row. If a king completes suit
    // 2 under `RULE_ROW_BONUS`, `setFT` is called here, and `ReceivePutCard` then learns of it.
    Announce(play, view);

    const bool isEnd = !IsCovered(play.card) && (RankOf(play.card) == kAce || RankOf(play.card) == kKing);
    m_playCardMgr->ReceivePutCard(play.card, view, isEnd && m_playerMgr->GetIsFT(view, SuitOf(play.card)));
    m_countDown->Stop();
    m_view.Hide("extend");
    m_view.Hide("coverMessage");
    // The playable cards are worked out again after each play, an opponent's included, now that
    // `TakeIntoRules` has updated the cards.
    m_playCardMgr->RefreshHandCard(m_cardGen->SetPutCard());
    Trace::WriteInfo("=============================PlayStage::ReceivePlayThrow end=============================");
    return true;
}

// A card that the local player covers is first marked in the hand, and then removed like any other.
void PlayStage::TakeIntoRules(Card card, int view) {
    // If covering or erasing fails, this is only traced, and the play is still shown.
    if (!IsCovered(card))
        m_cardGen->AddToSea(card);
    else if (!m_cardGen->CoverCard(card, view))
        Trace::WriteInfo("cover failed");
    Trace::WriteInfo(m_cardGen->EraseCard(card, view) ? "v[%d]成功刪除送出的單張手牌 花色[%d] 數字[%d]"
                                                      : "v[%d]送出的單張手排資料刪除失敗 花色[%d] 數字[%d]",
                     view, SuitOf(card), RankOf(card));
    m_cardGen->UpdateHandCard(kOwnSeat);
}

void PlayStage::Announce(const tagFT_SERVER_THROW_CARDS& play, int view) {
    const bool isMale = m_playerMgr->GetGendaerById(play.id);
    const int suit = SuitOf(play.card);
    // `feats` can hold several bits. With `FEAT_CLEAR` and `FEAT_ALL_COVERED` set, the search
    // stops at index 1, which gives sound 1 and `EFFECT_CLEAR`.
    const auto feat = std::ranges::find_if(kFeats, [&](const auto& row) { return play.feats & row.first; });
    if (feat == std::end(kFeats)) return PlayGameSound(IsCovered(play.card) ? Voice::Cover : Voice::Card, isMale, suit, RankOf(play.card));

    const bool isRow = feat->first == FEAT_ROW;
    if (isRow) Trace::WriteInfo(" ready to set FT ");
    // Without this rule, a finished row still gets its sound and effect, but isn't credited to the
    // player.
    if (isRow && (m_game.table->special & RULE_ROW_BONUS)) {
        Trace::WriteInfo(" set FT >> view : %d , flower : %d", view, suit);
        m_playerMgr->setFT(view, suit);
        m_profileMgr->ShowFTSuccess(view);
    }
    PlayGameSound(Voice::Feat, isMale, static_cast<int>(feat - kFeats));
    PlayCardManager* control = m_playCardMgr;
    // Set before the effect starts, so that the callback can't come first and leave the flag on.
    // The callback uses `control`, since `m_playCardMgr` may be a different object in the next
    // round.
    control->SetEffectRunning(true);
    m_particleMgr->ShowFTParticle(view, isRow ? suit : feat->second, {control, [control] { control->SetEffectRunning(false); }});
}

// --- The local player's turn

void PlayStage::StartOwnTurn() {
    if (m_cardGen->GetCardsLeft(kOwnSeat) <= 0) return;
    // If nobody has played yet, the opener is the only choice. Otherwise the rules decide, and an
    // empty list means that a card has to be covered.
    const Cards playable = std::exchange(m_hand.isFirstTurn, false) ? Cards{*m_hand.opener} : m_cardGen->SetPutCard();
    m_view.Show("coverMessage", playable.empty());
    m_playCardMgr->RefreshHandCard(playable);
    m_playCardMgr->TurnAlarm();
    DiscardCountDown();
}

void PlayStage::DiscardCountDown() {
    // A last card leaves nothing to choose, and automatic play needs no time to think, so both
    // skip the clock and the button.
    if (m_cardGen->GetCardsLeft(kOwnSeat) < 2 || m_playCardMgr->IsAutoPlay()) return m_playCardMgr->SendCardData();
    m_countDown->Start(0, m_game.table->seconds, kOwnClockPlace, {this, &PlayStage::OnDiscardTimeup}, true);
    m_view.Show("extend", !m_hand.isExtendUsed && !(m_game.table->special & RULE_NO_EXTENSION));
}

void PlayStage::OnDiscardTimeup() {
    if (m_playCardMgr->IsWaiting()) return;
    // Counts 1, 2, 0, so the third timeout switches automatic play on. The card is sent below in
    // any case, without waiting for the server to confirm the mode.
    m_timeouts = (m_timeouts + 1) % kTimeoutsUntilAutomatic;
    if (m_timeouts == 0) m_playCardMgr->ClickAutoPlay(true);
    m_playCardMgr->SendCardData();
}

// Called when the local player's card has been sent.
void PlayStage::EndOwnTurn() {
    m_countDown->Stop();
    m_view.Hide("extend");
}

void PlayStage::OnClickExtend() {
    Trace::WriteInfo("PlayCardManager::onClickExtend");
    // Uses up the round's only extension at once. The clock itself grows when the server answers
    // and `ReceiveGamePause` runs.
    m_hand.isExtendUsed = true;
    m_view.Hide("extend");
    SendCommand({FT_CLIENT_GAME_PAUSE, Table::Request{0}});
    PlayOwnSound("SoundFold.mp3");
}

}

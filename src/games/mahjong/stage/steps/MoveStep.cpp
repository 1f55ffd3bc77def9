/*
 * Gives the steps of single moves their common ground: it finds the acting player, ends steps
 * whose packet makes no sense, animates the drawn tile and offers claims to the local player.
 * FindActor must succeed first, since Actor and what builds on it index Player with m_seat.
 * OfferClaims turns the server's flags into a menu, or answers at once without one.
 */
#include "games/mahjong/stage/steps/MoveStep.h"

#include "app/device/DeviceCross.h"
#include "app/settings/UserPreferences.h"
#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/rules/Moves.h"
#include "games/mahjong/stage/table/BaseMJ.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/views/Players.h"
#include "games/mahjong/views/effects/Effect.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/tiles/TileDrawing.h"

namespace LumoMJ {

using Velkor::Sprintf, Velkor::Trace::WriteInfo;
namespace Claim = Mj::Claim;

// On failure m_seat stays negative, so a caller must not touch Actor after a false result.
bool MoveStep::FindActor(std::uint32_t userId) {
    m_seat = GetPlayerIndex(userId);
    if (m_seat < 0) StopAtState(Sprintf("playerIndex Error:%d", m_seat));
    return m_seat >= 0;
}

bool MoveStep::Require(bool holds, Tile tile) {
    if (!holds) StopAtState(Sprintf("tile Error:%d", tile.value));
    return holds;
}

tagPLAYER_ori& MoveStep::Actor() const { return Player[m_seat]; }

void MoveStep::EndWalk() const {
    Walk().WaitHitEnd();
    Walk().WaitRestoreCard();
}

void MoveStep::PlayEffect(int kind) const { Effects().Play(View(), kind, PlayDataMgr::Instance()->getIsPKGame()); }

// --- The drawn tile

void MoveStep::HideDrawnTile() const {
    PlayerShowMjCard(Table(), Actor(), kDrawnSlot);
    if (engine::Node* tile = Table().SpritesOf(Actor()).hPlayMJ[kDrawnSlot]) tile->SetVisible(false);
}

// Needs a sprite in the drawn slot, such as the one from HideDrawnTile; without it no wait is set.
// The place is always that of view 0, so this suits only the local player.
void MoveStep::DropDrawnTile(float wait) {
    using namespace engine;
    Node* tile = Table().SpritesOf(Actor()).hPlayMJ[kDrawnSlot];
    if (!tile) return;
    tile->SetVisible(true);
    const auto place = StandingPlace(Table(), 0, kDrawnSlot);
    if (!place) return;
    tile->SetPosition(*place + Vec2{0, 90});
    tile->RunAction(Sequence({ExponentialIn(MoveTo(0.25f, *place)), Call([] { PlaySound(Res::Sound("sound_32.mp3")); })}));
    PlaySound(Res::Sound("sound_55.mp3"));
    DoWait(wait);
}

// --- Offers

bool MoveStep::OfferClaims(Mj::ClaimFlags claims) const {
    // Comes first, so an automatic win hides all other claims.
    if (claims & Claim::AutoWin) {
        WriteInfo("八仙過海 自动胡牌");
        engine::Events::Send(PlayEvent::kAutoWin);
        return false;
    }
    tagPLAYER_ori& own = OwnPlayer();
    const bool mayWin = claims & Claim::AnyWin;
    own.chowOptions = YesNoEAT(own.hand, gp->currentTile);
    // A win takes precedence over a ready hand when both are offered at the first discard. Only
    // the ready branch clears bFirstDiu.
    if (own.bFirstDiu && mayWin) {
        own.bServerFirstHu = true;
        own.bSListen = false;
    } else if (own.bFirstDiu && claims & Claim::Ready) {
        own.bSListen = true;
        own.bFirstDiu = false;
    }
    // Passes for the player, since the only discard that would make the hand ready is locked.
    if (claims & Claim::Ready && IsOnlyReadyDiscardLocked()) {
        WriteInfo("发现被反灰就进来判断能不能打这一张");
        Menu().SendPass();
        return false;
    }

    Menu().MenuSetup(claims, own.declaredReady, IsBloody());
    if (!mayWin) return true;
    if (PvMobile::UserPreferences::Instance()->IsShockOn()) PvMobile::DeviceCross::Instance()->VibrateMobile();
    // After their own win in a bloody game, the player keeps the menu but the ready-hand hints
    // aren't updated.
    if (IsBloody() && own.bloodWin) return true;
    if (OwnHand().checkNotifyTinCard(true)) {
        Hud().MJNotifyBtnUsedStatus();
    } else {
        Hud().MJNotifyBtnCloseStatus();
        OwnHand().setTinCancel();
    }
    return true;
}

/// Returns true if only one discard would make the hand ready, but the player can't discard it because they have just claimed a tile of the
/// same kind for a chow.
bool MoveStep::IsOnlyReadyDiscardLocked() const {
    std::vector<int> greyed, marked;
    for (int slot = 0; slot <= kDrawnSlot; ++slot) {
        const engine::Node* tile = OwnHand().SpriteAt(slot);
        if (!tile || !OwnPlayer().hand[slot]) continue;
        if (tile->Opacity() == kTranslucent) greyed.push_back(slot);
        if (HasCornerMark(tile)) marked.push_back(slot);
    }
    // Both lists are filled in slot order, so comparing them compares the sets. Greyed {5} and
    // marked {5} match; marked {5, 8} doesn't, because slot 8 is still a possible discard.
    return greyed.size() == 1 && greyed == marked && OwnHand().EatLockConflict(OwnPlayer().hand[greyed.front()]);
}

}

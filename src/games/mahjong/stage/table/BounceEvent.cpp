/*
 * Tells the player about a special prize at the start of a round and about its outcome at the end.
 * OnNotifyBounce stores the condition and the prize and clears the last gain, so OnGainBounce has
 * to come after it and before the outcome is shown. ShowHopLarkEffect then picks the picture: a
 * short banner from AddBanner, which removes itself, or the frame from ShowResult, which stays
 * until RemoveHopLarkEffect is called.
 */
#include "games/mahjong/stage/table/BounceEvent.h"

#include "app/names/SharedNames.h"
#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/pictures/NineSlice.h"
#include "engine/pictures/Sprite.h"
#include "engine/scenes/FlickAnimation.h"
#include "engine/text/Label.h"
#include "games/mahjong/data/Game.h"
#include "games/mahjong/data/Resources.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/AnimationCreater.h"
#include "ui/texts/TextFit.h"

namespace LumoMJ {

using engine::Node, engine::Vec2;

namespace {

constexpr engine::Rgba kBlack{0, 0, 0, 255}, kBlue{0, 0, 255, 255};

/// Adds a line of text: first `words` in black, then `value` in blue.
void AddLine(Node& frame, Vec2 at, const std::string& words, const std::string& value = {}) {
    for (const auto& [text, colour] : {std::pair(words, kBlack), std::pair(value, kBlue)}) {
        // A line without a value, or with an unknown name, gets no label for that part.
        if (text.empty()) continue;
        engine::Label* label = engine::Label::Create(text, PvMobile::FONT_CHINESE, 24);
        label->SetTextColour(colour);
        label->SetAnchor(0, 0.5f);
        label->SetPosition(at);
        // The text may use what is left of the frame, less a margin of 10. In a frame 300 wide,
        // words at 30 get 260, and the value gets what remains after them.
        PvMobile::ShrinkToWidth(*label, frame.ContentSize().width - at.x - 10);
        frame.AddChild(label);
        at.x += label->ContentSize().width;
    }
}

void AddAnimation(Node& parent, const char* file, Vec2 at, bool looped) {
    engine::FlickAnimation* animation = PvMobile::AnimationCreater::GetFlick(file);
    // Without the animation the banner still appears, just with its texts.
    if (!animation) return;
    animation->SetFrame(0);
    animation->SetLooped(looped);
    animation->SetAnchor(0, 1);
    animation->SetPosition(at);
    animation->Start();
    parent.AddChild(animation);
}

const char* WhereToCollect(bool isRealPrize, const std::string& prize) {
    // A real prize is collected at the prize centre whatever it is called. For the others the
    // place depends on whether the prize's text contains the name of the points.
    if (isRealPrize) return "請至領獎中心填寫資料";
    return prize.find("黃金積點") != std::string::npos ? "請至黃金積點頁面兌換" : "請至領取專區查看";
}

}

void BounceEvent::OnNotifyBounce(const Mj::BounceNotice& notice) {
    m_condition = Velkor::NarrowString(notice.condition);
    m_prize = Velkor::NarrowString(notice.prize);
    m_isAnnounced = true;
    m_gain = {};
    Velkor::Trace::WriteVerbose("[HopLark BEGIN]%s-%s-(%d)", m_condition, m_prize, notice.value);
}

void BounceEvent::OnGainBounce(const Mj::BounceGain& gain) {
    m_gain = gain;
    Velkor::Trace::WriteVerbose("[HopLark-END]是否有獲得獎品(%d)實體或虛擬獎品(%d)玩家(%d)", int{gain.gained}, int{gain.isRealPrize},
                                gain.winner);
}

void BounceEvent::ShowHopLarkEffect(Phase phase) {
    if (!m_isAnnounced) return;
    // The announcement keeps the flag for the outcome, and the outcome clears it. A second
    // outcome, or one in a round without a prize, therefore shows nothing.
    m_isAnnounced = phase == Announcement;
    if (phase == Outcome && gp->winnerMarker >= 0) return ShowResult();

    Node& banner = *AddBanner();
    const float top = banner.ContentSize().height;
    if (phase == Announcement) {
        AddLine(banner, {15, top - 17}, "HopLark來啦！");
        AddLine(banner, {15, top - 47}, "條件：", m_condition);
        AddLine(banner, {15, top - 77}, "大獎：", m_prize);
    } else {
        AddLine(banner, {15, top - 32}, "未達成");
        AddLine(banner, {15, top - 62}, "請再接再厲！");
    }
}

Node* BounceEvent::AddBanner() {
    using namespace engine;
    Sprite* banner = Sprite::Create(Res::BOUNCE_FRAME);
    banner->SetScale(1.2f);
    banner->SetAnchor(0.5f, 0);
    banner->SetPosition(Screen::VisibleOrigin() + Vec2{200, 280});
    banner->SetVisible(false);
    AddChild(banner);
    AddAnimation(*this, Res::BOUNCE_ANIMATION, Screen::VisibleOrigin() + Vec2{-80, 500}, false);
    // The banner stays hidden for 1 second while the animation plays, is visible for 2.3, and at
    // 3.3 all children of this layer are removed, the animation included.
    banner->RunAction(Sequence({Delay(1), ShowNode(), Delay(2.3f), HideNode(), Call({this, &BounceEvent::RemoveHopLarkEffect})}));
    return banner;
}

void BounceEvent::ShowResult() {
    engine::NineSlice* frame = engine::NineSlice::Create(Res::BOUNCE_RESULT_FRAME);
    frame->SetContentSize({300, 70});
    frame->SetPosition(PvMobile::DisplayFix::Center() + Vec2{135, -220});
    AddChild(frame, LocalZ());
    AddAnimation(*frame, Res::BOUNCE_RESULT_ANIMATION, {-81, 122}, true);
    engine::Sprite* title = engine::Sprite::Create(Res::BOUNCE_TITLE);
    title->SetPosition(-7, 15);
    frame->AddChild(title);

    const float middle = frame->ContentSize().height / 2;
    const Vec2 upper{30, middle + 12}, lower{30, middle - 12};
    if (!m_gain.gained) {
        AddLine(*frame, upper, "此局未有玩家達成");
        AddLine(*frame, lower, "別氣餒，請再接再厲！");
    } else if (m_gain.winner == GameID) {
        AddLine(*frame, upper, "恭喜獲得", m_prize);
        AddLine(*frame, lower, WhereToCollect(m_gain.isRealPrize, m_prize));
    } else {
        const int seat = GetPlayerIndex(m_gain.winner);
        // The winner may not be at this table's seats. The index is negative then, and must not be
        // used to look up a name.
        AddLine(*frame, upper, "恭喜", seat < 0 ? "" : Velkor::NarrowString(Player[seat].nickname));
        AddLine(*frame, lower, "獲得", m_prize);
    }
}

}

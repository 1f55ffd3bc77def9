/*
 * Fills and animates the panels of the seats: names, money, titles, winds, marks and lost
 * connections. BuildSeats has to run first, as it finds each panel in the scene and keeps it in
 * m_seats, where the other methods look it up by view. View 0 is the local player, whose panel has
 * its own rules, while the others fade in and out together through FadeOthers and PlayerInfoClose.
 * Those two keep the last state in m_others.
 */
#include "games/mahjong/views/hud/SeatPanels.h"

#include "app/text/Common.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Room.h"
#include "games/mahjong/views/Scene.h"
#include "ui/layout/SceneNodes.h"
#include "ui/texts/TextFit.h"

namespace LumoMJ {

using namespace engine;

namespace {

constexpr float kFade = 0.2f;
constexpr float kNameWidth = 150;  // leaves room for the local player's title, and for the opponents' winds

std::string Thousands(std::int64_t amount) { return Service::Common::ThousandNormalize(std::to_string(amount)); }

// For nodes that some panels don't have. A missing one is passed over.
void ShowIfThere(Node& panel, const char* name, bool show) {
    if (Node* node = panel.Find(name)) node->SetVisible(show);
}

}

void SeatPanels::BuildSeats(Node& root) {
    for (int view = 0; view < kSeats; ++view) {
        Seat& seat = m_seats[view];
        seat.panel = NodeIn(root, Velkor::Sprintf("Player%d_Info", view));
        // The local player's panel lies under the others, and all of them lie under the menus of
        // the HUD at 290.
        seat.panel->SetLocalZ(view == 0 ? 284 : 286);
        // View 0 has no such node, so its pointer stays empty and code that uses lostLink must
        // start at view 1.
        if (view != 0) seat.lostLink = NodeIn(root, "offline" + std::to_string(view));
        // The text node is emptied and from here on only marks the place for the title's sprite,
        // which is created below.
        Write(view, "Title", "");
        NodeIn<Sprite>(*seat.panel, "photoframe")->SetPicture("CommonResource/Lobby/RecordManager/Title_Id/IMG_FRAME_0.png");
        m_photos.SetPlace(view, NodeIn<Sprite>(*seat.panel, "photo"));

        seat.title = Sprite::Create(TitlePicture(1));
        seat.title->SetPosition(NodeIn(*seat.panel, "Title")->Position());
        seat.title->SetScale(0.8f);
        seat.panel->AddChild(seat.title);
    }
    // These calls go through all the seats, so they can't run before the loop has found every
    // panel.
    ClearMark();
    ClearLostLink();
    ClearGamePropsIcon();
    setZeroMoney();
}

// Throws if the view is out of range. Methods that begin with a Write can therefore index m_seats
// directly afterwards.
void SeatPanels::Write(int view, const char* name, const std::string& text) { PvMobile::WriteText(*m_seats.at(view).panel, name, text); }

void SeatPanels::setNickName(int view, const std::wstring& name) {
    Velkor::Trace::WriteInfo("[%s] %s", "setNickName", Velkor::NarrowString(name));
    Write(view, "NickName", ShownName(name));
    // Comes after the text is written, because the name's width depends on it.
    PvMobile::ShrinkToWidth(*NodeIn(*m_seats[view].panel, "NickName"), Screen::Points(kNameWidth));
}

void SeatPanels::setMoney(int view, std::int64_t money) {
    // In a friends' room a fixed text replaces the amounts at every seat, and m_ownMoney isn't
    // updated.
    if (IsFriendsRoom(CurrentRoom())) return ChangeFreeCoin();
    Write(view, "Coin", Thousands(money));
    if (view != 0) return;
    const std::int64_t before = std::exchange(m_ownMoney, money);
    // Only a gain over a known amount is animated: 0 to 5000 is quiet, 5000 to 6000 makes the text
    // jump to 1.5 times its size and shrink back, and 6000 to 4000 is quiet again.
    if (before == 0 || money <= before) return;
    Node* text = NodeIn(*m_seats[0].panel, "Coin");
    text->SetScale(1.5f);
    text->RunAction(BackIn(ScaleTo(0.25f, 1)));
}

void SeatPanels::setMoneyDiff(int view, std::int64_t diff) {
    // A negative number brings its own sign, so 500 becomes "( +500 )", -500 becomes "( -500 )"
    // and zero becomes "( +0 )".
    Write(view, "Coin1", (diff >= 0 ? "( +" : "( ") + Thousands(diff) + " )");
    Node& change = *NodeIn(*m_seats[view].panel, "Coin1");
    if (view != 0) return PvMobile::ShrinkBeside(change, *m_seats[view].title);
    const Node& money = *NodeIn(*m_seats[0].panel, "Coin");  // on the same line as `change`
    // The room is what remains between the end of the money and the start of the change. With the
    // change at 300 and money 120 wide at 100, that is 80. The money must be written first, or its
    // old width counts.
    PvMobile::ShrinkToWidth(change, change.Position().x - money.Position().x - money.ContentSize().width);
}

// Outside friends' rooms this also sets m_ownMoney to 0, so the next amount isn't taken for a
// gain.
void SeatPanels::setZeroMoney() {
    for (int view = 0; view < kSeats; ++view) {
        setMoney(view, 0);
        setMoneyDiff(view, 0);
    }
}

void SeatPanels::setSelfNickNameAndMoney(const std::wstring& name, std::int64_t money, std::int64_t diff) {
    setNickName(0, name);
    setMoney(0, money);
    setMoneyDiff(0, diff);
    m_seats[0].panel->SetVisible(true);
}

void SeatPanels::ChangeFreeCoin() {
    for (int view = 0; view < kSeats; ++view) {
        ShowIfThere(*m_seats[view].panel, "BeanIcon", false);
        Write(view, "Coin", "好友廳輸贏");
    }
    ShowIfThere(*m_seats[0].panel, "BeanIcon1", false);
}

void SeatPanels::setLevel(int view, int level) { Write(view, "LVText", Velkor::Sprintf("Lv%d", level)); }

void SeatPanels::SetTitle(int view, int title) {
    Velkor::Trace::WriteInfo("view %d, title %d", view, title);
    // Titles from 100 up share pictures by their last two digits, so 305 uses picture 105, while
    // 42 stays 42.
    m_seats.at(view).title->SetPicture(TitlePicture(title >= 100 ? 100 + title % 100 : title));
}

void SeatPanels::PlayerInfoWind(int view, int wind) {
    constexpr const char* kPictures[] = {"EastWind.png", "SouthWind.png", "WestWind.png", "NorthWind.png"};
    // Also protects the array above, which has one picture for each seat's wind, with 0 for east.
    // Other values leave the old wind in place.
    if (wind < 0 || wind >= kSeats) return;
    Sprite* sprite = NodeIn<Sprite>(*m_seats.at(view).panel, "WindSprite");
    sprite->SetPicture(GameFile("Img/Play/gameItem/PlayerInfo/") + kPictures[wind]);
    sprite->SetVisible(true);
}

void SeatPanels::PlayerInfoSmallMark(int view, const std::string& picture) {
    Sprite* mark = NodeIn<Sprite>(*m_seats.at(view).panel, "Smallmark");
    // Paths that begin with "Img/" belong to the game's own files and get its folder in front.
    // Others are used as they are.
    mark->SetPicture(picture.starts_with("Img/") ? GameFile(picture) : picture);
    mark->SetVisible(true);
}

void SeatPanels::PlayerInfoSmallMarkLevel(int view, int streak) {
    Write(view, "ContinueMaster", std::to_string(streak));
    // A streak of 0 hides the number instead of showing "0".
    ShowIfThere(*m_seats[view].panel, "ContinueMaster", streak != 0);
}

void SeatPanels::ClearMark() {
    for (const Seat& seat : m_seats) ShowIfThere(*seat.panel, "Smallmark", false);
}

void SeatPanels::ShowLostLink(int view, bool show) {
    // Ignores view 0, which has no such node, and views out of range.
    if (view >= 1 && view < kSeats) m_seats[view].lostLink->SetVisible(show);
}

void SeatPanels::ClearLostLink() {
    for (int view = 1; view < kSeats; ++view) CloseBrokenInfo(view);
}

void SeatPanels::ShowGameProps() {
    for (const tagPLAYER_ori& player : Player) {
        if (player.gameProp <= 0) continue;
        const auto prop = FindProp(player.gameProp);
        if (!prop) return;
        auto* icon = dynamic_cast<Sprite*>(m_seats[player.view].panel->Find("gameProps"));
        const std::string picture = GetIconPic(*prop);
        // The local player gets no icon. For the others the result of SetPicture decides, so an
        // icon whose picture can't be set is hidden.
        if (player.view != 0 && icon && !picture.empty()) icon->SetVisible(icon->SetPicture(picture));
    }
}

void SeatPanels::ClearGamePropsIcon() {
    for (const Seat& seat : m_seats) ShowIfThere(*seat.panel, "gameProps", false);
}

bool SeatPanels::FadeOthers(PLAYER_INFO to) {
    ShowTableInfo(false);
    // Asking for the current state again must not restart the fade. The caller learns from false
    // that nothing changed, though the table's information has been closed by then.
    if (m_others.Current() == to) return false;
    m_others = to;
    m_others.Tick();
    PlayDataMgr::Instance()->setIsTouchPlayer(true);
    for (int view = 1; view < kSeats; ++view) {
        Node& panel = *m_seats[view].panel;
        // A fade-out that is still running would otherwise end with HideNode and hide a panel that
        // has just been shown.
        panel.StopAllActions();
        panel.RunAction(to == PLAYER_INFO_SHOWN ? FadeIn(kFade) : Sequence({FadeOut(kFade), HideNode()}));
        if (to == PLAYER_INFO_SHOWN) panel.SetVisible(true);
    }
    return true;
}

void SeatPanels::PlayerInfoClose(bool animated) {
    m_others = PLAYER_INFO_HIDDEN;  // so that the next touch shows the panels
    m_others.Tick();
    for (int view = 1; view < kSeats; ++view) {
        Node& panel = *m_seats[view].panel;
        panel.StopAllActions();
        // Once hidden, the panel gets its full opacity back, so that a plain SetVisible can show
        // it later. The fade to 255 comes after HideNode so that it can't be seen.
        if (animated)
            panel.RunAction(Sequence({FadeOut(kFade), HideNode(), FadeTo(0, 255)}));
        else
            panel.SetVisible(false);
    }
}

void SeatPanels::ShowTableInfo(bool show) {
    for (const char* name : {"NickName", "LVText", "Title"}) ShowIfThere(*m_seats[0].panel, name, !show);
    // This sprite was added by BuildSeats beside the "Title" text, so the loop above doesn't reach
    // it.
    m_seats[0].title->SetVisible(!show);
}

}

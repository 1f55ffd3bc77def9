/*
 * Swaps the house's picture on each touch and draws lots for a golden one. The next picture waits
 * in m_state: a draw may set it to gold, and showing it moves the state on. The day, the number of
 * touches and whether the house is golden are kept in the key-value store, so a golden house is
 * still golden when the button is made again. Selected touch counts and each golden house are
 * reported to analytics.
 */
#include "lobby/menus/HomeButton.h"

#include <cstdlib>

#include "app/names/SharedNames.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/social/GoogleAnalyticsCross.h"
#include "core/Random.h"
#include "core/text/Format.h"
#include "core/time/DateTime.h"
#include "engine/Loop.h"
#include "engine/system/Files.h"
#include "lobby/menus/Bars.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {

using engine::KeyValueStore;

namespace {

constexpr const char* kPictures[] = {"HomeBtn.png", "HomeBtn2.png", "HomeBtn3.png"};  // by state
constexpr std::uint32_t kLots = 10000;

void Tell(const std::string& label) {
    GoogleAnalyticsCross::Instance()->SendEvent("Lobby", "Click", (IsReleased() ? "" : "TEST_") + label, 0);
}

void BeginDay() {
    const auto today = static_cast<int>(Velkor::DateTime::Now().Day());
    // Any difference from the stored day starts a new one, also when the clock was set back.
    if (KeyValueStore::GetInt("HomeBtnday") == today) return;
    KeyValueStore::SetInt("HomeBtn", 0);
    KeyValueStore::SetInt("HomeBtnday", today);
    KeyValueStore::SetBool("HomeBtnTheme", true);
    KeyValueStore::SetBool("HomeBtnGoldSprite", false);
}

void CountTouch() {
    const int count = KeyValueStore::GetInt("HomeBtn") + 1;
    // Reports touches 1 to 5, then 10, 20 and so on up to 90, then 100, 200, 300. Touches 7 and
    // 150 are only counted.
    if (count <= 5 || count % (count < 100 ? 10 : 100) == 0) Tell(Velkor::Sprintf("LOBBY_G_BTN_%d", count));
    KeyValueStore::SetInt("HomeBtn", count);
}

}

bool HomeButton::Init() {
    if (!Widget::Init()) return false;
    SetContentSize(DisplayFix::Points(engine::Size{82, 82}));
    SetTouchEnabled(true);
    SetSwallowsTouches(false);
    OnTouch({this, &HomeButton::ChangeHomeBtn});
    m_picture = engine::Sprite::Create(TopBarPicture(kPictures[KeyValueStore::GetBool("HomeBtnGoldSprite") ? Gold : Plain]));
    m_picture->SetPosition(DisplayFix::Center(this));
    AddChild(m_picture);
    return true;
}

void HomeButton::ChangeHomeBtn(engine::Object*, engine::WidgetTouch touch) {
    const std::string setting = ConfigReader::Instance()->GetConfigData("LobbyGBtnRate");
    const double rate = std::strtod(setting.c_str(), nullptr);
    // A negative rate turns the toy off. A setting without a number reads as 0, which still
    // changes pictures but never gives gold.
    if (rate < 0) return;
    const std::uint32_t lot = Velkor::GenRandomUint(0, kLots - 1);
    // At a rate of 0.01, lots 1 to 100 of the 10000 win. Lot 0 is left out, or it would win at
    // rate 0 too. This runs for every touch event, not just the first of a touch, so gold won at a
    // later event waits for the next touch.
    if (lot > 0 && rate * kLots >= lot) m_state = Gold;
    engine::Log(Velkor::Sprintf("changeHomeBtn = %s, %f, randNum = %d, rate = %f", setting, rate, lot, rate * kLots));

    BeginDay();
    if (touch != engine::WidgetTouch::Began) return;
    CountTouch();
    ShowNextPicture();
}

void HomeButton::ShowNextPicture() {
    // Has to be read before m_state moves on. After gold or the second picture comes the plain
    // one, and after the plain one the second.
    const bool isGold = m_state == Gold;
    m_picture->SetPicture(TopBarPicture(kPictures[m_state]));
    m_state = m_state == Plain ? Second : Plain;
    KeyValueStore::SetBool("HomeBtnGold", isGold);
    KeyValueStore::SetBool("HomeBtnGoldSprite", isGold);
    if (!isGold) return PlayClick();
    PlaySound(SoundFile("CommonResource/Sound/Common/MissionReceive.mp3"));
    Tell("LOBBY_G_BTN_GOLD");
}

}

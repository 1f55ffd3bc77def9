/*
 * Runs the settings page, whose content is either the settings view or a web page. `Create` builds
 * the tab bar and the settings view before it calls `SelectItem`, which uses both. A change of tab
 * first ends what the last tab may have started: the request for a login code, the delayed action
 * and the web page. `Update` returns to the settings when the web page has been closed from
 * elsewhere. The sound settings are driven by a table of `Control` rows: handlers change
 * `SoundSwitches`, and `UpdateControl` copies its state back to the screen.
 */
#include "lobby/pages/SystemView.h"

#include <map>

#include "app/device/AppCross.h"
#include "app/device/DeviceCross.h"
#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/names/LobbyLayerType.h"
#include "app/names/SharedNames.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/settings/UserPreferences.h"
#include "core/text/Format.h"
#include "core/text/PercentEncode.h"
#include "core/text/Unicode.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/system/Files.h"
#include "lobby/pages/LayerFacade.h"
#include "lobby/pages/MemberSite.h"
#include "lobby/pages/Questionnaire.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "net/records/UserRecords.h"
#include "ui/Sounds.h"
#include "ui/buttons/ExSlider.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/AnimationCreater.h"

namespace PvMobile {

using Velkor::PercentEncode;

// Ties a switch in `SoundSwitches` to the names of its nodes in the layout.
struct SystemView::Control {
    SoundSwitches::Kind kind;
    const char* button;
    const char* slider;  // null if the setting can only be on or off
};

namespace {

// Slider percentages are snapped to multiples of this.
constexpr int kVolumeStep = 10;
// The time that the questionnaire gets to load out of sight.
constexpr float kQuestionnaireDelay = 0.5f;
constexpr engine::Rgb kSliderOff{100, 100, 100};

// The keys under which `ConfigReader` has the addresses of the games' explanations
const std::map<int, const char*> kExplanations = {{Pv2::PlatformGame::Mahjong, "ExplainMJUrl"},
                                                  {Pv2::PlatformGame::BigTwo, "ExplainRuv2Url"}};

// The question before the player signs out, by login mode
const std::map<std::string, const char*> kLogoutQuestions = {{"FB", "將登出您的Facebook帳號？"}, {"YH", "將登出您的Yahoo帳號？"}};

std::string Config(const char* key) { return ConfigReader::Instance()->GetConfigData(key); }

}

// The client key has no parameter name and isn't passed on to the page.
SystemView* SystemView::create(std::shared_ptr<Pv2::IUserClient> userClient, Pv2::UserClientKey, bool layerFlag, engine::Slot onLeave,
                               int currentGameId, int initialTab) {
    return MakePage<SystemView>(std::move(userClient), layerFlag, std::move(onLeave), currentGameId, initialTab);
}

SystemView::SystemView(std::shared_ptr<Pv2::IUserClient> userClient, bool layerFlag, engine::Slot onLeave, int currentGameId,
                       int initialTab)
    : CommonLayer("SystemView", LOBBY_LAYER_SYSTEM),
      m_userClient(std::move(userClient)),
      m_layerFlag(layerFlag),
      m_onLeave(std::move(onLeave)),
      m_currentGameId(currentGameId),
      m_initialTab(initialTab) {}

// Closes the web page also when the layer goes away without `OnCloseClick`. The qualified name
// shows that no derived override can run here, because a destructor doesn't reach one.
SystemView::~SystemView() { SystemView::Destroy(); }

void SystemView::Create() {
    AddChild(engine::ColourLayer::Create({0, 0, 0, 75}), -1);
    CreateCommonTab(Tabs(), m_userClient, true, m_layerFlag, DisplayFix::Points(engine::Size{212, 36}), false);
    CreateSystemView();
    UpdateVersionInfo();
    SelectItem(m_initialTab);
    LoadingView::Instance()->UnLoading();
}

// May run twice, from `OnCloseClick` and then from the destructor. `Own::Close` resets its number,
// so the second call does nothing.
void SystemView::Destroy() { m_webPage.Close(); }

// Reacts once to a lost page, because `SelectItem` calls `m_webPage.Close`, and `IsGone` is false
// after that.
void SystemView::Update(float) {
    if (m_webPage.IsGone()) SelectItem(TAB_SETTINGS);  // something, such as the back key, has closed the web page: its tab is empty
}

void SystemView::OnCloseClick(engine::Object*) {
    if (!IsAtRest()) return;
    Destroy();
    GetContentNode()->StopAllActions();
    engine::Events::Send(LobbyEvent::kSwitchLayer, this);
    PlayClick();
}

// Tabs

bool SystemView::IsShowQustionItem() { return UserPreferences::Instance()->CheckShowQuestion() >= 1; }

// Entries carry their `Tab` id, so a tab that is left out doesn't shift the others: without
// explanations, the questionnaire still has id 3.
std::vector<CommonLayer::TabEntry> SystemView::Tabs() const {
    std::vector<TabEntry> tabs{{"設定", TAB_SETTINGS}};
    if (IsAppleTest()) return tabs;
    tabs.push_back({"問題回報", TAB_BUG_REPORT});
    if (kExplanations.contains(m_currentGameId)) tabs.push_back({"說明", TAB_EXPLAIN});
    if (IsShowQustionItem()) tabs.push_back({"填寫問卷", TAB_QUESTIONNAIRE});
    return tabs;
}

void SystemView::SelectItem(int tab) {
    GetTabBar()->SelectButton(tab);
    // An id outside 0 to 4 changes nothing but the tab bar. `TAB_EMPTY` passes this test and
    // leaves the content blank, because the settings are hidden and no branch below opens a page.
    if (tab < TAB_SETTINGS || tab > TAB_EMPTY) return;
    m_loginCode.End();
    // Closing the web page wouldn't be enough. If the player selects the questionnaire again,
    // `Await` gives `m_webPage` a new number, and a `Show` left over from the first time would
    // bring up the new page too early.
    GetContentNode()->StopAllActions();  // a questionnaire may be about to appear
    m_settingsView->SetVisible(tab == TAB_SETTINGS);
    m_webPage.Close();
    if (tab == TAB_BUG_REPORT) OpenBugReport();
    if (tab == TAB_EXPLAIN) OpenExplainView();
    if (tab != TAB_QUESTIONNAIRE) return;
    // The address is complete only when the code arrives. `Await` takes a page number now, so if
    // the page is cancelled meanwhile, `Update` notices it and selects the settings, which also
    // ends the request.
    m_webPage.Await();
    m_loginCode = LoginCode::Ask({this, &SystemView::OpenQuestionView});
}

void SystemView::OpenBugReport() {
    const DeviceCross& device = *DeviceCross::Instance();
    // The arguments must be in the order of the directives in the configured text. The nickname
    // and the device's texts are encoded, because a space or `&` in them would break the query.
    OpenWebPage(Velkor::FillText(Config("PresentUrl") + Config("BugReport"), m_userClient->GetAccountId(),
                                 PercentEncode(Velkor::NarrowString(m_userClient->GetNickname())), m_userClient->GetUserStatus().vipLevel,
                                 PercentEncode(device.GetModel()), PercentEncode(device.GetSystemVersion()),
                                 PercentEncode(device.GetVersion())));
}

void SystemView::OpenExplainView() {
    // `Tabs` offers this tab only for games in the map, but `initialTab` can select it for another
    // game. Then the address is empty.
    const auto key = kExplanations.find(m_currentGameId);
    OpenWebPage(key == kExplanations.end() ? "" : Config(key->second));
}

void SystemView::OpenQuestionView(const std::string& code) {
    // The number is now no longer less than today's day, so the lobby's red dot goes out.
    Questionnaire::NoteSeenToday();
    // Don't use `FillText`: `url` contains an encoded address, whose percent signs aren't directives.
    std::string url = Config("QuestionnaireShowURL") + Config("QuestionnaireID");
    // Just returning would leave an empty tab that still holds the number from `Await`.
    // `SelectItem` gives it up.
    if (!MayCarryLoginCode(url, "QuestionnaireShowURL")) return SelectItem(TAB_SETTINGS);
    // Only the first `%s` makes way for the code, and an address without one is opened as it is.
    if (const std::size_t place = url.find("%s"); place != std::string::npos) url.replace(place, 2, code);
    Velkor::Trace::WriteInfo("[問卷][OpenQuestionView] the page opens");
    m_webPage.Load(url);
    // If the page is closed during the delay, its number no longer matches the open one, and
    // `Own::Show` does nothing.
    const auto show = [this] { m_webPage.Show(GetTabBar()->GetHeight(), WebPage::kTabBarOverlap); };
    GetContentNode()->RunAction(engine::Sequence({engine::Delay(kQuestionnaireDelay), engine::Call({this, show})}));
}

// The settings

void SystemView::CreateSystemView() {
    // Static, because the handlers for clicks and sliders capture references to these rows and run
    // long after this method has returned.
    static constexpr Control kControls[] = {
        {SoundSwitches::Music, "Button_Music", "Music_Slider"},
        {SoundSwitches::Sound, "Button_Sound", "Sound_Slider"},
        {SoundSwitches::Shock, "Button_Shock", nullptr},
    };
    // Decides two things that belong together: which layout is loaded, and whether the loop below
    // sets up the shock row.
    const bool hasShock = SoundSwitches::OffersShock();
    m_settingsView =
        MossCreater::GetMossView(std::string("CommonResource/CommonUI/System/") + (hasShock ? "Setting.csb" : "Setting_NoShock.csb"));
    // An empty node stands in for a layout that can't be loaded, so that the steps below and
    // `SelectItem` need no test for null.
    if (!m_settingsView) m_settingsView = Node::Create();
    Node& content = *GetContentNode();
    content.SetPosition(engine::Screen::VisibleOrigin());
    m_settingsView->SetAnchor(ui::kCentre);
    m_settingsView->SetPosition(DisplayFix::Center(&content));
    content.AddChild(m_settingsView);
    m_view.Build(*m_settingsView, {});

    UserPreferences::Instance()->SetKeyAndValue("MusicSountInit", true);
    for (const Control& control : kControls) {
        if (hasShock || control.kind != SoundSwitches::Shock) InitControl(control);
    }
    m_view.Write("AccountText", UserPreferences::StoredAccountName());
    m_view.OnClick("LogoutBtn", {this, &SystemView::OnLogoutClick});
    // Leaves without the question that `OnLogoutClick` may ask.
    m_view.OnClick("UpdateBtn", {this, [this] {
                                     AppCross::Instance()->OpenURL(ConfigCross::ANDROID_IDENTIFIER);
                                     OnLeaveGameClick();
                                 }});
}

void SystemView::InitControl(const Control& control) {
    m_view.OnClick(control.button, {this, [this, &control] {
                                        SoundSwitches::Flip(control.kind);
                                        PlaySystemButtonSound();
                                        UpdateControl(control);
                                    }});
    // The name is tested first, because the shock row has none. Without a slider the button still
    // works.
    if (ExSlider* slider = control.slider ? ExSlider::GetView(m_settingsView, control.slider) : nullptr) {
        slider->SetSliced(true);
        slider->setScrollOver(true);
        slider->OnChange({this, [this, &control] { OnSliderChange(control); }});
        SoundSwitches::ApplyVolume(control.kind);
    }
    UpdateControl(control);
}

// Called after a change by the button or by the slider, so that both show the same state. For a
// row without a slider, only the check mark is updated.
void SystemView::UpdateControl(const Control& control) {
    const bool isOn = SoundSwitches::IsOn(control.kind);
    if (Node* check = m_view.Node(control.button).Child("Check")) check->SetVisible(isOn);
    if (!control.slider) return;
    auto& slider = m_view.Get<ExSlider>(control.slider);
    slider.SetPercent(SoundSwitches::GetVolume(control.kind));
    slider.SetColour(isOn ? ui::kWhite : kSliderOff);
}

void SystemView::OnSliderChange(const Control& control) {
    const bool wasOn = SoundSwitches::IsOn(control.kind);
    // Half a step is added so that the division below rounds to the nearest step: 47 becomes 52
    // and then 50, while 44 becomes 49 and then 40. For a setting that is off, nothing is added,
    // so 47 becomes 40. Even 100 stays 100, because 105 is cut back to it.
    const int percent = m_view.Get<ExSlider>(control.slider).Percent() + (wasOn ? kVolumeStep / 2 : 0);
    SoundSwitches::SetVolume(control.kind, percent / kVolumeStep * kVolumeStep);
    // Moving the slider of a setting that is off switches it on.
    if (!wasOn) SoundSwitches::Set(control.kind, true);
    UpdateControl(control);
}

void SystemView::UpdateVersionInfo() {
    for (const char* text : {"VersionTitle_Current", "Version_Current", "Version"}) m_view.Show(text, !IsAppleTest());
    // Only "0" means that there is a newer version. Other values, even an empty one, count as up
    // to date.
    const bool isNewest = Config("VersionUpToDate") != "0";
    m_view.Show("UpdateBtn", !isNewest && !IsAppleTest());
    m_view.Write("VersionTitle_Current", isNewest ? "已為最新版本：" : "最新版本：");
    // Shows the app's own version if it is the newest, otherwise the one stored under
    // `APP_VERSION_TAG`.
    m_view.Write("Version_Current", isNewest ? DeviceCross::Instance()->GetVersion()
                                             : UserPreferences::Instance()->GetKeyAndValue(EventTag("APP_VERSION_TAG")));
    const Node& title = m_view.Node("VersionTitle_Current");
    // The two titles differ in length, so the number can be placed behind the title only after its
    // text is written.
    m_view.Node("Version_Current").SetPosition(title.Position() + engine::Vec2{title.ContentSize().width, 0});
}

// Only the login modes in `kLogoutQuestions` get a question. The others leave at once.
void SystemView::OnLogoutClick() {
    PlaySystemButtonSound();
    const auto question = kLogoutQuestions.find(UserPreferences::Instance()->GetKeyAndValue("LoginMode"));
    if (question == kLogoutQuestions.end()) return OnLeaveGameClick();
    AskPlayer(question->second, {this, &SystemView::OnLeaveGameClick});
}

void SystemView::OnLeaveGameClick() {
    // Reset before the callback, so that the code that signs the player out already finds 0 here.
    UserApplication::sharedUserApplication()->m_gameId = 0;
    m_onLeave(this);
}

}

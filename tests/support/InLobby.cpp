/*
 * Drives the whole app like a player: signs in, opens pages, taps nodes and reads the screen.
 * Await runs frames until a condition holds. Require builds on it and turns a timeout into the
 * error from GiveUpOn, so the code after a Require can rely on its condition. The looking
 * functions walk the visible nodes of the running scene anew on each call, since any frame may
 * change the tree. The constructor sets up the clock, platform port and time before it launches
 * the app, and the destructor winds down the app and the shared objects before the members go.
 */
#include "tests/support/InLobby.h"

#include <cstdlib>
#include <filesystem>

#include "app/AppHooks.h"
#include "app/device/AppCross.h"
#include "app/gateway/ServerTime.h"
#include "app/names/LobbyEvents.h"
#include "client/Application.h"
#include "engine/script/ScriptEngine.h"
#include "engine/text/BitmapText.h"
#include "engine/text/Label.h"
#include "engine/widgets/BitmapTextWidget.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/EditBox.h"
#include "engine/widgets/TextWidget.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/stage/CommonStageMenuV2.h"
#include "lobby/stage/DailyCounts.h"
#include "lobby/stage/LobbyStage.h"
#include "login/LoginModel.h"
#include "login/LoginStage.h"
#include "models/PokerServiceManager.h"
#include "practice/Hub.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBox.h"
#include "ui/layers/SwitchLayer.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using engine::Node;

namespace {

constexpr float kFrame = 1.0f / 60;

// Returns what a node shows as text, or an empty string for a node of another type. Texts leaves
// those out.
std::string TextOf(const Node& node) {
    if (const auto* label = dynamic_cast<const engine::Label*>(&node)) return label->Text();
    if (const auto* digits = dynamic_cast<const engine::BitmapText*>(&node)) return digits->Text();
    if (const auto* text = dynamic_cast<const engine::TextWidget*>(&node)) return text->Text();
    if (const auto* digits = dynamic_cast<const engine::BitmapTextWidget*>(&node)) return digits->Text();
    if (const auto* button = dynamic_cast<const engine::Button*>(&node)) return button->Title();
    return {};
}

// Lists a parent before its children. A hidden node is skipped together with all that is below it,
// even if its children are marked visible. The given parent itself is neither checked nor listed.
void AddVisible(const Node& parent, std::vector<Node*>& nodes) {
    for (const auto& child : parent.Children()) {
        if (!child->IsVisible()) continue;
        nodes.push_back(child);
        AddVisible(*child, nodes);
    }
}

bool IsLoading() { return LoadingView::Instance()->getIsLoading(); }

}

// Members are built in the order of their declaration, so the host answers before the engine
// starts, and m_lockStep exists by the time the body sets the frame hook.
InLobby::InLobby(const InLobbyOptions& options)
    : app(options.faster ? Headless::Running : Headless::Driven), web({.changes = options.changes}), m_options(options) {
    if (options.faster) Velkor::TickClock::RunFaster(options.faster);
    // Only a clock that stands still between frames can wait for the platform without losing time.
    // With a running clock, Headless sleeps after each frame instead.
    if (!options.faster) app.afterFrame = [this] { AwaitPlatform(); };
    if (options.allGames) m_packages.emplace();
    if (options.checksArt) m_nothingMissing.emplace();
    // This replaces the answer for cached files that the constructor of HostAnswers has
    // registered, so it has to come after it.
    HostAnswers::KeepCache();
    // The app must know the port before OnLaunch, as each InLobby has a platform of its own.
    LoginModel::s_port = platform.Port("account");
    GetAppState().hasNetwork = true;
    // Tell the app the platform's time. Otherwise it would use the phone's own time until the platform's first answer. In the tests, that
    // is far from the platform's.
    ServerTime::Instance()->SetTime(platform.Now());
    m_application = MakeApplication();
    m_application->OnLaunch();
    Require("the login stage", [this] { return CanSignIn(); });
    if (!options.user.empty()) SignIn(options.user);
}

// The order matters: a running game stage ends while the application still exists. CrossGame, the
// service manager and the user client are shared and outlive this object, so they are reset here,
// or the next InLobby would start with their old state. The engine and the platform are members
// and are still there during all this.
InLobby::~InLobby() {
    if (auto* stage = dynamic_cast<GameStage*>(engine::Loop::RunningScene())) stage->StageEnd();
    m_application.reset();
    CrossGame::Instance()->Clear();
    Pv2::PokerServiceManager::Instance()->Stop();
    user.ResetUserClient();
}

// Going somewhere

void InLobby::TypeLogin(const std::string& name) {
    std::string password, code;
    std::uint32_t accountId = 0;
    // Copies the values out inside the call, so that no reference into the hub is used after it.
    platform.Run([&](practice::Hub& hub) {
        password = hub.GetPlayer(name).account.password;
        accountId = hub.GetPlayer(name).account.id;
        code = hub.world.verifyCode;
    });
    // Counts a visit in advance, so that the coming one isn't the day's first and the lobby
    // doesn't open with the news.
    if (!m_options.firstOfDay) DailyCounts::CountLobbyEntry(static_cast<std::int32_t>(accountId));

    Require("the login stage", [this] { return CanSignIn(); });
    if (!Find("accountPage")) Tap("toAccount");
    Require("the login's fields", [&] { return Find("accountPage"); });
    const auto fields = All<engine::EditBox>(Find("accountPage"));
    fields.at(0)->SetText(name);
    fields.at(1)->SetText(password);
    if (fields.size() > 2) fields[2]->SetText(code);  // this field only shows after three refused logins
    Tap("login");
}

void InLobby::SignIn(const std::string& name) {
    TypeLogin(name);
    // CanAct comes first because it implies that there is a menu to ask. On the day's first visit
    // the news may keep the menu busy, so there only the page has to be at rest.
    Require("the lobby", [&] { return CanAct() && (m_options.firstOfDay || Menu()->IsFree()); });
}

void InLobby::SignOut() {
    engine::Events::Send(LobbyEvent::kLogout);
    Require("the login stage", [&] {
        // The condition also acts: a box that comes up during the logout would block the way to
        // the login stage, so it is answered with OK.
        if (HasBox()) AnswerBox();
        return CanSignIn();
    });
}

void InLobby::Open(LOBBY_LAYER_TYPE type, int tab) {
    Require("a page at rest", [&] { return CanAct(); });
    // Cross games are opened by their client id, not by their page type, and then `tab` has no
    // effect.
    if (const CrossGame& games = *CrossGame::Instance(); games.ContainsLayerType(type))
        engine::Events::Send(LobbyEvent::kCreateCrossGame, games.GetGameClientId(type));
    else
        engine::Events::Send(LobbyEvent::kButton, type, tab);
    Require(Translate(type), [&] { return PageType() == type && CanAct(); });
}

bool InLobby::AwaitPage(LOBBY_LAYER_TYPE type) {
    return Await([&] { return PageType() == type && CanAct(); });
}

// Page is null outside the lobby and until the menu is ready, so this is also false there.
bool InLobby::CanAct() const { return Page() && Page()->IsAtRest() && !IsLoading(); }

// Acting

void InLobby::Tap(const std::string& nodeName) {
    Require("a node " + nodeName, [&] { return Find(nodeName); });
    // No frame runs between the moment the condition holds and this second search, so it finds the
    // same node.
    Tap(*Find(nodeName));
}

void InLobby::TapText(const std::string& part) {
    Require("a text " + part, [&] { return Shows(part); });
    Tap(*FindText(part));
}

void InLobby::Back() {
    AppCross::Instance()->ClickBackBtn();
    Run(100ms);
}

std::string InLobby::AnswerBox(bool ok) {
    Require("a message box", [&] { return HasBox() && !IsLoading(); });
    // The player reads the text. An immediate tap could form a double tap with the one before it.
    Run(500ms);
    if (!HasBox()) return {};  // the box was already closing
    const MsgBox* box = All<MsgBox>().at(0);
    std::string text;
    for (const std::string& line : Texts(box)) text += line;
    // A box without a cancel button gets OK even if `ok` is false. The text is collected before
    // this tap, since the tap may close the box.
    Tap(ok || !Find("boxCancel") ? "boxOk" : "boxCancel");
    return text;
}

// Waiting

void InLobby::Run(Seconds time) {
    for (float passed = 0; passed < time.count(); passed += kFrame) app.Step();
}

void InLobby::GoAway(Seconds time) {
    engine::Loop::EnterBackground();
    m_application->OnBackground();
    // Steps of one second, rounded up: 2.5 s away takes three steps. The frame hook still runs
    // after each, so with a frame-driven clock the link is kept up during the absence.
    for (float passed = 0; passed < time.count(); ++passed) app.Step(1);  // in the background, this doesn't run a whole frame
    engine::Loop::EnterForeground();
    m_application->OnForeground();
}

// Checks before the first frame, so a condition that already holds costs no time. Only the frames
// run here count towards `longest`; 60 s is about 3600 frames. Frames that the condition runs
// itself, as in SignOut, come on top.
bool InLobby::Await(const std::function<bool()>& condition, Seconds longest) {
    for (float passed = 0; !condition(); passed += kFrame) {
        if (passed > longest.count()) return false;
        app.Step();
    }
    return true;
}

bool InLobby::AwaitText(const std::string& part, Seconds longest) {
    return Await([&] { return Shows(part); }, longest);
}

void InLobby::Require(const std::string& what, const std::function<bool()>& condition) {
    if (!Await(condition)) GiveUpOn(what);
}

void InLobby::GiveUpOn(const std::string& what) {
    const auto* test = testing::UnitTest::GetInstance()->current_test_info();  // null in a measurement
    std::string picture = test ? std::string(test->test_suite_name()) + "." + test->name() : "measurement";
    // Names of parameterized tests contain slashes, which would point to folders that Picture
    // doesn't create. "All/Lobby.Opens/2" becomes "All-Lobby.Opens-2".
    std::ranges::replace(picture, '/', '-');
    Picture(picture + " waits");
    std::string message = "waited in vain for " + what + "; the screen says:";
    for (const std::string& text : Texts()) message += " [" + text + "]";
    throw std::runtime_error(message);
}

// Looking

std::vector<Node*> InLobby::Nodes(const Node* below) const {
    std::vector<Node*> nodes;
    AddVisible(below ? *below : *engine::Loop::RunningScene(), nodes);
    return nodes;
}

Node* InLobby::Find(const std::string& nodeName) const {
    const std::vector<Node*> nodes = Nodes();
    // Searches from the end of the list, where the frontmost nodes are. A child is therefore found
    // before its parent if both have the name.
    const auto found = std::find_if(nodes.rbegin(), nodes.rend(), [&](const Node* node) { return node->Name() == nodeName; });
    return found == nodes.rend() ? nullptr : *found;
}

Node* InLobby::FindText(const std::string& part) const {
    const std::vector<Node*> nodes = Nodes();
    const auto found =
        std::find_if(nodes.rbegin(), nodes.rend(), [&](const Node* node) { return TextOf(*node).find(part) != std::string::npos; });
    return found == nodes.rend() ? nullptr : *found;
}

std::vector<std::string> InLobby::Texts(const Node* below) const {
    std::vector<std::string> texts;
    for (const Node* node : Nodes(below)) {
        if (std::string text = TextOf(*node); !text.empty()) texts.push_back(std::move(text));
    }
    return texts;
}

bool InLobby::CanSignIn() const {
    const auto* login = dynamic_cast<LoginStage*>(engine::Loop::RunningScene());
    if (!login || IsLoading()) return false;
    const auto state = login->GetState();
    // The stage stays in LOGGING_IN if the player closes the nickname form without choosing a name.
    return state == LoginStage::LOGIN_STAGE_STATE_IDLE || state == LoginStage::LOGIN_STAGE_STATE_LOGGING_IN;
}

// A hidden box doesn't count, since All lists only visible nodes.
bool InLobby::HasBox() const { return !All<MsgBox>().empty(); }

void InLobby::Picture(const std::string& name) {
    const char* folder = std::getenv("SORVANTA_PICTURES");
    if (!folder) return;
    std::filesystem::create_directories(folder);
    app.Snapshot(std::string(folder) + "/" + name + ".png");
}

void InLobby::Forget() {
    host.TakeCalls();
    platform.TakeHeard();
    // The first pass runs the finalizers, which keep their objects alive until then. The second
    // one frees those objects.
    engine::ScriptEngine::RunText("collectgarbage() collectgarbage()", "collect");
}

// Each of these four builds on the one before and passes on its null, so they can be called at any
// stage. PageType then gives LOBBY_LAYER_NONE.
LobbyStage* InLobby::Stage() const { return dynamic_cast<LobbyStage*>(engine::Loop::RunningScene()); }
CommonStageMenuV2* InLobby::Menu() const { return Stage() ? Stage()->GetMenu() : nullptr; }
SwitchLayer* InLobby::Page() const { return Menu() ? Menu()->GetCurrentLayer() : nullptr; }
LOBBY_LAYER_TYPE InLobby::PageType() const { return Menu() ? Menu()->GetCurrentType() : LOBBY_LAYER_NONE; }

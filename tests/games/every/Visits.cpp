#include "tests/games/every/Visits.h"

#include "app/text/MultiLanguage.h"
#include "core/text/TypeName.h"
#include "engine/system/NoticeBox.h"
#include "engine/widgets/MenuItem.h"
#include "lobby/stage/CommonStageMenuV2.h"
#include "login/LoginStage.h"
#include "net/link/LinkCommands.h"
#include "practice/Hub.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBox.h"

using namespace PvMobile;
using namespace std::chrono_literals;

namespace {

// Seconds on the app's clock
constexpr float kFrame = 0.1f, kPass = 0.5f;
constexpr float kLongestLoading = 40;  // the table and then the room may each take 15 s to answer
constexpr float kLongestQuiet = 90, kLongestGame = 1800, kLongestWayHome = 120;

bool IsLoading() { return LoadingView::Instance()->getIsLoading(); }
LoginStage* LoginScreen() { return dynamic_cast<LoginStage*>(engine::Loop::RunningScene()); }  // null at another stage

std::string World(const GameRow& row) {
    const std::string seed = R"("seed": 7})";
    return row.changes.empty() ? "{" + seed : row.changes.substr(0, row.changes.rfind('}')) + ", " + seed;
}

std::runtime_error Failure(const std::string& what, InLobby& player) {
    player.Picture("every game failed");
    std::string message = what + "; the screen says:";
    for (const std::string& text : player.Texts()) message += " [" + text + "]";
    return std::runtime_error(message);
}

}

Visits::Visits(const GameRow& row) : player({.changes = World(row)}), m_row(row) {
    player.app.afterFrame = [this, awaitPlatform = player.app.afterFrame] {
        awaitPlatform();
        NoteCommands();
        m_witness.Look();
    };
}

void Visits::Enter() {
    player.platform.TakeHeard();
    m_commands.clear();
    m_wasJoined = m_isOver = false;
    m_quietFor = 0;
    m_row.enter(player);
}

bool Visits::PlayUntil(const std::function<bool()>& condition) {
    for (float passed = 0; !condition(); passed += kPass) {
        if (passed > kLongestGame) throw Failure("the game doesn't end", player);
        m_wasJoined = m_wasJoined || IsJoined();
        if (m_isOver || (m_wasJoined && !IsJoined()) || m_quietFor > kLongestQuiet) return false;
        Pass();
        m_isOver = IsJoined() && !IsLoading() && m_row.move(player);
    }
    return true;
}

void Visits::PlayWholeGame() {
    Enter();
    if (!PlayUntil([this] { return m_isOver; })) throw Failure("the game stops before its end", player);
    m_row.leave(player);
    for (float passed = 0; IsJoined(); passed += kPass) {
        if (passed > kLongestWayHome) throw Failure("the player can't leave the room", player);
        Pass();
    }
    GoHome();
}

void Visits::GoHome() {
    for (float passed = 0; passed < kLongestWayHome; passed += 2 * kPass) {
        Pass();
        Pass();
        const LoginStage* login = LoginScreen();
        if (IsLoading() || CloseNotice()) continue;
        if (player.HasBox())
            AnswerBox();
        else if (login && TapAny(player, {"close", "Button_3"}))
            continue;  // this was a form that covers the login fields, or the choice between two guest accounts
        else if (player.CanSignIn())
            SignIn();
        else if (player.Stage() && !player.user.GetUserClient()->IsConnected())
            continue;  // the lobby is about to end
        else if (IsMainPageAlive())
            return ExpectNoSeat();
        else if (std::ranges::any_of(GameRow::All(), [this](const GameRow& row) { return row.breakOff && row.breakOff(player); }))
            continue;
        else if (const engine::Node* panel = player.Find("WaitJoinLayer");
                 panel && static_cast<int>(passed) % 2 && TapAny(player, {"cancel"}))
            continue;  // the next turn tries the back key
        else if (!login)
            player.Back();
    }
    throw Failure("the player doesn't get back to the main page", player);
}

bool Visits::CloseNotice() { return engine::NoticeBox::Close(); }

void Visits::SignIn() {
    try {
        player.TypeLogin("ana");
    } catch (const std::runtime_error&) {
        if (!player.HasBox()) throw;  // a message box means that the last login has just been refused
    }
    player.Await([this] { return player.HasBox() || (player.Menu() && player.Menu()->IsFree()); });
}

void Visits::AnswerBox() {
    const auto buttons = player.All<engine::MenuItem>(player.All<MsgBox>().front());
    const bool asksToSignOut = player.Find("bottom13") && player.Shows(MultiLanguage::SystemInfoString("STRING_GAME_EXIT"));
    // Don't wait before this tap: if a table opens, it may close the message box.
    player.Tap(asksToSignOut ? *buttons.back() : *buttons.front());
}

/// Checks that the main page reacts: a button of its lower bar must open the settings, and the back key must close them.
bool Visits::IsMainPageAlive() {
    const engine::Node* const settings = player.Find("bottom13");
    if (!settings) return false;
    player.Tap(*settings);
    const auto shows = [this](const char* name) {
        for (int turn = 0; turn < 4 && !player.Find(name); ++turn) Pass();
        return player.Find(name) != nullptr;
    };
    if (!shows("LogoutBtn")) return false;
    Pass();
    player.Back();
    return shows("bottom13") && !player.Find("LogoutBtn");
}

void Visits::ExpectNoSeat() {
    const auto isFree = [this] {
        bool hasSeat = false;
        player.platform.Run([&](practice::Hub& hub) {
            hasSeat = std::ranges::any_of(hub.GetPlayer("ana").Seats(),
                                          [this](const auto& seat) { return seat->IsHere() && !m_witness.HasAskedToLeave(seat->index); });
        });
        for (int id = 0; id < static_cast<int>(GameClient::None); ++id) hasSeat = hasSeat || player.user.IsJoined(GameClientId{id});
        return !hasSeat;
    };
    for (float passed = 0; !isFree(); passed += kPass) {
        if (passed > kLongestLoading) throw Failure("the player is back on the main page, but still has a seat in a room", player);
        Pass();
    }
    // If a request to leave was lost, the room still has the player. Remove them now.
    player.platform.Run([](practice::Hub& hub) {
        practice::Player& ana = hub.GetPlayer("ana");
        if (std::ranges::any_of(ana.Seats(), [](const auto& seat) { return seat->IsHere(); })) ana.LeaveAll();
    });
}

void Visits::Pass() {
    m_quietFor += kPass;
    for (float passed = 0; passed < kPass - kFrame / 2; passed += kFrame) player.app.Step(kFrame);
    NoteNodes();
    // The loading view may stay longer at the login stage: during a social login, the player may be typing in another window.
    m_loadingFor = IsLoading() && !LoginScreen() ? m_loadingFor + kPass : 0;
    if (m_loadingFor > kLongestLoading) throw Failure("the loading view stays for too long", player);
    if (const std::string complaint = m_witness.TakeComplaint(); !complaint.empty()) throw std::runtime_error(complaint);
}

void Visits::NoteCommands() {
    for (const practice::Heard& heard : player.platform.TakeHeard()) {
        m_witness.Hear(heard);
        if (heard.server != "base") continue;
        const int type = heard.message.type;
        if (heard.way == practice::Heard::Received) {
            ++m_asked[type];
            if (type == Pv2::U2B_GAME_COMMAND) m_quietFor = 0;
        } else if (type == Pv2::B2U_GAME_COMMAND) {
            const int command = heard.message.content.at(sizeof(std::uint32_t));  // the number follows the game's index
            if (std::ranges::count(m_commands, command) == 0) m_commands.push_back(command);
        }
    }
}

void Visits::NoteNodes() {
    for (engine::Node* node : player.Nodes()) m_nodes[node] = node;
}

std::map<std::string, int> Visits::LivingNodes() {
    std::erase_if(m_nodes, [](const auto& entry) { return !entry.second.Get(); });
    std::map<std::string, int> counts;
    for (const auto& [node, weak] : m_nodes) ++counts[Velkor::TypeName(typeid(*node)) + " " + node->Name()];
    return counts;
}

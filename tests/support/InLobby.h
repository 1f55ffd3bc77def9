#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/gateway/UserApplication.h"
#include "app/names/LobbyLayerType.h"
#include "tests/support/Headless.h"
#include "tests/support/HostAnswers.h"
#include "tests/support/LockStep.h"
#include "tests/support/NothingMissing.h"
#include "tests/support/PracticeWeb.h"
#include "tests/support/Resources.h"

namespace PvMobile {
class CommonStageMenuV2;
class LobbyStage;
class SwitchLayer;
}

struct InLobbyOptions {
    std::string user = "ana";  // the account that signs in; if empty, the app stays at the login stage
    std::string changes = {};  // changes to the practice platform's world, as JSON
    bool allGames = true;      // false: only those listed in the folder `resources`; others are downloaded if `LUA_DYNAMIC_LOADING` is 1
    bool firstOfDay = false;   // true: the day's first visit, on which the lobby shows the news first
    bool checksArt = true;     // the test fails if a picture, sound, node or text key is missing
    // How many times faster than real time the clock runs. 0 means that it moves only with the frames. The platform uses the same clock.
    std::uint32_t faster = 0;
};

/// The whole app as the host starts it, but without a window, with a practice platform of its own. The player has signed in at the login
/// stage, and sees the lobby's main page. The functions for acting, waiting and looking also work at a table.
///     InLobby player({.user = "bob"});
///     player.Open(LOBBY_LAYER_SYSTEM);
///     player.Tap("Button_Music");
///     EXPECT_TRUE(player.AwaitText("已為最新版本"));
///     player.Picture("settings");
/// All durations are on the app's clock. Except for `Await…`, functions that wait too long throw an error that names the texts on the
/// screen, and save a `Picture`.
/// The app's trace is printed to the error output. Unless `changes` sets the platform's seed, the platform prints a random one there, and
/// SORVANTA_SEED=N repeats the same cards and prizes.
class InLobby {
public:
    using Seconds = std::chrono::duration<float>;

    explicit InLobby(const InLobbyOptions& options = {});
    ~InLobby();

    // Functions for going to a page or stage. Except for `TypeLogin`, they wait until the player can act again.
    void SignIn(const std::string& name);                     // starts at the login stage
    void TypeLogin(const std::string& name);                  // like `SignIn`, but doesn't wait for the lobby
    void SignOut();                                           // waits for the login stage
    void Open(PvMobile::LOBBY_LAYER_TYPE type, int tab = 0);  // opens the page as its button or cell does
    bool AwaitPage(PvMobile::LOBBY_LAYER_TYPE type);          // returns false if the page doesn't open in time

    // Functions for the player's actions. A tap waits until there is something to tap, takes the frontmost one, and goes through the touch
    // system.
    void Tap(const std::string& nodeName);
    void TapText(const std::string& part);
    void Tap(const engine::Node& node) { app.Tap(node); }
    void Back();                            // presses the back key
    std::string AnswerBox(bool ok = true);  // waits for a message box, presses a button, and returns the text

    // Functions for waiting
    void Run(Seconds time);
    bool Await(const std::function<bool()>& condition, Seconds longest = std::chrono::seconds(60));
    bool AwaitText(const std::string& part, Seconds longest = std::chrono::seconds(60));
    void GoAway(Seconds time);  // switches to another app for this time
    // Waits until the app and the platform have received everything that was sent. If the clock moves only with the frames, this happens
    // after every frame.
    void AwaitPlatform() { m_lockStep.CatchUp(); }

    // Functions for looking at the screen. Only what is visible counts, though something may cover it. If `below` itself is hidden, its
    // content still counts.
    engine::Node* Find(const std::string& nodeName) const;  // null if no such node is visible
    engine::Node* FindText(const std::string& part) const;
    bool Shows(const std::string& part) const { return FindText(part); }
    std::vector<std::string> Texts(const engine::Node* below = nullptr) const;
    std::vector<engine::Node*> Nodes(const engine::Node* below = nullptr) const;  // parents first, siblings from back to front
    template <class T>
    std::vector<T*> All(const engine::Node* below = nullptr) const {
        std::vector<T*> found;
        for (engine::Node* node : Nodes(below)) {
            if (auto* wanted = dynamic_cast<T*>(node)) found.push_back(wanted);
        }
        return found;
    }
    bool HasBox() const;
    bool CanSignIn() const;  // true if the login stage is running and not busy
    /// Saves the screen as NAME.png in the folder that the environment variable SORVANTA_PICTURES names. Does nothing without that
    /// variable.
    void Picture(const std::string& name);

    // Frees recorded calls and commands, and the scripts' garbage. Call it before you measure memory.
    void Forget();

    PvMobile::LobbyStage* Stage() const;        // null unless the lobby stage is running
    PvMobile::CommonStageMenuV2* Menu() const;  // null unless the lobby stage is running and ready
    PvMobile::SwitchLayer* Page() const;
    PvMobile::LOBBY_LAYER_TYPE PageType() const;
    std::uint32_t Money() const { return user.GetMoney(); }

    HostAnswers host;
    Headless app;
    Resources resources;
    PracticeWeb web;
    practice::Platform& platform = web.platform;
    PvMobile::UserApplication& user = *PvMobile::UserApplication::sharedUserApplication();

protected:
    // Throws an error that names the texts on the screen, and saves a `Picture`.
    [[noreturn]] void GiveUpOn(const std::string& what);

private:
    void Require(const std::string& what, const std::function<bool()>& condition);
    bool CanAct() const;

    const InLobbyOptions m_options;
    LockStep m_lockStep{platform};
    std::optional<PracticePackages> m_packages;
    std::optional<NothingMissing> m_nothingMissing;
    std::unique_ptr<engine::Application> m_application;
};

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
    std::string user = "ana";  // empty: the app stands at the login stage
    std::string changes = {};  // to the shipped world, as JSON
    bool allGames = true;      // off: only those of the packaged catalogue
    bool firstOfDay = false;   // the lobby begins with the news
    bool checksArt = true;     // a picture, sound, node or text key that is missing fails the test
    std::uint32_t faster = 0;  // than real time; 0: the clock, the platform's too, moves only with the frames
};

/// The whole app as the host starts it, without a window, against a practice platform of its own. The player has signed in at the
/// login stage and stands on the main page. It goes with him into a play and back.
///     InLobby player({.user = "bob"});
///     player.Open(LOBBY_LAYER_SYSTEM);
///     player.Tap("Button_Music");
///     EXPECT_TRUE(player.AwaitText("已為最新版本"));
///     player.Picture("settings");
/// Its times are the app's. What a step needs and doesn't get throws, with the texts that are on the screen, and leaves a `Picture`.
/// The app's trace goes to the error output. So does the platform's seed: SORVANTA_SEED=N gives it the same cards and prizes again.
class InLobby {
public:
    using Seconds = std::chrono::duration<float>;

    explicit InLobby(const InLobbyOptions& options = {});
    ~InLobby();

    // Going somewhere. These wait until the player can act again.
    void SignIn(const std::string& name);                     // from the login stage
    void TypeLogin(const std::string& name);                  // the same without waiting for the lobby
    void SignOut();                                           // to the login stage
    void Open(PvMobile::LOBBY_LAYER_TYPE type, int tab = 0);  // as its button or cell does; it must open
    bool AwaitPage(PvMobile::LOBBY_LAYER_TYPE type);          // it is at rest, and no loading view covers it

    // Acting. A tap waits until there is something to tap, takes the frontmost one, and goes through the touch system.
    void Tap(const std::string& nodeName);
    void TapText(const std::string& part);
    void Tap(const engine::Node& node) { app.Tap(node); }
    void Back();                            // the back key
    std::string AnswerBox(bool ok = true);  // waits for a message box, presses a button, and gives its text

    // Waiting
    void Run(Seconds time);
    bool Await(const std::function<bool()>& condition, Seconds longest = std::chrono::seconds(60));
    bool AwaitText(const std::string& part, Seconds longest = std::chrono::seconds(60));
    void GoAway(Seconds time);                      // into another app, and back
    void AwaitPlatform() { m_lockStep.CatchUp(); }  // as after every frame of a driven clock

    // Looking. Only what is visible counts, though something may cover it.
    engine::Node* Find(const std::string& nodeName) const;  // null: there is none
    engine::Node* FindText(const std::string& part) const;
    bool Shows(const std::string& part) const { return FindText(part); }
    std::vector<std::string> Texts(const engine::Node* below = nullptr) const;
    std::vector<engine::Node*> Nodes(const engine::Node* below = nullptr) const;  // from back to front
    template <class T>
    std::vector<T*> All(const engine::Node* below = nullptr) const {
        std::vector<T*> found;
        for (engine::Node* node : Nodes(below)) {
            if (auto* wanted = dynamic_cast<T*>(node)) found.push_back(wanted);
        }
        return found;
    }
    bool HasBox() const;
    bool CanSignIn() const;  // at the login stage
    /// NAME.png in the folder that the variable SORVANTA_PICTURES names; without it, nothing.
    void Picture(const std::string& name);

    void Forget();  // what host and platform have written down, and the scripts' garbage: before memory is counted

    PvMobile::LobbyStage* Stage() const;        // null at another stage
    PvMobile::CommonStageMenuV2* Menu() const;  // null, too, until the lobby is ready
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
    [[noreturn]] void GiveUpOn(const std::string& what);  // with a picture and the texts of the screen

private:
    void Require(const std::string& what, const std::function<bool()>& condition);
    bool CanAct() const;

    const InLobbyOptions m_options;
    LockStep m_lockStep{platform};
    std::optional<PracticePackages> m_packages;
    std::optional<NothingMissing> m_nothingMissing;
    std::unique_ptr<engine::Application> m_application;
};

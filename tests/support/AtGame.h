#pragma once
#include "lobby/hosted/CrossGame.h"
#include "practice/wire/Message.h"
#include "tests/support/InLobby.h"

namespace PvMobile {
class CommonThemeCell;
}

/// Base of the games' fixtures. `Until…` and `Pass` run longer frames than a phone does, so that a round passes quickly.
class AtGame : public InLobby {
public:
    explicit AtGame(const InLobbyOptions& options, float frame = 0.1f, int framesInTick = 1);
    virtual ~AtGame() = default;

    // `Until…` run frames until the condition is true. If that takes too long, they throw, and name the texts on the screen.
    void Until(const std::string& what, const std::function<bool()>& condition, Seconds longest = std::chrono::minutes(2));
    void UntilShown(const std::string& nodeName, Seconds longest = std::chrono::minutes(2));
    void Pass(Seconds time);

    void SendFromRoom(const practice::Message& command);  // sends "ana" a command, as the server of the game would
    /// Returns the commands that the app has sent to the game since the last call.
    std::vector<practice::Message> TakeRequests();
    static bool IsLoading();
    template <class Manager>
    static Manager& ManagerOf(PvMobile::GameClientId client) {
        return dynamic_cast<Manager&>(*PvMobile::CrossGame::Instance()->GetCommandMgr(client));
    }

    /// Returns a room's cell in the room list. `base` is the stake; 0 means any. Throws if there is no such cell.
    PvMobile::CommonThemeCell& Cell(const std::string& room, int base = 0);

    std::function<void()> onTick;  // called after the frames of each `Tick`

protected:
    virtual void Tick();
    float TickSeconds() const { return m_frame * static_cast<float>(m_framesInTick); }

private:
    const float m_frame;
    const int m_framesInTick;
};

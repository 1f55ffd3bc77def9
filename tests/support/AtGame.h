#pragma once
#include "lobby/hosted/CrossGame.h"
#include "practice/wire/Message.h"
#include "tests/support/InLobby.h"

namespace PvMobile {
class CommonThemeCell;
}

/// What every game's fixture stands on: a player who waits in long frames, so that a round passes quickly.
class AtGame : public InLobby {
public:
    explicit AtGame(const InLobbyOptions& options, float frame = 0.1f, int framesInTick = 1);
    virtual ~AtGame() = default;

    // What he waits for in vain throws, with the texts that are on the screen.
    void Until(const std::string& what, const std::function<bool()>& condition, Seconds longest = std::chrono::minutes(2));
    void UntilShown(const std::string& nodeName, Seconds longest = std::chrono::minutes(2));
    void Pass(Seconds time);

    void SendFromRoom(const practice::Message& command);  // to "ana", as if her dealer had
    /// The commands for the game that the platform has heard since the last call.
    std::vector<practice::Message> TakeRequests();
    static bool IsLoading();
    template <class Manager>
    static Manager& ManagerOf(PvMobile::GameClientId client) {
        return dynamic_cast<Manager&>(*PvMobile::CrossGame::Instance()->GetCommandMgr(client));
    }

    /// In a list of rooms; base 0 is any. Throws when there is none.
    PvMobile::CommonThemeCell& Cell(const std::string& room, int base = 0);

    std::function<void()> onTick;

protected:
    virtual void Tick();
    float TickSeconds() const { return m_frame * static_cast<float>(m_framesInTick); }

private:
    const float m_frame;
    const int m_framesInTick;
};

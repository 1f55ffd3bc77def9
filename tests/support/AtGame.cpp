/*
 * Advances the app in fixed steps of simulated time until a test's condition holds, and exchanges
 * game commands with the practice platform. The waiting methods all go through the virtual Tick,
 * so an override or `onTick` takes part in each wait.
 */
#include "tests/support/AtGame.h"

#include "lobby/rooms/CommonThemeCell.h"
#include "net/link/LinkCommands.h"
#include "practice/Hub.h"
#include "ui/layers/LoadingView.h"

AtGame::AtGame(const InLobbyOptions& options, float frame, int framesInTick)
    : InLobby(options), m_frame(frame), m_framesInTick(framesInTick) {}

void AtGame::Tick() {
    for (int frame = 0; frame < m_framesInTick; ++frame) app.Step(m_frame);
    if (onTick) onTick();
}

void AtGame::Until(const std::string& what, const std::function<bool()>& condition, Seconds longest) {
    // The condition comes first, so one that already holds costs no frames.
    for (float passed = 0; !condition(); passed += TickSeconds()) {
        if (passed > longest.count()) GiveUpOn(what);
        Tick();
    }
}

void AtGame::UntilShown(const std::string& nodeName, Seconds longest) {
    const auto isShown = [&] { return Find(nodeName) != nullptr; };
    Until(nodeName, isShown, longest);
}

void AtGame::Pass(Seconds time) {
    // The quarter tick absorbs rounding errors: with ticks of 0.1, one second gives ten ticks,
    // even if the subtractions leave a tiny rest.
    for (float left = time.count(); left > TickSeconds() / 4; left -= TickSeconds()) Tick();
}

void AtGame::SendFromRoom(const practice::Message& command) {
    platform.Run([&](practice::Hub& hub) { hub.GetPlayer("ana").Seats().at(0)->Send(command); });
}

std::vector<practice::Message> AtGame::TakeRequests() {
    std::vector<practice::Message> requests;
    for (const practice::Heard& heard : platform.TakeHeard()) {
        if (heard.way != practice::Heard::Received || heard.server != "base" || heard.message.type != Pv2::U2B_GAME_COMMAND) continue;
        Velkor::MemoryReader reader = heard.message.Read();
        // The game's own message is nested behind this number, so it must be read off first.
        reader.ReadUint32();  // the game's index
        requests.push_back(reader.ReadObject<practice::Message>());
    }
    return requests;
}

bool AtGame::IsLoading() { return PvMobile::LoadingView::Instance()->getIsLoading(); }

PvMobile::CommonThemeCell& AtGame::Cell(const std::string& room, int base) {
    for (auto* const cell : All<PvMobile::CommonThemeCell>()) {
        const auto data = cell->getThemeData();
        // With base 0, the first cell of the room wins, whatever its stake.
        if (data.themeInfo.themeName == room && (base == 0 || data.score == base)) return *cell;
    }
    throw std::runtime_error("no cell of " + room);
}

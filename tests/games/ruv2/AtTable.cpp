/*
 * Collects what the app has sent to the platform, using a marker command to know when the list is
 * complete.
 */
#include "tests/games/ruv2/AtTable.h"

#include <gtest/gtest.h>

namespace Ruv2 {

std::vector<std::string> AtTable::Sent() {
    // When this command arrives, the platform has received all commands that were sent before it.
    constexpr std::uint8_t kMark = 255;
    Manager().SendCommand(Pv2::Command(kMark));
    std::vector<std::string> requests;
    for (const auto end = std::chrono::steady_clock::now() + 20s; std::chrono::steady_clock::now() < end;
         std::this_thread::sleep_for(1ms)) {
        for (const practice::Message& request : TakeRequests()) {
            if (request.type == kMark) return requests;
            std::string& text = requests.emplace_back(std::to_string(request.type));
            // A play is listed with its cards, any other request by its number alone. The loop
            // gives up after 20 seconds without the marker.
            if (request.type != U2G_DISCARD) continue;
            for (const Ruv2Card card : request.Read().ReadObject<PokerHand>().cards) text += " " + testing::PrintToString(card);
        }
    }
    throw std::runtime_error("the platform hears nothing");
}

}

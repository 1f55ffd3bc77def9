#pragma once
#include <string>

namespace practice {

class Hub;

// `Announce` and `Proclaim` send a notice for the chats of players who are in a room (`Pv2::IChatClient`). The app has no such chat, so it
// doesn't show the notice.
void Announce(Hub& hub, const std::wstring& text, bool byAdministrator);
void Proclaim(Hub& hub, const std::string& theme, const std::wstring& text);  // sends the notice only for the chat of the room `theme`

}

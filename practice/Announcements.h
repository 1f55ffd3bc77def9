#pragma once
#include <string>

namespace practice {

class Hub;

// Both functions write a line into the chat of players who are in a room.
void Announce(Hub& hub, const std::wstring& text, bool byAdministrator);
void Proclaim(Hub& hub, const std::string& theme, const std::wstring& text);  // only in the room `theme`

}

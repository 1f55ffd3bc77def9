#pragma once
#include <string>

namespace practice {

class Hub;

// Lines that reach the chat of everybody who sits in a room.
void Announce(Hub& hub, const std::wstring& text, bool byAdministrator);
void Proclaim(Hub& hub, const std::string& theme, const std::wstring& text);  // in one room

}

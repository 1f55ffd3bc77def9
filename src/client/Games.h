#pragma once

namespace PvMobile {

/// Tells the lobby which games are written in C++. The others are scripts.
void SetClientGames();

}

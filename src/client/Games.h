#pragma once

namespace PvMobile {

/// Tells the lobby which games native code plays.
void SetClientGames();

}

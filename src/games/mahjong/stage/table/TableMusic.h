#pragma once
#include <string>

namespace LumoMJ {

/// The music at a table.
class TableMusic {
public:
    enum MUSIC_TYPE { GameMusic = 1, ReadyMusic = 2, ResultMusic = 3 };

    /// `save` only matters for `GameMusic`: true chooses a piece at random, false plays the last one again.
    void Play(MUSIC_TYPE type, bool save);

private:
    std::string m_current, m_saved;
};

}

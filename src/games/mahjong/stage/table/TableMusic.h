#pragma once
#include <string>

namespace LumoMJ {

/// The music at a table.
class TableMusic {
public:
    enum MUSIC_TYPE { GameMusic = 1, ReadyMusic = 2, ResultMusic = 3 };

    /// Of the game's music, `save` chooses a piece anew; without it the one chosen last plays again.
    void Play(MUSIC_TYPE type, bool save);

private:
    std::string m_current, m_saved;
};

}

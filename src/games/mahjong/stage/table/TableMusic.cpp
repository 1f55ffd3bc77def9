/*
 * Plays the music for a phase of the table and keeps the game piece it chose, so that play can
 * return to it after other music.
 */
#include "games/mahjong/stage/table/TableMusic.h"

#include "games/mahjong/data/Game.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/views/Room.h"
#include "ui/Sounds.h"

namespace LumoMJ {

void TableMusic::Play(MUSIC_TYPE type, bool save) {
    if (type == GameMusic) {
        // Contest rooms choose between entries 2 and 3, others between 0 and 1.
        if (save) m_saved = Res::GAME_MUSIC[(CurrentRoom().isContest ? 2 : 0) + Chance().NextUint(0, 1)];
        m_current = m_saved;
    }
    if (type == ReadyMusic) m_current = Res::READY_MUSIC;
    if (type == ResultMusic) m_current = Res::RESULT_MUSIC;
    PvMobile::PlayMusic(m_current);
}

}

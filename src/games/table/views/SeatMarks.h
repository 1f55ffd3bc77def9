#pragma once
#include <map>
#include <vector>

#include "engine/tree/Node.h"

namespace Table {

/// The marks on the players' avatars. They move with the avatars. For a seat that doesn't exist, `Set` and `Hide` only write a trace line.
class SeatMarks {
public:
    enum Kind {
        Hourglass,     // the table is waiting for the player
        RedMan,        // the player has left during the round, or has lost the connection
        Agent,         // automatic play
        Bankrupt,      // this mark is hidden until `ShowEndMarks` is called
        Disconnected,  // this mark is hidden until `ShowEndMarks` is called
        Crown,         // the winner; only one seat can have it
    };

    SeatMarks() = default;
    /// `owner` is the name at the beginning of the trace lines.
    SeatMarks(std::string owner, std::vector<engine::Weak<engine::Node>> avatars, float hourglassScale);

    void Set(Kind kind, int seat);  // adds the mark, or shows it again
    void Hide(Kind kind, int seat);
    bool Shows(Kind kind, int seat) const;
    void Clear(Kind kind);

    void SetHourglasses();    // shows the hourglass on all opponents' avatars
    void ShowEndMarks();      // if a player is both bankrupt and disconnected, only `Bankrupt` is shown
    void ClearPlayerState();  // removes all marks but the crown

private:
    bool IsSeat(int seat, const char* operation) const;
    engine::Node* Make(Kind kind, const engine::Node& avatar) const;

    std::string m_owner;
    std::vector<engine::Weak<engine::Node>> m_avatars;
    float m_hourglassScale = 1;
    std::map<std::pair<Kind, int>, engine::Strong<engine::Node>> m_marks;
};

}

#pragma once
#include <map>
#include <vector>

#include "engine/tree/Node.h"

namespace Table {

/// What lies on the players' avatars and moves with them. A seat that isn't there is traced, and changes nothing.
class SeatMarks {
public:
    enum Kind {
        Hourglass,     // the table waits for him
        RedMan,        // he has lost his link
        Agent,         // the server plays for him
        Bankrupt,      // these two stay hidden
        Disconnected,  // until `ShowEndMarks`
        Crown,         // of one seat at most
    };

    SeatMarks() = default;
    /// `owner` begins the trace lines.
    SeatMarks(std::string owner, std::vector<engine::Weak<engine::Node>> avatars, float hourglassScale);

    void Set(Kind kind, int seat);  // once for each seat; one that was hidden shows again
    void Hide(Kind kind, int seat);
    bool Shows(Kind kind, int seat) const;
    void Clear(Kind kind);

    void SetHourglasses();    // for all but the own seat
    void ShowEndMarks();      // who is bankrupt isn't shown as disconnected too
    void ClearPlayerState();  // all but the crown

private:
    bool IsSeat(int seat, const char* operation) const;
    engine::Node* Make(Kind kind, const engine::Node& avatar) const;

    std::string m_owner;
    std::vector<engine::Weak<engine::Node>> m_avatars;
    float m_hourglassScale = 1;
    std::map<std::pair<Kind, int>, engine::Strong<engine::Node>> m_marks;
};

}

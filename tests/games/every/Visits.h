#pragma once
#include <map>

#include "tests/games/every/GameRow.h"
#include "tests/games/every/Witness.h"

/// A player who goes to one game's tables again and again, in long frames. What he can't do throws, and so does what his witness says.
class Visits {
public:
    explicit Visits(const GameRow& row);

    void Enter();
    /// Makes his moves. False: the game is over, he is out of its room, or it doesn't go on, before the condition holds.
    bool PlayUntil(const std::function<bool()>& condition);
    void PlayWholeGame();  // from the main page and back to it
    /// From wherever he is to the main page, as a player would: he answers boxes, gives waits up, presses the back key, and signs in
    /// again. The main page must then do what he taps, and nobody may take him for a guest of some room.
    void GoHome();
    void Pass();         // half a second
    bool CloseNotice();  // the phone's own, which covers everything; false: there is none

    bool IsJoined() const { return player.user.IsJoined(m_row.clientId); }
    const std::vector<int>& Commands() const { return m_commands; }  // the kinds that the room has sent in this visit, in order
    int NumAsked(int request) const { return m_asked.contains(request) ? m_asked.at(request) : 0; }  // of the base server
    std::map<std::string, int> LivingNodes();  // of all that he has ever seen, how many of each class and name

    InLobby player;

private:
    void SignIn();
    void AnswerBox();
    bool IsMainPageAlive();
    void ExpectNoSeat();
    void NoteCommands();
    void NoteNodes();

    const GameRow& m_row;
    Witness m_witness{player};
    std::vector<int> m_commands;
    std::map<int, int> m_asked;  // how often, by request
    std::map<const engine::Node*, engine::Weak<engine::Node>> m_nodes;
    float m_loadingFor = 0, m_quietFor = 0;  // seconds
    bool m_wasJoined = false, m_isOver = false;
};

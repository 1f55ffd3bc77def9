#pragma once
#include <map>

#include "tests/games/every/GameRow.h"
#include "tests/games/every/Witness.h"

/// A player who visits the tables of one game again and again. The functions throw if the player can't do something that should be
/// possible, or if the `Witness` complains.
class Visits {
public:
    explicit Visits(const GameRow& row);

    void Enter();
    /// Plays until the condition is true. Returns false if the game ends first, the player is no longer in its room, or the game doesn't go
    /// on.
    bool PlayUntil(const std::function<bool()>& condition);
    void PlayWholeGame();  // starts and ends on the main page
    /// Gets from anywhere to the main page, as a player would: answers message boxes, cancels waits, presses the back key, and signs in
    /// again. The main page must then react to taps, and the player must have no seat in any room.
    void GoHome();
    void Pass();         // lets half a second pass
    bool CloseNotice();  // closes a message of the engine, which covers everything; returns false if there is none

    bool IsJoined() const { return player.user.IsJoined(m_row.clientId); }
    // The numbers of the commands that the game has sent during this visit, each one once, in order.
    const std::vector<int>& Commands() const { return m_commands; }
    // How often the app has sent this request to the base server.
    int NumAsked(int request) const { return m_asked.contains(request) ? m_asked.at(request) : 0; }
    // Counts the nodes that still exist, among those that were visible after any `Pass`. The keys are the nodes' classes and names.
    std::map<std::string, int> LivingNodes();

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
    std::map<int, int> m_asked;  // how often the app has sent each request
    std::map<const engine::Node*, engine::Weak<engine::Node>> m_nodes;
    float m_loadingFor = 0, m_quietFor = 0;  // seconds
    bool m_wasJoined = false, m_isOver = false;
};

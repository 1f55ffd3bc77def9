#pragma once
#include "net/records/ThemeInfo.h"
#include "practice/Player.h"

namespace practice {

/// The server's side of one game room. A new kind of game is one file: a class like this, and its entry
/// `const Room::Kind s_kind = Room::Kind::Of<EchoRoom>("Echo");`. Everything runs on the loop's thread.
class Room {
public:
    using Kind = Registry<std::string, Room, Hub&, const Game&, const Theme&>;

    Room(Hub& hub, const Game& game, const Theme& theme) : m_hub(hub), m_game(game), m_theme(theme) {}
    virtual ~Room() = default;

    virtual Pv2::UserJoinGameResult Admit(const Player& player) const;  // or why not
    virtual void OnJoined(Seat&) {}
    virtual void OnCommand(Seat& seat, const Message& command) = 0;
    virtual void OnPassCommand(Seat& seat, const Message& command);  // the room's own chat, unless overridden
    virtual void OnHeard(Seat&) {}                                   // his client is there
    virtual bool OnLost(Seat&) { return false; }                     // the link broke; true: the seat is kept
    virtual void OnBack(Seat&) {}                                    // into a kept seat
    virtual void OnLeft(Seat&) {}                                    // the seat is gone afterwards

    virtual Velkor::SharedBuffer CustomStatus() const { return m_theme.CustomStatus(); }  // what the room list tells of it
    virtual Bytes CareerReply(const Player&) const { return {}; }                         // asked of its game's first room

    const Game& GetGame() const { return m_game; }
    const Theme& GetTheme() const { return m_theme; }
    std::uint32_t GameId() const { return m_game.id; }
    const std::vector<Seat*>& Seats() const { return m_seats; }
    virtual std::vector<Seat*> TableOf(const Seat&) const { return m_seats; }  // who plays with him, himself included
    Pv2::ThemeInfo Info() const;
    void Add(Seat& seat) { m_seats.push_back(&seat); }
    void Remove(Seat& seat);
    void TellUnshown(Seat& seat) const;  // by letter: he has left the table, or its next round covers the result

protected:
    template <class Record>
    static Velkor::SharedBuffer StatusOf(const Record& record) {  // for `CustomStatus`
        const Bytes bytes = Message::Of(0, record).content;
        return {bytes.data(), bytes.size()};
    }

    void Say(const std::wstring& speaker, const std::wstring& text) const;  // in the room's chat

    Hub& m_hub;
    const Game& m_game;
    const Theme& m_theme;

private:
    std::vector<Seat*> m_seats;  // in order of joining
};

}

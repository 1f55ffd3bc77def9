#pragma once
#include "net/records/ThemeInfo.h"
#include "practice/Player.h"

namespace practice {

/// The platform's side of one room. All functions run on the loop's thread. To add a game, derive a class from this one and register it in
/// the same file:
///     const Room::Kind s_kind = Room::Kind::Of<EchoRoom>("Echo");
class Room {
public:
    using Kind = Registry<std::string, Room, Hub&, const Game&, const Theme&>;

    Room(Hub& hub, const Game& game, const Theme& theme) : m_hub(hub), m_game(game), m_theme(theme) {}
    virtual ~Room() = default;

    virtual Pv2::UserJoinGameResult Admit(const Player& player) const;  // returns the reason if the player can't join
    virtual void OnJoined(Seat&) {}
    virtual void OnCommand(Seat& seat, const Message& command) = 0;
    virtual void OnPassCommand(Seat& seat, const Message& command);  // by default, handles the room's chat
    virtual void OnHeard(Seat&) {}                                   // called for everything that the client sends, also keep-alives
    virtual bool OnLost(Seat&) { return false; }                     // the player has lost the connection; returns true to keep the seat
    virtual void OnBack(Seat&) {}                                    // the player is back in a seat that was kept
    virtual void OnLeft(Seat&) {}                                    // the seat is destroyed afterwards

    /// The room's settings, in the form in which the room list sends them.
    virtual Velkor::SharedBuffer CustomStatus() const { return m_theme.CustomStatus(); }
    virtual Bytes CareerReply(const Player&) const { return {}; }  // only called for the first room of each game

    const Game& GetGame() const { return m_game; }
    const Theme& GetTheme() const { return m_theme; }
    std::uint32_t GameId() const { return m_game.id; }
    const std::vector<Seat*>& Seats() const { return m_seats; }
    virtual std::vector<Seat*> TableOf(const Seat&) const { return m_seats; }  // the players at this player's table, including this one
    Pv2::ThemeInfo Info() const;
    void Add(Seat& seat) { m_seats.push_back(&seat); }
    void Remove(Seat& seat);
    // Sends the player a letter about the coins in `Seat::unshown`. They were won or lost in a result that the client hasn't shown, and
    // can't show any more.
    void TellUnshown(Seat& seat) const;

protected:
    template <class Record>
    static Velkor::SharedBuffer StatusOf(const Record& record) {  // returns the record's bytes, for `CustomStatus`
        const Bytes bytes = Message::Of(0, record).content;
        return {bytes.data(), bytes.size()};
    }

    void Say(const std::wstring& speaker, const std::wstring& text) const;  // writes a line into the room's chat

    Hub& m_hub;
    const Game& m_game;
    const Theme& m_theme;

private:
    std::vector<Seat*> m_seats;  // in order of joining
};

}

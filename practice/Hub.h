#pragma once
#include "core/text/CainString.h"
#include "practice/Platform.h"
#include "practice/Room.h"
#include "practice/Service.h"
#include "practice/wire/Faults.h"

namespace practice {

/// What the servers and modules of one platform share. Loop's thread only, except where said.
class Hub {
public:
    explicit Hub(const Options& options);  // any thread
    ~Hub();                                // any thread

    Player& AddPlayer(Account account);
    Player* FindPlayer(const std::string& name) const;  // null: nobody; without regard to case
    Player* FindPlayer(const std::function<bool(const Player&)>& fits) const;
    Player& GetPlayer(const std::string& name) const;  // throws
    static std::uint32_t NewKey();                     // never 0

    Room* FindRoom(const std::string& theme) const;  // null: none
    Room* FindRoom(const std::function<bool(const Room&)>& fits) const;
    const Game* FindGame(const std::string& name) const;
    Service* FindService(Pv2::ServiceType type) const;  // null: none
    Server& FindServer(const std::string& name) const;  // throws

    web::Answer AnswerPage(const web::Request& request);

    void Hear(const std::string& server, const std::string& user, Heard::Way way, const Message& message);
    std::vector<Heard> TakeHeard() { return std::exchange(m_heard, {}); }
    void Complain(const std::string& text) const;

    Loop loop;
    Faults faults;
    World world;
    std::map<std::string, std::unique_ptr<Server>> servers;
    std::map<Pv2::ServiceType, std::unique_ptr<Service>> services;
    std::map<std::string, std::unique_ptr<Room>> rooms;  // by theme
    web::Page::Map pages = web::Page::All();
    std::map<std::string, std::string> devices;  // any identifier of a device: the one in its storage

private:
    void Open();
    void Clear();
    void Print(const Heard& heard) const;

    const Options m_options;
    std::map<Velkor::CainString, std::unique_ptr<Player>> m_players;
    std::vector<Heard> m_heard;
};

}

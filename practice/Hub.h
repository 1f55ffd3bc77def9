#pragma once
#include "core/Random.h"
#include "core/text/CainString.h"
#include "practice/Calendar.h"
#include "practice/Exchange.h"
#include "practice/Platform.h"
#include "practice/Room.h"
#include "practice/Service.h"
#include "practice/wire/Faults.h"

namespace practice {

/// The core of one platform: what its servers, rooms and modules share. Only the loop's thread may use it, except where a comment says
/// otherwise.
class Hub {
public:
    explicit Hub(const Options& options);  // may be called from any thread
    ~Hub();                                // may be called from any thread

    Player& AddPlayer(Account account);
    Player* FindPlayer(const std::string& name) const;  // null if there is none; ignores case
    Player* FindPlayer(const std::function<bool(const Player&)>& fits) const;
    Player& GetPlayer(const std::string& name) const;  // throws if there is none
    std::vector<Player*> Online() const;
    static std::uint32_t NewKey();  // never 0

    Room* FindRoom(const std::string& theme) const;  // null if there is none
    Room* FindRoom(const std::function<bool(const Room&)>& fits) const;
    Room& GetRoom(const std::string& theme) const;  // throws if there is none
    const Game* FindGame(const std::string& name) const;
    Service* FindService(Pv2::ServiceType type) const;  // null if there is none
    Server& FindServer(const std::string& name) const;  // throws if there is none
    template <class Kind>
    Kind* Find() const {  // finds a module by its class; null if there is none
        for (const auto& module : m_modules) {
            if (auto* const found = dynamic_cast<Kind*>(module.get())) return found;
        }
        return nullptr;
    }

    // These functions notify all modules.
    void ReportRound(Player& player, const Room& room, std::uint32_t stake, std::int64_t money, const std::string& hand = {});
    void ReportRound(const Round& round);
    void Broadcast(const std::wstring& text, std::uint32_t colour = 0xFFFFFF);
    void Tell(const std::function<void(Module&)>& tell) const;
    void Forward(Velkor::TimeSpan span);  // moves the calendar forward

    void Give(Player& player, const Prize& prize, Prize::Way way = Prize::AtOnce);
    // `Give` calls these functions. The modules that store prizes set them.
    std::function<bool(Player&, std::uint32_t item, std::uint32_t count)> putIntoDepot;  // false if the item doesn't exist or doesn't fit
    std::function<void(Player&, const Prize&)> putOnWaitingList;
    std::function<bool(Player&, const Prize&)> putIntoMall;  // false if the mall doesn't store this kind of prize

    web::Answer AnswerPage(const web::Request& request);

    void Hear(const std::string& server, const std::string& user, Heard::Way way, const Message& message);
    std::vector<Heard> TakeHeard() { return std::exchange(m_heard, {}); }
    void Complain(const std::string& text) const;

    Loop loop;
    Faults faults;
    World world;
    Calendar calendar{loop};
    Velkor::Random random;  // used by services and the dice games; other games have generators of their own
    Exchange exchange{*this};
    std::map<std::string, std::unique_ptr<Server>> servers;
    std::map<std::string, std::unique_ptr<Room>> rooms;  // by theme name
    web::Page::Map pages = web::Page::All();
    // Each device has three ids, one of which is its storage id (web/Devices.cpp). This maps all three to the storage id.
    std::map<std::string, std::string> devices;

private:
    void Open();
    void Clear();
    void Print(const Heard& heard) const;

    const Options m_options;
    std::map<Velkor::CainString, std::unique_ptr<Player>> m_players;
    std::vector<std::unique_ptr<Module>> m_modules;
    std::map<Pv2::ServiceType, Service*> m_services;
    std::vector<Heard> m_heard;
};

}

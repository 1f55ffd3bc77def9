#pragma once
#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>

#include "core/guarded/ConcurrentSequence.h"
#include "net/Command.h"
#include "net/IGameClient.h"
#include "net/IServiceClientForUser.h"
#include "net/IUserClient.h"
#include "net/link/ConnectParameters.h"
#include "net/records/BaseRecords.h"
#include "net/records/ThemeInfo.h"
#include "net/settings/ReleaseVersion.h"
#include "practice/Platform.h"

/// Records what happened, one line each, in order. Any thread may add a line; the test waits for them.
class Journal {
public:
    using Lines = std::vector<std::string>;

    void Note(const std::string& line) {
        std::function<void()> then;
        {
            std::lock_guard lock(m_mutex);
            m_lines.push_back(line);
            if (const auto found = m_then.extract(line)) then = std::move(found.mapped());
            m_noted.notify_all();
        }
        if (then) then();
    }
    /// Calls `then` once, in the callback that adds the next such line.
    void On(const std::string& line, std::function<void()> then) {
        std::lock_guard lock(m_mutex);
        m_then[line] = std::move(then);
    }

    /// Waits for a line and removes it. Use this for lines that come by the thousand.
    bool Take(const std::string& line) {
        if (!Wait(line)) return false;
        std::lock_guard lock(m_mutex);
        m_lines.erase(std::find(m_lines.begin(), m_lines.end(), line));
        return true;
    }
    bool Wait(const std::string& line, std::chrono::seconds limit = std::chrono::seconds(20)) {
        std::unique_lock lock(m_mutex);
        return m_noted.wait_for(lock, limit, [&] { return std::find(m_lines.begin(), m_lines.end(), line) != m_lines.end(); });
    }
    Lines Get() const {
        std::lock_guard lock(m_mutex);
        return m_lines;
    }

private:
    mutable std::mutex m_mutex;
    std::condition_variable m_noted;
    Lines m_lines;
    std::map<std::string, std::function<void()>> m_then;
};

inline bool Becomes(const std::function<bool()>& holds, std::chrono::seconds limit = std::chrono::seconds(20)) {
    const auto end = std::chrono::steady_clock::now() + limit;
    while (!holds()) {
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

/// An application that signs a player in to a practice platform, and records the callbacks of the user client.
class Caller : public Pv2::IUserClientCallbacks {
public:
    explicit Caller(const practice::Platform& platform, const std::string& user = "ana") {
        parameters.userName = parameters.password = user;
        parameters.server = Velkor::IpEndpoint(Velkor::IpAddress::Loopback(), platform.Port());
        parameters.gameName = "Echo";
    }

    void SignIn() { client->Connect(parameters); }
    bool IsIn() {
        SignIn();
        return journal.Wait("connected");
    }

    Pv2::ConnectParameters parameters;
    bool reconnects = true;  // accepts the client's proposal to connect again
    Journal journal;
    std::shared_ptr<Pv2::IUserClient> client = Pv2::IUserClient::Create(this, false);

private:
    void OnConnectFailed(bool& reconnect, std::uint32_t&) override {
        reconnect = reconnect && reconnects;
        journal.Note(reconnect ? "tries again" : "failed");
    }
    void OnAccessDenied() override { journal.Note("denied"); }
    void OnConnected() override { journal.Note("connected"); }
    void OnDisconnected() override { journal.Note("disconnected"); }
    void OnServiceEvent(std::shared_ptr<Pv2::ServiceEvent>) override { journal.Note("event"); }
    void OnFoundThemes(const std::string& gameName, const std::vector<Pv2::ThemeInfo>& themes) override {
        journal.Note(gameName + ": " + std::to_string(themes.size()) + " themes");
    }
    void OnReplyCareerStats(const Pv2::CareerStats& stats) override { journal.Note("career " + std::to_string(stats.result)); }
    void OnReplyLcEncode(const std::string&, std::uint8_t, bool) override { journal.Note("login code"); }
    void OnReceiveDepositValue(std::uint32_t) override { journal.Note("deposit"); }
    void OnReceiveLoginCount(std::uint32_t) override { journal.Note("login count"); }
    void OnMoneyChange() override { journal.Note("money"); }
};

/// Joins a game for the player of a `Caller`, and records the callbacks of the game client.
class GameCaller : public Pv2::IGameClientCallbacks {
public:
    explicit GameCaller(Caller& caller) : game(caller.client->CreateGameClient(this)) {}

    bool IsIn(const std::string& theme = "Echo1") {
        game->Join(theme, {1, 3, 10});
        return journal.Wait("joined");
    }

    Journal journal;
    Velkor::ConcurrentDeque<Pv2::Command> commands;
    std::shared_ptr<Pv2::IGameClient> game;

private:
    void OnJoined() override { journal.Note("joined"); }
    void OnJoinFailed() override { journal.Note("refused"); }
    void OnLeft() override { journal.Note("left"); }
    void OnCurrencyExchanged(const Pv2::ExchangeReply& reply) override { journal.Note("exchanged " + std::to_string(reply.result)); }
    void OnCommand(const Pv2::Command& command) override {
        commands.PushBack(command);
        journal.Note("command");
    }
};

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstring>
#include <string>

#include "core/time/TickClock.h"
#include "net/Caller.h"
#include "net/link/PvLoginTransceiver.h"
#include "practice/Hub.h"
#include "practice/wire/Lag.h"

// Most of these tests send bytes written by hand to the servers. Otherwise, the client and the practice platform could share a mistake.
using namespace std::string_literals;

namespace {

/// A client that sends and receives plain bytes.
class ByteClient {
public:
    explicit ByteClient(std::uint16_t port) : m_socket(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{AF_INET, htons(port), {htonl(INADDR_LOOPBACK)}, {}};
        m_connected = connect(m_socket, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0;
    }
    ~ByteClient() { close(m_socket); }

    bool IsConnected() const { return m_connected; }
    void Send(const std::string& bytes) const {
        ASSERT_EQ(send(m_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL), ssize_t(bytes.size()));
    }

    /// Returns `count` bytes, or fewer if the server closes the connection or sends nothing for `patience` milliseconds.
    std::string Take(std::size_t count, int patience = 5000) const {
        std::string bytes(count, 0);
        std::size_t have = 0;
        pollfd ready{m_socket, POLLIN, 0};
        while (have < count && poll(&ready, 1, patience) > 0) {
            const ssize_t got = recv(m_socket, bytes.data() + have, count - have, 0);
            if (got <= 0) break;
            have += got;
        }
        bytes.resize(have);
        return bytes;
    }
    void Expect(const std::string& bytes) const { EXPECT_EQ(Take(bytes.size()), bytes); }
    void Skip(char command) const {
        std::uint8_t header[3];
        while (recv(m_socket, header, 3, MSG_PEEK | MSG_WAITALL) == 3 && header[0] == command) Take(3 + header[1] + 256 * header[2]);
    }
    bool IsClosed() const {
        char byte;
        pollfd ready{m_socket, POLLIN, 0};
        return poll(&ready, 1, 5000) > 0 && recv(m_socket, &byte, 1, 0) <= 0;
    }

private:
    int m_socket;
    bool m_connected;
};

// Each byte b of the payload is sent as `command` - b - 1.
std::string Frame(char command, std::string payload) {
    const std::string header{command, char(payload.size()), char(payload.size() >> 8)};
    for (char& byte : payload) byte = char(command - byte - 1);
    return header + payload;
}

std::string Login(const std::string& name, const std::string& password, const std::string& key = "\0\0\0\0"s) {
    std::string record = "\x10\0"s + name + std::string(17 - name.size(), 0) + password + std::string(15 - password.size(), 0) +
                         std::string(6, 0) + key + std::string(4, 0);
    return record;
}

struct SignedIn {
    explicit SignedIn(const practice::Platform& platform) : login(platform.Port("login")), base(platform.Port("base")) {
        login.Send(Frame(1, Login("ana", "ana")));
        std::string echo = Frame(1, login.Take(51).substr(3)).substr(3);
        EXPECT_EQ(echo.at(45), 1);
        login.Send(Frame(4, Login("ana", "ana")));
        login.Send(Frame(17, "\xFF\xFF\xFF\xFF\x04\0Echo"s));
        const std::uint16_t port = platform.Port("base");
        login.Expect(Frame(17, "\0\x09\0"s + "127.0.0.1" + char(port) + char(port >> 8)));

        base.Send(Frame(1, Login("ana", "", echo.substr(40, 4))));
        echo = Frame(1, base.Take(51).substr(3)).substr(3);
        EXPECT_EQ(echo.at(45), 1);
        base.Send(Frame(4, echo));
    }

    ByteClient login, base;
};

}

TEST(PracticePlatform, LeadsFromTheLoginServerIntoARoom) {
    practice::Platform platform({.world = R"({"accounts": [{"name": "ana", "password": "ana", "nickname": "A", "id": 258, "money": 772}],
                                              "games": [{"name": "Echo", "id": 1, "themes": [{"name": "E1", "title": "T"}]}]})"});
    SignedIn ana(platform);
    ana.base.Send(Frame(22, "\x04\0Echo\x01\0\x21\x04\x01"s));
    const std::string date = "\x78\x05\x01\x01\0\0\0"s;  // the first of January 1400
    ana.base.Expect(Frame(21, "\x01\x01"s));
    ana.base.Skip(21);  // the other services' states
    ana.base.Expect(Frame(23,
                          "\x03\0ana\x01\0A\0\x02\x01\0\0\0F\0\0\0\0\0"s  // profile
                          "\0\x04\x03\0\0"s                               // currency mode and money
                          "\x01\0\0\0\0\0\0\0\0\0\0\0\0\0"s +
                              date + "\0\0"s + date +                  // status
                              "\0\0\0\0\0\xFF\xFF\xFF\xFF\0\0\0\0\0"s  // refill
                              "\0\0\0\0\0\0\0\0\0\0\0\0\0"s));         // recharge, lists, alias
    EXPECT_EQ(ana.login.Take(3), "\x14\0\0"s);
    EXPECT_TRUE(ana.login.IsClosed());

    ana.base.Send(Frame(17, "\x04\0Echo"s));
    ana.base.Expect(Frame(17,
                          "\x01\0\0\0\x01\x01\0"s  // serial, last, count
                          "\x02\0E1\x01\0T\0\0\0\xE8\x03\0\0\0\0\0\0\xFA\0\0\0\0\0\0\0\0\0\0"s
                          "\x04\0Echo"s));
    ana.base.Send(Frame(18, "\x02\0E1\x01\x03\x0A\0\0\0"s));
    ana.base.Expect(Frame(18, "\0\0\0\0\0\x11\x27\0\0\x02\0E1\x01\0T\0"s));
    ana.base.Send(Frame(char(136), "\0\0\0\0\x07\x02\0ab"s));
    ana.base.Expect(Frame(char(128), "\0\0\0\0\x07\x02\0ab"s));
}

TEST(PracticePlatform, LetsNobodyInWithoutThePasswordOrTheKey) {
    practice::Platform platform;
    const struct {
        const char* server;
        std::string record;
        int permission;
    } kCases[] = {
        {"login", Login("ana", "wrong"), 5}, {"login", Login("nobody", "ana"), 2},         {"login", Login("ana", ""), 5},
        {"base", Login("ana", "ana"), 5},    {"base", Login("ana", "ana", "\1\2\3\4"), 5}, {"account", Login("ana", "wrong"), 5},
    };
    for (const auto& [server, record, permission] : kCases) {
        ByteClient client(platform.Port(server));
        client.Send(Frame(1, record));
        EXPECT_EQ(Frame(1, client.Take(51).substr(3))[3 + 45], permission) << server;
        EXPECT_TRUE(client.IsClosed());
    }
}

// The account server accepts a password, a check key or a login code. Its answer lets the player sign in at the login server.
TEST(PracticePlatform, AccountServerAcceptsPasswordKeyAndLoginCode) {
    practice::Platform platform;
    auto& hub = platform.GetHub();
    std::string code;
    hub.loop.Run([&] { code = hub.GetPlayer("ana").code; });
    using Link = Pv2::PvLoginTransceiver;
    const auto pass = [&](void (Link::*connect)(const Pv2::ConnectParameters&), Pv2::ConnectParameters parameters) {
        parameters.server = Velkor::IpEndpoint(Velkor::IpAddress::Loopback(), platform.Port("account"));
        Link link(0);
        (link.*connect)(parameters);
        for (int i = 0; i < 5000 && !(link.IsAccountDataReceived() && link.IsGameServerFound()); ++i) {
            link.MainProcess();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(link.IsAccountDataReceived() && link.IsGameServerFound());
        return link.GetParameters();
    };
    Pv2::ConnectParameters byPassword, byCode;
    byPassword.userName = byPassword.password = "ana";
    byCode.userName = code;
    byCode.loginFlag = 2;

    Pv2::ConnectParameters byKey = pass(&Link::Connect, byPassword);
    byKey.password.clear();
    const auto signIn = [&](const Pv2::ConnectParameters& parameters) {
        Caller ana(platform);
        ana.parameters = parameters;
        ana.parameters.gameName = "Echo";
        return ana.IsIn();
    };
    EXPECT_TRUE(signIn(pass(&Link::ProceedConnectWithCheckKey, byKey)));
    EXPECT_TRUE(signIn(pass(&Link::Connect, byPassword)));
    EXPECT_TRUE(signIn(pass(&Link::GuestConnect, byCode)));
}

TEST(PracticePlatform, FaultsBreakAConnectionAtTheChosenPoint) {
    using practice::Fault;
    practice::Platform platform;
    const std::string answer = Frame(1, Login("ana", "ana"));
    const struct {
        Fault fault;
        std::size_t taken;
        bool closed;
    } kCases[] = {
        {{.kind = Fault::Cut, .value = 0, .server = "login"}, 0, true},
        {{.kind = Fault::Cut, .value = 7, .server = "login", .user = "ana"}, 7, true},
        {{.kind = Fault::Reset, .value = 50, .server = "login", .command = 1}, 50, true},
        {{.kind = Fault::ShortRecord, .value = 20, .server = "login"}, 23, false},
        {{.kind = Fault::Silence, .server = "login"}, 0, false},
        {{.kind = Fault::Delay, .value = 400, .server = "login"}, 0, false},
        {{.kind = Fault::Slow, .value = 2, .server = "login"}, 0, false},
        {{.kind = Fault::Cut, .value = 0, .server = "login", .user = "bob"}, 51, false},
    };
    for (const auto& [fault, taken, closed] : kCases) {
        platform.Fault(fault);
        ByteClient client(platform.Port());
        client.Send(answer);
        EXPECT_EQ(client.Take(51, 200).size(), taken) << "kind " << fault.kind;
        EXPECT_TRUE(!closed || client.IsClosed()) << "kind " << fault.kind;
        platform.ClearFaults();
    }

    platform.Shut("login");
    EXPECT_FALSE(ByteClient(platform.Port()).IsConnected());
    platform.Open("login");
    EXPECT_TRUE(ByteClient(platform.Port()).IsConnected());
}

TEST(PracticePlatform, LagDelaysEachAnswerByTheChosenTime) {
    Velkor::TickClock::DriveByHand();
    practice::Platform platform;
    platform.Page("/far", [](const practice::web::Request& request) { return practice::web::Answer{200, request.Field("n")}; });
    practice::Lag::Set(300, 300);
    ByteClient client(platform.Port("web"));
    const auto ask = [&](const std::string& n) { client.Send("GET /far?n=" + n + " HTTP/1.1\r\n\r\n"); };
    const auto after = [&](std::uint64_t time) {
        Velkor::TickClock::Advance(time);
        const std::string text = client.Take(1000, 100);
        std::string bodies;
        for (std::size_t at = 0; (at = text.find("\r\n\r\n", at)) != text.npos; at += 5) bodies += text.substr(at + 4, 1);
        return bodies;
    };
    ask("1");
    ask("2");
    EXPECT_EQ(after(0), "");
    EXPECT_EQ(after(200), "");
    ask("3");
    EXPECT_EQ(after(0), "");
    EXPECT_EQ(after(100), "12");
    EXPECT_EQ(after(200), "3");
}

TEST(PracticePlatform, IgnoredRequestIsNeverHandled) {
    practice::Platform platform;
    SignedIn ana(platform);
    ana.base.Send(Frame(22, "\x04\0Echo\x01\0\x21\x04\x01"s));
    platform.Fault({.kind = practice::Fault::Ignore, .command = 18});
    const std::string join = Frame(18, "\x05\0Echo1\x01\x03\x0A\0\0\0"s);
    ana.base.Send(join + Frame(18, "\x05\0Nowhr\x01\x03\x0A\0\0\0"s) + join);
    std::string results;
    while (results.size() < 2) {
        const std::string header = ana.base.Take(3);
        ASSERT_EQ(header.size(), 3u);
        const std::string payload = ana.base.Take(static_cast<std::uint8_t>(header[1]) + 256 * static_cast<std::uint8_t>(header[2]));
        if (header[0] == 18) results += Frame(18, payload)[3] ? 'n' : 'y';
    }
    EXPECT_EQ(results, "ny");
}

TEST(PracticePlatform, AnswersWebRequests) {
    practice::Platform platform;
    platform.Page("/sum/*", [](const practice::web::Request& request) {
        return practice::web::Answer{200, request.path + "=" + request.Field("a") + "," + request.Field("b")};
    });
    ByteClient client(platform.Port("web"));
    const auto answer = [&](const std::string& request, std::size_t headerAndBody) {
        client.Send(request);
        const std::string text = client.Take(headerAndBody);
        return text.substr(0, 12) + text.substr(text.find("\r\n\r\n") + 4);
    };
    const std::size_t header = std::strlen("HTTP/1.1 200 OK\r\nContent-Type: text/html; charset=utf-8\r\nContent-Length: 13\r\n\r\n");
    EXPECT_EQ(answer("GET /sum/x%20y?a=1&b=%26 HTTP/1.1\r\n\r\n", header + 12), "HTTP/1.1 200/sum/x y=1,&");
    platform.Fault({.kind = practice::Fault::Refuse, .value = 503, .server = "web", .user = "/sum/x"});
    client.Send("GET /sum/x HTTP/1.1\r\n\r\nGET /sum/y HTTP/1.1\r\n\r\n");
    const std::string both = client.Take(1000, 200);
    EXPECT_TRUE(both.starts_with("HTTP/1.1 503") && both.ends_with("/sum/y=,")) << both;
    const std::string form = "a=1+2&b=3";
    EXPECT_EQ(
        answer("POST /sum/ HTTP/1.1\r\nContent-Type: application/x-www-form-urlencoded\r\nContent-Length: 9\r\n\r\n" + form, header + 11),
        "HTTP/1.1 200/sum/=1 2,3");
    const std::string parts =
        "--XX\r\nContent-Disposition: form-data; name=\"a\"\r\n\r\n1\r\n--XX\r\nContent-Disposition: form-data; name=\"b\"; "
        "filename=\"f\"\r\n"
        "Content-Type: image/png\r\n\r\n\r\nZ\r\n--XX--\r\n";
    EXPECT_EQ(answer("POST /sum/ HTTP/1.1\r\nContent-Type: multipart/form-data; boundary=XX\r\nContent-Length: " +
                         std::to_string(parts.size()) + "\r\n\r\n" + parts,
                     header + 11),
              "HTTP/1.1 200/sum/=1,\r\nZ");
}

namespace {

/// A room that keeps the seats of players who have lost their connection, and recognises them when they return.
class KeepingRoom : public practice::Room {
public:
    using Room::Room;

private:
    void OnJoined(practice::Seat& seat) override { seat.Send(practice::Message(1)); }
    void OnCommand(practice::Seat&, const practice::Message&) override {}
    bool OnLost(practice::Seat&) override { return true; }
    void OnBack(practice::Seat& seat) override { seat.Send(practice::Message(2)); }
};

const practice::Room::Kind s_keepingRoom = practice::Room::Kind::Of<KeepingRoom>("Keeping");

}

TEST(PracticePlatform, KeepsTheSeatOfAPlayerWhoseLinkBroke) {
    practice::Platform platform({.world = R"({"accounts": [{"name": "ana", "password": "ana"}],
                                              "games": [{"name": "Keeping", "id": 1, "room": "Keeping", "themes": [{"name": "K1"}]}]})"});
    const auto visit = [&](const std::function<void(Caller&)>& end) {
        Caller ana(platform);
        GameCaller room(ana);
        Pv2::Command welcome;
        EXPECT_TRUE(ana.IsIn() && room.IsIn("K1") && room.journal.Wait("command") && room.commands.TryPopFront(welcome));
        end(ana);
        EXPECT_TRUE(ana.journal.Wait("disconnected"));
        return welcome.Type();
    };
    const auto leave = [](Caller& ana) { ana.client->Disconnect(); };
    EXPECT_EQ(visit([&](Caller&) { platform.SignInElsewhere("ana"); }), 1);
    EXPECT_EQ(visit([&](Caller&) {
                  platform.Fault({.kind = practice::Fault::Reset});
                  platform.Pay("ana", 5);
              }),
              2);
    EXPECT_EQ(visit(leave), 2);
    EXPECT_EQ(visit(leave), 1);
}

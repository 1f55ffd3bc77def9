/*
 * Performs random acts around signing in and out on a practice platform and checks who ends up
 * signed in. Acts that need a certain state return an empty text when it is missing; the others go
 * ahead at once. Where the expected account is known, AwaitOutcome lets time pass and compares
 * names. m_isHandedOver links the acts: HandOver sets it, typing a login or using Facebook clears
 * it, and StartAnew skips its comparison while it is set.
 */
#include "tests/games/every/Arrival.h"

#include "app/AppHooks.h"
#include "app/device/AppCross.h"
#include "app/names/LobbyEvents.h"
#include "app/settings/UserPreferences.h"
#include "core/text/Format.h"
#include "engine/Events.h"
#include "engine/widgets/EditBox.h"
#include "login/LoginStage.h"
#include "net/link/AccountCommands.h"
#include "practice/Hub.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using practice::Fault;

namespace {

constexpr const char* kUsers[] = {"ana", "bob", "poor", "new"};  // the last one has no nickname yet
// Starts every right password, as in "pw-ana", so that Look can recognise one in any text on the
// screen. The other texts typed here must not contain it, or Look would raise a false alarm.
constexpr char kPasswordMark[] = "pw-";
constexpr const char* kServers[] = {"account", "verify", "verify2"};

std::string PasswordOf(const std::string& user) { return kPasswordMark + user; }

/// Answers that there are two guest accounts of this device, so that the player has to choose.
practice::web::Answer OldGuest(const practice::web::Request& request) {
    const bool isFirst = request.body.find("AOS_AdID") != std::string::npos;
    return {200, isFirst ? R"({"DD": 7, "ST": "SSSSSSSSSSSSfirst"})" : R"({"DD": 8, "ST": "SSSSSSSSSSSSsecond"})", "application/json"};
}

}

// Sets the passwords on the platform with the same function that TypeLogin uses, so that both
// sides agree.
Arrival::Arrival(Visits& visits, std::mt19937& chance) : m_visits(visits), m_chance(chance) {
    m_player.platform.Page("/User.svc/DeviceUniqueCodeMapping", &OldGuest);
    m_player.platform.Run([](practice::Hub& hub) {
        for (const char* user : kUsers) hub.GetPlayer(user).account.password = PasswordOf(user);
    });
}

LoginStage* Arrival::Stage() { return dynamic_cast<LoginStage*>(engine::Loop::RunningScene()); }

// A box or one of these two buttons means that something lies over the login page or that an
// answer is awaited there.
bool Arrival::IsFree() const { return m_player.CanSignIn() && !m_player.HasBox() && !m_player.Find("close") && !m_player.Find("Button_3"); }

bool Arrival::HasSeat() const {
    for (int id = 0; id < static_cast<int>(GameClient::None); ++id) {
        if (m_player.user.IsJoined(GameClientId{id})) return true;
    }
    return false;
}

void Arrival::Look() const {
    for (const std::string& text : m_player.Texts()) {
        if (text.find(kPasswordMark) != std::string::npos) throw std::runtime_error("the screen shows a password: " + text);
    }
}

/// Waits until the player is signed in or can act again. Throws if another account than `user` is signed in.
void Arrival::AwaitOutcome(const std::string& user, const std::string& why) {
    // A pass is half a second, so this waits up to 150 seconds. Running out of time is no failure,
    // because faults may keep the player from signing in; only a wrong name is.
    for (int halves = 0; halves < 300; ++halves) {
        m_visits.Pass();
        if (m_player.user.GetUserClient()->IsConnected()) break;
        // Back on a usable login stage or in front of a box, the login has been refused, which is
        // a valid outcome.
        if (Stage() && (m_player.HasBox() || IsFree())) return;
    }
    if (const std::string name = m_player.user.GetUserName(); m_player.user.GetUserClient()->IsConnected() && name != user)
        throw std::runtime_error(name + " is signed in instead of " + user + ", who " + why);
}

std::string Arrival::TypeLogin() {
    if (!IsFree() || m_visits.CloseNotice()) return {};
    if (!m_player.Find("accountPage")) TapAny(m_player, {"toAccount"});
    if (!IsFree() || !m_player.Find("accountPage")) return {};  // the last login has just been refused
    const std::string user = OneOf(kUsers);
    // The password is right in three of four cases, and half of the attempts wait for the result.
    const bool isRight = Below(4), isPatient = Below(2);
    const auto fields = m_player.All<engine::EditBox>(m_player.Find("accountPage"));
    fields.at(0)->SetText(user);
    fields.at(1)->SetText(isRight ? PasswordOf(user) : "wrong");
    // The third field isn't always there. A wrong text in it can spoil a login with the right
    // password, which AwaitOutcome accepts as a refusal.
    if (fields.size() > 2) fields[2]->SetText(Below(4) ? "2468" : "1");
    m_player.Tap("login");
    // Any visible reaction will do, such as a box or leaving the stage. Whether the login succeeds
    // is not decided here.
    const auto reacts = [this] { return !IsFree(); };
    if (!m_player.Await(reacts, 1s)) throw std::runtime_error("the button to sign in does nothing");
    m_isHandedOver = false;
    if (isPatient && isRight) AwaitOutcome(user, "has typed name and password");
    return Velkor::Sprintf("type %s%s%s", user, isRight ? "" : " wrongly", isPatient ? " and wait" : "");
}

std::string Arrival::FillForm() {
    const char* const kTexts[] = {"new1", "123456", "小博", "a@b.tw", "2468", ""};
    // A field gets "123456" with a chance of 1/2 + 1/2 * 1/6 = 7/12, so several fields often hold
    // the same text.
    for (engine::EditBox* field : m_player.All<engine::EditBox>()) field->SetText(Below(2) ? "123456" : OneOf(kTexts));
    return "fill the form";
}

std::string Arrival::HandOver() {
    if (HasSeat()) return {};
    const std::string user = OneOf(kUsers);
    // IsFree must be read before the act, because handing over changes the screen. It decides
    // below whether the outcome can be attributed to this login.
    const bool isGood = Below(3), isFree = IsFree();
    std::uint32_t key = 1;
    m_player.platform.Run([&](practice::Hub& hub) {
        // The platform and the app get the same new key. Otherwise the key stays 1 and the
        // platform's entry is left as it was.
        if (isGood) key = hub.GetPlayer(user).entryKey = practice::Hub::NewKey();
    });
    // The key is written as a signed number: 4294967295 becomes "-1".
    UserPreferences::Instance()->SetTransState(user.c_str(), std::to_string(static_cast<std::int32_t>(key)).c_str());
    // Set even for a bad key or when nobody waits for the result, since the login may still take
    // effect later.
    m_isHandedOver = true;
    // On the login stage, the app is told to look for the handed-over login. Elsewhere the current
    // session has to end first, which leads to that stage.
    if (Stage()) {
        CheckGameAppAutoLogin("");
    } else {
        AppCross::Instance()->ForceLogout();
        m_player.Await([] { return Stage(); });
    }
    if (isFree && isGood) AwaitOutcome(user, "was handed over by another app");
    return Velkor::Sprintf("hand over %s%s", user, isGood ? "" : " with a used key");
}

std::string Arrival::UseFacebook() {
    if (!IsFree() || !m_player.Find("facebook")) return {};
    const int state = Below(4);
    // The host's answers must be in place before the tap, which makes the app ask for them. The
    // login code is always that of "bob".
    m_player.host["FacebookAdapter.GetFBConnectState"] = state;
    m_player.platform.Run([&](practice::Hub& hub) { m_player.host["FacebookAdapter.GetFacebookLc"] = hub.GetPlayer("bob").LoginCode(); });
    m_player.Tap("facebook");
    m_isHandedOver = false;
    return Velkor::Sprintf("use Facebook, which answers %d", state);
}

std::string Arrival::SpoilServer() {
    constexpr const char* kPages[] = {"/SSO.svc/GuestLoginOfPV", "/User.svc/DeviceUniqueCodeMapping", "/api/devices/identifier",
                                      "/common/receive/VerifyCode.aspx", "/Games/Mobile/Member/GameRegister.aspx"};
    constexpr std::uint32_t kDenials[] = {2, 3, 5, 6, 9, 10, 20, 24, 27, 29, 30, 33};
    constexpr Fault::Kind kFaults[] = {Fault::Refuse, Fault::Delay, Fault::Cut, Fault::Reset, Fault::Silence, Fault::ShortRecord};
    const bool isPage = Below(3) == 0;
    Fault fault{.kind = OneOf(kFaults), .server = isPage ? "web" : OneOf(kServers), .user = isPage ? OneOf(kPages) : ""};
    // Pages only know refusals, cuts and delays, so the other kinds become delays: four of the six
    // kinds end up as Delay. This must come before the values are chosen, or such a fault would
    // get a value meant for another kind.
    if (isPage && fault.kind != Fault::Refuse && fault.kind != Fault::Cut) fault.kind = Fault::Delay;
    if (fault.kind == Fault::Refuse) fault.value = isPage ? 500 : OneOf(kDenials);
    if (fault.kind == Fault::Delay) fault.value = static_cast<std::uint32_t>(Below(9000));
    // Relies on the order of Fault::Kind. If Refuse were declared after Delay, its code would be
    // overwritten here.
    if (fault.kind > Fault::Delay) fault.value = static_cast<std::uint32_t>(Below(60));
    m_player.platform.Fault(fault);
    return Velkor::Sprintf("spoil %s%s by %d, %u", fault.server, fault.user, static_cast<int>(fault.kind), fault.value);
}

/// The account server and the verification servers stop answering, even requests that were sent before.
std::string Arrival::LoseNetwork() {
    AppCross::Instance()->SetIsHaveNetwork(false);
    // The "web" server isn't in this list, so its pages get no fault here.
    for (const char* server : kServers) m_player.platform.Fault({.kind = Fault::Silence, .server = server, .times = 0});
    return "lose the network";
}

std::string Arrival::FindNetwork() {
    if (GetAppIsHaveNetWork()) return {};
    AppCross::Instance()->SetIsHaveNetwork(true);
    // Also removes faults left by SpoilServer, not just those of LoseNetwork.
    m_player.platform.ClearFaults();
    return "find the network";
}

std::string Arrival::StartAnew() {
    // The name must be copied before the logout, as it is compared with the next one.
    const std::string user = m_player.user.GetUserName();
    if (!m_player.Page() || !m_player.user.GetUserClient()->IsConnected() || HasSeat()) return {};
    m_player.platform.ClearFaults();
    AppCross::Instance()->ForceLogout();
    UserPreferences& preferences = *UserPreferences::Instance();
    preferences.showAccountAndPassword = preferences.transferLogin = false;  // a restart of the app resets these
    m_player.Await([] { return Stage(); });
    // After a handover, the stored login may belong to somebody else, so there is no name to
    // expect. The flag may be cleared only after this check.
    if (!m_isHandedOver) AwaitOutcome(user, "was signed in before the app started anew");
    m_isHandedOver = false;
    return "start anew after " + user;
}

std::string Arrival::LoseLink() {
    const std::string user = m_player.user.GetUserName();
    if (!m_player.user.GetUserClient()->IsConnected()) return {};
    // At a table, the platform must notice the loss. Otherwise the hand would be played on while the player signs in with another account.
    const bool isNoticed = Below(2) || HasSeat();
    m_player.platform.Fault({.kind = isNoticed ? Fault::Reset : Fault::Vanish, .user = user});
    m_player.platform.Pay(user, 0);                                       // any frame from the platform triggers the fault
    const bool awaitsOther = UserPreferences::Instance()->transferLogin;  // another app has handed over a login that is still pending
    // Comparing names makes sense only if the app returns to the login stage by itself. If it
    // hasn't noticed the loss in time or a handover is pending, the act ends without a check.
    if (m_player.Page() && !awaitsOther && m_player.Await([] { return Stage(); }))
        AwaitOutcome(user, "was signed in before the connection broke");
    return Velkor::Sprintf("lose the link%s", isNoticed ? "" : " unnoticed");
}

std::string Arrival::SignOut() {
    engine::Events::Send(LobbyEvent::kLogout);
    m_player.Await([] { return Stage(); });
    return "sign out";
}

/*
 * Runs GuestRequest against web pages of the practice platform and checks which credential a
 * device gets, what is sent for it and what is left behind. The request is a state machine that
 * moves only when Process() is called, so each test sets the login flag, starts a run and keeps
 * stepping until a credential or a resting state is reached. The files in the current directory
 * are the device's memory between runs, which is why GuestWorld clears them first.
 */
#include <gmock/gmock.h>
#include <json/value.h>

#include <fstream>

#include "LoginWorld.h"
#include "app/device/DeviceCross.h"
#include "core/files/Json.h"
#include "login/guest/GuestRequest.h"
#include "practice/Hub.h"
#include "tests/support/TraceLines.h"

using namespace PvMobile;

namespace {

// Paths of the platform's pages, used both to replace a page and to count its requests. A
// session's path goes on after its last slash.
constexpr char kIdentifier[] = "/api/devices/identifier", kMapping[] = "/User.svc/DeviceUniqueCodeMapping",
               kSession[] = "/api/devices/identifiers/device-storage-installation/", kCredential[] = "/SSO.svc/GuestLoginOfPV";

// A device that has never had a guest: both groups of stored files are deleted, since those of an
// earlier test would bring its guest back.
struct GuestWorld : LoginWorld {
    GuestWorld() : LoginWorld({}, 4) {
        host["UrlConnect.getAndOpenMacAddress"] = "02:00:00:00:00:07";
        Forget("app-");
        Forget("shared-");
    }

    /// Deletes what the device has stored: the files of the app, or those that stay when the app is removed.
    static void Forget(const std::string& part) {
        for (const auto& file : std::filesystem::directory_iterator(std::filesystem::current_path())) {
            if (file.path().filename().string().starts_with(part)) std::filesystem::remove_all(file);
        }
    }

    /// Runs the request once. Returns the credential, or an empty text if it ends without one.
    std::string Run(const engine::Strong<GuestRequest>& guest, bool login) {
        guest->SetGuestLogin(login);
        guest->RequestUserLC();
        return Await(guest);
    }
    std::string Await(const engine::Strong<GuestRequest>& guest) {
        std::string credential;
        // Together with the call in the loop, the request is stepped twice before its state is
        // first looked at. It may start from one of the states that end the wait, and needs the
        // chance to leave it.
        guest->Process();
        app.RunUntil([&] {
            guest->Process();
            const auto state = guest->GetState();
            // GetUserLC() fills the text only with a finished credential, so it stays empty when a
            // state ends the wait. STATE_WAIT_SELECT ends it too, because the request can't go on
            // without the player's choice.
            return guest->GetUserLC(credential) || state == GuestRequest::STATE_INIT || state == GuestRequest::STATE_FAILED ||
                   state == GuestRequest::STATE_WAIT_SELECT;
        });
        return credential;
    }

    /// The platform knows two old guest accounts of this device.
    void HaveTwoOldGuests() {
        platform.Page(kMapping, [](const practice::web::Request& request) -> practice::web::Answer {
            // The app asks twice with different identifiers, and the advertising one is in just
            // one of the bodies. Two different tokens in the answers make two guests.
            const bool full = request.body.find("AOS_AdID") != std::string::npos;
            return {200, full ? R"({"ST": "0123456789abMJ", "DD": 7})" : R"({"ST": "0123456789abRUV2", "DD": 8})"};
        });
    }
};

}

TEST(GuestRequest, ADeviceKeepsItsGuest) {
    GuestWorld world;
    const engine::Strong<GuestRequest> first = GuestRequest::Create();
    for (const int bindings : {1, 0}) {  // the second time, the device already has all its identifiers
        // Drops the requests counted so far, so that the check below sees this run alone.
        world.web.TakeAsked();
        EXPECT_EQ(world.Run(first, false), "");
        EXPECT_EQ(world.web.TakeAsked()[kIdentifier], bindings);
    }
    const std::string credential = world.Run(first, true);
    EXPECT_NE(credential, "");

    // The app's own data is gone, but the device's is still there.
    GuestWorld::Forget("app-");
    // A new request object can know the guest only from the shared files, which were kept.
    EXPECT_EQ(world.Run(GuestRequest::Create(), true), credential);
}

TEST(GuestRequest, ALoginPressedDuringARunGetsItsCredential) {
    // The numbers of frames let the button be pressed at different stages of a run that began
    // without a login.
    for (const int frames : {1, 8, 30}) {
        GuestWorld world;
        const engine::Strong<GuestRequest> guest = GuestRequest::Create();
        guest->RequestUserLC();
        for (int i = 0; i < frames; ++i) {
            guest->Process();
            world.app.Step();
        }
        guest->SetGuestLogin(true);
        guest->RequestUserLC();
        std::string credential;
        EXPECT_TRUE(world.app.RunUntil([&] {
            guest->Process();
            return guest->GetUserLC(credential);
        })) << frames;
    }
}

TEST(GuestRequest, PlayerChoosesBetweenTwoGuestsOfOneDevice) {
    GuestWorld world;
    world.HaveTwoOldGuests();
    std::string token;
    // Records which guest's token is sent, as the answer is the same for both.
    world.platform.Page(kCredential, [&](const practice::web::Request& request) -> practice::web::Answer {
        Json::Value asked;
        Velkor::ParseJson(request.body, asked);
        token = asked["S_TOKEN"].asString();
        return {200, R"({"WI": "Succeed", "RD": "code"})"};
    });
    const engine::Strong<GuestRequest> guest = GuestRequest::Create();
    // The result is ignored, because this run stops at the question.
    world.Run(guest, true);
    ASSERT_EQ(guest->GetState(), GuestRequest::STATE_WAIT_SELECT);
    guest->LoginRuv2Guest();
    EXPECT_EQ(world.Await(guest), "code");
    EXPECT_EQ(token, "0123456789abRUV2");

    // An automatic login uses the stored choice without asking.
    UserPreferences::Instance()->SetKeyAndValue("SelectGuestAccount", "Mj");
    guest->setAutoLogin(true);
    EXPECT_EQ(world.Run(guest, true), "code");
    EXPECT_EQ(token, "0123456789abMJ");
}

TEST(GuestRequest, FailsWithTheServiceAndStartsOver) {
    GuestWorld world;
    const engine::Strong<GuestRequest> guest = GuestRequest::Create();
    // Completes one run without a login first, so the failures below come from the replaced page
    // and not from a new device.
    world.Run(guest, false);
    // Covers bodies that aren't JSON or aren't an object, a server error, a refusal with status
    // 200, and a session token that the platform doesn't know.
    const std::pair<const char*, practice::web::Answer> cases[] = {
        {kMapping, {200, "<html>"}},
        {kSession, {500, "{}"}},
        {kSession, {200, R"({"status": "error", "message": "no"})"}},
        {kSession, {200, R"({"status": "success", "data": {"sessionToken": "SSSSSSSSSSSSother"}})"}},
        {kCredential, {200, R"({"WI": "Failed"})"}},
        {kCredential, {200, "[]"}},
    };
    for (const auto& [path, answer] : cases) {
        // The pages are copied before one is replaced and put back afterwards, so that each case
        // has a single fault.
        const auto pages = world.platform.GetHub().pages;
        // Compares pointers, not texts, which works because the table holds kSession itself. The
        // star covers the rest of the path.
        world.platform.Page(path == kSession ? std::string(kSession) + "*" : path, [answer = answer](const auto&) { return answer; });
        EXPECT_EQ(world.Run(guest, true), "");
        EXPECT_EQ(guest->GetState(), GuestRequest::STATE_FAILED) << path << ' ' << answer.body;
        world.platform.GetHub().loop.Run([&] { world.platform.GetHub().pages = pages; });
        // The same object has to recover, as a player would simply press the button again.
        EXPECT_NE(world.Run(guest, true), "");
    }
}

TEST(GuestRequest, IdentifiersFromFilesAreEncodedInTheRequest) {
    GuestWorld world;
    // Put into the address as it is, "&game=1" would pass as a second field and "#" would cut off
    // the rest. Both fields must arrive unchanged.
    DeviceCross::Instance()->SaveUUIDDeviceStorage("../x?a=b&game=1#%");
    std::string asked;
    world.platform.Page(kIdentifier, [&](const practice::web::Request& request) -> practice::web::Answer {
        asked = request.Field("game") + ' ' + request.Field("device-storage-installation");
        // The failure ends the run early; the fields have been recorded by then.
        return {500, ""};
    });
    world.Run(GuestRequest::Create(), false);
    EXPECT_EQ(asked, "1006 ../x?a=b&game=1#%");
}

TEST(GuestRequest, TokensAndLoginCodesAreNeverTracedOrStored) {
    // Listens at the most detailed level, and from before the world exists, so that its start is
    // covered too.
    TraceLines lines(Velkor::Trace::Verbose);
    GuestWorld world;
    const engine::Strong<GuestRequest> guest = GuestRequest::Create();
    const std::string credential = world.Run(guest, true);
    // An empty credential would be found in every text and make the checks below meaningless.
    ASSERT_NE(credential, "");
    const std::string token = "SSSSSSSSSSSS";  // all tokens of the practice platform begin like this
    EXPECT_FALSE(lines.Has(credential) || lines.Has(token));
    for (const auto& file : std::filesystem::recursive_directory_iterator(std::filesystem::current_path())) {
        if (!file.is_regular_file()) continue;
        std::stringstream text;
        // An empty file adds nothing and leaves the text empty, which is fine for the search.
        text << std::ifstream(file.path()).rdbuf();
        for (const std::string& secret : {credential, token}) EXPECT_EQ(text.str().find(secret), std::string::npos) << file.path();
    }
}

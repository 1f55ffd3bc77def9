#include <gmock/gmock.h>

#include "app/web/WebSprite.h"
#include "engine/system/Files.h"
#include "engine/system/JavaHost.h"
#include "practice/web/Picture.h"
#include "tests/support/Headless.h"
#include "tests/support/PracticeWeb.h"

using namespace PvMobile;
using engine::Size;

namespace {

// Starts with an empty cache folder, so files from an earlier test can't answer a request.
struct WebPictures {
    WebPictures() {
        Velkor::TickClock::RunFaster(10);
        engine::Files::RemoveFolder("cache");
        engine::Files::MakeFolder("cache");
        // Answers in the form the app expects: "1" or "0" for whether the file exists, followed
        // directly by its path.
        engine::JavaHost::Answer("com/orvel/utility/CacheFile", "getImagePath", [](const auto& arguments) {
            const std::string path = engine::Files::WritablePath() + "cache/" + std::get<std::string>(arguments.at(0));
            return (engine::Files::Exists(path) ? '1' : '0') + path;
        });
        Offer(40);
    }

    // Can be called again to replace the picture, as a server does when a player changes it.
    void Offer(std::uint32_t size) {
        web.platform.Page("/picture.png", [size](const auto&) {
            return practice::web::Answer{200, practice::web::Png(size, size, [](auto, auto) { return 0xffu; }), "image/png"};
        });
    }
    // The last two values form the name in the cache, "Avatar_ana.png".
    WebObject::WebObjectRequestSetting Ask(const std::string& path) const { return {web.platform.Url(path), "ana.png", "Avatar"}; }

    /// Sends the request and runs frames until it succeeds or fails. Returns "shown" or "failed".
    std::string Fetch(WebSprite& sprite, const WebObject::WebObjectRequestSetting& setting) {
        // Callbacks append rather than assign, so a second call would give "shownshown" and fail
        // the comparison.
        std::string outcome;
        sprite.SetSuccessCallback([&] { outcome += "shown"; });
        sprite.SetErrorCallback([&] { outcome += "failed"; });
        sprite.SendRequest(setting);
        app.RunUntil([&] { return !outcome.empty(); }, std::chrono::seconds(60));
        // Leaves time for an unwanted second callback to show up.
        app.Run(std::chrono::milliseconds(200));
        return outcome;
    }

    Headless app{Headless::Running};
    PracticeWeb web;
};

}

TEST(WebSprite, ShowsThePictureFromTheWebAndThenFromTheCache) {
    WebPictures pictures;
    auto& sprite = pictures.app.Add(WebSprite::Create());
    EXPECT_EQ(pictures.Fetch(sprite, pictures.Ask("/picture.png")), "shown");
    EXPECT_EQ(sprite.ContentSize(), Size(40, 40));
    EXPECT_TRUE(engine::Files::Exists("cache/Avatar_ana.png"));
    // `TakeAsked` also empties the list, so each later count covers only the requests since the
    // previous one.
    EXPECT_EQ(pictures.web.TakeAsked().size(), 1u);

    auto& second = pictures.app.Add(WebSprite::Create());
    bool known = false;
    second.SetSuccessCallback([&] { known = true; });
    // No frame runs before the next check: for a cached picture, the callback comes during this
    // call.
    second.SendRequest(pictures.Ask("/picture.png"));
    EXPECT_TRUE(known);
    EXPECT_EQ(second.ContentSize(), Size(40, 40));
    EXPECT_EQ(pictures.web.TakeAsked().size(), 0u);

    // The cache contains a network's sign-in page instead of the picture.
    engine::Files::Write("cache/Avatar_ana.png", "<html>sign in</html>");
    // A file in the cache that isn't a picture is no hit; the picture is downloaded again.
    EXPECT_EQ(pictures.Fetch(second, pictures.Ask("/picture.png")), "shown");
    EXPECT_EQ(pictures.web.TakeAsked().size(), 1u);

    // The phone has cleared the app's cache in the meantime.
    engine::Files::RemoveFolder("cache");
    engine::Files::MakeFolder("cache");
    // Three sprites want the same picture before any answer is there. They must share one request,
    // and all must show its result.
    std::vector<WebSprite*> sprites;
    for (int i = 0; i < 3; ++i) {
        sprites.push_back(&pictures.app.Add(WebSprite::Create()));
        sprites.back()->SendRequest(pictures.Ask("/picture.png"));
    }
    EXPECT_TRUE(pictures.app.RunUntil(
        [&] { return std::ranges::all_of(sprites, [](const WebSprite* each) { return each->ContentSize() == Size(40, 40); }); }));
    EXPECT_EQ(pictures.web.TakeAsked()["/picture.png"], 1);

    pictures.Offer(60);
    auto refresh = pictures.Ask("/picture.png");
    // Without this, the cached picture of 40 would be shown instead of the new one of 60.
    refresh.refresh = true;
    EXPECT_EQ(pictures.Fetch(second, refresh), "shown");
    EXPECT_EQ(second.ContentSize(), Size(60, 60));

    // A picture that is larger than `mostSide` isn't shown, whether it was downloaded or cached.
    auto chosen = pictures.Ask("/picture.png");
    // One less than the side of the picture now offered.
    chosen.mostSide = 59;
    for (int time = 0; time < 2; ++time) {
        auto& small = pictures.app.Add(WebSprite::Create());
        pictures.Fetch(small, chosen);
        EXPECT_EQ(small.ContentSize(), Size());
    }
}

TEST(WebSprite, KeepsAPictureInTheFolderOfItsNameAndNoneOutsideTheCache) {
    WebPictures pictures;
    const std::string picture = practice::web::Png(20, 20, [](auto, auto) { return 0xffu; });
    // Two obstacles inside the cache: a folder that has the name of a wanted picture, and a file
    // where a folder is needed.
    engine::Files::MakeFolder("cache/a folder");
    // "own.png" lies outside the cache and measures 20, so a sprite that read it would show a size
    // that no case expects.
    for (const char* file : {"own.png", "cache/a file"}) engine::Files::Write(file, picture);
    const struct {
        std::string name, outcome;
    } cases[] = {
        {"五月/news/ana.png", "shown"},
        {"%2e%2e/ana.png", "shown"},
        {"../ana.png", "failed"},
        {"../own.png", "failed"},
        {"五月/../../own.png", "failed"},
        {"..\\ana.png", "failed"},
        {engine::Files::WritablePath() + "own.png", "failed"},
        {"a folder", "failed"},
        {"a file/ana.png", "failed"},
    };
    // Numbers the addresses, so each case has a request of its own and can't be served by the
    // answer to an earlier one.
    int page = 0;
    for (const auto& [name, outcome] : cases) {
        auto& sprite = pictures.app.Add(WebSprite::Create());
        const std::string url = pictures.web.platform.Url("/picture.png?" + std::to_string(++page));
        // Folders in a name are created as needed. "%2e%2e" is taken literally as a folder name,
        // so it stays inside the cache and is shown, unlike "..".
        EXPECT_EQ(pictures.Fetch(sprite, {.url = url, .name = name, .timeout = 2}), outcome) << name;
        EXPECT_EQ(sprite.ContentSize(), outcome == "shown" ? Size(40, 40) : Size()) << name;
    }
    // The refused names must neither overwrite the file outside nor create a new one beside it.
    EXPECT_EQ(engine::Files::Read("own.png"), picture);
    EXPECT_FALSE(engine::Files::Exists("ana.png"));
}

TEST(WebSprite, FitsThePictureIntoItsTarget) {
    WebPictures pictures;
    ASSERT_TRUE(engine::Files::Write("wait.png", practice::web::Png(20, 10, [](auto, auto) { return 0xffu; })));
    auto& sprite = pictures.app.Add(WebSprite::Create("wait.png", {0, 0, 100, 80}));
    // Without a policy, the 20x10 picture is stretched to the whole target.
    EXPECT_EQ(sprite.BoundingBox().size, Size(100, 80));
    EXPECT_EQ(pictures.Fetch(sprite, pictures.Ask("/picture.png")), "shown");
    EXPECT_EQ(sprite.BoundingBox().size, Size(100, 80));

    // The picture needs a factor of 5 to fill the width of 100 and 8 to fill the height of 80.
    // `Cover` takes the larger, giving 160x80, and `Inside` the smaller, giving 100x50; the other
    // two fix one side.
    const std::pair<ResolutionPolicy, Size> cases[] = {{ResolutionPolicy::Cover, {160, 80}},
                                                       {ResolutionPolicy::Inside, {100, 50}},
                                                       {ResolutionPolicy::Height, {160, 80}},
                                                       {ResolutionPolicy::Width, {100, 50}}};
    for (const auto& [policy, size] : cases) {
        sprite.SetTextureRect({0, 0, 100, 80}, policy);
        sprite.SetTextureWithFile("wait.png");
        EXPECT_EQ(sprite.BoundingBox().size, size) << static_cast<int>(policy);
    }
    sprite.ClearTexture();
    EXPECT_EQ(sprite.ContentSize(), Size());
}

TEST(WebSprite, AsksThreeTimesForAMissingPicture) {
    WebPictures pictures;
    // A sign-in page comes with status 200, so only its content reveals that it is no picture,
    // here even after a line break and in mixed case.
    pictures.web.platform.Page("/sign-in", [](const auto&) { return practice::web::Answer{200, "\n<!doctype HTML><title>Wi-Fi"}; });
    auto& sprite = pictures.app.Add(WebSprite::Create());
    // Each path comes twice: an earlier failure must not be remembered, so the second request gets
    // its full three attempts too.
    for (const char* path : {"/missing.png", "/missing.png", "/sign-in", "/sign-in"}) {
        EXPECT_EQ(pictures.Fetch(sprite, pictures.Ask(path)), "failed");
        EXPECT_EQ(pictures.web.TakeAsked()[path], 3);
    }
    EXPECT_FALSE(engine::Files::Exists("cache/Avatar_ana.png"));
    // The request isn't repeated if the server doesn't answer at all.
    pictures.web.platform.Fault({practice::Fault::Silence, 0, "web", 0, "/picture.png"});
    auto setting = pictures.Ask("/picture.png");
    setting.timeout = 5;
    EXPECT_EQ(pictures.Fetch(sprite, setting), "failed");
    EXPECT_EQ(pictures.web.TakeAsked()["/picture.png"], 1);
}

TEST(WebSprite, FollowsTheAddressThatASocialNetworkAnswers) {
    WebPictures pictures;
    // The first answer is JSON that only names the picture's address.
    const std::string description = R"({"data":{"url":")" + pictures.web.platform.Url("/picture.png") + "\"}}";
    pictures.web.platform.Page("/social", [&](const auto&) { return practice::web::Answer{200, description}; });
    auto& sprite = pictures.app.Add(WebSprite::Create());
    auto setting = pictures.Ask("/social");
    // This kind makes the sprite take the address from the answer and fetch that, instead of
    // reading the answer as a picture.
    setting.cache = WebRequest::SocialPicture;
    EXPECT_EQ(pictures.Fetch(sprite, setting), "shown");
    EXPECT_EQ(sprite.ContentSize(), Size(40, 40));
}

TEST(WebObject, PostsAndStoresTheAnswer) {
    WebPictures pictures;
    // Sends back the content type and the body, so the stored file shows exactly what was posted.
    pictures.web.platform.Page(
        "/post", [](const auto& request) { return practice::web::Answer{200, request.headers.at("content-type") + '|' + request.body}; });
    struct Case {
        std::string json;
        std::vector<std::pair<std::string, std::string>> form;
        std::string answer;
    };
    // A JSON text is posted as it is; with an empty one, the form is encoded instead.
    const Case cases[] = {{R"({"id":1})", {}, R"(application/json; charset=utf-8|{"id":1})"},
                          {"", {{"a", "1"}, {"b", "2"}}, "application/x-www-form-urlencoded|a=1&b=2"}};
    for (const Case& post : cases) {
        auto setting = pictures.Ask("/post");
        setting.cache = WebRequest::CacheFile;
        // Both cases use the same cache file. Without a refresh, the second could be answered with
        // what the first has stored.
        setting.refresh = true;
        setting.method = engine::HttpRequest::Method::Post;
        setting.json = post.json;
        setting.form = post.form;
        auto object = std::make_unique<WebObject>();
        object->SetSuccessCallback([&] { object = nullptr; });  // callers may destroy the object in this callback
        object->SendRequest(setting);
        // The object isn't part of a scene, so it has to be driven by hand. `RequestProcess` may
        // destroy it, hence the new look at the pointer afterwards.
        EXPECT_TRUE(pictures.app.RunUntil([&] {
            if (object) object->RequestProcess();
            return !object;
        }));
        EXPECT_EQ(engine::Files::Read("cache/Avatar_ana.png"), post.answer);
    }
}

TEST(WebClient, IgnoresTheAnswerToAnEarlierPost) {
    WebPictures pictures;
    pictures.web.platform.Page("/login", [](const auto& request) { return practice::web::Answer{200, request.body}; });
    WebRequest request{pictures.web.platform.Url("/login"), "", WebRequest::KeepNothing};
    request.method = engine::HttpRequest::Method::Post;
    request.postData = "ana";
    WebClient::SendHttpRequest(request);
    while (pictures.web.TakeAsked().empty()) std::this_thread::sleep_for(std::chrono::milliseconds(1));

    // Set only after the server has received the first request, so it is the second answer that is
    // held back. The first one then has time to arrive while the second is awaited at the same
    // address.
    pictures.web.platform.Fault({practice::Fault::Delay, 1000, "web", practice::Fault::kAnyCommand, "/login"});
    // Gives up the first request, so its "ana" must not count as the answer to the next.
    WebClient::RemoveHttpRequest(request.url);
    request.postData = "bob";
    WebClient::SendHttpRequest(request);
    WebResponse response;
    EXPECT_TRUE(pictures.app.RunUntil([&] { return WebClient::IsHttpComplete(request.url, response); }));
    EXPECT_EQ(response.body, "bob");
}

TEST(WebClient, LateAnswersAreCachedUnlessTheyContainAToken) {
    WebPictures pictures;
    // The token comes first, because the other round leaves "cache/late" behind.
    for (const bool isToken : {true, false}) {
        WebRequest request{pictures.web.platform.Url("/picture.png"), "late", isToken ? WebRequest::KeepNothing : WebRequest::CacheFile};
        request.onlySafe = isToken;
        WebClient::SendHttpRequest(request);
        // Clears the client before the answer is there. The answer must still arrive, and whether
        // it is stored depends on the request.
        WebClient::Clear();
        WebResponse response;
        EXPECT_TRUE(pictures.app.RunUntil([&] { return WebClient::IsHttpComplete(request.url, response); }));
        EXPECT_EQ(engine::Files::Exists("cache/late"), !isToken);
    }
}

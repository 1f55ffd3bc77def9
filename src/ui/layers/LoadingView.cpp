/*
 * Runs the single loading view, which lies over the stages as the loop's overlay. The public calls
 * settle whether there is a download, then one common step picks the form, arranges the parts for
 * it, blocks touches and enters the view. Hiding undoes all this and resets the state for the next
 * showing. During a download, callers only report a percentage; the frame handler moves the bar
 * towards it in small steps.
 */
#include "ui/layers/LoadingView.h"

#include <json/value.h>

#include "app/names/SharedNames.h"
#include "app/settings/AppConstants.h"
#include "core/Random.h"
#include "core/files/Json.h"
#include "core/time/TickClock.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Progress.h"
#include "engine/pictures/Sprite.h"
#include "engine/scenes/FlickAnimation.h"
#include "engine/system/Files.h"
#include "engine/text/BitmapText.h"
#include "ui/UiHooks.h"
#include "ui/layers/MaskLayer.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/AnimationCreater.h"

namespace PvMobile {

using engine::Files;
using engine::FlickAnimation;
using engine::Node;
using engine::Screen;
using engine::Sprite;
using engine::Vec2;

namespace {

#define LOADING_FOLDER "CommonResource/Loading/"

// Fractions of the view.
constexpr Vec2 kAnimationAtDownload{0.3045f, 0.1659f}, kAnimation{0.3505f, 0.1409f}, kGamePictureShift{0.1498f, -0.04f},
    kPercentOffset{0.18f, 0.005f}, kBar{0.3502f, 0.1019f}, kAdvertisement{0.3495f, 0.511f};

constexpr int kTouchPriority = -50000;  // the loading view gets touches before all nodes of the stages
constexpr std::uint64_t kHoldNews = 500;

Node* StartFlick(const std::string& file, float framesPerSecond = 0) {
    FlickAnimation* flick = AnimationCreater::GetFlick(file);
    // An empty node stands in for an animation that can't be loaded, so callers can place and
    // scale the result without a null check.
    if (!flick) return Node::Create();
    flick->SetAnchor(0.5f, 0.5f);
    flick->SetFrame(0);
    if (framesPerSecond) flick->SetFrameRate(framesPerSecond);
    flick->SetLooped(true);
    flick->Start();
    return flick;
}

}

LoadingView* LoadingView::Instance() {
    // The strong pointer is allocated and never freed, so the view lives until the process ends
    // and isn't destroyed among the other statics.
    static auto& view = *new engine::Strong<LoadingView>(engine::Make<LoadingView>());
    return view;
}

engine::Node* LoadingView::MakeSign() {
    Node* sign = StartFlick(LOADING_FOLDER "LoadingCar.flick");
    sign->SetScale(sign->Scale() * 0.7f);
    return sign;
}

// --- Building

bool LoadingView::Init() {
    if (!Layer::Init()) return false;
    m_holdUntil = Velkor::TickClock::Now();
    engine::SpriteFrames::AddSheet(LOADING_FOLDER "LoadingV2.plist");
    AddChild(MaskLayer::CreateMaskLayer());

    const engine::Size visible = Screen::VisibleSize();
    m_background = Sprite::Create(LOADING_FOLDER "LoadingBackground.png");
    m_background->SetPosition(DisplayFix::Center());
    // A width of 0 skips the scaling, which would divide by it.
    if (const float width = m_background->ContentSize().width) m_background->SetScale(visible.width / width, 1.33f);
    AddChild(m_background);

    BuildView();
    BuildBar();

    m_spinner = MakeSign();
    m_spinner->SetPosition(DisplayFix::Center() + DisplayFix::Points(Vec2{50, 0}));
    AddChild(m_spinner);

    m_touches = engine::TouchListener::Create();
    m_touches->swallows = true;
    // The listener claims touches only while the view is loading.
    m_touches->began = {this, [this] { return m_loading; }};
    SetVisible(false);
    WantFrames();
    return true;
}

void LoadingView::BuildView() {
    m_view = MossCreater::GetMossView(LOADING_FOLDER "LoadingView.csb");
    if (!m_view) m_view = Node::Create();
    m_view->SetAnchor(0.5f, 0.5f);
    m_view->SetPosition(DisplayFix::Center());
    AddChild(m_view);
    const auto find = [&](const char* name) {
        Node* node = m_view->Find(name);
        return node ? node : Node::Create();
    };
    m_news = find("NewsLayer");
    m_gameAd = find("GameAd");
    // The tag records whose picture the node holds; `kNoLayer` means none.
    m_gameAd->SetTag(kNoLayer);
    if (Node* logo = m_news->Find("LOGO")) logo->SetVisible(false);
    if constexpr (ConfigCross::IsMahjongProduct()) {
        if (Node* star = m_view->Find("IMG_LOADING_STAR_2"); star && star->Parent()) {
            auto* picture = Sprite::Create(LOADING_FOLDER "IMG_LOADING_LUMO_MJ.png");
            picture->SetPosition(920, 272);
            star->Parent()->AddChild(picture);
            star->RemoveFromParent();
        }
    }

    m_animation = StartFlick(LOADING_FOLDER "LoadingText.flick", 18);
    m_view->AddChild(m_animation);

    const engine::Rect box(0, 0, Screen::Points(637), Screen::Points(297));
    m_advertisement = WebSprite::Create();
    m_advertisement->SetTextureRect(box, ResolutionPolicy::Stretch);
    m_advertisement->SetPosition(DisplayFix::Percent(m_view, kAdvertisement));
    m_news->AddChild(m_advertisement);
}

void LoadingView::BuildBar() {
    m_barBackground = m_view->Find("loadingBar_Bg");
    if (!m_barBackground) m_barBackground = Node::Create();
    // The strong reference keeps the sprite alive after it has left its parent and before the bar
    // takes it.
    engine::Strong<Sprite> content = m_view->FindOf<Sprite>("loadingBar_Content");
    if (!content) content = Sprite::Create();
    content->RemoveFromParent();
    m_bar = engine::Progress::Create(content);
    m_view->AddChild(m_bar);

    m_percent = engine::BitmapText::Create("0%", "CommonResource/BMFont/LoadingGold.fnt");
    m_percent->SetName("Percent");
    // Anchored at its right edge, the text grows to the left, so the percent sign stays in place
    // from 0% to 100%.
    m_percent->SetAnchor(1, 0.5f);
    m_percent->SetScale(0.32f);
    m_view->AddChild(m_percent);

    m_tip = engine::Label::Create({}, FONT_CHINESE, Screen::Points(26));
    m_tip->SetShadow({139, 105, 20}, {0, -2});
    m_view->AddChild(m_tip);
}

// --- Showing and hiding

void LoadingView::Loading() {
    if (m_loading) return;
    m_downloaded = true;
    ShowLoading(Form::Opaque);
}

void LoadingView::AlphaLoading() {
    if (!m_loading) ShowLoading(Form::Translucent);
}

void LoadingView::DownloadLoading() {
    // A running download keeps its progress; a second call would otherwise set the bar back to 0.
    if (m_loading && !m_downloaded) return;
    // Must come before the flag is cleared, because `UnLoading` sets it to true again.
    UnLoading();
    m_downloaded = false;
    ShowLoading(Form::Opaque);
    UpdateDownloadPercent(-1);
}

void LoadingView::ShowLoading(Form form) {
    m_loading = true;
    m_form = form;
    // Only the opaque form can become a game picture. If there is no usable picture, the form
    // stays opaque and the news is shown.
    if (form == Form::Opaque && m_layerType != kNoLayer && ShowGamePicture()) m_form = Form::GamePicture;
    if (m_form == Form::Opaque) ShowAdvertisement();
    // Needs the final form, so it comes after the choice above.
    Arrange();
    SetVisible(true);
    engine::Input::CancelTouches();  // or a finger that is already down would press its button behind the view
    engine::Input::Add(m_touches, kTouchPriority);
    engine::Loop::SetOverlay(this);
    Enter();
}

bool LoadingView::ShowGamePicture() {
    // The picture for this type is already in the node, so it isn't loaded again.
    if (m_gameAd->Tag() == m_layerType) return true;
    const auto picture = m_gamePictures.find(m_layerType);
    if (picture == m_gamePictures.end() || picture->second.empty() || !Files::Exists(picture->second)) {
        Velkor::Trace::WriteInfo("沒有設定遊戲廣告");
        // The old picture is still in the node, but without its tag it will be loaded anew when
        // its type is next chosen.
        m_gameAd->SetTag(kNoLayer);
        return false;
    }
    auto* sprite = Sprite::Create(picture->second);
    sprite->SetAnchor(0, 0);
    m_gameAd->RemoveAllChildren();
    m_gameAd->AddChild(sprite);
    m_gameAd->SetTag(m_layerType);
    return true;
}

void LoadingView::ShowAdvertisement() {
    // Keeps the news when the view closes and soon opens again, as between two loading steps.
    // Without a picture yet, one is loaded regardless of the time.
    if (Velkor::TickClock::Now() < m_holdUntil && m_advertisement->Frame()) return;
    const auto& next = GetUiHooks().nextAdFile;
    const std::string file = next ? next() : std::string();
    const std::string news = "Lua/BillBoardAd/" + file;
    // The default picture is used if there is no hook, if it gives no name, or if the named file
    // doesn't exist.
    m_advertisement->SetTextureWithFile(!file.empty() && Files::Exists(news) ? news : LOADING_FOLDER "DefaultAD.jpg");
}

void LoadingView::Arrange() {
    const bool translucent = m_form == Form::Translucent, game = m_form == Form::GamePicture;
    m_gameAd->SetVisible(game);
    m_view->SetVisible(!translucent);
    m_news->SetVisible(m_form == Form::Opaque);
    m_background->SetVisible(translucent);
    m_spinner->SetVisible(translucent);
    m_animation->SetVisible(!translucent);
    for (Node* node : std::initializer_list<Node*>{m_tip, m_bar, m_percent, m_barBackground}) node->SetVisible(!m_downloaded);
    // The translucent form hides the whole of `m_view`, so the places of its parts don't matter.
    if (translucent) return;

    const Vec2 shift = game ? kGamePictureShift : Vec2();
    // For a download with a game picture, this gives (0.3045 + 0.1498, 0.1659 - 0.04) = (0.4543,
    // 0.1259), and the percentage then stands at (0.6343, 0.1309).
    const Vec2 animation = (m_downloaded ? kAnimation : kAnimationAtDownload) + shift;
    m_animation->SetPosition(DisplayFix::Percent(m_view, animation));
    m_animation->SetScale(m_downloaded ? 0.5f : 0.4f);
    m_percent->SetPosition(DisplayFix::Percent(m_view, animation + kPercentOffset));
    for (Node* node : std::initializer_list<Node*>{m_tip, m_bar, m_barBackground})
        node->SetPosition(DisplayFix::Percent(m_view, kBar + shift));
}

void LoadingView::UnLoading() {
    // Leaves the overlay alone if something else has taken its place.
    if (engine::Loop::Overlay() == this) engine::Loop::SetOverlay(nullptr);
    Exit();
    engine::Input::Remove(m_touches);
    StopAllActions();  // or a delayed `UnLoading` would hide the view when it is shown again
    const std::uint64_t now = Velkor::TickClock::Now();
    // Reads the flag and the form before they are reset below. A hold that is still running isn't
    // extended: closing at 1000 ms holds the news until 1500, and closing again at 1300 leaves it
    // at that, so frequent reopening can't keep the same news for ever.
    if (m_loading && m_form != Form::Translucent && m_holdUntil <= now) m_holdUntil = now + kHoldNews;
    SetVisible(false);
    m_loading = false;
    m_downloaded = true;
}

void LoadingView::UnLoadingDelay(float seconds) {
    // A delay that is already running keeps its time, and further calls are ignored.
    if (!m_loading || RunningActions()) return;
    RunAction(engine::Sequence({engine::Delay(seconds), engine::Call({this, &LoadingView::UnLoading})}));
}

// --- Download

void LoadingView::UpdateDownloadPercent(int percent) {
    if (percent < 0) {
        m_bar->SetPercent(0);
        m_percent->SetText("0%");
        m_reported = 0;
        return;
    }
    // Reports can only raise the target: 40 after 60 leaves 60, and 120 counts as 100. The bar
    // itself moves in `OnFrame`.
    m_reported = std::max(m_reported, std::min(percent, 100));
}

// Asks the bar and not the reported value, so this stays false while the bar is still catching up.
bool LoadingView::IsLoadingCompelete() const { return m_downloaded || m_bar->Percent() >= 100; }

void LoadingView::OnFrame(float dt) {
    const float shown = m_bar->Percent();
    if (m_downloaded || static_cast<float>(m_reported) <= shown) return;
    const bool complete = m_reported > 99;
    if (complete) {
        // Without a wait, the bar moves 3 points in every frame: from 40 to 100 in 20 frames.
        m_stepInterval = 0;
    } else if (m_stepTime == 0) {
        // A new wait is drawn only when a step begins and then kept until that step is done. Each
        // step is one point, so the bar advances unevenly.
        constexpr float kIntervals[] = {1.0f, 2.0f, 0.3f};
        m_stepInterval = kIntervals[Velkor::GenRandomUint(1, 3) - 1];
    }
    m_stepTime += dt;
    if (m_stepTime < m_stepInterval) return;
    m_stepTime = 0;
    // The cap matters for the last step, for example from 98 to 100 instead of 101.
    m_bar->SetPercent(std::min(shown + (complete ? 3.0f : 1.0f), 100.0f));
    m_percent->SetText(Velkor::Sprintf("%d%%", static_cast<int>(m_bar->Percent())));
}

void LoadingView::SetDownloadTip(TipType tip) {
    constexpr const char* kTips[] = {"進入遊戲", "檢查更新", "資源下載中，請耐心等候...", "驗證資料"};
    // A value outside the table is ignored; a negative one becomes a huge index and fails the same
    // test.
    if (const auto index = static_cast<std::size_t>(tip); index < std::size(kTips)) SetLoadingText(kTips[index]);
}

// --- Pictures of the lobby's pages

void LoadingView::SetLayerType(int type) {
    ReadConfig();
    // An unknown type leaves the earlier choice in place. A type with an empty path is accepted
    // here, but `ShowGamePicture` then falls back to the news.
    if (m_gamePictures.contains(type)) m_layerType = type;
}

void LoadingView::ReadConfig() {
    constexpr char kConfig[] = "Lua/LuaResource/Loading/LoadingConfig.json";
    // The filled map also serves as the sign that the file has been read. After a failure it is
    // still empty, so the next call tries again.
    if (!m_gamePictures.empty()) return;
    const auto text = Files::Read(kConfig);
    if (!text) return;
    Json::Value config;
    std::string errors;
    if (!Velkor::ParseJson(*text, config, &errors)) {
        Velkor::Trace::WriteError("LoadingConfig Parse Error: %s", errors);
        return;
    }
    // The type is checked first because JsonCpp doesn't allow a lookup by name in an array or a
    // plain value.
    const Json::Value types = config.isObject() ? config["LayerType"] : Json::Value();
    if (!types.isObject()) return;
    // The keys are numbers written as text: "12" becomes 12, and a key that doesn't start with a
    // number becomes 0. A value that isn't a string is stored as an empty path.
    for (const auto& name : types.getMemberNames())
        m_gamePictures[std::atoi(name.c_str())] = types[name].isString() ? types[name].asString() : std::string();
}

}

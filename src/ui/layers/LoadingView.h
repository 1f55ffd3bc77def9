#pragma once
#include <map>
#include <string>

#include "app/web/WebSprite.h"
#include "engine/input/Input.h"
#include "engine/pictures/Progress.h"
#include "engine/text/BitmapText.h"
#include "engine/text/Label.h"
#include "engine/tree/Layer.h"

namespace PvMobile {

/// The texts on the progress bar of a download.
enum class TipType { EnterGame = 0, CheckUpdate = 1, Download = 2, Verify = 3 };

/// The loading view, which covers every stage and blocks all touches there. Code that shows it must also hide it, or use a `LoadingHold`.
class LoadingView : public engine::Layer {
public:
    static LoadingView* Instance();
    /// Creates only the small animation, for a part of a page that waits for its content. It doesn't block touches.
    static engine::Node* MakeSign();
    bool Init() override;

    // `Loading` and `AlphaLoading` do nothing if the view is already visible.
    void Loading();       // covers the screen with a picture and news
    void AlphaLoading();  // darkens the screen and shows a small animation
    /// Covers the screen and shows a progress bar. Replaces what `Loading` or `AlphaLoading` shows.
    void DownloadLoading();
    void UnLoading();
    void UnLoadingDelay(float seconds);
    bool getIsLoading() const { return m_loading; }

    /// The progress bar moves towards the highest percentage that was set: slowly, but fast once that is 100. A value below 0
    /// resets it.
    void UpdateDownloadPercent(int percent);
    bool IsLoadingCompelete() const;  // true if the progress bar has reached 100 %, or if there is none
    void SetLoadingText(const std::string& text) { m_tip->SetText(text); }
    void PushText(const std::string&) {}  // for scripts; the texts aren't shown
    void SetDownloadTip(TipType tip);

    /// Chooses the picture of a lobby page, which the view then shows instead of the news. Ignored if the page has none.
    void SetLayerType(int type);
    void ResetLayerType() { m_layerType = kNoLayer; }

protected:
    void OnFrame(float dt) override;

private:
    static constexpr int kNoLayer = 255;
    enum class Form { Translucent, Opaque, GamePicture };

    void BuildView();
    void BuildBar();
    void ShowLoading(Form form);
    bool ShowGamePicture();
    void ShowAdvertisement();
    void Arrange();
    void ReadConfig();

    bool m_loading = false;
    bool m_downloaded = true;  // false while the progress bar is visible
    Form m_form = Form::Opaque;
    int m_layerType = kNoLayer;
    int m_reported = 0;
    float m_stepTime = 0, m_stepInterval = 0;
    std::uint64_t m_holdUntil = 0;  // if the view opens again before this time, it shows the same news
    std::map<int, std::string> m_gamePictures;

    engine::Strong<engine::Node> m_view, m_news, m_gameAd, m_barBackground, m_spinner, m_animation;
    engine::Strong<engine::Sprite> m_background;
    engine::Strong<engine::Progress> m_bar;
    engine::Strong<engine::BitmapText> m_percent;
    engine::Strong<engine::Label> m_tip;
    engine::Strong<WebSprite> m_advertisement;
    engine::Strong<engine::TouchListener> m_touches;
};

}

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

/// What the player reads under the bar of a download.
enum class TipType { EnterGame = 0, CheckUpdate = 1, Download = 2, Verify = 3 };

/// The one loading screen of the program: over every scene, and no touch gets past it. Each operation is ignored while it would
/// change nothing; who shows it also hides it.
class LoadingView : public engine::Layer {
public:
    static LoadingView* Instance();
    /// The small animation alone, for the part of a page that awaits its content. It covers nothing and stops no touch.
    static engine::Node* MakeSign();
    bool Init() override;

    void Loading();       // a whole picture, with news
    void AlphaLoading();  // a small animation over the present screen
    /// The whole picture with a bar. It also takes over from the other two.
    void DownloadLoading();
    void UnLoading();
    void UnLoadingDelay(float seconds);
    bool getIsLoading() const { return m_loading; }

    /// The bar creeps after the greatest percentage that was told; below 0 it begins anew.
    void UpdateDownloadPercent(int percent);
    bool IsLoadingCompelete() const;  // the bar has arrived, or there is no download
    void SetLoadingText(const std::string& text) { m_tip->SetText(text); }
    void PushText(const std::string&) {}  // scripts call it; nobody reads these texts
    void SetDownloadTip(TipType tip);

    /// A page of the lobby, for a picture of its own in place of the news. One that has none changes nothing.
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
    bool m_downloaded = true;  // false while the form with the bar shows
    Form m_form = Form::Opaque;
    int m_layerType = kNoLayer;
    int m_reported = 0;
    float m_stepTime = 0, m_stepInterval = 0;
    std::uint64_t m_holdUntil = 0;  // until then the shown news stay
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

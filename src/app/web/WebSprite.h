#pragma once
#include "app/web/WebObject.h"
#include "engine/pictures/Sprite.h"

namespace PvMobile {

/// How a picture fills its target rectangle.
enum class ResolutionPolicy {
    Stretch = 0,
    Cover = 1,
    Inside = 2,
    Height = 3,
    Width = 4,
    None = 5,  // the sprite gets the picture's size
};

/// A sprite with a picture from the web. If the device's cache lacks the picture, a placeholder shows until it has been
/// downloaded. While the sprite isn't part of the running scene or of an overlay, the download continues, but the sprite
/// doesn't notice its end.
class WebSprite : public engine::Sprite, public WebObject {
public:
    static WebSprite* Create();
    static WebSprite* Create(const std::string& placeholder);
    static WebSprite* Create(const std::string& placeholder, const engine::Rect& target);  // stretches pictures to the size of `target`
    bool Init() override;
    using Sprite::Init;

    void SendRequest(const WebObjectRequestSetting& setting) override;

    void SetTextureRect(const engine::Rect& target, ResolutionPolicy policy);
    ResolutionPolicy getResolutionPolicy() const { return m_policy; }
    void setResolutionPolicy(ResolutionPolicy policy) { m_policy = policy; }
    void SetTexture(engine::Texture* texture);
    bool SetCacheTexture(const std::string& path);
    void SetTextureWithFile(const std::string& file);  // the file also becomes the placeholder
    void ClearTexture();                               // shows nothing
    void ResetTexture();                               // shows the cached picture, or else the placeholder

    /// Whether a turning symbol shows until the picture has been downloaded. Off by default.
    bool getEnableShowLoading() const { return m_canShowLoading; }
    void setEnableShowLoading(bool enable) { m_canShowLoading = enable; }
    void SetShowLoading(bool show);

protected:
    void OnFrame(float) override { RequestProcess(); }
    void OnSuccess() override;

private:
    void Fit();
    bool HasPlaceFor(const std::string& path) const;

    int m_mostSide = 0;
    bool m_canShowLoading = false;
    ResolutionPolicy m_policy = ResolutionPolicy::None;
    engine::Rect m_target;
    engine::Strong<engine::Sprite> m_loading;
    std::string m_placeholder;
};

}

/*
 * Fills a sprite with a picture from the web, taken from the device's cache if a usable copy is
 * there and downloaded otherwise. `SendRequest` chooses between the two, and a finished download
 * comes back through `OnSuccess`, which reads the stored file with `ResetTexture`. New pictures go
 * through `SetPicture` and then `Fit`, which scales the sprite to `m_target`. Set the target and
 * the policy before the picture, because changing them doesn't rescale the picture on show.
 */
#include "app/web/WebSprite.h"

#include <algorithm>

#include "app/device/DeviceCross.h"
#include "app/names/ResourceNames.h"
#include "engine/motion/Action.h"
#include "engine/system/Files.h"

namespace PvMobile {

WebSprite* WebSprite::Create() { return engine::Make<WebSprite>(); }

WebSprite* WebSprite::Create(const std::string& placeholder) {
    WebSprite* const sprite = Create();
    sprite->SetTextureWithFile(placeholder);
    return sprite;
}

WebSprite* WebSprite::Create(const std::string& placeholder, const engine::Rect& target) {
    WebSprite* const sprite = Create();
    // The target comes first because `SetTextureWithFile` fits the placeholder at once.
    sprite->SetTextureRect(target, ResolutionPolicy::Stretch);
    sprite->SetTextureWithFile(placeholder);
    return sprite;
}

bool WebSprite::Init() {
    // `OnFrame` drives `RequestProcess`, so without frames the end of a download would go
    // unnoticed.
    WantFrames();
    return Sprite::Init();
}

void WebSprite::SendRequest(const WebObjectRequestSetting& setting) {
    // Must be set before `SetCacheTexture`, which checks the cached file against this limit.
    m_mostSide = setting.mostSide;
    std::string path;
    if (DeviceCross::Instance()->CheckFileIsExist(FileName(setting), path)) {
        // The cached file may be empty, or the sign-in page of a Wi-Fi network. The picture is then downloaded again.
        const bool isPicture = SetCacheTexture(path);
        if (isPicture) m_fileName = FileName(setting);
        // With `refresh`, the cached picture stays on show while the new one is being downloaded.
        if (isPicture && !setting.refresh) {
            // The callback may destroy this sprite, so no member may be used after this call.
            NotifySuccess();
            return;
        }
        WebClient::ForgetAnswer(setting.url);
    }
    SetShowLoading(true);
    WebObject::SendRequest(setting);
}

void WebSprite::OnSuccess() {
    ResetTexture();
    SetShowLoading(false);
}

void WebSprite::ResetTexture() {
    std::string path;
    // A stored file that isn't a picture also leads to the placeholder.
    if (DeviceCross::Instance()->CheckFileIsExist(m_fileName, path) && SetCacheTexture(path)) return;
    if (!m_placeholder.empty()) SetTextureWithFile(m_placeholder);
}

// Without a limit the file isn't read at all. With one, a file whose size can't be determined is
// refused. For a limit of 512, a picture of 512 x 300 passes and one of 300 x 513 doesn't.
bool WebSprite::HasPlaceFor(const std::string& path) const {
    if (m_mostSide == 0) return true;
    const std::string file = engine::Files::Read(path).value_or("");
    const auto size = engine::Image::PromisedSize({reinterpret_cast<const std::uint8_t*>(file.data()), file.size()});
    return size && std::max(size->first, size->second) <= m_mostSide;
}

bool WebSprite::SetCacheTexture(const std::string& path) {
    engine::Texture* const texture = HasPlaceFor(path) ? WebClient::CacheDataToTexture(path) : nullptr;
    SetTexture(texture);
    return texture;
}

void WebSprite::SetTextureWithFile(const std::string& file) {
    m_placeholder = file;
    // `Fit` divides by the content size, so it runs only once `SetPicture` has reported success.
    if (SetPicture(file)) Fit();
}

void WebSprite::SetTextureRect(const engine::Rect& target, ResolutionPolicy policy) {
    m_target = target;
    m_policy = policy;
}

// Calls the base class's method of the same name, so `m_target` and `m_policy` keep their values.
void WebSprite::ClearTexture() { Sprite::SetTextureRect({}); }

void WebSprite::SetTexture(engine::Texture* texture) {
    if (SetPicture(texture)) Fit();
}

// For a target of 100 x 100 and a picture of 200 x 50, x is 0.5 and y is 2. Stretch then gives 100
// x 100, Cover and Height scale by 2 to 400 x 100, and Inside and Width scale by 0.5 to 100 x 25.
// None leaves the present scale alone.
void WebSprite::Fit() {
    const float x = m_target.size.width / ContentSize().width, y = m_target.size.height / ContentSize().height;
    switch (m_policy) {
        case ResolutionPolicy::Stretch:
            SetScale(x, y);
            break;
        case ResolutionPolicy::Cover:
            SetScale(std::max(x, y));
            break;
        case ResolutionPolicy::Inside:
            SetScale(std::min(x, y));
            break;
        case ResolutionPolicy::Height:
            SetScale(y);
            break;
        case ResolutionPolicy::Width:
            SetScale(x);
            break;
        case ResolutionPolicy::None:
            break;
    }
}

// The symbol is created when it is first needed and then reused. A change of `m_canShowLoading`
// takes effect at the next call.
void WebSprite::SetShowLoading(bool show) {
    if (!m_loading && m_canShowLoading) {
        m_loading = Sprite::Create(ResourcePath("CommonResource/Avatar/AvatarLoading.png"));
        AddChild(m_loading);
    }
    if (!m_loading) return;
    const bool turns = show && m_canShowLoading;
    m_loading->SetPosition(ContentSize().At(0.5f, 0.5f));
    m_loading->SetVisible(turns);
    // Otherwise repeated calls would add one rotation on top of another.
    m_loading->StopAllActions();
    if (turns) m_loading->RunAction(engine::Forever(engine::RotateBy(1, 360)));
}

}

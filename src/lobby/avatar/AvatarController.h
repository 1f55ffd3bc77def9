#pragma once
#include <map>
#include <memory>
#include <span>

#include "core/FiniteState.h"
#include "engine/Events.h"
#include "engine/motion/Scheduler.h"
#include "models/player/AvatarChangerModel.h"

namespace PvMobile {

class WebSprite;

inline constexpr engine::Event<> kAvatarSendImage{"EVENT_AVATAR_SEND_IMGAE"};

/// The logic of a screen on which the player changes their picture through the avatar service. It tracks the state of the service, with a
/// timeout, and shows players' pictures. Nothing in the app creates an `AvatarController`: `AvatarLoader` changes the
/// player's picture instead.
class AvatarController : public engine::Object, public Pv2::AvatarChangerModelCallbacks {
public:
    enum State { WAIT_SERVICE, WAIT_INFO, LOCKED, UNLOCKING, FREE, SENDING_IMAGE, SENDING_NAME, TIMED_OUT };
    enum Action { ACTION_NONE, ACTION_SEND_IMAGE_NAME, ACTION_OPEN_MENU };
    using MessageListener = engine::Callback<void(int boxType, const std::string& text, engine::Slot onOk, engine::Slot onCancel)>;

    AvatarController();
    ~AvatarController() override;
    void SetMessageListener(MessageListener listener) { m_onMessage = std::move(listener); }
    State GetState() const { return m_state; }

    /// Performs the action at once or, if the service has locked changes, when `DoAction` is called. Does nothing if the service isn't
    /// available.
    void RequestAction(Action action, const std::string& text);
    void DoAction();
    void ResetAction();
    void SetLockState();

    // The sprites that show the players' pictures
    void AddAvatarSprite(std::uint32_t accountId, WebSprite* sprite);
    WebSprite* GetWebSprite(std::uint32_t accountId) const;  // null if there is none
    void RemoveAvatarSprite(const WebSprite* sprite);
    void ClearAvatarSprite() { m_sprites.clear(); }
    void SetAvatarImage(std::uint32_t accountId, const std::string& fileName);
    /// True if the picture must be requested from the service. If the model knows the file of the player's own picture, the sprite shows
    /// it.
    bool IsRequestFile(std::uint32_t accountId, WebSprite* sprite);
    void LoadFbAvatar(WebSprite* sprite, const std::string& socialId) const;

    // The player's own picture
    void SetAvatarFile(const std::string& fileName);
    /// Saves the picture under a temporary name. `name` is ignored: `RenameTempFile` gives the file its name.
    void SaveImage(std::span<const std::uint8_t> bytes, const std::string& name) const;
    bool RenameTempFile(const std::string& name) const;

    // These functions do nothing, because the avatar service has no commands for them.
    static void SendImageData(std::span<const std::uint8_t>) {}
    void SendImageName(const std::string&) {}
    void SendUnlock() {}
    void LoadAvatar(WebSprite*, std::uint32_t) {}

private:
    void update();
    void ShowMessage(int boxType, const std::string& text) const { m_onMessage(boxType, text, {}, {}); }
    bool IsRunning() const { return m_model && m_model->IsRunning(); }

    MessageListener m_onMessage;
    Velkor::FiniteState<State> m_state;
    const std::shared_ptr<Pv2::AvatarChangerModel> m_model;  // null if this object was created before the lobby
    std::map<std::uint32_t, engine::Weak<WebSprite>> m_sprites;
    Action m_action = ACTION_NONE;
    std::string m_actionText;
    engine::Subscription m_onSendImage;
    engine::Timers m_timers;
};

}

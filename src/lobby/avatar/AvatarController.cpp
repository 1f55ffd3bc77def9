/*
 * Follows the avatar service through a shared model and keeps track of the sprites that show
 * players' pictures. A timer calls `update`, which moves from waiting to locked or free and ends
 * exchanges that take too long. Requested actions are remembered, so that they can be performed
 * after a lock. Pictures come from a local file if there is one, otherwise from a download.
 */
#include "lobby/avatar/AvatarController.h"

#include "app/Deployment.h"
#include "app/device/AvatarChangerCross.h"
#include "app/device/DeviceCross.h"
#include "app/settings/AppConstants.h"
#include "app/settings/UserPreferences.h"
#include "app/web/WebSprite.h"
#include "core/files/SafePath.h"
#include "core/text/PercentEncode.h"
#include "engine/system/Files.h"
#include "lobby/avatar/AvatarChangerController.h"
#include "models/PokerCommon.h"
#include "models/PokerServiceManager.h"

namespace PvMobile {

using engine::Files;

namespace {

constexpr std::uint64_t kPatience = 30000;  // milliseconds
constexpr int kKindWithoutFile = 4;
constexpr char kTempFile[] = "TempAvatar";

std::string CachePath(const std::string& name) {
    std::string path;
    // The result is ignored, because the path is also needed for files that are yet to be written.
    DeviceCross::Instance()->CheckFileIsExist(name, path);
    return path;
}

}

AvatarController::AvatarController() : m_model(Pv2::PokerServiceManager::Instance()->GetAvatarChangerModel()) {
    if (m_model) m_model->SetCallback(this);
    m_state = WAIT_INFO;
    m_timers.Every("update", 0, {this, &AvatarController::update});
    m_onSendImage = engine::Events::Listen(kAvatarSendImage, {this, [this] {
                                                                  ShowMessage(0, "正在更換頭像。");
                                                                  m_state = SENDING_IMAGE;
                                                              }});
}

AvatarController::~AvatarController() {
    // The model is shared and can outlive this object, so it must not keep a pointer to it.
    if (m_model) m_model->RemoveCallback(this);
}

void AvatarController::update() {
    switch (m_state.Tick()) {
        case WAIT_SERVICE:
            if (IsRunning()) m_state = WAIT_INFO;
            break;
        case WAIT_INFO:
            // Without a model there is nothing to wait for, and `SetLockState` chooses FREE.
            if (!m_model || !m_model->isBusy) SetLockState();
            break;
        case LOCKED:
        case FREE:
            break;
        case UNLOCKING:
        case SENDING_IMAGE:
        case SENDING_NAME:
            // The time counts from the change to the current state. If the service stops, the wait
            // ends at once instead of after 30 seconds.
            if (m_state.Elapsed() >= kPatience || !IsRunning()) m_state = TIMED_OUT;
            break;
        case TIMED_OUT:
            // The state changes in the same step, so the message appears once for each timeout.
            ShowMessage(1, "伺服器無回應，請稍候再試。");
            SetLockState();
            break;
    }
}

void AvatarController::RequestAction(Action action, const std::string& text) {
    if (!IsRunning()) return;
    // Stored before the lock is tested, because a later `DoAction` has only these fields to go by.
    // They stay set after the action until `ResetAction`, so another `DoAction` would repeat it.
    m_action = action;
    m_actionText = text;
    if (!m_model->isLocked) DoAction();
}

void AvatarController::DoAction() {
    if (m_action == ACTION_OPEN_MENU) AvatarChangerCross::Instance()->OpenContextMenu();
    if (m_action == ACTION_SEND_IMAGE_NAME) SendImageName(m_actionText);
}

void AvatarController::ResetAction() {
    m_action = ACTION_NONE;
    m_actionText.clear();
}

// A lock with a count of 0 counts as free.
void AvatarController::SetLockState() { m_state = m_model && m_model->isLocked && m_model->lockCount > 0 ? LOCKED : FREE; }

void AvatarController::AddAvatarSprite(std::uint32_t accountId, WebSprite* sprite) { m_sprites[accountId] = sprite; }

WebSprite* AvatarController::GetWebSprite(std::uint32_t accountId) const {
    const auto found = m_sprites.find(accountId);
    return found == m_sprites.end() ? nullptr : found->second.Get();
}

void AvatarController::RemoveAvatarSprite(const WebSprite* sprite) {
    // Searches the whole map, because the same sprite may be entered under several accounts.
    std::erase_if(m_sprites, [sprite](const auto& entry) { return entry.second.Get() == sprite; });
}

void AvatarController::SetAvatarImage(std::uint32_t accountId, const std::string& fileName) {
    WebSprite* const sprite = GetWebSprite(accountId);
    if (!sprite || !Velkor::IsPlainFileName(fileName)) return;
    const std::string local = Pv2::Poker::PokerCommon::GetAvatarFile(fileName);
    if (Files::Exists(local)) return sprite->SetTextureWithFile(local);
    const char* const folder = IsReleased() ? SORVANTA_CDN "/rd2/poker/avatar/external/" : SORVANTA_CDN "/rd2/poker/avatar/internal/";
    sprite->SendRequest({folder + Velkor::PercentEncode(fileName), fileName, ""});
}

bool AvatarController::IsRequestFile(std::uint32_t accountId, WebSprite* sprite) {
    if (!m_model || accountId != m_model->GetAccountId()) return true;
    // The model knows no file here. If the preferences do, the result is false and the sprite
    // stays as it is. A request is needed only if both are empty and the kind isn't
    // `kKindWithoutFile`.
    if (m_model->avatarFile.empty()) return UserPreferences::Instance()->avatarFile.empty() && m_model->avatarKind != kKindWithoutFile;
    if (sprite) AddAvatarSprite(accountId, sprite);
    SetAvatarImage(accountId, m_model->avatarFile);
    return false;
}

void AvatarController::LoadFbAvatar(WebSprite* sprite, const std::string& socialId) const {
    AvatarChangerController::Instance()->LoadFbAvatar(sprite, socialId);
}

void AvatarController::SetAvatarFile(const std::string& fileName) {
    if (m_model) m_model->avatarFile = fileName;
    // Written even without a model. `IsRequestFile` looks at both places, so they must agree.
    UserPreferences::Instance()->avatarFile = fileName;
}

void AvatarController::SaveImage(std::span<const std::uint8_t> bytes, const std::string&) const {
    // Pictures share one temporary name, so `RenameTempFile` must come before the next picture is
    // saved.
    Files::Write(CachePath(kTempFile), {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

bool AvatarController::RenameTempFile(const std::string& name) const {
    // The name becomes part of a path, so it is tested first. If it is refused, the temporary file
    // stays where it is.
    return Velkor::IsPlainFileName(name) && Files::Rename(CachePath(kTempFile), CachePath(name));
}

}

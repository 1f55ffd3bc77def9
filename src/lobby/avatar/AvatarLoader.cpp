/*
 * Answers requests for players' pictures in turn, from a stored file if that is fresh enough and
 * by a download otherwise. A request goes through `Enqueue` and `OnNextRequest` to `OnLoadAvatar`,
 * which reports at once or parks a callback under the account id. `OnLoaded` runs the parked
 * callbacks, and the end of a turn starts the next request. A picture picked in the host app also
 * ends in `OnLoaded`, but bypasses the queue. Callbacks capture the turn, start or account number
 * they belong to, so that late answers can be told from current ones.
 */
#include "lobby/avatar/AvatarLoader.h"

#include <ctime>

#include "app/gateway/UserApplication.h"
#include "app/names/ResourceNames.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/social/GoogleAnalyticsCross.h"
#include "app/text/Common.h"
#include "core/text/PercentEncode.h"
#include "core/trace/Trace.h"
#include "engine/system/Files.h"
#include "engine/system/Http.h"
#include "lobby/avatar/PictureCross.h"
#include "ui/layers/Boxes.h"

namespace PvMobile {

using engine::Files, engine::HttpAnswer, engine::HttpRequest;
using Velkor::Trace::WriteInfo;

namespace {

constexpr const char* kDefaultPicture = ResourcePath("CommonResource/Avatar/IMG_AVATAR_CHANGER_DEFAULT_NEW.png");
constexpr int kConnectSeconds = 5;
constexpr std::size_t kLongestNonPicture = 100;  // bytes; an answer up to this size is no picture

std::string Setting(const char* key, const char* builtIn) {
    const std::string value = ConfigReader::Instance()->GetConfigData(key);
    return value.empty() ? builtIn : value;
}

// Text that does not begin with a number gives 0, because `atoi` reports no error.
int Number(const char* key, const char* builtIn) { return std::atoi(Setting(key, builtIn).c_str()); }

void Report(const AvatarLoaderReqData& request, bool success, const std::string& file) {
    if (request.kind == AvatarLoaderReqData::REQ_SCRIPT)
        request.function.TryCall(success ? 1 : 0, request.tag, file);
    else
        engine::Events::Send(AvatarLoadedEvent{request.eventName}, request.tag, success, file);
}

}

void AvatarLoader::RegisterLua() {
    OpenLuaController<AvatarLoader>("AvatarLoader")
        .Has({
            {"LoadAvatarFromLua", &AvatarLoader::LoadAvatarFromLua},
            {"LoadFBAvatar", &AvatarLoader::LoadFBAvatarFromLua},
            {"LoadCostomerAvatarFromLua", &AvatarLoader::LoadCostomerAvatarFromLua},
            {"CancelLoadAvatar", &AvatarLoader::CancelLoadAvatar},
            {"SendGAEvent", &AvatarLoader::SendGAEvent},
            {"LoadAvatar", &AvatarLoader::LoadAvatar},
            {"OnLoadAvatarStop", &AvatarLoader::OnLoadAvatarStop},
        });
}

void AvatarLoader::OnStart() {
    const int mostRows = Number("AvatarDataTotal", AVATAR_DATA_TOTAL);
    WriteInfo("[%s] TABLE_DATA_TOTAL:%d", "OnStart", mostRows);
    RefreshAccountId();

    // The queue is emptied before anything is reported, so that requests made by listeners during
    // the reports below go into a fresh queue.
    std::deque<AvatarLoaderReqData> dropped = std::exchange(m_requestQueue, {});
    // The request in progress is older than the queued ones, so it goes to the front.
    if (std::exchange(m_isBusy, false) && !m_isWorkingQueue) dropped.push_front(m_currentRequest);
    ++m_starts;
    m_avatarInfos.clear();
    m_callbacks.clear();
    m_waitingRequests.clear();

    // Listed accounts start as loaded. Whether a file is still fresh is checked when a request for
    // it comes.
    for (const int accountId : m_cache.Open(mostRows)) m_avatarInfos[accountId] = {AVATAR_LOADED, AVATAR_TYPE_WEB, PathOf(accountId)};
    OnBaseConnected();
    // Reported last, because a listener may make new requests at once, and these need the opened
    // cache and the current account.
    for (const AvatarLoaderReqData& request : dropped) Report(request, false, kDefaultPicture);
}

void AvatarLoader::OnBaseConnected() {
    RefreshAccountId();
    if (Files::Exists(PathOf(m_accountId))) return;
    AvatarCache::SaveImageToFile(PathOf(m_accountId), Files::Read("default.png").value_or(""));
    // The index of `m_cache` may call this account's picture new, because it was downloaded while another player was signed in. Mark it as
    // stale, so that the default picture gets replaced.
    m_cache.Expire(m_accountId);
}

void AvatarLoader::RefreshAccountId() {
    const auto accountId = static_cast<int>(User().GetAccountId());
    // `exchange` stores the new id and returns the old one. After a change of player, the
    // remembered request belongs to the previous one and must not receive the new player's
    // picture.
    if (std::exchange(m_accountId, accountId) == accountId) return;
    m_lastOwnRequest.reset();
}

void AvatarLoader::SendGAEvent(const std::string& action, const std::string& label) const {
    GoogleAnalyticsCross::Instance()->SendEvent("AvatarChanger", action, label == "platform" ? "Android" : label, 0);
}

// The queue

void AvatarLoader::LoadAvatar(int accountId, int tag, const std::string& eventName) { Enqueue({tag, eventName, accountId}); }

// Returns 0 rather than a request id. Ids start at 1, so `CancelLoadAvatar` finds nothing for this
// value.
int AvatarLoader::LoadAvatarFromLua(int accountId, int, engine::ScriptValue callback, int tag) {
    Enqueue({tag, "", accountId, AvatarLoaderReqData::REQ_SCRIPT, std::move(callback)});
    return 0;
}

void AvatarLoader::CancelLoadAvatar(int requestId) {
    const auto callback = m_callbacks.find(requestId);
    if (callback == m_callbacks.end()) return;
    // The entry stays in the map until `OnLoaded` takes it out and skips it. Ending its turn now
    // lets the queue go on without waiting for the download.
    callback->second.isCancelled = true;
    EndTurn(callback->second.turn);
}

// Queued requests are dropped without a result. The one in progress keeps its parked callback, so
// an event request can still be reported later.
void AvatarLoader::OnLoadAvatarStop() {
    m_requestQueue.clear();
    m_isBusy = false;
}

void AvatarLoader::Enqueue(AvatarLoaderReqData request) {
    m_requestQueue.push_back(std::move(request));
    OnNextRequest();
}

// Uses a loop instead of recursion: a request that is answered from a stored file ends its turn
// inside `OnLoadAvatar`, which clears `m_isBusy`, and the loop takes the next one. It pauses at a
// request that has to wait.
void AvatarLoader::OnNextRequest() {
    if (std::exchange(m_isWorkingQueue, true)) return;  // called from inside the loop below, or while a result is reported
    while (!m_isBusy && !m_requestQueue.empty()) {
        RefreshAccountId();
        m_isBusy = true;
        // A new number for each request, so that a late callback of an earlier one cannot end this
        // turn.
        ++m_turn;
        m_currentRequest = std::move(m_requestQueue.front());
        m_requestQueue.pop_front();
        if (m_currentRequest.accountId == m_accountId) m_lastOwnRequest = m_currentRequest;
        OnLoadAvatar(m_currentRequest.accountId);
    }
    m_isWorkingQueue = false;
}

void AvatarLoader::OnLoadAvatar(int accountId) {
    const AvatarLoaderReqData request = m_currentRequest;
    // Account 0 is not looked up or downloaded. The empty path leaves the choice of the file to
    // `FileToReport`.
    if (accountId == 0) return OnLoadedFinishHandler(request, m_turn, false, "");
    const auto known = m_avatarInfos.find(accountId);
    if (known == m_avatarInfos.end()) return StartLoadAvatar(accountId);
    const AvatarInfo info = known->second;
    // Possible if an earlier request was cancelled or stopped, or while the picker is open. This
    // request then shares the coming result instead of starting a second download.
    if (info.state == AVATAR_LOADING) return WaitForAvatar(accountId);

    const int ageLimit =
        accountId == m_accountId ? Number("AvatarExpireTimeSelf", AVATAR_EXPIRE_TIME_SELF) : Number("AvatarExpireTime", AVATAR_EXPIRE_TIME);
    // `m_cache` also lists players who were signed in on this phone before, but their pictures are in another folder.
    const bool isLost = info.state == AVATAR_LOADED && accountId != m_accountId && !Files::Exists(info.path);
    // Failed entries are checked for their age too, so a failure is answered from memory until the
    // cache calls it stale.
    if (isLost || m_cache.IsStale(accountId, ageLimit)) return StartLoadAvatar(accountId);
    OnLoadedFinishHandler(request, m_turn, info.state == AVATAR_LOADED, info.path);
}

int AvatarLoader::AddLoadAvatar(int accountId, OnLoadedCallback callback) {
    // The counter goes on across `OnStart`, so an old id does not hit a newer request. As ids grow
    // and the set is sorted, callbacks run in the order in which they were added.
    m_callbacks[++m_requestCounter] = std::move(callback);
    m_waitingRequests[accountId].insert(m_requestCounter);
    return m_requestCounter;
}

void AvatarLoader::WaitForAvatar(int accountId) {
    // Request and turn are copied, because both members may belong to a later request when the
    // result arrives.
    const auto complete = [this, request = m_currentRequest, turn = m_turn](bool success, const std::string& path) {
        OnLoadedFinishHandler(request, turn, success, path);
    };
    AddLoadAvatar(accountId, {m_turn, complete});
}

void AvatarLoader::StartLoadAvatar(int accountId) {
    // Entry and callback must exist before the download is sent: `OnLoaded` gives up on an account
    // without an entry, and runs just the callbacks it finds.
    m_avatarInfos[accountId] = {AVATAR_LOADING, AVATAR_TYPE_WEB};
    WaitForAvatar(accountId);

    // The time makes the address differ from that of an earlier download, so that an HTTP cache on
    // the way has no old answer for it. The setting must come without the extension: for account
    // 42, the filled pattern is followed by ".png?date=" and the seconds.
    const std::string url =
        Velkor::FillText(Setting("AvatarUrl", AVATAR_URL), accountId) + ".png" + Velkor::Sprintf("?date=%d", std::time(nullptr));
    WriteInfo("[%s] url:%s", "OnStart", url);
    HttpRequest* const download = HttpRequest::Create(url);
    download->connectSeconds = kConnectSeconds;
    download->onAnswer = {this, [this, accountId, start = m_starts](const HttpAnswer& answer) {
                              if (start == m_starts) onRequestCallBack_LoadAvatar(accountId, answer);
                          }};
    engine::Http::Send(download);
}

void AvatarLoader::onRequestCallBack_LoadAvatar(int accountId, const HttpAnswer& answer) {
    const auto info = m_avatarInfos.find(accountId);
    // The player has opened the picture picker meanwhile. This old picture must not overwrite the new one.
    if (info != m_avatarInfos.end() && info->second.type != AVATAR_TYPE_WEB) return;
    // A body of 100 bytes is rejected, one of 101 is accepted. The player's own account keeps its
    // present file and counts as loaded. For others this is a failure, but the path is passed on,
    // so that an older file is still shown to those who wait now.
    if (!answer.succeeded || answer.body.size() <= kLongestNonPicture)
        return OnLoaded(accountId, accountId == m_accountId, AVATAR_TYPE_WEB, PathOf(accountId));
    const std::string path = AvatarCache::SaveImageToFile(PathOf(accountId), answer.body);
    OnLoaded(accountId, !path.empty(), AVATAR_TYPE_WEB, path);
}

void AvatarLoader::OnLoaded(int accountId, bool success, AvatarType type, const std::string& path) {
    const auto info = m_avatarInfos.find(accountId);
    if (info == m_avatarInfos.end()) return WriteInfo("[%s]:找不到AvatarInfo", "OnLoaded");
    // The callbacks stay parked for the result of the type that has taken over the entry.
    if (info->second.type != type) return;
    // Stored before the callbacks run, so that a listener who asks for the same account again is
    // answered from this entry.
    info->second = {success ? AVATAR_LOADED : AVATAR_FAILED, type, success ? path : ""};
    UpdateRecordTime(accountId, success);

    // The list is taken out first, because a callback may add new waiting requests for this
    // account or call `OnStart`, which clears the map.
    for (const int id : std::exchange(m_waitingRequests[accountId], {})) {
        // `extract` keeps the callback alive while it runs, even if `m_callbacks` is cleared
        // meanwhile. An id without a callback gives an empty handle.
        const auto callback = m_callbacks.extract(id);
        if (callback && !callback.mapped().isCancelled) callback.mapped().function(success, path);
    }
}

void AvatarLoader::UpdateRecordTime(int accountId, bool write) {
    // A failure for the player's own account leaves its record as it was.
    if (write || accountId != m_accountId) m_cache.Touch(accountId, write);
}

void AvatarLoader::OnLoadedFinishHandler(const AvatarLoaderReqData& request, int turn, bool success, const std::string& path) {
    const std::string file = FileToReport(request.accountId, path);
    // Both tests are needed: after a stop, a newer request may have set `m_isBusy` again, and then
    // just the turn number shows that this one is over.
    const bool isStopped = !m_isBusy || turn != m_turn;
    // After `OnLoadAvatarStop`, the page of the script that made the request may be closed, so the script must not be called.
    if (!isStopped || request.kind != AvatarLoaderReqData::REQ_SCRIPT) {
        // A listener may call `OnStart`, which must not report this request once more.
        const bool wasWorking = std::exchange(m_isWorkingQueue, true);
        Report(request, success, file);
        // Restored rather than cleared, because the loop of `OnNextRequest` may still be running
        // further up and relies on the flag.
        m_isWorkingQueue = wasWorking;
    }
    EndTurn(turn);
}

void AvatarLoader::EndTurn(int turn) {
    // The end of an older turn must not free the queue while a newer request is in progress.
    if (turn == m_turn) m_isBusy = false;
    OnNextRequest();
}

// Without a path, the player's own account falls back to its own file, which is marked as stale so
// that a later request downloads it again.
std::string AvatarLoader::FileToReport(int accountId, std::string path) {
    if (path.empty() && accountId == m_accountId) {
        path = PathOf(accountId);
        m_cache.Expire(accountId);
    }
    return Files::Exists(path) ? path : kDefaultPicture;
}

// The player's own picture

int AvatarLoader::StartLoadCustomerAvatar() {
    RefreshAccountId();
    // Kept so that `OnPicked` can restore it if nothing is picked.
    const AvatarInfo previous = m_avatarInfos[m_accountId];
    const int requestId = AwaitPick();
    const auto onPicked = [this, previous, picker = m_accountId](bool picked, const std::string& file) {
        RefreshAccountId();
        if (picker == m_accountId) OnPicked(previous, picked, file);
    };
    PictureCross::PickAndClipImage(AvatarCache::kSide, AvatarCache::kSide, {this, onPicked});
    return requestId;
}

int AvatarLoader::AwaitPick() {
    // The custom type makes web downloads that are still under way lose their claim on this entry,
    // and the loading state makes new requests wait for the pick.
    m_avatarInfos[m_accountId] = {AVATAR_LOADING, AVATAR_TYPE_CUSTOM};
    return AddLoadAvatar(m_accountId, {0, [this](bool success, const std::string& path) { ReportPick(success, path); }});
}

void AvatarLoader::OnPicked(const AvatarInfo& previous, bool picked, const std::string& file) {
    if (m_avatarInfos[m_accountId].type != AVATAR_TYPE_CUSTOM) AwaitPick();  // `OnStart` was called while the picker was open
    if (!picked) {
        const bool hadOne = previous.state == AVATAR_LOADED;
        // Goes through `OnLoaded` even without a new picture, because the entry must leave its
        // loading state and waiting requests need an answer.
        return OnLoaded(m_accountId, hadOne, AVATAR_TYPE_CUSTOM, hadOne ? previous.path : file);
    }
    m_isOwnAvatarChanged = true;
    const std::string bytes = Files::Read(file).value_or("");
    const std::string stored = AvatarCache::SaveImageToFile(PathOf(m_accountId), bytes);
    m_isSaveFailed = stored.empty();
    if (m_isSaveFailed) {
        SendGAEvent("Size Error", "platform");
        TellPlayer("更換頭像失敗。");
    }
    // Uploads the bytes that were read from the picked file, so a failed save does not prevent the
    // upload.
    UploadImage({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});
    OnLoaded(m_accountId, !m_isSaveFailed, AVATAR_TYPE_CUSTOM, stored);
}

void AvatarLoader::ReportPick(bool success, const std::string& path) {
    const std::string file = FileToReport(m_accountId, path);
    // A copy, because a listener may make a new request, which replaces `m_lastOwnRequest`.
    const std::optional<AvatarLoaderReqData> request = m_lastOwnRequest;
    if (request) Report(*request, success, file);
    const bool hasTopBarHeard = request && request->eventName == kAvatarLoadedForTopBar.name;
    // The flag is tested first so that it is cleared in either case. The top bar gets its own
    // event unless the report above already reached it.
    if (std::exchange(m_isOwnAvatarChanged, false) && !hasTopBarHeard)
        engine::Events::Send(kAvatarLoadedForTopBar, request ? request->tag : 0, success, file);
}

void AvatarLoader::UploadImage(std::span<const std::uint8_t> picture) {
    RefreshAccountId();
    // Converted now, because the bytes belong to the caller and may be gone when the login code
    // arrives.
    const std::string hexadecimal = Service::Common::UCharsToString(picture.data(), static_cast<int>(picture.size()));
    const auto upload = [this, hexadecimal, owner = m_accountId](const std::string& code) {
        RefreshAccountId();  // another player may have signed in
        if (owner == m_accountId) DoUploadImage(hexadecimal, code);
    };
    if (!picture.empty()) m_loginCode = LoginCode::Ask({this, upload});
}

void AvatarLoader::DoUploadImage(const std::string& hexadecimal, const std::string& code) {
    HttpRequest* const post = HttpRequest::Create(Setting("AvatarUpload", AVATAR_UPLOAD), HttpRequest::Method::Post);
    // A user name may contain characters such as "&", which would split the form if they were not
    // encoded.
    post->body = Velkor::Sprintf("accountId=%d&account=%s&lc=%s&image=%s", m_accountId, Velkor::PercentEncode(User().GetUserName()), code,
                                 hexadecimal);
    // The length is that of the finished body, so the body has to be set first.
    post->headers = {"Content-Type: application/x-www-form-urlencoded", Velkor::Sprintf("Content-Length: %d", post->body.size())};
    post->connectSeconds = kConnectSeconds;
    post->onlySafe = true;
    post->onAnswer = {this, [this, accountId = m_accountId](const HttpAnswer& answer) { OnUploaded(accountId, answer.succeeded); }};
    engine::Http::Send(post);
}

void AvatarLoader::OnUploaded(int accountId, bool succeeded) {
    SendGAEvent(succeeded ? "Upload Success" : "Upload Failed", "platform");
    if (!succeeded)
        TellPlayer("上傳失敗，請重新上傳。");
    else if (!m_isSaveFailed)
        UpdateRecordTime(accountId, true);
}

}

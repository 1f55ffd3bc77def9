#pragma once
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <set>
#include <span>
#include <string>

#include "app/gateway/LoginCode.h"
#include "engine/Events.h"
#include "engine/script/ScriptValue.h"
#include "lobby/avatar/AvatarCache.h"
#include "script/LuaBridges.h"

namespace engine {
struct HttpAnswer;
}

namespace PvMobile {

/// The result of a request for a player's picture: the tag of the request, true on success, and the file to show, which is the default
/// picture if there is no other.
using AvatarLoadedEvent = engine::Event<int, bool, std::string>;
inline constexpr AvatarLoadedEvent kAvatarLoadedForTopBar{"AVATAR_LOADER_LOBBY_USERINFO"};

struct AvatarLoaderReqData {
    enum Kind { REQ_EVENT = 1, REQ_SCRIPT = 2 };

    int tag = 0;
    std::string eventName;  // name of the `AvatarLoadedEvent` that reports the result
    int accountId = 0;
    Kind kind = REQ_EVENT;
    engine::ScriptValue function = {};  // reports the result of a REQ_SCRIPT request; called with success as 0 or 1, tag, file
};

/// Downloads the pictures that players have uploaded, and normally keeps each one until the next day. Also lets the player pick a picture
/// in the host app, and uploads it. Main thread only.
class AvatarLoader : public LuaController<AvatarLoader> {
public:
    static void RegisterLua();

    /// Opens the cache again. Requests that are still open end with the default picture.
    void OnStart();
    void OnStop() { m_cache.Close(); }
    bool IsReadyToStart() const { return true; }
    void OnBaseConnected();

    void LoadAvatar(int accountId, int tag, const std::string& eventName);
    int LoadAvatarFromLua(int accountId, int unused, engine::ScriptValue callback, int tag);
    int LoadFBAvatarFromLua(engine::ScriptValue) { return 0; }
    void CancelLoadAvatar(int requestId);
    void OnLoadAvatarStop();

    /// Opens the host app's picture picker, and uploads the picture. Returns an id for `CancelLoadAvatar`. The last request for the
    /// player's own picture gets the new one as a second result.
    int LoadCostomerAvatarFromLua(engine::ScriptValue, int) { return StartLoadCustomerAvatar(); }
    void UploadImage(std::span<const std::uint8_t> picture);

    void SendGAEvent(const std::string& action, const std::string& label) const;

    bool m_isRestartNeeded = true;  // set at login and never cleared: each new top bar of the lobby restarts the loader

private:
    enum AvatarState { AVATAR_LOADING = 1, AVATAR_LOADED = 2, AVATAR_FAILED = 3 };
    enum AvatarType { AVATAR_TYPE_WEB = 1, AVATAR_TYPE_CUSTOM = 3 };

    struct AvatarInfo {
        AvatarState state = AVATAR_FAILED;
        AvatarType type = AVATAR_TYPE_WEB;
        std::string path = {};  // file of the picture; empty unless the picture is loaded
    };
    struct OnLoadedCallback {
        int turn = 0;  // the waiting request's number, from `m_turn`; 0 for the picture picker
        std::function<void(bool success, const std::string& path)> function;
        bool isCancelled = false;
    };

    void Enqueue(AvatarLoaderReqData request);
    void OnNextRequest();
    void OnLoadAvatar(int accountId);
    int AddLoadAvatar(int accountId, OnLoadedCallback callback);
    void WaitForAvatar(int accountId);
    void StartLoadAvatar(int accountId);
    void onRequestCallBack_LoadAvatar(int accountId, const engine::HttpAnswer& answer);
    void OnLoaded(int accountId, bool success, AvatarType type, const std::string& path);
    void UpdateRecordTime(int accountId, bool write);
    void OnLoadedFinishHandler(const AvatarLoaderReqData& request, int turn, bool success, const std::string& path);
    void EndTurn(int turn);
    std::string FileToReport(int accountId, std::string path);

    int StartLoadCustomerAvatar();
    int AwaitPick();
    void OnPicked(const AvatarInfo& previous, bool picked, const std::string& file);
    void ReportPick(bool success, const std::string& path);
    void DoUploadImage(const std::string& hexadecimal, const std::string& code);
    void OnUploaded(int accountId, bool succeeded);

    void RefreshAccountId();
    std::string PathOf(int accountId) const { return AvatarCache::PathOf(accountId, accountId == m_accountId); }

    AvatarCache m_cache;
    std::map<int, AvatarInfo> m_avatarInfos;
    std::map<int, OnLoadedCallback> m_callbacks;     // callbacks by request id
    std::map<int, std::set<int>> m_waitingRequests;  // request ids by account id
    int m_requestCounter = 0;
    int m_accountId = 0;
    int m_starts = 0;  // number of `OnStart` calls; answers to downloads from before the last one are ignored

    std::deque<AvatarLoaderReqData> m_requestQueue;
    AvatarLoaderReqData m_currentRequest;
    int m_turn = 0;  // counts the requests that were taken from the queue
    bool m_isBusy = false;
    bool m_isWorkingQueue = false;

    std::optional<AvatarLoaderReqData> m_lastOwnRequest;
    LoginCode m_loginCode;  // request for the login code that an upload needs
    bool m_isOwnAvatarChanged = false;
    bool m_isSaveFailed = false;
};

}

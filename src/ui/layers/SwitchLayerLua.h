#pragma once
#include <string>
#include <vector>

#include "core/FiniteState.h"
#include "ui/layers/LoadingHold.h"
#include "ui/layers/Patience.h"
#include "ui/layers/SwitchLayer.h"

namespace PvMobile {

/// A page whose packages are downloaded first, while the loading view shows the progress. Then the script that draws the page starts, but
/// not before the page has slid in. A native page has no script.
class SwitchLayerLua : public SwitchLayer {
public:
    SwitchLayerLua(std::string name, LOBBY_LAYER_TYPE selfType, std::string scriptFolder = {}, std::string scriptFile = {});
    ~SwitchLayerLua() override;

    void AddLoadFile(const std::string& file);
    /// If false, the page doesn't look for newer packages: if all are installed, the script starts without a download. True by default. Set
    /// it before `StartDownload`.
    void SetNeedsDownload(bool needs) { m_needsDownload = needs; }
    bool NeedsDownload() const;  // also true if a package is missing
    void StartDownload();        // only the first call counts
    /// Runs the script at once, without a download.
    void FakeDownload(const std::string& scriptPath, const std::string& loadResult);

    /// The result of the downloads: "Success", or the first failure's text with the number of failures. Check it with `HasFailed`.
    std::string GetAllFileResult() const;
    static bool HasFailed(const std::string& loadResult);

protected:
    /// Runs the page's script, if it has one. Also called after a failed download.
    virtual void RegisterAndExecuteLua(const std::string& scriptPath, const std::string& loadResult) = 0;
    virtual bool IsReady(float) { return true; }
    virtual void OnNotReady();           // called after a timeout: shows a message and closes the page
    virtual void OnReady();              // called once, when the page can be used
    virtual void LayerProcess(float) {}  // called every frame after `OnReady`
    void Update(float dt) override;

    std::string ScriptPath() const;

    LoadingHold m_loading;  // covers the page until it is ready
    Patience m_patience;    // limits how long `IsReady` may return false; afterwards, derived classes may use it for other waits

private:
    enum class State { Created, Downloading, Downloaded, LoadScript, ScriptStarted, Running };

    void OnLoadLuaComplete(const std::string& result) { m_results.push_back(result); }
    bool AwaitReady(float dt);
    void RunScript();

    Velkor::FiniteState<State> m_state;
    const std::string m_scriptFolder, m_scriptFile;
    std::vector<std::string> m_results;
    bool m_needsDownload = true, m_started = false;
};

}

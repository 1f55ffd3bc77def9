#pragma once
#include <string>
#include <vector>

#include "core/FiniteState.h"
#include "ui/layers/LoadingHold.h"
#include "ui/layers/Patience.h"
#include "ui/layers/SwitchLayer.h"

namespace PvMobile {

/// A page whose view is a script. Its files are downloaded first, while the loading view shows how far it is. It gets no further than
/// the download until it has slid in.
class SwitchLayerLua : public SwitchLayer {
public:
    SwitchLayerLua(std::string name, LOBBY_LAYER_TYPE selfType, std::string scriptFolder = {}, std::string scriptFile = {});
    ~SwitchLayerLua() override;

    void AddLoadFile(const std::string& file);
    /// Off, before the download starts: nobody looks for newer files, and the script runs without it if they are there. On unless set.
    void SetNeedsDownload(bool needs) { m_needsDownload = needs; }
    bool NeedsDownload() const;  // or a package is missing
    void StartDownload();        // once
    /// Runs the script at once, without a download.
    void FakeDownload(const std::string& scriptPath, const std::string& loadResult);

    /// "Success" or a failure text, with the number of failures. `HasFailed` tells them apart, here and in the script's load result.
    std::string GetAllFileResult() const;
    static bool HasFailed(const std::string& loadResult);

protected:
    /// Offers native functions to the script and runs it, also after a failed download.
    virtual void RegisterAndExecuteLua(const std::string& scriptPath, const std::string& loadResult) = 0;
    virtual bool IsReady(float) { return true; }
    virtual void OnNotReady();           // in time: tells the player, and goes back
    virtual void OnReady();              // once: the page can be used
    virtual void LayerProcess(float) {}  // every frame from then on
    void Update(float dt) override;

    std::string ScriptPath() const;

    LoadingHold m_loading;  // until the page is ready
    Patience m_patience;    // until then, it is the page's own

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

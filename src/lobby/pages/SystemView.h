/*
 * Declares a tabbed page that gets its client, its callback for leaving, the game and the first
 * tab when it is constructed, and keeps them unchanged. The overrides build, update, switch and
 * close the page, while the private methods fill its tabs and answer clicks.
 */
#pragma once
#include "lobby/menus/SoundSwitches.h"
#include "lobby/pages/CommonLayer.h"
#include "net/IUserClient.h"
#include "net/link/ConnectParameters.h"
#include "ui/View.h"

namespace PvMobile {

/// The settings: sounds, the account, the version. Its other tabs are web pages.
class SystemView : public CommonLayer {
public:
    // `SelectItem` checks an id against the first and last value, so a new tab belongs between
    // them. `Tabs` makes no button for `TAB_EMPTY`.
    enum Tab { TAB_SETTINGS = 0, TAB_BUG_REPORT = 1, TAB_EXPLAIN = 2, TAB_QUESTIONNAIRE = 3, TAB_EMPTY = 4 };

    /// `onLeave` signs out. If there are explanations for the current game, the page has a tab with them.
    static SystemView* create(std::shared_ptr<Pv2::IUserClient> userClient, Pv2::UserClientKey clientKey, bool layerFlag,
                              engine::Slot onLeave, int currentGameId, int initialTab);
    SystemView(std::shared_ptr<Pv2::IUserClient> userClient, bool layerFlag, engine::Slot onLeave, int currentGameId, int initialTab);
    ~SystemView() override;

    static bool IsShowQustionItem();

protected:
    void Create() override;
    void Destroy() override;
    void Update(float dt) override;
    void OnCloseClick(engine::Object* sender) override;
    void OnMemoClick(engine::Object*) override {}

private:
    // Defined in the source file, which is enough because the methods here take it by reference.
    struct Control;

    std::vector<TabEntry> Tabs() const;
    void SelectItem(int tab) override;
    void OpenBugReport();
    void OpenExplainView();
    void OpenQuestionView(const std::string& code);

    void CreateSystemView();
    void InitControl(const Control& control);
    void UpdateControl(const Control& control);
    void OnSliderChange(const Control& control);
    void UpdateVersionInfo();
    void OnLogoutClick();
    void OnLeaveGameClick();

    const std::shared_ptr<Pv2::IUserClient> m_userClient;
    const bool m_layerFlag;
    // Called with this page as its argument, both for signing out and after the update button.
    const engine::Slot m_onLeave;
    const int m_currentGameId, m_initialTab;
    // Not null once `CreateSystemView` has run, which `SelectItem` relies on.
    engine::Strong<engine::Node> m_settingsView;
    // Finds the nodes inside `m_settingsView` by name, so it is of use only after
    // `CreateSystemView`.
    ui::View m_view;
};

}

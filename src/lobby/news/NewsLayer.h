#pragma once
#include "engine/widgets/ToggleItem.h"
#include "lobby/news/NewsPageEntry.h"
#include "lobby/pages/CommonLayer.h"
#include "ui/View.h"

namespace PvMobile {

/// The news board: a tab for each of up to six pages, and the chosen page's picture, which is its button.
class NewsLayer : public CommonLayer {
public:
    /// `onLeave` signs out, for a page that launches another app. The number names the player's count of today's logins.
    static NewsLayer* create(engine::Slot onLeave, const std::vector<NewsPageEntry>& pages, int loginCountNumber,
                             std::shared_ptr<Pv2::IUserClient> userClient) {
        return engine::Make<NewsLayer>(std::move(onLeave), pages, loginCountNumber, std::move(userClient));
    }
    NewsLayer();
    using CommonLayer::Init;
    bool Init(engine::Slot onLeave, const std::vector<NewsPageEntry>& pages, int loginCountNumber,
              std::shared_ptr<Pv2::IUserClient> userClient);

    // As an entry of a menu.
    static std::string GetUINormalImage() { return "CommonUI_PvNews_Normal.png"; }
    static std::string GetUISelectedImage() { return "CommonUI_PvNews_Selected.png"; }
    static std::string GetUIDisplayName() { return "NEWS"; }

    virtual std::string getBtnData() const { return m_buttonData; }  // of the button touched last

protected:
    void OnCloseClick(engine::Object*) override;
    void OnMemoClick(engine::Object*) override {}

private:
    void CreatePageMenu();
    engine::ToggleItem* CreateMenuItemToggle(const NewsPageEntry& page, int index);
    static engine::Node* CreateMenuItemSprite(const std::string& iconFile, const std::string& buttonFile, const std::string& label);
    bool IsTodayFirstNews() const;
    void ShowRandomTab();
    void OnPageMenuClick(int index);
    void SetContent(const NewsPageEntry& page);
    void SetButtonMenu();
    void OnButtonMenuClick();

    ui::View m_view;
    engine::Slot m_onLeave;
    std::vector<NewsPageEntry> m_pages;
    std::vector<engine::Strong<engine::ToggleItem>> m_toggles;
    int m_loginCountNumber = 0;
    int m_selected = 0;
    std::string m_buttonData;
};

}

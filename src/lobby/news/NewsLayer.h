#pragma once
#include "engine/widgets/ToggleItem.h"
#include "lobby/news/NewsPageEntry.h"
#include "lobby/pages/CommonLayer.h"
#include "ui/View.h"

namespace PvMobile {

/// The news board. It has a tab for each of up to six pages, and shows the chosen page's picture, which is also the page's button.
class NewsLayer : public CommonLayer {
public:
    /// `onLeave` signs the player out, and is called when a page launches another app. `loginCountNumber` is the account id.
    /// The board opens with a random page.
    static NewsLayer* create(engine::Slot onLeave, const std::vector<NewsPageEntry>& pages, int loginCountNumber,
                             std::shared_ptr<Pv2::IUserClient> userClient) {
        return engine::Make<NewsLayer>(std::move(onLeave), pages, loginCountNumber, std::move(userClient));
    }
    NewsLayer();
    using CommonLayer::Init;
    bool Init(engine::Slot onLeave, const std::vector<NewsPageEntry>& pages, int loginCountNumber,
              std::shared_ptr<Pv2::IUserClient> userClient);

    // Pictures and title for a menu that opens the news board; not used
    static std::string GetUINormalImage() { return "CommonUI_PvNews_Normal.png"; }
    static std::string GetUISelectedImage() { return "CommonUI_PvNews_Selected.png"; }
    static std::string GetUIDisplayName() { return "NEWS"; }

    virtual std::string getBtnData() const { return m_buttonData; }  // data of the button that was touched last

protected:
    void OnCloseClick(engine::Object*) override;
    void OnMemoClick(engine::Object*) override {}

private:
    void CreatePageMenu();
    engine::ToggleItem* CreateMenuItemToggle(const NewsPageEntry& page, int index);
    static engine::Node* CreateMenuItemSprite(const std::string& iconFile, const std::string& buttonFile, const std::string& label);
    bool IsTodayFirstNews() const;  // always false: expects a 1 under "LOGIN_TIMES", where the lobby stores a date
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

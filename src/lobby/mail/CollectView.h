#pragma once
#include "lobby/finance/AlreadyGotCell.h"
#include "lobby/mail/MailBox.h"
#include "lobby/pages/CommonLayerTab.h"
#include "lobby/pages/WebPage.h"
#include "ui/layers/SwitchLayer.h"

namespace PvMobile {

/// The mail page. It has tabs for the mailbox, for the list of claimed prizes, and for the platform's prize centre, which is a web page.
class CollectView : public SwitchLayer {
public:
    enum Tab { TAB_MAIL, TAB_RECORDS, TAB_PRIZE_CENTRE };

    static CollectView* create(std::shared_ptr<IFinanceClient> financeClient) {
        return engine::Make<CollectView>(std::move(financeClient));
    }
    CollectView();
    ~CollectView() override;
    using SwitchLayer::Init;
    bool Init(std::shared_ptr<IFinanceClient> financeClient);

    void SelectItem(int tab);

protected:
    void Create() override;
    void Destroy() override;
    void Update(float dt) override;

private:
    using RecordTable = ExtBaseTableView<AlreadyGotCell, AlreadyGotCellEntry>;

    void CreateRecordPage();
    void RebuildAllAlreadyGotCellEntries();
    void OnMenuTabClick(engine::Object* sender);
    void OnCloseClick();
    void ShowGetPrizeWeb(const std::string& loginCode);

    std::shared_ptr<IFinanceClient> m_financeClient;
    engine::Strong<CommonLayerTab> m_tabBar;
    engine::Strong<MailBox> m_mailBox;
    engine::Strong<engine::Node> m_recordPage;
    engine::Strong<RecordTable> m_records;
    WebPage::Own m_prizeCentre;
};

}

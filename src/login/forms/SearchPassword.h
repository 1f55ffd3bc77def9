#pragma once
#include "engine/system/Http.h"
#include "engine/tree/Layer.h"
#include "engine/widgets/EditBox.h"
#include "ui/View.h"
#include "ui/layers/LoadingHold.h"
#include "ui/layers/MaskLayer.h"

/// Helps a player who has forgotten the password: they get it by e-mail, or read how to ask customer service by text message.
class SearchPassword : public engine::Node {
public:
    static SearchPassword* CreateSearchPassword();  // the new view is hidden
    SearchPassword();
    ~SearchPassword() override;

    void ShowSearchPassword();
    void HideSearchPassword();

private:
    void InitUI();
    void OnCheckToMail();
    void OnCheckToMessage();
    void OnCheckBack();
    void OpenPage(const PvMobile::ui::Rows& rows);

    void OnCheckSearchPassword();
    void OnRequestPasswordCallBack(const engine::HttpAnswer& answer);

    PvMobile::ui::View m_view;
    engine::Strong<MaskLayer> m_mask;
    engine::Strong<engine::Layer> m_root;
    engine::Strong<engine::EditBox> m_account, m_email;  // null unless the e-mail form is open
    PvMobile::LoadingHold m_loading;
};

#pragma once
#include "engine/EditBox.h"
#include "engine/Http.h"
#include "engine/Layer.h"
#include "login/Waiting.h"
#include "ui/MaskLayer.h"
#include "ui/View.h"

/// What a player does who has forgotten the password: gets it by e-mail, or reads how to ask for it by message.
class SearchPassword : public engine::Node {
public:
    static SearchPassword* CreateSearchPassword();  // hidden
    SearchPassword();
    ~SearchPassword() override;

    void ShowSearchPassword();
    void HideSearchPassword();

private:
    void InitUI();
    void OnCheckToMail();
    void OnCheckToMessage();
    void OnCheckBack();
    void OpenPage(std::span<const PvMobile::ui::Row> rows);

    void OnCheckSearchPassword();
    void OnRequestPasswordCallBack(const engine::HttpAnswer& answer);

    PvMobile::ui::View m_view;
    engine::Strong<MaskLayer> m_mask;
    engine::Strong<engine::Layer> m_root;
    engine::Strong<engine::EditBox> m_account, m_email;  // while the e-mail form is open
    PvMobile::Waiting m_waiting;
};

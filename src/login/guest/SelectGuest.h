#pragma once
#include "login/guest/GuestRequest.h"
#include "ui/layers/MaskLayer.h"

namespace PvMobile {

/// Lets the player choose between the guest accounts that two of the company's apps have created on this device. Hidden until `Show`.
class SelectGuest : public engine::Node {
public:
    static SelectGuest* Create() { return engine::Make<SelectGuest>(); }
    SelectGuest();

    virtual GuestRequest* getGuestRequest() const { return m_request; }
    virtual void setGuestRequest(GuestRequest* request) { m_request = request; }  // the request that continues with the player's choice
    void Show();
    void Hide();

private:
    void Choose(void (GuestRequest::*login)(), const char* product);
    void SetButtonData(const char* button, const char* product);
    void OnCloseClick();

    engine::Weak<GuestRequest> m_request;
    engine::Strong<MaskLayer> m_mask;  // null while this view is hidden
};

}

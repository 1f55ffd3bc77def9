#pragma once
#include <string>

#include "engine/text/Label.h"

namespace PvMobile {

class PayWebCallbacks {
public:
    virtual void OnClickBack(engine::Object* button) = 0;

protected:
    ~PayWebCallbacks() = default;
};

struct PayWebEntry {
    PayWebCallbacks* callbacks = nullptr;  // must outlive the `PayWeb`; may be null
    bool flag = false;
    int amount = 0;
    std::string text;
    std::string loginCode;
};

/// A bar with the player's money over the host's payment page.
class PayWeb : public engine::Node {
public:
    static PayWeb* CreatePayWeb(const PayWebEntry& entry);
    ~PayWeb() override;

    void SetMoney(const std::string& text);
    void HidePayWeb();
    void OnClickBackBtn(engine::Object* sender);

    using Node::Init;
    bool Init(const PayWebEntry& entry);

private:
    PayWebCallbacks* m_callbacks = nullptr;
    engine::Strong<engine::Label> m_money;
};

}

#pragma once

namespace PvMobile {

/// A web page for registration, over the whole screen. There is at most one. The app doesn't open it: new players use the form
/// `RegisterAccount`. Main thread only.
class RegisterWeb {
public:
    static void CreateRegisterWeb();
    static bool IsRegisterWebShow();
    static void RemoveRegisterWeb();

    void ShowRegisterWeb();
    void HideRegisterWeb();

private:
    RegisterWeb() = default;
    ~RegisterWeb() { HideRegisterWeb(); }

    static RegisterWeb* s_registerWeb;
};

}

#pragma once

namespace PvMobile {

/// The page on which a new member registers, over the whole screen. There is at most one. Main thread only.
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

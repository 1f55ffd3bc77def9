#pragma once
#include "login/INicknameRegisterCallbacks.h"

namespace PvMobile {

/// The opener of a form, for as long as it lives.
class NicknameListener {
public:
    NicknameListener(INicknameRegisterCallbacks* callbacks = nullptr) : m_callbacks(callbacks) {
        if (callbacks) m_watch = callbacks->GetWatch();
    }

    void Tell(void (INicknameRegisterCallbacks::*what)()) const {
        if (!m_watch.expired()) (m_callbacks->*what)();
    }

private:
    INicknameRegisterCallbacks* m_callbacks;
    Velkor::Alive::Watch m_watch;
};

}

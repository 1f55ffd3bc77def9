#pragma once

/// A way to sign in through another party.
class SocialCenter {
public:
    virtual void Login() = 0;
    virtual void Logout() = 0;

protected:
    ~SocialCenter() = default;
};

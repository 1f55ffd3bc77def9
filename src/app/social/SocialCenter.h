#pragma once

/// A way to sign in with an account of another company, such as Yahoo.
class SocialCenter {
public:
    virtual void Login() = 0;
    virtual void Logout() = 0;

protected:
    ~SocialCenter() = default;
};

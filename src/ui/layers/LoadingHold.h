#pragma once

namespace PvMobile {

/// Shows the loading view for a page or form, which has this object as a member. The destructor hides the view, because it would otherwise
/// cover the next page for ever. If several objects have called `Begin`, only the last of them can hide the view.
class LoadingHold {
public:
    enum Form { Translucent, Opaque, Download };

    LoadingHold() = default;
    LoadingHold(const LoadingHold&) = delete;
    LoadingHold& operator=(const LoadingHold&) = delete;
    ~LoadingHold() { End(); }

    void Begin(Form form);
    bool End();      // hides the loading view; returns false if this object may not
    void Release();  // gives up the loading view without hiding it: other code must do that

private:
    static const LoadingHold* s_newest;
};

}

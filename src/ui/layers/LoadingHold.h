#pragma once

namespace PvMobile {

/// The loading view on behalf of the page or form that has this member: it hides with its holder at the latest, or it would cover the
/// next page for ever. Of several holders the newest has it, and the end of an older one changes nothing.
class LoadingHold {
public:
    enum Form { Translucent, Opaque, Download };

    LoadingHold() = default;
    LoadingHold(const LoadingHold&) = delete;
    LoadingHold& operator=(const LoadingHold&) = delete;
    ~LoadingHold() { End(); }

    void Begin(Form form);
    bool End();      // false: it wasn't this one's
    void Release();  // the view stays as it is, and somebody else hides it

private:
    static const LoadingHold* s_newest;
};

}

#pragma once
#include "app/names/LobbyGameData.h"
#include "ui/View.h"
#include "ui/lists/BaseCell.h"

namespace PvMobile {

struct LobbyGameCellEntry {
    LobbyGameData game;
    bool isInstalled = true;
    std::string text = {};  // a text below the app's name
};

/// A list's cell for another app of the platform, with a picture from the web, its name, and marks such as "new".
class LobbyGameCell : public BaseCell {
public:
    enum HotNew { MARK_NEW = 1, MARK_HOT = 2 };

    static LobbyGameCell* Create(const LobbyGameCellEntry& entry) { return engine::Make<LobbyGameCell>(entry); }
    using BaseCell::Init;
    bool Init(const LobbyGameCellEntry& entry);

    engine::Size GetCellSize() override { return ContentSize(); }
    void SetCellWidth(float width);

private:
    static void RunAnimation(engine::Sprite& sprite, const std::string& pattern);  // alternates between the pictures 1 and 2 of `pattern`

    ui::View m_view;
};

}

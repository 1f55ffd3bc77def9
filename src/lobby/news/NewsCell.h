#pragma once
#include "app/gateway/LoginCode.h"
#include "app/web/WebSprite.h"
#include "lobby/news/NewsPageEntry.h"
#include "ui/lists/BaseCell.h"

namespace PvMobile {

struct NewsCellEntry {
    engine::Strong<WebSprite> picture;  // the page's picture, which already shows its placeholder
    NewsPageEntry page;
};

/// A news page in a list. It shows the page's small picture, and a tap on it does what the page's button does, with two exceptions: a
/// button for the contests does nothing, and a button with the number of a lobby page only works for games and services.
class NewsCell : public BaseCell {
public:
    static NewsCell* Create(const NewsCellEntry& entry) { return engine::Make<NewsCell>(entry); }
    using BaseCell::Init;
    bool Init(const NewsCellEntry& entry);

    engine::Size GetCellSize() override { return m_entry.picture->BoundingBox().size; }
    void OnTouched() override;

private:
    void InitCell();

    NewsCellEntry m_entry;
    LoginCode m_loginCode;
};

}

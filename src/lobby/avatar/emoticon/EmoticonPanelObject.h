#pragma once
#include "engine/text/Label.h"
#include "engine/widgets/ToggleItem.h"
#include "lobby/avatar/emoticon/EmoticonObjectEntry.h"
#include "ui/lists/BaseTableView.h"

namespace PvMobile {

/// The tab of one set of emotes: its button, the table of the emotes, and the text that says until when the player may use them.
class EmoticonPanelObject : public engine::Object {
public:
    static EmoticonPanelObject* Create(const EmoticonObjectEntry& entry, engine::Slot onTab, engine::Slot onIconLoaded) {
        return engine::Make<EmoticonPanelObject>(entry, std::move(onTab), std::move(onIconLoaded));
    }
    bool Init(const EmoticonObjectEntry& entry, engine::Slot onTab, engine::Slot onIconLoaded);

    void InitTable(const EmoticonObjectEntry& entry, const engine::Callback<void(BaseCell*)>& onFace);
    void SetDateInfo(const EmoticonObjectEntry& entry);
    void SetSelected(bool selected);
    void RemoveFromPanel();

    bool IsObject(std::uint8_t roleId) const { return roleId == m_button->Tag(); }
    bool IsObject(const engine::ToggleItem* button) const { return button && IsObject(static_cast<std::uint8_t>(button->Tag())); }
    bool getIsInit() const { return m_isInit; }  // true if the tab's icon has been loaded
    engine::ToggleItem* getButton() const { return m_button; }
    BaseTableView* getTable() const { return m_table; }
    engine::Label* getDateInfo() const { return m_dateInfo; }

private:
    void AddIcon(engine::Node& item, const EmoticonObjectEntry& entry);
    void OnWebImgLoaded();

    engine::Strong<engine::ToggleItem> m_button;
    engine::Strong<BaseTableView> m_table;
    engine::Strong<engine::Label> m_dateInfo;
    engine::Slot m_onIconLoaded;
    bool m_isInit = false;
};

}

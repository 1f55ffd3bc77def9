#pragma once
#include "engine/widgets/TableView.h"

/// Base of the rows of the program's lists. Its actions and timers go on when it leaves the view and comes back.
class BaseCell : public engine::TableCell {
public:
    virtual engine::Size GetCellSize() = 0;
    virtual int getCellType() const { return 0; }
    virtual void UpdateData() {}

    int getIndex() const { return m_position; }  // in its table, -1 before it is in one
    void setIndex(int index) { m_position = index; }
    bool getTouchEnable() const { return m_touchEnabled; }
    void setTouchEnable(bool on) { m_touchEnabled = on; }
    /// Called with the cell when it is tapped.
    void SetCallback(engine::Callback<void(BaseCell*)> callback) { m_onTouched = std::move(callback); }

    // The table calls these.
    virtual void OnTouched() {
        if (m_touchEnabled) m_onTouched(this);
    }
    virtual void Selected() {}    // a finger is on it
    virtual void UnSelected() {}  // and no longer

    void CleanUp() override {}

private:
    int m_position = -1;
    bool m_touchEnabled = true;
    engine::Callback<void(BaseCell*)> m_onTouched;
};

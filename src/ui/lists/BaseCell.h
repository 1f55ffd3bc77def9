#pragma once
#include "engine/widgets/TableView.h"

/// Base class for rows of lists. If the list keeps its rows, as `BaseTableView` does, the actions and timers of a row that has scrolled out
/// of view continue when it comes back.
class BaseCell : public engine::TableCell {
public:
    virtual engine::Size GetCellSize() = 0;
    virtual int getCellType() const { return 0; }
    virtual void UpdateData() {}

    int getIndex() const { return m_position; }  // position in its list; -1 before it is added to one
    void setIndex(int index) { m_position = index; }
    bool getTouchEnable() const { return m_touchEnabled; }
    void setTouchEnable(bool on) { m_touchEnabled = on; }
    /// `callback` is called with the cell when it is tapped.
    void SetCallback(engine::Callback<void(BaseCell*)> callback) { m_onTouched = std::move(callback); }

    // Functions that the table calls for its rows.
    virtual void OnTouched() {
        if (m_touchEnabled) m_onTouched(this);
    }
    virtual void Selected() {}    // called when a finger touches the row
    virtual void UnSelected() {}  // called when the finger drags or is lifted

    void CleanUp() override {}

private:
    int m_position = -1;
    bool m_touchEnabled = true;
    engine::Callback<void(BaseCell*)> m_onTouched;
};

#pragma once
#include "ui/layers/SwitchLayer.h"

namespace PvMobile {

class RecordPageDelegate;

/// The frame of a page of records: a board and its title. Nothing opens it, because the lobby shows a script's page instead.
class RecordView : public SwitchLayer {
public:
    static RecordView* create(RecordPageDelegate* = nullptr);
    RecordView();

protected:
    void Create() override;
};

}

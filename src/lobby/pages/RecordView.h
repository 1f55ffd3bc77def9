#pragma once
#include "ui/layers/SwitchLayer.h"

namespace PvMobile {

class RecordPageDelegate;

/// The frame of a page of records: a board and its title. The lobby shows a script's page in its place.
class RecordView : public SwitchLayer {
public:
    static RecordView* create(RecordPageDelegate* = nullptr);
    RecordView();

protected:
    void Create() override;
};

}

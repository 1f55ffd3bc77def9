#pragma once
#include "engine/tree/Node.h"
#include "models/wire/missions/BoxMissionRecords.h"
#include "ui/View.h"

/// One box: the points that open it, and the prize in it.
class BoxDetail : public engine::Node {
public:
    enum Type { BOX_DETAIL_NORMAL = 0, BOX_DETAIL_VIP = 1 };

    static BoxDetail* create(const std::string& picture, float scale, Type type) { return engine::Make<BoxDetail>(picture, scale, type); }
    using Node::Init;
    bool Init(const std::string& picture, float scale, Type type);

    void Update(const Pv2::NewBoxAwardData& award);

private:
    void FitLabelToBg(engine::Node& label);

    PvMobile::ui::View m_view;
};

/// The help for the box missions: the five boxes and the rules.
class BoxMissionDetailPanel : public engine::Node {
public:
    static BoxMissionDetailPanel* create() { return engine::Make<BoxMissionDetailPanel>(); }
    bool Init() override;

    void Update(const Pv2::NewBoxSetting& season, const std::vector<Pv2::NewBoxAwardData>& awards);
    void ShowEffect(bool show);  // fades the help in or out

private:
    PvMobile::ui::View m_view;
    std::vector<engine::Strong<BoxDetail>> m_cards;
};

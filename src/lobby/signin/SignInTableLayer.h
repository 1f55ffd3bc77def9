#pragma once
#include "engine/tree/Layer.h"
#include "lobby/signin/Attendance.h"
#include "ui/View.h"
#include "ui/motion/SheetLoan.h"

class BaseTableView;

namespace PvMobile {

/// The calendar of the daily sign-in, with a row for each week of the month. A sign-in marks the next free cell, not the cell of its date.
/// When all seven cells of a row are marked, a bar replaces them, with which the player claims an extra reward.
class SignInTableLayer : public engine::Layer {
public:
    using OnSign = engine::Callback<void(std::uint32_t signKind)>;

    /// The calendar fills the screen below a tab bar of this height. With `popUp`, it has its own background and close button.
    static SignInTableLayer* Create(OnSign onSign, float tabBarHeight, bool popUp) {
        return engine::Make<SignInTableLayer>(std::move(onSign), tabBarHeight, popUp);
    }
    SignInTableLayer();
    ~SignInTableLayer() override;
    using Layer::Init;
    bool Init(OnSign onSign, float tabBarHeight, bool popUp);

    void UpdateLayer(const Attendance& attendance);
    void OpenExplain();

private:
    void FillRow(engine::Node& row, int week);
    void AddWeekBar(engine::Node& row, int week);
    void AddDay(engine::Node& row, int day);
    static void AddTodaysTick(engine::Node& frame);
    void AddFullAttendance(engine::Node& row);
    /// While the player holds the node, a bubble shows the reward's icon and description, if it has any.
    void MakePressable(engine::Node& node, const Attendance::Reward& reward, engine::Slot onTap);
    void ShowBubble(const engine::Node& at, const Attendance::Reward& reward);

    OnSign m_onSign;
    Attendance m_attendance;
    SheetLoan m_sheet;
    ui::View m_view;
    engine::Strong<BaseTableView> m_table;
};

/// The rules of the daily sign-in. They cover everything else, and any tap closes them.
class SignInExplainLayer : public engine::Layer {
public:
    static SignInExplainLayer* Create() { return engine::Make<SignInExplainLayer>(); }
    bool Init() override;

protected:
    bool OnTouchBegan(engine::Touch&) override { return true; }
    void OnTouchEnded(engine::Touch&) override { RemoveFromParent(); }
};

}

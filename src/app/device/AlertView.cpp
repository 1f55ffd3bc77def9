/*
 * Shows login alerts in the engine's message box.
 */
#include "app/device/AlertView.h"

#include "engine/Loop.h"

AlertView* AlertView::sharedAlertView() {
    // Created on the first call and never deleted, so it stays usable during program exit.
    static AlertView* const view = new AlertView;
    return view;
}

void AlertView::ShowAlert(const std::string& message, const std::string& title) const { engine::Screen::MessageBox(message, title); }

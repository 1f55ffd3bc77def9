#include "lobby/news/NewsCell.h"

#include "app/names/LobbyEvents.h"
#include "lobby/news/NewsButtons.h"

namespace PvMobile {

bool NewsCell::Init(const NewsCellEntry& entry) {
    m_entry = entry;
    WebSprite& picture = *entry.picture;
    InitCell();
    picture.setEnableShowLoading(false);
    picture.SetSuccessCallback({this, &NewsCell::InitCell});
    ui::LoadWebPicture(picture, kNewsPictures, entry.page.smallFileName);
    AddChild(&picture);
    return true;
}

void NewsCell::InitCell() {
    SetContentSize(GetCellSize());
    m_entry.picture->SetAnchor(0, 0);
    m_entry.picture->SetPosition(0, 0);
}

void NewsCell::OnTouched() {
    const auto openLayer = [](const std::string& layerType) {
        if (!layerType.empty()) engine::Events::Send(LobbyEvent::kNewsCell, std::atoi(layerType.c_str()));
    };
    FollowNewsButton(m_entry.page.newsButton, {.loginCode = m_loginCode,
                                               .openContest = [] {},
                                               .openLayer = openLayer,
                                               .leaveForApp = [] { engine::Events::Send(LobbyEvent::kLogout); },
                                               .soundsBeforeWeb = false});
}

}

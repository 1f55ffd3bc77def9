#pragma once

// The views that the play stage controls.
#include "games/ruv2/views/Dealer.h"
#include "games/ruv2/views/HandCardMgr.h"
#include "games/ruv2/views/PlayerActionMgr.h"
#include "games/ruv2/views/PlayerInformation.h"
#include "games/ruv2/views/TableSigns.h"
#include "games/ruv2/views/UserPlayPanel.h"
#include "games/ruv2/views/results/EndCardEffect.h"
#include "lobby/avatar/emoticon/EmoticonPanel.h"
#include "lobby/ranking/RankingPanel.h"
#include "lobby/rooms/WaitJoinLayer.h"
#include "ui/effects/CountDownBar.h"

/*
 * Checks at compile time that a path to one of the app's resources is spelled as the platform's
 * list has it. ResourcePath hands the path to IsResourcePath, which splits it into a folder and a
 * file name against the rows of RESOURCE_PATH_NAMES and looks for the name as a whole word in that
 * row's text. If a row matches, the caller gets its own pointer back unchanged, so a checked path
 * costs nothing at run time. The check covers spelling alone: it doesn't open the file, and a
 * pattern comes back with its "%" part still to be filled in.
 */
#pragma once
#include <string_view>

namespace PvMobile {

/// Files of one folder, separated by spaces. A name with a "%" is a pattern, into which callers put a number or a name.
struct ResourceFolder {
    // Start of the path, with its closing slash. The search cuts off exactly this many characters
    // and adds no separator, so "CommonResource/Mail" without the slash would leave
    // "/Mail_Point.png", which no name in the row equals. The folder may be empty, as in the last
    // row, whose names are whole paths such as "Sale.png". One folder may also be the start of
    // another: "CommonResource/Slot/" and "CommonResource/Slot/RodItem/" are separate rows, and
    // each lists its own files. The view points at a string literal, so it stays valid for the
    // whole run.
    std::string_view folder;
    // Names relative to the folder, with no space inside a name, because the search takes a space
    // as the only border apart from the ends of the text. Long lists are built from adjacent
    // string literals, which the compiler joins without adding anything, so each literal but the
    // last has to end in a space. Without it, "Ranking_Bg.png" and "Ranking_Title_Bg.png" would
    // fuse, and neither would be found any more. A name may hold a further folder, as
    // "PullRod/Pull_Rod.png" does, and needs no extension, as "contract" shows.
    std::string_view files;
};

/// Pictures, sounds and other files of the lobby, and those that the games share. The platform's operators maintain this list, and it has
/// names that the app doesn't use. `ResourcePath` looks names up here. A new picture needs no entry here, only a row in `resources/art`:
/// name it by its plain path, without `ResourcePath`.
inline constexpr ResourceFolder RESOURCE_PATH_NAMES[] = {
    {"CommonResource/", "FlashStar%d.png"},
    {"CommonResource/PokerRanking/",
     "Contest_Title_Bg.png RankButton_Light.png RankButton_Normal.png RankCloseButton.png RankFlash.png Ranking_Info_Bg.png Ranking_Bg.png "
     "Ranking_Title_Bg.png Ranking_Title_BgV2.png Ranking_Time_Bg.png"},
    {"CommonResource/CommonUI/",
     "CommonUI_Back_Normal.png CommonUI_Back_Selected.png CommonUI_Num_Bg_Small.png IMG_COMMONUI_LOGO.png IMG_COMMONUI_PRESENT.png"},
    {"CommonResource/Avatar/",
     "IMG_AVATAR_CHANGER_BG_%02d_SMALL.png IMG_AVATAR_CHANGER_BG_%02d.png IMG_AVATAR_CHANGER_DEFAULT.png "
     "IMG_AVATAR_CHANGER_DEFAULT_EMPTY.png IMG_AVATAR_CHANGER_DEFAULT_SMALL.png IMG_AVATAR_CHANGER_DEFAULT_NEW.png AvatarLoading.png "
     "ChangerAvatar.png Finger.png"},
    {"CommonResource/ShoppingMall/",
     "IMG_SHOPPING_MALL_BUY_BG.png IMG_SHOPPING_MALL_BTN_NORMAL.png IMG_SHOPPING_MALL_BTN_PUSH.png IMG_SHOPPING_MALL_CLOSE_NORMAL.png "
     "IMG_SHOPPING_MALL_CLOSE_PUSH.png IMG_SHOPPING_MALL_TAG_NEW.png IMG_SHOPPING_MALL_TAG_HOT.png"},
    {"CommonResource/ContestDetailPanel/", "ContestDetailBg.png ContestDetailTitleBg.png ContestDetailSplitter.png ContestDetailArrow.png"},
    {"CommonResource/ContestPanel/",
     "ContestPanel_Bg.png ContestPanel_TypeBg.png ContestPanel_DateBg.png ContestPanel_TitleBg.png ContestPanel_AwardBg.png "
     "ContestPanel_AwardBgV2.png ContestPanel_NoMoneyBg.png ContestPanel_NotRunningBg.png ContestPanel_Score.png ContestPanel_Clock.png "
     "ContestPanel_ClockPin.png ContestPanel_Join_Normal.png ContestPanel_Join_Selected.png ContestPanel_AwardBonusPoint.png "
     "ContestPanel_AwardCash.png ContestPanel_AwardGift.png ContestPanel_AwardIcoin.png IMG_CONTEST_NEW_PANEL_BG.png "
     "IMG_CONTEST_NEW_BG.png IMG_CONTEST_NEW_TEXT_BG.png IMG_CONTEST_NEW_LEFT_MONEY.png IMG_CONTEST_NEW_RIGHT_MONEY.png "
     "IMG_CONTEST_NEW_LOCK_BTN.png IMG_CONTEST_NEW_RED_BTN_NORMAL.png IMG_CONTEST_NEW_RED_BTN_SELECTED.png "
     "IMG_CONTEST_NEW_YOLLOW_BTN_NORMAL.png IMG_CONTEST_NEW_YOLLOW_BTN_SELECTED.png IMG_CONTEST_NEW_PRIZE_MONEY.png "
     "IMG_CONTEST_NEW_NEWS_ICON.png IMG_CONTEST_NEW_LIGHT.png"},
    {"CommonResource/CountDownBar/",
     "CounterBack.png CounterBackOther.png CounterColorHalo.png CounterFlash.png CounterLight.png CounterLightOther.png "
     "CounterWhiteHalo.png"},
    {"CommonResource/Deposit/",
     "Lobby_line.png Recharge_Diamond_Qmark.png Recharge.plist IMG_DEPOSIT_ITEM_BG.png IMG_DEPOSIT_DIAMOND_%02d.png "
     "IMG_DEPOSIT_ICOIN_%02d.png IMG_DEPOSIT_BTN_SMALL_NORMAL.png IMG_DEPOSIT_BTN_SMALL_PUSH.png IMG_DEPOSIT_BTN_BIG_NORMAL.png "
     "IMG_DEPOSIT_BTN_BIG_PUSH.png IMG_DEPOSIT_BTN_FAVOR_NORMAL.png IMG_DEPOSIT_BTN_FAVOR_PUSH.png IMG_DEPOSIT_BTN_FAVOR_LABEL.png"},
    {"CommonResource/Button/", "BTN_LOBBYCOMMON_YELLOW_NORMAL.png BTN_LOBBYCOMMON_YELLOW_SELECT.png BTN_LOBBYCOMMON_YELLOW_DISABLE.png"},
    {"CommonResource/LobbyCommon/", "IMG_LOBBYCOMMON_TITLE_NORMAL.png IMG_LOBBYCOMMON_TITLE_PUSH.png"},
    {"CommonResource/Finance/", "Icoin36X36.png Property_Description.png RedPoint.png"},
    {"CommonResource/Emoticon/",
     "Emoticon_Animate_Bg.png Emoticon_Back_Normal.png Emoticon_Bg.png Emoticon_Icon_Normal.png Emoticon_Icon_Push.png "
     "Emoticon_Menu_Normal.png Emoticon_Menu_Selected.png Emoticon_PageDot_Normal.png Emoticon_PageDot_Selected.png"},
    {"CommonResource/Mail/",
     "Mail_Btn_Back_Normal.png Mail_Btn_Back_Selected.png Mail_Btn_Delete_Disable.png Mail_Btn_Delete_Normal.png "
     "Mail_Btn_Delete_Selected.png Mail_Btn_Reply_Normal.png Mail_Btn_Reply_Selected.png Mail_Btn_SendMail_Normal.png "
     "Mail_Btn_SendMail_Selected.png Mail_Btn_User_Select_grid.png Mail_Btn_User_Select_mark.png Mail_Btn_Write_Normal.png "
     "Mail_Btn_Write_Selected.png Mail_Point.png"},
    {"CommonResource/News/", "News_Close_Normal.png News_Close_Selected.png IMG_NEWS_BG.png IMG_NEWS_ICON_%s.png"},
    {"CommonResource/NetworkQuality/", "NetQuality_3.png NetQuality_2.png NetQuality_1.png"},
    {"CommonResource/TextBox/", "alpha_edit.png white_edit.png"},
    {"CommonResource/OptionalTheme/",
     "CustomDisable.png CustomServerIconNormal.png CustomServerUp.png RankButton_Normal.png OptionalTitleBg.png round%d.png "
     "CustomServerUpCasino.png"},
    {"CommonResource/Loading/",
     "Pavona.png Orvel.png LoadingBg.jpg LoadingCar.png LoadingCar.flick Loading.png LoadingV2.plist LoadingView.csb "
     "loadingBar_Content.png LoadingText.flick IMG_LOADING_STAR.png"},
    {"CommonResource/Login/",
     "HaloVerify_cht.png HaloVerify_en.png LoginBtn_Register_Normal.png LoginBtn_Register_Push.png LoginBtn_Login_Normal.png "
     "LoginBtn_Login_Push.png LoginBtn_Facebook_Normal.png LoginBtn_Facebook_Push.png LoginBtn_Facebook_Normal_Mini.png "
     "LoginBtn_Facebook_Push_Mini.png LoginBtn_Yahoo_Normal.png LoginBtn_Yahoo_Push.png LoginBtn_Back_Normal.png LoginBtn_Back_Push.png "
     "LoginBtn_Guest_Normal.png LoginBtn_Guest_Push.png LoginBtn_PV_Normal.png LoginBtn_PV_Push.png LoginKeyin1.png LoginKeyin3.png "
     "LoginKeyinBg.png LoginOthers.png LoginVerify.png LoginBtn_Forget_Password_Normal.png LoginBtn_Forget_Password_Push.png PvLogo.png "
     "InputBox.png alpha_edit.png CloseBtnNormal.png CloseBtnSelected.png RegisterAccountText7.png RegisterAccountText7_1.png "
     "RegisterAccount.plist SearchPassword.plist"},
    {"CommonResource/RefillWheel/",
     "RefillWheel.png RefillWheel_Beauty%02d.png RefillWheel_Item_Diamond.png RefillWheel_Item_Diamond_big.png RefillWheel_Item_Gift.png "
     "RefillWheel_Item_iCoin.png RefillWheel_Item_iCoin_big.png RefillWheel_Item_Money.png"},
    {"CommonResource/Slot/",
     "SlotJewbox_C11.plist SlotJewbox_C12.plist Bet_Button_Left_Disable.png Bet_Button_Left.png Bet_Button_Right_Disable.png "
     "Bet_Button_Right.png RewardBG.png Round_Button_Bottom_Normal.png Round_Button_Bottom_Selected.png Round_Button_Top_Normal.png "
     "Round_Button_Top_Selected.png Slot_Bg.png Slot_JG_Number.png Slot_Reward_Icon_Normal.png Slot_Reward_Icon_Push.png SlotLight01.png "
     "SlotLight02.png SlotMultiply1.png SlotMultiply2.png SlotRodTip.png Spin_Background.png Spin_Button_Down.png Spin_Button.png "
     "PullRod/Pull_Rod.png PullRod/Pull_Rod.plist"},
    {"CommonResource/Activity/",
     "Activity_Bg.png Activity_BgV2.png Activity_Complete_Normal.png Activity_Icon_Get.png Activity_Icon_Hot.png "
     "IMG_PLAY_COMMON_BTN_ACTIVITY_NORMAL.png IMG_PLAY_COMMON_BTN_ACTIVITY_PUSH.png Activity_Progress_Normal.png "
     "Activity_Progress_Push.png Activity_Splitter.png ActivityPanel_CloseBtn_Normal.png ActivityPanel_CloseBtn_Push.png "
     "IMG_ACTIVITY_AWARD_BTN_NORMAL.png IMG_ACTIVITY_AWARD_BTN_PSUH.png IMG_ACTIVITY_AWARD_BTN_DIABLE.png IMG_ACTIVITY_BLACK_BG.png "
     "ShowSmallMoney.flick IMG_ACTIVITY_FINISH.png IMG_GOLDEN_POINT.png IMG_CLOTHES.png"},
    {"CommonResource/BMFont/",
     "DepositFavor_BigNumber.fnt DepositFavor_DiscountNumber.fnt PvMobileBiggerNumber.fnt PvMobileSmallNumber.fnt PvMobileBigNumber.fnt "
     "PvMobileWhiteNumber.fnt PvMobilePurpleNumber.fnt PvMobileJP.fnt Art_Num_0.fnt BlueNum.fnt GoldNum.fnt ST_Number.fnt LoadingGold.fnt "
     "SignInBMFont.fnt BigYellowNum.fnt"},
    {"CommonResource/Godsend/",
     "Godsend_Btn.flick Godsend_Btn.png Godsend_Bg.png Godsend_Title.png Godsend_Btn_Down.png Godsend_Btn_Normal.png Godsend_Gift.png "
     "Godsend_PrizeDesc_Bg.png Godsend_Animation.flick Godsend_Animation.png"},
    {"CommonResource/Broadcast/", "IMG_BROADCAST_BG.png"},
    {"CommonResource/Collapse/",
     "BGcover.png Bg_black.png iconImg.png Collapse_PurchaseBtn_Normal.png Collapse_PurchaseBtn_Push.png Collapse_MoreBtn_Normal.png "
     "Collapse_MoreBtn_Push.png CollapseNum.fnt BGcover_money.png Collapse_GetDesc.png"},
    {"CommonResource/WaitJoinLayer/",
     "WaitJoin_Bg.png WaitJoin_Star%02d.png WaitJoin_Num%02d.png WaitJoin_Bg_Bar.png WaitJoin_Btn_Normal.png WaitJoin_Btn_Push.png "
     "WaitJoin_Leave.png WaitJoin_Round.png WaitJoin_Score.png WaitJoin_Second.png WaitJoin_Play.png WaitJoin_DeiTai.png "
     "WaitJoin_MJ_Round.png waitJoin.flick WaitJoin_NameBg.png WaitJoin_Owner.png WaitJoin_TableNum.png"},
    {"CommonResource/RatingPrize/",
     "IMG_RATING_PRIZE_BG.png IMG_KID_SUPERMAN.png IMG_BTN_YELLOW_NORMAL.png IMG_BTN_YELLOW_PUSH.png IMG_BTN_GREEN_NORMAL.png "
     "IMG_BTN_GREEN_PUSH.png"},
    {"CommonResource/DiamondVIP/",
     "IMG_DIAMOND_VIP_BG.png IMG_DIAMOND_VIP_VERIFYED.png IMG_DIAMOND_VIP_YET_VERIFY.png IMG_DIAMOND_VIP_AWARD_BTN.png "
     "IMG_DIAMOND_VIP_AWARD_BTN_PUSH.png IMG_DIAMOND_VIP_AWARD_BTN_DISABLE.png IMG_DIAMOND_VIP_BTN.png IMG_DIAMOND_VIP_BTN_PUSH.png "
     "IMG_DIAMOND_VIP_AD_BG.png IMG_DIAMOND_VIP_ITEM_BG.png IMG_DIAMOND_VIP_ITEM_GETED.png IMG_DIAMOND_VIP_ITEM_GET.png "
     "IMG_DIAMOND_VIP_ICON.png IMG_DIAMOND_VIP_DATE_BG.png IMG_DIAMOND_VIP_EXPLAIN.png"},
    {"CommonResource/SignIn/", "SignInPic.plist SignIn_Bg.png"},
    {"CommonResource/SearchPassword/",
     "SearchPasswordBtn1Normal.png SearchPasswordBtn1Selected.png SearchPasswordBtn2Normal.png SearchPasswordBtn2Selected.png "
     "SearchPasswordBtn3Normal.png SearchPasswordBtn3Selected.png SearchPasswordBtn4Normal.png SearchPasswordBtn4Selected.png "
     "SearchPasswordBtn5Normal.png SearchPasswordBtn5Selected.png SearchPasswordMail.png SearchPasswordMessage1.png "
     "SearchPasswordMessage2.png SearchPasswordText1.png SearchPasswordText2.png SearchPasswordText3.png SearchPasswordTitle.png "
     "SearchPasswordGtLogo.png SearchPasswordInputBox.png"},
    {"CommonResource/SlotEffect/", "SlotJP.csb SlotJP.mp3 SlotGetBox.csb SlotGetBox.mp3 SlotOpenBox.csb SlotOpenBox.mp3 SlotScore.csb"},
    {"CommonResource/CommonGameUI/Sound/", "SoundGun.mp3"},
    {"CommonResource/CommonGameUI/Result/",
     "Crown.png head_BG.png Result_Down.png Result_Up.png other_head_BG.png other_head_back.png head_back.png AwardIcoin.png "
     "result_btn_continue_dark.png result_btn_continue_light.png result_btn_leave_dark.png result_btn_leave_light.png "
     "FinalResult_Title.png FinalResult_Bg.png FinalResult_NameBg.png FinalResult_SelfBg.png IMG_BANKRUPT.png IMG_BANKRUPT_ACT.png "
     "IMG_DISCONNECT.png"},
    {"CommonResource/CommonGameUI/PlayerInfo/",
     "IMG_PLAYERINFO_TIP_BG.png IMG_AVATAR_BG.png IMG_NICKNAME_BG.png IMG_OTHER_PLAYER_INFO_BG.png IMG_SELF_PLAYER_INFO_BG.png "
     "redMan.flick hourglass.flick agent.flick IMG_PLAYER_INFO_BG.png IMG_OTHER_PLAYER_INFO_BG_V2.png IMG_SELF_PLAYER_INFO_BG_V2.png"},
    {"CommonResource/CommonGameUI/ChangeCard/",
     "IMG_CHANGE_CARD_BG.png IMG_CHANGE_CARD_BTN.png IMG_CHANGE_CARD_NO.png IMG_CHANGE_CARD_YES.png IMG_CHANGE_CARD_BLACK_BG.png "
     "IMG_CHANGE_CARD_LINE.png IMG_CHANGE_CARD_YES_NORMAL.png IMG_CHANGE_CARD_YES_PUSH.png IMG_CHANGE_CARD_NO_NORMAL.png "
     "IMG_CHANGE_CARD_NO_PUSH.png IMG_CHANGE_CARD_LABEL.png IMG_FLOWER_TATTOO.png"},
    {"CommonResource/CommonUI/GameCommonLayer/",
     "IMG_GAME_COMMON_BTN_AUTO.png IMG_GAME_COMMON_LOGO_RUV2.png IMG_GAME_COMMON_LOGO_POKER_13.png IMG_GAME_COMMON_LOGO_FANTAN.png "
     "IMG_GAME_COMMON_LOGO_BLACK_JACK.png IMG_GAME_COMMON_OPTION_BG.png IMG_GAME_COMMON_OPTION_BTN_NORMAL.png "
     "IMG_GAME_COMMON_OPTION_BTN_PUSH.png IMG_GAME_COMMON_RULE_CHANGE_THREE.png IMG_GAME_COMMON_RULE_GOLD_CARD.png "
     "IMG_GAME_COMMON_SCORE_BG.png IMG_GAME_COMMON_SCORE_POKER.png IMG_GAME_COMMON_SCORE_CASINO.png IMG_GAME_COMMON_SCORE_MJ.png "
     "IMG_GAME_COMMON_SELECT_BG_%02d.png IMG_GAME_COMMON_SELECT_NORMAL.png IMG_GAME_COMMON_SELECT_PUSH.png "
     "IMG_GAME_COMMON_CONTEST_NORMAL.png IMG_GAME_COMMON_CONTEST_PUSH.png IMG_GAME_COMMON_CONTEST_DISABLE.png "
     "IMG_GAME_COMMON_SELECT_ICON_RUV2.png IMG_GAME_COMMON_SELECT_ICON_POKER_13.png IMG_GAME_COMMON_SELECT_ICON_FANTAN.png "
     "IMG_GAME_COMMON_SELECT_ICON_BLACK_JACK.png IMG_GAME_COMMON_STAR.png IMG_GAME_COMMON_STAMP.png IMG_GAME_COMMON_LOCK.png "
     "IMG_GAME_COMMON_BG_DARK.png IMG_GAME_COMMON_LOGO_LUMO_MJ.png"},
    {"CommonResource/CommonUI/UserInfo/", "CommonUI_Property_Background.png CommonUI_User_Coin.png CommonUI_User_Diamond.png"},
    {"CommonResource/CommonUI/SystemMenu/",
     "CommonUI_System_Normal.png CommonUI_System_Selected.png IMG_SYSTEM_MENU_CLOSEL.png IMG_SYSTEM_MENU_MUSIC_NORMAL.png "
     "IMG_SYSTEM_MENU_MUSIC_PUSH.png IMG_SYSTEM_MENU_SOUND_NORMAL.png IMG_SYSTEM_MENU_SOUND_PUSH.png IMG_SYSTEM_MENU_SHOCK_NORMAL.png "
     "IMG_SYSTEM_MENU_SHOCK_PUSH.png IMG_SYSTEM_MENU_LOGOUT_NORMAL.png IMG_SYSTEM_MENU_LOGOUT_PUSH.png"},
    {"CommonResource/CommonUI/MoreMenu/",
     "IMG_MORE_MENU_BACK.png IMG_MORE_MENU_BG.png IMG_MORE_MENU_BG_LEFT.png IMG_MORE_MENU_BG_MID.png IMG_MORE_MENU_BG_RIGHT.png"},
    {"CommonResource/CommonUI/Button/",
     "IMG_COMMON_BTN_SYSTEM_NORMAL.png IMG_COMMON_BTN_SYSTEM_PUSH.png IMG_COMMON_BTN_SYSTEM_PUSH_2.png IMG_COMMON_BTN_MORE_NORMAL.png "
     "IMG_COMMON_BTN_MORE_PUSH.png IMG_BOTTOM_BTN_ACTIVITY_NORMAL.png IMG_BOTTOM_BTN_ACTIVITY_PUSH.png IMG_BOTTOM_BTN_NEWS_NORMAL.png "
     "IMG_BOTTOM_BTN_NEWS_PUSH.png IMG_BOTTOM_BTN_FINANCE_NORMAL.png IMG_BOTTOM_BTN_FINANCE_PUSH.png IMG_BOTTOM_BTN_MALL_NORMAL.png "
     "IMG_BOTTOM_BTN_MALL_PUSH.png IMG_COMMON_BTN_ACTIVITY_VIP_NORMAL.png IMG_COMMON_BTN_ACTIVITY_VIP_PUSH.png "
     "IMG_COMMON_BTN_DEPOSITFAVOR_BG.png IMG_COMMON_BTN_DEPOSITFAVOR_NORMAL.png IMG_COMMON_BTN_DEPOSITFAVOR_PUSH.png"},
    {"CommonResource/CommonUI/LobbyGame/",
     "CommonUI_LobbyGame_Bg.png CommonUI_LobbyGame_EnterGame.png CommonUI_LobbyGame_GreenBigGrid.png CommonUI_LobbyGame_GreenSmallGrid.png "
     "CommonUI_LobbyGame_Hot_01.png CommonUI_LobbyGame_Hot_02.png CommonUI_LobbyGame_Hot_%02d.png CommonUI_LobbyGame_New_01.png "
     "CommonUI_LobbyGame_New_02.png CommonUI_LobbyGame_New_%02d.png CommonUI_LobbyGame_None.png CommonUI_LobbyGame_Page_Selected.png "
     "CommonUI_LobbyGame_Page_Unselected.png CommonUI_LobbyGame_Prize_Gold.png CommonUI_LobbyGame_Prize.png "
     "CommonUI_LobbyGame_Props_Description.png CommonUI_LobbyGame_RedBlock_Pure.png CommonUI_LobbyGame_RedBlock.png "
     "CommonUI_LobbyGame_Simple_Line.png CommonUI_LobbyGame_TitleBlock.png CommonUI_LobbyGame_TitleLine.png "
     "CommonUI_LobbyGame_Uninstall.png CommonUI_LobbyGame_YellowBtnEnable.png CommonUI_LobbyGame_YellowBtnNormal.png "
     "CommonUI_LobbyGame_YellowBtnSelected.png CommonUI_LobbyGame_YellowSmallBtnNormal.png CommonUI_LobbyGame_YellowSmallBtnSelected.png "
     "CommonUI_LobbyGame_YollowBigBtnNormal.png CommonUI_LobbyGame_YollowBigBtnSelected.png"},
    {"CommonResource/CommonUI/Play/", "AutoEnabled.png AutoDisabled.png"},
    {"CommonResource/ContestDetailPanel/Award/",
     "ContestAward_First.png ContestAward_Second.png ContestAward_Third.png ContestAward_Rank.png"},
    {"CommonResource/ContestDetailPanel/Button/",
     "ContestDetail_Button_Normal.png ContestDetail_Button_Selected.png ContestDetail_Button_Splitter.png ContestDetail_Button_Slider.png "
     "ContestDetail_Award.png ContestDetail_Condition.png ContestDetail_Rank.png ContestDetail_Play.png"},
    {"CommonResource/ContestDetailPanel/Condition/", "Contest_CellBg.png Contest_CellBg_Top.png Contest_CellBg_Bottom.png"},
    {"CommonResource/ContestDetailPanel/Rank/",
     "ContestRank_Arrow.png ContestRank_CellBg.png ContestRank_DifferBg.png ContestRank_InfoBg.png CONTEST_RANK_TOP.png "
     "CONTEST_TITLE_BLOCK.png"},
    {"CommonResource/ContestDetailPanel/Play/",
     "ContestPlay_Arrow_Normal.png ContestPlay_Arrow_Selected.png ContestPlay_Start_Normal.png ContestPlay_Start_Selected.png "
     "ContestPlay_InfoBg.png ContestPlay_ScoreBg.png ContestPlay_ChangeThree.png ContestPlay_ChangeThree_Bg.png ContestPlay_Choice_Bg.png "
     "ContestPlay_Poker.png IMG_CONTEST_NEW_BONUS_BG.png IMG_CONTEST_NEW_BTN_NORMAL.png IMG_CONTEST_NEW_BTN_SELECTED.png "
     "IMG_CONTEST_NEW_QUICKLY_START.png IMG_CONTEST_NEW_ZHANG_VALUE.png IMG_CONTEST_NEW_NT.png"},
    {"CommonResource/Register/Pics/",
     "BG_ColorBar1.png BG_ColorBar2.png ColorBar.png CloseNormal.png ClosePush.png ContractNormal_1.png ContractNormal_2.png Enter.png "
     "GreenLine.png ibaby.png OkNormal_1.png OkNormal_2.png RedDot.png RegisterBg.png RegisterCancelNormal.png RegisterCancelPush.png "
     "Rem.png Titlebar.png WhiteDot.png"},
    {"CommonResource/Register/Pics/CTH/", "textBtnAgree.png textBtnContract.png textOK.png"},
    {"CommonResource/Register/Pics/EN/", "textBtnAgree_en.png textBtnContract_en.png textOK_en.png"},
    {"CommonResource/Register/Pics/Zodiac/", "Zodiac_Pic.png Zodiac_Pic.plist"},
    {"CommonResource/Register/Txts/", "contract"},
    {"CommonResource/Activity/Message/", "Activity_Message_Bg.png Activity_Message_Bg_black.png"},
    {"CommonResource/Activity/PrizeActivity/",
     "Activity_Cell_Bg.png Activity_Cell_Time_Bg.png Activity_Cell_Time_reciprocal.png PRIZE_MISSION_DEFAULT.png"},
    {"CommonResource/Activity/Sale/", "Sale_Bg.png Sale_Bg_Vip.png Sale_Center_Bg_Vip.png DepositFavor-hd.plist"},
    {"CommonResource/Activity/BoxMission/",
     "BoxMission_Award_Bg.png BoxMission_Box_Bg.png BoxMission_Box_Bg_Vip.png BoxMission_Box_Big_Vip.png BoxMission_Box_Big.png "
     "BoxMission_Box_Get.png BoxMission_Box_Medium_Vip.png BoxMission_Box_Medium.png BoxMission_Box_Small_Vip.png BoxMission_Box_Small.png "
     "BoxMIssion_Font_Get_White.png BoxMIssion_Font_Yellow.png BoxMission_Help_Background_Vip.png BoxMission_Help_Background.png "
     "BoxMission_Progress_bar.png BoxMission_Progress_Bg_Vip.png BoxMission_Progress_Bg.png BoxMission_Progress_Mark.png "
     "BoxMission_Progress_Splitter_Vip.png BoxMission_Progress_Splitter.png BoxMission_Type_Consume.png BoxMission_Type_Mission.png "
     "MissionComplete.png MissionGreen.png MissionRed.png MissionRedEnd.png MissionStar.png MissionFinish.png MissionIcoin.png "
     "BOX_MISSION_TYPE_DEFAULT.png"},
    {"CommonResource/Activity/DepositActivity/",
     "IMG_ACTIVITY_DEPOSIT_BUTTON_NORMAL.png IMG_ACTIVITY_DEPOSIT_BUTTON_PUSH.png IMG_ACTIVITY_DEPOSIT_TITLE.png "
     "IMG_ACTIVITY_DEPOSIT_DEPOSIT_BTN_NORMAL.png IMG_ACTIVITY_DEPOSIT_DEPOSIT_BTN_PUSH.png"},
    {"CommonResource/Activity/Button/",
     "ActivityPanel_Button_Normal.png ActivityPanel_Button_Push.png ActivityPanel_Detail_Normal.png ActivityPanel_Detail_Push.png "
     "ActivityPanel_Button_BoxMission.png ActivityPanel_Button_PrizeActivity.png ActivityPanel_Button_Mission.png "
     "ActivityPanel_Button_BoxMission_Vip.png ActivityPanel_Button_PrizeActivity_Vip.png ActivityPanel_Button_Splitter.png "
     "ActivityPanel_Button_Slider.png"},
    {"CommonResource/Activity/PokerSlot/",
     "SlotBg.png SlotNumber.png SlotRodTip.png SlotBar.png SlotBarMark.png SlotFlash.png RewardChart.png SlotTip.png SlotTip2.png"},
    {"CommonResource/Activity/MissionReceiveEffects/", "MissionCompleted.csb"},
    {"CommonResource/Activity/PokerSlot/RodAnime/", "RodPic.plist RodPic.png Rod_%02d.png Rod_01.png"},
    {"CommonResource/Activity/PokerSlot/RodItem/",
     "Rod_Item.plist Rod_Item.png Rod_Item%02d.png Rod_Item02.png Rod_Item04.png Rod_Rand.plist Rod_Rand.png Rod_Rand_%02d.png"},
    {"CommonResource/Activity/PokerSlot/SlotAward/", "Slot_Award.plist Slot_Award.png Slot_Award_%02d.png Slot_Award_01.png"},
    {"CommonResource/Activity/PokerSlot/SlotBarEffect/", "Slot_Bar.plist Slot_Bar.png Slot_Bar_%02d.png"},
    {"CommonResource/Deposit/DepositFavorBtnEffect/", "DepositFavorBtnEffect.csb"},
    {"CommonResource/RatingPrize/RatingPrizeEffect/", "RatingPrizeEffect.csb"},
    {"Lua/LobbyMenuResource/TopBar/Img/", "UpBar.png TopBar.plist"},
    {"CommonResource/Slot/RodItem/", "Rod_Item.png Rod_Item.plist"},
    {"CommonResource/SignIn/PlistFile/",
     "Signin_Bonus.png Signin_Mask.png SignIn_RewardCheck.png SignIn_RewardCheck_Today.png SignIn_RewardFrame.png SignIn_Title.png "
     "Signin_Icon%s.png LobbyCommonGrayBigBtnNormal.png LobbyCommonGrayBigBtnSelected.png LobbyCommonYollowBigBtnNormal.png "
     "LobbyCommonYollowBigBtnSelected.png LobbyCommonRedBlock.png RouletteSupport.png"},
    {"CommonResource/Lobby/RecordManager/", "Record_Info_Line.png Record_Level_Bg.png Recoud_GrayMarkBg.png"},
    {"CommonResource/Lobby/RecordManager/Title_Id/", "Title_Id_1.png"},
    {"CommonResource/Lobby/RecordManager/Medal/", "IMG_FRAME_1_SMALL.png IMG_FRAME_1.png IMG_FRAME_0_SMALL.png IMG_FRAME_0.png"},
    {"CommonResource/Lobby/RecordManager/Mark/", "Mark_Club.png Mark_Diamond.png Mark_Elementary.png Mark_Heart.png Mark_Spade.png"},
    {"",
     "Sale.plist Sale.png Sale_Box.png Sale_Buy_Push.png Sale_Buy_Normal.png Sale_Icoin.png Sale_Icon_Time_Bg.png Sale_Red_Bg.png "
     "Sale_Ribbon.png Sale_Splitter.png Sale_Time_Bg.png ContestPanel_Clock.png"},
};

// Tells whether the path is one of the table's names under its row's folder. The comparison is
// exact in case and spelling, and a pattern isn't expanded: "CommonResource/FlashStar%d.png" is
// found, "CommonResource/FlashStar3.png" isn't. A picture named outright therefore needs its own
// entry, as "Rod_01.png" has beside "Rod_%02d.png". Being constexpr, the function also works at
// run time on a path put together there. To stay usable in ResourcePath, it must do nothing that
// the compiler can't evaluate, such as opening a file.
constexpr bool IsResourcePath(std::string_view path) {
    // Goes through the rows in order and stops at the first that has the name, so sorting the rows
    // differently changes how many are tried but not the result.
    // "CommonResource/Activity/PokerSlot/RodItem/Rod_Item.png" fits four rows: "CommonResource/",
    // "CommonResource/Activity/", "CommonResource/Activity/PokerSlot/" and its own. The first
    // three don't have the rest of the path among their names, and the fourth does. The two
    // bindings follow the order of the members in ResourceFolder. Both members have the same type,
    // so swapping them there would still compile but would exchange folder and files here.
    for (const auto& [folder, files] : RESOURCE_PATH_NAMES) {
        // A row whose folder doesn't open the path can't hold it, and skipping it also protects
        // the cut on the next line. A fitting folder isn't yet a match: a miss in its names must
        // lead on to the next row, not to false, since a shorter folder can come first. For
        // "CommonResource/Mail/Mail_Point.png", the row "CommonResource/" fits but has only
        // "FlashStar%d.png", and the right row comes later. The empty folder of the last row opens
        // every path, so a path not found before is also compared whole with that row's names.
        if (!path.starts_with(folder)) continue;
        // The rest of the path after the folder: "CommonResource/Mail/" has 20 characters, so
        // "CommonResource/Mail/Mail_Point.png" leaves the 14 of "Mail_Point.png". The cut can't
        // start beyond the end of the path, as the path begins with the folder, so substr doesn't
        // throw. If the path is just the folder, the rest is empty. Under a shorter folder the
        // rest still has slashes, such as "Mail/Mail_Point.png" for the first row, and then equals
        // only a name listed with that subfolder. The view borrows the characters of the path and
        // copies none.
        const std::string_view file = path.substr(folder.size());
        // The first hit may lie inside a longer name, so the loop goes on to later ones. In
        // "CommonResource/CommonGameUI/Result/", "head_back.png" is first found at 76, within the
        // "other_head_back.png" that starts at 70, and is rejected for the "_" before it. The next
        // search, from 77, finds the real entry at 90. Searching from at itself would give the
        // same hit for ever. When no hit is left, find returns npos, even for a start past the
        // end. An empty rest ends the loop at once, so a bare folder isn't a resource.
        for (auto at = files.find(file); at != files.npos && !file.empty(); at = files.find(file, at + 1)) {
            // Index just after the hit, where the character that closes the name has to stand. For
            // the hit at 90 above, the 13 characters of "head_back.png" give 103, the place of the
            // space before "AwardIcoin.png". The index can't exceed files.size(), because find
            // reports only hits that fit in whole. It equals files.size() when the hit closes the
            // list: "white_edit.png" in "CommonResource/TextBox/" starts at 15, and 15 + 14 is the
            // full length, 29.
            const auto end = at + file.size();
            // Both borders have to be a space or an end of the text, or else parts of names would
            // pass: "Spin_Button" occurs twice in "CommonResource/Slot/", but "_" follows it the
            // first time and "." the second. The tests for the ends must come before the reads. At
            // 0, at - 1 would wrap round to a huge unsigned index, and at the end of the list,
            // files[end] would lie outside the view. "contract", the sole name of
            // "CommonResource/Register/Txts/", passes on those two tests alone, with at 0 and end
            // 8.
            if ((at == 0 || files[at - 1] == ' ') && (end == files.size() || files[end] == ' ')) return true;
        }
    }
    // No row had the name. In ResourcePath this selects the branch with the throw, and since a
    // consteval call must be a constant expression, which can't throw, the build stops at that
    // call. One wrong letter is enough: "CommonResource/SignIn/PlistFile/SignIn_Mask.png" ends
    // here because the table spells the file "Signin_Mask.png". A run-time caller just gets false.
    // So does one with an empty path, which fits only the last row and leaves nothing to look for.
    return false;
}

/// `Sprite::Create(ResourcePath("CommonResource/Mail/Mail_Point.png"))`: a path that isn't in the table doesn't compile.
consteval const char* ResourcePath(const char* path) { return IsResourcePath(path) ? path : throw "no such resource"; }

}

#pragma once
#include <string_view>

// Where the platform is, and what the app is called there. Change this file to build the app for another platform.
// The addresses below are those of the practice platform on this machine.

#define SORVANTA_WEB "http://127.0.0.1:8085"

#define SORVANTA_WEB_SERVICE SORVANTA_WEB                // web services
#define SORVANTA_CDN SORVANTA_WEB                        // content delivery; packages are downloaded over https or from this machine only
#define SORVANTA_MAIN_SITE SORVANTA_WEB                  // the platform's web site
#define SORVANTA_EVENT_SITE SORVANTA_WEB                 // registration of nicknames
#define SORVANTA_AUTH_SITE SORVANTA_WEB                  // sign-in through other companies
#define SORVANTA_MEMBER_SITE SORVANTA_WEB                // member centre
#define SORVANTA_MEMBER_TEST_SITE SORVANTA_WEB           // member centre of the test environment; default address of verification pictures
#define SORVANTA_MEMBER_INTERNAL_SITE SORVANTA_WEB       // member centre for internal tests
#define SORVANTA_PAY_RETURN_SITE SORVANTA_WEB            // payment pages
#define SORVANTA_PAY_RETURN_TEST_SITE SORVANTA_WEB       // payment pages of both test environments
#define SORVANTA_SOCIAL_PICTURES SORVANTA_WEB "/social"  // Facebook's service that returns the address of a profile picture
#define SORVANTA_DOWNLOAD_SITE SORVANTA_WEB
#define SORVANTA_ACCOUNT_SITE SORVANTA_WEB  // device ids and guest accounts

// The telecom company's service that knows whether the player is its customer, and the platform's service that the app reports this to.
#define SORVANTA_TELECOM_SITE SORVANTA_WEB
#define SORVANTA_TELECOM_SERVICE_ID "0000"
#define SORVANTA_TELECOM_APP_ID "0000"
#define SORVANTA_TELECOM_REPORT_SITE SORVANTA_WEB

// Dotted IPv4 addresses of the account servers, and of the servers that provide verification codes. The account servers' port is 2594
// (`s_port` in `login/LoginModel.h`), and no downloaded configuration changes it.
#define SORVANTA_LOGIN_SERVER "127.0.0.1"
#define SORVANTA_REVIEW_LOGIN_SERVER SORVANTA_LOGIN_SERVER  // account server for the version that an app store is reviewing
#define SORVANTA_MAHJONG_REVIEW_LOGIN_SERVER SORVANTA_LOGIN_SERVER
#define SORVANTA_VERIFY_SERVER_1 "127.0.0.1"
#define SORVANTA_VERIFY_SERVER_2 "127.0.0.2"
static_assert(std::string_view(SORVANTA_LOGIN_SERVER SORVANTA_REVIEW_LOGIN_SERVER SORVANTA_MAHJONG_REVIEW_LOGIN_SERVER
                                   SORVANTA_VERIFY_SERVER_1 SORVANTA_VERIFY_SERVER_2)
                      .find_first_not_of("0123456789.") == std::string_view::npos,
              "These servers want addresses, not names.");

// Identifiers of the company's products. This app is its Big Two product, although it contains other games, too.
#define SORVANTA_PACKAGE "com.orvel.sorvanta"  // bundle identifier and URL scheme of this app
#define SORVANTA_MAHJONG_PACKAGE "com.orvel.lumora"
#define SORVANTA_PK13_PACKAGE "com.orvel.zavir13"
#define SORVANTA_PRODUCT_CODE "iRuv2"
#define SORVANTA_MAHJONG_PRODUCT_CODE "iLumora"
#define SORVANTA_DIAMOND_PRODUCT SORVANTA_PACKAGE ".diamond"  // has no effect: `CollapseView.cpp` has the store's ids of diamonds
#define SORVANTA_APPLE_STORE_PAGE SORVANTA_MAIN_SITE "/app/id000000000"
#define SORVANTA_ANALYTICS_ID "UA-00000000-0"
#define SORVANTA_FACEBOOK_APP_ID "000000000000000"

// Scripts that begin with SORVANTA_SCRIPT_MARK are encrypted with SORVANTA_SCRIPT_KEY; `engine/script/Xxtea.h` has the cipher.
#define SORVANTA_SCRIPT_KEY "QuillMarshFen42Tod"
#define SORVANTA_SCRIPT_MARK "OrvelBrightlandHoldings"

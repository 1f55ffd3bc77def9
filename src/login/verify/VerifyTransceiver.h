#pragma once
#include <string>

#include "login/verify/VerifyRecords.h"
#include "net/link/Transmitter.h"

namespace PvMobile {

/// The link to a verification server. The server sends a picture of a code, and later says whether the player has typed that code.
class VerifyTransceiver : public Transmitter {
public:
    enum Status : std::int32_t {
        New = -1,
        Connecting = 0,
        Ready = 1,
        ConnectFailed = 2,
        Closed = 4,
        PictureReceived = 5,
        Accepted = 6,
        Rejected = 7,
    };

    bool DoProceedConnect(const std::string& host, std::uint16_t port);  // blocks for up to three seconds
    void RequestToVerifyPic(const std::string& account, std::uint32_t code);

    Status GetVerifyStatus() const { return m_status; }
    const HS_ENCODE_PIC& GetPicture() const { return m_picture; }
    const tagHSEncodeResult& GetResult() const { return m_result; }

protected:
    void LoginInformation() override {}
    void OnConnect() override {}
    void OnAccessDenied(PERMISSION_TYPE) override {}
    void OnReady() override { m_status = Ready; }
    void OnTimeout() override { Disconnect(); }
    void OnDisconnect() override { m_status = Closed; }
    bool OnCommand(std::uint8_t command, Payload payload) override;

private:
    Status m_status = New;
    HS_ENCODE_PIC m_picture;
    tagHSEncodeResult m_result;
};

}

/*
 * Wraps outgoing mail commands for the message service, and unwraps incoming ones for the
 * callback. Commands of another outer type, or ones that can't be unwrapped, are dropped.
 */
#include "models/mail/MailConnector.h"

#include "engine/Loop.h"
#include "net/Command.h"
#include "net/CommandTable.h"
#include "net/IServiceClientForUser.h"
#include "net/IUserClient.h"

namespace PvMobile {
namespace {

constexpr char kHandler[] = "MAIL_MODEL";
constexpr std::uint8_t kOuterOut = 0, kOuterIn = 64;

}

void MailConnector::Init(Pv2::IUserClient& userClient, MailConnectorCallback* callback) {
    m_serviceClient = userClient.CreateServiceClient(Pv2::ServiceType::Message);
    // The handler keeps a plain pointer, so `callback` must live until `Stop` has removed the
    // handler.
    m_serviceClient->AddCommandHandler(kHandler, [callback](const Pv2::Command& outer) {
        Pv2::Command inner;
        if (outer.Type() == kOuterIn && Pv2::TryUnwrap(outer, inner)) callback->OnCommand(inner);
    });
}

bool MailConnector::IsAvailable() const { return m_serviceClient && m_serviceClient->GetState() == Pv2::ServiceUserState::Available; }

void MailConnector::SendCommand(const Pv2::Command& inner) {
    if (m_serviceClient) m_serviceClient->SendCommand(Pv2::Command(kOuterOut, inner));
}

void MailConnector::Stop() {
    if (!m_serviceClient) return;
    engine::Log("MailConnector::Stop()");
    // Must come before the pointer is released: the client is shared and may live on, still
    // holding the handler.
    m_serviceClient->RemoveCommandHandler(kHandler);
    m_serviceClient = nullptr;
}

}

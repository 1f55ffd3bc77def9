/*
 * Connects the lobby's models with the platform's service clients. `Init` adds a handler to the
 * client of each listed service and creates the models, `Start` has them request their data,
 * `ProcessCommand` keeps them going, and `Stop` takes everything down. An incoming command passes
 * from its handler to `OnServiceCommand`, which tries the native models through `Deliver` and then
 * the script's models. The handlers run on the user client's worker thread, so the maps and the
 * ranking model that they share with the main thread are held in guarded types.
 */
#include "models/PokerServiceManager.h"

#include "core/trace/Trace.h"
#include "models/PokerServiceModels.h"
#include "models/contests/RankingMultipleModel.h"
#include "net/IServiceClientForUser.h"
#include "net/IUserClient.h"

namespace Pv2 {
namespace {

constexpr char kHandlerKey[] = "POKER_SERVICE_MODEL";

struct Service {
    ServiceType type;
    const char* otherCommand;
};

// clang-format off
constexpr Service kServices[] = {
    {ServiceType::Poker,          " Not Handle PokerService Command : %d"},
    {ServiceType::PokerOperation, " Not Handle PokerOperation Command : %d"},
    {ServiceType::PokerClub,      " Not Handle PokerClub Command : %d"},
    {ServiceType::ZynRefill,      " Not Handle Refill Command : %d"},
    {ServiceType::ZynMission,     " Not Handle ZynMission Command : %d"},
};
// clang-format on

/// True if one of the native models handles this command of this service. Commands about avatars may also come from the club service.
bool IsHeard(ServiceType service, std::uint8_t command) {
    const PokerServiceRow row = FindPokerServiceByCommand(command);
    // Rankings pass without a `make` function, because `Deliver` hands them to `m_rankingModel`
    // and not to a model from `m_models`.
    if (!row.make && row.type != PokerServiceType::ContestRanking) return false;
    return row.carrier == service || (row.type == PokerServiceType::AvatarChanger && service == ServiceType::PokerClub);
}

template <class Key, class Value>
Value Find(const Velkor::ConcurrentMap<Key, Value>& map, Key key) {
    // Stays at its default if the key is missing, which is null for the shared pointers that are
    // looked up here.
    Value value;
    map.Find(key, value);
    return value;
}

}

void PokerServiceManager::Init(std::shared_ptr<IUserClient> userClient) {
    if (std::exchange(m_initialised, true)) return;
    m_userClient = std::move(userClient);
    for (const Service& service : kServices) AddService(service.type);
    CreateModels();
    const auto rankings = std::make_shared<RankingMultipleModel>();
    // The ranking model holds no client of its own. Its commands come back to this manager, which
    // looks up the Poker client at each send, so `UpdateService` needn't touch the model.
    rankings->SetRankingCmdSender([this](const Command& command) { SendPokerRankingCommand(command); });
    m_rankingModel = rankings;
}

void PokerServiceManager::UpdateService(std::shared_ptr<IUserClient> userClient) {
    if (!m_initialised || userClient == m_userClient) return;
    m_userClient = std::move(userClient);
    // `AddService` replaces entries of this very map, hence the snapshot. All clients must be
    // exchanged before the loops below, which give the models the new ones.
    for (const auto& [type, client] : m_serviceClients.GetPairsSnapshot()) AddService(type);
    for (const ModelPtr& model : m_models.GetValuesSnapshot()) model->m_serviceClient = GetServiceClient(model->GetType());
    for (const ModelPtr& model : m_luaModels.GetValuesSnapshot()) {
        // A script chooses the service when it adds a model, so the new client is found by the
        // type of the old one and not by the model's own type.
        if (model->m_serviceClient) model->m_serviceClient = GetServiceClient(model->m_serviceClient->GetType());
    }
}

void PokerServiceManager::Start() {
    for (const ModelPtr& model : m_models.GetValuesSnapshot()) Start(*model);
    for (const ModelPtr& model : m_luaModels.GetValuesSnapshot()) Start(*model);
    m_rankingModel.CallIfExists(&RankingMultipleModel::RequestAllRankingList);
}

void PokerServiceManager::Start(PokerServiceModel& model) {
    // Both fields are set before the request goes out, because the answer may arrive on the worker
    // thread before `Start` returns.
    model.m_askedIn = model.GetStay();
    model.m_hasHeard = false;
    model.Start();
}

/// Notes that the service has answered the model. Commands that arrive before the model has requested its data don't count: a service may
/// send some as soon as it becomes available.
void PokerServiceManager::NoteAnswer(PokerServiceModel& model, ServiceType service) const {
    const auto client = GetServiceClient(service);
    const std::uint32_t stay = client ? client->GetStay() : 0;
    // 0 also stands for a missing client, so it never counts as an answer. A command that arrives
    // in stay 4 doesn't settle a request that was made in stay 3.
    if (stay != 0 && stay == model.m_askedIn) model.m_hasHeard = true;
}

void PokerServiceManager::Stop() {
    // Makes a repeated call harmless, such as the destructor's after an explicit `Stop`.
    if (!std::exchange(m_initialised, false)) return;
    // Remove the handlers first, so that no model is destroyed on the user client's worker thread.
    for (const auto& client : m_serviceClients.GetValuesSnapshot()) client->RemoveCommandHandler(kHandlerKey);
    for (Models* models : {&m_models, &m_luaModels}) {
        // A model that a view still holds must not keep the previous player's connection open.
        for (const ModelPtr& model : models->GetValuesSnapshot()) model->m_serviceClient.reset();
        models->Clear();
    }
    m_rankingModel.Reset();
    m_receivers.Clear();
    m_serviceClients.Clear();
    m_userClient.reset();
}

void PokerServiceManager::Restart() {
    if (!m_initialised) return;
    // A copy is needed, since `Stop` resets the member and `Init` would otherwise get null.
    const auto userClient = m_userClient;
    Stop();
    Init(userClient);
    Start();
}

void PokerServiceManager::ProcessCommand() {
    if (!m_initialised) return;
    for (const Models* models : {&m_models, &m_luaModels}) {
        for (const ModelPtr& model : models->GetValuesSnapshot()) {
            // Repeat the model's request if the service was unavailable when it was sent, or became unavailable before answering it.
            if (!model->m_hasHeard) model->Renew();
            model->ProcessCommand();
        }
    }
    m_rankingModel.CallIfExists(&RankingMultipleModel::ProcessRankingCommand);
}

void PokerServiceManager::AddService(ServiceType type) {
    if (!m_userClient) return;
    // The old client may live on elsewhere. If it kept the handler, its commands would still reach
    // the models.
    if (const auto old = GetServiceClient(type)) old->RemoveCommandHandler(kHandlerKey);
    const auto client = m_userClient->CreateServiceClient(type);
    // Stored before the handler is added, because the first command may come at once and
    // `NoteAnswer` looks the client up in this map.
    m_serviceClients.InsertOrUpdate(type, client);
    client->AddCommandHandler(kHandlerKey, [this, type](const Command& command) { OnServiceCommand(type, command); });
}

void PokerServiceManager::AddModel(ModelPtr model) { m_models.Insert(model->GetType(), model); }

void PokerServiceManager::AddLuaServiceModel(ServiceType service, ModelPtr model) {
    AddService(service);
    model->m_serviceClient = GetServiceClient(service);
    m_luaModels.Insert(model->GetType(), model);
}

std::shared_ptr<IServiceClientForUser> PokerServiceManager::GetServiceClient(const ServiceType& type) const {
    return Find(m_serviceClients, type);
}

std::shared_ptr<IServiceClientForUser> PokerServiceManager::GetServiceClient(const PokerServiceType& type) const {
    const ServiceType carrier = FindPokerService(type).carrier;
    return carrier == ServiceType::None ? nullptr : GetServiceClient(carrier);
}

PokerServiceManager::ModelPtr PokerServiceManager::GetPokerServiceModel(PokerServiceType type) const { return Find(m_models, type); }
PokerServiceManager::ModelPtr PokerServiceManager::GetPokerServiceLuaModel(PokerServiceType type) const { return Find(m_luaModels, type); }
std::shared_ptr<RankingMultipleModel> PokerServiceManager::GetPokerRankingModel() const { return m_rankingModel.Share(); }

// Sending

void PokerServiceManager::SendCommand(PokerServiceType type, const Command& command) {
    // Only types with a native model are sent; for others the command is dropped without notice. A
    // nonzero `carrier` becomes the type of an outer command around this one, while 0 sends it
    // unchanged.
    const auto client = m_models.Contains(type) ? GetServiceClient(type) : nullptr;
    const std::uint8_t carrier = PokerServiceModel::GetU2SCommandType(type);
    if (client) client->SendCommand(carrier ? Command(carrier, command) : command);
}

void PokerServiceManager::SendPokerRankingCommand(const Command& command) {
    if (const auto client = GetServiceClient(ServiceType::Poker))
        client->SendCommand(Command(PokerServiceModel::GetU2SCommandType(PokerServiceType::ContestRanking), command));
}

void PokerServiceManager::OnSendCommandNotify(ModelPtr model) {
    const ModelPtr receiver = Find(m_receivers, model->GetType());
    if (receiver && receiver->GetType() == PokerServiceType::PassMessage) Velkor::Trace::WriteInfo("OnSendCommandNotify : [PassMessage]");
    // A model that already receives the answers keeps its waiting commands when it sends again.
    if (receiver == model) return;
    if (receiver) {
        receiver->m_isReceiver = false;
        // Drops what the replaced model hasn't processed yet, so that it doesn't act on answers
        // after another model has taken over.
        receiver->m_commands.Clear();
    }
    model->m_isReceiver = true;
    m_receivers.InsertOrUpdate(model->GetType(), model);
}

// Receiving

void PokerServiceManager::OnServiceCommand(ServiceType type, const Command& command) {
    // The script's models get a command if no native model handles it or `Deliver` turns it down.
    // A service without a row in the table, such as `ScratchTicket`, goes straight to them.
    for (const Service& service : kServices) {
        if (service.type != type) continue;
        if (!IsHeard(type, command.Type()))
            Velkor::Trace::WriteInfo(service.otherCommand, command.Type());
        else if (Deliver(type, command))
            return;
    }
    OnLuaServiceCommand(type, command);
}

/// Returns false if no native model takes the command.
bool PokerServiceManager::Deliver(ServiceType service, const Command& command) {
    const PokerServiceType type = PokerServiceModel::GetServiceType(command.Type());
    Command inner;
    if (type == PokerServiceType::ContestRanking) {
        const auto rankings = GetPokerRankingModel();
        if (rankings && TryUnwrap(command, inner)) rankings->OnRankingCommand(inner);
        // The command counts as taken even if it couldn't be unwrapped, so it isn't offered to the
        // script's models as well.
        return rankings != nullptr;
    }
    const ModelPtr model = GetPokerServiceModel(type);
    // Native and script models can both exist for `PassMessage`. Unless the native one was the
    // last to send, it declines here and leaves the command to the other.
    if (!model || (type == PokerServiceType::PassMessage && !model->m_isReceiver)) return false;
    NoteAnswer(*model, service);
    if (TryUnwrap(command, inner)) model->OnCommand(inner);
    return true;
}

void PokerServiceManager::OnLuaServiceCommand(ServiceType service, const Command& command) {
    // Scratch ticket commands have no outer command around them. The service itself therefore
    // tells the model's type, and the command is passed on whole, whereas others are unwrapped
    // first.
    const bool isBare = service == ServiceType::ScratchTicket;
    const PokerServiceType type = isBare ? PokerServiceType::ScratchTicket : PokerServiceModel::GetServiceType(command.Type());
    const ModelPtr model = GetPokerServiceLuaModel(type);
    if (!model || (type == PokerServiceType::PassMessage && !model->m_isReceiver)) return;
    NoteAnswer(*model, service);
    if (isBare) return model->OnLuaServiceCommand(command);
    if (Command inner; TryUnwrap(command, inner)) model->OnLuaServiceCommand(inner);
}

}

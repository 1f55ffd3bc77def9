#pragma once
#include "core/Singleton.h"
#include "core/guarded/ConcurrentMap.h"
#include "core/guarded/InterlockedPtr.h"
#include "models/base/PokerServiceModel.h"
#include "net/PlatformEnums.h"

namespace Pv2 {

class AvatarChangerModel;
class BoxMissionModel;
class BroadcastModel;
class DepositActivityModel;
class DiamondVIPModel;
class GodsendModel;
class IUserClient;
class LimitedDepositModel;
class PassMessageModel;
class PokerSlotModel;
class PrizeActivityModel;
class RankingMultipleModel;
class RatingPrizeModel;
class RefillWheelModel;
class ShoppingCenterModel;
class SignInModel;
class TitleSystemModel;
class VerifyBonusModel;

/// Owns the models of the lobby's services, and the service clients that they use. Main thread only, except where a comment names another
/// thread.
class PokerServiceManager : public PokerServiceModelHost {
public:
    using ModelPtr = std::shared_ptr<PokerServiceModel>;

    static PokerServiceManager* Instance() { return Velkor::Singleton<PokerServiceManager>::Instance(); }
    ~PokerServiceManager() override { Stop(); }

    void Init(std::shared_ptr<IUserClient> userClient);           // does nothing if already initialised
    void UpdateService(std::shared_ptr<IUserClient> userClient);  // the models use this client from now on, and keep their data
    bool IsInitialised() const { return m_initialised; }
    void Start();
    void StartService() { Start(); }
    void Stop();  // a model that a view still holds stays alive, but gets no more commands
    void Restart();
    void ProcessCommand();  // called regularly in the lobby and at tables

    void AddService(ServiceType type);
    void AddModel(ModelPtr model);
    void AddLuaServiceModel(ServiceType service, ModelPtr model);

    // These functions return null if there is no such client or model, and always before `Init` and after `Stop`.
    std::shared_ptr<IServiceClientForUser> GetServiceClient(const ServiceType& type) const;
    std::shared_ptr<IServiceClientForUser> GetServiceClient(const PokerServiceType& type) const;
    ModelPtr GetPokerServiceModel(PokerServiceType type) const;
    ModelPtr GetPokerServiceLuaModel(PokerServiceType type) const;

    std::shared_ptr<AvatarChangerModel> GetAvatarChangerModel() const;
    std::shared_ptr<BoxMissionModel> GetBoxMissionModel() const;
    std::shared_ptr<BroadcastModel> GetBroadcastModel() const;
    std::shared_ptr<DepositActivityModel> GetDepositActivityModel() const;
    std::shared_ptr<DiamondVIPModel> GetDiamondVIPModel() const;
    std::shared_ptr<GodsendModel> GetGodsendModel() const;
    std::shared_ptr<LimitedDepositModel> GetLimitedDepositModel() const;
    std::shared_ptr<PassMessageModel> GetPassMessageModel() const;
    std::shared_ptr<RankingMultipleModel> GetPokerRankingModel() const;
    std::shared_ptr<PokerSlotModel> GetPokerSlotModel() const;
    std::shared_ptr<PrizeActivityModel> GetPrizeActivityModel() const;
    std::shared_ptr<RatingPrizeModel> GetRatingPrizeModel() const;
    std::shared_ptr<RefillWheelModel> GetRefillWheelModel() const;
    std::shared_ptr<ShoppingCenterModel> GetShoppingCenterModel() const;
    std::shared_ptr<SignInModel> GetSignInModel() const;
    std::shared_ptr<TitleSystemModel> GetTitleSystemModel() const;
    std::shared_ptr<VerifyBonusModel> GetVerifyBonusModel() const;

    // A script may bring a second model for contests. The model that sent a command last gets the answers. Commands that these functions
    // send don't change that.
    void SendCommand(PokerServiceType type, const Command& command);
    void SendPokerRankingCommand(const Command& command);

    void OnSendCommandNotify(ModelPtr model) override;
    void OnServiceCommand(ServiceType service, const Command& command);  // called on the user client's worker thread

private:
    using Models = Velkor::ConcurrentMap<PokerServiceType, ModelPtr>;

    void CreateModels();
    static void Start(PokerServiceModel& model);
    void NoteAnswer(PokerServiceModel& model, ServiceType service) const;
    template <class Model>
    std::shared_ptr<Model> Get(PokerServiceType type) const {
        return std::dynamic_pointer_cast<Model>(GetPokerServiceModel(type));
    }
    bool Deliver(ServiceType service, const Command& command);
    void OnLuaServiceCommand(ServiceType service, const Command& command);

    bool m_initialised = false;
    std::shared_ptr<IUserClient> m_userClient;
    Velkor::InterlockedSharedPtr<RankingMultipleModel> m_rankingModel;
    Velkor::ConcurrentMap<ServiceType, std::shared_ptr<IServiceClientForUser>> m_serviceClients;
    Models m_models;
    Models m_luaModels;
    Models m_receivers;
};

}

#pragma once
#include <tuple>
#include <utility>

namespace PvMobile {

class SwitchLayer;

/// Creates a page: passes the arguments to its constructor, and calls `Init`. Returns null if that fails.
template <class Page, class... Arguments>
Page* MakePage(Arguments&&... arguments) {
    auto* page = new Page(std::forward<Arguments>(arguments)...);
    page->ReleaseLater();
    return page->Init() ? page : nullptr;
}

/// Creates a certain page of the lobby each time the player opens it.
class LayerFacadeInterface {
public:
    virtual ~LayerFacadeInterface() = default;
    virtual SwitchLayer* CreateLayer() = 0;
};

/// Keeps the arguments for the layer's `create`, and calls it with them. A command manager among them must be an `engine::Strong`, which
/// keeps it alive:
///     std::make_unique<LayerFacade<Zavir13Layer, std::shared_ptr<Pv2::IUserClient>, engine::Strong<CommandMgr>>>(userClient, manager)
template <class Layer, class... Arguments>
class LayerFacade final : public LayerFacadeInterface {
public:
    explicit LayerFacade(Arguments... arguments) : m_arguments(std::move(arguments)...) {}
    SwitchLayer* CreateLayer() override {
        return std::apply([](const Arguments&... arguments) { return Layer::create(arguments...); }, m_arguments);
    }

private:
    std::tuple<Arguments...> m_arguments;
};

}

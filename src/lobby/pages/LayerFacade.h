#pragma once
#include <tuple>
#include <utility>

namespace PvMobile {

class SwitchLayer;

/// The usual body of a page's `create`: its constructor gets the arguments. Null when its `Init` fails.
template <class Page, class... Arguments>
Page* MakePage(Arguments&&... arguments) {
    auto* page = new Page(std::forward<Arguments>(arguments)...);
    page->ReleaseLater();
    return page->Init() ? page : nullptr;
}

/// Makes one lobby layer when the player opens it.
class LayerFacadeInterface {
public:
    virtual ~LayerFacadeInterface() = default;
    virtual SwitchLayer* CreateLayer() = 0;
};

/// Keeps the arguments of the layer's `create`, a command manager among them as a counted reference:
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

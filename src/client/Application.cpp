#include "client/Application.h"

#include "engine/Scene.h"

namespace {

class Delegate : public engine::Application {
public:
    bool OnLaunch() override {
        engine::Loop::RunScene(engine::Scene::Create());
        return true;
    }
};

}

std::unique_ptr<engine::Application> MakeApplication() { return std::make_unique<Delegate>(); }

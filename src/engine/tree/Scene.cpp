/*
 * Creates scenes and gives them the size of `Screen::WindowSize`.
 */
#include "engine/tree/Scene.h"

#include "engine/Loop.h"

namespace engine {

Scene* Scene::Create() { return Make<Scene>(); }

bool Scene::Init() {
    SetContentSize(Screen::WindowSize());
    return true;
}

}

#pragma once

#include "game/window/GameWindowBackgroundController.h"
#include "start/BaseSceneContext.h"

namespace vellicor::start {

// The scene of the gallery and of everything that is reached from it.
class MenuSceneContext : public BaseSceneContext {
public:
    static void Describe(auto& fields) { fields.template Class<MenuSceneContext, BaseSceneContext>(); }
    void InitContainer() override;
};

// The scene in which levels are played, and shown once they are finished.
class GameSceneContext : public BaseSceneContext {
public:
    static void Describe(auto& fields) {
        fields.template Class<GameSceneContext, BaseSceneContext>();
        fields("gameBackground", &GameSceneContext::_gameBackground);
    }
    void InitContainer() override;

private:
    Ref<game::GameBackground> _gameBackground;
};

}  // namespace vellicor::start

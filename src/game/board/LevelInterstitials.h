#pragma once

#include "engine/Object.h"

namespace vellicor::levels {
class MainModel;
}

namespace vellicor::game {

// Whether adverts come between two stages and after a finished level.
class LevelInterstitials : public Object {
public:
    explicit LevelInterstitials(Ref<levels::MainModel> mainModel) : _mainModel(mainModel) {}

    void TryToShowGameFinishInter(Action continueCallback);
    void TryToShowGsInter(Action onClose);

private:
    Ref<levels::MainModel> _mainModel;
};

}  // namespace vellicor::game

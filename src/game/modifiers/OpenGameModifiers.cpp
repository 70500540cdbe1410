#include "game/modifiers/OpenGameModifiers.h"

#include "engine/Log.h"
#include "levels/model/LevelModel.h"

namespace vellicor::game {

namespace {

// The way through the modifiers that were there when it began; it lives on in the continuation it hands out.
struct Chain : std::enable_shared_from_this<Chain> {
    ConditionalModifiers<IOpenGameModifier>::Modifiers Modifiers;
    std::shared_ptr<levels::LevelModel> Level;
    IOpenGameModifier::Continuation OnComplete;

    void Run(size_t index, const std::string& placement) {
        if (index == Modifiers.size()) return OnComplete(placement);
        const auto hasGoneOn = std::make_shared<bool>(false);
        const auto goOn = [chain = shared_from_this(), index, hasGoneOn](const std::string& modified) {
            *hasGoneOn = true;
            chain->Run(index + 1, modified);
        };
        try {
            Modifiers[index]->Modify(*Level, placement, goOn);
        } catch (...) {
            if (*hasGoneOn) throw;
            LogCurrentException();
            goOn(placement);  // a feature that fails doesn't keep the player from the level
        }
    }
};

}  // namespace

void OpenGameModifiersProvider::Modify(std::shared_ptr<levels::LevelModel> level, const std::string& placement,
                                       IOpenGameModifier::Continuation onComplete) const {
    auto chain = std::make_shared<Chain>();
    chain->Modifiers = _modifiers.For(*level);
    chain->Level = std::move(level);
    chain->OnComplete = std::move(onComplete);
    chain->Run(0, placement);
}

}  // namespace vellicor::game

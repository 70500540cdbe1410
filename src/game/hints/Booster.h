#pragma once

#include "engine/Event.h"
#include "game/hints/IBoosterVisual.h"
#include "savedata/records/BoosterType.h"

namespace vellicor::game {

// Help that the player can use during a level. Boosters form a chain: one that wraps another has it as its Next, and
// the last one does the work. Taps go to the outermost.
class Booster : public Object {
public:
    std::shared_ptr<IBoosterVisual> Visual;  // may be null
    Event<> Stopped;

    virtual void Dispose();
    virtual savedata::BoosterType Type() const = 0;
    virtual bool CanBeUsed() = 0;
    virtual Booster* Next() const { return nullptr; }
    virtual void StartUse(Action onComplete);
    virtual void StopUse(Action onComplete);

    bool IsActive() const;  // the last one of the chain
    void HandleTap(HintButtonPlacement placement);

protected:
    virtual std::shared_ptr<VisualUseData> GetVisualUseData(Action onComplete) = 0;
    virtual void Subscribe() {}
    virtual void Unsubscribe() {}
    void OnStopped() { Stopped(); }

private:
    bool _isActive = false;
};

// Something to be done before a booster of this type is used; the deck may have one.
class IBoosterPreparationStep {
public:
    virtual ~IBoosterPreparationStep() = default;
    virtual savedata::BoosterType BoosterToApply() const = 0;
    virtual void DoBeforeBoosterUse(Action onComplete) = 0;
};

}  // namespace vellicor::game

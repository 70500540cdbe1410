/*
 * Stands in front of another booster and decides at each start whether that one works or ShowStore
 * is called. Stopping and disposing are passed on, and the next booster's Stopped event is
 * relayed, so listeners need to know only the outer link.
 */
#pragma once

#include <memory>

#include "game/hints/Booster.h"
#include "game/hints/HintBoosterData.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::game {

// A link of the chain that sells hints. While the player has one, it lets the next booster work.
class StoreBoosterBase : public Booster {
public:
    savedata::BoosterType Type() const override { return savedata::BoosterType::HintStore; }
    // The stock isn't looked at here; that is left to StartUse, where an empty one leads to the
    // store.
    bool CanBeUsed() override { return _next->CanBeUsed(); }
    Booster* Next() const override { return _next.get(); }

    void StartUse(Action onComplete) override {
        if (_playerData->GetBoosterCount(savedata::BoosterType::Hint) <= 0) return ShowStore();
        _next->StartUse(std::move(onComplete));
    }
    void StopUse(Action onComplete) override { _next->StopUse(std::move(onComplete)); }
    void Dispose() override {
        _next->Dispose();
        Booster::Dispose();
    }

protected:
    StoreBoosterBase(const HintBoosterData& data, std::shared_ptr<Booster> next)
        : _playerData(data.PlayerData), _next(std::move(next)) {
        // Nothing to show for this link itself.
        Visual = std::make_shared<BoosterVisualEmpty>();
        // The next booster must not be null: it is used here and in the calls below without a
        // check.
        _next->Stopped.AddCall(this, [this] { OnStopped(); });
    }

    virtual void ShowStore() = 0;

    std::shared_ptr<VisualUseData> GetVisualUseData(Action onComplete) override {
        // The plain data will do, since the empty visual only calls OnComplete.
        auto data = std::make_shared<VisualUseData>();
        data->OnComplete = std::move(onComplete);
        return data;
    }

private:
    Ref<savedata::PlayerData> _playerData;
    std::shared_ptr<Booster> _next;
};

}  // namespace vellicor::game

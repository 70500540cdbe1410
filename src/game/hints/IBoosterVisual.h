#pragma once

#include <functional>
#include <stdexcept>

#include "engine/Object.h"
#include "game/hints/HintButtonPlacement.h"

namespace vellicor::game {

class DraggablePiece;

// What a booster hands to its visual when it starts and stops.
struct VisualUseData {
    virtual ~VisualUseData() = default;
    Action OnComplete;  // may be empty
};

struct HintVisualUseData : VisualUseData {
    std::function<DraggablePiece*()> SelectPiece;  // the piece to hint at, or null
    Action RequestStop;
};

// Shows on the board that a booster is in use.
class IBoosterVisual {
public:
    virtual ~IBoosterVisual() = default;
    virtual void StartUse(VisualUseData* data) = 0;
    virtual void StopUse(VisualUseData* data) = 0;
    virtual bool HandleTap(HintButtonPlacement placement) = 0;  // true when the tap was meant for the visual
    virtual void Dispose() = 0;
};

// A visual that needs data of its own kind. Null is passed on, and any other kind is a mistake.
template <class T>
class BoosterVisualBase : public Object, public IBoosterVisual {
public:
    void StartUse(VisualUseData* data) final { OnStartUse(Typed(data)); }
    void StopUse(VisualUseData* data) final { OnStopUse(Typed(data)); }
    bool HandleTap(HintButtonPlacement) override { return false; }

protected:
    virtual void OnStartUse(T* data) = 0;
    virtual void OnStopUse(T* data) = 0;

private:
    static T* Typed(VisualUseData* data) {
        T* typed = dynamic_cast<T*>(data);
        if (data && !typed) throw std::invalid_argument("the booster's visual got data of another kind");
        return typed;
    }
};

// For boosters that show nothing on the board.
class BoosterVisualEmpty : public Object, public IBoosterVisual {
public:
    void StartUse(VisualUseData* data) override { Complete(data); }
    void StopUse(VisualUseData* data) override { Complete(data); }
    bool HandleTap(HintButtonPlacement) override { return false; }
    void Dispose() override {}

private:
    static void Complete(VisualUseData* data) {
        if (data && data->OnComplete) data->OnComplete();
    }
};

}  // namespace vellicor::game

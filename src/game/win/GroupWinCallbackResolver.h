#pragma once

#include "app/common/PriorityRegistry.h"
#include "engine/Log.h"
#include "engine/Node.h"

namespace vellicor::levels {
class LevelModelData;
class MainModel;
}  // namespace vellicor::levels

namespace vellicor::game {

class GameField;
class IGameWindowView;
class IWinBorder;
class LevelBorderBase;
class LevelData;
class LevelGroupsController;
class LevelInterstitials;
class PieceEvents;
class PieceGroup;

// The level whose stage is complete, and what takes part in the change.
struct GroupCompleteData {
    Ref<game::LevelData> LevelData;
    std::shared_ptr<levels::LevelModelData> LevelModelData;
    std::shared_ptr<game::LevelGroupsController> LevelGroupsController;
    std::shared_ptr<PieceGroup> LevelGroup;
    std::shared_ptr<game::LevelInterstitials> LevelInterstitials;
    Ref<IGameWindowView> GameWindowView;
};

// Leads from one stage to the next.
class IGroupCompleteHandler {
public:
    virtual ~IGroupCompleteHandler() = default;
    virtual void HandleGroupComplete(const GroupCompleteData& data, Action onComplete) = 0;
    virtual void Cancel() {}  // the level goes while its stage changes
};

// What a finished picture is celebrated with.
struct GameWinAnimationData {
    Ref<levels::MainModel> MainModel;
    Ref<game::PieceEvents> PieceEvents;
    Ref<game::LevelData> LevelData;
    std::shared_ptr<IWinBorder> WinBorder;
    Ref<game::GameField> GameField;
    Ref<LevelBorderBase> GameFieldBorder;
    Ref<IGameWindowView> GameWindowView;
    std::shared_ptr<game::LevelInterstitials> LevelInterstitials;
    Ref<Node> LevelTransform;
};

// Leads from the finished picture on.
class IWinHandler {
public:
    virtual ~IWinHandler() = default;
    virtual void Init(const GameWinAnimationData& data) = 0;
    virtual bool IsActive() = 0;
    virtual void PlayWinAnimation() = 0;
    virtual void SkipStep() = 0;
    virtual void SkipToEnd() = 0;
    virtual void Dispose() = 0;
};

// The handlers in force: registered ones by priority, where a new one takes the place of the old, or the standard ones.
class GroupWinCallbackResolver : public Object {
public:
    GroupWinCallbackResolver(std::shared_ptr<IWinHandler> fallbackWinHandler,
                             std::shared_ptr<IGroupCompleteHandler> fallbackGroupHandler)
        : _fallbackWinHandler(std::move(fallbackWinHandler)), _fallbackGroupHandler(std::move(fallbackGroupHandler)) {}

    void AddGroupHandler(uint8_t priority, std::shared_ptr<IGroupCompleteHandler> handler) {
        _groupHandlers.Add(priority, std::move(handler));
    }
    void AddWinHandler(uint8_t priority, std::shared_ptr<IWinHandler> handler) {
        _winHandlers.Add(priority, std::move(handler));
    }
    void RemoveGroupHandler(uint8_t priority) { _groupHandlers.Remove(priority); }
    void RemoveWinHandler(uint8_t priority) { _winHandlers.Remove(priority); }

    std::shared_ptr<IGroupCompleteHandler> GetGroupHandler() const {
        auto handler = _groupHandlers.Highest();
        return handler ? handler : _fallbackGroupHandler;
    }
    // Only those that are active at this moment count.
    std::shared_ptr<IWinHandler> GetWinHandler() const {
        auto handler = _winHandlers.HighestThat([](IWinHandler& h) {
            bool isActive = false;
            Contain([&] { isActive = h.IsActive(); });
            return isActive;
        });
        return handler ? handler : _fallbackWinHandler;
    }

private:
    std::shared_ptr<IWinHandler> _fallbackWinHandler;
    std::shared_ptr<IGroupCompleteHandler> _fallbackGroupHandler;
    app::PriorityRegistry<IGroupCompleteHandler, app::TakenPriority::Replace> _groupHandlers;
    app::PriorityRegistry<IWinHandler, app::TakenPriority::Replace> _winHandlers;
};

}  // namespace vellicor::game

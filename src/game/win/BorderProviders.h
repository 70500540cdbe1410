/*
 * Chooses the frame around the board and the one around the finished picture. Both providers keep
 * a registry by priority, put their default in at 0 during OnInitialize, and ask the highest entry
 * when a frame is wanted. For the board the entry yields a template, which is instantiated under
 * the parent; for the picture it builds the frame itself from a WinBorderPlace.
 */
#pragma once

#include "app/common/PriorityRegistry.h"
#include "core/di/EInitializeBase.h"
#include "engine/assets/Template.h"
#include "game/win/LevelBorderBase.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::game {

// A frame for the board, maybe another one for some levels.
class GameWindowBorderContainer : public Object {
public:
    explicit GameWindowBorderContainer(std::shared_ptr<Template> border) : _border(std::move(border)) {}
    // Returns a reference to a member, which is valid only as long as the container lives.
    virtual const std::shared_ptr<Template>& GetBorder(levels::LevelModel&) const { return _border; }

protected:
    std::shared_ptr<Template> _border;  // with a LevelBorderBase
};

// The tutorial has a frame of its own.
class GameWindowBorderDifferentOnTutorContainer : public GameWindowBorderContainer {
public:
    GameWindowBorderDifferentOnTutorContainer(std::shared_ptr<Template> tutorialBorder,
                                              std::shared_ptr<Template> border)
        : GameWindowBorderContainer(std::move(border)), _tutorialBorder(std::move(tutorialBorder)) {}
    // Defined in WinBorder.cpp, since it reads the level's data and LevelModel is only declared
    // here.
    const std::shared_ptr<Template>& GetBorder(levels::LevelModel& level) const override;

private:
    std::shared_ptr<Template> _tutorialBorder;
};

// What a frame for the finished picture is made for.
struct WinBorderPlace {
    // May be null; WinBorder then reckons with 1 pixel per unit.
    std::shared_ptr<Sprite> BorderSprite;
    // WinBorder divides y by x to get the proportions, so x must not be 0.
    Vec3 LevelSize;
    Ref<Node> Parent;
    Ref<Camera> ViewCamera;
    // Called anew on each resize, so a changed resolution is picked up.
    std::function<Vec2()> GetReferenceResolution;
    // Lets a provider reuse the board's frame, as TilesWinScreenBorderProvider does.
    Ref<LevelBorderBase> LevelBorder;
    Ref<Rectangle> CanvasRect;
};

class IWinBorderProvider {
public:
    virtual ~IWinBorderProvider() = default;
    virtual std::shared_ptr<IWinBorder> CreateWinBorder(const WinBorderPlace& place) = 0;
};

// Gives every level its frame: of those registered the one with the highest priority.
class GameWindowBorderProvider : public EInitializeBase {
public:
    explicit GameWindowBorderProvider(std::shared_ptr<Template> defaultBorder)
        : _defaultBorder(std::move(defaultBorder)) {}
    // A container at 5 wins over the default at 0, while one at -1 gets its turn only when nothing
    // is registered at 0 or above.
    void Add(int priority, std::shared_ptr<GameWindowBorderContainer> container) {
        _borders.Add(priority, std::move(container));
    }
    bool TryRemove(int priority) { return _borders.Remove(priority); }
    // A new copy under the parent; null without any frame.
    LevelBorderBase* CreateLevelBorder(Node* parent, levels::LevelModel& level) {
        // The local pointer keeps the container alive while the template it returned by reference
        // is instantiated.
        auto container = _borders.Highest();
        return container ? container->GetBorder(level)->Instantiate<LevelBorderBase>(parent) : nullptr;
    }

protected:
    void OnInitialize() override {
        // The default is in place before the provider reports itself initialized.
        Add(0, std::make_shared<GameWindowBorderContainer>(_defaultBorder));
        SetInitialized();
    }

private:
    app::PriorityRegistry<GameWindowBorderContainer, app::TakenPriority::FirstStays, int> _borders;
    std::shared_ptr<Template> _defaultBorder;
};

// The same for the finished picture.
class WinScreenBorderProvider : public EInitializeBase {
public:
    explicit WinScreenBorderProvider(std::shared_ptr<IWinBorderProvider> defaultProvider)
        : _defaultProvider(std::move(defaultProvider)) {}
    void Add(int priority, std::shared_ptr<IWinBorderProvider> provider) {
        _borders.Add(priority, std::move(provider));
    }
    bool TryRemove(int priority) { return _borders.Remove(priority); }
    std::shared_ptr<IWinBorder> CreateWinBorder(const WinBorderPlace& place) {
        // Null before OnInitialize unless something has been added, and again once the last entry
        // is removed.
        auto provider = _borders.Highest();
        return provider ? provider->CreateWinBorder(place) : nullptr;
    }

protected:
    void OnInitialize() override {
        Add(0, _defaultProvider);
        SetInitialized();
    }

private:
    app::PriorityRegistry<IWinBorderProvider, app::TakenPriority::FirstStays, int> _borders;
    std::shared_ptr<IWinBorderProvider> _defaultProvider;
};

}  // namespace vellicor::game

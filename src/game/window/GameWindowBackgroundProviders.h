#pragma once

#include <map>

#include "core/di/EInitializeBase.h"
#include "engine/Math.h"
#include "game/modifiers/ILevelCondition.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::game {

class GameWindowBackgroundController;

// Makes an opaque colour of channels from 0 to 255.
constexpr Color Rgb(float red, float green, float blue) {
    return {red / 255, green / 255, blue / 255, 1};
}

// The colours of the game screen.
struct BackgroundColorsConfig {
    Color GameBackgroundColor, NavBarBackgroundColor, DeckBackgroundColor, DeckGradientColor, AdsBannerSpaceColor,
        ProgressBarBackColor;
    bool NeedDeckGradient = false;  // this and its colour are for variants of the deck
    bool NeedAdsDelimiter = false;  // a line between deck and banner
};

class IGameWindowBackgroundProvider {
public:
    virtual ~IGameWindowBackgroundProvider() = default;
    virtual BackgroundColorsConfig GetConfigForLevel(levels::LevelModel& level) = 0;
};

class GameWindowBackgroundProviderDefault : public IGameWindowBackgroundProvider {
public:
    BackgroundColorsConfig GetConfigForLevel(levels::LevelModel& level) override;
};

// For a deck whose pieces lie on tiles; the first level keeps the usual colours.
class GameWindowBackgroundProviderDeckParams : public IGameWindowBackgroundProvider {
public:
    BackgroundColorsConfig GetConfigForLevel(levels::LevelModel& level) override;
};

// The colours that variants bring, some for certain levels only: those of the highest priority that fit the level, or
// the usual ones. The first at a priority stays.
class GameWindowBackgroundColorsAggregator : public EInitializeBase {
public:
    struct Priority {
        static constexpr int Default = 0, UseTiles = 1, TabletNewDesign = 2, Chest = 3, FocusMode = 4;
    };
    using Provider = std::shared_ptr<IGameWindowBackgroundProvider>;

    void AddProvider(int priority, Provider provider, std::shared_ptr<ILevelCondition> condition = nullptr);
    bool TryRemoveProvider(int priority) { return _providers.erase(priority) > 0; }
    Provider GetProviderWithHighestPriority(levels::LevelModel& level) const;

protected:
    void OnInitialize() override;

private:
    struct Entry {
        Provider Colors;
        std::shared_ptr<ILevelCondition> Condition;
    };
    std::map<int, Entry, std::greater<>> _providers;
    Provider _default;
};

// Brings the background on screen in a variant's own way.
class IBackgroundShowAnimation {
public:
    virtual ~IBackgroundShowAnimation() = default;
    virtual float DeckShowDelay() = 0;  // seconds
    virtual void Show(GameWindowBackgroundController& controller) = 0;
    virtual void OnOrientationChanged() = 0;
    virtual void OnHide() = 0;
};

// A show animation may also say when exactly the deck can come.
class IDeckShowDelay {
public:
    virtual ~IDeckShowDelay() = default;
    virtual void RequestDeckShow(Action onReady) = 0;
};

class BackgroundShowAnimationProvider : public Object {
public:
    static constexpr float DefaultDeckShowDelay = 2;  // seconds, without an animation

    void SetAnimation(std::shared_ptr<IBackgroundShowAnimation> animation) { _current = std::move(animation); }
    void ResetAnimation() { _current = nullptr; }
    const std::shared_ptr<IBackgroundShowAnimation>& Current() const { return _current; }  // usually none

private:
    std::shared_ptr<IBackgroundShowAnimation> _current;
};

}  // namespace vellicor::game

/*
 * Holds the images and groups of the game screen that take a level's colours, and opens them to
 * show animations, which move or fade them in their own way. The owner calls Initialize when a
 * level opens and UnInitialize when it is done; ApplyConfig can repaint in between. A much simpler
 * component for other screens paints a single image.
 */
#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "game/window/GameWindowBackgroundProviders.h"

namespace vellicor::game {

class LevelBorderBase;

// Paints the game screen.
class GameWindowBackgroundController : public Component {
public:
    using ProgressColors = std::function<void(const Color& progressBack, const Color& deck)>;

    // Two fields are described under names unlike their members': "background" and "deckGroup".
    static void Describe(auto& fields) {
        fields.template Class<GameWindowBackgroundController, Component>();
        fields("background", &GameWindowBackgroundController::_backgroundImage);
        fields("navBarBackground", &GameWindowBackgroundController::_navBarBackground);
        fields("deckGroup", &GameWindowBackgroundController::_deckCanvasGroup);
        fields("deckImages", &GameWindowBackgroundController::_deckImages);
        fields("adsSpaceImages", &GameWindowBackgroundController::_adsSpaceImages);
        fields("adsDelimiter", &GameWindowBackgroundController::_adsDelimiter);
    }

    // `levelBorder` may be null.
    void Initialize(levels::LevelModel& level, LevelBorderBase* levelBorder, ProgressColors onProgressBarColorApplied);
    void UnInitialize();
    // Repaints at once and leaves a running show animation alone. Parts that are not set are
    // passed over.
    void ApplyConfig(const BackgroundColorsConfig& config);
    // Calls `onReady` once the deck may appear: when the animation says so, or after a fixed
    // delay.
    void RequestDeckShow(Action onReady);
    void OnOrientationChanged();

    // ---- For show animations ----
    Image* BackgroundImage() const { return _backgroundImage.Get(); }
    CanvasGroup* DeckCanvasGroup() const { return _deckCanvasGroup.Get(); }
    // Entries may be null, so check each one before using it.
    const std::vector<Ref<Image>>& DeckImages() const { return _deckImages; }
    const std::vector<Ref<Image>>& AdsSpaceImages() const { return _adsSpaceImages; }
    Rectangle* AdsDelimiter() const { return _adsDelimiter.Get(); }
    // Null before Initialize, after UnInitialize, and on a screen without a border.
    LevelBorderBase* LevelBorder() const { return _levelBorder.Get(); }

private:
    Ref<Image> _backgroundImage, _navBarBackground;
    Ref<CanvasGroup> _deckCanvasGroup;
    std::vector<Ref<Image>> _deckImages, _adsSpaceImages;
    Ref<Rectangle> _adsDelimiter;
    // Shared with the provider, so a ResetAnimation there does not take it away from a screen that
    // is open.
    std::shared_ptr<IBackgroundShowAnimation> _showAnimation;
    Ref<LevelBorderBase> _levelBorder;
    ProgressColors _onProgressBarColorApplied;
};

// A background in one colour, for other screens to paint.
class GameBackground : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GameBackground, Component>();
        fields("image", &GameBackground::_image);
    }
    // The image has to be set; unlike in the controller above, it is not checked.
    void SetColor(const Color& color) { _image->SetColor(color); }

private:
    Ref<Image> _image;
};

}  // namespace vellicor::game
